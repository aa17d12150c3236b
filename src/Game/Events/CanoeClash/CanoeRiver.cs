using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Events;

/// <summary>Draws the river of a canoe race from bank to bank, with a buoy for each level to win.</summary>
sealed class CanoeRiver : Drawable
{
    const float Tile = 480;

    /// <summary>How far the water flows in a second.</summary>
    const float Stream = 46;

    CanoeCourse course;
    IReadOnlyList<Placed> banks = [];
    Placed[] ripples = [];
    Picture[] ahead = [], passed = [];

    public int Stage { get; set; }
    public int Goal { get; set; }
    public CanoeFleet Fleet { get; set; } = null!;

    public override void Draw(Painter painter)
    {
        var now = CanoeCourse.Of(World, Goal);
        if (now != course)
        {
            course = now;
            banks = Scenery.Banks(Stage, course.Half, course.Seen, course.Stand);
        }
        DrawWater(painter);
        for (var i = 0; i < banks.Count; i++)
            painter.Draw(banks[i].Picture, banks[i].X, banks[i].Y);
        DrawBuoys(painter);
    }

    protected override void OnCreate()
    {
        World.Screen.Background = Scenery.RiverColor(Stage);
        ripples = Scenery.Ripples(Stage);
        ahead = [.. Enumerable.Range(1, Goal).Select(number => Canoes.Buoy(number, Tone.Red))];
        passed = [.. Enumerable.Range(1, Goal).Select(number => Canoes.Buoy(number, Tone.Green))];
    }

    void DrawWater(Painter painter)
    {
        var (half, seen) = (course.Half, course.Seen);
        var drift = (float)World.Clock.Time * Stream % Tile;
        foreach (var ripple in ripples)
            for (var y = seen.Top - Tile + drift; y < seen.Bottom; y += Tile)
                for (var x = -half - 20; x < half; x += Tile)
                    painter.Draw(ripple.Picture, x + ripple.X, y + ripple.Y);
        painter.Draw(Canoes.LaneLight, SKRect.Create(-course.Lane / 2, seen.Top, course.Lane, seen.Height));
    }

    /// <summary>Draws the buoys beside the player's lane. Each turns green when the player's canoe passes it.</summary>
    void DrawBuoys(Painter painter)
    {
        var (time, size, wins) = ((float)World.Clock.Time, Math.Clamp(course.Leg / 92, 0.45f, 0.9f), Fleet.OwnWins);
        for (var i = 0; i < Goal; i++)
        {
            var beat = time * 1.6f + i * 1.9f;
            var picture = wins >= i + 0.98f ? passed[i] : ahead[i];
            painter.Draw(picture, course.Lane / 2, course.BowAt(i + 1) + 4 * MathF.Sin(beat), size, 5 * MathF.Sin(beat * 0.7f));
        }
    }
}
