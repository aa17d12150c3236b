/*
 * Draws the river from back to front: water, banks, then buoys. OnCreate makes the pictures from
 * Stage and Goal, so both must be set before it runs, and Fleet before the first Draw. The layout
 * comes from the course, which Draw asks for in each frame, while the clock alone moves the water
 * and rocks the buoys.
 */
using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Events;

/// <summary>Draws the river of a canoe race from bank to bank, with a buoy for each level to win.</summary>
sealed class CanoeRiver : Drawable
{
    const float TileSize = 480, StreamSpeed = 46;

    CanoeCourse course;
    IReadOnlyList<PlacedPicture> banks = [];
    PlacedPicture[] ripples = [];
    Picture[] buoysAhead = [], passedBuoys = [];

    public int Stage { get; set; }
    public int Goal { get; set; }
    public CanoeFleet Fleet { get; set; } = null!;

    public override void Draw(Painter painter)
    {
        var now = CanoeCourse.Of(World, Goal);
        // The banks are rebuilt only when the course changes. The field is set first because the
        // other drawing methods read it too.
        if (now != course)
        {
            course = now;
            banks = Scenery.Banks(Stage, course.HalfWidth, course.VisibleArea, course.SpectatorArea);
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
        buoysAhead = [.. Enumerable.Range(1, Goal).Select(number => Canoes.Buoy(number, Tone.Red))];
        passedBuoys = [.. Enumerable.Range(1, Goal).Select(number => Canoes.Buoy(number, Tone.Green))];
    }

    void DrawWater(Painter painter)
    {
        var half = course.HalfWidth;
        var visibleArea = course.VisibleArea;
        // Wraps after one tile, where the pattern repeats, so the jump can't be seen: 460 at 10
        // seconds, 26 at 11. The rows start one tile above the top to fill the gap that the drift
        // opens.
        var drift = (float)World.Clock.Time * StreamSpeed % TileSize;
        foreach (var ripple in ripples)
            for (var y = visibleArea.Top - TileSize + drift; y < visibleArea.Bottom; y += TileSize)
                for (var x = -half - 20; x < half; x += TileSize)
                    painter.Draw(ripple.Picture, x + ripple.X, y + ripple.Y);
        painter.Draw(Canoes.LaneLight, SKRect.Create(-course.LaneWidth / 2, visibleArea.Top, course.LaneWidth, visibleArea.Height));
    }

    /// <summary>Draws the buoys beside the player's lane. Each turns green when the player's canoe passes it.</summary>
    void DrawBuoys(Painter painter)
    {
        var time = (float)World.Clock.Time;
        // A spacing of 69 gives 0.75. From about 83 upwards the size stays at 0.9, and below about
        // 41 at 0.45.
        var size = Math.Clamp(course.BuoySpacing / 92, 0.45f, 0.9f);
        var wins = Fleet.OwnWins;
        for (var i = 0; i < Goal; i++)
        {
            var beat = time * 1.6f + i * 1.9f;
            // Index i holds buoy i + 1, which turns green just before the full win: the third at
            // 2.98.
            var picture = wins >= i + 0.98f ? passedBuoys[i] : buoysAhead[i];
            painter.Draw(picture, course.LaneWidth / 2, course.BowAt(i + 1) + 4 * MathF.Sin(beat), size, 5 * MathF.Sin(beat * 0.7f));
        }
    }
}
