using System.Globalization;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Tools;

/// <summary>A page of the debug panel. Its methods add the elements that a page can have.</summary>
public sealed class DebugPage(SpecialBuild panel, SceneObject body)
{
    public const float Width = 770;

    public SpecialBuild Panel => panel;

    static Preferences Stored => World.Current.Preferences;

    /// <summary>Adds a field for a whole number, and a button that uses it. Any other text is refused.</summary>
    public void AddNumber(string name, string hint, Action<int> use) => AddField(name, hint, number =>
    {
        use(number);
        return true;
    });

    /// <summary>
    /// Adds a field for the number of something, such as a level, and a button that uses it. A number that doesn't exist is refused.
    /// </summary>
    public void AddId<T>(string name, string hint, Func<int, T?> find, Action<T> use) where T : class => AddField(name, hint, id =>
    {
        if (find(id) is not { } found)
            return false;
        use(found);
        return true;
    });

    void AddField(string name, string hint, Func<int, bool> use)
    {
        var row = Ui.Row(body, 20);
        Ui.Label(row, name, style: TextStyles.Plain(42) with { HorizontalAlign = TextAlign.Start }).In(300, 90);
        var input = Ui.Input(row, hint, "", _ => { }, 9, 310);
        Ui.Button(row, Icon.Check, Tone.Green, Submit, 104).Owner.Name = "Use " + name;

        void Submit()
        {
            var isNumber = int.TryParse(input.Text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number);
            var isAccepted = isNumber && use(number);
            if (!isAccepted)
                input.Owner.Shake(12, 0.3).RealTime();
            input.Text = "";
        }
    }

    public void AddButton(string name, Action action, Tone? tone = null) => Ui.Button(body, name, tone ?? Tone.Blue, action, Width, 112);

    /// <summary>Adds a button that closes the panel before it acts, so that the tester sees the effect.</summary>
    public void AddButtonToGame(string name, Action action, Tone? tone = null) => AddButton(name, tone: tone, action: () =>
    {
        panel.Close();
        action();
    });

    /// <summary>Closes the panel. If the menu is open, rebuilds it, so that it shows what the tester has changed.</summary>
    public void ShowInMenu()
    {
        panel.Close();
        MainAnimation.instance?.RebuildLater();
    }

    /// <summary>Adds small buttons, three in a row.</summary>
    public void AddButtons(IEnumerable<(string Name, Action Action)> all)
    {
        const float gap = 14;
        var grid = Ui.Grid(body, 3, 0, gap);
        grid.Get<Layout>()!.CellSize = new((Width - 2 * gap) / 3, 92);
        foreach (var (name, action) in all)
            Ui.Button(grid, name, Tone.Blue, action, (Width - 2 * gap) / 3, 92);
    }

    /// <summary>Adds a switch for a flag that is stored.</summary>
    public void AddSwitch(string name, Icon icon, string key, Action? changed = null) =>
        Ui.Switch(body, name, icon, Stored.GetFlag(key), width: Width, changed: value =>
        {
            Stored.SetFlag(key, value);
            changed?.Invoke();
        });

    /// <summary>
    /// Adds a button that shows one of several values and goes on to the next with every tap. The index of the value is stored.
    /// </summary>
    public void AddChoice(string name, string key, string[] values, Action? changed = null)
    {
        var button = Ui.Button(body, name, Tone.Blue, GoOn, Width, 112);
        button.Get<ButtonLook>()!.Text!.BindText(() => $"{name}: {values[Stored.GetInt(key)]}");

        void GoOn()
        {
            Stored.SetInt(key, (Stored.GetInt(key) + 1) % values.Length);
            changed?.Invoke();
        }
    }

    /// <summary>Adds a slider for a value from 0 to 1.</summary>
    public void AddSlider(string name, float value, Action<float> changed)
    {
        var row = Ui.Row(body, 20);
        Ui.Label(row, name, style: TextStyles.Plain(42) with { HorizontalAlign = TextAlign.Start }).In(150, 80);
        Ui.Slider(row, Icon.Brush, value, changed, Width - 170);
    }

    /// <summary>Adds a text that is kept up to date while the page is open.</summary>
    public void AddText(Func<string> text) => Ui.Label(body, " ", 40).In(Width, 60).BindText(text);
}
