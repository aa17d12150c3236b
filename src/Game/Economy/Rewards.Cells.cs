using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>How prizes look wherever they are shown.</summary>
public static partial class Rewards
{
    /// <summary>Shows every kind in a cell of its own.</summary>
    public static void Show(SceneObject parent, AnimationElement contents, RewardState state = RewardState.Plain)
    {
        foreach (var kind in Enum.GetValues<RewardKind>())
            if (contents.Count(kind) is > 0 and var count)
            {
                var (icon, plate) = SignOf(kind);
                Ui.Cell(parent, icon, Amount(kind, count), state, plate: plate);
            }
    }

    /// <summary>A chest that opens at a tap when it is ready, and otherwise tells what is in it.</summary>
    public static Button Chest(SceneObject parent, AnimationElement contents, RewardState state, string text, Action open)
    {
        var it = Ui.Cell(parent, state == RewardState.Taken ? Icon.OpenChest : Icon.Chest, text, state);
        return it.Add<Button>(button => button.Tapped = state == RewardState.Ready ? open : () => Ui.Bubble(it, bubble => Show(bubble, contents)));
    }

    static string Amount(RewardKind kind, int count) => kind switch
    {
        RewardKind.Money => Counter.Text(count),
        RewardKind.HeartTime or RewardKind.ExtraSeconds => Helper.ConvertToTime(count),
        _ => $"x{count}"
    };

    /// <summary>A booster's white sign needs the plate of its button.</summary>
    static (Icon Icon, Tone? Plate) SignOf(RewardKind kind) => kind switch
    {
        RewardKind.Money => (Icon.Coins, null),
        RewardKind.Heart => (Icon.Heart, null),
        RewardKind.HeartTime => (Icon.EndlessHeart, null),
        RewardKind.Battle => (Icon.Key, null),
        RewardKind.Freeze => (Icon.Snowflake, Tone.Blue),
        RewardKind.Jump => (Icon.Jump, Tone.Orange),
        RewardKind.Area => (Icon.Area, Tone.Green),
        RewardKind.Brush => (Icon.Brush, Tone.Purple),
        RewardKind.Badge => (Icon.Shield, null),
        RewardKind.ExtraSeconds => (Icon.Clock, null),
        RewardKind.SuperBooster => (Icon.Hourglass, null),
        RewardKind.Cup => (Icon.Trophy, null),
        RewardKind.Cruise => (Icon.Star, null),
        _ => (Icon.Ticket, null)
    };
}
