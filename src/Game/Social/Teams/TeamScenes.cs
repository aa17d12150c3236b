using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Social;

/// <summary>The streets on which teams wait above their lists.</summary>
static class TeamScenes
{
    /// <summary>Where wheels stand above the lower edge of a board's scene.</summary>
    const float Ground = 84;

    /// <summary>From the wheels up to where the strips of the street are held.</summary>
    const float Near = 56, Far = 76;

    /// <summary>Coaches of the first teams in a list, side by side.</summary>
    public static void ShowAll(SceneObject scene, IReadOnlyList<Team> teams)
    {
        const int most = 3;
        var count = Math.Min(most, teams.Count);
        for (var i = 0; i < count; i++)
        {
            // Nobody knows their people yet.
            var roof = Enumerable.Range(i * TeamCoach.Places + 1, TeamCoach.Places).Select(Portrait.Of).ToList();
            Stand(scene, teams[i], roof, (i - (count - 1) / 2f) * 348, 0.35f);
        }
    }

    /// <summary>The player's team, with those on the roof who have won most levels.</summary>
    public static void ShowOne(SceneObject scene, Team team) => Stand(scene, team,
        [.. team.Members.OrderByDescending(member => member.Score).Take(TeamCoach.Places).Select(member => Faces.Of(member.Player))], 0, 0.66f);

    public static void AddStreet(SceneObject scene)
    {
        var street = Ui.Element(scene, "Street", 0, 0).At(0, Ground, 0.5f, 0);
        Lay(street, Town.Skyline, Far);
        Lay(street, Town.Ground(SeasonAir.Now), Near);
    }

    public static void Lay(SceneObject street, Picture strip, float y) =>
        Ui.Element(street, strip.Name, 0, 0).At(0, y).Add<StreetStrip>(it => it.Picture = strip);

    static void Stand(SceneObject scene, Team team, IReadOnlyList<Portrait?> roof, float x, float size)
    {
        var coach = TeamCoach.Build(scene, Crests.ToneOf(team.Badge), team.Name, roof, team.Badge).At(x, Ground, 0.5f, 0).Owner;
        coach.LocalScale = new(size);
    }
}
