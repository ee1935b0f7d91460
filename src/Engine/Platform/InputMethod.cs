using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>
/// The player's input method on X11. SDL goes on using one that has ended, and crashes. So SDL gets Xlib's own, which knows
/// accents and never ends, and only while somebody writes the game speaks to the player's, and hears of its end. All this may go
/// with SDL 3.4.14.
/// </summary>
internal static unsafe partial class InputMethod
{
    private const string Library = "libX11.so.6", Variable = "XMODIFIERS";
    private const int KeyPress = 2, Characters = 0;

    /// <summary>It shows within the field what it composes; one that can't uses a window of its own.</summary>
    private static readonly nint[] Styles = [0x402, 0x408];

    /// <summary>SDL's events only point at their texts.</summary>
    private static readonly Queue<nint> Texts = [];

    private static nint context;
    private static string composed = "";

    public static bool OpenDisplay()
    {
        if (!OperatingSystem.IsLinux()) return SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        var own = Environment.GetEnvironmentVariable(Variable);
        // Xlib takes the first name; on Wayland SDL still finds the player's.
        SDL_setenv_unsafe(Variable, "@im=none" + own, 1);
        var opened = SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        if (own == null) SDL_unsetenv_unsafe(Variable);
        else SDL_setenv_unsafe(Variable, own, 1);
        return opened;
    }

    /// <summary>Keys go to it from now on. Xlib asks only whoever came last, so SDL has to be there already.</summary>
    public static void Begin(SDL_Window* window)
    {
        if (SDL_GetCurrentVideoDriver() != "x11" || Environment.GetEnvironmentVariable(Variable)?.Contains("@im=") != true) return;
        if (context == 0) Open(SDL_GetWindowProperties(window));
        if (context != 0) XSetICFocus(context);
    }

    /// <summary>Where in the window its list of candidates may begin.</summary>
    public static void Place(int x, int y)
    {
        // Xlib waits for the answer, and letters that come with it would show only at the next key.
        if (context == 0 || composed.Length > 0) return;
        var point = stackalloc short[] { (short)x, (short)y };
        var place = XVaCreateNestedList(0, Name("spotLocation"u8), (nint)point, 0, 0, 0, 0, 0, 0, 0);
        XSetICValues(context, Name("preeditAttributes"u8), place, 0);
        XFree(place);
    }

    public static void Forget()
    {
        if (context != 0) XFree(Xutf8ResetIC(context));
    }

    public static void End()
    {
        if (context != 0) XUnsetICFocus(context);
    }

    /// <summary>Finished words come as a press of no key. False keeps the event from SDL.</summary>
    public static bool Take(nint e)
    {
        var key = (KeyEvent*)e;
        if (context == 0 || key->Kind != KeyPress || key->Code != 0) return true;
        // Unfiltered, Xlib would go on waiting for it and take the next key for it.
        if (XFilterEvent(e, 0) != 0) return false;
        const int room = 1024;
        var text = stackalloc byte[room];
        nint symbol, status;
        var length = Xutf8LookupString(context, e, text, room, &symbol, &status);
        // A text too long for the room only tells its length.
        if (length is > 0 and <= room) Tell(SDL_EventType.SDL_EVENT_TEXT_INPUT, Marshal.PtrToStringUTF8((nint)text, length));
        return false;
    }

    private static void Open(SDL_PropertiesID window)
    {
        // Xlib finds methods by the language of the process, which is none at first.
        setlocale(Characters, "");
        XSetLocaleModifiers("");
        var method = XOpenIM(SDL_GetPointerProperty(window, SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0), 0, 0, 0);
        if (method == 0) return;
        var id = (nint)SDL_GetNumberProperty(window, SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);
        var ends = stackalloc nint[] { 0, (nint)(delegate* unmanaged<nint, nint, nint, void>)&OnEnd };
        var draws = stackalloc nint[] { 0, (nint)(delegate* unmanaged<nint, nint, Change*, void>)&OnDraw };
        var rest = stackalloc nint[] { 0, (nint)(delegate* unmanaged<nint, nint, nint, int>)&OnRest };
        var calls = XVaCreateNestedList(0, Name("preeditDrawCallback"u8), (nint)draws, Name("preeditStartCallback"u8), (nint)rest,
            Name("preeditDoneCallback"u8), (nint)rest, Name("preeditCaretCallback"u8), (nint)rest, 0);
        foreach (var style in Styles)
        {
            if (context != 0) break;
            context = XCreateIC(method, Name("inputStyle"u8), style, Name("clientWindow"u8), id, Name("focusWindow"u8), id,
                Name("destroyCallback"u8), (nint)ends, Name("preeditAttributes"u8), calls, 0);
        }
        XFree(calls);
        if (context == 0) XCloseIM(method);
    }

    [UnmanagedCallersOnly]
    private static void OnEnd(nint source, nint data, nint none)
    {
        context = 0;
        Compose("");
    }

    [UnmanagedCallersOnly]
    private static void OnDraw(nint source, nint data, Change* change)
    {
        // The letters are the fourth field of their record; without any, only their look changes.
        var text = change->Text == null ? "" : Marshal.PtrToStringUTF8(change->Text[3]);
        if (text == null) return;
        var first = Math.Clamp(change->First, 0, composed.Length);
        Compose(composed.Remove(first, Math.Clamp(change->Length, 0, composed.Length - first)).Insert(first, text));
    }

    /// <summary>Asked before the first letter, −1 allows words of any length.</summary>
    [UnmanagedCallersOnly]
    private static int OnRest(nint source, nint data, nint none) => -1;

    private static void Compose(string text) => Tell(SDL_EventType.SDL_EVENT_TEXT_EDITING, composed = text);

    /// <summary>By way of SDL, or words would overtake keys.</summary>
    private static void Tell(SDL_EventType type, string text)
    {
        var e = new SDL_Event { type = (uint)type };
        e.text.text = (byte*)Marshal.StringToCoTaskMemUTF8(text);
        Texts.Enqueue((nint)e.text.text);
        SDL_PushEvent(&e);
        if (Texts.Count > 100) Marshal.FreeCoTaskMem(Texts.Dequeue());
    }

    /// <summary>Constants stand still and end with a zero.</summary>
    private static nint Name(ReadOnlySpan<byte> name) => (nint)Unsafe.AsPointer(ref MemoryMarshal.GetReference(name));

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
    private static partial nint XVaCreateNestedList(int unused, nint name, nint value, nint name2, nint value2, nint name3, nint value3,
        nint name4, nint value4, nint end);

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

    /// <summary>The library's own record of a change to what is being composed.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private readonly struct Change
    {
        public readonly int Caret, First, Length;
        public readonly nint* Text;
    }

    /// <summary>The library's own record of a key.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private readonly struct KeyEvent
    {
        public readonly int Kind;
        public readonly nuint Serial;
        public readonly int Sent;
        public readonly nint Display;
        public readonly nuint Window, Root, Child, Time;
        public readonly int X, Y, RootX, RootY;
        public readonly uint Held, Code;
    }
}
