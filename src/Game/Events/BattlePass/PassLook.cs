using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Events;

/// <summary>
/// The look of the battle pass in one season: on its page, in the menu and in the shop. To add a look, add a record at the end of
/// <see cref="all"/>.
/// </summary>
/// <param name="Id">The name of the look in the settings.</param>
/// <param name="Name">The name of the pass in this season, as players read it.</param>
/// <param name="PaidTone">The colour behind the prizes for owners of the pass.</param>
/// <param name="TopColor">The colour at the top of the background picture. It fades into <paramref name="BottomColor"/>.</param>
/// <param name="Draw">
/// Draws the ornaments on the background picture. The middle of the picture is at (0, 0), and its edges are 410 to the left and right and
/// 105 above and below.
/// </param>
sealed record PassLook(string Id, string Name, Tone FrameTone, Tone BannerTone, Tone PaidTone, Icon KeyIcon,
    SKColor TopColor, SKColor BottomColor, Action<SKCanvas> Draw)
{
    public const float Width = 820, Height = 210;

    public Tone FreeTone => PaidTone == Tone.Blue ? Tone.Teal : Tone.Blue;

    static readonly PassLook[] all =
    [
        new("seat-pass", "Vori Dore", Tone.Orange, Tone.Red, Tone.Yellow, Icon.Key, new(0xFFFFF1B8), new(0xFFFFB347), canvas =>
        {
            foreach (var side in (int[])[-1, 1])
            {
                canvas.At(side * 320, 8, () => Icons.Of(Icon.Trophy, 150).Draw(canvas));
                foreach (var (x, y, size) in ((float, float, float)[])[(210, -62, 13), (374, -84, 12), (236, 62, 10)])
                    canvas.Fill(Shape.Star(side * x, y, size, size * 0.45f).Expanded(2), SKColors.White.Fade(0.9f));
            }
        }),
        new("summer-pass", "Summer Pass", Tone.Teal, Tone.Orange, Tone.Yellow, Icon.SunKey, new(0xFF7FD8FF), new(0xFFD7F6FF), canvas =>
        {
            canvas.Fill(Shape.Disc(0, -96, 62), Tone.Yellow.Light, Tone.Yellow.Main);
            var sea = Shape.Of("M-420 40Q-300 24 -200 40T0 40T200 40T420 40V120H-420Z");
            canvas.Fill(sea, new SKColor(0xFF2FC4E8), new SKColor(0xFF1495CE));
            foreach (var side in (int[])[-1, 1])
            {
                canvas.Fill(Shape.Oval(side * 350, 110, 170, 52), new SKColor(0xFFFFEBB0), new SKColor(0xFFF0C878));
                canvas.At(side * 340, 92, () => Town.DrawPalm(canvas, -side), 0, 0.5f);
            }
        }),
        new("spooky-pass", "Spooky Pass", Tone.Purple, Tone.Orange, Tone.Orange, Icon.PumpkinKey, new(0xFF2B2064), new(0xFF8A4BB8), canvas =>
        {
            canvas.Glow(Shape.Disc(170, -46, 90), new(170, -46), 90, new SKColor(0x99FFF3C0), new SKColor(0x00FFF3C0));
            canvas.Fill(Shape.Disc(170, -46, 40), new SKColor(0xFFFFF8DC), new SKColor(0xFFFFDF8A));
            var bat = Shape.Of("M0 6Q-8 -8 -14 -2Q-30 -14 -44 6Q-30 0 -22 10Q-12 4 0 16Q12 4 22 10Q30 0 44 6Q30 -14 14 -2Q8 -8 0 6Z");
            foreach (var (x, y, size) in ((float, float, float)[])[(-150, -60, 1), (-230, -20, 0.7f), (260, 10, 0.8f)])
                canvas.At(x, y, () => canvas.Fill(bat, new SKColor(0xFF1B1240)), 0, size);
            canvas.Fill(Shape.Of("M-420 70Q-200 40 0 74T420 64V120H-420Z"), new SKColor(0xFF3A2466), new SKColor(0xFF251548));
            Town.DrawPumpkin(canvas, -330, 48, 1.35f);
            Town.DrawPumpkin(canvas, -258, 74, 0.8f);
            Town.DrawPumpkin(canvas, 340, 52, 1.2f);
        }),
        new("winter-pass", "Vori Dore", Tone.Blue, Tone.Red, Tone.Blue, Icon.SnowKey, new(0xFF6FA8F0), new(0xFFE4F3FF), canvas =>
        {
            foreach (var (x, size) in ((float, float)[])[(-360, 1.15f), (-275, 0.8f), (350, 1.2f), (265, 0.75f)])
                canvas.At(x, 84, () =>
                {
                    for (var layer = 0; layer < 3; layer++)
                    {
                        var y = layer * 34;
                        var fir = Shape.Of($"M0 {y - 150}L{34 + layer * 12} {y - 78}H{-34 - layer * 12}Z").Expanded(6);
                        var snow = Shape.Of($"M0 {y - 164}L26 {y - 112}L8 {y - 120}L-10 {y - 108}L-26 {y - 112}Z");
                        canvas.Fill(fir, Tone.Green.Main, Tone.Green.Deep);
                        canvas.Inside(fir, () => canvas.Fill(snow, SKColors.White));
                    }
                }, 0, size);
            canvas.Fill(Shape.Of("M-420 76Q-220 44 0 80T420 66V120H-420Z"), SKColors.White, new SKColor(0xFFD3E7FA));
            foreach (var (x, y) in ((float, float)[])[(-190, -66), (-120, -20), (150, -70), (205, -10), (20, -82)])
                canvas.At(x, y, () => Icons.Of(Icon.Snowflake, 34).Draw(canvas));
        }),
        new("progressive-pass", "Vori Dore", Tone.Pink, Tone.Purple, Tone.Pink, Icon.GemKey, new(0xFF5B2BB0), new(0xFFFF9AD5), canvas =>
        {
            foreach (var (i, tone) in ((Tone[])[Tone.Red, Tone.Orange, Tone.Yellow, Tone.Green, Tone.Blue]).Index())
            {
                var arc = Shape.Of($"M{-300 + i * 15} 120A{300 - i * 15} {230 - i * 15} 0 0 1 {300 - i * 15} 120");
                canvas.Line(arc, tone.Main.Fade(0.75f), 15);
            }
            foreach (var side in (int[])[-1, 1])
                canvas.At(side * 330, 14, () => Icons.Of(Icon.Gem, 140).Draw(canvas));
        }),
    ];

    /// <summary>The names of all looks in the settings. Other code identifies a look by its index in this list.</summary>
    public static readonly string[] Ids = Array.ConvertAll(all, look => look.Id);

    public static PassLook Current => Of(BattlePass.Skin);

    /// <summary>The background picture on the pages of the battle pass and on its card in the shop.</summary>
    public Picture Scenery => new($"pass/{Id}", new(-Width / 2 - 30, -Height / 2 - 20, Width / 2 + 30, Height / 2 + 40), canvas =>
    {
        var frame = Shape.Box(-Width / 2, -Height / 2, Width, Height, 44);
        canvas.Shadow(frame, 16, 8, 0.35f);
        canvas.Fill(frame, TopColor, BottomColor);
        canvas.Inside(frame, () =>
        {
            Draw(canvas);
            canvas.Line(frame, SKColors.White.Fade(0.8f), FrameTone.Side.Fade(0.6f), 12);
        });
    }) { SolidArea = new(-Width / 2, -Height / 2, Width / 2, Height / 2) };

    public static PassLook Of(int skin) => all[Math.Clamp(skin, 0, all.Length - 1)];
}
