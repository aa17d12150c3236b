using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Game.Flow;

/// <summary>Somebody at the bus stop who can hardly wait: looks about, hops and waves, each in an own rhythm.</summary>
public sealed class WaitingPassenger : Drawn
{
    const float Size = 1.4f, Round = 5.2f;

    Picture ahead = null!, left = null!, right = null!, waving = null!;

    /// <summary>The place in the line.</summary>
    public int Number { get; set; }

    public Tone Clothes { get; set; } = null!;

    /// <summary>Who it is, where that is nobody of the next level.</summary>
    public Look? Person { get; set; }

    /// <summary>Nothing to wave about: the time is up.</summary>
    public bool Worries { get; set; }

    public override void Draw(Painter painter)
    {
        var time = ((float)World.Clock.RealTime + Number * 1.9f) % Round;
        var (picture, hop) = time switch
        {
            < 1.6f => (ahead, 0),
            < 2.4f => (Number % 2 == 0 ? left : right, 0),
            < 3.4f => (ahead, 0),
            < 4.2f when !Worries => (waving, MathF.Abs(MathF.Sin((time - 3.4f) / 0.8f * MathF.Tau)) * 34),
            _ => (ahead, 0f)
        };
        painter.Draw(People.Shadow, 0, 0, Size * (1 - hop * 0.004f));
        painter.Draw(picture, 0, -hop - MathF.Abs(MathF.Sin(time * 3)) * 3, Size);
    }

    protected override void OnCreate()
    {
        var look = Person ?? Look.InLine(LevelManager.CurrentLevel, Number);
        var mood = Worries ? Mood.Worry : Mood.Calm;
        ahead = People.Of(look, Clothes, 2, mood: mood);
        left = People.Of(look, Clothes, 3, mood: mood);
        right = People.Of(look, Clothes, 1, mood: mood);
        waving = People.Of(look, Clothes, 2, Pose.Cheer, mood: Mood.Joy);
    }
}
