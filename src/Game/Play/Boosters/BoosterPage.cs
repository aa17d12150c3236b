using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Play;

/// <summary>Introduces a booster. The level waits until the page is closed and the button has been found.</summary>
static class BoosterPage
{
    /// <summary>Gives a freeze to players who know it by now.</summary>
    public const int NewFreezeTime = 103;

    /// <summary>Stored once the gift was collected, or will never come.</summary>
    public const string NewFreezeTimeKey = "Booster_Freeze_NewTime_Tuto";

    public static void Open(BoosterButtonControl bar, int booster)
    {
        Manager.instance?.Pause(PauseReason.BoosterPage);
        var isGift = booster == NewFreezeTime;
        var info = BoosterInfo.Of(isGift ? Booster.Freeze : booster);
        var page = Ui.Page(isGift ? "A gift for you!" : info.Name, info.Tone, closes: false);
        var stage = Ui.Element(page.Body, "Stage", 780, 400);
        BoosterScene.Build(stage, info.Slot);
        Ui.Token(stage, info.Icon, info.Tone, 120).At(34, -34, 0, 1).LocalAngles = new(0, 0, 8);
        Ui.Label(page.Body, info.Effect + (isGift ? ". Here is one!" : "!"), 50, widest: 780);
        Ui.Button(page.Body, isGift ? "Collect" : "Got it!", Tone.Green, () =>
        {
            page.Close();
            if (!isGift)
            {
                bar.OpenTutorial(booster);
                return;
            }
            // The gift is the player's at once; the bar shows it when it has flown there.
            World.Current.Preferences.SetInt(NewFreezeTimeKey, 1);
            Manager.instance?.Resume(PauseReason.BoosterPage);
            bar.Receive(Booster.Freeze, 1, stage.Position, "freeze_gift");
        }, 560, 168);
        page.Open();
    }
}
