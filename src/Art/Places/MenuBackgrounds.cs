/*
 * Chooses, for a vehicle, the strips that stand behind it in the menu. Of matches the vehicle's
 * Kind to one of a fixed set of backgrounds, which are built once when the class is initialised
 * and shared from then on. Strip and Lit build pictures through the town's own helper, while the
 * town and the station reuse strips of the town itself.
 */
using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// The background of the place where a vehicle waits in the menu: a far and a near strip, and their lights at night. All of them can be
/// repeated side by side.
/// </summary>
public sealed record MenuBackground(Picture Far, Picture Near, Picture? FarLights = null, Picture? NearLights = null)
{
    public bool IsAlwaysWinter { get; init; }
    public bool HasTrees { get; init; } = true;
}

/// <summary>The backgrounds of the places where vehicles wait in the menu.</summary>
public static partial class MenuBackgrounds
{
    static readonly SKColor haze = new(0xFFBFE6FF);

    public static MenuBackground Town { get; } = new(Art.Town.Skyline, Art.Town.Shops, Art.Town.SkylineLights, Art.Town.ShopLights);

    static readonly MenuBackground harbour = new(Strip("islands", DrawIslands), Strip("quay", DrawQuay), null, Lit("quay", QuayWindows)) { HasTrees = false };
    static readonly MenuBackground mountain =
        new(Strip("peaks", DrawPeaks), Strip("chalets", DrawChalets), null, Lit("chalets", ChaletWindows)) { IsAlwaysWinter = true };
    static readonly MenuBackground airfield =
        new(Strip("hills", DrawHills), Strip("terminal", DrawTerminal), null, Lit("terminal", TerminalWindows)) { HasTrees = false };
    static readonly MenuBackground station =
        new(Art.Town.Skyline, Strip("station", DrawStation), Art.Town.SkylineLights, Lit("station", StationWindows, DrawLitArch));
    static readonly MenuBackground sky =
        new(Strip("far-clouds", canvas => DrawClouds(canvas, 3, new(0xFFE6EDFF), new(0xFFD6E2FF))),
            Strip("near-clouds", canvas => DrawClouds(canvas, 0, SKColors.White, new(0xFFCDE8FF))))
    {
        HasTrees = false,
    };

    /// <summary>
    /// Static initialisers run from top to bottom, so the list has to stay below the backgrounds it
    /// gathers. Above them, it would hold nulls.
    /// </summary>
    public static IReadOnlyList<MenuBackground> All { get; } = [Town, harbour, mountain, airfield, station, sky];

    /// <summary>
    /// The match is exact and case-sensitive, so any other kind, including a new one, gets the
    /// town.
    /// </summary>
    public static MenuBackground Of(Vehicle vehicle) => vehicle.Kind switch
    {
        "ferry" or "submarine" => harbour,
        "cable car" => mountain,
        "aeroplane" => airfield,
        "train carriage" or "metro" => station,
        "airship" => sky,
        _ => Town,
    };

    static Picture Strip(string name, Action<SKCanvas> draw) => Art.Town.StripOf(name, 470, draw);

    /// <summary>
    /// The name is derived from that of the strip to which the lights belong, so "quay" gives
    /// "quay-lights".
    /// </summary>
    static Picture Lit(string name, SKRect[] windows, Action<SKCanvas>? more = null) => Strip($"{name}-lights", canvas =>
    {
        more?.Invoke(canvas);
        foreach (var window in windows)
            Art.Town.DrawLight(canvas, window, 8);
    });
}
