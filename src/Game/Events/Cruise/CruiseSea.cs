using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Events;

/// <summary>
/// The scene of the cruise contest: the season's city behind the sea, and a ferry that moves on to the next buoy with every win in a row.
/// After a lost level, the ferry returns to the first buoy.
/// </summary>
public sealed class CruiseSea : Drawable
{
    /// <summary>
    /// Distances from the upper edge of the scene. `CityY`: to the city's lower edge. `SeaY`: to the quay and the water.
    /// </summary>
    const float CityY = 560, SeaY = 580, BuoyY = 780, ShipY = 742;

    const float FirstBuoyX = -410, MaxShipX = 302, ShipScale = 0.46f;

    const double ForwardSeconds = 0.8, ReturnSeconds = 1;

    static readonly float[] heights = [8, -18, 16, -22, 4];

    readonly Picture reachedBuoy = Voyage.Buoy(Tone.Green), currentBuoy = Voyage.Buoy(Tone.Orange), laterBuoy = Voyage.Buoy(Tone.Steel);
    readonly Picture halo = WidgetPictures.Halo(150, Tone.Yellow.Light);
    readonly Picture checkBadge = WidgetPictures.Badge(44, Tone.Green), check = Icons.Of(Icon.Check, 30);
    readonly Picture rope = Voyage.RopeFloat;
    readonly List<SceneObject> numbers = [];
    Coach coach = null!;

    /// <summary>The distance from one buoy to the next. All buoys fit into the window.</summary>
    static float BuoySpacing => -2 * FirstBuoyX / Math.Max(4, Cruise.Multipliers.Count - 1);

    /// <summary>The ferry's position, counted in buoys. At the first buoy, it's 0.</summary>
    float at;

    /// <summary>Called when the ferry has arrived.</summary>
    public Action? Arrived { get; set; }

    /// <param name="scene">The scene behind the leaderboard. In its own coordinates, it's equally wide in every window.</param>
    public static CruiseSea Build(SceneObject scene)
    {
        AddStrip(scene, Cities.Skyline(ChampionsManager.City, Hour.Evening), CityY, 0.92f);
        AddStrip(scene, Voyage.Quay, SeaY);
        AddStrip(scene, Voyage.Water, SeaY);
        Ui.UnscaledPicture(scene, Voyage.Glitter).At(250, -SeaY, 0.5f, 1);
        return Ui.Element(scene, "Ferry", 0, 0).At(0, 0, 0.5f, 1).Add<CruiseSea>();
    }

    public override void Draw(Painter painter)
    {
        var time = (float)World.Clock.RealTime;
        var shipX = Math.Clamp(FirstBuoyX + at * BuoySpacing, -MaxShipX, MaxShipX);
        painter.Draw(coach.Body, shipX, ShipY + MathF.Sin(time * 1.6f) * 4, ShipScale, MathF.Sin(time * 1.1f) * 0.8f);
        for (var i = 1; i < numbers.Count; i++)
            DrawRope(painter, BuoyPosition(i - 1, time), BuoyPosition(i, time));
        for (var i = 0; i < numbers.Count; i++)
            DrawBuoy(painter, i, time);
    }

    void DrawRope(Painter painter, (float X, float Y) from, (float X, float Y) to)
    {
        for (var i = 1; i < 5; i++)
            painter.Draw(rope, from.X + (to.X - from.X) * i / 5, from.Y + (to.Y - from.Y) * i / 5 + 12);
    }

    void DrawBuoy(Painter painter, int buoy, float time)
    {
        var (x, y) = BuoyPosition(buoy, time);
        var isHere = MathF.Abs(at - buoy) < 0.5f;
        var isPassed = buoy < at;
        if (buoy == numbers.Count - 1 && !isHere)
            painter.Draw(halo, x, y - 12);
        var picture = isHere ? currentBuoy : isPassed ? reachedBuoy : laterBuoy;
        painter.Draw(picture, x, y, isHere ? 1.2f : 1);
        if (isPassed && !isHere)
        {
            painter.Draw(checkBadge, x + 52, y - 36);
            painter.Draw(check, x + 52, y - 36);
        }
        numbers[buoy].At(x, -y + 12);
    }

    protected override void OnCreate()
    {
        var ferry = LevelManager.instance!.Vehicles.FirstOrDefault(vehicle => vehicle.Kind == "ferry") ?? LevelManager.instance.Vehicles[0];
        coach = Coaches.Of(ferry);
        at = Cruise.SeenMultiplierIndex;
        foreach (var (i, value) in Cruise.Multipliers.Index())
        {
            var number = Ui.Element(Owner, $"x{value}", 140, 90);
            Ui.Label(number, $"x{value}", style: TextStyles.On(Tone.Navy, 44)).In(116, 56).At(0, 0);
            number.Add<Button>(button => button.Tapped = () => Tell(number, i));
            numbers.Add(number);
        }
        var way = Cruise.MultiplierIndex - at;
        if (way == 0)
            return;
        Cruise.SeenMultiplierIndex = Cruise.MultiplierIndex;
        Tween.Value(at, Cruise.MultiplierIndex, way > 0 ? ForwardSeconds : ReturnSeconds, value => at = value, this)
            .Ease(Ease.InOutSine).Delay(0.6).RealTime().OnEnd(() => Arrived?.Invoke());
    }

    static void Tell(SceneObject number, int step)
    {
        if (step != Cruise.MultiplierIndex)
            return;
        var compasses = Cruise.Multipliers[step];
        var text = $"Beat a level to collect {compasses} {(compasses == 1 ? "compass" : "compasses")}!";
        Ui.Bubble(number, bubble => Ui.Label(bubble, text, 42, maxWidth: 460));
    }

    static (float X, float Y) BuoyPosition(int buoy, float time) =>
        (FirstBuoyX + buoy * BuoySpacing, BuoyY + heights[buoy % heights.Length] + MathF.Sin(time * 1.7f + buoy) * 4);

    static void AddStrip(SceneObject scene, Picture picture, float y, float size = 1)
    {
        var it = Ui.Element(scene, picture.Name, 0, 0).At(0, -y, 0.5f, 1);
        it.Add<StreetStrip>(strip => strip.Picture = picture);
        it.LocalScale = new(size);
    }
}
