using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>The display of a level: the clock and its bar above the vehicle, and the pages at the end of the level.</summary>
public sealed partial class UIManager : Component
{
    public static UIManager? instance => World.Current.Instance<UIManager>();

    public InGameUpperPanel _inGameUpperPanel { get; set; } = null!;
    public StageLevelUI stageLevelUI { get; set; } = null!;

    /// <summary>The level's number, as the player sees it.</summary>
    public int currentLevel { get; private set; }

    static EventManager? Events => EventManager.instance;

    /// <summary>
    /// Notes that the player has left the level. Otherwise, the menu would assume that the game was closed during the level.
    /// </summary>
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
    /// Asks the player to rate the game, if that's due. The question comes before any passenger sets off, and the level is paused until
    /// it's answered. If the level has something else to show, such as a banner or an introduction, the question waits for a later level.
    /// </summary>
    /// <param name="gift">The routine that adds extra seconds to the clock. The question comes after it.</param>
    IEnumerator<Wait> AskForRating(Routine gift)
    {
        // What else the level has to show is known only one frame later.
        yield return Wait.Frame;
        var level = Manager.instance!;
        var number = LevelManager.CurrentLevel;
        if (VeskoEvent.Instance is not { } events || !events.IsRatingDue(number) || Ui.IsAnyPageOpen || World.Find<LevelBanner>() != null
            || BoosterButtonControl.instance is { IsPageDue: true } || Introduction.For(level.levelNumber, level.levelDesign!) != null)
            yield break;
        level.Pause(PauseReason.Offer);
        yield return Wait.Until(() => !gift.IsRunning && !LevelEntrance.IsRunning && !Ui.IsAnyPageOpen);
        events.RateUs(number);
    }

    // This is called after the level has been built.
    protected override void OnStart()
    {
        var books = GameManager.instance!;
        currentLevel = books.currentLvl;
        newFailCounter = Attempt.Losses;
        books.levelFirstTry = newFailCounter == 0;
        _inGameUpperPanel.Show(currentLevel, Manager.instance!.LevelDifficulty);
        _inGameUpperPanel.PauseTapped = () => SettingsPages.Pause(this);
        LevelBanner.Show(Owner, Manager.instance);
        World.Find<GroundSkinManager>()?.SetColor(GroundSkinManager.CurrentDifficulty);
        var gift = StartRoutine(AddBonusTime());
        StartRoutine(AskForRating(gift));
        Events?.LevelLoaded();
    }
}
