using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Play;

/// <summary>
/// Something that won levels earn. Its gauge in the menu fills by a step after each; once it is full, levels are easier until a lost one
/// takes it away, or until it has been used.
/// </summary>
/// <param name="Id">Its place in the menu.</param>
/// <param name="Effect">What it does, as the player reads it.</param>
/// <param name="Key">Where the wins are stored.</param>
public sealed record WinReward(string Id, Icon Icon, Tone Tone, string Name, string Effect, string Key)
{
    const string Used = "SuperBoosterActivated", RocketShown = StoredPreferencesManager.ROCKET_BOOSTER_SUPER_POWER_UP_FIRST_SHOWN;

    /// <summary>The rocket's meter works.</summary>
    public static WinReward Rocket { get; } = new("rocketPower", Icon.Rocket, Tone.Red, "Super Rocket",
        "Seated passengers fill the rocket meter, which slowly drains. "
            + "When it's full, a rocket lands on a seat, which flies away once taken.",
        StoredPreferencesManager.ROCKET_BOOSTER_SUPER_POWER_UP_WIN_COUNT)
    {
        GiftKey = RocketShown, Film = SuperFilm.Rocket,
        Settings = () => RemoteValues.RocketBoosterConfigs is var rocket && rocket.IsActive && rocket.IsSuperPowerUpActive
            ? (rocket.UnlockLevel, rocket.SuperPowerUpActivateWinCount) : null
    };

    /// <summary>Every level begins with more time.</summary>
    public static WinReward Time { get; } = new("superBooster", Icon.Hourglass, Tone.Purple, "Super Booster",
        "Every level starts with 15 extra seconds.", "SuperBooster_Count")
    {
        TutorialKey = "SuperBooster_Tutorial", Film = SuperFilm.Time,
        Settings = () => RemoteConfig.GetInstance().GetRecord<SuperBoosterSettings>("SuperBoosterSettings") is { enable: true } it
            ? (it.startLevel, it.winCount) : null
    };

    /// <summary>The extra column of each vehicle of a level opens by itself, once.</summary>
    public static WinReward Expander { get; } = new("superExpander", Icon.Area, Tone.Blue, "Super Expander",
        "Every vehicle in the next level gets an extra column.", "SuperBoosterCounter")
    {
        TutorialKey = "SuperBooster_TutorialSeen ", Film = SuperFilm.Wider,
        Settings = () => RemoteManager.instance is { } remote && remote.BrushBooster() && remote.SuperBoosterStartLevel() ? (0, 10) : null
    };

    public static IReadOnlyList<WinReward> All { get; } = [Rocket, Time, Expander];

    /// <summary>The level from which it counts, and the wins that it takes; none while it is switched off.</summary>
    public required Func<(int Level, int Wins)?> Settings { private get; init; }

    /// <summary>Shows on a page what it does.</summary>
    public required Action<Page> Film { get; init; }

    /// <summary>Where is stored that its gauge has been explained.</summary>
    public string? TutorialKey { get; init; }

    /// <summary>Where is stored that it has been given for the first time, without any win.</summary>
    public string? GiftKey { get; init; }

    static Preferences Stored => World.Current.Preferences;

    /// <summary>It exists at all, whatever the player's level.</summary>
    public bool IsOffered => Settings() != null;

    public bool IsOn => Settings() is var (level, _) && LevelManager.CurrentLevel >= level;
    public int Needed => Math.Max(1, Settings()?.Wins ?? 1);

    /// <summary>The level from which it counts.</summary>
    public int FirstLevel => Settings()?.Level ?? 0;

    public int Missing => Needed - Count;

    /// <summary>How long it works, as the player reads it.</summary>
    public string Rule => this == Expander
        ? $"It lasts for one level.\n{Needed} wins earn the next one." : $"Lose a level, and it's gone.\n{Needed} wins bring it back.";

    /// <summary>It works in levels.</summary>
    public bool IsActive => IsOn && Missing <= 0;

    /// <summary>The wins that it has, held between none and enough.</summary>
    public int Count { get => Math.Clamp(Stored.GetInt(Key), 0, Needed); private set => Stored.SetInt(Key, value); }

    /// <summary>The wins that the player has seen on the gauge.</summary>
    public int Seen { get => Math.Clamp(Stored.GetInt(Key + "_seen"), 0, Needed); set => Stored.SetInt(Key + "_seen", value); }

    /// <summary>It worked when the player last saw it, and a lost level has taken it away. What was used isn't lost.</summary>
    public bool IsLost => this != Expander && Seen > Count;

    /// <summary>The first time it is there without a win. That counts once the player has read of it.</summary>
    public bool IsGift => GiftKey != null && !Stored.GetFlag(GiftKey);

    /// <summary>Gives all the wins that it takes.</summary>
    public void Fill() => Count = Needed;

    public void TakeGift()
    {
        Stored.SetFlag(GiftKey!, true);
        Count = Seen = Needed;
    }

    /// <summary>What has been used up begins anew, before the menu shows it.</summary>
    public static void Settle()
    {
        if (Stored.GetFlag(Used))
            Expander.Count = 0;
        Stored.SetFlag(Used, false);
    }

    /// <summary>A column that it has opened counts once the level has begun, however that ends.</summary>
    public static void UseExpander()
    {
        if (Expander.IsActive && Manager.instance?.seatPanel is { extraArea: true })
            Stored.SetFlag(Used, true);
    }

    public static void Won()
    {
        foreach (var reward in All)
            if (reward is { IsOn: true, IsGift: false, Missing: > 0 } && !(reward == Expander && Stored.GetFlag(Used)))
            {
                reward.Count++;
                // Whoever never saw the last one go is told of this one all the same.
                if (reward.IsActive)
                    reward.Seen = Math.Min(reward.Seen, reward.Count - 1);
            }
    }

    /// <summary>A level was lost for good. That takes away what works, but no wins on the way there.</summary>
    public static void Lost()
    {
        foreach (var reward in (ReadOnlySpan<WinReward>)[Rocket, Time])
            if (reward.IsActive)
                reward.Count = 0;
    }

    public sealed class SuperBoosterSettings
    {
        public bool enable;
        public int startLevel, winCount;
    }
}
