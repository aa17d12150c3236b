using System.Numerics;

namespace CoachHop.Engine;

/// <summary>
/// The player's input: one finger, or the mouse, and the keys. Input takes effect when the next frame begins. If the finger has gone down
/// or up in a frame, its next movement, press or release waits for another frame. So code that checks once a frame can't miss a tap, or see
/// it at a wrong position.
/// </summary>
public sealed class Input
{
    enum ReportKind { Move, Press, Release, RightPress, KeyDown, KeyUp, Text, Wheel }

    readonly record struct Report(ReportKind Kind, Vector2 At = default, Key Key = default, string? Text = null);

    readonly Queue<Report> reports = new();
    readonly HashSet<Key> heldKeys = [], pressedKeys = [], releasedKeys = [];

    double usedAt;

    /// <summary>Whether the player has used the pointer or the keys since the last frame.</summary>
    public bool HasInput { get; private set; }

    /// <summary>Seconds without any input before this frame.</summary>
    public double IdleSeconds { get; private set; }

    /// <summary>The pointer's position in canvas units, origin in the middle, y up.</summary>
    public Vector2 Pointer { get; private set; }

    /// <summary>Whether the finger is down, from the frame of the press to the last one before the release.</summary>
    public bool IsPointerHeld { get; private set; }

    public bool PointerWentDown { get; private set; }
    public bool PointerWentUp { get; private set; }

    /// <summary>Whether the mouse's right button was pressed in this frame. Players never need it; tools may use it.</summary>
    public bool RightButtonWentDown { get; private set; }

    /// <summary>Steps by which the mouse wheel was turned in this frame, positive for up.</summary>
    public float Wheel { get; private set; }

    /// <summary>The text that was typed in this frame.</summary>
    public string TypedText { get; private set; } = "";

    /// <summary>Returns the text on the system's clipboard. Without a window, there is none.</summary>
    public Func<string> ReadClipboard { get; set; } = () => "";

    public Action<string> WriteClipboard { get; set; } = _ => { };

    public bool IsKeyHeld(Key key) => heldKeys.Contains(key);
    public bool KeyWentDown(Key key) => pressedKeys.Contains(key);
    public bool KeyWentUp(Key key) => releasedKeys.Contains(key);

    /// <summary>
    /// Tells the game that the pointer has moved. The methods below do the same for other input. Positions are in the window's pixels.
    /// </summary>
    public void MovePointer(float x, float y) => reports.Enqueue(new(ReportKind.Move, new(x, y)));

    public void PressPointer(float x, float y) => reports.Enqueue(new(ReportKind.Press, new(x, y)));
    public void ReleasePointer(float x, float y) => reports.Enqueue(new(ReportKind.Release, new(x, y)));
    public void PressRightButton() => reports.Enqueue(new(ReportKind.RightPress));
    public void PressKey(Key key) => reports.Enqueue(new(ReportKind.KeyDown, Key: key));
    public void ReleaseKey(Key key) => reports.Enqueue(new(ReportKind.KeyUp, Key: key));
    public void TypeText(string text) => reports.Enqueue(new(ReportKind.Text, Text: text));
    public void TurnWheel(float up) => reports.Enqueue(new(ReportKind.Wheel, new(0, up)));

    internal void BeginFrame(View view, double now)
    {
        IdleSeconds = now - usedAt;
        HasInput = reports.Count > 0;
        if (HasInput)
            usedAt = now;
        PointerWentDown = PointerWentUp = RightButtonWentDown = false;
        Wheel = 0;
        TypedText = "";
        pressedKeys.Clear();
        releasedKeys.Clear();
        while (reports.TryPeek(out var report))
        {
            var isFromPointer = report.Kind is ReportKind.Move or ReportKind.Press or ReportKind.Release;
            if (isFromPointer && (PointerWentDown || PointerWentUp))
                break;
            if (ComesAfterKeys(report))
                break;
            reports.Dequeue();
            Take(report, view);
        }
    }

    /// <summary>
    /// Whether an input has to wait for the next frame, because of the keys that came before it in this frame. A text field gets all keys
    /// and letters of a frame together, without their order and each key only once. But in a long frame, a quick player may press Enter and
    /// write on, delete two letters, move the caret and delete, or release Ctrl again after a shortcut.
    /// </summary>
    bool ComesAfterKeys(in Report report)
    {
        var key = report.Key;
        return report.Kind switch
        {
            ReportKind.Press => TypedText != "",
            ReportKind.Text => pressedKeys.Any(IsForEditing),
            ReportKind.KeyDown or ReportKind.KeyUp when key >= Key.Shift =>
                TypedText != "" || pressedKeys.Any(pressed => pressed < Key.Shift),
            ReportKind.KeyDown when IsForEditing(key) => pressedKeys.Any(IsForEditing),
            ReportKind.KeyDown => releasedKeys.Contains(key) && pressedKeys.Contains(key),
            _ => false
        };

        // Whether the key changes the text, moves the caret or leaves the field.
        static bool IsForEditing(Key key) => key is >= Key.Enter and <= Key.End;
    }

    void Take(in Report report, View view)
    {
        switch (report.Kind)
        {
            case ReportKind.Move:
                Pointer = view.ToCanvas(report.At);
                break;
            case ReportKind.Press when !IsPointerHeld:
                Pointer = view.ToCanvas(report.At);
                IsPointerHeld = PointerWentDown = true;
                break;
            case ReportKind.Release when IsPointerHeld:
                Pointer = view.ToCanvas(report.At);
                IsPointerHeld = false;
                PointerWentUp = true;
                break;
            case ReportKind.RightPress:
                RightButtonWentDown = true;
                break;
            case ReportKind.KeyDown when heldKeys.Add(report.Key):
                pressedKeys.Add(report.Key);
                break;
            case ReportKind.KeyUp when heldKeys.Remove(report.Key):
                releasedKeys.Add(report.Key);
                break;
            case ReportKind.Text:
                TypedText += report.Text;
                break;
            case ReportKind.Wheel:
                Wheel += report.At.Y;
                break;
        }
    }
}
