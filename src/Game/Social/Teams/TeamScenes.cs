using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Social;

/// <summary>Draws the picture above the list of teams and above the list of members: a street with the teams' coaches.</summary>
static class TeamScenes
{
    /// <summary>Height of the coaches' wheels above the lower edge of the picture.</summary>
    const float Ground = 84;

    /// <summary>`Near`: How far above the wheels the road is drawn. `Far`: How far above the wheels the skyline is drawn.</summary>
    const float Near = 56, Far = 76;

    /// <summary>Shows the coaches of the first teams in a list, side by side.</summary>
    public static void ShowAll(SceneObject scene, IReadOnlyList<Team> teams)
    {
        const int most = 3;
        var count = Math.Min(most, teams.Count);
        for (var i = 0; i < count; i++)
        {
            // The list of teams doesn't contain their members, so the coaches show other portraits.
            var roof = Enumerable.Range(i * TeamCoach.Places + 1, TeamCoach.Places).Select(Portrait.Of).ToList();
            Stand(scene, teams[i], roof, (i - (count - 1) / 2f) * 348, 0.35f);
        }
    }

    /// <summary>Shows the coach of the player's team. The members who have won the most levels this week are on its roof.</summary>
    public static void ShowOne(SceneObject scene, Team team) => Stand(scene, team,
        [.. team.Members.OrderByDescending(member => member.Score).Take(TeamCoach.Places).Select(member => Faces.PortraitOf(member.Player))], 0, 0.66f);

    public static void AddStreet(SceneObject scene)
    {
        var street = Ui.Element(scene, "Street", 0, 0).At(0, Ground, 0.5f, 0);
        AddStrip(street, Town.Skyline, Far);
        AddStrip(street, Town.Ground(SeasonWeather.CurrentSeason), Near);
    }

    public static void AddStrip(SceneObject street, Picture strip, float y) =>
        Ui.Element(street, strip.Name, 0, 0).At(0, y).Add<StreetStrip>(it => it.Picture = strip);

    static void Stand(SceneObject scene, Team team, IReadOnlyList<Portrait?> roof, float x, float size)
    {
        var coach = TeamCoach.Build(scene, Crests.ToneOf(team.Badge), team.Name, roof, team.Badge).At(x, Ground, 0.5f, 0).Owner;
        coach.LocalScale = new(size);
    }
}
