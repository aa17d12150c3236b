using System.Globalization;
using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>What the player sees of a booster: its name, icon, colour and effect.</summary>
/// <param name="Text">What the booster does, with {0} for the seconds that a freeze lasts.</param>
public sealed record BoosterInfo(int Slot, string Name, Icon Icon, Tone Tone, string Text)
{
    /// <summary>What the booster does, as a sentence without its full stop.</summary>
    public string Effect => string.Format(CultureInfo.InvariantCulture, Text, RemoteManager.instance!.Booster_Freeze_Time());

    /// <summary>The boosters that have a button, in the order of their buttons.</summary>
    public static IReadOnlyList<BoosterInfo> All { get; } =
    [
        new(Booster.Freeze, "Freeze", Icon.Snowflake, Tone.Blue, "Stops the clock for {0} seconds"),
        new(Booster.Jump, "Jump", Icon.Jump, Tone.Orange, "Lets the first in line jump straight to a seat"),
        new(Booster.Area, "More room", Icon.Area, Tone.Green, "Adds a column to the vehicle"),
        new(Booster.Brush, "Brush", Icon.Brush, Tone.Purple, "Paints a grey seat so you can move it"),
    ];

    public static BoosterInfo Of(int slot) => All.First(info => info.Slot == slot);
}
