using CoachHop.Engine;

namespace CoachHop.Art;

// Handles the keys that press a page's buttons, and Tab, which goes round its text fields.
partial class Page
{
    protected override void OnFrame()
    {
        if (World.Touch.Focused != null)
            return;
        if (World.Input.KeyWentDown(Key.Escape))
            (CloseButton ?? FindOnlyButton())?.TapFromKey();
        else if (World.Input.KeyWentDown(Key.Enter) || World.Input.KeyWentDown(Key.Space))
            FindMainButton()?.TapFromKey();
    }

    // Tab comes last, after the text field has taken what was typed before it in the same frame.
    protected override void OnLateFrame()
    {
        if (World.Input.KeyWentDown(Key.Tab))
            FocusNextField(isBackwards: World.Input.IsKeyHeld(Key.Shift));
    }

    void FocusNextField(bool isBackwards)
    {
        var fields = Body.GetAllBelow<TextInput>().Where(field => field.IsActiveInTree).ToList();
        var current = fields.FindIndex(field => field.IsFocused);
        if (current < 0 || fields.Count == 1)
            return;
        var step = isBackwards ? fields.Count - 1 : 1;
        var next = fields[(current + step) % fields.Count];
        next.Focus();
        next.SelectAll();
    }

    /// <summary>
    /// The only button of the page, which the escape key presses if there is no <see cref="CloseButton"/>. A film doesn't count as a
    /// button, but a disabled button does. Null if the page has several buttons or is a question.
    /// </summary>
    Button? FindOnlyButton()
    {
        if (IsQuestion)
            return null;
        var buttons = Body.GetAllBelow<Button>().Where(button => button.IsActiveInTree && button.Get<FilmBar>() == null);
        return buttons.Take(2).ToList() is [var only] ? only : null;
    }

    /// <summary>
    /// The largest green button, which Enter and Space press. Null if several green buttons share the largest size, because the player has
    /// to choose between them.
    /// </summary>
    Button? FindMainButton()
    {
        var greenLooks = Body.GetAllBelow<ButtonLook>().Where(look => look.Tone == Tone.Green && look.Owner.IsActiveInTree);
        var largest = greenLooks.GroupBy(Area).MaxBy(looks => looks.Key)?.ToList();
        return largest is [var only] ? only.Get<Button>() : null;

        static float Area(ButtonLook look) => look.Owner.Box!.Size.X * look.Owner.Box.Size.Y;
    }
}
