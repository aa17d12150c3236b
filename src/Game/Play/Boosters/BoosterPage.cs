using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Play;

/// <summary>
/// The page that introduces a booster. The level is paused while the page is open, and then for as long as a hand points at the booster's
/// button.
/// </summary>
static class BoosterPage
{
    /// <summary>
    /// The number of the page that gives a freeze booster to players who already know it. A page that introduces a booster has the number
    /// of that booster.
    /// </summary>
    public const int FreezeGift = 103;

    /// <summary>The key that is set once the player has collected the gift of a freeze booster, or will never be offered it.</summary>
    public const string FreezeGiftKey = "Booster_Freeze_NewTime_Tuto";

    public static void Open(BoosterButtonControl bar, int booster)
    {
        Manager.instance?.Pause(PauseReason.BoosterPage);
        var isGift = booster == FreezeGift;
        var info = BoosterInfo.Of(isGift ? Booster.Freeze : booster);
        var page = Ui.Page(isGift ? "A gift for you!" : info.Name, info.Tone, canClose: false);
        var stage = Ui.Element(page.Body, "Stage", 780, 400);
        BoosterScene.Build(stage, info.Slot);
        Ui.Token(stage, info.Icon, info.Tone, 120).At(34, -34, 0, 1).LocalAngles = new(0, 0, 8);
        Ui.Label(page.Body, info.Effect + (isGift ? ". Here is one!" : "!"), 50, maxWidth: 780);
        Ui.Button(page.Body, isGift ? "Collect" : "Got it!", Tone.Green, () =>
        {
            page.Close();
            if (!isGift)
            {
                bar.OpenTutorial(booster);
                return;
            }
            // The booster is stored immediately, but its button counts it only when it has flown there.
            World.Current.Preferences.SetInt(FreezeGiftKey, 1);
            Manager.instance?.Resume(PauseReason.BoosterPage);
            bar.Receive(Booster.Freeze, 1, stage.Position, "freeze_gift");
        }, 560, 168);
        page.Open();
    }
}
