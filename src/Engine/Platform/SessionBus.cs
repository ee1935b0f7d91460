using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>Opens the display without the delay that a missing message bus (D-Bus) would cause on Linux.</summary>
internal static class SessionBus
{
    private const string AddressVariable = "DBUS_SESSION_BUS_ADDRESS";
    public static bool TryOpenDisplayWithoutStartingDBus()
    {
        // While SDL opens the display, it asks the desktop for its theme over the message bus (D-Bus). If no bus is running, SDL would start one together with
        // some desktop services, and the first frame would have to wait for them. So let SDL believe that the bus is disabled.
        var hasNoBus = OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable(AddressVariable) == null && !HasBusFile();
        // Set the variable through SDL, because .NET only changes its own copy of the environment.
        if (hasNoBus) SDL_setenv_unsafe(AddressVariable, "disabled:", 1);
        var opened = InputMethod.TryOpenDisplayAvoidingSdlCrash();
        if (hasNoBus) SDL_unsetenv_unsafe(AddressVariable);
        return opened;

        // While a bus is running, it usually listens at this file.
        static bool HasBusFile() => Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is { } runtimeFolder && File.Exists(Path.Join(runtimeFolder, "bus"));
    }
}
