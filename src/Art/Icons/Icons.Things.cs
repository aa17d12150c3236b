using SkiaSharp;

namespace CoachHop.Art;

public static partial class Icons
{
    static void Thing(SKCanvas canvas, Icon icon)
    {
        switch (icon)
        {
            case Icon.Coin: Coin(canvas, 0, 0, 42); break;
            case Icon.Coins: Coins(canvas); break;
            case Icon.Heart or Icon.EndlessHeart: Heart(canvas, icon == Icon.EndlessHeart); break;
            case Icon.Clock: Clock(canvas); break;
            case Icon.Hourglass: Hourglass(canvas); break;
            case Icon.Lock: Lock(canvas); break;
            case Icon.Key: Key(canvas); break;
            case Icon.SunKey or Icon.PumpkinKey or Icon.SnowKey or Icon.GemKey: SeasonKey(canvas, icon); break;
            case Icon.Star: Star(canvas, Tone.Yellow); break;
            case Icon.EmptyStar: Star(canvas, Tone.Navy); break;
            case Icon.Gift: Gift(canvas); break;
            case Icon.Bus: Bus(canvas); break;
            case Icon.Snowflake: Snowflake(canvas); break;
            case Icon.Brush: canvas.At(0, 0, () => Brush(canvas), 40); break;
            case Icon.Rocket: canvas.At(0, 0, () => Rocket(canvas), 45); break;
            case Icon.Trophy: Trophy(canvas); break;
            case Icon.GoldMedal: Medal(canvas, Tone.Yellow, '1'); break;
            case Icon.SilverMedal: Medal(canvas, Tone.Silver, '2'); break;
            case Icon.BronzeMedal: Medal(canvas, Tone.Bronze, '3'); break;
            case Icon.Chest: Chest(canvas, Tone.Orange, Tone.Yellow); break;
            case Icon.OpenChest: OpenChest(canvas, Tone.Orange, Tone.Yellow); break;
            case Icon.SilverChest: Chest(canvas, Tone.Steel, Tone.Blue); break;
            case Icon.OpenSilverChest: OpenChest(canvas, Tone.Steel, Tone.Blue); break;
            case Icon.WoodenChest: Chest(canvas, Tone.Wood, Tone.Grey); break;
            case Icon.OpenWoodenChest: OpenChest(canvas, Tone.Wood, Tone.Grey); break;
            case Icon.Crown: Crown(canvas); break;
            case Icon.Ticket: Ticket(canvas, Tone.Green); break;
            case Icon.GoldenTicket: Ticket(canvas, Tone.Yellow); break;
            case Icon.Calendar: Calendar(canvas); break;
            case Icon.Shield: Shield(canvas); break;
            case Icon.Gem: Gem(canvas); break;
            case Icon.Shop: Shop(canvas); break;
            case Icon.Flag: Flag(canvas); break;
            case Icon.Badge: Badge(canvas); break;
            case Icon.Hand: Hand(canvas); break;
            case Icon.Wheel: Wheel(canvas); break;
            case Icon.Helm: Helm(canvas); break;
            case Icon.Ladder: Ladder(canvas); break;
            case Icon.Valve: Valve(canvas); break;
            case Icon.Bend: Bend(canvas); break;
            case Icon.Sweet: Sweet(canvas); break;
            case Icon.Lollipop: Lollipop(canvas); break;
            case Icon.GummyBear: GummyBear(canvas); break;
            case Icon.Canoe: Canoe(canvas); break;
            case Icon.Cart: Cart(canvas); break;
            case Icon.Compass: Compass(canvas); break;
            case Icon.Tasks: Tasks(canvas); break;
        }
    }

    /// <summary>Draws a shape like a thick piece of toy plastic: its front side is visible below, and its top has a bright rim.</summary>
    static void Solid(SKCanvas canvas, SKPath shape, Tone tone, float thickness = 6)
    {
        canvas.Fill(shape.Moved(0, thickness).And(shape.Moved(0, thickness / 2)).And(shape), tone.Side, tone.Deep, 0.3f);
        canvas.Fill(shape, tone.Light, tone.Main, 0.05f, 0.7f);
        canvas.Inside(shape, () => canvas.Line(shape, SKColors.White.Fade(0.65f), SKColors.White.Fade(0), 5));
    }

    static void Shine(SKCanvas canvas, string data, float width = 7, float alpha = 0.8f)
        => canvas.Line(Shape.Of(data), SKColors.White.Fade(alpha), width);
}
