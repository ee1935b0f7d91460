using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>
/// While SDL opens the display it asks the desktop for its theme, over the session's bus. Where no session has one, that
/// would start a bus and a desktop's services only for the game, and hold up its first picture.
/// </summary>
internal static class SessionBus
{
    private const string Address = "DBUS_SESSION_BUS_ADDRESS";

    public static bool OpenDisplay()
    {
        var none = OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable(Address) == null
            && !(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is { } own && File.Exists(Path.Join(own, "bus")));
        // SDL reads the system's own variables, which .NET only copies.
        if (none) SDL_setenv_unsafe(Address, "disabled:", 1);
        var opened = InputMethod.OpenDisplay();
        if (none) SDL_unsetenv_unsafe(Address);
        return opened;
    }
}
