using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using SkiaSharp;

namespace CoachHop.Game.Tools;

/// <summary>
/// Options for people who film the game: a background in a plain colour that can be cut out of the film later, a hand at the mouse pointer,
/// other sounds for seats, and another view. All except the view are stored.
/// </summary>
sealed class FilmOptions : Component
{
    const string GroundKey = "ManuelGroundColor", HandKey = "InputHand", HandSizeKey = "InputHandScale", PickUpSoundKey = "SeatDownSound",
        PutDownSoundKey = "SeatUpSound";

    static readonly (string Name, SKColor Color)[] grounds =
    [
        ("as it is", default), ("green", new(0xFF00FF00)), ("blue", new(0xFF0000FF)), ("magenta", new(0xFFFF00FF)),
        ("black", SKColors.Black), ("white", SKColors.White), ("my own", default),
    ];

    /// <summary>The index of the colour that a tester has mixed.</summary>
    static readonly int ownGround = grounds.Length - 1;

    /// <summary>The red, green and blue parts of the background colour that a tester can mix.</summary>
    static readonly (string Name, string Key)[] parts = [("Red", "GroundRed"), ("Green", "GroundGreen"), ("Blue", "GroundBlue")];

    static readonly string[] hands = ["none", "while it touches", "always"];
    static readonly string[] sounds = ["as it is", "seat-up-1", "seat-up-2", "seat-down-1", "seat-down-2", "pop", "whoosh", "button"];

    SceneObject hand = null!;

    /// <summary>
    /// The camera that a tester has moved or zoomed, or null. <see cref="shift"/> is the distance by which it was moved, and
    /// <see cref="zoom"/> the factor by which its view has grown.
    /// </summary>
    Camera? movedCamera;
    Vector3 shift;
    float zoom = 1;

    List<SoundClip> selectSounds = [], dropSounds = [];

    Preferences Stored => World.Preferences;

    public static void Fill(DebugPage page)
    {
        var options = page.Panel.Get<FilmOptions>()!;
        page.AddChoice("Ground", GroundKey, [.. grounds.Select(ground => ground.Name)]);
        foreach (var (name, key) in parts)
            page.AddSlider(name, options.Stored.GetFloat(key, 0.5f), value =>
            {
                options.Stored.SetFloat(key, value);
                options.Stored.SetInt(GroundKey, ownGround);
            });
        page.AddChoice("Hand", HandKey, hands);
        page.AddNumber("Hand's size", "percent", percent => options.Stored.SetFloat(HandSizeKey, Math.Clamp(percent, 10, 1000) / 100f));
        page.AddChoice("Picking up", PickUpSoundKey, sounds, options.ChooseSounds);
        page.AddChoice("Putting down", PutDownSoundKey, sounds, options.ChooseSounds);
    }

    public static void FillCamera(DebugPage page)
    {
        var options = page.Panel.Get<FilmOptions>()!;
        page.AddNumber("Look right", "tenths", tenths => options.MoveCamera(new(tenths / 10f, 0, 0)));
        page.AddNumber("Look up", "tenths", tenths => options.MoveCamera(new(0, 0, tenths / 10f)));
        page.AddNumber("Zoom out", "percent", percent => options.MoveCamera(default, Math.Clamp(percent, 10, 1000) / 100f));
        page.AddButton("Camera back in its place", () => options.MoveCamera(-options.shift, 1 / options.zoom));
    }

    protected override void OnCreate()
    {
        hand = Ui.Element(Owner, "Pointer", 0, 0);
        hand.Add<UnscaledPicture>(figure => figure.Picture = Hints.Hand);
    }

    protected override void OnStart()
    {
        if (SoundManager.instance is { } player)
        {
            selectSounds = player.selectSoundList;
            dropSounds = player.dropSoundList;
        }
        ChooseSounds();
    }

    protected override void OnLateFrame()
    {
        hand.IsActive = Stored.GetInt(HandKey) switch { 1 => World.Input.IsPointerHeld, 2 => true, _ => false };
        hand.Position = new(World.Input.Pointer, 0);
        hand.LocalScale = new(Stored.GetFloat(HandSizeKey, 1));
        if (World.Find<Street>() is { } street)
            Paint(street, Stored.GetInt(GroundKey));
    }

    void Paint(Street street, int choice)
    {
        if (choice > 0)
            World.Screen.Background = choice == ownGround ? MixedColor : grounds[choice].Color;
        else if (!street.IsEnabled)
            street.Light(street.Tint);
        street.IsEnabled = street.Get<WaitingArea>()!.IsEnabled = choice == 0;
    }

    void ChooseSounds()
    {
        if (SoundManager.instance is not { } player)
            return;
        player.selectSoundList = Chosen(PickUpSoundKey) ?? selectSounds;
        player.dropSoundList = Chosen(PutDownSoundKey) ?? dropSounds;
    }

    List<SoundClip>? Chosen(string key)
    {
        var choice = Stored.GetInt(key);
        return choice > 0 ? [World.Sound.GetClip(sounds[choice])] : null;
    }

    SKColor MixedColor
    {
        get
        {
            byte Part(int i) => (byte)MathF.Round(Stored.GetFloat(parts[i].Key, 0.5f) * 255);
            return new(Part(0), Part(1), Part(2));
        }
    }

    /// <summary>Moves and zooms the scene's camera, starting from its current view.</summary>
    void MoveCamera(Vector3 by, float wider = 1)
    {
        if (VeskoUtils.MainCamera is not { } camera)
            return;
        if (movedCamera != camera)
        {
            movedCamera = camera;
            shift = default;
            zoom = 1;
        }
        camera.Owner.Position += by;
        camera.HalfHeight *= wider;
        shift += by;
        zoom *= wider;
    }
}
