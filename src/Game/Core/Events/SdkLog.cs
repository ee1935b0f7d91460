/*
 * Writes log messages under one shared tag, and turns an exception from a service call into a
 * logged error and false.
 */
using EngineLog = Lampwarren.Engine.Diagnostics.Log;

namespace Lampwarren.Game.Core.Events;

public static class SdkLog
{
    public const string Tag = "[SDK] ";

    public static void Log(string message) => EngineLog.Info(Tag + message);

    public static void Warn(string message) => EngineLog.Warn(Tag + message);

    public static void Error(string message) => EngineLog.Error(Tag + message);

    /// <summary>Calls a service. If it throws an exception, logs it and returns false.</summary>
    public static bool TryCall(string what, Action call)
    {
        try
        {
            call();
            // True means only that the call returned without throwing; exceptions in callbacks
            // that run later aren't caught here.
            return true;
        }
        catch (Exception e)
        {
            Error($"{what}: {e.Message}");
            return false;
        }
    }
}
