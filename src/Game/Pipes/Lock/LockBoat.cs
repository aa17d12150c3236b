using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Pipes;

/// <summary>
/// The boat that brings the next chest in the pipe game. It waits behind the gate of the canal lock, and comes to the player when the gate
/// is open.
/// </summary>
sealed class LockBoat : Drawable
{
    const float ChestSize = 150, WaitingY = 264, ArrivedY = 1150;

    readonly Picture rays = WidgetPictures.Rays(640, Tone.Yellow.Light.Fade(0.6f));
    Picture chest = null!, emptyChest = null!;

    public LockState Lock { get; set; } = null!;

    /// <summary>How valuable the chest on the boat looks: 0 for wood, 1 for silver, and gold from 2.</summary>
    public int ChestKind { get; set; }

    /// <summary>Whether the boat has left the sea and is in the canal lock. It's then drawn in front of everything else there.</summary>
    bool IsInLock => Lock.BoatProgress > 0;

    public override void Draw(Painter painter)
    {
        if (!IsInLock)
        {
            // These pictures are drawn invisibly, so that they are prepared in advance.
            painter.Draw(rays, alpha: 0);
            painter.Draw(Harbour.BowWave, alpha: 0);
            return;
        }
        var part = Lock.BoatProgress;
        var beat = (float)World.Clock.Time;
        var y = WaitingY + (ArrivedY - WaitingY) * part;
        var scale = 0.94f + 1.36f * part;
        if (part > 0.6f)
            painter.Draw(rays, 0, y, turn: beat * 9, alpha: Math.Min(1, (part - 0.6f) * 2.5f));
        if (part < 1)
            painter.Draw(Harbour.BowWave, 0, y, scale, alpha: Math.Min(1, 4 * (1 - part)));
        Put(painter, y + 6 * MathF.Sin(beat * 2), scale);
    }

    public void DrawAtSea(Painter painter)
    {
        if (!IsInLock)
            Put(painter, WaitingY + 4 * MathF.Sin((float)World.Clock.Time * 1.7f), 0.94f);
    }

    protected override void OnCreate()
    {
        var (shut, open) = Rewards.ChestIconsOf(ChestKind);
        chest = Icons.Of(shut, ChestSize);
        emptyChest = Icons.Of(open, ChestSize);
    }

    void Put(Painter painter, float y, float scale)
    {
        painter.Draw(Harbour.Boat, 0, y, scale);
        painter.Draw(Lock.IsCollected ? emptyChest : chest, 0, y - 30 * scale, scale);
    }
}
