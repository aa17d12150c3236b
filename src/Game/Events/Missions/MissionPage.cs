using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>The page of a mission event. It shows the stages with their missions, and lets the player claim finished ones.</summary>
static class MissionPage
{
    const float RowHeight = 152;

    /// <summary>Puts the event's sign into the menu, with the number of missions that wait to be claimed.</summary>
    public static MenuSign AddSign(string id, MissionEvent its)
    {
        // Counting means reading all missions, so it happens at most once a second.
        var (clock, waiting, readAt) = (World.Current.Clock, 0, double.NegativeInfinity);
        var icon = its.Sign ?? its.PointOf(its.Missions().Open);
        return MenuSigns.Add(id, icon, its.Frame, () => Open(its)).Named(its.Title).Until(its.Left()).Counts(() =>
        {
            if (clock.RealTime > readAt + 1)
                (waiting, readAt) = (Waiting(its).Count(), clock.RealTime);
            return waiting;
        });
    }

    /// <summary>
    /// Shows newly finished missions, and ticks them off, after everything else in the menu. If the player leaves the menu earlier, the
    /// missions are shown at the next visit. They are no longer shown after the player has opened the missions' page or closed the game.
    /// </summary>
    public static void Tell(MissionEvent its, IReadOnlyList<MissionTask> news)
    {
        var unseen = World.Current.Shared<Unseen>();
        unseen.UnionWith(news);
        if (unseen.Count > 0)
            MainAnimation.instance!.OnAnimationComplete += () => MissionToast.Show(
                [.. its.Missions().Tasks.Where(unseen.Contains).Select(mission => (mission.ID, mission.Count))], its.Frame,
                seen => unseen.RemoveWhere(mission => (mission.ID, mission.Count) == seen));
    }

    /// <param name="shown">The stage whose missions are listed. If null, that is <see cref="StagedMissions.Open"/>.</param>
    /// <param name="isNew">Whether the stage has just been unlocked.</param>
    public static void Open(MissionEvent its, int? shown = null, bool isNew = false)
    {
        World.Current.Shared<Unseen>().ExceptWith(its.Missions().Tasks);
        var stages = its.Missions().Stages;
        var open = stages[its.Missions().Open];
        var stage = stages[shown ?? open.Number];
        var page = Ui.Page(its.Title, its.Frame, its.Banner);
        var stand = ShowStages(page, its, stages, stage);
        if (isNew)
            its.Welcome?.Invoke(stand);

        var row = Ui.Element(page.Body.Child("Scene")!, "Points", 800, 150).At(0, 70, 0.5f, 0);
        var points = new MissionPoints(row, its, stage, stand.Get<CandyJar>());

        // The points of missions in an earlier stage go to the last unlocked stage.
        var goal = stage.State == RewardState.Taken ? open.Number : stage.Number;
        var point = its.PointOf(goal);

        // Missions that can be claimed are at the top. They keep their places after they are claimed.
        var ready = Waiting(its).Where(mission => mission.Stage == stage.Number).Select(mission => mission.ID).ToHashSet();
        var missions = OfStage();
        RowList list = null!;
        // Half a row at the end of the list shows that the player can scroll to more.
        var seen = Math.Min(4.5f, missions.Count);
        // The longest title sets the text size of all rows.
        var size = missions.Min(mission => TextSize(MissionText.TitleOf(mission.ID, mission.Count)));
        list = Ui.List(page.Body, 800, seen * (RowHeight + 8) + 32, RowHeight, missions.Count,
            (card, i) => Fill(card, missions[i], point, size, () => Claim(missions[i], card)));
        Ui.Button(page.Body, Icon.Info, Tone.Blue, () => Explain(its, point), 100).At(-10, -70, 0, 1);
        page.Open();

        List<MissionTask> OfStage() =>
            [.. its.Missions().Tasks.Where(mission => mission.Stage == stage.Number).OrderBy(mission => !ready.Contains(mission.ID))];

        void Claim(MissionTask mission, SceneObject card)
        {
            var prize = its.Claim(mission);
            missions = OfStage();
            list.Refresh();
            points.Fly(page, point, card.Position);
            if (goal != stage.Number || prize != null)
            {
                page.Body.Get<Group>()!.Interactable = false;
                if (goal == stage.Number)
                    points.CountTo(stage with { Points = stage.Target });
                Tween.Call(1.3, Leave, page).RealTime();
            }
            else
                points.CountTo(its.Missions().Stages[stage.Number]);

            void Leave()
            {
                page.Close();
                if (prize != null)
                    RewardPage.Open(prize, goal).Closed += () => OpenWhileOn(its);
                else
                    Open(its, goal);
            }
        }
    }

    static void Explain(MissionEvent its, Icon point) => Ui.Explain(its.Frame, its.Banner,
        (point, "Claim a finished mission to get its points."),
        (Icon.Chest, its.AfterChest),
        (Icon.Clock, "Missions from other events wait until those are back."));

    /// <summary>
    /// Opens the missions' page again if the player can still make progress in them. The menu behind the page is rebuilt later, when the
    /// page is closed.
    /// </summary>
    static void OpenWhileOn(MissionEvent its)
    {
        MainAnimation.instance!.RebuildLater();
        if (its.IsOn())
            Open(its, isNew: true);
    }

    /// <summary>The text size at which a mission's title fits into its row.</summary>
    static float TextSize(string text)
    {
        const float largest = 40, widest = 396;
        return Math.Min(largest, largest * widest / TextLayout.Measure(text, Letters.Plain(largest)).Width);
    }

    /// <summary>Shows the stage's chest. A tap on the chest shows what is in it.</summary>
    public static SceneObject ShowChest(SceneObject row, MissionStage stage)
    {
        var (shut, open) = Rewards.ChestOf(stage.Number);
        var isTaken = stage.State == RewardState.Taken;
        var it = Ui.Element(row, "Chest", 140, 140);
        Ui.Picture(it, WidgetPictures.Halo(90, Tone.Yellow.Light)).At(0, 0);
        Ui.Icon(it, isTaken ? open : shut, 136).At(0, 4);
        if (isTaken)
            Ui.Tick(it, 52).At(-16, -16, 1, 1);
        it.Add<Button>(button => button.Tapped = () => Rewards.Tell(it, stage.Chest));
        return it;
    }

    /// <summary>Adds all stages to the event's scene, and returns the object of the stage whose missions the page lists.</summary>
    static SceneObject ShowStages(Page page, MissionEvent its, IReadOnlyList<MissionStage> stages, MissionStage shown)
    {
        SceneObject stand = null!;
        var add = its.Scene(page);
        foreach (var stage in stages)
        {
            var it = add(stage, stage == shown);
            AddMarks(it, page, its, stage, shown);
            if (stage == shown)
                stand = it;
        }
        PageScene.Time(page, its.Left);
        return stand;
    }

    /// <summary>Marks a stage that is completed or locked, or that has missions to claim. A tap on the stage shows its missions.</summary>
    static void AddMarks(SceneObject it, Page page, MissionEvent its, MissionStage stage, MissionStage shown)
    {
        it.Name = $"Stage {stage.Number + 1}";
        if (stage.State == RewardState.Taken)
            Ui.Tick(it, 58).At(-14, -14, 1, 1);
        else if (stage.State == RewardState.Locked)
            Ui.Icon(it, Icon.Lock, 60).At(-16, -16, 1, 1);
        var waiting = Waiting(its).Count(mission => mission.Stage == stage.Number);
        if (waiting > 0 && stage != shown)
            Ui.Badge(it, $"{waiting}");
        it.Add<Button>(button => button.Tapped = () =>
        {
            if (stage == shown)
                return;
            page.Close();
            Open(its, stage.Number);
        });
    }

    static IEnumerable<MissionTask> Waiting(MissionEvent its) => its.Missions().Tasks.Where(mission => mission.State == RewardState.Ready);

    static void Fill(SceneObject card, MissionTask mission, Icon point, float size, Action claim)
    {
        var isReady = mission.State == RewardState.Ready;
        var isPossible = mission.State != RewardState.Plain || MissionManager.IsPossible(mission.ID);
        var tile = Ui.Tile(card, 760, RowHeight - 6, isReady ? Tone.Yellow : Tone.Cream).At(0, 0);
        if (mission.State is RewardState.Taken or RewardState.Locked || !isPossible)
            tile.Add<Group>(group => group.Alpha = 0.6f);
        MissionText.Show(Ui.Element(tile, "Sign", 0, 0).At(74, 4, 0), mission.ID, 108);
        Ui.Label(tile, MissionText.TitleOf(mission.ID, mission.Count), style: Letters.Plain(size) with { Across = TextAlign.Start }).In(400, 56)
            .At(344, isPossible && mission.State == RewardState.Taken ? 4 : 34, 0);
        if (!isPossible)
            Ui.Label(tile, "Only while its event runs", 34, Letters.Plain(34, Letters.Pale)).In(400, 50).At(340, -34, 0);
        else if (mission.State != RewardState.Taken)
        {
            var bar = Ui.Bar(tile, 380, mission.Done / (float)mission.Count, Tone.Green, 46).At(334, -32, 0);
            Ui.Label(bar, $"{mission.Done}/{mission.Count}");
        }
        if (mission.Time > 0 && mission.Done < mission.Count && mission.State != RewardState.Taken)
        {
            var time = Ui.Element(tile, "Time", 124, 44).At(74, -48, 0);
            time.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Pill(w, h));
            Ui.Icon(time, Icon.Clock, 44).At(18, 0, 0);
            Ui.Label(time, TimeLeft.Write(TimeSpan.FromSeconds(mission.Time)), style: Letters.On(Tone.Navy, 32)).In(82, 40).At(17, 1);
        }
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
                Ui.Tick(end, 84).At(0, 0);
                break;
            default:
                Ui.Icon(end, mission.State == RewardState.Locked ? Icon.Lock : point, 74).At(-46, 2);
                Ui.Label(end, $"+{mission.Points}", 50).In(110, 60).At(42, 2);
                break;
        }
        if (mission.State == RewardState.Locked)
            card.Add<Button>(button => button.Tapped = () =>
                Ui.Bubble(end, bubble => Ui.Label(bubble, $"Open the chest of stage {mission.Stage} first!", 42, widest: 420)));
    }

    /// <summary>Finished missions that the player hasn't been shown yet.</summary>
    sealed class Unseen : HashSet<MissionTask>;
}
