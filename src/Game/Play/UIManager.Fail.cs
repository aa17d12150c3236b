using CoachHop.Engine;

namespace CoachHop.Game.Play;

/// <summary>What follows when the time is up.</summary>
partial class UIManager
{
    const double FailPanelWait = 1;

    /// <summary>How often the player has lost this level.</summary>
    int newFailCounter;

    void Lose()
    {
        newFailCounter++;
        Events?.LevelFailed(currentLevel, totalSeconds, newFailCounter, Manager.instance!.stageLevel);
        Stored.SetInt("LEVEL_FailCounter", newFailCounter);
        World.Sound.Haptics.Play(HapticPreset.Failure);
        After(FailPanelWait, ManuelMainSceneLoad);
    }
}
