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
    /// <summary>
    /// Called once after the last step, even if the lesson has continued with the steps of a <see cref="ConditionalTutorial"/>.
    /// </summary>
    public Action? OnTutorialComplete { get; set; }

    public List<TutorialStepData> TutorialStepDatas { get; } = [];

    public Tutorial AddStep(TutorialStepData step)
    {
        TutorialStepDatas.Add(step);
        return this;
    }
}

/// <summary>One step of a lesson. Each member can be left out. Without a condition, a tap on the dark background ends the step.</summary>
public sealed class TutorialStepData
{
    /// <summary>Elements that are lifted above the dark background, where they go on working.</summary>
    public SceneObject[] TutorialObjects = [];

    /// <summary>Checked in every frame: the step ends when the result is true.</summary>
    public Func<bool>? NextStepCondition;

    public ConditionalTutorial? ConditionalTutorial;

    /// <summary>Seconds before the step shows.</summary>
    public double Delay;

    /// <summary>Called when the step has ended and its elements are back in their places.</summary>
    public Action? OnStepComplete;

    /// <summary>The object at which the tip of the arrow points.</summary>
    public SceneObject? ArrowTarget;
    public Vector2 ArrowOffset;

    /// <summary>Degrees by which the arrow is turned. At 0 it points up.</summary>
    public float ArrowRotation;

    /// <summary>Whether the arrow keeps moving towards its target and back.</summary>
    public bool IsArrowAnim;

    /// <summary>The object at which the finger of the hand points.</summary>
    public SceneObject? HandTarget;
    public Vector2 HandOffset;
    public float HandRotation;

    /// <summary>The object that the text is about. The speech bubble is placed beside it, at <see cref="PanelOffset"/>.</summary>
    public SceneObject? PanelTarget;
    public Vector2 PanelOffset;
    public string PanelText = "";
    public float PanelWidth = 600;
}

/// <summary>
/// Changes how a lesson continues: as soon as the condition is true, the steps of the given tutorial replace the remaining ones.
/// </summary>
public sealed record ConditionalTutorial(Func<bool> Condition, Tutorial Tutorial);
