/*
 * Fills rows 0 to 8 with one column per mood, and rows 9 to 11 with seated people put together
 * from a body and a separate head, so that the head can face another way.
 */
using CoachHop.Art;
using SkiaSharp;

namespace CoachHop.Game.Gallery;

public static partial class Drawings
{
    /// <summary>Shows every mood on some people's faces, and seated people who look around and cheer.</summary>
    static void Moods(SKCanvas canvas)
    {
        Floor(canvas, 7, 12);
        // The mood's number is its column, so the seven columns of floor fit values from 0 to 6.
        foreach (var mood in Enum.GetValues<Mood>())
            for (var row = 0; row < 9; row++)
            {
                var look = Look.Of(row * 5 + 3);
                var tone = Tone.Passengers[((int)mood + row) % 7];
                var pose = mood == Mood.Joy ? Pose.Cheer : Pose.Stand;
                Put(canvas, Art.People.Of(look, tone, row % 3 == 1 ? 1 : 2, pose, false, mood), X((int)mood), Y(row) + 40);
            }
        for (var i = 0; i < 7; i++)
            for (var row = 0; row < 3; row++)
            {
                var look = Look.Of(i * 3 + row);
                var pose = row == 2 ? Pose.SitCheer : Pose.Sit;
                Put(canvas, Art.People.Body(look, Tone.Passengers[i], i % 4, pose), X(i), Y(9 + row));
                var neck = Art.People.Neck(i % 4, pose);
                // The head goes on after the body, at the neck's offset for the body's facing and
                // pose. Its own facing comes from the row and runs from 1 to 3.
                Put(canvas, Art.People.Head(look, row + 1, row == 2 ? Mood.Joy : Mood.Calm), X(i) + neck.X, Y(9 + row) + neck.Y);
            }
    }
}
