using System.Numerics;
using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>A lesson on the screen, step by step. <see cref="TutorialPanel"/> plays it.</summary>
/// <example>
/// <code>
/// TutorialPanel.instance.ShowUITutorial(new Tutorial().AddStep(new()
/// {
///     TutorialObjects = [button], HandTarget = button, PanelTarget = button, PanelOffset = new(0, 300),
///     PanelText = "Stops the clock", NextStepCondition = () => isUsed
/// }));
/// </code>
/// </example>
public sealed class Tutorial
{
    /// <summary>Called once, after the last step, also when that belonged to a branch.</summary>
    public Action? OnTutorialComplete { get; set; }

    public List<TutorialStepData> TutorialStepDatas { get; } = [];

    public Tutorial AddStep(TutorialStepData step)
    {
        TutorialStepDatas.Add(step);
        return this;
    }
}

/// <summary>One step. Every member can be left out; without a condition, a tap on the dark background ends it.</summary>
public sealed class TutorialStepData
{
    /// <summary>Elements that are lifted above the dark background, where they go on working.</summary>
    public SceneObject[] TutorialObjects = [];

    /// <summary>Asked every frame; true ends the step.</summary>
    public Func<bool>? NextStepCondition;

    public ConditionalTutorial? ConditionalTutorial;

    /// <summary>Seconds before the step shows.</summary>
    public double Delay;

    /// <summary>Called when the step has ended and its elements are back in their places.</summary>
    public Action? OnStepComplete;

    /// <summary>Where the tip of the arrow points, how far beside it, and how the arrow is turned; it points up by itself.</summary>
    public SceneObject? ArrowTarget;
    public Vector2 ArrowOffset;
    public float ArrowRotation;

    /// <summary>The arrow nods towards its target.</summary>
    public bool IsArrowAnim;

    /// <summary>Where the finger of the hand points.</summary>
    public SceneObject? HandTarget;
    public Vector2 HandOffset;
    public float HandRotation;

    /// <summary>What the text speaks of. Its bubble stands beside it by the offset.</summary>
    public SceneObject? PanelTarget;
    public Vector2 PanelOffset;
    public string PanelText = "";
    public float PanelWidth = 600;
}

/// <summary>Another way to go on: as soon as its condition holds, its own steps take the place of those that are left.</summary>
public sealed record ConditionalTutorial(Func<bool> Condition, Tutorial Tutorial);
