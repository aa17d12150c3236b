using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using CoachHop.Services;

namespace CoachHop.Desktop;

/// <summary>
/// The publisher's services for players at home: they run inside the game and keep what they know beside the progress. Nothing leaves
/// this computer.
/// </summary>
sealed class HomeServices(string folder) : IDisposable
{
    readonly Storage storage = new(Path.Combine(folder, "services.db"));

    public void Connect(World world)
    {
        var key = PlayerKeys.OfInstallation(Path.Combine(folder, "player.key"));
        using (world.Enter())
            (HadrixThirdPartyIds.Current.GameId, HadrixThirdPartyIds.Current.GameSecret) = (key.GameId, key.Secret);
        world.Web.Way = new InProcess(() => new(storage, new(key), () => world.Clock.UtcNow)
        {
            Pictures = OfferArt.Png, Content = Path.Combine(Content.Home, "services")
        });
    }

    public void Dispose() => storage.Dispose();
}
