using System.Numerics;
using System.Runtime.InteropServices;

namespace CoachHop.Engine;

// Draws the things of the world. They stay sorted from frame to frame, so that sorting takes little time while nothing moves.
public sealed partial class Screen
{
    /// <summary>
    /// Height of a storey in the world. A thing covers all things of its layer that are in lower storeys. Smaller differences in height
    /// don't matter, so that a thing can bob a little without covering others.
    /// </summary>
    const float Storey = 0.5f;

    struct Thing(Drawable drawn, int index)
    {
        public readonly Drawable Drawn = drawn;
        public Vector3 At;
        int layer, storey;
        float depth;

        public void UpdateSortKeys()
        {
            At = Drawn.Owner.Position;
            layer = Drawn.DrawLayer;
            storey = (int)MathF.Floor(At.Y / Storey + 0.01f);
            depth = At.Z - Drawn.DepthBias;
        }

        public readonly bool Covers(in Thing other)
        {
            if (layer != other.layer)
                return layer > other.layer;
            if (storey != other.storey)
                return storey > other.storey;
            if (depth != other.depth)
                return depth < other.depth;
            return index > other.Index;
        }

        readonly int Index => index;
    }

    void DrawWorld()
    {
        if (things.Count == 0 || FindCamera() is not { } camera)
            return;
        var sorted = CollectionsMarshal.AsSpan(things);
        for (var i = 0; i < sorted.Length; i++)
            sorted[i].UpdateSortKeys();
        for (var i = 1; i < sorted.Length; i++)
            for (var at = i; at > 0 && sorted[at - 1].Covers(sorted[at]); at--)
                (sorted[at - 1], sorted[at]) = (sorted[at], sorted[at - 1]);

        foreach (ref var thing in sorted)
        {
            Begin(thing, camera);
            Draw(thing.Drawn);
        }
    }

    void Begin(in Thing thing, Camera camera)
    {
        var scale = camera.Scale / Camera.PictureUnit * world.View.Scale;
        var it = thing.Drawn.Owner;
        var size = it.WorldScale;
        var turn = it.Angles.Z;
        var shape = Matrix3x2.CreateScale(size.X * scale, size.Y * scale);
        if (turn != 0)
            shape *= Matrix3x2.CreateRotation(-float.DegreesToRadians(turn));
        painter.Begin(thing.Drawn, shape * CreateTranslation(camera, thing.At), 1, worldScale.Current);
        if (thing.At.Y != 0)
            painter.SetFloor(shape * CreateTranslation(camera, thing.At with { Y = 0 }), thing.At.Y);
    }

    /// <summary>The matrix that moves a picture to the pixel where the camera shows a position of the world.</summary>
    Matrix3x2 CreateTranslation(Camera camera, Vector3 position) =>
        Matrix3x2.CreateTranslation(world.View.ToPixel(camera.ToCanvas(position)));

    Camera? FindCamera()
    {
        foreach (var camera in world.AllComponents.Of<Camera>())
            if (camera.IsRunning)
                return (Camera)camera;
        return null;
    }

    /// <summary>Draws a component. If that fails halfway, the canvas is restored for the other components.</summary>
    void Draw(Drawable drawn)
    {
        var saves = painter.SaveCount;
        try
        {
            drawn.Draw(painter);
            painter.End(drawn);
        }
        catch (Exception failure)
        {
            painter.RestoreTo(saves);
            Log.Error(failure, $"drawing {drawn}");
        }
    }
}
