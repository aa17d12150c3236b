using System.Globalization;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Tools;

/// <summary>One page of the debug panel and the few things that stand on one.</summary>
public sealed class DebugPage(SpecialBuild panel, SceneObject body)
{
    public const float Width = 770;

    public SpecialBuild Panel => panel;

    static Preferences Stored => World.Current.Preferences;

    /// <summary>A number to type in and a button that uses it. A text that is no number does nothing.</summary>
    public void Number(string name, string hint, Action<int> use) => Field(name, hint, number =>
    {
        use(number);
        return true;
    });

    /// <summary>The same for the number of something. One that nothing has does nothing, either.</summary>
    public void Id<T>(string name, string hint, Func<int, T?> find, Action<T> use) where T : class => Field(name, hint, id =>
    {
        if (find(id) is not { } found)
            return false;
        use(found);
        return true;
    });

    void Field(string name, string hint, Func<int, bool> use)
    {
        var row = Ui.Row(body, 20);
        Ui.Label(row, name, style: Letters.Plain(42) with { Across = TextAlign.Start }).In(300, 90);
        var input = Ui.Input(row, hint, "", _ => { }, 9, 310);
        Ui.Button(row, Icon.Check, Tone.Green, () =>
        {
            if (!int.TryParse(input.Text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) || !use(number))
                input.Owner.Shake(12, 0.3).RealTime();
            input.Text = "";
        }, 104).Owner.Name = "Use " + name;
    }

    public void Button(string name, Action action, Tone? tone = null) => Ui.Button(body, name, tone ?? Tone.Blue, action, Width, 112);

    /// <summary>Closes the panel first, so that the player's view shows what it does.</summary>
    public void ButtonToGame(string name, Action action, Tone? tone = null) => Button(name, () =>
    {
        panel.Close();
        action();
    }, tone);

    /// <summary>Leaves the panel for a menu that knows what was changed.</summary>
    public void ShowInMenu()
    {
        panel.Close();
        MainAnimation.instance?.OpenAnew();
    }

    /// <summary>Many small buttons, three in a row.</summary>
    public void Buttons(IEnumerable<(string Name, Action Action)> all)
    {
        const float gap = 14;
        var grid = Ui.Grid(body, 3, 0, gap);
        grid.Get<Layout>()!.Cell = new((Width - 2 * gap) / 3, 92);
        foreach (var (name, action) in all)
            Ui.Button(grid, name, Tone.Blue, action, (Width - 2 * gap) / 3, 92);
    }

    /// <summary>Turns something on and off that is stored.</summary>
    public void Switch(string name, Icon icon, string key, Action? changed = null) =>
        Ui.Switch(body, name, icon, Stored.GetFlag(key), value =>
        {
            Stored.SetFlag(key, value);
            changed?.Invoke();
        }, Width);

    /// <summary>One of several things, stored by its place. Every tap goes on to the next.</summary>
    public void Choice(string name, string key, string[] values, Action? changed = null)
    {
        var button = Ui.Button(body, name, Tone.Blue, () =>
        {
            Stored.SetInt(key, (Stored.GetInt(key) + 1) % values.Length);
            changed?.Invoke();
        }, Width, 112);
        button.Get<ButtonLook>()!.Text!.Follow(() => $"{name}: {values[Stored.GetInt(key)]}");
    }

    /// <summary>A part from none to all of something.</summary>
    public void Slider(string name, float value, Action<float> changed)
    {
        var row = Ui.Row(body, 20);
        Ui.Label(row, name, style: Letters.Plain(42) with { Across = TextAlign.Start }).In(150, 80);
        Ui.Slider(row, Icon.Brush, value, changed, Width - 170);
    }

    /// <summary>A text that is kept current while the page is open.</summary>
    public void Text(Func<string> text) => Ui.Label(body, " ", 40).In(Width, 60).Follow(text);
}
