using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Inputs;

/// <summary>
/// What the player does in this frame: keys, axes, pointers, typed text. The window feeds it; tests feed it in the
/// same way. A key pressed and released between two frames still counts as pressed.
/// </summary>
public static class Input
{
    private static readonly StaticReset Resets = new(Reset);
    private static readonly bool[] Held = new bool[Enum.GetValues<Key>().Length];
    private static readonly bool[] PressedNow = new bool[Held.Length];
    private static readonly List<PointerEvent> PointerList = [];
    private static readonly List<Keystroke> StrokeList = [];
    private static Vector2 stick;
    private static int pressing;

    /// <summary>When somebody last pressed, held or steered something, or started the game. By the calendar: it also counts sleep.</summary>
    public static DateTime LastUsed { get; internal set; } = Clock.UtcNow;

    /// <summary>In the order they came.</summary>
    public static IReadOnlyList<PointerEvent> PointerEvents => PointerList;

    /// <summary>Keys and text of this frame in the order they came, for who writes.</summary>
    public static IReadOnlyList<Keystroke> Keystrokes => StrokeList;

    /// <summary>Where the mouse is, in picture pixels, y up.</summary>
    public static Vector2 MousePosition { get; private set; }

    /// <summary>Notches turned in this frame, up is positive.</summary>
    public static float Wheel { get; private set; }

    /// <summary>What the input method is still composing.</summary>
    public static string Composition { get; private set; } = "";

    /// <summary>A text field has the keyboard: until it lets go, no key is held or pressed for anybody else.</summary>
    public static bool TextActive { get; private set; }

    /// <summary>The window's text input; none in tests.</summary>
    public static ITextInput? TextInput { get; set; }

    /// <summary>From arrow keys, WASD and the gamepad's left stick, −1 to 1.</summary>
    public static float Horizontal => Axis(Key.Right, Key.D, Key.Left, Key.A, stick.X);

    public static float Vertical => Axis(Key.Up, Key.W, Key.Down, Key.S, stick.Y);

    /// <summary>Is down, or was within this frame: a short tap counts as well.</summary>
    public static bool IsHeld(Key key) => !TextActive && (Held[(int)key] || PressedNow[(int)key]);

    /// <summary>Went down in this frame.</summary>
    public static bool IsPressed(Key key) => !TextActive && PressedNow[(int)key];

    /// <summary>Went down in this frame; nobody who asks later in the frame hears of it, so that one press does one thing.</summary>
    public static bool TakePress(Key key)
    {
        if (!IsPressed(key)) return false;
        PressedNow[(int)key] = false;
        return true;
    }

    /// <summary>A key, a button or a pointer went down in this frame.</summary>
    public static bool IsAnyPressed()
    {
        foreach (var stroke in StrokeList)
            if (stroke.Press is { Repeat: false }) return true;
        foreach (var e in PointerList)
            if (e.Action == PointerAction.Press) return true;
        return false;
    }

    /// <summary>Gives the keyboard to a text field; call it anew when the caret moved.</summary>
    /// <param name="line">Where the next characters go, in picture pixels.</param>
    public static void BeginText(in Rect line)
    {
        TextActive = true;
        TextInput?.Begin(line);
    }

    public static void EndText()
    {
        TextActive = false;
        Composition = "";
        // The key that ended the typing shall do nothing else.
        Array.Clear(Held);
        Array.Clear(PressedNow);
        TextInput?.End();
    }

    // What follows is for the window and for tests.

    public static void KeyDown(Key key, bool shift = false, bool control = false, bool repeat = false)
    {
        if (key == Key.None) return;
        StrokeList.Add(new Keystroke(new KeyPress(key, shift, control, repeat)));
        if (repeat) return;
        Held[(int)key] = true;
        PressedNow[(int)key] = true;
    }

    public static void KeyUp(Key key) => Held[(int)key] = false;

    public static void Stick(Vector2 value) => stick = value;

    public static void Pointer(int id, PointerAction action, Vector2 position)
    {
        if (id == 0) MousePosition = position;
        if (action == PointerAction.Press) pressing++;
        else if (action != PointerAction.Move) pressing = Math.Max(pressing - 1, 0);
        PointerList.Add(new PointerEvent(id, action, position));
    }

    public static void Scroll(float notches) => Wheel += notches;

    public static void Type(string text)
    {
        StrokeList.Add(new Keystroke(Typed: text));
        Composition = "";
    }

    public static void Compose(string text)
    {
        StrokeList.Add(new Keystroke(Composed: text));
        Composition = text;
    }

    /// <summary>Forgets what belonged to the frame that ends; what is held stays held.</summary>
    public static void EndFrame()
    {
        if (pressing > 0 || IsAnyPressed() || Horizontal != 0 || Vertical != 0) LastUsed = Clock.UtcNow;
        Array.Clear(PressedNow);
        PointerList.Clear();
        StrokeList.Clear();
        Wheel = 0;
    }

    /// <summary>The window lost the focus: no release will come for what is held.</summary>
    public static void LetGo()
    {
        Array.Clear(Held);
        Array.Clear(PressedNow);
        stick = default;
        pressing = 0;
    }

    private static float Axis(Key more, Key moreToo, Key less, Key lessToo, float analog)
    {
        float keys = 0;
        if (IsHeld(more) || IsHeld(moreToo)) keys++;
        if (IsHeld(less) || IsHeld(lessToo)) keys--;
        return keys != 0 ? keys : analog;
    }

    private static void Reset()
    {
        LetGo();
        EndFrame();
        LastUsed = Clock.UtcNow;
        MousePosition = default;
        Composition = "";
        TextActive = false;
    }
}
