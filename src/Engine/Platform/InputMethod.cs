using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

// An input method lets players write characters that aren't on the keyboard, for example Korean or Chinese ones. The player
// composes a word, and the finished word is then sent to the game.
//
// On X11, SDL 3 crashes if the player's input method ends while the game runs. So SDL only gets the built-in method of the X library,
// which handles accents and never ends. This class talks to the player's own input method instead, only while a text field is
// active, and is notified when it ends. All of this can be removed when SDL has fixed the crash, probably with version 3.4.14.

/// <summary>Connects text fields to the player's input method on X11.</summary>
internal static unsafe partial class InputMethod
{
    private const string Library = "libX11.so.6", XModifiers = "XMODIFIERS";
    private const int KeyPressEvent = 2, CharacterLocaleCategory = 0;

    // Values for XNInputStyle, which says who shows the unfinished word: the game's text field, or the input method in a window of its own.
    private const nint ShownByTextField = 0x402, ShownByInputMethod = 0x408;

    /// <summary>Texts to which events in SDL's queue point. Each text is freed 100 texts later, when its event has long been handled.</summary>
    private static readonly Queue<nint> QueuedEventTexts = [];

    private static nint context;
    private static string unfinishedWord = "";

    /// <summary>Starts SDL's video, and with it the connection to the display. On X11, SDL doesn't get the player's input method.</summary>
    public static bool TryOpenDisplayAvoidingSdlCrash()
    {
        if (!OperatingSystem.IsLinux()) return SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        var playersMethod = Environment.GetEnvironmentVariable(XModifiers);
        // On X11, SDL crashes when the program of the player's input method ends, so SDL must not use it there.
        // Put "none" before its name, for example "@im=none@im=fcitx". On X11 the first name counts, so SDL uses only the built-in method of the
        // X library. On Wayland the last name counts, so SDL uses the player's own method.
        SDL_setenv_unsafe(XModifiers, "@im=none" + playersMethod, overwrite: 1);
        var opened = SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        // Restore the player's own value, because Connect needs it later.
        if (playersMethod == null) SDL_unsetenv_unsafe(XModifiers);
        else SDL_setenv_unsafe(XModifiers, playersMethod, overwrite: 1);
        return opened;
    }

    /// <summary>
    /// Sends key presses to the player's input method. Call it after SDL has activated the built-in method, because key presses go only to
    /// the method that was activated last.
    /// </summary>
    public static void Activate(SDL_Window* window)
    {
        if (SDL_GetCurrentVideoDriver() != "x11" || Environment.GetEnvironmentVariable(XModifiers)?.Contains("@im=") != true) return;
        if (context == 0) ConnectToInputMethod(SDL_GetWindowProperties(window));
        if (context != 0) XSetICFocus(context);
    }

    public static void MoveCandidateList(int x, int y)
    {
        // The candidate list contains the words that the input method suggests. Don't move it while a word is being composed: that would delay
        // letters, which would then appear only at the next key press.
        if (context == 0 || unfinishedWord.Length > 0) return;
        // The X library calls the position "spotLocation". It expects a list of names and values, which ends at the first zero.
        var point = stackalloc short[] { (short)x, (short)y };
        var attributes = XVaCreateNestedList(unused: 0, PointerTo("spotLocation"u8), (nint)point);
        XSetICValues(context, PointerTo("preeditAttributes"u8), attributes, 0);
        XFree(attributes);
    }

    public static void DiscardUnfinishedWord()
    {
        if (context != 0) XFree(Xutf8ResetIC(context));
    }

    public static void Deactivate()
    {
        if (context != 0) XUnsetICFocus(context);
    }

    public static bool HandleEvent(nint e)
    {
        // Returns true if SDL should handle the event. Only a finished word from the input method is handled here. It arrives as a key press
        // without a key code.
        var key = (KeyEvent*)e;
        var isText = key->EventType == KeyPressEvent && key->KeyCode == 0;
        if (context == 0 || !isText) return true;
        // Always pass the event to XFilterEvent: otherwise the X library would swallow the next key press. If the result isn't 0, the library has handled
        // the event itself, and nothing is left to do.
        if (XFilterEvent(e, window: 0) != 0) return false;
        const int maxLength = 1024;
        var text = stackalloc byte[maxLength];
        nint symbol, status;
        var length = Xutf8LookupString(context, e, text, maxLength, &symbol, &status);
        // If the text is too long for the buffer, only its length is returned. Then ignore it.
        if (length is > 0 and <= maxLength) SendThroughSdl(SDL_EventType.SDL_EVENT_TEXT_INPUT, Marshal.PtrToStringUTF8((nint)text, length));
        return false;
    }

    private static void ConnectToInputMethod(SDL_PropertiesID window)
    {
        // The X library chooses the input method by the language of the process, which isn't set at first. The empty text stands for the
        // language of the system.
        setlocale(CharacterLocaleCategory, "");
        XSetLocaleModifiers("");
        var method = XOpenIM(SDL_GetPointerProperty(window, SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0), database: 0, 0, kind: 0);
        if (method == 0) return;
        var id = (nint)SDL_GetNumberProperty(window, SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);
        // The input method calls these functions when a word changes and when the method ends. The X library also demands functions for three
        // other moments, which the game doesn't need. Each callback is a pair: a value for the function, which is unused here, and the function.
        var endCallback = stackalloc nint[] { 0, (nint)(delegate* unmanaged<nint, nint, nint, void>)&OnInputMethodEnded };
        var textCallback = stackalloc nint[] { 0, (nint)(delegate* unmanaged<nint, nint, TextChange*, void>)&OnUnfinishedWordChanged };
        var unusedCallback = stackalloc nint[] { 0, (nint)(delegate* unmanaged<nint, nint, nint, int>)&DoNothing };
        var callbacks = XVaCreateNestedList(unused: 0,
            PointerTo("preeditDrawCallback"u8), (nint)textCallback, PointerTo("preeditStartCallback"u8), (nint)unusedCallback,
            PointerTo("preeditDoneCallback"u8), (nint)unusedCallback, PointerTo("preeditCaretCallback"u8), (nint)unusedCallback);
        // Create "context", the connection between the window and the input method. Not every method lets the text field show the unfinished word.
        foreach (var style in new[] { ShownByTextField, ShownByInputMethod })
        {
            context = XCreateIC(method, PointerTo("inputStyle"u8), style, PointerTo("clientWindow"u8), id, PointerTo("focusWindow"u8), id,
                PointerTo("destroyCallback"u8), (nint)endCallback, PointerTo("preeditAttributes"u8), callbacks, 0);
            if (context != 0) break;
        }
        XFree(callbacks);
        if (context == 0) XCloseIM(method);
    }

    [UnmanagedCallersOnly]
    private static void OnInputMethodEnded(nint source, nint data, nint unused)
    {
        context = 0;
        SetUnfinishedWord("");
    }

    [UnmanagedCallersOnly]
    private static void OnUnfinishedWordChanged(nint source, nint data, TextChange* change)
    {
        // The X library passes the new text in a record, an XIMText. Without one, text was only deleted.
        const int textField = 3;
        var text = change->InsertedTextRecord == null ? "" : Marshal.PtrToStringUTF8(change->InsertedTextRecord[textField]);
        if (text == null) return; // Only the formatting of the word has changed.
        var start = Math.Clamp(change->ChangeStart, 0, unfinishedWord.Length);
        var replacedLength = Math.Clamp(change->ChangeLength, 0, unfinishedWord.Length - start);
        SetUnfinishedWord(unfinishedWord.Remove(start, replacedLength).Insert(start, text));
    }

    /// <summary>When a word begins, the X library reads the result as the maximum length of the word. −1 means unlimited.</summary>
    [UnmanagedCallersOnly]
    private static int DoNothing(nint source, nint data, nint unused) => -1;

    private static void SetUnfinishedWord(string text)
    {
        unfinishedWord = text;
        SendThroughSdl(SDL_EventType.SDL_EVENT_TEXT_EDITING, text);
    }

    /// <summary>Sends the text through SDL's queue, because otherwise it would overtake key presses that are still waiting there.</summary>
    private static void SendThroughSdl(SDL_EventType type, string text)
    {
        var e = new SDL_Event { type = (uint)type };
        e.text.text = (byte*)Marshal.StringToCoTaskMemUTF8(text);
        QueuedEventTexts.Enqueue((nint)e.text.text);
        SDL_PushEvent(&e);
        if (QueuedEventTexts.Count > 100) Marshal.FreeCoTaskMem(QueuedEventTexts.Dequeue());
    }

    /// <summary>Returns a pointer to a constant string. Constants never move in memory and end with a zero.</summary>
    private static nint PointerTo(ReadOnlySpan<byte> name) => (nint)Unsafe.AsPointer(ref MemoryMarshal.GetReference(name));

    [LibraryImport("libc.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint setlocale(int category, string name);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XSetLocaleModifiers(string modifiers);

    [LibraryImport(Library)]
    private static partial nint XOpenIM(nint display, nint database, nint name, nint kind);

    [LibraryImport(Library)]
    private static partial int XCloseIM(nint method);

    [LibraryImport(Library)]
    private static partial nint XCreateIC(nint method, nint name, nint value, nint name2, nint value2, nint name3, nint value3,
        nint name4, nint value4, nint name5, nint value5, nint end);

    [LibraryImport(Library)]
    private static partial nint XSetICValues(nint context, nint name, nint value, nint end);

    [LibraryImport(Library)]
    private static partial nint XVaCreateNestedList(int unused, nint name, nint value, nint name2 = 0, nint value2 = 0,
        nint name3 = 0, nint value3 = 0, nint name4 = 0, nint value4 = 0, nint end = 0);

    [LibraryImport(Library)]
    private static partial void XSetICFocus(nint context);

    [LibraryImport(Library)]
    private static partial void XUnsetICFocus(nint context);

    [LibraryImport(Library)]
    private static partial nint Xutf8ResetIC(nint context);

    [LibraryImport(Library)]
    private static partial int Xutf8LookupString(nint context, nint e, byte* text, int size, nint* symbol, nint* status);

    [LibraryImport(Library)]
    private static partial int XFilterEvent(nint e, nuint window);

    [LibraryImport(Library)]
    private static partial int XFree(nint data);

    /// <summary>Has the layout of XIMPreeditDrawCallbackStruct in the X library.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private readonly struct TextChange
    {
        public readonly int Caret, ChangeStart, ChangeLength;
        public readonly nint* InsertedTextRecord;
    }

    /// <summary>Has the layout of XKeyEvent in the X library.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private readonly struct KeyEvent
    {
        public readonly int EventType;
        public readonly nuint LastRequestSerial;
        public readonly int IsFromOtherProgram;
        public readonly nint Display;
        public readonly nuint WindowId, RootWindowId, ChildWindowId, TimeMs;
        public readonly int X, Y, RootX, RootY;
        public readonly uint HeldModifiers, KeyCode;
    }
}
