using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Board;
using CoachHop.Game.Play;
using SkiaSharp;

namespace CoachHop.Game.Scenes;

/// <summary>Lets one board after the other be played, with buttons for what boosters do.</summary>
public sealed class BoardChooser : Component
{
    const string Chosen = "Boards_Chosen";

    /// <summary>What there is to choose: a table that names each board and its design.</summary>
    public List<Entry> boards = [];

    int Index
    {
        get => Math.Clamp(World.Preferences.GetInt(Chosen), 0, boards.Count - 1);
        set => World.Preferences.SetInt(Chosen, (value + boards.Count) % boards.Count);
    }

    protected override void OnCreate()
    {
        boards = ObjectJson.Read<List<Entry>>(World.Content.Text("tables/Boards") ?? "[]")!;
        if (boards.Count == 0)
            return;
        StagedLevelControl.instance!.SetGameData([boards[Index].Id], 600);
        MakeDisplay();
    }

    void MakeDisplay()
    {
        Owner.Add<Canvas>();
        Vector2 top = new(0.5f, 1), bottom = new(0.5f, 0);
        Show("Name", Widgets.Pill(620, 100), top, new(0, -90), new(620, 100), boards[Index].Name);
        Tap("Before", Icon.Back, top, new(-430, -90), () => Go(-1));
        Tap("Next", Icon.Next, top, new(430, -90), () => Go(1));
        Tap("Again", Icon.Reload, bottom, new(-430, 110), () => Go(0));
        Tap("Expander", Icon.Area, bottom, new(-215, 110), () => Manager.instance!.seatPanel!.OpenExtraArea());
        Tap("Brush", Icon.Brush, bottom, new(0, 110), () => Manager.instance!.sceneSeatList.FirstOrDefault(seat => seat.isGrey && !seat.changedColor)?.ColorChange());
    }

    void Go(int by)
    {
        Index += by;
        World.Scenes.Reload();
    }

    void Tap(string name, Icon icon, Vector2 anchor, Vector2 at, Action action)
    {
        var button = Show(name, Widgets.Button(150, 140, Tone.Blue), anchor, at, new(150, 140));
        button.Add<Button>(it => it.Tapped = action);
        var sign = new SceneObject("Icon", button);
        sign.Add<Box>(box => box.At(new(0.5f), new(0, 6), new(92)));
        sign.Add<Image>(image => image.Picture = Icons.Of(icon, 92));
    }

    SceneObject Show(string name, Picture picture, Vector2 anchor, Vector2 at, Vector2 size, string? text = null)
    {
        var it = new SceneObject(name, Owner);
        it.Add<Box>(box => box.At(anchor, at, size));
        it.Add<Image>(image => image.Picture = picture);
        if (text != null)
            it.Add<Label>(label => (label.Text, label.Style) = (text, new(54, SKColors.White) { Outline = Tone.Navy.Deep }));
        return it;
    }

    public sealed record Entry(string Name, int Id);
}
