using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>A team's coach, with room for four people on its roof. The element's position is on the ground below the coach.</summary>
public sealed class TeamCoach : Drawable
{
    public const int Places = 4;

    const float PersonScale = 1.42f, CrestSize = 170;

    /// <summary>
    /// While there are free places on the roof, the people there wave only once in this many seconds. On a full roof they wave all the
    /// time.
    /// </summary>
    const float WaveInterval = 5;

    /// <summary>Seconds in which the outline of a free place fades a little and comes back.</summary>
    const float FadeSeconds = 2;

    static readonly Picture freePlace = new("free-place", new(-80, -80, 80, 80), canvas =>
    {
        const float radius = 66;
        const int dashes = 12;
        canvas.Fill(Shape.Disc(0, 0, radius), SKColors.White.Fade(0.3f));
        for (var i = 0; i < dashes; i++)
            canvas.At(0, 0, () => canvas.Line(Shape.Of($"M-9 {-radius}H9"), SKColors.White.Fade(0.95f), 9), i * 360f / dashes);
        canvas.Line(Shape.Of("M-20 0H20M0 -20V20"), SKColors.White.Fade(0.95f), 12);
    });

    Coach coach = null!;
    Picture? crest;
    Picture?[] calmPeople = [], wavingPeople = [];

    /// <param name="roof">The people on the roof, from left to right. Null stands for a free place.</param>
    /// <param name="crest">The number of the team's crest, if the coach has one.</param>
    public static TeamCoach Build(SceneObject parent, Tone tone, string name, IReadOnlyList<Portrait?> roof, int? crest = null) =>
        Ui.Element(parent, "Team's coach", 0, 0).Add<TeamCoach>(it =>
        {
            it.coach = Coaches.Plain(tone, name);
            it.crest = crest is { } number ? Crests.Of(number, CrestSize) : null;
            it.calmPeople = [.. roof.Select(who => PictureOf(who, Pose.Stand))];
            it.wavingPeople = [.. roof.Select(who => PictureOf(who, Pose.Cheer))];
        });

    public override void Draw(Painter painter)
    {
        var time = (float)World.Clock.RealTime;
        var hasFreePlace = calmPeople.Contains(null);
        var hopHeight = hasFreePlace ? 10 : 14;
        for (var i = 0; i < calmPeople.Length; i++)
        {
            var at = coach.RoofPlaces[i];
            if (calmPeople[i] is not { } standing)
            {
                painter.Draw(freePlace, at.X, at.Y - 84, alpha: 0.85f + 0.15f * MathF.Cos(time / FadeSeconds * MathF.Tau));
                continue;
            }
            var waves = !hasFreePlace || time % WaveInterval < 1;
            var hop = waves ? MathF.Abs(MathF.Sin(time * MathF.PI * 2 + i * 1.9f)) * hopHeight : 0;
            painter.Draw(waves ? wavingPeople[i]! : standing, at.X, at.Y + 30 - hop, PersonScale);
        }
        painter.Draw(coach.Body);
        coach.DrawWheels(painter, 0);
        if (crest != null)
            painter.Draw(crest, -70, -120);
    }

    static Picture? PictureOf(Portrait? who, Pose pose) =>
        who == null ? null : People.Of(who.Look, who.Clothes, 2, pose, mood: pose == Pose.Cheer ? Mood.Joy : Mood.Calm);
}
