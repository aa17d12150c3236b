using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Play;

/// <summary>Now and then the carnival bus takes over from the city bus, for players who may see it.</summary>
partial class Manager
{
    const int CityBus = 11, CarnivalBus = 19;

    const string ProgressiveShownCountKey = "ProgressiveLevelShown", LastProgressiveLevelKey = "LastProgressiveLevel";

    /// <summary>The vehicle on which a design is played. The choice holds for the play and all of its retries.</summary>
    int VehicleNumber(IReadOnlyList<LevelDesign> designs, int stage, StagedLevelControl queue)
    {
        var design = designs[stage];
        if (designs.Count > 1 || design.seatPanelNumber != CityBus)
            return design.seatPanelNumber;
        queue.isProgressive ??= ProgressiveAligableControl(design) && GameController.instance is { CanShowProgressive: true };
        return queue.isProgressive.Value ? CarnivalBus : CityBus;
    }

    /// <summary>Whether it is time for another one. If so, it's counted.</summary>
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

    /// <summary>How often the carnival bus comes.</summary>
    public sealed class ProgressiveLevelSettings
    {
        public int showLevelInterval = 10;
        public int maxShowPerInterval = 2;

        /// <summary>Levels from one to the next.</summary>
        public int minLevelGap = 2;
    }
}
