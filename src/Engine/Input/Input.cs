using System.Numerics;

namespace CoachHop.Engine;

/// <summary>
/// The player's input: one finger, or the mouse, and the keys. Input takes effect when the next frame begins. If the finger has gone down
/// or up in a frame, its next movement, press or release waits for another frame. So code that checks once a frame can't miss a tap, or see
/// it at a wrong position.
/// </summary>
public sealed class Input
{
    enum What { Move, Press, Release, RightPress, KeyDown, KeyUp, Text, Wheel }

    readonly record struct Report(What What, Vector2 At = default, Key Key = default, string? Text = null);

    readonly Queue<Report> reports = new();
    readonly HashSet<Key> held = [], wentDown = [], wentUp = [];

    double usedAt;

    /// <summary>Whether the player has used the pointer or the keys since the last frame.</summary>
    public bool IsUsed { get; private set; }

    /// <summary>Seconds without any input before this frame.</summary>
    public double Rest { get; private set; }

    /// <summary>The pointer's position in canvas units, origin in the middle, y up.</summary>
    public Vector2 Pointer { get; private set; }

    /// <summary>Whether the finger is down, from the frame of the press to the last one before the release.</summary>
    public bool IsHeld { get; private set; }

    public bool WentDown { get; private set; }
    public bool WentUp { get; private set; }

    /// <summary>Whether the mouse's right button was pressed in this frame. Players never need it; tools may use it.</summary>
    public bool RightWentDown { get; private set; }

    /// <summary>Steps by which the mouse wheel was turned in this frame, positive for up.</summary>
    public float Wheel { get; private set; }

    /// <summary>The text that was typed in this frame.</summary>
    public string Typed { get; private set; } = "";

    /// <summary>Returns the text on the system's clipboard. Without a window, there is none.</summary>
    public Func<string> ReadClipboard { get; set; } = () => "";

    public Action<string> WriteClipboard { get; set; } = _ => { };

    public bool IsKeyHeld(Key key) => held.Contains(key);
    public bool KeyWentDown(Key key) => wentDown.Contains(key);
    public bool KeyWentUp(Key key) => wentUp.Contains(key);

    /// <summary>
    /// Tells the game that the pointer has moved. The methods below do the same for other input. Positions are in the window's pixels.
    /// </summary>
    public void PointerMoved(float x, float y) => reports.Enqueue(new(What.Move, new(x, y)));

    public void PointerDown(float x, float y) => reports.Enqueue(new(What.Press, new(x, y)));
    public void PointerUp(float x, float y) => reports.Enqueue(new(What.Release, new(x, y)));
    public void RightDown() => reports.Enqueue(new(What.RightPress));
    public void KeyDown(Key key) => reports.Enqueue(new(What.KeyDown, Key: key));
    public void KeyUp(Key key) => reports.Enqueue(new(What.KeyUp, Key: key));
    public void TextTyped(string text) => reports.Enqueue(new(What.Text, Text: text));
    public void WheelTurned(float up) => reports.Enqueue(new(What.Wheel, new(0, up)));

    internal void BeginFrame(View view, double now)
    {
        (Rest, IsUsed) = (now - usedAt, reports.Count > 0);
        if (IsUsed)
            usedAt = now;
        WentDown = WentUp = RightWentDown = false;
        Wheel = 0;
        Typed = "";
        wentDown.Clear();
        wentUp.Clear();
        while (reports.TryPeek(out var report))
        {
            if ((WentDown || WentUp) && report.What is What.Move or What.Press or What.Release || ComesAfterKeys(report))
                break;
            reports.Dequeue();
            Take(report, view);
        }
    }

    /// <summary>
    /// Whether an input has to wait for the next frame: a press after typed text, or text after a key such as Enter. If a quick player does
    /// both in one long frame, a text field would otherwise get them in the wrong order.
    /// </summary>
    bool ComesAfterKeys(in Report report) =>
        report.What == What.Press && Typed != "" || report.What == What.Text && wentDown.Any(key => key is >= Key.Enter and <= Key.End);

    void Take(in Report report, View view)
    {
        switch (report.What)
        {
            case What.Move:
                Pointer = view.ToCanvas(report.At);
                break;
            case What.Press when !IsHeld:
                Pointer = view.ToCanvas(report.At);
                IsHeld = WentDown = true;
                break;
            case What.Release when IsHeld:
                Pointer = view.ToCanvas(report.At);
                IsHeld = false;
                WentUp = true;
                break;
            case What.RightPress:
                RightWentDown = true;
                break;
            case What.KeyDown when held.Add(report.Key):
                wentDown.Add(report.Key);
                break;
            case What.KeyUp when held.Remove(report.Key):
                wentUp.Add(report.Key);
                break;
            case What.Text:
                Typed += report.Text;
                break;
            case What.Wheel:
                Wheel += report.At.Y;
                break;
        }
    }
}
