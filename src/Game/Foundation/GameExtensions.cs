using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Game.Foundation;

public static class GameExtensions
{
    /// <summary>The design in a level file, for the tools; the game asks the catalogue.</summary>
    public static LevelDesign? LoadLevelWithID(int levelID)
    {
        Log.Info($"Loading Level File: {levelID}.json");
        return World.Current.Content.Text($"Levels/{levelID}") is { } json ? JSON.FromJson<LevelDesign>(json) : null;
    }

    /// <summary>The same level without the members that are at their defaults.</summary>
    public static string TrimJSON(string json) => RecordJson.WriteChanged(RecordJson.Read<LevelDesign>(json) ?? new());

    /// <summary>Carries a value from one range over to another, also beyond its ends.</summary>
    public static float Remap(float value, float from1, float to1, float from2, float to2) =>
        (value - from1) / (to1 - from1) * (to2 - from2) + from2;
}
