using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Save;
using Lampwarren.Tests.Save;

namespace Lampwarren.Bench.Save;

/// <summary>
/// "SaveFullDisk DIR" fills the disk of a folder until saving fails, and then frees the space again. Give it a small disk of its own:
/// "mount -t tmpfs -o size=4m none DIR". "SaveFullDisk DIR readonly" tries a folder in which nothing can be written, and only saves once.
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
        var filler = Path.Combine(args[0], "filler");
        if (args.Length == 1)
        {
            manager.Data = SaveTrees.CreateLong();
            try
            {
                using var file = File.Create(filler, 1);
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
        Console.WriteLine($"errors logged: {Log.ProblemCount}, old save untouched: "
            + File.ReadAllBytes(UserDataManager.SavePath).AsSpan().SequenceEqual(before));
        if (args.Length > 1) return;

        File.Delete(filler);
        manager.SaveIfDirty();
        manager.Load();
        Console.WriteLine($"with room again the data was still there and is saved: {manager.Data.Camp.Lv == 7}");
    }
}
