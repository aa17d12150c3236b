using CoachHop.Engine;
using CoachHop.Game.Scenes;

namespace CoachHop.Desktop;

/// <summary>Writes a PNG file of what a new player would see in the window. Needs no display.</summary>
static class Snapshot
{
    public static void Write(string file, string scene, int frames, (int Width, int Height) size)
    {
        using var test = new TestWorld();
        AllScenes.Register(test.World);
        test.World.View.Resize(size.Width, size.Height);
        test.Open(scene);
        test.Run(frames * test.FrameTime);
        test.SavePicture(file);
    }
}
