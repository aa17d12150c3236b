using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using CoachHop.Services;

namespace CoachHop.Game.Tests.PublisherSdk;

/// <summary>The publisher's services as a player at home has them. They answer without threads and live by the test's clock.</summary>
static class TestServices
{
    public static readonly PlayerKey Key = PlayerKey.New();

    /// <summary>
    /// Lets the player be the same in each run. How well rivals play hangs on who plays against them, and one in a thousand would meet
    /// somebody whom no test can beat.
    /// </summary>
    public static void NamePlayer(TestWorld test) => test.World.Files.WriteText("USER_DB_ID", "player");

    /// <summary>Connects a world with the services that know what lies in this storage.</summary>
    /// <param name="ahead">By how much their clock is ahead of the player's.</param>
    /// <param name="content">Their texts, where a test has its own.</param>
    public static void Connect(TestWorld test, Storage storage, PlayerKey? key = null, TimeSpan ahead = default, string? content = null)
    {
        key ??= Key;
        (HadrixThirdPartyIds.Current.GameId, HadrixThirdPartyIds.Current.GameSecret) = (key.GameId, key.Secret);
        test.World.Web.Way = new InProcess(() => new(storage, new(new HashSet<PlayerKey> { Key, key }), () => test.World.Clock.UtcNow + ahead)
        {
            Pictures = OfferArt.Png, Content = content ?? Path.Combine(Content.Home, "services")
        }, isInline: true);
    }
}
