/*
 * Lays out a floor of 64 cells with seats and walking people, then puts a display with fixed texts
 * and a hidden pause panel over it. Seats and people are children of the floor, so their positions
 * count from its first cell. After that, two components do the work in each frame: Walker moves
 * one person, and SeatMover lets the pointer carry one seat at a time. SceneList registers Make as
 * the scene that the program starts with.
 */
using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Scenes;

/// <summary>
/// A crowded scene without the rules of a level: 60 seats to drag about, 38 people, and the counters and buttons of a level. It serves to
/// measure how fast such a scene is drawn, and to try out how a seat feels under the finger.
/// </summary>
public static class CrowdScene
{
    public const string Name = "Crowd";

    /// <summary>Name of the object that shows a panel over everything when it is switched on.</summary>
    public const string Panel = "Panel";

    const int Columns = 8, Rows = 8, SeatedCount = 24, WalkingCount = 16;
    const float CellSize = Seats.CellSize / Camera.PictureUnit;

    public static void Make()
    {
        new SceneObject("Camera").Add<Camera>();
        // Cell 0 lies at the floor's origin and the columns run to the right, so moving the floor
        // left by half of the 7 gaps centres them.
        var floor = new SceneObject("Floor") { LocalPosition = new(-CellSize * (Columns - 1) / 2, 0, 3.2f) };
        for (var i = 0; i < Columns * Rows; i++)
            MakeCell(floor, i);
        for (var i = 0; i < WalkingCount; i++)
            MakeWalker(floor, i);
        new SceneObject("Finger").Add<SeatMover>();
        MakeDisplay();
        MakePanel();
    }

    static void MakeCell(SceneObject floor, int index)
    {
        // The integer division comes before the multiplication and rounds towards zero: index 9
        // gives column 1 and row -1, so later rows lie at lower Z.
        var at = new Vector3(index % Columns * CellSize, 0, -index / Columns * CellSize);
        new SceneObject("Plate", floor) { LocalPosition = at }.Add<Image>(plate =>
        {
            plate.Picture = Floors.Plate((index % Columns + index / Columns) % 2 == 0);
            plate.DrawLayer = -1;
        });
        // Leaves the cells 11, 28, 45 and 62 without a seat, which makes 60 seats out of 64 cells
        // and gives room to move them.
        if (index % 17 == 11)
            return;

        var tone = Tone.Passengers[index * 3 % 7];
        var facing = index % 5 % 4;
        var seat = new SceneObject("Seat", floor) { LocalPosition = at };
        // SeatMover finds a seat by casting a ray and moves the owner of what it hits, so the
        // collider belongs on the seat itself.
        seat.Add<Collider>(area => area.Size = new(CellSize, 0.5f, CellSize));
        seat.Add<Image>(body =>
        {
            body.Picture = Seats.Body(SeatShape.Single, facing, tone);
            body.Shadow = Seats.Shadow(SeatShape.Single, facing);
        });
        // Two of every five cells below index 60 qualify, which makes 24. Two of them, 11 and 45,
        // have no seat, so 22 people sit; with the 16 who walk, that makes 38.
        var isTaken = index % 5 < 2 && index < SeatedCount * 5 / 2;
        if (isTaken)
            seat.Add<Image>(person => person.Picture = People.Of(Look.Of(index), tone, facing, Pose.Sit));
        // Null means that this seat has no backrest in front of the person, and then it gets no
        // further image.
        if (Seats.BackrestsInFront(SeatShape.Single, facing, tone) is { } front)
            seat.Add<Image>(back => back.Picture = front);
    }

    static void MakeWalker(SceneObject floor, int index)
    {
        // Pairs share an X, and the remainder puts them in two lanes: index 5 starts at X 2.6 and
        // Z 2.8. Even numbers start to the right, odd ones to the left.
        var person = new SceneObject("Person", floor) { LocalPosition = new(index / 2 * 1.3f, 0, 1.6f + index % 2 * 1.2f) };
        // Walker looks this image up in OnCreate, so it must be added first.
        person.Add<Image>(body => body.Shadow = People.Shadow);
        person.Add<Walker>(walker => (walker.Number, walker.ToTheRight) = (index, index % 2 == 0));
    }

    static void MakeDisplay()
    {
        var display = new SceneObject("Display");
        display.Add<Canvas>();
        Vector2 top = new(0.5f, 1), bottom = new(0.5f, 0);
        Show(display, "Coins", WidgetPictures.Counter(300, Icon.Coin, true), top, new(-340, -80), new(300, 80), "12,450");
        Show(display, "Clock", WidgetPictures.Counter(280, Icon.Clock, false), top, new(0, -80), new(280, 80), "1:48");
        Show(display, "Hearts", WidgetPictures.Counter(260, Icon.Heart, true), top, new(320, -80), new(260, 80), "5");
        Show(display, "Level", WidgetPictures.Pill(300, 84), top, new(0, -190), new(300, 84), "Level 128");
        foreach (var (i, icon) in new[] { Icon.Area, Icon.Jump, Icon.Snowflake, Icon.Brush }.Index())
        {
            var plate = WidgetPictures.Button(190, 190, Tone.Passengers[i]);
            // The offsets are -345, -115, 115 and 345, so the four buttons lie evenly around the
            // middle. A fifth icon would need a new start value.
            var button = Show(display, $"{icon}", plate, bottom, new(-345 + i * 230, 150), new(190, 190));
            Show(button, "Icon", Icons.Of(icon, 116), new(0.5f), new(0, 6), new(116));
            Show(button, "Count", WidgetPictures.Badge(70, Tone.Red), new(1, 0), new(-16, 20), new(70), $"{i + 1}");
        }
    }

    static void MakePanel()
    {
        // Stays hidden until something finds it by its name and switches it on. Its canvas has a
        // draw order of 1 to lie above the display.
        var panel = new SceneObject(Panel) { IsActive = false };
        panel.Add<Canvas>(canvas => canvas.DrawOrder = 1);
        Vector2 middle = new(0.5f);
        var veil = new SceneObject("Veil", panel);
        veil.Add<Box>(box => box.Fill(-2000));
        veil.Add<Image>(image => image.Tint = new(0xA0101830));
        Show(panel, "Back", WidgetPictures.Panel(900, 900), middle, default, new(900, 900));
        Show(panel, "Title", WidgetPictures.Ribbon(980, 170, Tone.Red), middle, new(0, 460), new(980, 170), "Paused");
        Show(panel, "Continue", WidgetPictures.Button(520, 150, Tone.Green), middle, new(0, -300), new(520, 150), "Continue");
        Show(panel, "Star", Icons.Of(Icon.Star, 360), middle, new(0, 60), new(360));
    }

    /// <summary>
    /// Adds a widget at an offset from an anchor, given as a fraction of the parent: (0.5, 1) is
    /// the middle of the upper edge. Returns the object so that others can be placed on it, as the
    /// icon and the count are on a button.
    /// </summary>
    static SceneObject Show(SceneObject parent, string name, Picture picture, Vector2 anchor, Vector2 at, Vector2 size, string? text = null)
    {
        var it = new SceneObject(name, parent);
        it.Add<Box>(box => box.At(anchor, at, size));
        it.Add<Image>(image => image.Picture = picture);
        if (text != null)
            it.Add<Label>(label =>
            {
                label.Text = text;
                label.Style = new(44, SKColors.White) { Outline = Tone.Navy.Deep };
            });
        return it;
    }

    /// <summary>Walks up and down beside the seats.</summary>
    sealed class Walker : Component
    {
        static readonly Pose[] steps = [Pose.Walk0, Pose.Walk1, Pose.Walk2, Pose.Walk3];

        Picture[] left = [], right = [];
        Image body = null!;

        public int Number { get; set; }
        public bool ToTheRight { get; set; }

        protected override void OnCreate()
        {
            body = Get<Image>()!;
            // The pictures for both directions are made once here, so that a frame only has to
            // choose one.
            left = [.. steps.Select(pose => MakePicture(3, pose))];
            right = [.. steps.Select(pose => MakePicture(1, pose))];
            body.Picture = right[0];
        }

        protected override void OnFrame()
        {
            var at = Owner.LocalPosition;
            // The side decides the direction, instead of the old direction being reversed. So a
            // walker that is still outside in the next frame keeps heading back and doesn't turn
            // again.
            if (at.X is < 0 or > (Columns - 1) * CellSize)
                ToTheRight = at.X < 0;
            Owner.LocalPosition = at with { X = at.X + (ToTheRight ? 1.8f : -1.8f) * World.Clock.Delta };
            // Goes through eight steps per unit of clock time, and the number shifts the start so
            // that neighbours don't walk in step. At time 1, number 3 gives 11 % 4, which is the
            // last pose.
            body.Picture = (ToTheRight ? right : left)[(int)(World.Clock.Time * 8 + Number) % steps.Length];
        }

        Picture MakePicture(int facing, Pose pose) => People.Of(Look.Of(Number), Tone.Passengers[Number % 7], facing, pose);
    }

    /// <summary>Lifts the seat under the finger, carries it about and lets it drop into the nearest cell.</summary>
    sealed class SeatMover : Component
    {
        const float LiftHeight = 0.7f;

        Camera camera = null!;
        SoundSource sound = null!;
        SceneObject? seat;
        /// <summary>
        /// Distance from the point under the finger to the seat's position when it was gripped.
        /// Without it, the seat would jump to centre itself under the finger.
        /// </summary>
        Vector3 grip;

        protected override void OnCreate() => sound = Owner.Add<SoundSource>();
        protected override void OnStart() => camera = World.Find<Camera>()!;

        protected override void OnFrame()
        {
            var input = World.Input;
            if (input.PointerWentDown && World.CastRay(camera.RayAt(input.Pointer)) is { } hit)
            {
                seat = hit.Owner;
                grip = seat.Position - camera.ToWorld(input.Pointer);
                seat.MoveLocalYTo(LiftHeight, 0.12).Ease(Ease.OutBack);
                sound.Play(World.Sound.GetClip("seat-up-1"));
            }
            if (seat == null)
                return;
            var to = camera.ToWorld(input.Pointer) + grip;
            // Only X and Z follow the finger, because the lift animation is changing Y at the same
            // time.
            seat.Position = seat.Position with { X = to.X, Z = to.Z };
            if (input.IsPointerHeld)
                return;
            // Cells lie at whole multiples of CellSize from the floor's origin, so this needs the
            // local position: 2.6 cells rounds to 3.
            var cell = seat.LocalPosition / CellSize;
            seat.MoveLocalTo(new(MathF.Round(cell.X) * CellSize, 0, MathF.Round(cell.Z) * CellSize), 0.22).Ease(Ease.OutBounce);
            sound.Play(World.Sound.GetClip("seat-down-1"));
            seat = null;
        }
    }
}
