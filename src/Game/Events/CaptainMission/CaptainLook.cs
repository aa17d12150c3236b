using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Events;

/// <summary>
/// The titles, colours and icons of one version of the captain's missions event: the captain's own missions, or the sweet missions.
/// </summary>
sealed record CaptainLook(string Title, string Invitation, Tone FrameTone, Tone BannerTone, params IReadOnlyList<Icon> PointIcons)
{
    static readonly CaptainLook captain = new("Captain's missions", "Complete the captain's missions and open a chest on every deck!",
        Tone.Navy, Tone.Red, Icon.Helm);

    static readonly CaptainLook sweets = new("Sweet missions", "Complete missions, fill the jars with sweets, and open a chest for each!",
        Tone.Pink, Tone.Purple, CandyShop.Sweets);

    public static CaptainLook Of(int version) => version == 0 ? captain : sweets;

    /// <summary>
    /// Builds the scene at the head of the page: a ship with a deck for each stage of the missions, or a sweet shop with a jar for each
    /// stage. Returns a function that adds a stage to the scene.
    /// </summary>
    public Func<MissionStage, bool, SceneObject> Build(Page page)
    {
        if (this == sweets)
        {
            var shop = CandyShop.Build(page);
            return (stage, isShown) => CandyShop.AddJar(shop, stage.Number, isShown, stage.State == RewardState.Locked,
                stage.Points / (float)Math.Max(1, stage.Target));
        }
        var ship = MissionShip.Build(page);
        return (stage, isShown) => MissionShip.AddDeck(ship, stage.Number, isShown, stage.State == RewardState.Locked);
    }
}
