using EngineLog = Lampwarren.Engine.Diagnostics.Log;

namespace Lampwarren.Game.Core.Events;

/// <summary>The log of everything that talks to platform services.</summary>
public static class SdkLog
{
    public const string Tag = "[SDK] ";

    public static void Log(string message) => EngineLog.Info(Tag + message);

    public static void Warn(string message) => EngineLog.Warn(Tag + message);

    public static void Error(string message) => EngineLog.Error(Tag + message);

    /// <summary>Calls a service. What it throws is logged and goes no further; false then.</summary>
    public static bool Try(string what, Action call)
    {
        try
        {
            call();
            return true;
        }
        catch (Exception e)
        {
            Error($"{what}: {e.Message}");
            return false;
        }
    }
}
