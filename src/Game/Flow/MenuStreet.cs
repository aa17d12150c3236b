using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Play;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>The picture behind the menu: the vehicle of the next level waits at its stop, with the first passengers in line.</summary>
public sealed class MenuStreet : Component
{
    const int InLine = 5;

    /// <summary>Vertical position of the kerb, from the position of the foreground. The vehicle stands a little above the kerb.</summary>
    const float Kerb = -125;

    /// <summary>Height at which the rails, the water or the cable of a vehicle are placed, from the vehicle's own position.</summary>
    const float Way = 220;

    /// <summary>Vertical position of the foreground, from the middle of the window.</summary>
    const float Front = -25;

    SceneObject front = null!, stand = null!, line = null!;
    Vector2 arrangedFor;

    /// <summary>The largest scale of the foreground.</summary>
    const float Largest = 1.2f;

    /// <summary>
    /// How far the passengers and the vehicle are moved up when the foreground has its largest scale. Otherwise the passengers' feet would
    /// cover the road with the numbers of the next levels.
    /// </summary>
    const float Lift = 84;

    /// <summary>Scale of the foreground: 1 in a narrow window, and more in a wide one.</summary>
    public static float Growth => Math.Clamp(World.Current.View.Size.X / 1400, 1, Largest);

    /// <summary>Scale of the vehicle. In a narrow window it leaves both sides to the signs of events.</summary>
    public static float CoachSize => float.Lerp(0.7f, 0.76f, Grown) * Growth;

    /// <summary>Height at which the vehicle stands, from the middle of the window.</summary>
    public static float CoachHeight => Front + (Kerb + float.Lerp(40, Lift, Grown)) * Growth;

    /// <summary>How far the foreground has grown, from 0 in a phone's window to 1 in a wide one.</summary>
    public static float Grown => (Growth - 1) / (Largest - 1);

    public static void Build(SceneObject canvas) => canvas.Add<MenuStreet>();

    // The next level is known by now: MainControl has chosen it in its own OnStart, which comes first.
    protected override void OnStart()
    {
        var design = LevelSchedule.NextDesign;
        var vehicle = LevelManager.instance is { } levels && design != null ? levels.Vehicles[design.seatPanelNumber] : null;
        var difficulty = GroundSkinManager.Now;
        var hour = difficulty switch { LevelDifficulty.Hard => Hour.Evening, LevelDifficulty.VeryHard => Hour.Night, _ => Hour.Noon };
        var place = ChampionsManager.IsStarted ? Cities.Of(ChampionsManager.City, hour) : vehicle == null ? Places.Town : Places.Of(vehicle);
        var light = GroundSkinManager.LightOf(difficulty);
        BuildPlace(place, hour, light);

        front = Stand(Owner, "Front", 0, Front);
        (stand, line) = (Stand(front, "Stand", 0, 0), Stand(front, "Line", 0, 0));
        if (LeagueGate.Stands)
            LeagueGate.Build(Stand(Owner, "Gate's place", 0, Front));
        else
            BuildStop(vehicle, design, hour, light);
        if (SeasonAir.Now >= Season.Autumn)
            Stand(Owner, "Air", 0, 0).Add<SeasonAir>();
    }

    protected override void OnFrame()
    {
        if (arrangedFor == World.View.Size)
            return;
        arrangedFor = World.View.Size;
        front.LocalScale = new(Growth);
        stand.At(0, (CoachHeight - Front) / Growth).LocalScale = new(CoachSize / Growth);
        line.At(0, Lift * Grown);
    }

    /// <summary>Builds the stop with the vehicle and the passengers who wait for it.</summary>
    void BuildStop(Vehicle? vehicle, LevelDesign? design, Hour hour, SKColor light)
    {
        var coach = vehicle == null ? Coaches.Plain(Tone.Teal, "Coach Hop") : Coaches.Of(vehicle);
        if (coach.Way != null)
            Strip(stand, coach.Way, Way).Get<StreetStrip>()!.Tint = light;
        Stand(stand, "Coach", 0, 0).Add<WaitingCoach>(waiting => (waiting.Coach, waiting.HasLights) = (coach, hour == Hour.Night));
        foreach (var (i, passenger) in (design?.customerSiralistesi ?? []).Take(InLine).Index())
            Stand(line, "Passenger", 240 - i * 133, -275 + i % 2 * 16).Add<WaitingPassenger>(waiting =>
            {
                var color = passenger.customerSiralistesi;
                (waiting.Number, waiting.Person, waiting.Clothes) = (i, CustomerLook.PersonOf(color, i), SeatLook.ToneOf(color));
                if (vehicle != null)
                    waiting.Outfit = CustomerLook.OutfitOf(color, vehicle);
                // A passenger under a cloak shows their colour when they are first in line, as in the level.
                waiting.IsCovered = i > 0 && passenger.IsCovered;
            });
        var stop = Stand(line, Town.Stop, 460, -310);
        stop.LocalScale = new(0.8f);
        stop.While(() => MenuSigns.instance?.Covers(stop.Position) != true);
    }

    /// <summary>Builds everything behind the vehicle, from the sky to the pavement.</summary>
    void BuildPlace(Place place, Hour hour, SKColor light)
    {
        var season = place.IsCold ? Season.Winter : SeasonAir.Now;
        var soil = Ui.Element(Owner, "Soil", 0, 0);
        soil.Box!.Fill(-3000);
        soil.Add<Image>(image => image.Tint = Town.Soil(season));
        Stand(Owner, "Sky", 0, 0).Add<StreetSky>(sky => sky.Hour = hour);
        Strip(Owner, place.Far, 130);
        Strip(Owner, place.Near, 30);
        Strip(Owner, Town.Ground(season), 30);
        foreach (var (i, x) in new[] { -980, -500, 520, 990 }.Index())
            if (place.HasTrees)
                Stand(Owner, Town.Tree(i, season), x, 8);
        var corners = Ui.Edges(Owner, "Corners", isWide: true);
        foreach (var side in (ReadOnlySpan<int>)[0, 1])
            Ui.Picture(corners, Town.Bush(side, season)).At(side == 0 ? 40 : -40, 145, side, 0);
        // In a narrow window, only the tips of the bushes would show above the tabs.
        corners.While(() => Growth > 1);
        foreach (var part in Owner.AllBelow<Drawable>())
            if (part is not StreetSky)
                part.Tint = part.Tint.In(light);
        if (hour != Hour.Night)
            return;
        TurnOn(place.Far, place.FarLights);
        TurnOn(place.Near, place.NearLights);
    }

    /// <summary>Lays a picture of lit windows over a strip of houses, if there is one.</summary>
    void TurnOn(Picture houses, Picture? lights)
    {
        var strip = Owner.Child(houses.Name)!;
        if (lights != null)
            Strip(Owner, lights, strip.Box!.Anchored.Y).SiblingIndex = strip.SiblingIndex + 1;
    }

    static SceneObject Stand(SceneObject parent, string name, float x, float y) => Ui.Element(parent, name, 0, 0).At(x, y);

    /// <summary>Places a picture of something that stands in the street, such as a tree, with its foot at the given point.</summary>
    static SceneObject Stand(SceneObject parent, Picture picture, float x, float y) =>
        Ui.Picture(parent, picture).At(x + picture.Solid.MidX, y - picture.Solid.MidY).Owner;

    static SceneObject Strip(SceneObject parent, Picture picture, float y) =>
        Ui.Element(parent, picture.Name, 0, 0).At(0, y).Add<StreetStrip>(strip => strip.Picture = picture).Owner;
}
