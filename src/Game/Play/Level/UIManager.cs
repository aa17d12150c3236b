using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>The level scene's display: the clock and its bar above the vehicle, and the panels at the end of a level.</summary>
public sealed partial class UIManager : Component
{
    public static UIManager? instance => World.Current.Instance<UIManager>();

    public InGameUpperPanel _inGameUpperPanel { get; set; } = null!;
    public StageLevelUI stageLevelUI { get; set; } = null!;

    /// <summary>The number of the level that the player sees.</summary>
    public int currentLevel { get; private set; }

    static EventManager? Events => EventManager.instance;

    /// <summary>What has to be done on every way from a level to the menu.</summary>
    public void OnReturnMainMenu()
    {
        EventBus.Instance.Fire(new ReturnPoolObjects());
        StoredPreferencesManager.SetWasLevelOnGoing(false);
    }

    /// <summary>Leaves the level for the menu.</summary>
    public void ManuelMainSceneLoad()
    {
        World.Tweens.KillAll();
        OnReturnMainMenu();
        World.Scenes.Load("Main");
    }

    /// <summary>
    /// The question comes when the level stands there and nobody has set off yet, and until it's answered nothing moves. A level that has
    /// something of its own to tell leaves it to the next.
    /// </summary>
    /// <param name="gift">Fills the clock first.</param>
    IEnumerator<Wait> AskForRating(Routine gift)
    {
        // What the level tells is known when it has begun.
        yield return Wait.Frame;
        var (level, number) = (Manager.instance!, LevelManager.CurrentLevel);
        if (VeskoEvent.Instance is not { } events || !events.IsRatingDue(number) || Ui.IsAnyPageOpen || World.Find<LevelBanner>() != null
            || BoosterButtonControl.instance is { HasNews: true } || Introduction.For(level.levelNumber, level.levelDesign!) != null)
            yield break;
        level.Pause(PauseReason.Offer);
        yield return Wait.Until(() => !gift.IsRunning && !LevelEntrance.IsRunning && !Ui.IsAnyPageOpen);
        events.RateUs(number);
    }

    // The level has been built by now.
    protected override void OnStart()
    {
        var books = GameManager.instance!;
        currentLevel = books.currentLvl;
        newFailCounter = Attempt.Losses;
        books.levelFirstTry = newFailCounter == 0;
        _inGameUpperPanel.Show(currentLevel, Manager.instance!.LevelDifficulty);
        _inGameUpperPanel.PauseTapped = () => SettingsPages.Pause(this);
        LevelBanner.Show(Owner, Manager.instance);
        World.Find<GroundSkinManager>()?.SetColor(GroundSkinManager.Now);
        Start(AskForRating(Start(AddTime())));
        Events?.LevelLoaded();
    }
}
