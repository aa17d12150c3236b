using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using SkiaSharp;

namespace CoachHop.Game.Tools;

/// <summary>
/// For those who film the game: a plain ground that can be cut out, a hand at the pointer, other sounds of seats, another view. All but the
/// view is stored.
/// </summary>
sealed class FilmOptions : Component
{
    const string Ground = "ManuelGroundColor", Hand = "InputHand", HandSize = "InputHandScale", SeatDown = "SeatDownSound",
        SeatUp = "SeatUpSound";

    static readonly (string Name, SKColor Color)[] grounds =
    [
        ("as it is", default), ("green", new(0xFF00FF00)), ("blue", new(0xFF0000FF)), ("magenta", new(0xFFFF00FF)),
        ("black", SKColors.Black), ("white", SKColors.White),
    ];

    static readonly string[] hands = ["none", "while it touches", "always"];
    static readonly string[] sounds = ["as it is", "seat-up-1", "seat-up-2", "seat-down-1", "seat-down-2", "pop", "whoosh", "button"];

    SceneObject hand = null!;
    List<SoundClip> selectSounds = [], dropSounds = [];

    Preferences Stored => World.Preferences;

    public static void Fill(DebugPage page)
    {
        var options = page.Panel.Get<FilmOptions>()!;
        page.Choice("Ground", Ground, [.. grounds.Select(ground => ground.Name)]);
        page.Choice("Hand", Hand, hands);
        page.Number("Hand's size", "percent", percent => options.Stored.SetFloat(HandSize, Math.Clamp(percent, 10, 1000) / 100f));
        page.Choice("Picking up", SeatDown, sounds, options.ChooseSounds);
        page.Choice("Putting down", SeatUp, sounds, options.ChooseSounds);
        page.Number("Look right", "tenths", tenths => Look(camera => camera.Owner.Position += new Vector3(tenths / 10f, 0, 0)));
        page.Number("Look up", "tenths", tenths => Look(camera => camera.Owner.Position += new Vector3(0, 0, tenths / 10f)));
        page.Number("Zoom out", "percent", percent => Look(camera => camera.Size *= Math.Clamp(percent, 10, 1000) / 100f));
    }

    protected override void OnCreate()
    {
        hand = Ui.Element(Owner, "Pointer", 0, 0);
        hand.Add<Figure>(figure => figure.Picture = Hints.Hand);
    }

    protected override void OnStart()
    {
        if (SoundManager.instance is { } player)
            (selectSounds, dropSounds) = (player.selectSoundList, player.dropSoundList);
        ChooseSounds();
    }

    protected override void OnLateFrame()
    {
        var choice = Stored.GetInt(Hand);
        hand.On = choice == 2 || choice == 1 && World.Input.IsHeld;
        hand.Position = new(World.Input.Pointer, 0);
        hand.LocalScale = new(Stored.GetFloat(HandSize, 1));
        if (World.Find<Street>() is { } street)
            Paint(street, Stored.GetInt(Ground));
    }

    void Paint(Street street, int choice)
    {
        if (choice > 0)
            World.Screen.Background = grounds[choice].Color;
        else if (!street.On)
            street.Light(street.Tint);
        street.On = street.Get<WaitingArea>()!.On = choice == 0;
    }

    void ChooseSounds()
    {
        if (SoundManager.instance is not { } player)
            return;
        player.selectSoundList = Chosen(SeatDown) ?? selectSounds;
        player.dropSoundList = Chosen(SeatUp) ?? dropSounds;
    }

    List<SoundClip>? Chosen(string key) => Stored.GetInt(key) is > 0 and var choice ? [World.Sound.Clip(sounds[choice])] : null;

    static void Look(Action<Camera> change)
    {
        if (VeskoUtils.MainCamera is { } camera)
            change(camera);
    }
}
