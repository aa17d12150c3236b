using System.Text;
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
    /// The key of this installation, made at its first start. Only its owner may read the file. Where it can't be kept, the key is good for
    /// this run.
    /// </summary>
    public static PlayerKey OfInstallation(string path)
    {
        try
        {
            if (File.Exists(path)
                && JsonConvert.DeserializeObject<PlayerKey>(File.ReadAllText(path)) is { GameId.Length: 64, Secret.Length: 64 } kept)
                return kept;
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            // A new key finds the player again, since nobody else knows the old one.
        }
        var key = PlayerKey.New();
        try
        {
            OwnFile.Write(path, Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(key)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // As promised, it is good for this run.
        }
        return key;
    }
}
