using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Events;

/// <summary>Lets testers begin any stage of the canoe clash event on any day, and move each canoe without playing or waiting.</summary>
static class CanoeTools
{
    public static void Fill(DebugPage page)
    {
        page.AddText(() => $"{CanoeClash.State}, wins: {string.Join(' ', CanoeClash.Advance().Select(racer => racer.playerLevel))}");
        page.AddNumber("Invite to stage", "1 to 3", stage => Invite(page, stage - 1));
        page.AddButton("One more win", CanoeClash.OnLevelWon, Tone.Green);
        page.AddNumber("Rival ahead", "1 to 4", CanoeClash.AdvanceRival);
        page.AddButtonToGame("See it on the river", () => World.Current.Scenes.Load(CanoePage.SceneName));
        page.AddButton("See it in the menu", page.ShowInMenu);
    }

    /// <summary>Makes the canoe clash event begin today, and shows the invitation to this stage in the menu.</summary>
    static void Invite(DebugPage page, int stage)
    {
        var today = (int)World.Current.Clock.UtcNow.DayOfWeek;
        RemoteConfig.GetInstance().Set("CanoeClashSettings",
            RecordJson.Write(new CanoeClashSettings { isActive = true, startLevel = 1, startDay = today, startHour = 0 }));
        CanoeClash.RestartAt(stage);
        page.ShowInMenu();
    }
}
