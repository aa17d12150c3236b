namespace CoachHop.Services;

/// <summary>The keys of players on a friends' server. Games hand them over when they join with an invitation.</summary>
public sealed class StoredKeys(Storage storage) : PlayerKeys
{
    public override PlayerKey? Find(string gameId) =>
        storage.Row("SELECT secret FROM keys WHERE game_id = @game_id", ("game_id", gameId)) is { } row ? new(gameId, (string)row["secret"]!) : null;

    public override bool Add(PlayerKey key)
    {
        storage.Run("INSERT INTO keys (game_id, secret) VALUES (@game_id, @secret) ON CONFLICT (game_id) DO NOTHING",
            ("game_id", key.GameId), ("secret", key.Secret));
        return Find(key.GameId) == key;
    }

    /// <summary>
    /// Deletes all keys if the server has a new certificate: games use a different secret for each certificate, so they have to hand over
    /// their keys again. Teams stay, since the game ids are the same.
    /// </summary>
    public void ResetForCertificate(string certificate) => storage.InTransaction(() =>
    {
        var before = (string?)storage.Row("SELECT fingerprint FROM certificate")?["fingerprint"];
        if (before == certificate)
            return false;
        // Older versions of the server didn't store a fingerprint. After an update from one of these, all keys are kept.
        if (before != null)
        {
            storage.Run("DELETE FROM keys");
            storage.Run("DELETE FROM certificate");
        }
        storage.Run("INSERT INTO certificate (fingerprint) VALUES (@fingerprint)", ("fingerprint", certificate));
        return true;
    });
}
