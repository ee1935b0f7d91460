using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Save;
using Lampwarren.Tests.Save;

namespace Lampwarren.Bench.Save;

/// <summary>
/// "SaveFullDisk DIR" fills the disk of a folder until saving fails, and then frees the space again. Give it a small disk of its own:
/// "mount -t tmpfs -o size=4m none DIR". "SaveFullDisk DIR readonly" tries a folder in which nothing can be written, and only saves once.
/// </summary>
[Command("SaveFullDisk")]
public static class FullDiskTest
{
    public static void Run(string[] args)
    {
        const int NewLevel = 7;
        var folder = args.GetRequired(0);
        // The second word is "readonly". Saving then fails even though the disk isn't full.
        var isFolderReadOnly = args.Length > 1;
        StaticFieldReset.RunAll();
        UserDataManager.SaveDirectory = folder;
        var manager = UserDataManager.Instance;
        manager.Load();
        var oldSave = File.ReadAllBytes(UserDataManager.SavePath);
        var filler = Path.Combine(folder, "filler");
        if (!isFolderReadOnly)
        {
            manager.Data = TestSaves.CreateSaveOfLongGame();
            FillDisk(filler);
        }
        // This save must fail. The game must log that and keep the old file.
        Log.ClearProblems();
        manager.Data.Camp.Lv = NewLevel;
        manager.SaveImmediate();
        Console.WriteLine($"errors logged: {Log.ProblemCount}, old save untouched: "
            + File.ReadAllBytes(UserDataManager.SavePath).AsSpan().SequenceEqual(oldSave));
        if (isFolderReadOnly) return;
        File.Delete(filler);
        manager.SaveIfDirty();
        manager.Load();
        Console.WriteLine($"with room again the data was still there and is saved: {manager.Data.Camp.Lv == NewLevel}");
    }

    private static void FillDisk(string path)
    {
        try
        {
            // This size turns buffering off. Otherwise the last bytes would stay in memory, and the disk would have some room left.
            using var file = File.Create(path, bufferSize: 1);
            var bytes = new byte[1024];
            while (true) file.Write(bytes);
        }
        catch (IOException e)
        {
            Console.WriteLine("disk full: " + e.Message);
        }
    }
}
