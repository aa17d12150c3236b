using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Events;

/// <summary>The page of a mission event. It shows the stages with their missions, and lets the player claim finished ones.</summary>
static class MissionPage
{
    const float RowHeight = 152;

    /// <summary>Puts the event's sign into the menu, with the number of missions that wait to be claimed.</summary>
    public static MenuSign AddSign(string id, MissionEvent missionEvent)
    {
        var clock = World.Current.Clock;
        var claimable = 0;
        var readAt = double.NegativeInfinity;
        var icon = missionEvent.SignIcon ?? missionEvent.PointIconOf(missionEvent.Missions().StageToShow);
        return MenuSigns.Add(id, icon, missionEvent.FrameTone, () => Open(missionEvent))
            .WithTitle(missionEvent.Title).WithTimeLeft(missionEvent.TimeLeft()).WithCount(CountClaimable);

        // Counting means reading all missions, so it happens at most once a second.
        int CountClaimable()
        {
            if (clock.RealTime > readAt + 1)
            {
                claimable = Claimable(missionEvent).Count();
                readAt = clock.RealTime;
            }
            return claimable;
        }
    }

    /// <summary>
    /// Shows newly finished missions, and ticks them off, after everything else in the menu. If the player leaves the menu earlier, the
    /// missions are shown at the next visit. They are no longer shown after the player has opened the missions' page or closed the game.
    /// </summary>
    public static void ShowFinished(MissionEvent missionEvent, IReadOnlyList<MissionTask> news)
    {
        var unseen = World.Current.Shared<UnseenMissions>();
        unseen.UnionWith(news);
        if (unseen.Count > 0)
            MainAnimation.instance!.OnAnimationComplete += Show;

        void Show()
        {
            var finished = missionEvent.Missions().Tasks.Where(unseen.Contains);
            MissionToast.Show([.. finished.Select(mission => (mission.ID, mission.Target))], missionEvent.FrameTone, Forget);
        }

        void Forget((MissionID, int) seen) => unseen.RemoveWhere(mission => (mission.ID, mission.Target) == seen);
    }

    /// <param name="shown">The stage whose missions are listed. If null, that is <see cref="StagedMissions.StageToShow"/>.</param>
    /// <param name="isNew">Whether the stage has just been unlocked.</param>
    public static void Open(MissionEvent missionEvent, int? shown = null, bool isNew = false)
    {
        World.Current.Shared<UnseenMissions>().ExceptWith(missionEvent.Missions().Tasks);
        var stages = missionEvent.Missions().Stages;
        var open = stages[missionEvent.Missions().StageToShow];
        var stage = stages[shown ?? open.Number];
        var page = Ui.Page(missionEvent.Title, missionEvent.FrameTone, missionEvent.BannerTone);
        var stand = ShowStages(page, missionEvent, stages, stage);
        if (isNew)
            missionEvent.StageUnlocked?.Invoke(stand);

        var row = Ui.Element(page.Body.Child("Scene")!, "Points", 800, 150).At(0, 70, 0.5f, 0);
        var points = new MissionPoints(row, missionEvent, stage, stand.Get<CandyJar>());

        // The points of missions in an earlier stage go to the last unlocked stage.
        var goal = stage.State == RewardState.Taken ? open.Number : stage.Number;
        var point = missionEvent.PointIconOf(goal);

        // Missions that can be claimed are at the top. They keep their places after they are claimed.
        var ready = Claimable(missionEvent).Where(mission => mission.Stage == stage.Number).Select(mission => mission.ID).ToHashSet();
        var missions = OfStage();
        RowList list = null!;
        // Half a row at the end of the list shows that the player can scroll to more.
        var seen = Math.Min(4.5f, missions.Count);
        // The longest title sets the text size of all rows.
        var size = missions.Min(mission => TextSize(MissionText.TitleOf(mission.ID, mission.Target)));
        list = Ui.List(page.Body, 800, seen * (RowHeight + 8) + 32, RowHeight, missions.Count,
            (card, i) => Fill(card, missions[i], point, size, () => Claim(missions[i], card)));
        Ui.Button(page.Body, Icon.Info, Tone.Blue, () => Explain(missionEvent, point), 100).At(-10, -70, 0, 1);
        page.Open();

        List<MissionTask> OfStage() =>
            [.. missionEvent.Missions().Tasks.Where(mission => mission.Stage == stage.Number)
                .OrderBy(mission => !ready.Contains(mission.ID))];

        void Claim(MissionTask mission, SceneObject card)
        {
            var prize = missionEvent.Claim(mission);
            missions = OfStage();
            list.Refresh();
            points.Fly(page, point, card.Position);
            var isForShownStage = goal == stage.Number;
            if (isForShownStage && prize == null)
            {
                points.CountTo(missionEvent.Missions().Stages[stage.Number]);
                return;
            }
            page.Body.Get<Group>()!.IsInteractable = false;
            if (isForShownStage)
                points.CountTo(stage with { Points = stage.Target });
            Tween.Call(1.3, Leave, page).RealTime();

            void Leave()
            {
                page.Close();
                if (prize != null)
                    RewardPage.Open(prize, goal).Closed += () => OpenWhileOn(missionEvent);
                else
                    Open(missionEvent, goal);
            }
        }
    }

    static void Explain(MissionEvent missionEvent, Icon point) => Ui.Explain(missionEvent.FrameTone, missionEvent.BannerTone,
        (point, "Claim a finished mission to get its points."),
        (Icon.Chest, missionEvent.ChestRule),
        (Icon.Clock, "Missions from other events wait until those are back."));

    /// <summary>
    /// Opens the missions' page again if the player can still make progress in them. The menu behind the page is rebuilt later, when the
    /// page is closed.
    /// </summary>
    static void OpenWhileOn(MissionEvent missionEvent)
    {
        MainAnimation.instance!.RebuildLater();
        if (missionEvent.IsOn())
            Open(missionEvent, isNew: true);
    }

    /// <summary>The text size at which a mission's title fits into its row.</summary>
    static float TextSize(string text)
    {
        const float maxSize = 40, maxWidth = 396;
        return Math.Min(maxSize, maxSize * maxWidth / TextLayout.Measure(text, TextStyles.Plain(maxSize)).Width);
    }

    /// <summary>Shows the stage's chest. A tap on the chest shows what is in it.</summary>
    public static SceneObject ShowChest(SceneObject row, MissionStage stage)
    {
        var (shut, open) = Rewards.ChestIconsOf(stage.Number);
        var isTaken = stage.State == RewardState.Taken;
        var it = Ui.Element(row, "Chest", 140, 140);
        Ui.Picture(it, WidgetPictures.Halo(90, Tone.Yellow.Light)).At(0, 0);
        Ui.Icon(it, isTaken ? open : shut, 136).At(0, 4);
        if (isTaken)
            Ui.CheckMark(it, 52).At(-16, -16, 1, 1);
        it.Add<Button>(button => button.Tapped = () => Rewards.ShowContents(it, stage.Chest));
        return it;
    }

    /// <summary>Adds all stages to the event's scene, and returns the object of the stage whose missions the page lists.</summary>
    static SceneObject ShowStages(Page page, MissionEvent missionEvent, IReadOnlyList<MissionStage> stages, MissionStage shown)
    {
        SceneObject stand = null!;
        var add = missionEvent.BuildScene(page);
        foreach (var stage in stages)
        {
            var it = add(stage, stage == shown);
            AddMarks(it, page, missionEvent, stage, shown);
            if (stage == shown)
                stand = it;
        }
        PageScene.AddCountdown(page, missionEvent.TimeLeft);
        return stand;
    }

    /// <summary>Marks a stage that is completed or locked, or that has missions to claim. A tap on the stage shows its missions.</summary>
    static void AddMarks(SceneObject it, Page page, MissionEvent missionEvent, MissionStage stage, MissionStage shown)
    {
        it.Name = $"Stage {stage.Number + 1}";
        if (stage.State == RewardState.Taken)
            Ui.CheckMark(it, 58).At(-14, -14, 1, 1);
        else if (stage.State == RewardState.Locked)
            Ui.Icon(it, Icon.Lock, 60).At(-16, -16, 1, 1);
        var claimable = Claimable(missionEvent).Count(mission => mission.Stage == stage.Number);
        if (claimable > 0 && stage != shown)
            Ui.Badge(it, $"{claimable}");
        it.Add<Button>(button => button.Tapped = () =>
        {
            if (stage == shown)
                return;
            page.Close();
            Open(missionEvent, stage.Number);
        });
    }

    static IEnumerable<MissionTask> Claimable(MissionEvent missionEvent) =>
        missionEvent.Missions().Tasks.Where(mission => mission.State == RewardState.Ready);

    static void Fill(SceneObject card, MissionTask mission, Icon point, float size, Action claim)
    {
        var isTaken = mission.State == RewardState.Taken;
        var isPossible = mission.State != RewardState.Plain || MissionManager.IsPossible(mission.ID);
        var tile = Ui.Tile(card, 760, RowHeight - 6, mission.State == RewardState.Ready ? Tone.Yellow : Tone.Cream).At(0, 0);
        if (isTaken || mission.State == RewardState.Locked || !isPossible)
            tile.Add<Group>(group => group.Alpha = 0.6f);
        MissionText.Show(Ui.Element(tile, "Sign", 0, 0).At(74, 4, 0), mission.ID, 108);
        var style = TextStyles.Plain(size) with { HorizontalAlign = TextAlign.Start };
        // The title of a claimed mission is in the middle of the row, as nothing is below it.
        Ui.Label(tile, MissionText.TitleOf(mission.ID, mission.Target), style: style).In(400, 56).At(344, isTaken ? 4 : 34, 0);
        if (!isPossible)
            Ui.Label(tile, "Only while its event runs", 34, TextStyles.Plain(34, TextStyles.Pale)).In(400, 50).At(340, -34, 0);
        else if (!isTaken)
        {
            var bar = Ui.Bar(tile, 380, mission.Progress / (float)mission.Target, Tone.Green, 46).At(334, -32, 0);
            Ui.Label(bar, $"{mission.Progress}/{mission.Target}");
        }
        if (mission.ClockSeconds > 0 && mission.Progress < mission.Target && !isTaken)
            AddClock(tile, mission.ClockSeconds);
        AddEnd(card, mission, point, claim);
    }

    static void AddClock(SceneObject tile, int seconds)
    {
        var time = Ui.Element(tile, "Time", 124, 44).At(74, -48, 0);
        time.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Pill(w, h));
        Ui.Icon(time, Icon.Clock, 44).At(18, 0, 0);
        Ui.Label(time, TimeLeftText.Format(TimeSpan.FromSeconds(seconds)), style: TextStyles.On(Tone.Navy, 32)).In(82, 40).At(17, 1);
    }

    /// <summary>Adds the right end of a mission's row: its points, as a button if they can be claimed, or a check mark.</summary>
    static void AddEnd(SceneObject card, MissionTask mission, Icon point, Action claim)
    {
        var end = Ui.Element(card, "End", 180, 110).At(-116, 2, 1);
        switch (mission.State)
        {
            case RewardState.Ready:
                var button = Ui.Button(end, $"+{mission.Points}", Tone.Green, claim, 180, 112).At(0, 0).Owner;
                button.Name = "Claim";
                // Beside an icon of the usual size, the number would be tiny.
                var look = button.Get<ButtonLook>()!;
                look.Icon = Ui.Icon(look.Face.Owner, point, 56).At(-45, 0);
                look.Text!.In(82, 60).At(30, 2);
                break;
            case RewardState.Taken:
                Ui.CheckMark(end, 84).At(0, 0);
                break;
            default:
                Ui.Icon(end, mission.State == RewardState.Locked ? Icon.Lock : point, 74).At(-46, 2);
                Ui.Label(end, $"+{mission.Points}", 50).In(110, 60).At(42, 2);
                break;
        }
        if (mission.State == RewardState.Locked)
            card.Add<Button>(button => button.Tapped = () =>
                Ui.Bubble(end, bubble => Ui.Label(bubble, $"Open the chest of stage {mission.Stage} first!", 42, maxWidth: 420)));
    }

    /// <summary>Finished missions that the player hasn't been shown yet.</summary>
    sealed class UnseenMissions : HashSet<MissionTask>;
}
