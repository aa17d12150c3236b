using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using SkiaSharp;

namespace CoachHop.Game.Events;

/// <summary>A wheel of fortune, on which slices with a higher chance are wider. A pointer clicks over the borders between them.</summary>
public sealed class WheelLook : Drawable
{
    public const float Size = 824;

    const float Radius = 370;

    /// <summary>`Turns`: about how many turns the wheel makes in one spin.</summary>
    const int SpinSeconds = 8, Turns = 16;

    /// <summary>Colours of the slices. Golden icons are easy to see on each of them.</summary>
    static readonly Tone[] tones = [Tone.Blue, Tone.Green, Tone.Pink, Tone.Red, Tone.Teal, Tone.Purple, Tone.Orange];

    readonly SKPaint fill = new() { IsAntialias = true };
    readonly SKPaint border = new() { IsAntialias = true, StrokeWidth = 7, StrokeCap = SKStrokeCap.Round };
    readonly List<Slice> slices = [];

    /// <summary>Degrees by which the wheel has turned clockwise.</summary>
    float turn;

    /// <summary>How far the pointer has swung aside, from 0 to 1.</summary>
    float bend;

    double lastTick;

    public bool IsTurning { get; private set; }

    /// <summary>The number of the slice below the pointer, or -1 before the first frame.</summary>
    public int SliceAtPointer { get; private set; } = -1;

    public static WheelLook Build(SceneObject parent, IReadOnlyList<WheelSlice> slices)
    {
        var it = Ui.Element(parent, "Wheel", Size, Size + 30);
        return it.Add<WheelLook>(wheel =>
        {
            var all = (float)slices.Sum(slice => slice.Chance);
            foreach (var slice in slices)
                wheel.slices.Add(new(slice) { AngularWidth = 360 * slice.Chance / all });
        });
    }

    /// <summary>Turns the wheel until the pointer is at the slice that was won.</summary>
    public void Spin(WheelSlice won, Action end)
    {
        var slice = slices.First(slice => slice.Data.Number == won.Number);
        // The wheel can stop anywhere in the slice except close to its borders.
        var partOfSlice = 0.05f + World.Random.NextSingle() * 0.9f;
        var stop = StartOf(slice) + slice.AngularWidth * partOfSlice;
        var (from, to) = (turn % 360, 360 * Turns - stop);
        IsTurning = true;
        Tween.Value(0, 1, SpinSeconds, part => turn = from + (to - from) * part, this).Ease(EaseSpin).OnEnd(() =>
        {
            IsTurning = false;
            end();
        }).RealTime();
    }

    /// <summary>Makes a slice that was won fly off the wheel. Then the others close the gap.</summary>
    public void Remove(WheelSlice won, Action end)
    {
        if (slices.Find(it => it.Data.Number == won.Number) is not { } gone)
            return;
        var widths = slices.Select(slice => slice.AngularWidth).ToList();
        var grown = 360 / (360 - gone.AngularWidth + 0.001f);
        // While the gap closes, the pointer stays above it.
        var part = (PointerAngle - StartOf(gone)) / gone.AngularWidth;
        IsTurning = true;
        new Sequence(this)
            .Append(Tween.Value(0, 1, 0.7, way => gone.FlightProgress = way, this).Ease(Ease.InCubic))
            .Append(Tween.Value(0, 1, 0.5, CloseGap, this).Ease(Ease.OutCubic))
            .Call(Finish).RealTime();

        void CloseGap(float way)
        {
            foreach (var (slice, width) in slices.Zip(widths))
                slice.AngularWidth = width * (slice == gone ? 1 - way : 1 + way * (grown - 1));
            turn = -StartOf(gone) - part * gone.AngularWidth;
        }

        void Finish()
        {
            slices.Remove(gone);
            IsTurning = false;
            end();
        }
    }

    public override void Draw(Painter painter)
    {
        painter.Draw(rim, 0, 15);
        foreach (var slice in slices)
            if (slice.FlightProgress == 0)
                DrawSlice(painter, slice);
        if (slices.Count > 1)
            foreach (var slice in slices)
                DrawBorder(painter, turn + StartOf(slice));
        painter.Draw(shine, 0, 15);
        foreach (var slice in slices)
            if (slice.FlightProgress > 0)
                DrawSlice(painter, slice);
        painter.Draw(pointer, 0, 15 - Radius - 34, turn: -34 * bend);
    }

    void DrawSlice(Painter painter, Slice slice)
    {
        var start = turn + StartOf(slice);
        var middle = start + slice.AngularWidth / 2;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(middle));
        var away = slice.FlightProgress * 420;
        var (x, y) = (sin * away, 15 - cos * away);
        var alpha = 1 - slice.FlightProgress;
        var box = new SKRect(x - Radius, y - Radius, x + Radius, y + Radius);
        fill.Color = slice.Tone.Main.WithAlpha((byte)(255 * painter.Alpha * alpha));
        painter.Canvas.DrawArc(box, start - 90, slice.AngularWidth, true, fill);
        // Narrow slices have smaller icons, closer to the wheel's rim, where there is more room.
        var size = Math.Clamp(slice.AngularWidth / 42, 0, 1);
        var far = Radius * (0.84f - size * 0.1f);
        var near = Radius * (0.68f - size * 0.22f);
        painter.Draw(slice.IconPicture, x + sin * far, y - cos * far, Math.Max(0.55f, size), middle, alpha);
        painter.Draw(slice.AmountPicture, x + sin * near, y - cos * near, Math.Max(0.75f, size), middle, alpha);
    }

    void DrawBorder(Painter painter, float angle)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
        border.Color = SKColors.White.WithAlpha((byte)(255 * painter.Alpha));
        painter.Canvas.DrawLine(0, 15, sin * Radius, 15 - cos * Radius, border);
    }

    protected override void OnFrame()
    {
        bend *= MathF.Exp(-14 * World.Clock.RealDelta);
        var now = FindBelow();
        if (now == SliceAtPointer)
            return;
        SliceAtPointer = now;
        if (!IsTurning)
            return;
        bend = 1;
        if (World.Clock.RealTime < lastTick + 0.045)
            return;
        lastTick = World.Clock.RealTime;
        SoundManager.instance?.WheelTicks();
    }

    /// <summary>The angle on the wheel at which the pointer is, in degrees.</summary>
    float PointerAngle => (-turn % 360 + 360) % 360;

    float StartOf(Slice slice)
    {
        var start = 0f;
        for (var i = 0; i < slices.Count && slices[i] != slice; i++)
            start += slices[i].AngularWidth;
        return start;
    }

    int FindBelow()
    {
        var angle = PointerAngle;
        foreach (var slice in slices)
        {
            angle -= slice.AngularWidth;
            if (angle < 0)
                return slice.Data.Number;
        }
        return 0;
    }

    /// <summary>The course of a spin: the wheel gathers speed for a moment and then slows down for a long time.</summary>
    static float EaseSpin(float part)
    {
        const float rise = 0.1f, fall = 2.6f;
        const float top = 1 / (rise / 2 + (1 - rise) / fall);
        if (part < rise)
            return top * part * part / (2 * rise);
        var left = (1 - part) / (1 - rise);
        return 1 - top * (1 - rise) / fall * MathF.Pow(left, fall);
    }

    static readonly Picture rim = new("wheel/rim", new(-450, -450, 450, 470), canvas =>
    {
        var disc = Shape.Disc(0, 0, Radius + 42);
        canvas.Shadow(disc, 22, 12, 0.45f);
        canvas.Fill(disc.Moved(0, 14).Union(disc), Tone.Orange.Side, Tone.Orange.Deep);
        canvas.Fill(disc, Tone.Yellow.Main, Tone.Orange.Main);
        canvas.Line(Shape.Disc(0, 0, Radius + 37), SKColors.White.Fade(0.8f), SKColors.White.Fade(0.1f), 7);
        canvas.Fill(Shape.Disc(0, 0, Radius + 6), Tone.Purple.Side, Tone.Purple.Deep);
        for (var i = 0; i < 24; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * (i + 0.5f) / 24);
            var (x, y) = (sin * (Radius + 23), cos * (Radius + 23));
            canvas.Glow(Shape.Disc(x, y, 15), new(x, y), 15, SKColors.White, SKColors.White.Fade(0));
            canvas.Fill(Shape.Disc(x, y, 8), SKColors.White, Tone.Yellow.Light);
        }
    });

    /// <summary>The light on the wheel, and its hub. Neither turns with the wheel.</summary>
    static readonly Picture shine = new("wheel/shine", new(-380, -380, 380, 380), canvas =>
    {
        var disc = Shape.Disc(0, 0, Radius);
        canvas.Inside(disc, () =>
        {
            canvas.Line(disc, Ink.Shade.Fade(0.4f), Ink.Shade.Fade(0.1f), 22);
            canvas.Fill(Shape.Oval(0, -Radius * 0.62f, Radius * 0.8f, Radius * 0.36f), SKColors.White.Fade(0.2f), SKColors.White.Fade(0));
        });
        canvas.Shadow(Shape.Disc(0, 0, 64), 14, 8, 0.45f);
        canvas.Fill(Shape.Disc(0, 0, 64), SKColors.White, new SKColor(0xFFDCE6FF));
        canvas.Fill(Shape.Disc(0, 0, 50), Tone.Yellow.Light, Tone.Orange.Main);
        canvas.At(0, 0, () => Icons.Of(Icon.Star, 76).Draw(canvas));
    });

    /// <summary>The pointer, which swings around its pin.</summary>
    static readonly Picture pointer = new("wheel/pointer", new(-70, -60, 70, 130), canvas =>
    {
        var body = Shape.Of("M-36 -8C-36 -54 36 -54 36 -8C36 22 12 56 0 88C-12 56 -36 22 -36 -8Z").Expanded(4);
        canvas.Shadow(body, 12, 8, 0.45f);
        canvas.Fill(body, SKColors.White);
        canvas.Fill(body.Without(body.Stroked(16)), Tone.Red.Light, Tone.Red.Main);
        canvas.Fill(Shape.Disc(0, -8, 15), SKColors.White, new SKColor(0xFFFFD6D6));
    });

    sealed class Slice(WheelSlice of)
    {
        public WheelSlice Data => of;
        public Tone Tone { get; } = ToneOf(of);
        public Picture IconPicture { get; } = IconPictureOf(RewardOf(of));
        public Picture AmountPicture { get; } = Numbers.Of(RewardOf(of).Text(RewardOf(of).AmountIn(of.Prize)), 46, ToneOf(of).Deep);

        /// <summary>How wide the slice is, as an angle in degrees.</summary>
        public float AngularWidth { get; set; }

        /// <summary>How far the slice has flown off the wheel, from 0 to 1.</summary>
        public float FlightProgress { get; set; }

        static Tone ToneOf(WheelSlice slice) => tones[slice.Number % tones.Length];
        static RewardInfo RewardOf(WheelSlice slice) => RewardInfo.All.First(reward => reward.AmountIn(slice.Prize) > 0);

        static Picture IconPictureOf(RewardInfo reward) => reward.PlateTone is not { } tone
            ? Icons.Of(reward.Icon, 116)
            : new($"wheel/{reward.Icon}", new(-80, -80, 80, 80), canvas =>
            {
                WidgetPictures.Button(108, 108, tone).Draw(canvas);
                canvas.At(0, -3, () => Icons.Of(reward.Icon, 64).Draw(canvas));
            });
    }
}
