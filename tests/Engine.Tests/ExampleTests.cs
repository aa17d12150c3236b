using System.Numerics;

namespace CoachHop.Engine.Tests;

/// <summary>Start here: how to write a component, a template, a scene and their test.</summary>
public sealed class ExampleTests : IDisposable
{
    /// <summary>A component decides. It overrides the steps it needs and finds its neighbours from its start step on.</summary>
    sealed class Door : Component
    {
        /// <summary>The scene has to fill this; a scene that forgets it says so when it is made.</summary>
        public SceneObject Wing { get; set; } = null!;

        public bool IsOpen { get; private set; }

        protected override void OnFrame()
        {
            if (World.Input.WentDown && !IsOpen)
                Start(OpenAndClose());
        }

        /// <summary>A routine tells a story in time, from one wait to the next.</summary>
        IEnumerator<Wait> OpenAndClose()
        {
            IsOpen = true;
            Wing.MoveLocalXTo(2, 0.3).Ease(Ease.OutBack);
            yield return Wait.Seconds(1);
            Wing.MoveLocalXTo(0, 0.3).OnEnd(() => IsOpen = false);
        }
    }

    /// <summary>A template makes the same thing again and again.</summary>
    static readonly Template DoorTemplate = new("Door", it =>
    {
        var wing = new SceneObject("Wing", it);
        it.Add<Door>(door => door.Wing = wing);
    });

    /// <summary>A scene says what stands where.</summary>
    static void MakeStreet()
    {
        new SceneObject("Camera").Add<Camera>();
        DoorTemplate.Copy(position: new(1, 0, 3));
    }

    readonly TestWorld test = new();

    public ExampleTests()
    {
        test.World.Scenes.Register("Street", MakeStreet);
        test.Open("Street");
    }

    public void Dispose() => test.Dispose();

    [Fact]
    public void A_door_opens_at_a_tap_and_closes_by_itself()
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
