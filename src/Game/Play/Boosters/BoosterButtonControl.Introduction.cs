using CoachHop.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Play;

// Introduces each booster once: a page tells what the booster does, and then a hand points at its button.
partial class BoosterButtonControl
{
    /// <summary>
    /// Seconds of play from the first move until the freeze booster is explained. Before that move, the player couldn't try the booster, as
    /// the clock doesn't run yet.
    /// </summary>
    const float FreezeWait = 0.7f;

    /// <summary>Whether a hand is pointing at a booster's button and waits for the player to tap it.</summary>
    bool tutorialActive;

    /// <summary>
    /// The page about boosters that opens as soon as the level isn't paused. It's the number of the booster that the page introduces,
    /// <see cref="BoosterPage.FreezeGift"/> for a page with a gift, or -1 if no page is due.
    /// </summary>
    int acilacakPanel = Nothing;

    float secondsPlayed;

    /// <summary>Whether a page about a booster is about to open in this level.</summary>
    public bool IsPageDue => acilacakPanel != Nothing;

    /// <summary>
    /// Called when the player has closed the page that introduces a booster. Points a hand at the booster's button if the player can use
    /// it.
    /// </summary>
    public void OpenTutorial(int slot)
    {
        World.Preferences.SetInt($"Booster_{slot}", 1);
        var button = buttons[slot].Owner;
        var state = StateOf(slot);
        if (state is not (BoosterState.Free or BoosterState.Owned))
        {
            Manager.instance?.Resume(PauseReason.BoosterPage);
            return;
        }
        tutorialActive = true;
        TutorialPanel.instance.ShowUITutorial(new()
        {
            TutorialStepDatas =
            {
                new()
                {
                    TutorialObjects = [button], HandTarget = button, HandOffset = new(0, 50), HandRotation = 170, PanelTarget = button,
                    PanelOffset = new(0, 440), PanelText = state == BoosterState.Free ? "Try it, it's free!" : "Try it!",
                    ConditionalTutorial = new(() => !tutorialActive, new())
                }
            },
            OnTutorialComplete = EndTutorial
        });
    }

    void EndTutorial()
    {
        tutorialActive = false;
        Manager.instance?.Resume(PauseReason.BoosterPage);
    }

    /// <summary>
    /// Chooses the page about boosters that opens in this level, if there is anything new. There is at most one, so that the player learns
    /// one thing at a time.
    /// </summary>
    void Introduce()
    {
        foreach (var info in BoosterInfo.All)
        {
            if (World.Preferences.GetInt($"Booster_{info.Slot}") != 0 || StateOf(info.Slot) is BoosterState.Locked or BoosterState.Useless)
                continue;
            if (!Remote.FreeBooster())
            {
                Store?.AddBoosterManuel(info.Slot, 1, "booster_tutorial");
                World.Preferences.SetInt($"Booster_{info.Slot}", 1);
            }
            acilacakPanel = info.Slot;
            return;
        }
        OfferFreezeGift();
    }

    /// <summary>Opens the chosen page about boosters as soon as the level isn't paused and the player has no seat in hand.</summary>
    void OpenWaitingPage(Manager level)
    {
        if (acilacakPanel == Nothing
            || level is not { IsHandEmpty: true, gamePaused: false, gameEnd: false, readyEnding: false, busMoving: false })
            return;
        if (UIManager.instance is { oyunBasladi: true })
            secondsPlayed += World.Clock.Delta;
        var isTooEarly = acilacakPanel switch
        {
            Booster.Freeze => secondsPlayed < FreezeWait,
            // The jump booster is explained only when nobody can walk to a seat any more. Otherwise the first passenger in line could set
            // off while the player tries the booster.
            Booster.Jump => level.seatPanel is { State.IsAtRest: false },
            _ => false
        };
        if (isTooEarly)
            return;
        var page = acilacakPanel;
        acilacakPanel = Nothing;
        BoosterPage.Open(this, page);
    }

    void OfferFreezeGift()
    {
        if (Level < 20 || World.Preferences.HasKey(BoosterPage.FreezeGiftKey)
            || Manager.instance!.LevelDifficulty != LevelDifficulty.Normal)
            return;
        if (RemoteConfig.GetInstance().GetBool("FreezeBooster_NewTime", false))
            acilacakPanel = BoosterPage.FreezeGift;
        else
            World.Preferences.SetInt(BoosterPage.FreezeGiftKey, 1);
    }
}
