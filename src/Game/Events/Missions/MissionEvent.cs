using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Events;

/// <summary>Describes an event with missions to the page that all such events share.</summary>
/// <param name="Points">The icons of the mission points, one for each stage. If there are more stages than icons, the icons repeat.</param>
sealed record MissionEvent(string Title, Tone Frame, Tone Banner, params IReadOnlyList<Icon> Points)
{
    /// <summary>The event's icon in the menu. If null, the icon of its points is used.</summary>
    public Icon? Sign { get; init; }

    public Icon PointOf(int stage) => Points[stage % Points.Count];

    public required Func<bool> IsOn { get; init; }
    public required Func<TimeSpan> Left { get; init; }

    /// <summary>Returns the missions with the player's current progress.</summary>
    public required Func<StagedMissions> Missions { get; init; }

    /// <summary>Claims a mission. Returns the prizes of the chest that this has opened, or null if it has opened none.</summary>
    public required Func<MissionTask, AnimationElement?> Claim { get; init; }

    /// <summary>The sentence about chests on the page that explains the missions.</summary>
    public required string AfterChest { get; init; }

    /// <summary>
    /// Builds a scene at the head of the page, and returns a function that adds a stage to the scene. The second argument of that function
    /// says whether the page lists the missions of this stage.
    /// </summary>
    public required Func<Page, Func<MissionStage, bool, SceneObject>> Scene { get; init; }

    /// <summary>Called when a stage has just been unlocked, with the object that shows the stage in the scene.</summary>
    public Action<SceneObject>? Welcome { get; init; }
}
