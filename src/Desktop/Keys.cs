/*
 * Translates SDL's key codes into the engine's keys with a single switch. Left and right modifiers
 * become one key, as do both Enter keys, and a code without an arm gives Key.None.
 */
using CoachHop.Engine;
using SDL;
using static SDL.SDL_Keycode;

namespace CoachHop.Desktop;

/// <summary>
/// Ranges are mapped by distance from their first key: SDLK_C lies 2 after SDLK_A and becomes Key.A
/// + 2. So the engine's enum must keep these runs unbroken and in order. The pad's 0 has its own
/// arm because SDL places it after the 9.
/// </summary>
static class Keys
{
    /// <summary>Returns the engine's name for a key. What is printed on the key counts, not its position on the keyboard.</summary>
    public static Key From(SDL_Keycode key) => key switch
    {
        >= SDLK_A and <= SDLK_Z => Key.A + (int)(key - SDLK_A),
        >= SDLK_0 and <= SDLK_9 => Key.Digit0 + (int)(key - SDLK_0),
        SDLK_KP_0 => Key.Pad0,
        >= SDLK_KP_1 and <= SDLK_KP_9 => Key.Pad1 + (int)(key - SDLK_KP_1),
        >= SDLK_F1 and <= SDLK_F12 => Key.F1 + (int)(key - SDLK_F1),
        SDLK_SPACE => Key.Space,
        SDLK_RETURN or SDLK_KP_ENTER => Key.Enter,
        SDLK_ESCAPE => Key.Escape,
        SDLK_BACKSPACE => Key.Backspace,
        SDLK_DELETE => Key.Delete,
        SDLK_TAB => Key.Tab,
        SDLK_LEFT => Key.Left,
        SDLK_RIGHT => Key.Right,
        SDLK_UP => Key.Up,
        SDLK_DOWN => Key.Down,
        SDLK_HOME => Key.Home,
        SDLK_END => Key.End,
        SDLK_PAGEUP => Key.PageUp,
        SDLK_PAGEDOWN => Key.PageDown,
        SDLK_LSHIFT or SDLK_RSHIFT => Key.Shift,
        SDLK_LCTRL or SDLK_RCTRL => Key.Control,
        SDLK_LALT or SDLK_RALT => Key.Alt,
        SDLK_LGUI or SDLK_RGUI => Key.Command,
        _ => Key.None,
    };
}
