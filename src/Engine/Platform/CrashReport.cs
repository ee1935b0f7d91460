using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Platform;

/// <summary>Copies the log after a crash, because the next starts of the game would overwrite it.</summary>
internal static class CrashReport
{
    public static string WriteAndGetMessage(Exception reason)
    {
        Log.Exception(reason, "the game ended");
        var path = Path.Combine(DataFolder.Path, "crash.log");
        try
        {
            File.Copy(Path.Combine(DataFolder.Path, GameProgram.LogFileName), path, true);
            return "Lampwarren had to stop. Your progress is saved. There is a report in " + path;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, "no crash report");
            return "Lampwarren had to stop. Your progress is saved.";
        }
    }
}
