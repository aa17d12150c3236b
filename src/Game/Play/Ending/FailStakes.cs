using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Pipes;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Play;

/// <summary>The events that set the player back when a level is lost. A remote list orders them and can add some of its own.</summary>
public static class FailStakes
{
    /// <summary>What each event says about itself, and when it has something to lose.</summary>
    static readonly IReadOnlyDictionary<string, (Func<FailStake> Stake, Func<bool> IsAtStake)> known =
        new Dictionary<string, (Func<FailStake>, Func<bool>)>
        {
            ["winStreak"] = (() => new(Icon.Flag, WinStreak.AtStake == 1 ? "Win streak step" : "Win streak steps",
                $"{WinStreak.AtStake}"), () => WinStreak.AtStake > 0),
            ["lavaQuest"] = (() => new(Icon.Cart, "Your place in the turbulence", $"{Turbulence.Step}/{Turbulence.Road}"),
                () => Turbulence.IsAtStake),
            ["superBooster"] = (() => new(Icon.Hourglass, "Your Super Booster"), () => WinReward.Time.IsActive),
            ["dynamicQuest"] = (() => new(QuestPage.Ticket, "Tickets from this level", $"{Tickets}") { HidesRewardedAd = true },
                () => Tickets > 0),
            ["cruiseEvent"] = (() => new(Icon.Compass, Cruise.Stake, $"x{Cruise.Multiplier}") { HidesRewardedAd = true },
                () => Cruise.IsAtStake),
            ["rocketBoosterSuperPowerUp"] = (() => new(Icon.Rocket, "Your Super Rocket"), () => WinReward.Rocket.IsActive),
        };

    static int Tickets => World.Current.Find<LevelTickets>()?.Count ?? 0;

    /// <summary>Everything that is at stake in a level that has begun, the most important first.</summary>
    public static List<FailStake> Now() =>
    [
        .. Rows().Where(row => row.isActive || known.TryGetValue(row.panelID, out var it) && it.IsAtStake())
            .OrderBy(row => row.priority).Where(row => known.ContainsKey(row.panelID)).Select(row => known[row.panelID].Stake())
    ];

    /// <summary>
    /// What it has cost to close the game in a level, asked before that is booked. Setbacks that the menu shows anyway are left out.
    /// </summary>
    public static List<FailStake> OfClosedGame()
    {
        string[] shown = ["lavaQuest", "cruiseEvent"];
        var stakes = known.Where(it => !shown.Contains(it.Key) && it.Value.IsAtStake()).Select(it => it.Value.Stake()).ToList();
        if (NoADSControl.instance is { heartControl.IsPaid: true })
            stakes.Insert(0, new(Icon.Heart, "A life"));
        if (PipeEvent.IsAtStake)
            stakes.Add(new(Icon.Bend, $"Your x{PipeEvent.Multiplier} for pipe moves"));
        return stakes;
    }

    static List<PanelPrioritySettings> Rows() =>
        RemoteConfig.GetInstance().GetRecord<PanelPriorityWrapper>("FailPanelPrioritySettings").panelList;
}

/// <summary>Something that the player loses together with the level.</summary>
/// <param name="Icon">Its sign on the page.</param>
/// <param name="Name">What is lost, in the player's words.</param>
/// <param name="Amount">How much of it, if that can be counted.</param>
public sealed record FailStake(Icon Icon, string Name, string Amount = "")
{
    /// <summary>Whether the page leaves out the rewarded ad for more seconds if nothing else is at stake.</summary>
    public bool HidesRewardedAd { get; init; }
}

/// <summary>The remote list as it is written.</summary>
public sealed class PanelPriorityWrapper
{
    public List<PanelPrioritySettings> panelList = [];
}

public sealed class PanelPrioritySettings
{
    public string panelID = "";

    /// <summary>Lower ones come first.</summary>
    public int priority;

    /// <summary>At stake in every level. Otherwise the event itself says when it is.</summary>
    public bool isActive;
}
