using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Play;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>The picture behind the menu: the vehicle of the next level waits at its stop, with the first passengers in line.</summary>
public sealed class MenuStreet : Component
{
    const int MaxPassengers = 5;

    /// <summary>Vertical position of the kerb, from the position of the foreground. The vehicle stands a little above the kerb.</summary>
    const float KerbY = -125;

    /// <summary>Height at which the rails, the water or the cable of a vehicle are placed, from the vehicle's own position.</summary>
    const float TrackY = 220;

    /// <summary>Vertical position of the foreground, from the middle of the window.</summary>
    const float FrontY = -25;

    SceneObject front = null!, stand = null!, line = null!;
    Vector2 arrangedFor;

    /// <summary>The largest scale of the foreground.</summary>
    const float MaxScale = 1.2f;

    /// <summary>
    /// How far the passengers and the vehicle are moved up when the foreground has its largest scale. Otherwise the passengers' feet would
    /// cover the road with the numbers of the next levels.
    /// </summary>
    const float Lift = 84;

    /// <summary>Scale of the foreground: 1 in a narrow window, and more in a wide one.</summary>
    public static float ForegroundScale => Math.Clamp(World.Current.View.Size.X / 1400, 1, MaxScale);

    /// <summary>Scale of the vehicle. In a narrow window it leaves both sides to the signs of events.</summary>
    public static float CoachScale => float.Lerp(0.7f, 0.76f, GrowthPart) * ForegroundScale;

    /// <summary>Height at which the vehicle stands, from the middle of the window.</summary>
    public static float CoachY => FrontY + (KerbY + float.Lerp(40, Lift, GrowthPart)) * ForegroundScale;

    /// <summary>How far the foreground has grown, from 0 in a phone's window to 1 in a wide one.</summary>
    public static float GrowthPart => (ForegroundScale - 1) / (MaxScale - 1);

    public static void Build(SceneObject canvas) => canvas.Add<MenuStreet>();

    // The next level is known by now: MainControl has chosen it in its own OnStart, which comes first.
    protected override void OnStart()
    {
        var design = LevelSchedule.NextDesign;
        var vehicle = LevelManager.instance is { } levels && design != null ? levels.Vehicles[design.seatPanelNumber] : null;
        var difficulty = GroundSkinManager.CurrentDifficulty;
        var hour = difficulty switch { LevelDifficulty.Hard => Hour.Evening, LevelDifficulty.VeryHard => Hour.Night, _ => Hour.Noon };
        var light = GroundSkinManager.LightOf(difficulty);
        BuildBackground(BackgroundOf(vehicle, hour), hour, light);

        front = AddAt(Owner, "Front", 0, FrontY);
        stand = AddAt(front, "Stand", 0, 0);
        line = AddAt(front, "Line", 0, 0);
        if (LeagueGate.IsShown)
            LeagueGate.Build(AddAt(Owner, "Gate's place", 0, FrontY));
        else
            BuildStop(vehicle, design, hour, light);
        if (SeasonWeather.CurrentSeason >= Season.Autumn)
            AddAt(Owner, "Air", 0, 0).Add<SeasonWeather>();
    }

    protected override void OnFrame()
    {
        if (arrangedFor == World.View.Size)
            return;
        arrangedFor = World.View.Size;
        front.LocalScale = new(ForegroundScale);
        stand.At(0, (CoachY - FrontY) / ForegroundScale).LocalScale = new(CoachScale / ForegroundScale);
        line.At(0, Lift * GrowthPart);
    }

    static MenuBackground BackgroundOf(Vehicle? vehicle, Hour hour)
    {
        if (ChampionsManager.IsStarted)
            return Cities.BackgroundOf(ChampionsManager.City, hour);
        return vehicle == null ? MenuBackgrounds.Town : MenuBackgrounds.Of(vehicle);
    }

    /// <summary>Builds the stop with the vehicle and the passengers who wait for it.</summary>
    void BuildStop(Vehicle? vehicle, LevelDesign? design, Hour hour, SKColor light)
    {
        var coach = vehicle == null ? Coaches.Plain(Tone.Teal, "Coach Hop") : Coaches.Of(vehicle);
        if (coach.Track != null)
            AddStrip(stand, coach.Track, TrackY).Get<StreetStrip>()!.Tint = light;
        AddAt(stand, "Coach", 0, 0).Add<WaitingCoach>(waiting => (waiting.Coach, waiting.HasLights) = (coach, hour == Hour.Night));
        foreach (var (i, passenger) in (design?.customerSiralistesi ?? []).Take(MaxPassengers).Index())
            AddAt(line, "Passenger", 240 - i * 133, -275 + i % 2 * 16).Add<WaitingPassenger>(waiting =>
            {
                var color = passenger.customerSiralistesi;
                waiting.Number = i;
                waiting.Person = CustomerLook.PersonOf(color, i);
                waiting.Clothes = SeatLook.ToneOf(color);
                if (vehicle != null)
                    waiting.Outfit = CustomerLook.OutfitOf(color, vehicle);
                // A passenger under a cloak shows their colour when they are first in line, as in the level.
                waiting.IsCovered = i > 0 && passenger.IsCovered;
            });
        var stop = AddAt(line, Town.BusStop, 460, -310);
        stop.LocalScale = new(0.8f);
        stop.ShowWhile(() => MenuSigns.instance?.Covers(stop.Position) != true);
    }

    /// <summary>Builds everything behind the vehicle, from the sky to the pavement.</summary>
    void BuildBackground(MenuBackground background, Hour hour, SKColor light)
    {
        var season = background.IsAlwaysWinter ? Season.Winter : SeasonWeather.CurrentSeason;
        var soil = Ui.Element(Owner, "Soil", 0, 0);
        soil.Box!.Fill(-3000);
        soil.Add<Image>(image => image.Tint = Town.PavementColor(season));
        AddAt(Owner, "Sky", 0, 0).Add<StreetSky>(sky => sky.Hour = hour);
        AddStrip(Owner, background.Far, 130);
        AddStrip(Owner, background.Near, 30);
        AddStrip(Owner, Town.Ground(season), 30);
        foreach (var (i, x) in new[] { -980, -500, 520, 990 }.Index())
            if (background.HasTrees)
                AddAt(Owner, Town.Tree(i, season), x, 8);
        var corners = Ui.Edges(Owner, "Corners", isWide: true);
        Ui.Picture(corners, Town.Bush(0, season)).At(40, 145, 0, 0);
        Ui.Picture(corners, Town.Bush(1, season)).At(-40, 145, 1, 0);
        // In a narrow window, only the tips of the bushes would show above the tabs.
        corners.ShowWhile(() => ForegroundScale > 1);
        foreach (var part in Owner.GetAllBelow<Drawable>())
            if (part is not StreetSky)
                part.Tint = part.Tint.LitBy(light);
        if (hour != Hour.Night)
            return;
        TurnOn(background.Far, background.FarLights);
        TurnOn(background.Near, background.NearLights);
    }

    /// <summary>Lays a picture of lit windows over a strip of houses, if there is one.</summary>
    void TurnOn(Picture houses, Picture? lights)
    {
        var strip = Owner.Child(houses.Name)!;
        if (lights != null)
            AddStrip(Owner, lights, strip.Box!.Offset.Y).SiblingIndex = strip.SiblingIndex + 1;
    }

    static SceneObject AddAt(SceneObject parent, string name, float x, float y) => Ui.Element(parent, name, 0, 0).At(x, y);

    /// <summary>Places a picture of something that stands in the street, such as a tree, with its foot at the given point.</summary>
    static SceneObject AddAt(SceneObject parent, Picture picture, float x, float y) =>
        Ui.Picture(parent, picture).At(x + picture.SolidArea.MidX, y - picture.SolidArea.MidY).Owner;

    static SceneObject AddStrip(SceneObject parent, Picture picture, float y) =>
        Ui.Element(parent, picture.Name, 0, 0).At(0, y).Add<StreetStrip>(strip => strip.Picture = picture).Owner;
}
