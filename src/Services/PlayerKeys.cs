using System.Text;
using CoachHop.Disk;
using Newtonsoft.Json;

namespace CoachHop.Services;

/// <summary>The keys a service knows. It answers nobody else.</summary>
public class PlayerKeys(params IEnumerable<PlayerKey> known)
{
    readonly Dictionary<string, PlayerKey> known = known.ToDictionary(key => key.GameId);

    public virtual PlayerKey? Find(string gameId) => known.GetValueOrDefault(gameId);

    /// <summary>Gets to know another one.</summary>
    /// <returns>False if this isn't possible, or if somebody else has this game id.</returns>
    public virtual bool Add(PlayerKey key) => false;

    /// <summary>
    /// The key of this installation, made at its first start. Only its owner may read the file. Where it can't be read or kept, another one is
    /// good for this run.
    /// </summary>
    public static PlayerKey OfInstallation(string path)
    {
        var made = PlayerKey.New();
        try
        {
            if (Read(path) is { } kept)
                return kept;
            OwnFile.Write(path, Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(made)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Friends' servers know the player by the key in the file, so it stays, whatever it is.
        }
        return made;
    }

    /// <summary>None where there is none or it is damaged. With a new key the player is found again, since nobody else knows the old one.</summary>
    static PlayerKey? Read(string path)
    {
        try
        {
            var text = FileRetry.Run(() => File.ReadAllText(path));
            return JsonConvert.DeserializeObject<PlayerKey>(text) is { GameId.Length: 64, Secret.Length: 64 } kept ? kept : null;
        }
        catch (Exception e) when (e is JsonException or FileNotFoundException)
        {
            return null;
        }
    }
}
