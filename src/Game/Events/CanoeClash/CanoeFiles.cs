using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>
/// Keeps a backup of the player's canoe race in two files. It is read only if the preferences lack the crews of the race, so missing,
/// broken or locked files usually do no harm.
/// </summary>
static class CanoeFiles
{
    const string RacersFile = "CanoeData/playerData.json", StateFile = "CanoeData/gameState.json";

    static Files Files => World.Current.Files;

    public static void Save(JoinedRace race, int stage, int round, bool isOver)
    {
        Try("save player data", () => Files.WriteText(RacersFile, RecordJson.Write(new PlayerDataWrapper { players = [.. race.Crews] })));
        Try("save game state", () =>
        {
            var state = new CanoeGameState
            {
                stageLevel = stage, playerFinished = race.You.HasArrived, joined = true, joinDate = DateTimeHelper.WriteMoment(race.Start),
                day = round, timesUp = isOver, playerRank = race.Place, botEndCount = race.ArrivedRivalCount,
            };
            Files.WriteText(StateFile, RecordJson.Write(state));
        });
    }

    public static List<CanoeRacer> LoadRacers() => Read<PlayerDataWrapper>(RacersFile)?.players ?? [];

    public static CanoeGameState? LoadState() => Read<CanoeGameState>(StateFile);

    public static void Delete()
    {
        DeleteFile(RacersFile);
        DeleteFile(StateFile);

        static void DeleteFile(string name)
        {
            if (Files.Exists(name))
                Try($"delete {name}", () => Files.Delete(name));
        }
    }

    static T? Read<T>(string name) where T : class
    {
        T? record = null;
        Try($"read {name}", () =>
        {
            if (Files.ReadText(name) is { } text)
                record = RecordJson.Read<T>(text);
        });
        return record;
    }

    static void Try(string what, Action step)
    {
        try
        {
            step();
        }
        catch (Exception e)
        {
            Log.Error($"Failed to {what}: {e.Message}");
        }
    }

    sealed class PlayerDataWrapper
    {
        public List<CanoeRacer> players = [];
    }
}

/// <summary>The state of a canoe race as it is written to a file.</summary>
sealed class CanoeGameState
{
    public int stageLevel;
    public bool playerFinished, joined;
    public string joinDate = "";

    /// <summary>1 if the race was joined on the last day of the event, otherwise 0.</summary>
    public int day;

    public bool timesUp;

    /// <summary>The player's place, from 0.</summary>
    public int playerRank;

    /// <summary>Number of rivals that have reached the finish.</summary>
    public int botEndCount;
}
