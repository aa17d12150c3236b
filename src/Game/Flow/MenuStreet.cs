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

    /// <summary>Where the vehicle stands, and from it up to where the strip is held on which it travels.</summary>
    const float Kerb = -125, Way = 220, Front = -25;

    SceneObject front = null!, stand = null!, line = null!;
    Vector2 arrangedFor;

    /// <summary>The largest growth, and how much higher all stand at the stop then: the road of levels stays free of feet.</summary>
    const float Largest = 1.2f, Lift = 84;

    /// <summary>How much everything in front is larger in this window than in a narrow one.</summary>
    public static float Growth => Math.Clamp(World.Current.View.Size.X / 1400, 1, Largest);

    /// <summary>How large the vehicle is, which leaves both sides of a narrow window to events.</summary>
    public static float CoachSize => float.Lerp(0.7f, 0.76f, Grown) * Growth;

    /// <summary>Where it stands, from the middle of the window.</summary>
    public static float CoachHeight => Front + (Kerb + float.Lerp(40, Lift, Grown)) * Growth;

    /// <summary>From 0 in a phone's window to 1.</summary>
    public static float Grown => (Growth - 1) / (Largest - 1);

    public static void Build(SceneObject canvas) => canvas.Add<MenuStreet>();

    // The level is chosen in the menu's start step, which comes first.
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

    /// <summary>The vehicle at its stop, with those who wait for it.</summary>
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
                // The first one shows his colour in the level, too.
                waiting.IsCovered = i > 0 && passenger.IsCovered;
            });
        var stop = Stand(line, Town.Stop, 460, -310);
        stop.LocalScale = new(0.8f);
        stop.While(() => MenuSigns.instance?.Covers(stop.Position) != true);
    }

    /// <summary>Everything behind the vehicle, from the sky to the pavement.</summary>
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
        // In a narrow window only their tips would look out above the tabs.
        corners.While(() => Growth > 1);
        foreach (var part in Owner.AllBelow<Drawable>())
            if (part is not StreetSky)
                part.Tint = part.Tint.In(light);
        if (hour != Hour.Night)
            return;
        TurnOn(place.Far, place.FarLights);
        TurnOn(place.Near, place.NearLights);
    }

    /// <summary>Lays lit windows over a strip of houses.</summary>
    void TurnOn(Picture houses, Picture? lights)
    {
        var strip = Owner.Child(houses.Name)!;
        if (lights != null)
            Strip(Owner, lights, strip.Box!.Anchored.Y).SiblingIndex = strip.SiblingIndex + 1;
    }

    static SceneObject Stand(SceneObject parent, string name, float x, float y) => Ui.Element(parent, name, 0, 0).At(x, y);

    /// <summary>Puts a thing there with its foot.</summary>
    static SceneObject Stand(SceneObject parent, Picture picture, float x, float y) =>
        Ui.Picture(parent, picture).At(x + picture.Solid.MidX, y - picture.Solid.MidY).Owner;

    static SceneObject Strip(SceneObject parent, Picture picture, float y) =>
        Ui.Element(parent, picture.Name, 0, 0).At(0, y).Add<StreetStrip>(strip => strip.Picture = picture).Owner;
}
