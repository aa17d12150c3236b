using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Pipes;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Play;

/// <summary>
/// Lists what else the player loses with a level, such as steps of a win streak. The remote settings decide the order. They can also name
/// things that are listed in every level, even if the player has nothing of the kind to lose.
/// </summary>
public static class FailStakes
{
    /// <summary>
    /// What the player can lose besides the level, by its name in the remote settings. `Stake` describes it, and `IsAtStake` returns
    /// whether the player would lose it now.
    /// </summary>
    static readonly IReadOnlyDictionary<string, (Func<FailStake> Stake, Func<bool> IsAtStake)> known =
        new Dictionary<string, (Func<FailStake>, Func<bool>)>
        {
            ["winStreak"] = (
                () => new(Icon.Flag, WinStreak.StepsAtStake == 1 ? "Win streak step" : "Win streak steps", $"{WinStreak.StepsAtStake}"),
                () => WinStreak.StepsAtStake > 0),
            ["lavaQuest"] = (
                () => new(Icon.Cart, "Your place in the turbulence", $"{Turbulence.Wins}/{Turbulence.Goal}"),
                () => Turbulence.IsAtStake),
            ["superBooster"] = (
                () => new(Icon.Hourglass, "Your Super Booster"),
                () => WinReward.ExtraTime.IsActive),
            ["dynamicQuest"] = (
                () => new(QuestPage.TicketIcon, "Tickets from this level", $"{Tickets}") { HidesRewardedAd = true },
                () => Tickets > 0),
            ["cruiseEvent"] = (
                () => new(Icon.Compass, Cruise.StakeText, $"x{Cruise.Multiplier}") { HidesRewardedAd = true },
                () => Cruise.IsAtStake),
            ["rocketBoosterSuperPowerUp"] = (
                () => new(Icon.Rocket, "Your Super Rocket"),
                () => WinReward.Rocket.IsActive),
        };

    /// <summary>The life that a level costs.</summary>
    public static FailStake Life { get; } = new(Icon.Heart, "A life");

    static int Tickets => World.Current.Find<LevelTickets>()?.Count ?? 0;

    /// <summary>Returns what the player would lose besides the current level, in the order of the remote settings.</summary>
    public static List<FailStake> GetCurrent()
    {
        return [.. Rows().Where(IsListed).OrderBy(row => row.priority).Select(row => known[row.panelID].Stake())];

        static bool IsListed(PanelPrioritySettings row) =>
            known.TryGetValue(row.panelID, out var it) && (row.isActive || it.IsAtStake());
    }

    /// <summary>
    /// Returns what the player loses because the game was closed during a level. Setbacks that the menu shows anyway are left out, and so
    /// is what has ended since then. Has to be called before these things are taken away from the player, because this method can't find
    /// them afterwards.
    /// </summary>
    public static List<FailStake> OfClosedGame()
    {
        List<string> leftOut = ["lavaQuest", "cruiseEvent"];
        if (WinStreak.IsTimeUp)
            leftOut.Add("winStreak");
        var stakes = known.Where(it => !leftOut.Contains(it.Key) && it.Value.IsAtStake()).Select(it => it.Value.Stake()).ToList();
        if (NoADSControl.instance is { heartControl.CanRefund: true })
            stakes.Insert(0, Life);
        if (PipeEvent.IsAtStake)
            stakes.Add(new(Icon.Bend, $"Your x{PipeEvent.Multiplier} for pipe moves"));
        return stakes;
    }

    static List<PanelPrioritySettings> Rows() =>
        RemoteConfig.GetInstance().GetRecord<PanelPriorityWrapper>("FailPanelPrioritySettings").panelList;
}

/// <summary>Something that the player loses together with the level.</summary>
/// <param name="Icon">The icon beside the name.</param>
/// <param name="Name">What is lost, as the player reads it.</param>
/// <param name="Amount">How much is lost, or empty if that can't be counted.</param>
public sealed record FailStake(Icon Icon, string Name, string Amount = "")
{
    /// <summary>
    /// Whether the page leaves out the offer of more seconds for a rewarded ad if this is the only thing that the player would lose.
    /// </summary>
    public bool HidesRewardedAd { get; init; }
}

/// <summary>
/// The remote setting `FailPanelPrioritySettings`: what a player can lose besides a level, and in which order it's listed.
/// </summary>
public sealed class PanelPriorityWrapper
{
    public List<PanelPrioritySettings> panelList = [];
}

public sealed class PanelPrioritySettings
{
    public string panelID = "";

    /// <summary>Position in the list. Lower numbers come first.</summary>
    public int priority;

    /// <summary>Whether this is listed in every level. Otherwise it's listed only if the player would really lose it.</summary>
    public bool isActive;
}
