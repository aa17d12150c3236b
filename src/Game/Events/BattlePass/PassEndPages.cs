/*
 * Leads the player through a chain of pages in which each next one opens from the Closed handler
 * of the last: farewell, bonus bank, prizes, welcome. The bank page is left out when it paid no
 * coins, and the chain then goes straight on. The pages about the old season read from the
 * PassResult, because BattlePass has already been reset for the new one.
 */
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
    public static void Open(PassResult result)
    {
        // BattlePass.Finish took this index from the old Start before Begin replaced it, so
        // PassLook.Current would show the new season's look here.
        var look = PassLook.Of(result.Skin);
        var page = Ui.Page("The season is over", look.FrameTone, look.BannerTone, canClose: false);
        var scenery = Ui.Picture(page.Body, look.Scenery).Owner;
        Ui.Picture(scenery, Coaches.Thumbnail(look.BannerTone, 330)).At(0, -30);
        var more = result.Coins > 0 || Rewards.Any(result.Prizes) ? " Let's see what's waiting for you!" : "";
        Ui.Label(page.Body, $"The {look.Name} has reached its last stop.{more}", maxWidth: 740);
        Ui.Button(page.Body, "Continue", Tone.Green, page.Close, 560, 168);
        page.Closed += () => OpenBank(result, look);
        page.Open();
    }

    static void OpenBank(PassResult result, PassLook look)
    {
        // Coins is 0 without the pass, and also with fewer than 10 bank keys, because BankCoins
        // divides integers: 9 keys give 0, 57 give 500.
        if (result.Coins == 0)
        {
            OpenPrizes(result);
            return;
        }
        var page = Ui.Page("Bonus bank", look.FrameTone, look.BannerTone, canClose: false).AddRays(Tone.Yellow.Light);
        var chest = Ui.Element(page.PictureArea, "Chest", 0, 0).At(0, -10);
        var shut = Ui.Icon(chest, Icon.Chest, 330).At(0, 0);
        var open = Ui.Icon(chest, Icon.OpenChest, 330).At(0, 0);
        open.Alpha = 0;
        var count = Ui.Label(page.Body, "0", style: TextStyles.Prize(150));
        Ui.Label(page.Body, $"Your {result.Keys} extra keys filled it with coins.", maxWidth: 740);
        var button = Ui.Button(page.Body, "Collect", Tone.Green, page.Close, 560, 168).Owner;
        // The delays are tuned to each other: the shake starts at 0.6 and takes 0.5, then Spill
        // counts for 0.8, so the button appears at 1.9 with the final amount.
        page.Appeared += () =>
        {
            chest.PopUp(0.1);
            chest.ShakeTurn(9, 0.5, 6).Delay(0.6).RealTime().OnEnd(Spill);
            button.PopUp(1.9);
        };
        page.Closed += () => OpenPrizes(result);
        page.Open();

        void Spill()
        {
            (shut.Alpha, open.Alpha) = (0, 1);
            chest.PunchScale(0.2f, 0.35, 1).RealTime();
            Burst.ThrowStars(page.Owner, chest.Position);
            Burst.ThrowConfetti(page.Owner, chest.Position);
            SoundManager.instance?.ChestOpens();
            Tween.Value(0, result.Coins, 0.8, coins => count.Text = Counter.FormatAmount((int)coins), count).RealTime();
        }
    }

    static void OpenPrizes(PassResult result)
    {
        RewardPage.Enqueue(result.Prizes, "These prizes from last season were still waiting.");
        // If no prize page opens, there is no Closed event to wait for, so the welcome has to be
        // called directly.
        if (RewardPage.OpenWaiting() is { } page)
            page.Closed += Welcome;
        else
            Welcome();
    }

    static void Welcome()
    {
        var look = PassLook.Current;
        var page = Ui.Page("A new season!", look.FrameTone, look.BannerTone);
        var scenery = Ui.Picture(page.Body, look.Scenery).Owner;
        Ui.Icon(scenery, look.KeyIcon, 200).At(0, 0).Owner.ShakeTurn(10, 0.8, 5).Delay(0.5).RealTime();
        Ui.Label(page.Body, $"A new road begins, with {BattlePass.StageCount} stages full of prizes.", maxWidth: 740);
        Ui.Button(page.Body, "Have a look", Tone.Green, () =>
        {
            page.Close();
            PassPage.Open();
        }, 560, 168);
        page.Open();
    }
}
