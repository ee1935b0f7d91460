using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Platform;

/// <summary>Keeps the log of a game that broke, its reason included, where the next starts don't overwrite it.</summary>
internal static class CrashReport
{
    /// <returns>What the player should know.</returns>
    public static string Write(Exception reason)
    {
        Log.Exception(reason, "the game ended");
        var path = Path.Combine(DataFolder.Path, "crash.log");
        try
        {
            File.Copy(Path.Combine(DataFolder.Path, GameProgram.LogName), path, true);
            return "Lampwarren had to stop. What you reached is saved; what happened stands in " + path;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, "no crash report");
            return "Lampwarren had to stop. What you reached is saved.";
        }
    }
}
