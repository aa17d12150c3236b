using System.Globalization;
using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>How the player knows a booster.</summary>
/// <param name="Text">What it does, with a place for the seconds that freezing lasts.</param>
public sealed record BoosterInfo(int Slot, string Name, Icon Icon, Tone Tone, string Text)
{
    /// <summary>What it does, in a line without its end.</summary>
    public string Effect => string.Format(CultureInfo.InvariantCulture, Text, RemoteManager.instance!.Booster_Freeze_Time());

    /// <summary>In the order of their buttons.</summary>
    public static IReadOnlyList<BoosterInfo> All { get; } =
    [
        new(Booster.Freeze, "Freeze", Icon.Snowflake, Tone.Blue, "Stops the clock for {0} seconds"),
        new(Booster.Jump, "Jump", Icon.Jump, Tone.Orange, "Lets the first in line jump straight to a seat"),
        new(Booster.Area, "More room", Icon.Area, Tone.Green, "Adds a column to the vehicle"),
        new(Booster.Brush, "Brush", Icon.Brush, Tone.Purple, "Paints a grey seat so you can move it"),
    ];

    public static BoosterInfo Of(int slot) => All.First(info => info.Slot == slot);
}
