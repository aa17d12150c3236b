namespace CoachHop.Services;

/// <summary>The keys of a server for friends, who hand them over with their invitation.</summary>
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
    /// Games make a secret for each certificate, so with another one they have to hand over their keys again. Until then nobody is known.
    /// Teams stay, since players bring the same game id.
    /// </summary>
    public void HoldFor(string certificate) => storage.InTransaction(() =>
    {
        var before = (string?)storage.Row("SELECT fingerprint FROM certificate")?["fingerprint"];
        if (before == certificate)
            return false;
        // Older servers haven't noted theirs, and whoever plays while one is updated stays known.
        foreach (var table in before == null ? [] : (string[])["keys", "certificate"])
            storage.Run($"DELETE FROM {table}");
        storage.Run("INSERT INTO certificate (fingerprint) VALUES (@fingerprint)", ("fingerprint", certificate));
        return true;
    });
}
