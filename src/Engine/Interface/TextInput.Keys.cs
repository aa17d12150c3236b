using System.Globalization;

namespace CoachHop.Engine;

// Handles the keyboard: typing, deleting, moving the caret, copying and pasting.
public sealed partial class TextInput
{
    /// <summary>Seconds until a key that is held down acts again.</summary>
    const double RepeatAfter = 0.4;

    /// <summary>Seconds between the further repetitions of a key that is held down.</summary>
    const double RepeatEvery = 0.035;

    /// <summary>Seconds for which the blinking caret is visible. It's then hidden for the same time.</summary>
    const double BlinkTime = 0.53;

    double nextRepeat, blinkFrom;

    void ReadKeys()
    {
        var input = World.Input;
        if (input.IsKeyHeld(Key.Control) || input.IsKeyHeld(Key.Command))
        {
            if (input.KeyWentDown(Key.A))
                SelectAll();
            // Copying nothing would empty the clipboard.
            if (HasSelection && (input.KeyWentDown(Key.C) || input.KeyWentDown(Key.X)))
                input.WriteClipboard(Selection);
            if (input.KeyWentDown(Key.X))
                Replace(First, Last, "");
            if (input.KeyWentDown(Key.V))
                Insert(input.ReadClipboard());
            return;
        }
        if (input.TypedText.Length > 0)
            Insert(input.TypedText);
        if (IsTriggered(Key.Backspace))
            Replace(HasSelection ? First : Before(caret), Last, "");
        if (IsTriggered(Key.Delete))
            Replace(First, HasSelection ? Last : After(caret), "");
        if (IsTriggered(Key.Left))
            GoTo(HasSelection && !input.IsKeyHeld(Key.Shift) ? First : Before(caret));
        if (IsTriggered(Key.Right))
            GoTo(HasSelection && !input.IsKeyHeld(Key.Shift) ? Last : After(caret));
        if (input.KeyWentDown(Key.Home))
            GoTo(0);
        if (input.KeyWentDown(Key.End))
            GoTo(Text.Length);
        var isEntered = input.KeyWentDown(Key.Enter);
        if (isEntered || input.KeyWentDown(Key.Escape))
            World.Touch.Focused = null;
        if (isEntered)
            Run(Submitted);
    }

    void GoTo(int index) => Select(World.Input.IsKeyHeld(Key.Shift) ? anchor : index, index);

    bool IsTriggered(Key key)
    {
        var now = World.Clock.RealTime;
        if (World.Input.KeyWentDown(key))
        {
            nextRepeat = now + RepeatAfter;
            return true;
        }
        if (!World.Input.IsKeyHeld(key) || now < nextRepeat)
            return false;
        nextRepeat = now + RepeatEvery;
        return true;
    }

    int After(int index) => index >= Text.Length ? index : index + StringInfo.GetNextTextElementLength(Text, index);

    int Before(int index)
    {
        var before = 0;
        for (var i = 0; i < index; i = After(i))
            before = i;
        return before;
    }

    void Blink() =>
        caretImage.Alpha = IsFocused && (World.Clock.RealTime - blinkFrom) % (2 * BlinkTime) < BlinkTime ? 1 : 0;
}
