/*
 * Queues pointer and keyboard events on the world's input, runs frames and checks what can be read
 * after each. Nothing queued is visible until `RunFrame`. Pointer events are given in pixels from
 * the upper left corner of the window, but are read in canvas units from the middle, with Y
 * upwards. xUnit makes a new instance for each test, so no events carry over.
 */
using System.Numerics;

namespace CoachHop.Engine.Tests;

public sealed class InputTests : IDisposable
{
    readonly TestWorld test = new();

    Input Input => test.World.Input;

    public void Dispose() => test.Dispose();

    [Fact]
    public void A_tap_shorter_than_a_frame_goes_down_in_one_frame_and_up_in_the_next()
    {
        // A frame takes the events in order but stops after the press, so the release waits for
        // the second frame and the last move for the third. At two canvas units per pixel, the
        // release at 320 is read as (320 - 270) * 2 = 100.
        Input.MovePointer(100, 100);
        Input.PressPointer(270, 480);
        Input.MovePointer(300, 480);
        Input.ReleasePointer(320, 480);
        Input.MovePointer(500, 480);

        test.RunFrame();
        Assert.Equal((true, true, false, Vector2.Zero), (Input.PointerWentDown, Input.IsPointerHeld, Input.PointerWentUp, Input.Pointer));
        test.RunFrame();
        Assert.Equal((false, false, true, new Vector2(100, 0)),
            (Input.PointerWentDown, Input.IsPointerHeld, Input.PointerWentUp, Input.Pointer));
        test.RunFrame();
        Assert.Equal((false, false, false, new Vector2(460, 0)),
            (Input.PointerWentDown, Input.IsPointerHeld, Input.PointerWentUp, Input.Pointer));
    }

    /// <summary>
    /// Each case is the size of a window, a point in it in pixels, and the same point on the canvas of 1080 × 1920, whose middle is 0, 0.
    /// </summary>
    [Theory]
    [InlineData(540, 960, 0, 0, -540, 960)]
    [InlineData(1080, 1920, 1080, 1920, 540, -960)]
    [InlineData(1920, 960, 960, 0, 0, 960)]
    [InlineData(1920, 960, 1230, 480, 540, 0)]
    [InlineData(540, 2000, 0, 520, -540, 960)]
    public void The_pointer_is_in_canvas_units_at_any_window_size(int width, int height, float x, float y, float canvasX, float canvasY)
    {
        test.World.View.Resize(width, height);
        // A size of zero must leave the previous size in force, or the expected points couldn't
        // come out. The canvas is fitted into the window and centred: at 540 × 2000 it is 960
        // pixels high, so its top is at (2000 - 960) / 2 = 520.
        test.World.View.Resize(0, 0);
        Input.MovePointer(x, y);
        test.RunFrame();
        Assert.Equal(new(canvasX, canvasY), Input.Pointer);
        Assert.Equal(new(x, y), test.World.View.ToPixel(Input.Pointer));
    }

    [Fact]
    public void The_camera_converts_between_points_on_the_canvas_and_in_the_world()
    {
        // The camera's own place is in the middle of the canvas. Half the canvas height, 960,
        // spans 10 units of Z, which makes 96 canvas units for one world unit.
        var camera = new SceneObject("camera") { LocalPosition = new(3, 0, 5) }.Add<Camera>();
        Assert.Equal(new(3, 0, 15), camera.ToWorld(new(0, 960)));
        Assert.Equal(new(0, 960), camera.ToCanvas(new(3, 0, 15)));

        // A canvas point has only two coordinates, so the way back needs the height of the place,
        // here its Y of 2.
        var place = new Vector3(4, 2, 7);
        Assert.Equal(place, camera.ToWorld(camera.ToCanvas(place), height: 2));
    }

    [Fact]
    public void Key_presses_and_typed_text_can_be_read_for_one_frame()
    {
        Input.PressKey(Key.S);
        // A second press of a held key must not count as a new press in the next frame.
        Input.PressKey(Key.S);
        Input.TypeText("s");
        test.RunFrame();
        Assert.Equal((true, true, "s"), (Input.KeyWentDown(Key.S), Input.IsKeyHeld(Key.S), Input.TypedText));
        test.RunFrame();
        Assert.Equal((false, true, ""), (Input.KeyWentDown(Key.S), Input.IsKeyHeld(Key.S), Input.TypedText));
        Input.ReleaseKey(Key.S);
        test.RunFrame();
        Assert.Equal((true, false), (Input.KeyWentUp(Key.S), Input.IsKeyHeld(Key.S)));
    }

    [Fact]
    public void A_test_can_drag_from_the_middle_of_a_named_object()
    {
        new SceneObject("camera").Add<Camera>();
        var seat = new SceneObject("seat") { LocalPosition = new(2, 0, 3) };
        var (from, to) = (Vector2.Zero, Vector2.Zero);
        // Both events are read inside the frame in which they happen, because they are gone in the
        // next one.
        seat.Add<Actor>(a => a.EachFrame = _ =>
        {
            if (Input.PointerWentDown)
                from = Input.Pointer;
            if (Input.PointerWentUp)
                to = Input.Pointer;
        });

        test.Drag(test.CentreOf("seat"), new(10, 20));
        // At 96 canvas units per world unit, the seat at X 2 and Z 3 appears at 192, 288.
        Assert.Equal(new(192, 288), from);
        Assert.Equal(new(10, 20), to);
    }
}
