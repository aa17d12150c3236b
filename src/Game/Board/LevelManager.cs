using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Board;

/// <summary>Reads the level designs, and knows which one is in play.</summary>
public sealed class LevelManager : Component
{
    /// <summary>The value of <see cref="AdminPanelLevelID"/> if neither a tester nor the level editor has chosen a level.</summary>
    public const int DEFAULT_ID = -1;

    /// <summary>
    /// The level designs that were needed so far, by ID. A design that is missing or broken is null. Reading all designs at the start would
    /// take too long, as there are hundreds.
    /// </summary>
    readonly Dictionary<int, LevelDesign?> designs = [];

    public static LevelManager? instance => World.Current.Instance<LevelManager>();

    /// <summary>All vehicles of the game. A level design refers to its vehicle by the index in this list.</summary>
    public IReadOnlyList<Vehicle> Vehicles { get; private set; } = [];

    /// <summary>The player's level, counted from 1.</summary>
    public static int CurrentLevel => StoredPreferencesManager.GetLevel;

    /// <summary>The ID of the level design that is being played.</summary>
    public int CurrentLevelID { get; private set; }

    public LevelDifficulty LevelDifficulty { get; private set; }

    /// <summary>How many seats the vehicle in play has.</summary>
    public int CurrentLevelSeatCount => Manager.instance?.sceneSeatList.Count ?? 0;

    /// <summary>
    /// The ID of the level design that a tester or the level editor has chosen to be played next, or <see cref="DEFAULT_ID"/>.
    /// </summary>
    public int AdminPanelLevelID { get; private set; } = DEFAULT_ID;

    public void SetCurrentLevelID(int id) => CurrentLevelID = id;
    public void SetCurrentLevelDifficulty(LevelDifficulty difficulty) => LevelDifficulty = difficulty;
    public void SetAdminPanelLevelID(int id) => AdminPanelLevelID = id;

    public LevelDesign? GetLevelData(int levelID)
    {
        if (!designs.TryGetValue(levelID, out var design))
        {
            design = Read($"Levels/{levelID}");
            designs.Add(levelID, design);
        }
        return design;
    }

    /// <summary>
    /// Returns the level design that <see cref="LevelSchedule"/> has chosen. The number is the design's ID. If that design is missing, it's
    /// an index in the list of backup designs instead.
    /// </summary>
    public LevelDesign? GetScheduled(int number) =>
        LevelSchedule.IsBackup ? Assets.BackupLevels.levelDesignList.ElementAtOrDefault(number) : GetLevelData(number);

    /// <summary>
    /// Returns the level design that a tester or the level editor has chosen to be played next, or null. The choice applies only once, so
    /// it's then forgotten.
    /// </summary>
    public LevelDesign? TakeAdminPanelLevel()
    {
        var chosen = GetLevelData(AdminPanelLevelID);
        AdminPanelLevelID = DEFAULT_ID;
        return chosen;
    }

    /// <summary>Adds a level design to the game until the program ends, even if the design has no file.</summary>
    public void Add(LevelDesign design) => designs[design.ID] = design;

    /// <summary>
    /// Adds a level design that the level editor has saved in the source repository. The game's own copy of the level files changes, too,
    /// so that later runs also play the new design.
    /// </summary>
    public void AddPermanently(LevelDesign design, string solution)
    {
        World.Content.Write($"Levels/{design.ID}", RecordJson.WriteChanged(design) + "\n");
        World.Content.Write($"Levels/{design.ID}", solution, ".moves");
        Add(design);
    }

    protected override void OnCreate()
    {
        if (!TryBecomeSingleton())
            return;
        ServiceLocator.Add(this);
        Vehicles = Vehicle.ReadAll(World.Content.ReadText("vehicles"));
    }

    /// <summary>Reads a design. If it can't be built, that is logged, and the design counts as missing.</summary>
    LevelDesign? Read(string path)
    {
        if (World.Content.ReadText(path) is not { } text)
            return null;
        string fault;
        try
        {
            var design = RecordJson.Read<LevelDesign>(text);
            fault = design is null ? "it's empty" : string.Join(", ", DesignCheck.FindFaults(design, Vehicles));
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
