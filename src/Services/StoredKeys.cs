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
}
