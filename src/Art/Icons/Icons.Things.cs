/*
 * Paints the coloured icons: a switch picks the drawing method for an icon and hands it the tones
 * or details that tell similar icons apart, such as the three sets of chest colours. Everything is
 * drawn in design units around the point 0, 0, on a canvas that the caller has already scaled.
 * Solid parts are built from back to front with DrawSolid, and some drawings add a gleam with
 * DrawShine.
 */
using SkiaSharp;

namespace CoachHop.Art;

public static partial class Icons
{
    /// <summary>
    /// Called when WhiteShape has no shape for the icon. The switch has no default, so an icon
    /// without a case paints nothing and raises no error. A new coloured icon needs a case here as
    /// well as its place in the enum.
    /// </summary>
    static void DrawThing(SKCanvas canvas, Icon icon)
    {
        switch (icon)
        {
            case Icon.Coin: DrawCoin(canvas, 0, 0, 42); break;
            case Icon.Coins: DrawCoins(canvas); break;
            case Icon.Heart or Icon.EndlessHeart: DrawHeart(canvas, icon == Icon.EndlessHeart); break;
            case Icon.Clock: DrawClock(canvas); break;
            case Icon.Hourglass: DrawHourglass(canvas); break;
            case Icon.Lock: DrawLock(canvas); break;
            case Icon.Key: DrawKey(canvas); break;
            case Icon.SunKey or Icon.PumpkinKey or Icon.SnowKey or Icon.GemKey: DrawSeasonKey(canvas, icon); break;
            case Icon.Star: DrawStar(canvas, Tone.Yellow); break;
            case Icon.EmptyStar: DrawStar(canvas, Tone.Navy); break;
            case Icon.Gift: DrawGift(canvas); break;
            case Icon.Bus: DrawBus(canvas); break;
            case Icon.Snowflake: DrawSnowflake(canvas); break;
            // The brush and the rocket are designed upright and tilted here as a whole, which
            // keeps their outlines simple.
            case Icon.Brush: canvas.At(0, 0, () => DrawBrush(canvas), 40); break;
            case Icon.Rocket: canvas.At(0, 0, () => DrawRocket(canvas), 45); break;
            case Icon.Trophy: DrawTrophy(canvas); break;
            case Icon.GoldMedal: DrawMedal(canvas, Tone.Yellow, '1'); break;
            case Icon.SilverMedal: DrawMedal(canvas, Tone.Silver, '2'); break;
            case Icon.BronzeMedal: DrawMedal(canvas, Tone.Bronze, '3'); break;
            case Icon.Chest: DrawChest(canvas, Tone.Orange, Tone.Yellow); break;
            case Icon.OpenChest: DrawOpenChest(canvas, Tone.Orange, Tone.Yellow); break;
            case Icon.SilverChest: DrawChest(canvas, Tone.Steel, Tone.Blue); break;
            case Icon.OpenSilverChest: DrawOpenChest(canvas, Tone.Steel, Tone.Blue); break;
            case Icon.WoodenChest: DrawChest(canvas, Tone.Wood, Tone.Grey); break;
            case Icon.OpenWoodenChest: DrawOpenChest(canvas, Tone.Wood, Tone.Grey); break;
            case Icon.Crown: DrawCrown(canvas); break;
            case Icon.Ticket: DrawTicket(canvas, Tone.Green); break;
            case Icon.GoldenTicket: DrawTicket(canvas, Tone.Yellow); break;
            case Icon.Calendar: DrawCalendar(canvas); break;
            case Icon.Shield: DrawShield(canvas); break;
            case Icon.Gem: DrawGem(canvas); break;
            case Icon.Shop: DrawShop(canvas); break;
            case Icon.Flag: DrawFlag(canvas); break;
            case Icon.Badge: DrawBadge(canvas); break;
            case Icon.Hand: DrawHand(canvas); break;
            case Icon.Wheel: DrawWheel(canvas); break;
            case Icon.Helm: DrawHelm(canvas); break;
            case Icon.Ladder: DrawLadder(canvas); break;
            case Icon.Valve: DrawValve(canvas); break;
            case Icon.Bend: DrawBend(canvas); break;
            case Icon.Sweet: DrawSweet(canvas); break;
            case Icon.Lollipop: DrawLollipop(canvas); break;
            case Icon.GummyBear: DrawGummyBear(canvas); break;
            case Icon.Canoe: DrawCanoe(canvas); break;
            case Icon.Cart: DrawCart(canvas); break;
            case Icon.Compass: DrawCompass(canvas); break;
            case Icon.Tasks: DrawTasks(canvas); break;
        }
    }

    /// <summary>Draws a shape like a thick piece of toy plastic: its front side is visible below, and its top has a bright rim.</summary>
    static void DrawSolid(SKCanvas canvas, SKPath shape, Tone tone, float thickness = 6)
    {
        // The side is the union of the shape with copies moved down by the full and by half the
        // thickness, 6 and 3 by default. Without the middle copy, a part lower than the thickness
        // could show a gap.
        canvas.Fill(shape.Moved(0, thickness).Union(shape.Moved(0, thickness / 2)).Union(shape), tone.Side, tone.Deep, 0.3f);
        canvas.Fill(shape, tone.Light, tone.Main, 0.05f, 0.7f);
        // The stroke is centred on the outline, so clipping leaves its inner half, 2.5 of 5, and
        // the side below stays unmarked.
        canvas.Inside(shape, () => canvas.Line(shape, SKColors.White.Fade(0.65f), SKColors.White.Fade(0), 5));
    }

    /// <summary>
    /// Must follow the part on which the gleam lies, since a later fill would cover it.
    /// </summary>
    static void DrawShine(SKCanvas canvas, string data, float width = 7, float alpha = 0.8f)
        => canvas.Line(Shape.Of(data), SKColors.White.Fade(alpha), width);
}
