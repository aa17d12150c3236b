using CoachHop.Board;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Play;

// Now and then the carnival bus replaces the city bus, if the settings allow it and the player has never paid.
partial class Manager
{
    const int CityBus = 11, CarnivalBus = 19;

    const string ProgressiveShownCountKey = "ProgressiveLevelShown", LastProgressiveLevelKey = "LastProgressiveLevel";

    /// <summary>
    /// Returns the number of the vehicle in which a level design is played. Whether the carnival bus replaces the city bus is decided once
    /// for each level, and further tries keep the decision.
    /// </summary>
    int VehicleNumber(IReadOnlyList<LevelDesign> designs, int stage, StagedLevelControl queue)
    {
        var design = designs[stage];
        if (designs.Count > 1 || design.seatPanelNumber != CityBus)
            return design.seatPanelNumber;
        queue.isProgressive ??= ProgressiveAligableControl(design) && GameController.instance is { CanShowProgressive: true };
        return queue.isProgressive.Value ? CarnivalBus : CityBus;
    }

    /// <summary>Whether the carnival bus is due in this level. If so, the level also counts towards the limits in the settings.</summary>
    bool ProgressiveAligableControl(LevelDesign design)
    {
        var settings = RemoteConfig.GetInstance().GetRecord<ProgressiveLevelSettings>("ProgressiveLevelSettings");
        var stored = World.Preferences;
        var level = LevelManager.CurrentLevel;
        var interval = settings.showLevelInterval == 0 ? 0 : level / settings.showLevelInterval;
        var shown = stored.GetInt(ProgressiveShownCountKey + interval);
        var last = stored.GetInt(LastProgressiveLevelKey + interval, -settings.minLevelGap);
        if (shown >= settings.maxShowPerInterval || settings.showLevelInterval < 0 || level - last < settings.minLevelGap
            || design.seatData.Exists(seat => seat.transparentSeat || seat.firstClass || seat.split))
            return false;
        stored.SetInt(ProgressiveShownCountKey + interval, shown + 1);
        stored.SetInt(LastProgressiveLevelKey + interval, level);
        return true;
    }

    /// <summary>How often the carnival bus may come.</summary>
    public sealed class ProgressiveLevelSettings
    {
        public int showLevelInterval = 10;
        public int maxShowPerInterval = 2;

        /// <summary>The least number of levels from one carnival bus to the next in the same interval.</summary>
        public int minLevelGap = 2;
    }
}
