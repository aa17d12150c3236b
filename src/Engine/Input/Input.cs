using System.Numerics;

namespace CoachHop.Engine;

/// <summary>
/// One finger and the keys. What the window reports is kept until the next frame begins. A press or a release ends what the pointer does in
/// a frame, so nobody who asks once a frame can miss a tap or see it in another place than it was.
/// </summary>
public sealed class Input
{
    enum What { Move, Press, Release, RightPress, KeyDown, KeyUp, Text, Wheel }

    readonly record struct Report(What What, Vector2 At = default, Key Key = default, string? Text = null);

    readonly Queue<Report> reports = new();
    readonly HashSet<Key> held = [], wentDown = [], wentUp = [];

    double usedAt;

    /// <summary>Somebody has moved the pointer, pressed, scrolled or typed since the last frame.</summary>
    public bool IsUsed { get; private set; }

    /// <summary>Seconds for which nobody had done any of that until this frame.</summary>
    public double Rest { get; private set; }

    /// <summary>The pointer's place in canvas units, origin in the middle, y up.</summary>
    public Vector2 Pointer { get; private set; }

    /// <summary>True from the press to the frame before the release.</summary>
    public bool IsHeld { get; private set; }

    public bool WentDown { get; private set; }
    public bool WentUp { get; private set; }

    /// <summary>A mouse's right button was pressed. Players never need it; tools may use it.</summary>
    public bool RightWentDown { get; private set; }

    /// <summary>Turns of the wheel in this frame, up positive.</summary>
    public float Wheel { get; private set; }

    /// <summary>What was typed in this frame.</summary>
    public string Typed { get; private set; } = "";

    /// <summary>The system's clipboard; the window puts its own here.</summary>
    public Func<string> ReadClipboard { get; set; } = () => "";

    public Action<string> WriteClipboard { get; set; } = _ => { };

    public bool IsKeyHeld(Key key) => held.Contains(key);
    public bool KeyWentDown(Key key) => wentDown.Contains(key);
    public bool KeyWentUp(Key key) => wentUp.Contains(key);

    /// <summary>Reports from the window, in its pixels.</summary>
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

    /// <summary>In a long frame a quick hand has typed, and gone elsewhere or on. The field gets all of it, in its order.</summary>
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
