using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Events;

/// <summary>Describes an event with missions to the page that all such events share.</summary>
/// <param name="PointIcons">
/// The icons of the mission points, one for each stage. If there are more stages than icons, the icons repeat.
/// </param>
sealed record MissionEvent(string Title, Tone FrameTone, Tone BannerTone, params IReadOnlyList<Icon> PointIcons)
{
    /// <summary>The event's icon in the menu. If null, the icon of its points is used.</summary>
    public Icon? SignIcon { get; init; }

    public Icon PointIconOf(int stage) => PointIcons[stage % PointIcons.Count];

    public required Func<bool> IsOn { get; init; }
    public required Func<TimeSpan> TimeLeft { get; init; }

    /// <summary>Returns the missions with the player's current progress.</summary>
    public required Func<StagedMissions> Missions { get; init; }

    /// <summary>Claims a mission. Returns the prizes of the chest that this has opened, or null if it has opened none.</summary>
    public required Func<MissionTask, AnimationElement?> Claim { get; init; }

    /// <summary>The sentence about chests on the page that explains the missions.</summary>
    public required string ChestRule { get; init; }

    /// <summary>
    /// Builds a scene at the head of the page, and returns a function that adds a stage to the scene. The second argument of that function
    /// says whether the page lists the missions of this stage.
    /// </summary>
    public required Func<Page, Func<MissionStage, bool, SceneObject>> BuildScene { get; init; }

    /// <summary>Called when a stage has just been unlocked, with the object that shows the stage in the scene.</summary>
    public Action<SceneObject>? StageUnlocked { get; init; }
}
