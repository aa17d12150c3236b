using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using CoachHop.Services;

namespace CoachHop.Desktop;

/// <summary>
/// Runs the publisher's services inside the game. Their data is stored beside the player's progress and doesn't leave this computer.
/// </summary>
sealed class HomeServices(string folder) : IDisposable
{
    readonly Storage storage = new(Path.Combine(folder, "services.db"));

    public void Connect(World world)
    {
        var key = PlayerKeys.OfInstallation(Path.Combine(folder, "player.key"));
        using (world.Enter())
        {
            var ids = HadrixThirdPartyIds.Current;
            ids.GameId = key.GameId;
            ids.GameSecret = key.Secret;
        }
        world.Web.Handler = new InProcessHandler(CreateServices);

        Service CreateServices() => new(storage, new PlayerKeys(key), () => world.Clock.UtcNow)
        {
            Pictures = OfferArt.Png, ContentFolder = Path.Combine(Content.DefaultFolder, "services")
        };
    }

    public void Dispose() => storage.Dispose();
}
