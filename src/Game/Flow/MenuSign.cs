using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

/// <summary>The way to an event or an offer: a picture that breaks out of its plate, with what matters about it right now.</summary>
public sealed partial class MenuSign : Component
{
    public const float Width = 168, Height = 206;

    /// <summary>The size of offers and gauges, which matter less than events.</summary>
    public const float Small = 0.78f;

    const float Plate = 132, Letter = 42, TimeLetter = 38;

    DateTime? end;
    bool hasText;

    /// <summary>How large it is beside an event's.</summary>
    public float Size { get; set; } = 1;

    /// <summary>The height that it needs: less without a text below its picture.</summary>
    public float Room => (hasText ? Height : Height - 40) * Size;

    /// <summary>What it leads to, as the player reads it while the pointer rests on it.</summary>
    public string Title { get; private set; } = "";

    /// <summary>What carries the number of things that wait.</summary>
    public SceneObject Picture { get; set; } = null!;

    public static MenuSign Build(SceneObject parent, string id, Icon icon, Tone tone, Action open)
    {
        var it = Ui.Element(parent, id, Width, Height);
        it.Add<Button>(button => (button.Tapped, button.Follow) = (open, MainAnimation.FollowTap));
        var plate = Ui.Element(it, "Plate", Plate, Plate - 8).At(0, 12);
        var face = Ui.Element(plate, "Face", Plate, Plate);
        // A white sign would vanish on the rim.
        var (size, up) = Icons.IsWhite(icon) ? (88, 6) : (116, 20);
        var picture = Ui.Icon(face, icon, size).At(0, up);
        plate.Add<ButtonLook>(look => (look.Tone, look.Face, look.Icon) = (tone, face.Box!, picture));
        return it.Add<MenuSign>(sign => sign.Picture = plate);
    }

    /// <summary>Says what it leads to, to whoever rests on it with the pointer.</summary>
    public MenuSign Named(string title)
    {
        Title = title;
        return this;
    }

    /// <summary>Counts down, or says something else meanwhile. At zero it goes, and the menu opens anew.</summary>
    public MenuSign Until(TimeSpan left, string? text = null)
    {
        var until = World.Clock.UtcNow + left;
        // What was over before it began must not open the menu again and again.
        if (left <= TimeSpan.Zero)
            After(0, Owner.Destroy);
        else
            end = until;
        if (text != null)
            return Says(() => text);
        // As wide as below the larger signs, it can be read as well as there.
        return Says(() => Write(until - World.Clock.UtcNow), Width / Size, Math.Min(Letter, TimeLetter / Size));
    }

    /// <summary>Shows a short text below the picture.</summary>
    public MenuSign Says(Func<string> text) => Says(text, Width, Letter);

    MenuSign Says(Func<string> text, float width, float letter)
    {
        GetHigher();
        Owner.Box!.Size = new(width, Height);
        var pill = Ui.Element(Owner, "Pill", width, 56).At(0, -66);
        pill.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Pill(w, h));
        Ui.Label(pill, " ", style: Letters.On(Tone.Navy, letter)).In(width - 24, 50).At(0, 1).Follow(text);
        return this;
    }

    /// <summary>Shows how many steps of something are done.</summary>
    public MenuGauge Gauge(int done, int steps, Tone? tone = null)
    {
        GetHigher();
        var gauge = MenuGauge.Build(Owner, Width, done, steps, tone);
        gauge.Owner.At(0, -66);
        return gauge;
    }

    void GetHigher()
    {
        hasText = true;
        MenuSigns.instance!.Renew();
    }

    /// <summary>Turns its picture over now and then: it's at work.</summary>
    public void TurnOver() => Start(TurnNowAndThen(Picture.Get<ButtonLook>()!.Icon!.Owner));

    /// <summary>All of it breathes: it's ready to be used.</summary>
    public void Pulse()
    {
        // Its own size belongs to its column.
        foreach (var part in Owner.Children)
            part.ScaleTo(1.1f, 1).Ease(Ease.InOutSine).Loop(-1, andBack: true).RealTime();
    }

    /// <summary>To know what waits, many features look through all they have: that isn't for every frame.</summary>
    static IEnumerator<Wait> Count(Label number, Func<int> waiting, Func<int, string> write)
    {
        for (var before = int.MaxValue; ;)
        {
            var (count, badge) = (waiting(), number.Owner.Parent!);
            number.Text = write(count);
            badge.On = count > 0;
            if (count > before)
                badge.PunchScale(0.35f, 0.4, 1).RealTime();
            before = count;
            yield return Wait.RealSeconds(0.25);
            // Nobody sees it behind a page.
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

    /// <summary>Shows how many things wait behind it, if there are any.</summary>
    public MenuSign Counts(Func<int> waiting)
    {
        Start(Count(Ui.Badge(Picture, " "), waiting, count => $"{count}"));
        return this;
    }

    /// <summary>Shows in its other corner how much the player has achieved, if there is anything.</summary>
    public MenuSign Boasts(int count)
    {
        if (count > 0)
            Ui.Badge(Picture, $"{count}", Tone.Green).Owner.Parent!.At(12, -8, 0, 1);
        return this;
    }

    /// <summary>Wears an exclamation mark as long as there is something new behind it.</summary>
    public MenuSign Marks(Func<bool> isNew)
    {
        Start(Count(Ui.Badge(Picture, " "), () => isNew() ? 1 : 0, _ => "!"));
        return this;
    }

    /// <summary>Shows the player's place in a race.</summary>
    public MenuSign Ranks(Func<int> place)
    {
        var badge = Ui.Badge(Picture, " ", Tone.Orange).In(80, 50);
        // It is wider than others, and would reach over the edge of the window.
        badge.Owner.Parent!.At(-24, -8, 1, 1).Box!.Size = new(90, 60);
        Start(Count(badge, place, Rivals.NameOf));
        return this;
    }

    /// <summary>Shows by how much the next win is multiplied.</summary>
    public MenuSign Multiplies(int factor)
    {
        var badge = Ui.Badge(Picture, $"x{factor}", Tone.Green).In(76, 46);
        badge.Owner.Parent!.At(-18, 22, 1, 1).Box!.Size = new(86, 56);
        return this;
    }

    /// <summary>Lifts it above the dark at the first visit that has time for it, and says what it is for.</summary>
    /// <param name="key">Where is stored that this has been read. Whoever leaves the game meanwhile sees it again.</param>
    /// <param name="turn">Other than usual for a lesson that continues the one before.</param>
    public MenuSign Introduce(string key, string text, MenuTurn turn = MenuTurn.Lesson)
    {
        if (World.Preferences.GetFlag(key))
            return this;
        // Whoever has looked behind it needs nobody to point at it. Behind a tab there can be more than one thing.
        if (Owner.GetAbove<MenuSigns>() != null)
            Owner.Get<Button>()!.Tapped += () => World.Preferences.SetFlag(key, true);
        MainAnimation.instance!.AddFunction(() =>
        {
            if (!World.Preferences.GetFlag(key))
                Explain(key, text);
        }, turn);
        return this;
    }

    /// <summary>Introduces it once a run, for a sign that has to be tapped before its event begins.</summary>
    public void Remind(string text) => MainAnimation.instance!.AddFunction(() =>
    {
        if (ThisRun.IsFirst($"{Owner.Name} explained"))
            Explain(null, text);
    }, MenuTurn.Reminder);

    protected override void OnFrame()
    {
        if (end == null || World.Clock.UtcNow < end)
            return;
        Owner.Destroy();
        MainAnimation.instance!.OpenAnew();
    }

    /// <summary>In the last hour, a clock is read faster than two units.</summary>
    static string Write(TimeSpan left) => left.TotalHours < 1 ? $"{left.Minutes:D2}:{left.Seconds:D2}" : TimeLeft.Write(left);

    void Explain(string? key, string text)
    {
        if (!IsOnInTree)
            return;
        var isTapped = false;
        Owner.Get<Button>()!.Tapped += () =>
        {
            isTapped = true;
            Note();
        };
        // The hand comes from the middle of the window, and the text stays in it.
        var (side, edge) = (Math.Sign(Owner.Position.X), World.View.Size.Y / 2 - 330);
        var (isHigh, isLow) = (Owner.Position.Y > edge, Owner.Position.Y < -edge);
        TutorialPanel.instance.ShowUITutorial(new Tutorial { OnTutorialComplete = Note }.AddStep(new()
        {
            TutorialObjects = [Owner], HandTarget = Owner, PanelTarget = Owner, PanelText = text,
            PanelOffset = new(0, isHigh ? -310 : isLow ? 400 : 210), HandOffset = isLow ? new(0, 50) : new(-30 * side, -30),
            HandRotation = isLow ? 170 : side > 0 ? -70 : 0,
            // A tap on the dark leaves it for later.
            ConditionalTutorial = new(() => isTapped, new())
        }));

        void Note()
        {
            if (key != null)
                World.Preferences.SetFlag(key, true);
        }
    }
}
