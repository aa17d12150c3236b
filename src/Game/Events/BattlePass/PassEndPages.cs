using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>
/// Tells the player that a season of the battle pass is over, shows which prizes its end has brought, and introduces the next season. The
/// prizes have already been given, so nothing is lost if the game is closed on one of these pages.
/// </summary>
static class PassEndPages
{
    public static void Open(PassEnd end)
    {
        var look = PassLook.Of(end.Skin);
        var page = Ui.Page("The season is over", look.Frame, look.Banner, closes: false);
        Ui.Picture(Ui.Picture(page.Body, look.Scenery).Owner, Coaches.Logo(look.Banner, 330)).At(0, -30);
        var more = end.Coins > 0 || Rewards.Any(end.Prizes) ? " Let's see what's waiting for you!" : "";
        Ui.Label(page.Body, $"The {look.Name} has reached its last stop.{more}", widest: 740);
        Ui.Button(page.Body, "Continue", Tone.Green, page.Close, 560, 168);
        page.Closed += () => OpenBank(end, look);
        page.Open();
    }

    static void OpenBank(PassEnd end, PassLook look)
    {
        if (end.Coins == 0)
        {
            OpenPrizes(end);
            return;
        }
        var page = Ui.Page("Bonus bank", look.Frame, look.Banner, closes: false).Shine(Tone.Yellow.Light);
        var chest = Ui.Element(page.Art, "Chest", 0, 0).At(0, -10);
        var (shut, open) = (Ui.Icon(chest, Icon.Chest, 330).At(0, 0), Ui.Icon(chest, Icon.OpenChest, 330).At(0, 0));
        open.Alpha = 0;
        var count = Ui.Label(page.Body, "0", style: Letters.Prize(150));
        Ui.Label(page.Body, $"Your {end.Keys} extra keys filled it with coins.", widest: 740);
        var button = Ui.Button(page.Body, "Collect", Tone.Green, page.Close, 560, 168).Owner;
        page.Appeared += () =>
        {
            chest.PopUp(0.1);
            chest.ShakeTurn(9, 0.5, 6).Delay(0.6).RealTime().OnEnd(Spill);
            button.PopUp(1.9);
        };
        page.Closed += () => OpenPrizes(end);
        page.Open();

        void Spill()
        {
            (shut.Alpha, open.Alpha) = (0, 1);
            chest.PunchScale(0.2f, 0.35, 1).RealTime();
            Burst.Play(page.Owner, chest.Position);
            Burst.Paper(page.Owner, chest.Position);
            SoundManager.instance?.ChestOpens();
            Tween.Value(0, end.Coins, 0.8, coins => count.Text = Counter.Text((int)coins), count).RealTime();
        }
    }

    static void OpenPrizes(PassEnd end)
    {
        RewardPage.InTurn(end.Prizes, "These prizes from last season were still waiting.");
        if (RewardPage.OpenWaiting() is { } page)
            page.Closed += Welcome;
        else
            Welcome();
    }

    static void Welcome()
    {
        var look = PassLook.Current;
        var page = Ui.Page("A new season!", look.Frame, look.Banner);
        Ui.Icon(Ui.Picture(page.Body, look.Scenery).Owner, look.Key, 200).At(0, 0).Owner.ShakeTurn(10, 0.8, 5).Delay(0.5).RealTime();
        Ui.Label(page.Body, $"A new road begins, with {BattlePass.Stages} stages full of prizes.", widest: 740);
        Ui.Button(page.Body, "Have a look", Tone.Green, () =>
        {
            page.Close();
            PassPage.Open();
        }, 560, 168);
        page.Open();
    }
}
