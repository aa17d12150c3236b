using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using CoachHop.Services;

namespace CoachHop.Game.Tests.PublisherSdk;

/// <summary>
/// Connects tests to the publisher's services, which run inside the program as in the real game. They answer without other threads, and use
/// the test's clock.
/// </summary>
static class TestServices
{
    public static readonly PlayerKey Key = PlayerKey.New();

    /// <summary>
    /// Gives the player a fixed id instead of a random one. The id decides how well the rivals in contests play, and with some ids, a rival
    /// would be too good for the tests to beat.
    /// </summary>
    public static void NamePlayer(TestWorld test) => test.World.Files.WriteText("USER_DB_ID", "player");

    /// <summary>Connects a world to services that use this storage.</summary>
    /// <param name="ahead">How far the services' clock is ahead of the game's clock.</param>
    /// <param name="content">The folder with the services' JSON files; null for the shipped ones.</param>
    public static void Connect(TestWorld test, Storage storage, PlayerKey? key = null, TimeSpan ahead = default, string? content = null)
    {
        key ??= Key;
        (HadrixThirdPartyIds.Current.GameId, HadrixThirdPartyIds.Current.GameSecret) = (key.GameId, key.Secret);
        test.World.Web.Handler = new InProcessHandler(() => new(storage, new(new HashSet<PlayerKey> { Key, key }), () => test.World.Clock.UtcNow + ahead)
        {
            Pictures = OfferArt.Png, ContentFolder = content ?? Path.Combine(Content.DefaultFolder, "services")
        }, isInline: true);
    }
}
