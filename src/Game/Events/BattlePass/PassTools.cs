using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Events;

/// <summary>Lets testers add keys to the battle pass and see all of its looks. To end the season, they use the page "Calendar".</summary>
static class PassTools
{
    public static void Fill(DebugPage page)
    {
        page.Text(() => BattlePass.IsOn
            ? $"Stage {BattlePass.Level + 1}, {BattlePass.Key}/{BattlePass.Needed} keys, bank {BattlePass.Bank}" : "It isn't on");
        page.Number("Keys", "won", BattlePass.AddWaitingKeys);
        page.Button("Complete the stage", () =>
        {
            for (var missing = BattlePass.Needed - BattlePass.Key; missing > 0; missing--)
                BattlePass.AddBattleKey();
        });
        foreach (var look in PassLook.Ids)
            page.Button($"Look: {look}", () => Dress(page, look));
        page.Button("See it in the menu", page.ShowInMenu, Tone.Green);
    }

    /// <summary>Gives the battle pass the same look in every month.</summary>
    static void Dress(DebugPage page, string look)
    {
        var calendar = new RemoteManager.SkinCalendarWrapper
        {
            skinCalendar = [.. Enumerable.Range(1, 12).Select(month => new RemoteManager.SkinCalendar { month = month, id = look })]
        };
        RemoteConfig.GetInstance().Set("BattlePassSkinCalendar", RecordJson.Write(calendar));
        RemoteManager.instance!.GetBattlePassSkinCalendar();
        page.ShowInMenu();
    }
}
