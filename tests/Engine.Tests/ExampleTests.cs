using System.Numerics;

namespace CoachHop.Engine.Tests;

/// <summary>
/// Start here: a component, a template, a scene and their test on one page. Together they make a door that opens when the player taps
/// anywhere, and later closes by itself.
/// </summary>
public sealed class ExampleTests : IDisposable
{
    /// <summary>
    /// A component gives its object a behaviour. It overrides the steps that it needs, such as <see cref="OnFrame"/>. From
    /// <see cref="Component.OnStart"/> on, it can rely on the other components of its scene: their <see cref="Component.OnCreate"/> has run
    /// by then, unless their objects are switched off.
    /// </summary>
    sealed class Door : Component
    {
        /// <summary>
        /// The part of the door that moves. The template below sets this property. If the template forgot to, an error would name the
        /// property, because its type isn't nullable.
        /// </summary>
        public SceneObject Wing { get; set; } = null!;

        public bool IsOpen { get; private set; }

        protected override void OnFrame()
        {
            if (World.Input.PointerWentDown && !IsOpen)
                StartRoutine(OpenAndClose());
        }

        /// <summary>
        /// A routine is a method that can wait: at each `yield return`, it pauses while the game goes on. Movements go on meanwhile, too,
        /// so the second of waiting includes the 0.3 seconds in which the door opens.
        /// </summary>
        IEnumerator<Wait> OpenAndClose()
        {
            IsOpen = true;
            Wing.MoveLocalXTo(2, 0.3).Ease(Ease.OutBack);
            yield return Wait.Seconds(1);
            Wing.MoveLocalXTo(0, 0.3).OnEnd(() => IsOpen = false);
        }
    }

    /// <summary>A template makes any number of copies of an object. The code in it runs once for each copy.</summary>
    static readonly Template DoorTemplate = new("Door", copy =>
    {
        var wing = new SceneObject("Wing", copy);
        copy.Add<Door>(door => door.Wing = wing);
    });

    /// <summary>
    /// A scene needs a method that makes its first objects. The constructor below registers this one for the scene "Street".
    /// </summary>
    static void MakeStreet()
    {
        new SceneObject("Camera").Add<Camera>();
        DoorTemplate.Copy(position: new(1, 0, 3));
    }

    /// <summary>
    /// A world without a window, for tests. Its time passes only while the test runs frames, as `Tap` and `Run` do. An unexpected error in
    /// the log makes the test fail.
    /// </summary>
    readonly TestWorld test = new();

    public ExampleTests()
    {
        test.World.Scenes.Register("Street", MakeStreet);
        test.Open("Street");
    }

    public void Dispose() => test.Dispose();

    [Fact]
    public void The_door_opens_after_a_tap_and_later_closes_by_itself()
    {
        var door = test.World.Find<Door>()!;

        test.Tap("Door");
        Assert.True(door.IsOpen);
        test.Run(0.5);
        Assert.Equal(new Vector3(3, 0, 3), door.Wing.Position);

        test.RunUntil(() => !door.IsOpen, atMost: 2);
        Assert.Equal(new Vector3(1, 0, 3), door.Wing.Position);
    }
}
