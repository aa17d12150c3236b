using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Board;

/// <summary>All level designs, and what several features ask about the level being played.</summary>
public sealed class LevelManager : Component
{
    /// <summary>Stands for no level chosen in the debug panel.</summary>
    public const int DEFAULT_ID = -1;

    /// <summary>What was asked for so far. No program start waits for hundreds of levels.</summary>
    readonly Dictionary<int, LevelDesign?> designs = [];

    public static LevelManager? instance => World.Current.Instance<LevelManager>();

    /// <summary>The vehicles that designs name by their number.</summary>
    public IReadOnlyList<Vehicle> Vehicles { get; private set; } = [];

    /// <summary>The player's level counter.</summary>
    public static int CurrentLevel => StoredPreferencesManager.GetLevel;

    /// <summary>The design in play.</summary>
    public int CurrentLevelID { get; private set; }

    public LevelDifficulty LevelDifficulty { get; private set; }

    /// <summary>The seats of the vehicle in play.</summary>
    public int CurrentLevelSeatCount => Manager.instance?.sceneSeatList.Count ?? 0;

    /// <summary>A design chosen in the debug panel for the next play, or <see cref="DEFAULT_ID"/>.</summary>
    public int AdminPanelLevelID { get; private set; } = DEFAULT_ID;

    public void SetCurrentLevelID(int id) => CurrentLevelID = id;
    public void SetCurrentLevelDifficulty(LevelDifficulty difficulty) => LevelDifficulty = difficulty;
    public void SetAdminPanelLevelID(int id) => AdminPanelLevelID = id;

    public LevelDesign? GetLevelData(int levelID)
    {
        if (!designs.TryGetValue(levelID, out var design))
            designs.Add(levelID, design = Read($"Levels/{levelID}"));
        return design;
    }

    /// <summary>What the menu has scheduled under a number: a design, or the place of a backup design while the level has none.</summary>
    public LevelDesign? GetScheduled(int number) =>
        LevelSchedule.IsBackup ? Assets.BackupLevels.levelDesignList.ElementAtOrDefault(number) : GetLevelData(number);

    /// <summary>The design chosen in the debug panel, which is played once.</summary>
    public LevelDesign? TakeAdminPanelLevel()
    {
        var chosen = GetLevelData(AdminPanelLevelID);
        AdminPanelLevelID = DEFAULT_ID;
        return chosen;
    }

    /// <summary>Takes in a design that lies in no level file yet, so that it can be tried out.</summary>
    public void Add(LevelDesign design) => designs[design.ID] = design;

    /// <summary>Takes in a design that was saved in the repository: this run has it at once, and so has the next one.</summary>
    public void Keep(LevelDesign design, string solution)
    {
        World.Content.Put($"Levels/{design.ID}", RecordJson.WriteChanged(design) + "\n");
        World.Content.Put($"Levels/{design.ID}", solution, ".moves");
        Add(design);
    }

    protected override void OnCreate()
    {
        if (!StayAlone())
            return;
        ServiceLocator.Add(this);
        Vehicles = Vehicle.ReadAll(World.Content.Text("vehicles"));
    }

    /// <summary>A design that can't be built counts as missing and is named in the log.</summary>
    LevelDesign? Read(string path)
    {
        if (World.Content.Text(path) is not { } text)
            return null;
        string fault;
        try
        {
            var design = RecordJson.Read<LevelDesign>(text);
            fault = design is null ? "it's empty" : string.Join(", ", DesignCheck.Reasons(design, Vehicles));
            if (fault == "")
                return design;
        }
        catch (Exception e)
        {
            fault = e.Message;
        }
        Log.Error($"WRONG DATA: {path} is left out: {fault}");
        return null;
    }
}
