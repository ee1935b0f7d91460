using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Save;
using Lampwarren.Tests.Save;

namespace Lampwarren.Bench.Save;

/// <summary>
/// Fills the disk of the folder it is told until saving fails, then makes room again. Give it a small one of its own:
/// "mount -t tmpfs -o size=4m none DIR". With "readonly" as second word it only saves once, for a folder that can't be
/// written.
/// </summary>
public static class SaveFullDisk
{
    public static void Run(string[] args)
    {
        StaticReset.RunAll();
        UserDataManager.SaveDirectory = args.GetRequired(0);
        var manager = UserDataManager.Instance;
        manager.Load();
        var before = File.ReadAllBytes(UserDataManager.SavePath);
        var ballast = Path.Combine(args[0], "ballast");
        if (args.Length == 1)
        {
            manager.Data = SaveTrees.Long();
            try
            {
                using var file = File.Create(ballast, 1);
                for (var bytes = new byte[1024]; ;) file.Write(bytes);
            }
            catch (IOException e)
            {
                Console.WriteLine("disk full: " + e.Message);
            }
        }
        Log.ClearProblems();
        manager.Data.Camp.Lv = 7;
        manager.SaveImmediate();
        Console.WriteLine($"errors logged: {Log.Problems}, old save untouched: "
            + File.ReadAllBytes(UserDataManager.SavePath).AsSpan().SequenceEqual(before));
        if (args.Length > 1) return;

        File.Delete(ballast);
        manager.SaveIfDirty();
        manager.Load();
        Console.WriteLine($"with room again the data was still there and is saved: {manager.Data.Camp.Lv == 7}");
    }
}
