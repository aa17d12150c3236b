using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>The captain's missions in the menu: the invitation, the stages with their missions, and what is claimed for them.</summary>
static class CaptainPage
{
    const float RowHeight = 152;

    static CaptainLook Look => CaptainLook.Of(CaptainMission.Version);

    public static void InMenu()
    {
        RewardPage.InTurn(CaptainMission.Settle(), "Your last missions have still brought this.");
        if (!CaptainMission.IsOn)
            return;
        var (look, waiting) = (Look, CaptainMission.Waiting);
        MenuSigns.Add("captain", look.Icon, look.Frame, () => Open()).Until(CaptainMission.Left).Counts(() => waiting);
        if (!CaptainMission.IsIntroduced)
            MainAnimation.instance!.AddFunction(Invite, MenuTurn.Beginning);
        var news = CaptainMission.TakeNews();
        if (news.Count > 0)
            MainAnimation.instance!.OnAnimationComplete += () =>
                MissionToast.Show([.. news.Select(mission => (mission.ID, mission.Count))], look.Frame);
    }

    static void Invite()
    {
        if (!ThisRun.IsFirst("captain"))
            return;
        var look = Look;
        var page = Ui.Page(look.Title, look.Frame, look.Banner);
        page.Closed += () => CaptainMission.IsIntroduced = true;
        Ui.Time(page.Body, () => CaptainMission.Left);
        CaptainFilm.Build(page.Body, look);
        Ui.Label(page.Body, look.Invitation, widest: 740);
        Ui.Button(page.Body, "Let's go!", Tone.Green, () =>
        {
            page.Close();
            Open();
        }, 560, 168);
        page.Open();
    }

    /// <param name="shown">The stage whose missions are listed; without one it is the open one.</param>
    static void Open(int? shown = null)
    {
        var (look, stages) = (Look, CaptainMission.Stages);
        var open = stages.LastOrDefault(stage => stage.State != RewardState.Locked) ?? stages[0];
        var stage = stages[shown ?? open.Number];
        var page = Ui.Page(look.Title, look.Frame, look.Banner);
        Ui.Time(page.Body, () => CaptainMission.Left);
        ShowStages(page, stages, stage);

        var row = Ui.Element(page.Body, "Points", 800, 150);
        var sign = Ui.Element(row, "Sign", 0, 0).At(70, 0, 0);
        look.ShowStage(sign, stage, 130);
        var bar = Ui.Bar(row, 480, stage.Points / (float)stage.Target, look.Banner, 66).At(-10, 0);
        var points = Ui.Label(bar, $"{stage.Points} / {stage.Target}");
        var chest = Ui.Grid(row, 1, 150).At(-78, 0, 1);
        Rewards.Chest(chest, stage.Chest, stage.State == RewardState.Taken ? RewardState.Taken : RewardState.Plain, "", () => { }, stage.Number);

        var missions = CaptainMission.Missions.Where(mission => mission.Stage == stage.Number).ToList();
        RowList list = null!;
        list = Ui.List(page.Body, 800, Math.Min(5, missions.Count) * (RowHeight + 8) + 32, RowHeight, missions.Count,
            (card, i) => Fill(card, missions[i], look, () => Claim(missions[i], card)));
        page.Open();

        void Claim(CaptainTask mission, SceneObject card)
        {
            var prize = CaptainMission.Claim(mission);
            missions = [.. CaptainMission.Missions.Where(other => other.Stage == stage.Number)];
            list.Refresh();
            // Points of an earlier stage go to the one that is open.
            var goal = stage.State == RewardState.Taken ? open.Number : stage.Number;
            Ui.Fly(page.Owner, look.Icon, card.Position, sign, 3);
            if (goal != stage.Number || prize != null)
            {
                page.Body.Get<Group>()!.Interactable = false;
                if (goal == stage.Number)
                    ShowPoints(stage with { Points = stage.Target });
                Tween.Call(1.3, Leave, page).RealTime();
            }
            else
                ShowPoints(CaptainMission.Stages[stage.Number]);

            void ShowPoints(CaptainStage now) => bar.GoTo(now.Points / (float)now.Target, 0.25).Delay(0.7).OnEnd(() =>
            {
                points.Text = $"{now.Points} / {now.Target}";
                sign.DestroyChildren();
                look.ShowStage(sign, now, 130);
                sign.PunchScale(0.2f, 0.3).RealTime();
            });

            void Leave()
            {
                page.Close();
                if (prize != null)
                    RewardPage.Open(prize, goal).Closed += OpenWhileOn;
                else
                    Open(goal);
            }
        }
    }

    /// <summary>After the last chest the prizes can fly in.</summary>
    static void OpenWhileOn()
    {
        if (CaptainMission.IsOn)
            Open();
        else
            MainAnimation.instance!.OpenAnew();
    }

    static void ShowStages(Page page, IReadOnlyList<CaptainStage> stages, CaptainStage shown)
    {
        var (look, row) = (Look, Ui.Row(page.Body, 22));
        foreach (var stage in stages)
        {
            var tone = stage == shown ? Tone.Yellow : stage.State == RewardState.Locked ? Tone.Grey : Tone.Blue;
            var it = Ui.Tile(row, 780f / stages.Count - 20, 190, tone);
            it.Name = $"Stage {stage.Number + 1}";
            look.ShowStage(Ui.Element(it, "Sign", 0, 0).At(0, 20), stage, 120);
            Ui.Label(it, $"Stage {stage.Number + 1}", style: Letters.On(tone, 38)).In(200, 46).At(0, -62);
            if (stage.State == RewardState.Taken)
                Ui.Tick(it, 58).At(-14, -14, 1, 1);
            else if (stage.State == RewardState.Locked)
                Ui.Icon(it, Icon.Lock, 60).At(-16, -16, 1, 1);
            var waiting = CaptainMission.Missions.Count(mission => mission.Stage == stage.Number && mission.State == RewardState.Ready);
            if (waiting > 0 && stage != shown)
                Ui.Badge(it, $"{waiting}");
            it.Add<Button>(button => button.Tapped = () =>
            {
                if (stage == shown)
                    return;
                page.Close();
                Open(stage.Number);
            });
        }
    }

    static void Fill(SceneObject card, CaptainTask mission, CaptainLook look, Action claim)
    {
        var isReady = mission.State == RewardState.Ready;
        var isPossible = mission.State != RewardState.Plain || MissionManager.IsPossible(mission.ID);
        var tile = Ui.Tile(card, 760, RowHeight - 6, isReady ? Tone.Yellow : Tone.Cream).At(0, 0);
        if (mission.State is RewardState.Taken or RewardState.Locked || !isPossible)
            tile.Add<Group>(group => group.Alpha = 0.6f);
        MissionText.Show(Ui.Element(tile, "Sign", 0, 0).At(74, 4, 0), mission.ID, 108);
        Ui.Label(tile, MissionText.TitleOf(mission.ID, mission.Count), 40).In(400, 56, wrap: true).At(340, 34, 0);
        if (!isPossible)
            Ui.Label(tile, "Comes back with its event", 34, Letters.Plain(34, Letters.Pale)).In(400, 50).At(340, -34, 0);
        else if (mission.State != RewardState.Taken)
        {
            var bar = Ui.Bar(tile, 380, mission.Done / (float)mission.Count, Tone.Green, 46).At(334, -32, 0);
            Ui.Label(bar, $"{mission.Done}/{mission.Count}");
        }
        var end = Ui.Element(card, "End", 180, 110).At(-116, 2, 1);
        switch (mission.State)
        {
            case RewardState.Ready:
                Ui.Button(end, $"+{mission.Points}", Tone.Green, claim, 180, 112, look.Icon).At(0, 0).Owner.Name = "Claim";
                break;
            case RewardState.Taken:
                Ui.Tick(end, 84).At(0, 0);
                break;
            default:
                Ui.Icon(end, mission.State == RewardState.Locked ? Icon.Lock : look.Icon, 74).At(-46, 2);
                Ui.Label(end, $"+{mission.Points}", 50).In(110, 60).At(42, 2);
                break;
        }
        if (mission.State == RewardState.Locked)
            card.Add<Button>(button => button.Tapped = () =>
                Ui.Bubble(end, bubble => Ui.Label(bubble, $"Open the chest of stage {mission.Stage} first!", 42, widest: 420)));
    }
}
