using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>A passenger who waits impatiently at the bus stop. Each looks around, hops and waves at a different time.</summary>
public sealed class WaitingPassenger : Drawable
{
    const float Scale = 1.4f, CycleSeconds = 5.2f;

    Picture ahead = null!, left = null!, right = null!, waving = null!;

    /// <summary>The passenger's place in the line, from 0.</summary>
    public int Number { get; set; }

    public Tone Clothes { get; set; } = null!;

    public Look Person { get; set; } = null!;

    public Outfit Outfit { get; set; }

    /// <summary>Whether a cloak still hides who the passenger is.</summary>
    public bool IsCovered { get; set; }

    /// <summary>Whether the passenger looks worried and doesn't wave, because time has run out.</summary>
    public bool IsWorried { get; set; }

    public override void Draw(Painter painter)
    {
        var time = ((float)World.Clock.RealTime + Number * 1.9f) % CycleSeconds;
        var (picture, hop) = time switch
        {
            < 1.6f => (ahead, 0),
            < 2.4f => (Number % 2 == 0 ? left : right, 0),
            < 3.4f => (ahead, 0),
            < 4.2f when !IsWorried => (waving, MathF.Abs(MathF.Sin((time - 3.4f) / 0.8f * MathF.Tau)) * 34),
            _ => (ahead, 0f)
        };
        painter.Draw(People.Shadow, 0, 0, Scale * (1 - hop * 0.004f));
        painter.Draw(picture, 0, -hop - MathF.Abs(MathF.Sin(time * 3)) * 3, Scale);
    }

    protected override void OnCreate()
    {
        var mood = IsWorried ? Mood.Worry : Mood.Calm;
        ahead = PictureOf(2, Pose.Stand, mood);
        left = PictureOf(3, Pose.Stand, mood);
        right = PictureOf(1, Pose.Stand, mood);
        waving = PictureOf(2, Pose.Cheer, Mood.Joy);
    }

    Picture PictureOf(int facing, Pose pose, Mood mood) =>
        IsCovered ? People.Hidden(facing, pose) : People.Of(Person, Clothes, facing, pose, mood: mood, outfit: Outfit);
}
