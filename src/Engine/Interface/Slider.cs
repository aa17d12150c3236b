using System.Numerics;

namespace CoachHop.Engine;

/// <summary>Lets the player set a number by dragging along its box.</summary>
public sealed class Slider : Touchable
{
    public float Min { get; set; }
    public float Max { get; set; } = 1;

    /// <summary>The distance from one possible value to the next; 0 allows any value.</summary>
    public float Step { get; set; }

    /// <summary>The handle, which moves along the slider with the value.</summary>
    public Box? Knob { get; set; }

    /// <summary>The bar that fills the slider from its start to the current value.</summary>
    public Box? Bar { get; set; }

    public float Value
    {
        get;
        set
        {
            if (Step > 0)
                value = Min + MathF.Round((value - Min) / Step) * Step;
            field = Math.Clamp(value, Min, Max);
            Place();
        }
    }

    /// <summary>Called when the player changes the value, but not when code does.</summary>
    public Action<float>? Changed { get; set; }

    float Part => Max > Min ? (Value - Min) / (Max - Min) : 0;

    protected override void OnCreate() => Place();

    protected internal override void OnPress(Vector2 at) => Follow(at);
    protected internal override void OnMove(Vector2 at) => Follow(at);
    protected internal override bool WantsDrag(Vector2 moved) => Math.Abs(moved.X) >= Math.Abs(moved.Y);

    protected internal override bool OnWheel(float up)
    {
        var step = Step > 0 ? Step : (Max - Min) / 20;
        Change(Value + up * step);
        return true;
    }

    void Follow(Vector2 at)
    {
        if (Owner.Box is not { Size.X: > 0 } box)
            return;
        var distance = Owner.ToLocal(new(at, 0)).X - box.Corner.X;
        Change(Min + (Max - Min) * distance / box.Size.X);
    }

    void Change(float value)
    {
        var before = Value;
        Value = value;
        if (Value != before)
            Run(Changed, Value);
    }

    void Place()
    {
        if (Knob != null)
        {
            Knob.AnchorMin = Knob.AnchorMin with { X = Part };
            Knob.AnchorMax = Knob.AnchorMax with { X = Part };
        }
        if (Bar != null)
            Bar.AnchorMax = Bar.AnchorMax with { X = Part };
    }
}
