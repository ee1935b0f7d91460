using System.Diagnostics;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Save.Json;
using Lampwarren.Tests.Save;

namespace Lampwarren.Bench.Save;

/// <summary>
/// Measures how long a frame takes to prepare the save of a very long game (1 MiB of text), without writing the file. It should take at
/// most 4 ms. It prints the times right after the start, when this code is still slow, and then those of a game that has run for a while.
/// </summary>
[Command("SaveEncoding")]
public static class SaveEncodingBenchmark
{
    public static void Run(string[] args)
    {
        if (args is ["start", var home])
        {
            MeasureFirstSavesAfterStart(home);
            return;
        }
        var folder = Directory.CreateTempSubdirectory("lampwarren").FullName;
        UserDataManager.SaveDirectory = folder;
        UserDataManager.Instance.Data = TestSaves.CreateSaveOfLongGame();
        UserDataManager.Instance.SaveImmediate();
        // Measure the first saves in a new process, because in this one the code for saving has already been compiled.
        Process.Start("dotnet", [typeof(SaveEncodingBenchmark).Assembly.Location, "SaveEncoding", "start", folder]).WaitForExit();
        MeasureEncodingInWarmGame();
        Directory.Delete(folder, recursive: true);
    }

    private static void MeasureFirstSavesAfterStart(string folder)
    {
        UserDataManager.SaveDirectory = folder;
        var start = Stopwatch.GetTimestamp();
        UserDataManager.Instance.Load();
        Console.WriteLine($"loading {Stopwatch.GetElapsedTime(start).TotalMilliseconds:F1} ms");
        for (var i = 0; i < 6; i++)
        {
            // Wait until the previous save has been written.
            Thread.Sleep(1500);
            start = Stopwatch.GetTimestamp();
            UserDataManager.Instance.SaveOnWorkerThread();
            Console.WriteLine($"regular save {i + 1}: {Stopwatch.GetElapsedTime(start).TotalMilliseconds:F1} ms");
        }
        StaticFieldReset.RunAll();
    }

    /// <summary>Measures the encoding of a save when its code has been compiled and optimised, as in a game that has run for a while.</summary>
    private static void MeasureEncodingInWarmGame()
    {
        var json = new JsonOutput();
        var tree = TestSaves.CreateSaveOfLongGame();
        var file = new byte[4 << 20]; // 4 MiB, more than this save needs
        var textTimes = new double[600];
        var allTimes = new double[textTimes.Length];
        var garbageOfLastRound = 0L;
        for (var i = 0; i < allTimes.Length; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            json.Clear();
            UserDataJson.Write(tree, json);
            textTimes[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            SaveFile.Encode(json.Written, file.AsSpan(0, SaveFile.GetEncodedSize(json.Written.Length)));
            allTimes[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            garbageOfLastRound = GC.GetAllocatedBytesForCurrentThread() - before;
            // Give the runtime time to optimise the code in the background.
            if (i % 10 == 0) Thread.Sleep(5);
        }
        Console.WriteLine($"{json.Written.Length / 1024} KiB of text, {garbageOfLastRound / 1024} KiB of garbage");
        PrintTimes("text", textTimes);
        PrintTimes("text, checksum, cipher", allTimes);
    }

    private static void PrintTimes(string name, double[] times)
    {
        // Leave out the first 100 measurements, because the code wasn't fully optimised then.
        var late = times[100..];
        Array.Sort(late);
        Console.WriteLine($"{name}: fastest {late[0]:F2} ms, median {late[late.Length / 2]:F2} ms, 99th of 100 {late[late.Length * 99 / 100]:F2} ms");
    }
}
