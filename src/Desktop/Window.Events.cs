/*
 * Empties SDL's event queue once per frame and turns the events into calls on the world, its input
 * and the window. `Run` calls `ReadEvents` just before each frame, so the game gets the input in
 * that same frame; `Connect` must have set `world` by then. Once the world has run, `RunFrame`
 * calls `FollowTextField`, which switches SDL's text input on or off to match the focused field.
 * The mouse and the text area depend on `density`, which `Fit` keeps up to date.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using CoachHop.Engine;
using SDL;
using static SDL.SDL3;

namespace CoachHop.Desktop;

// Passes on to the game what the player does with the mouse, the keyboard and the window.
sealed unsafe partial class Window
{
    TextInput? textField;

    void ReadEvents()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
            HandleEvent(e);
        // Runs in frames without events too, because the half second of rest that it waits for
        // passes while nothing arrives.
        SavePlacement();
        world.IsMinimised = Is(SDL_WindowFlags.SDL_WINDOW_MINIMIZED);
    }

    void HandleEvent(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                // The frame after these events still runs, since `Run` checks the flag only before
                // it starts another.
                closed = true;
                break;

            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
                Fit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOVED:
            case SDL_EventType.SDL_EVENT_WINDOW_RESIZED:
            case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
            case SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN:
            case SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN:
                // Asks the window for its state and takes nothing from the event, so one call
                // serves all six kinds.
                NotePlacement();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                world.SetFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                world.SetFocus(false);
                break;

            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                // SDL reports the mouse in window units, but the game counts pixels: with a
                // density of 2, (100, 50) becomes (200, 100).
                world.Input.MovePointer(e.motion.x * density, e.motion.y * density);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                world.Input.PressPointer(e.button.x * density, e.button.y * density);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                world.Input.ReleasePointer(e.button.x * density, e.button.y * density);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_RIGHT:
                world.Input.PressRightButton();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                world.Input.TurnWheel(e.wheel.y);
                break;

            // Stands before the general case, which would otherwise take F11 as well. A held key
            // repeats, and each repeat would switch the mode again.
            case SDL_EventType.SDL_EVENT_KEY_DOWN when e.key.key == SDL_Keycode.SDLK_F11:
                if (!e.key.repeat)
                    SwitchFullScreen();
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                world.Input.PressKey(Keys.From(e.key.key));
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                world.Input.ReleaseKey(Keys.From(e.key.key));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                world.Input.TypeText(Marshal.PtrToStringUTF8((nint)e.text.text) ?? "");
                break;
        }
    }

    void ConnectClipboard()
    {
        world.Input.ReadClipboard = () => SDL_GetClipboardText() ?? "";
        world.Input.WriteClipboard = text => SDL_SetClipboardText(text);
    }

    /// <summary>
    /// Shows the system's typing aids, such as a list of characters to choose from, beside the text field in which the player types. Turns
    /// them off when the player leaves the field.
    /// </summary>
    void FollowTextField()
    {
        var now = world.Touch.Focused as TextInput;
        // Goes on only when the focus has changed, so SDL isn't called anew in each frame.
        if (now == textField)
            return;
        textField = now;
        if (now?.Owner.Box is not { } box)
        {
            SDL_StopTextInput(window);
            return;
        }
        // Turns two opposite corners of the field from world coordinates into pixels, then divides
        // by the density, because SDL expects window units here. Screen coordinates grow
        // downwards, so the upper corner has the smaller Y: 300 for `low` and 260 for `high` give
        // a top of 260 and a height of 40.
        var low = world.View.ToPixel(now.Owner.ToWorld(new(box.Corner, 0)).AsVector2()) / density;
        var high = world.View.ToPixel(now.Owner.ToWorld(new(box.Corner + box.Size, 0)).AsVector2()) / density;
        var area = new SDL_Rect { x = (int)low.X, y = (int)high.Y, w = (int)(high.X - low.X), h = (int)(low.Y - high.Y) };
        SDL_SetTextInputArea(window, &area, 0);
        SDL_StartTextInput(window);
    }
}
