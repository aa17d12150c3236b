using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>
/// Shows the captain's missions in the menu: the sign that opens them, the invitation, and the prizes of missions that the player hadn't
/// claimed in time.
/// </summary>
static class CaptainPage
{
    static CaptainLook Look => CaptainLook.Of(CaptainMission.Version);

    public static void OnMenuBuilt()
    {
        RewardPage.Enqueue(CaptainMission.Settle(), "Your last missions earned you this.");
        if (!CaptainMission.IsOn)
            return;
        MissionPage.AddSign("captain", MakeEvent());
        if (!CaptainMission.IsIntroduced && !ThisRun.IsMarked("captain"))
            MainAnimation.instance!.AddFunction(Invite, PopupOrder.Invitation);
        MissionPage.ShowFinished(MakeEvent(), CaptainMission.TakeNewlyFinished());
    }

    static void Invite()
    {
        var look = Look;
        var page = Ui.Page(look.Title, look.FrameTone, look.BannerTone);
        page.Closed += () => CaptainMission.IsIntroduced = true;
        var add = look.Build(page);
        var chests = Ui.Row(page.Body.Child("Scene")!, 130).At(0, 70, 0.5f, 0);
        foreach (var stage in CaptainMission.Missions.Stages)
        {
            // The invitation shows what the player can reach: no deck of the ship is dark, or all jars are full.
            add(stage with { State = RewardState.Plain, Points = stage.Target }, false);
            MissionPage.ShowChest(chests, stage);
        }
        PageScene.AddCountdown(page, () => CaptainMission.TimeLeft);
        Ui.Label(page.Body, look.Invitation, maxWidth: 740);
        Ui.Button(page.Body, "Let's go!", Tone.Green, () =>
        {
            page.Close();
            MissionPage.Open(MakeEvent());
        }, 560, 168);
        page.Open();
    }

    static MissionEvent MakeEvent()
    {
        var look = Look;
        return new(look.Title, look.FrameTone, look.BannerTone, look.PointIcons)
        {
            IsOn = () => CaptainMission.IsOn,
            TimeLeft = () => CaptainMission.TimeLeft,
            Missions = () => CaptainMission.Missions,
            Claim = CaptainMission.Claim,
            ChestRule = "Earn points to open the chest and unlock the next stage.",
            BuildScene = look.Build,
            StageUnlocked = CaptainMission.Version == 0 ? MissionShip.LightUp : null
        };
    }
}
