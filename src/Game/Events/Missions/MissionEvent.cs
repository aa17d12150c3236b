using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Events;

/// <summary>What a mission event brings to the page that all of them share.</summary>
/// <param name="Points">What the points of each stage look like, in turn.</param>
sealed record MissionEvent(string Title, Tone Frame, Tone Banner, params IReadOnlyList<Icon> Points)
{
    /// <summary>What it is known by in the menu, if not by its points.</summary>
    public Icon? Sign { get; init; }

    public Icon PointOf(int stage) => Points[stage % Points.Count];

    public required Func<bool> IsOn { get; init; }
    public required Func<TimeSpan> Left { get; init; }

    /// <summary>They are asked for anew after each claim.</summary>
    public required Func<StagedMissions> Missions { get; init; }

    /// <summary>Claims a mission, and returns what the chest has given that opened for it.</summary>
    public required Func<MissionTask, AnimationElement?> Claim { get; init; }

    /// <summary>What an opened chest leads to, for the page that explains the missions.</summary>
    public required string AfterChest { get; init; }

    /// <summary>
    /// Builds a scene at the head of the page in which the stages stand, and returns what adds one to it: the stage, and whether its missions
    /// are shown.
    /// </summary>
    public required Func<Page, Func<MissionStage, bool, SceneObject>> Scene { get; init; }

    /// <summary>Shows in the scene that a stage has just opened.</summary>
    public Action<SceneObject>? Welcome { get; init; }
}
