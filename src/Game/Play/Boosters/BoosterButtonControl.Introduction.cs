using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Play;

/// <summary>Every booster is introduced once: a page tells what it does, then a hand points at its button.</summary>
partial class BoosterButtonControl
{
    /// <summary>From the first move until the freeze booster is explained: now the clock runs, and it can be tried.</summary>
    const float FreezeWait = 0.7f;

    /// <summary>The hand points at a button and waits for its tap.</summary>
    bool tutorialActive;

    /// <summary>The page that is to open as soon as nothing else holds the level, or -1.</summary>
    int acilacakPanel = Nothing;

    float started;

    /// <summary>A booster is about to be explained in this level.</summary>
    public bool HasNews => acilacakPanel != Nothing;

    /// <summary>A page has been closed: the player is shown where to find the booster.</summary>
    public void OpenTutorial(int slot)
    {
        World.Preferences.SetInt($"Booster_{slot}", 1);
        var button = buttons[slot].Owner;
        if (StateOf(slot) is not (BoosterState.Free or BoosterState.Owned))
        {
            Manager.instance?.Resume(PauseReason.BoosterPage);
            return;
        }
        tutorialActive = true;
        var isFree = StateOf(slot) == BoosterState.Free;
        TutorialPanel.instance.ShowUITutorial(new()
        {
            TutorialStepDatas =
            {
                new()
                {
                    TutorialObjects = [button], HandTarget = button, HandOffset = new(0, 50), HandRotation = 170, PanelTarget = button,
                    PanelOffset = new(0, 440), PanelText = isFree ? "Try it, it's free!" : "Try it!",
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

    /// <summary>Explains what is new in this level, one thing at a time.</summary>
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

    /// <summary>Opens the page that waits, once the player has let go of the seat in his hand.</summary>
    void OpenWaitingPage(Manager level)
    {
        if (acilacakPanel == Nothing
            || level is not { IsHandEmpty: true, gamePaused: false, gameEnd: false, readyEnding: false, busMoving: false })
            return;
        if (UIManager.instance is { oyunBasladi: true })
            started += World.Clock.Delta;
        var isTooEarly = acilacakPanel switch
        {
            Booster.Freeze => started < FreezeWait,
            // Whoever can walk needs no jump, and would set off while the player tries it on him.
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
        if (Level < 20 || World.Preferences.HasKey(BoosterPage.NewFreezeTimeKey)
            || Manager.instance!.LevelDifficulty != LevelDifficulty.Normal)
            return;
        if (RemoteConfig.GetInstance().GetBool("FreezeBooster_NewTime", false))
            acilacakPanel = BoosterPage.NewFreezeTime;
        else
            World.Preferences.SetInt(BoosterPage.NewFreezeTimeKey, 1);
    }
}
