namespace CoachHop.Services;

public sealed partial class Storage
{
    const string Tables =
        """
        CREATE TABLE IF NOT EXISTS users (user_id TEXT PRIMARY KEY, game_id TEXT NOT NULL UNIQUE);
        CREATE TABLE IF NOT EXISTS events (id TEXT PRIMARY KEY, user_id TEXT NOT NULL, type TEXT, body TEXT NOT NULL, time BIGINT NOT NULL);
        CREATE INDEX IF NOT EXISTS events_by_time ON events (time);
        CREATE TABLE IF NOT EXISTS progress (user_id TEXT PRIMARY KEY, version INT NOT NULL, storage_data TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS claims (user_id TEXT NOT NULL, gift BIGINT NOT NULL, PRIMARY KEY (user_id, gift));
        CREATE TABLE IF NOT EXISTS checkouts (escrow_code TEXT PRIMARY KEY, user_id TEXT NOT NULL, product_id TEXT NOT NULL,
            price DOUBLE PRECISION NOT NULL, expiry BIGINT NOT NULL, transaction_id TEXT);
        """;
}
