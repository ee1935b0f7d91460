using System.Diagnostics;
using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Bench.Save;

/// <summary>
/// "SaveKilled [KILLS]" starts a process that saves without a pause, and kills it at a random moment. It does so 2,000 times by default. Each
/// time, the next start must load a complete save that contains at least the last finished write.
/// </summary>
[Command("SaveKilled")]
public static class KillWhileSavingTest
{
    private const int ParallelSavingProcessCount = 4;
    /// <summary>There is only one save manager, so the threads take turns in loading.</summary>
    private static readonly Lock SaveManagerLock = new();

    public static void Run(string[] args)
    {
        if (args is ["child", var folder])
        {
            SaveUntilProcessIsKilled(folder);
            return;
        }
        var kills = args.Length > 0 ? int.Parse(args[0], CultureInfo.InvariantCulture) : 2000;
        var (loadedBackups, loadedLastFinishedWrites) = (0, 0);
        Parallel.For(0, ParallelSavingProcessCount, new ParallelOptions { MaxDegreeOfParallelism = ParallelSavingProcessCount }, worker =>
        {
            var home = Directory.CreateTempSubdirectory("lampwarren").FullName;
            var random = new Random(Seed: worker);
            for (var i = worker; i < kills; i += ParallelSavingProcessCount)
            {
                var lastFinishedWrite = KillAndGetLastFinishedWrite(home, random);
                lock (SaveManagerLock)
                {
                    var data = Load(home);
                    var loadedWrite = data.Common.SaveCount;
                    if (UserDataManager.Instance.IsNewData || !IsFromSingleWrite(data) || loadedWrite < lastFinishedWrite)
                        throw new InvalidOperationException($"{home}: {lastFinishedWrite} writes had returned, {loadedWrite} found.");
                    // If the main file doesn't exist, the game was killed just before the new file got its name.
                    if (!File.Exists(UserDataManager.SavePath)) loadedBackups++;
                    else if (loadedWrite == lastFinishedWrite) loadedLastFinishedWrites++;
                }
            }
            Directory.Delete(home, recursive: true);
        });
        Console.WriteLine($"{kills} kills, no save lost; {loadedBackups} loaded from the backup, "
            + $"{loadedLastFinishedWrites} contained exactly the last finished write, the others the one that was begun after it");
    }

    private static void SaveUntilProcessIsKilled(string folder)
    {
        var data = Load(folder);
        for (var i = 0; ; i++)
        {
            // Write the same number everywhere. A save with different numbers would be a mixture of two writes.
            var count = data.Common.SaveCount + 1;
            data.Currency.Gem = count;
            data.Cave.Broke = [.. Enumerable.Repeat(count, ChooseBrokenWallCount(count))];
            data.Shop.AdGemAt = count;
            // Every third save is written in the background. It isn't reported, because it isn't finished when the call returns.
            if (i % 3 == 1)
            {
                UserDataManager.Instance.SaveOnWorkerThread();
                continue;
            }
            UserDataManager.Instance.SaveImmediate();
            Console.WriteLine(count.ToString(CultureInfo.InvariantCulture));
        }
    }

    /// <summary>Starts a process that saves, and kills it. Returns the number of the last write that was finished before.</summary>
    private static int KillAndGetLastFinishedWrite(string saveFolder, Random random)
    {
        using var child = Process.Start(new ProcessStartInfo("dotnet")
        {
            ArgumentList = { typeof(KillWhileSavingTest).Assembly.Location, "SaveKilled", "child", saveFolder },
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        // Read the log and ignore it. Otherwise the process would stop when the pipe is full.
        child.ErrorDataReceived += (_, _) => { };
        child.BeginErrorReadLine();
        // The first line appears when the first save is finished.
        var lastFinishedWrite = int.Parse(child.StandardOutput.ReadLine()!, CultureInfo.InvariantCulture);
        Thread.Sleep(TimeSpan.FromMilliseconds(random.NextDouble() * 40));
        child.Kill();
        while (child.StandardOutput.ReadLine() is { } line)
        {
            // The last line may be cut short by the kill.
            if (int.TryParse(line, CultureInfo.InvariantCulture, out var count)) lastFinishedWrite = Math.Max(lastFinishedWrite, count);
        }
        child.WaitForExit();
        return lastFinishedWrite;
    }

    /// <summary>Loads the save in a folder as a newly started game does.</summary>
    internal static UserData Load(string saveFolder)
    {
        StaticFieldReset.RunAll();
        UserDataManager.SaveDirectory = saveFolder;
        UserDataManager.Instance.Load();
        return UserDataManager.Instance.Data;
    }

    /// <summary>Returns the length of Cave.Broke in a save. It differs from one write to the next, so that the size of the file changes.</summary>
    private static int ChooseBrokenWallCount(int saveNumber) => saveNumber * 37 % 5000;

    /// <summary>Returns whether all parts of the save are from the same write.</summary>
    private static bool IsFromSingleWrite(UserData data)
    {
        var count = data.Common.SaveCount;
        return data.Currency.Gem == count && data.Shop.AdGemAt == count
                && data.Cave.Broke.Count == ChooseBrokenWallCount(count) && data.Cave.Broke.TrueForAll(cell => cell == count);
    }
}
