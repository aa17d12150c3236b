using System.Text;
using CoachHop.Disk;
using Newtonsoft.Json;

namespace CoachHop.Services;

/// <summary>The keys that the services accept.</summary>
public class PlayerKeys(params IEnumerable<PlayerKey> known)
{
    readonly Dictionary<string, PlayerKey> known = known.ToDictionary(key => key.GameId);

    public virtual PlayerKey? Find(string gameId) => known.GetValueOrDefault(gameId);

    /// <summary>Adds the key of another player, if new ones are accepted.</summary>
    /// <returns>False if the key isn't accepted, or if its game id belongs to a key with another secret.</returns>
    public virtual bool Add(PlayerKey key) => false;

    /// <summary>
    /// The key of this installation, made at its first start and stored in a private file. If the file can't be read or written, a new key
    /// is used for this run.
    /// </summary>
    public static PlayerKey OfInstallation(string path)
    {
        var made = PlayerKey.New();
        try
        {
            if (Read(path) is { } kept)
                return kept;
            PrivateFile.Write(path, Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(made)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The file is left as it is, because friends' servers know the player by the key in it.
        }
        return made;
    }

    /// <summary>
    /// The stored key, or null if there is none or it is damaged. With a new key, the player isn't lost: the services inside the game no
    /// longer know the old key, so they move the player to the new one.
    /// </summary>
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
