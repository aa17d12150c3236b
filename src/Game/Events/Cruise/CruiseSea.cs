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
    /// Distances from the upper edge of the scene. `Foot`: to the city's lower edge. `Sea`: to the quay and the water. `Line`: to the
    /// buoys. `Ship`: to the ferry.
    /// </summary>
    const float Foot = 560, Sea = 580, Line = 780, Ship = 742;

    const float FirstBuoy = -410, Edge = 302, ShipSize = 0.46f;

    const double Ahead = 0.8, Back = 1;

    static readonly float[] heights = [8, -18, 16, -22, 4];

    readonly Picture reached = Voyage.Buoy(Tone.Green), present = Voyage.Buoy(Tone.Orange), later = Voyage.Buoy(Tone.Steel);
    readonly Picture halo = WidgetPictures.Halo(150, Tone.Yellow.Light);
    readonly Picture tick = WidgetPictures.Badge(44, Tone.Green), check = Icons.Of(Icon.Check, 30);
    readonly Picture rope = Voyage.Float;
    readonly List<SceneObject> numbers = [];
    Coach coach = null!;

    /// <summary>The distance from one buoy to the next. All buoys fit into the window.</summary>
    static float Apart => -2 * FirstBuoy / Math.Max(4, Cruise.Steps.Count - 1);

    /// <summary>The ferry's position, counted in buoys. At the first buoy, it's 0.</summary>
    float at;

    /// <summary>Called when the ferry has arrived.</summary>
    public Action? Arrived { get; set; }

    /// <param name="scene">The scene behind the leaderboard. It's equally wide in every window.</param>
    public static CruiseSea Build(SceneObject scene)
    {
        Strip(scene, Cities.Outline(ChampionsManager.City, Hour.Evening), Foot, 0.92f);
        Strip(scene, Voyage.Quay, Sea);
        Strip(scene, Voyage.Water, Sea);
        Ui.Figure(scene, Voyage.Glitter).At(250, -Sea, 0.5f, 1);
        return Ui.Element(scene, "Ferry", 0, 0).At(0, 0, 0.5f, 1).Add<CruiseSea>();
    }

    public override void Draw(Painter painter)
    {
        var time = (float)World.Clock.RealTime;
        var x = Math.Clamp(FirstBuoy + at * Apart, -Edge, Edge);
        painter.Draw(coach.Body, x, Ship + MathF.Sin(time * 1.6f) * 4, ShipSize, MathF.Sin(time * 1.1f) * 0.8f);
        for (var i = 0; i < numbers.Count; i++)
        {
            var (buoyX, y) = Place(i, time);
            if (i + 1 < numbers.Count)
                for (var k = 1; k < 5; k++)
                {
                    var (nextX, nextY) = Place(i + 1, time);
                    painter.Draw(rope, buoyX + (nextX - buoyX) * k / 5, y + (nextY - y) * k / 5 + 12);
                }
        }
        for (var i = 0; i < numbers.Count; i++)
        {
            var (buoyX, y) = Place(i, time);
            var (isHere, isPassed) = (MathF.Abs(at - i) < 0.5f, i < at);
            if (i == numbers.Count - 1 && !isHere)
                painter.Draw(halo, buoyX, y - 12);
            painter.Draw(isHere ? present : isPassed ? reached : later, buoyX, y, isHere ? 1.2f : 1);
            if (isPassed && !isHere)
            {
                painter.Draw(tick, buoyX + 52, y - 36);
                painter.Draw(check, buoyX + 52, y - 36);
            }
            numbers[i].At(buoyX, -y + 12);
        }
    }

    protected override void OnCreate()
    {
        var ferry = LevelManager.instance!.Vehicles.FirstOrDefault(vehicle => vehicle.Kind == "ferry") ?? LevelManager.instance.Vehicles[0];
        coach = Coaches.Of(ferry);
        at = Cruise.SeenStep;
        foreach (var (i, value) in Cruise.Steps.Index())
        {
            var number = Ui.Element(Owner, $"x{value}", 140, 90);
            Ui.Label(number, $"x{value}", style: Letters.On(Tone.Navy, 44)).In(116, 56).At(0, 0);
            number.Add<Button>(button => button.Tapped = () => Tell(number, i));
            numbers.Add(number);
        }
        var way = Cruise.Step - at;
        if (way == 0)
            return;
        Cruise.SeenStep = Cruise.Step;
        Tween.Value(at, Cruise.Step, way > 0 ? Ahead : Back, value => at = value, this).Ease(Ease.InOutSine).Delay(0.6).RealTime()
            .OnEnd(() => Arrived?.Invoke());
    }

    static void Tell(SceneObject number, int step)
    {
        if (step != Cruise.Step)
            return;
        var compasses = Cruise.Steps[step];
        var text = $"Beat a level to collect {compasses} {(step == 0 ? "compass" : "compasses")}!";
        Ui.Bubble(number, bubble => Ui.Label(bubble, text, 42, widest: 460));
    }

    static (float X, float Y) Place(int buoy, float time) =>
        (FirstBuoy + buoy * Apart, Line + heights[buoy % heights.Length] + MathF.Sin(time * 1.7f + buoy) * 4);

    static void Strip(SceneObject scene, Picture picture, float y, float size = 1) =>
        Ui.Element(scene, picture.Name, 0, 0).At(0, -y, 0.5f, 1).Add<StreetStrip>(strip => strip.Picture = picture).Owner.LocalScale = new(size);
}
