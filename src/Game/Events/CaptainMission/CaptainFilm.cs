/*
 * Makes all pictures once and hands ShortScene a function that draws a frame from the time alone,
 * with nothing kept between frames. Each mission is ticked, sends its points to the bar and fills
 * a third of it; then the chest opens and prizes rise from it. The chest and prize times are fixed
 * numbers, so a change to Step or to the number of signs means adjusting them too.
 */
using CoachHop.Art;
using CoachHop.Engine;
using static CoachHop.Art.ShortScene;

namespace CoachHop.Game.Events;

/// <summary>Shows what missions are good for: three of them are done one after the other, their points fill the bar, and a chest opens.</summary>
static class CaptainFilm
{
    const float Length = 5.2f, Step = 0.8f, Lower = -96, Upper = 84;

    public static void Build(SceneObject parent, CaptainLook look)
    {
        var card = WidgetPictures.Tile(190, 170, Tone.Cream);
        var done = WidgetPictures.Badge(64, Tone.Green);
        var check = Icons.Of(Icon.Check, 44);
        var (points, halo) = (Icons.Of(look.Icon, 84), WidgetPictures.Halo(130, Tone.Yellow.Main));
        var (shut, open) = (Icons.Of(Icon.Chest, 190), Icons.Of(Icon.OpenChest, 190));
        var (groove, fill) = (WidgetPictures.Bar(430, 62), WidgetPictures.BarFill(430, 62, look.Banner));
        Picture[] signs =
        [
            Icons.Of(Icon.Bus, 120), WidgetPictures.Portrait(Look.Of(4), Tone.Blue, 112, Tone.Blue), WidgetPictures.Portrait(Look.Of(7), Tone.Red, 112, Tone.Red)
        ];
        Picture[] prizes = [Icons.Of(Icon.Coins, 90), Icons.Of(Icon.EndlessHeart, 90), Icons.Of(Icon.Gem, 90)];
        ShortScene.Build(parent, 420, 1, Length, (painter, time) =>
        {
            // Counts missions in fractions. Each adds its part in the quarter second after its
            // points land, so at 2 seconds only the first counts, and the bar is about 143 of 430
            // wide.
            var filled = 0f;
            for (var i = 0; i < signs.Length; i++)
            {
                var x = (i - 1) * 230;
                // The missions begin at 0.5, 1.3 and 2.1 seconds, so the bar is full at 3.1, just
                // when the chest starts to swell.
                var begin = 0.5f + i * Step;
                var (tick, flight) = (Between(time, begin, begin + 0.2f), Between(time, begin + 0.25f, begin + 0.75f));
                painter.Draw(card, x, Lower);
                painter.Draw(signs[i], x, Lower - 4);
                if (tick > 0)
                {
                    painter.Draw(done, x + 70, Lower - 62, tick);
                    painter.Draw(check, x + 70, Lower - 62, tick);
                }
                // Points from every card end at x = -60 on the bar. The sine lifts the path by up
                // to 40 and is zero at both ends.
                if (flight is > 0 and < 1)
                    painter.Draw(points, x + (-60 - x) * flight, Lower + (Upper - Lower) * flight - MathF.Sin(flight * MathF.PI) * 40, 1 - flight * 0.4f);
                filled += flight >= 1 ? 1 : 0;
                filled += Between(time, begin + 0.75f, begin + 1) - (flight >= 1 ? 1 : 0);
            }
            painter.Draw(groove, -80, Upper);
            var share = filled / signs.Length;
            // The fill is never narrower than its height of 62, and isn't drawn at all while the
            // bar is empty.
            if (share > 0)
                painter.Draw(fill, new SkiaSharp.SKRect(-295, Upper - 31, -295 + Math.Max(62, 430 * share), Upper + 31));
            var opened = Between(time, 3.3f, 3.5f);
            painter.Draw(halo, 250, Upper, opened);
            painter.Draw(opened > 0.5f ? open : shut, 250, Upper, 1 + 0.12f * MathF.Sin(Between(time, 3.1f, 3.6f) * MathF.PI));
            foreach (var (i, prize) in prizes.Index())
            {
                // The prizes start 0.12 seconds apart, spread 88 to either side of the middle one,
                // and fade together from 4.8 seconds.
                var rise = Between(time, 3.4f + i * 0.12f, 3.9f + i * 0.12f);
                if (rise > 0)
                    painter.Draw(prize, 250 + (i - 1) * 88 * rise, Upper - 30 - 110 * MathF.Sin(rise * MathF.PI / 2), rise,
                        alpha: 1 - Between(time, 4.8f, Length));
            }
        });
    }
}
