using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Play;

/// <summary>
/// A reward that makes levels easier and is earned by winning levels. Each win fills its gauge in the menu by a step. Once the gauge is
/// full, the reward works until the player loses a level or, in the case of the expander, until it has been used.
/// </summary>
/// <param name="Id">The id of the reward's sign in the menu.</param>
/// <param name="Effect">What the reward does, as the player reads it.</param>
/// <param name="Key">The key under which the wins are stored.</param>
public sealed record WinReward(string Id, Icon Icon, Tone Tone, string Name, string Effect, string Key)
{
    const string UsedKey = "SuperBoosterActivated", RocketShownKey = StoredPreferencesManager.ROCKET_BOOSTER_SUPER_POWER_UP_FIRST_SHOWN;

    /// <summary>The reward that makes the rocket meter work in levels.</summary>
    public static WinReward Rocket { get; } = new("rocketPower", Icon.Rocket, Tone.Red, "Super Rocket",
        "Get passengers seated quickly to fill the rocket meter. "
            + "A rocket then lands on an empty seat: whoever sits there flies away, seat and all.",
        StoredPreferencesManager.ROCKET_BOOSTER_SUPER_POWER_UP_WIN_COUNT)
    {
        GiftKey = RocketShownKey, AddFilm = SuperFilm.BuildRocket,
        Settings = () => RemoteValues.RocketBoosterConfigs is { IsActive: true, IsSuperPowerUpActive: true } rocket
            ? (rocket.UnlockLevel, rocket.SuperPowerUpActivateWinCount) : null
    };

    /// <summary>The reward that gives the player more time in every level.</summary>
    public static WinReward ExtraTime { get; } = new("superBooster", Icon.Hourglass, Tone.Purple, "Super Booster",
        "Every level starts with 15 extra seconds.", "SuperBooster_Count")
    {
        TutorialKey = "SuperBooster_Tutorial", AddFilm = SuperFilm.BuildTime,
        Settings = () => RemoteConfig.GetInstance().GetRecord<SuperBoosterSettings>("SuperBoosterSettings") is { enable: true } it
            ? (it.startLevel, it.winCount) : null
    };

    /// <summary>The expander: the reward that opens the extra column of every vehicle in one level.</summary>
    public static WinReward Expander { get; } = new("superExpander", Icon.Area, Tone.Blue, "Super Expander",
        "Every vehicle in the next level gets an extra column.", "SuperBoosterCounter")
    {
        TutorialKey = "SuperBooster_TutorialSeen ", AddFilm = SuperFilm.BuildExpander,
        Settings = () => RemoteManager.instance is { } remote && remote.BrushBooster() && remote.SuperBoosterStartLevel() ? (0, 10) : null
    };

    public static IReadOnlyList<WinReward> All { get; } = [Rocket, ExtraTime, Expander];

    /// <summary>
    /// Returns the level from which the reward can be earned and the wins that it takes, or null while the reward is switched off.
    /// </summary>
    public required Func<(int Level, int Wins)?> Settings { private get; init; }

    /// <summary>Adds a short film to a page, which shows what the reward does.</summary>
    public required Action<Page> AddFilm { get; init; }

    /// <summary>The key that is set once the gauge has been explained, or null if the gauge is never explained.</summary>
    public string? TutorialKey { get; init; }

    /// <summary>
    /// The key that is set once the player has got the reward for the first time, as a gift without any wins. Null if this reward is never
    /// a gift.
    /// </summary>
    public string? GiftKey { get; init; }

    static Preferences Stored => World.Current.Preferences;

    /// <summary>Whether the reward is switched on. For the expander, this also depends on the player's level.</summary>
    public bool IsEnabled => Settings() != null;

    public bool IsUnlocked => Settings() is var (level, _) && LevelManager.CurrentLevel >= level;
    public int WinsNeeded => Math.Max(1, Settings()?.Wins ?? 1);

    /// <summary>The level from which the reward can be earned.</summary>
    public int FirstLevel => Settings()?.Level ?? 0;

    public int WinsLeft => WinsNeeded - Wins;

    /// <summary>How long the reward lasts, as the player reads it.</summary>
    public string Rule => this == Expander
        ? $"It lasts for one level.\n{WinsNeeded} wins earn the next one."
        : $"Lose a level, and it's gone.\n{WinsNeeded} wins bring it back.";

    /// <summary>Whether the reward works in levels now.</summary>
    public bool IsActive => IsUnlocked && WinsLeft <= 0;

    /// <summary>Wins towards the reward, up to <see cref="WinsNeeded"/>.</summary>
    public int Wins { get => Math.Clamp(Stored.GetInt(Key), 0, WinsNeeded); private set => Stored.SetInt(Key, value); }

    /// <summary>The number of wins that the gauge showed when the player last saw it.</summary>
    public int SeenWins { get => Math.Clamp(Stored.GetInt(Key + "_seen"), 0, WinsNeeded); set => Stored.SetInt(Key + "_seen", value); }

    /// <summary>
    /// Whether a lost level has taken the reward away since the player last saw the gauge. A used expander doesn't count as lost.
    /// </summary>
    public bool IsLost => this != Expander && SeenWins > Wins;

    /// <summary>Whether the player is still due to get the reward as a first gift, without any wins.</summary>
    public bool IsGift => GiftKey != null && !Stored.GetFlag(GiftKey);

    /// <summary>Fills the gauge, as if the player had already won enough levels for the reward.</summary>
    public void Fill() => Wins = WinsNeeded;

    public void TakeGift()
    {
        Stored.SetFlag(GiftKey!, true);
        Wins = SeenWins = WinsNeeded;
    }

    /// <summary>Empties the gauge of the expander if it has been used. Has to be called before the menu shows the gauge.</summary>
    public static void EmptyUsedExpander()
    {
        if (Stored.GetFlag(UsedKey))
            Expander.Wins = 0;
        Stored.SetFlag(UsedKey, false);
    }

    /// <summary>
    /// Marks the expander as used if the vehicle's extra column is open. Called at the first move, since a player who leaves the level
    /// earlier keeps the expander. If the column opens only after that move, this is called then, too.
    /// </summary>
    public static void MarkExpanderUsed()
    {
        if (Expander.IsActive && Manager.instance?.seatPanel is { extraArea: true })
            Stored.SetFlag(UsedKey, true);
    }

    public static void OnLevelWon()
    {
        foreach (var reward in All)
        {
            var isUsed = reward == Expander && Stored.GetFlag(UsedKey);
            if (isUsed || reward is not { IsUnlocked: true, IsGift: false, WinsLeft: > 0 })
                continue;
            reward.Wins++;
            // The player may not have seen yet that this reward was lost earlier. Without this line, the menu then wouldn't announce that
            // the reward is back.
            if (reward.IsActive)
                reward.SeenWins = Math.Min(reward.SeenWins, reward.Wins - 1);
        }
    }

    /// <summary>
    /// Called when a level is lost for good. Takes away the rocket reward and the extra time if the player has them. Wins towards a reward
    /// that the player doesn't have yet are kept.
    /// </summary>
    public static void OnLevelLost()
    {
        TakeAway(Rocket);
        TakeAway(ExtraTime);

        static void TakeAway(WinReward reward)
        {
            if (reward.IsActive)
                reward.Wins = 0;
        }
    }

    public sealed class SuperBoosterSettings
    {
        public bool enable;
        public int startLevel, winCount;
    }
}
