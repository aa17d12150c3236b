using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

/// <summary>A button in the menu that leads to an event or an offer: a picture on a plate, with the most important news about it.</summary>
public sealed partial class MenuSign : Component
{
    public const float Width = 168, Height = 206;

    /// <summary>Scale of signs that matter less than those of events, such as most offers.</summary>
    public const float SmallScale = 0.78f;

    const float PlateSize = 132, TextSize = 42, TimeTextSize = 38;

    DateTime? end;
    bool hasText;

    /// <summary>Scale of the sign. An event's sign has 1.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>Height that the sign needs in its column, which is less without a text below the picture.</summary>
    public float NeededHeight => (hasText ? Height : Height - 40) * Scale;

    /// <summary>The name of the feature, which appears while the pointer rests on the sign.</summary>
    public string Title { get; private set; } = "";

    /// <summary>The part of the sign that carries its badges.</summary>
    public SceneObject IconElement { get; set; } = null!;

    public static MenuSign Build(SceneObject parent, string id, Icon icon, Tone tone, Action open)
    {
        var it = Ui.Element(parent, id, Width, Height);
        it.Add<Button>(button =>
        {
            button.Tapped = open;
            button.TapRunner = MainAnimation.RunTapAction;
        });
        var plate = Ui.Element(it, "Plate", PlateSize, PlateSize - 8).At(0, 12);
        var face = Ui.Element(plate, "Face", PlateSize, PlateSize);
        // A white icon is smaller, because its edges couldn't be seen on the rim of the plate.
        var (size, up) = Icons.IsWhite(icon) ? (88, 6) : (116, 20);
        var picture = Ui.Icon(face, icon, size).At(0, up);
        plate.Add<ButtonLook>(look =>
        {
            look.Tone = tone;
            look.Face = face.Box!;
            look.Icon = picture;
        });
        return it.Add<MenuSign>(sign => sign.IconElement = plate);
    }

    public MenuSign WithTitle(string title)
    {
        Title = title;
        return this;
    }

    /// <summary>Shows the time left, or another text. At the end of the time the sign disappears, and the menu is rebuilt.</summary>
    public MenuSign WithTimeLeft(TimeSpan left, string? text = null)
    {
        var until = World.Clock.UtcNow + left;
        // If the time was already up, the sign disappears without rebuilding the menu. Otherwise the menu would be rebuilt forever.
        if (left <= TimeSpan.Zero)
            After(0, Owner.Destroy);
        else
            end = until;
        if (text != null)
            return WithText(() => text);
        // On a smaller sign, the countdown gets larger letters, so that it can still be read.
        return WithText(() => FormatTimeLeft(until - World.Clock.UtcNow), Width / Scale, Math.Min(TextSize, TimeTextSize / Scale));
    }

    /// <summary>Shows a short text below the picture.</summary>
    public MenuSign WithText(Func<string> text) => WithText(text, Width, TextSize);

    MenuSign WithText(Func<string> text, float width, float textSize)
    {
        AddTextRow();
        Owner.Box!.Size = new(width, Height);
        var pill = Ui.Element(Owner, "Pill", width, 56).At(0, -66);
        pill.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Pill(w, h));
        Ui.Label(pill, " ", style: TextStyles.On(Tone.Navy, textSize)).In(width - 24, 50).At(0, 1).BindText(text);
        return this;
    }

    /// <summary>Adds a bar below the picture that shows how many steps of something are done.</summary>
    public MenuGauge AddGauge(int done, int steps, Tone? tone = null)
    {
        AddTextRow();
        var gauge = MenuGauge.Build(Owner, Width, done, steps, tone);
        gauge.Owner.At(0, -66);
        return gauge;
    }

    void AddTextRow()
    {
        hasText = true;
        MenuSigns.instance!.Rearrange();
    }

    /// <summary>Turns the icon over every few seconds, which shows that the feature is active.</summary>
    public void KeepTurning() => StartRoutine(TurnNowAndThen(IconElement.Get<ButtonLook>()!.Icon!.Owner));

    /// <summary>Makes the whole sign grow and shrink gently, which shows that the feature is ready to be used.</summary>
    public void Pulse()
    {
        // Only the parts of the sign are scaled, because the scale of the sign itself is set when the signs are arranged.
        foreach (var part in Owner.Children)
            part.ScaleTo(1.1f, 1).Ease(Ease.InOutSine).Loop(-1, andBack: true).RealTime();
    }

    /// <summary>
    /// Keeps the number on a badge up to date. The number is counted only four times a second and not in every frame, because some features
    /// have to search much of their data for it.
    /// </summary>
    static IEnumerator<Wait> KeepUpToDate(Label number, Func<int> waiting, Func<int, string> write)
    {
        var before = int.MaxValue;
        while (true)
        {
            var count = waiting();
            var badge = number.Owner.Parent!;
            number.Text = write(count);
            badge.IsActive = count > 0;
            if (count > before)
                badge.PunchScale(0.35f, 0.4, 1).RealTime();
            before = count;
            yield return Wait.RealSeconds(0.25);
            // Behind a page, nobody sees the badge.
            yield return Wait.Until(static () => !Ui.IsAnyPageOpen);
        }
    }

    static IEnumerator<Wait> TurnNowAndThen(SceneObject icon)
    {
        while (true)
        {
            yield return Wait.RealSeconds(5);
            icon.LocalAngles = default;
            icon.TurnTo(new(0, 0, -180), 0.7).Ease(Ease.InOutCubic).RealTime();
        }
    }

    /// <summary>Shows on a badge how many things wait for the player in the feature, if there are any.</summary>
    public MenuSign WithCount(Func<int> waiting)
    {
        StartRoutine(KeepUpToDate(Ui.Badge(IconElement, " "), waiting, count => $"{count}"));
        return this;
    }

    /// <summary>Shows a number in the upper left corner that says how much the player has achieved, unless it's 0.</summary>
    public MenuSign WithAchievement(int count)
    {
        if (count > 0)
            Ui.Badge(IconElement, $"{count}", Tone.Green).Owner.Parent!.At(12, -8, 0, 1);
        return this;
    }

    /// <summary>Shows an exclamation mark as long as there is something new behind the sign.</summary>
    public MenuSign WithNewMark(Func<bool> isNew)
    {
        StartRoutine(KeepUpToDate(Ui.Badge(IconElement, " "), () => isNew() ? 1 : 0, _ => "!"));
        return this;
    }

    /// <summary>Shows the player's place in a race or contest, unless that is 0.</summary>
    public MenuSign WithRank(Func<int> place)
    {
        var badge = Ui.Badge(IconElement, " ", Tone.Orange).In(80, 50);
        // This badge is wider than the others, and would otherwise reach beyond the edge of the window.
        badge.Owner.Parent!.At(-24, -8, 1, 1).Box!.Size = new(90, 60);
        StartRoutine(KeepUpToDate(badge, place, Rivals.OrdinalOf));
        return this;
    }

    /// <summary>Shows the factor by which the earnings of the next win are multiplied.</summary>
    public MenuSign WithFactor(int factor)
    {
        var badge = Ui.Badge(IconElement, $"x{factor}", Tone.Green).In(76, 46);
        badge.Owner.Parent!.At(-18, 22, 1, 1).Box!.Size = new(86, 56);
        return this;
    }

    /// <summary>Adds a lesson that explains the sign. The lesson waits for a visit to the menu in which no other lesson opens.</summary>
    /// <param name="key">The stored key that marks the lesson as read. A player who closes the game during the lesson sees it
    /// again.</param>
    /// <param name="order">
    /// When the lesson opens among the popups. A lesson that continues another one must open earlier than usual, because it mustn't
    /// wait for a later visit.
    /// </param>
    public MenuSign Introduce(string key, string text, PopupOrder order = PopupOrder.Lesson)
    {
        if (World.Preferences.GetFlag(key))
            return this;
        // A player who has tapped the sign needs no lesson about it. The signs of tabs are an exception: a tab can lead to several things.
        if (Owner.GetAbove<MenuSigns>() != null)
            Owner.Get<Button>()!.Tapped += () => World.Preferences.SetFlag(key, true);
        MainAnimation.instance!.AddFunction(() =>
        {
            if (!World.Preferences.GetFlag(key))
                Explain(key, text);
        }, order);
        return this;
    }

    /// <summary>
    /// Explains the sign once in each run of the game. The caller asks for this in every menu until the player has tapped the sign.
    /// </summary>
    public void Remind(string text) => MainAnimation.instance!.AddFunction(() =>
    {
        if (ThisRun.TryMarkFirstTime($"{Owner.Name} explained"))
            Explain(null, text);
    }, PopupOrder.Reminder);

    protected override void OnFrame()
    {
        if (end == null || World.Clock.UtcNow < end)
            return;
        Owner.Destroy();
        MainAnimation.instance!.RebuildLater();
    }

    /// <summary>Writes the time left. In the last hour it's written like 09:30, which is faster to read than two units.</summary>
    static string FormatTimeLeft(TimeSpan left) => left.TotalHours < 1 ? $"{left.Minutes:D2}:{left.Seconds:D2}" : TimeLeftText.Format(left);

    void Explain(string? key, string text)
    {
        if (!IsActiveInTree)
            return;
        var isTapped = false;
        Owner.Get<Button>()!.Tapped += () =>
        {
            isTapped = true;
            Note();
        };
        // The hand comes from the middle of the window, and the text must stay inside the window.
        var side = Math.Sign(Owner.Position.X);
        var edge = World.View.Size.Y / 2 - 330;
        var (isHigh, isLow) = (Owner.Position.Y > edge, Owner.Position.Y < -edge);
        var textY = 210;
        var handOffset = new System.Numerics.Vector2(-30 * side, -30);
        var handAngle = side > 0 ? -70 : 0;
        if (isLow)
        {
            textY = 400;
            handOffset = new(0, 50);
            handAngle = 170;
        }
        if (isHigh)
            textY = -310;
        TutorialPanel.instance.ShowUITutorial(new Tutorial { OnTutorialComplete = Note }.AddStep(new()
        {
            TutorialObjects = [Owner], PanelTarget = Owner, PanelText = text, PanelOffset = new(0, textY),
            HandTarget = Owner, HandOffset = handOffset, HandRotation = handAngle,
            // A tap on the sign ends the lesson and opens the feature. A tap on the dark background only ends the lesson.
            ConditionalTutorial = new(() => isTapped, new())
        }));

        void Note()
        {
            if (key != null)
                World.Preferences.SetFlag(key, true);
        }
    }
}
