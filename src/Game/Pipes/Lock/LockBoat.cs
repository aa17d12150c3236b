using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Pipes;

/// <summary>The boat with the next chest. It waits behind the gate, and comes to the player when the gate is open.</summary>
sealed class LockBoat : Drawable
{
    const float ChestSize = 150, Waiting = 264, Arrived = 1150;

    readonly Picture rays = WidgetPictures.Rays(640, Tone.Yellow.Light.Fade(0.6f));
    Picture chest = null!, empty = null!;

    public LockState Lock { get; set; } = null!;

    /// <summary>How valuable the chest on the boat looks, from 0.</summary>
    public int Chest { get; set; }

    /// <summary>Whether the boat has left the sea. It's then drawn in front of everything else in the lock.</summary>
    bool IsInLock => Lock.Boat > 0;

    public override void Draw(Painter painter)
    {
        if (!IsInLock)
        {
            // These pictures are drawn invisibly, so that they are prepared in advance.
            painter.Draw(rays, alpha: 0);
            painter.Draw(Harbour.Wash, alpha: 0);
            return;
        }
        var (part, beat) = (Lock.Boat, (float)World.Clock.Time);
        var (y, scale) = (Waiting + (Arrived - Waiting) * part, 0.94f + 1.36f * part);
        if (part > 0.6f)
            painter.Draw(rays, 0, y, turn: beat * 9, alpha: Math.Min(1, (part - 0.6f) * 2.5f));
        if (part < 1)
            painter.Draw(Harbour.Wash, 0, y, scale, alpha: Math.Min(1, 4 * (1 - part)));
        Put(painter, y + 6 * MathF.Sin(beat * 2), scale);
    }

    public void DrawAtSea(Painter painter)
    {
        if (!IsInLock)
            Put(painter, Waiting + 4 * MathF.Sin((float)World.Clock.Time * 1.7f), 0.94f);
    }

    protected override void OnCreate()
    {
        var (shut, open) = Rewards.ChestOf(Chest);
        (chest, empty) = (Icons.Of(shut, ChestSize), Icons.Of(open, ChestSize));
    }

    void Put(Painter painter, float y, float scale)
    {
        painter.Draw(Harbour.Boat, 0, y, scale);
        painter.Draw(Lock.IsCollected ? empty : chest, 0, y - 30 * scale, scale);
    }
}
