using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Pipes;

/// <summary>The boat with the next chest. It waits behind the gate, and comes to the player when that is open.</summary>
sealed class LockBoat : Drawable
{
    const float ChestSize = 150, Waiting = 264, Arrived = 1150;

    readonly Picture rays = WidgetPictures.Rays(640, Tone.Yellow.Light.Fade(0.6f));
    Picture chest = null!, empty = null!;

    public LockState Lock { get; set; } = null!;

    /// <summary>How precious the chest looks that it carries.</summary>
    public int Chest { get; set; }

    /// <summary>It has left the sea and passes over everything else.</summary>
    bool IsInLock => Lock.Boat > 0;

    public override void Draw(Painter painter)
    {
        if (!IsInLock)
        {
            // Unseen, they are made ready for their moment.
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
