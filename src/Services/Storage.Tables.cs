/*
 * Lays down the tables and indexes in which the services keep their data. `Connect` runs this SQL
 * each time it opens a database, right after setting the journal mode, so a new or emptied file
 * has its tables before the first query reaches it. On a file that already has them, the
 * statements change nothing. It runs outside `Run`, so it doesn't count as a change when the file
 * is compared with its copy. If it fails, `Connect` gives up the connection, and `Open` repairs
 * the file and tries again only if the error means damage.
 */
namespace CoachHop.Services;

public sealed partial class Storage
{
    /// <summary>
    /// `IF NOT EXISTS` looks only at the name, so a column added here is missing from files that
    /// already have the table. Renaming a column also renames the field in rows that `Rows`
    /// returns. No foreign keys are declared, so deleting a team leaves its members and messages
    /// behind unless the caller deletes them. The keys decide what counts as a duplicate, and an
    /// `ON CONFLICT` clause must name columns that are unique here, as `StoredKeys.Add` does with
    /// `game_id`. In `messages`, for example, one user can't have two rows with `source_id` "1",
    /// but two users can have one each.
    /// </summary>
    const string CreateTablesSql =
        """
        CREATE TABLE IF NOT EXISTS keys (game_id TEXT PRIMARY KEY, secret TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS certificate (fingerprint TEXT PRIMARY KEY);
        CREATE TABLE IF NOT EXISTS players (user_id TEXT PRIMARY KEY, game_id TEXT NOT NULL, since BIGINT NOT NULL, social_id TEXT NOT NULL UNIQUE,
            player_name TEXT NOT NULL DEFAULT 'Player', country TEXT NOT NULL, profile_picture TEXT NOT NULL DEFAULT '60', content TEXT,
            status INT NOT NULL DEFAULT 0, badge INT NOT NULL DEFAULT -1);
        CREATE INDEX IF NOT EXISTS players_by_game ON players (game_id);
        CREATE TABLE IF NOT EXISTS events (id TEXT PRIMARY KEY, user_id TEXT NOT NULL, type TEXT, body TEXT NOT NULL, time BIGINT NOT NULL);
        CREATE INDEX IF NOT EXISTS events_by_time ON events (time);
        CREATE TABLE IF NOT EXISTS progress (user_id TEXT PRIMARY KEY, version INT NOT NULL, storage_data TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS claims (user_id TEXT NOT NULL, gift BIGINT NOT NULL, PRIMARY KEY (user_id, gift));
        CREATE TABLE IF NOT EXISTS checkouts (escrow_code TEXT PRIMARY KEY, user_id TEXT NOT NULL, product_id TEXT NOT NULL,
            price DOUBLE PRECISION NOT NULL, expiry BIGINT NOT NULL, transaction_id TEXT);
        CREATE TABLE IF NOT EXISTS scores (user_id TEXT NOT NULL, leaderboard_id INT NOT NULL, month INT NOT NULL, score INT NOT NULL,
            time BIGINT NOT NULL, PRIMARY KEY (user_id, leaderboard_id, month));
        CREATE TABLE IF NOT EXISTS wins (user_id TEXT NOT NULL, month INT NOT NULL, won INT NOT NULL, PRIMARY KEY (user_id, month));
        CREATE TABLE IF NOT EXISTS contests (user_id TEXT NOT NULL, tournament_id INT NOT NULL, schedule_id INT NOT NULL, joined BIGINT NOT NULL,
            country TEXT NOT NULL, claimed INT NOT NULL DEFAULT 0, PRIMARY KEY (user_id, tournament_id, schedule_id));
        CREATE TABLE IF NOT EXISTS points (user_id TEXT NOT NULL, tournament_id INT NOT NULL, schedule_id INT NOT NULL, time BIGINT NOT NULL,
            score INT NOT NULL, PRIMARY KEY (user_id, tournament_id, schedule_id, time));
        CREATE TABLE IF NOT EXISTS matches (user_id TEXT NOT NULL, tournament_id INT NOT NULL, schedule_id INT NOT NULL, time BIGINT NOT NULL,
            score_updates TEXT NOT NULL, PRIMARY KEY (user_id, tournament_id, schedule_id, time));
        CREATE TABLE IF NOT EXISTS teams (team_id TEXT PRIMARY KEY, name TEXT NOT NULL DEFAULT '', description TEXT NOT NULL DEFAULT '',
            badge INT NOT NULL DEFAULT 0, capacity INT NOT NULL DEFAULT 0, required_level INT NOT NULL DEFAULT 0, team_type INT NOT NULL DEFAULT 0,
            country TEXT NOT NULL, created BIGINT NOT NULL);
        CREATE TABLE IF NOT EXISTS members (user_id TEXT NOT NULL, team_id TEXT NOT NULL, role INT NOT NULL, joined BIGINT NOT NULL,
            PRIMARY KEY (user_id, team_id));
        CREATE INDEX IF NOT EXISTS members_by_team ON members (team_id);
        CREATE TABLE IF NOT EXISTS counts (user_id TEXT NOT NULL, team_id TEXT NOT NULL, id TEXT NOT NULL, week INT NOT NULL, value INT NOT NULL,
            time BIGINT NOT NULL, PRIMARY KEY (user_id, team_id, id, week));
        CREATE TABLE IF NOT EXISTS messages (id TEXT PRIMARY KEY, team_id TEXT NOT NULL, user_id TEXT NOT NULL, source_id TEXT NOT NULL,
            payload_type TEXT NOT NULL, payload TEXT NOT NULL, created_at BIGINT NOT NULL, updated_at BIGINT NOT NULL, version INT NOT NULL DEFAULT 1,
            UNIQUE (user_id, source_id));
        CREATE INDEX IF NOT EXISTS messages_by_team ON messages (team_id, id);
        CREATE TABLE IF NOT EXISTS helps (message_id TEXT NOT NULL, user_id TEXT NOT NULL, source_id TEXT NOT NULL, time BIGINT NOT NULL,
            PRIMARY KEY (message_id, user_id));
        CREATE TABLE IF NOT EXISTS read_letters (user_id TEXT NOT NULL, id INT NOT NULL, PRIMARY KEY (user_id, id));
        CREATE TABLE IF NOT EXISTS honours (user_id TEXT NOT NULL, id INT NOT NULL, unlocked_at BIGINT NOT NULL, PRIMARY KEY (user_id, id));
        """;
}
