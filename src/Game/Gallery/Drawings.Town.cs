/*
 * Draws three test pages of scenery: the menu places by day and night, the cities, and a town with
 * its trees and people. All are painted from back to front, from the sky over far layers to near
 * ones. Places and Cities show each scene at half size in a two-column grid, and clip it so that
 * wide backgrounds don't run into their neighbours.
 */
using CoachHop.Art;
using SkiaSharp;

namespace CoachHop.Game.Gallery;

public static partial class Drawings
{
    /// <summary>Shows the scenery of each place by day and at night, side by side.</summary>
    static void Places(SKCanvas canvas)
    {
        foreach (var (i, background) in Art.MenuBackgrounds.All.Index())
        {
            Show(270, isNight: false);
            Show(810, isNight: true);

            void Show(float x, bool isNight) => canvas.At(x, 300 + i * 320, () =>
            {
                // The clip is in the scene's own units, before the scale of 0.5: 1080 by 600
                // becomes 540 by 300. Two scenes thus fill the page's width, and rows 320 apart
                // leave a gap of 20.
                canvas.ClipRect(new(-540, -560, 540, 40));
                canvas.Fill(Shape.Box(-540, -560, 1080, 600, 0), isNight ? Tone.Navy.Main : Tone.Blue.Light);
                Put(canvas, background.Far, 0, -100);
                // Lights are optional and belong to their own layer, so the far ones are drawn
                // before the near scenery, which can hide them.
                if (isNight && background.FarLights is { } far)
                    Put(canvas, far, 0, -100);
                Put(canvas, background.Near, 0, 0);
                if (isNight && background.NearLights is { } near)
                    Put(canvas, near, 0, 0);
            }, scale: 0.5f);
        }
    }

    /// <summary>Shows the cities of the Champions League behind their wall, at different times of the day.</summary>
    static void Cities(SKCanvas canvas)
    {
        for (var i = 0; i < Art.Cities.Count; i++)
            canvas.At(270 + i % 2 * 540, 300 + i / 2 * 320, () =>
            {
                // The hour changes with each city and starts again after three.
                var hour = (Hour)(i % 3);
                canvas.ClipRect(new(-540, -600, 540, 40));
                canvas.At(0, -230, () =>
                {
                    // The sky picture is stretched to 68 times its width to span the scene. The
                    // scale stays inside this inner At, so that the layers below keep their shape.
                    canvas.Scale(68, 0.75f);
                    Art.Town.Sky(hour).Draw(canvas);
                });
                var background = Art.Cities.BackgroundOf(i, hour);
                Put(canvas, background.Far, 0, -100);
                Put(canvas, background.Near, 0, 0);
            }, scale: 0.5f);
    }

    static void Town(SKCanvas canvas)
    {
        // Without Save and Restore the stretching of the sky would distort everything drawn after
        // it.
        canvas.Save();
        canvas.Translate(540, 512);
        canvas.Scale(68, 1);
        Art.Town.Sky().Draw(canvas);
        canvas.Restore();
        Put(canvas, Art.Town.Sun, 860, 250);
        Put(canvas, Art.Town.Cloud(0), 240, 330);
        Put(canvas, Art.Town.Cloud(1), 600, 220);
        Put(canvas, Art.Town.Cloud(2), 900, 480);
        Put(canvas, Art.Town.Skyline, 540, 830);
        Put(canvas, Art.Town.Shops, 540, 930);
        Put(canvas, Art.Town.Ground(), 540, 930);
        Put(canvas, Art.Town.Tree(0), 80, 950);
        Put(canvas, Art.Town.Tree(1), 1000, 950);
        // Draws the picture directly and not with Put, so it isn't cut at its bounds.
        canvas.At(540, 1150, () => Art.Coaches.Plain(Tone.Teal, "school bus").Draw(canvas));
        Put(canvas, Art.Town.BusStop, 960, 1260);
        Put(canvas, Wordmark.Picture, 540, 386);
        foreach (var (i, season) in Enum.GetValues<Season>().Index())
        {
            // The index picks the tree's variant as well as its place, so each season shows a
            // different one.
            Put(canvas, Art.Town.Tree(i, season), 130 + i * 230, 1720);
            canvas.At(170 + i * 240, 1870, () => Art.Town.Bush(i, season).Draw(canvas), scale: 0.62f);
        }
        for (var i = 0; i < 5; i++)
        {
            var person = Art.People.Of(Look.Of(i), Tone.Passengers[i], i % 3 == 0 ? 1 : 2);
            // Every other person stands 20 lower, which breaks up the row.
            canvas.At(180 + i * 150, 1290 + i % 2 * 20, () => person.Draw(canvas), scale: 1.35f);
        }
    }
}
