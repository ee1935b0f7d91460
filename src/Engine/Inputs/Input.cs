using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Inputs;

/// <summary>
/// The input of the current frame: keys, movement, pointers and typed text. The window reports it through the methods in the
/// second half of this class, and tests do the same. A key that is pressed and released between two frames still counts as pressed.
/// </summary>
public static class Input
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(Reset);
    private static readonly bool[] HeldKeys = new bool[Enum.GetValues<Key>().Length];
    private static readonly bool[] KeysPressedThisFrame = new bool[HeldKeys.Length];
    private static readonly List<PointerEvent> PointerList = [];
    private static readonly List<Keystroke> KeystrokeList = [];
    private static Vector2 stick;
    private static int pressedPointerCount;

    /// <summary>When the player last did something. This is a date rather than game time, so that hours in which the computer sleeps count, too.</summary>
    public static DateTime LastActivityTime { get; internal set; } = Clock.UtcNow;

    /// <summary>Presses, moves and releases of this frame, in the order in which they happened.</summary>
    public static IReadOnlyList<PointerEvent> PointerEvents => PointerList;

    /// <summary>Keys and text of this frame, in the order in which they came. For text fields.</summary>
    public static IReadOnlyList<Keystroke> Keystrokes => KeystrokeList;

    /// <summary>Position of the mouse in screen pixels, y up.</summary>
    public static Vector2 MousePosition { get; private set; }

    /// <summary>Notches by which the mouse wheel turned in this frame. Up is positive.</summary>
    public static float WheelNotches { get; private set; }

    /// <summary>Text that an input method is still composing.</summary>
    public static string UnfinishedWord { get; private set; } = "";

    /// <summary>True while a text field has the keyboard. Meanwhile everything outside of the field sees no key as held or pressed.</summary>
    public static bool IsTyping { get; private set; }

    /// <summary>The window's text input. Null in tests.</summary>
    public static ITextInput? TextInput { get; set; }

    /// <summary>Movement by arrow keys, WASD or the gamepad's left stick, from −1 (left) to 1 (right).</summary>
    public static float HorizontalAxis => GetAxis(Key.Right, Key.D, Key.Left, Key.A, stick.X);

    /// <summary>Movement by arrow keys, WASD or the gamepad's left stick, from −1 (down) to 1 (up).</summary>
    public static float VerticalAxis => GetAxis(Key.Up, Key.W, Key.Down, Key.S, stick.Y);

    /// <summary>True while the key is down. Also true when it went down and up again within this frame, so that short taps count.</summary>
    public static bool IsHeld(Key key) => !IsTyping && (HeldKeys[(int)key] || KeysPressedThisFrame[(int)key]);

    /// <summary>True when the key went down in this frame.</summary>
    public static bool IsPressedThisFrame(Key key) => !IsTyping && KeysPressedThisFrame[(int)key];

    /// <summary>Like <see cref="IsPressedThisFrame"/>, but true only for the first caller in a frame, so that one press does one thing.</summary>
    public static bool ConsumePress(Key key)
    {
        if (!IsPressedThisFrame(key)) return false;
        KeysPressedThisFrame[(int)key] = false;
        return true;
    }

    /// <summary>True when a key, a mouse button or a finger went down in this frame.</summary>
    public static bool HasPressThisFrame()
    {
        foreach (var stroke in KeystrokeList)
            if (stroke.Press is { Repeat: false }) return true;
        foreach (var e in PointerList)
            if (e.Action == PointerAction.Press) return true;
        return false;
    }

    /// <summary>Gives the keyboard to a text field. Call it again when the caret moved.</summary>
    /// <param name="textLine">Where the next characters will appear, in screen pixels.</param>
    public static void BeginTyping(in Rect textLine)
    {
        IsTyping = true;
        TextInput?.Begin(textLine);
    }

    public static void EndTyping()
    {
        IsTyping = false;
        UnfinishedWord = "";
        // Otherwise the key that ended the typing would also act in the game.
        Array.Clear(HeldKeys);
        Array.Clear(KeysPressedThisFrame);
        TextInput?.End();
    }

    // The window and tests report input with the following methods.

    public static void ReportKeyDown(Key key, bool shift = false, bool control = false, bool repeat = false)
    {
        if (key == Key.None) return;
        KeystrokeList.Add(new Keystroke(new KeyPress(key, shift, control, repeat)));
        if (repeat) return;
        HeldKeys[(int)key] = true;
        KeysPressedThisFrame[(int)key] = true;
    }

    public static void ReportKeyUp(Key key) => HeldKeys[(int)key] = false;

    public static void ReportStick(Vector2 value) => stick = value;

    public static void ReportPointer(int id, PointerAction action, Vector2 position)
    {
        if (id == 0) MousePosition = position;
        if (action == PointerAction.Press) pressedPointerCount++;
        else if (action != PointerAction.Move) pressedPointerCount = Math.Max(pressedPointerCount - 1, 0);
        PointerList.Add(new PointerEvent(id, action, position));
    }

    public static void ReportWheel(float notches) => WheelNotches += notches;

    public static void ReportText(string text)
    {
        KeystrokeList.Add(new Keystroke(Typed: text));
        UnfinishedWord = "";
    }

    public static void ReportUnfinishedWord(string text)
    {
        KeystrokeList.Add(new Keystroke(UnfinishedWord: text));
        UnfinishedWord = text;
    }

    /// <summary>Forgets the events of the frame that ends. Keys that are held stay held.</summary>
    public static void EndFrame()
    {
        if (pressedPointerCount > 0 || HasPressThisFrame() || HorizontalAxis != 0 || VerticalAxis != 0) LastActivityTime = Clock.UtcNow;
        Array.Clear(KeysPressedThisFrame);
        PointerList.Clear();
        KeystrokeList.Clear();
        WheelNotches = 0;
    }

    /// <summary>Forgets everything that is held. Call it when the window lost the focus, because no releases will be reported then.</summary>
    public static void ReleaseKeysAndPointers()
    {
        Array.Clear(HeldKeys);
        Array.Clear(KeysPressedThisFrame);
        stick = default;
        pressedPointerCount = 0;
    }

    private static float GetAxis(Key positive, Key otherPositive, Key negative, Key otherNegative, float analog)
    {
        float keys = 0;
        if (IsHeld(positive) || IsHeld(otherPositive)) keys++;
        if (IsHeld(negative) || IsHeld(otherNegative)) keys--;
        return keys != 0 ? keys : analog;
    }

    private static void Reset()
    {
        ReleaseKeysAndPointers();
        EndFrame();
        LastActivityTime = Clock.UtcNow;
        MousePosition = default;
        UnfinishedWord = "";
        IsTyping = false;
    }
}
