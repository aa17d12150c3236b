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
        page.AddText(() => BattlePass.IsOn
            ? $"Stage {BattlePass.CurrentStage + 1}, {BattlePass.Keys}/{BattlePass.KeysNeeded} keys, bank {BattlePass.BankKeys}"
            : "It isn't on");
        page.AddNumber("Keys", "won", BattlePass.AddWaitingKeys);
        page.AddButton("Complete the stage", () =>
        {
            for (var missing = BattlePass.KeysNeeded - BattlePass.Keys; missing > 0; missing--)
                BattlePass.AddBattleKey();
        });
        foreach (var look in PassLook.Ids)
            page.AddButton($"Look: {look}", () => Dress(page, look));
        page.AddButton("See it in the menu", page.ShowInMenu, Tone.Green);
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
