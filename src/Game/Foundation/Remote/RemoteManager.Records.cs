using CoachHop.Engine;
using CoachHop.Game.EventsCompetitive;

namespace CoachHop.Game.Foundation;

public sealed partial class RemoteManager
{
    public ObstacleSettings obstacleSettings = new();
    public LevelSegmentationSettings levelSegmentationSettings = new();

    public CupEventSettingsSO cupEventSettings => Assets.DriversCup;
    public DynamicQuestSettings winStreakSettings => Assets.WinStreak;

    /// <summary>The level that introduces a kind of seat: the player's level from which it counts, and the design made for it.</summary>
    public sealed class ObstacleTypeData
    {
        public int startLevel;
        public int originalID;
    }

    public sealed class ObstacleSettings
    {
        public ObstacleTypeData lockedSeat = new() { startLevel = 100, originalID = 807 };
        public ObstacleTypeData rocketSeat = new() { startLevel = 1251, originalID = 1672 };
        public ObstacleTypeData zipperSeat = new() { startLevel = 1351, originalID = 1748 };
        public ObstacleTypeData seatHatch = new() { startLevel = 1451, originalID = 1876 };
        public ObstacleTypeData coloredTile = new() { startLevel = 1551, originalID = 1989 };
        public ObstacleTypeData vipSeat = new() { startLevel = 1651, originalID = 2150 };
        public ObstacleTypeData iceSeat = new() { startLevel = 1751, originalID = 2299 };
        public ObstacleTypeData tripleSeat = new() { startLevel = 1851, originalID = 2397 };
        public ObstacleTypeData greySeat = new() { startLevel = 7, originalID = 1011 };
    }

    /// <summary>More or less time for players who win less or more often.</summary>
    public sealed class LevelSegmentationSettings
    {
        public bool isActive;
        public int segmentationStartLevel = 20;
        public int segmentationInterval = 20;

        /// <summary>What each group of players gets, in percent of the level's time.</summary>
        public int[] timerPercentageSegment = [-10, -5, 5, 10];
    }

    /// <summary>Boosters for watching an ad.</summary>
    public struct RewardedBoosterSettings
    {
        public bool isActive;
        public int startLevel, tryToPass, dailyCount, levelFrequency, animationLifeTime, animationStartTime, maxBooster, maxGold;

        /// <summary>Slots of the boosters on offer.</summary>
        public List<int>? boosterList;

        /// <summary>The remote settings, with zero for what their text leaves out; without a text the built-in ones.</summary>
        public static RewardedBoosterSettings Get() => Remote.GetRecord("RewardedBoosterSettings", new RewardedBoosterSettings
        {
            startLevel = 100, tryToPass = 3, dailyCount = 5, levelFrequency = 3,
            animationLifeTime = 20, animationStartTime = 20, maxBooster = 1, maxGold = 500, boosterList = [0, 1, 3]
        });
    }

    public struct BadgeSettings
    {
        public bool isActive;
        public int startLevel;

        public static BadgeSettings Get() => Remote.GetRecord("BadgeSettings", new BadgeSettings { startLevel = 35 });
    }

    /// <summary>What the player has already been told about the fourth booster. Setting a flag stores it at once.</summary>
    public struct FourBoosterSettings
    {
        const string Key = "FourBoosterSettings";

        bool brush, alternative;

        public bool brushBooster
        {
            readonly get => brush;
            set
            {
                brush = value;
                Save();
            }
        }

        public bool alternativePresented
        {
            readonly get => alternative;
            set
            {
                alternative = value;
                Save();
            }
        }

        /// <param name="callback">Called only when something is stored.</param>
        public static FourBoosterSettings Get(Action<FourBoosterSettings>? callback = null)
        {
            if (World.Current.Preferences.GetString(Key) == "")
                return default;
            var stored = World.Current.Preferences.GetRecord<Flags>(Key);
            var settings = new FourBoosterSettings { brush = stored.brushBooster, alternative = stored.alternativePresented };
            callback?.Invoke(settings);
            return settings;
        }

        public readonly void Save(Action? callback = null)
        {
            World.Current.Preferences.SetRecord(Key, new Flags { brushBooster = brush, alternativePresented = alternative });
            callback?.Invoke();
        }

        sealed class Flags
        {
            public bool brushBooster, alternativePresented;
        }
    }
}
