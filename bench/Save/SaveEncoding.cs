/*
 * Measures saving in two processes, both entered through Run. The parent writes a long save into a
 * temporary folder and starts this assembly again with "start" and that folder; the child loads
 * the save and times six regular saves. Once the child has ended, the parent times the encoding
 * alone in a loop and prints the spread. The save must be on disk before the child starts, and the
 * folder must outlive it.
 */
using System.Diagnostics;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Save.Json;
using Lampwarren.Tests.Save;

namespace Lampwarren.Bench.Save;

/// <summary>
/// What saving a very long game (1 MiB of text) costs the frame before the disk is asked: at most 4 ms. First the
/// field's regular saves as a player meets them after the start, then the steady state.
/// </summary>
public static class SaveEncoding
{
    public static void Run(string[] args)
    {
        var folder = Directory.CreateTempSubdirectory("lampwarren").FullName;
        if (args is ["start", var home]) StartLikeAGame(home);
        else
        {
            UserDataManager.SaveDirectory = folder;
            UserDataManager.Instance.Data = SaveTrees.Long();
            UserDataManager.Instance.SaveImmediate();
            // A new process has compiled none of the saving code yet, so its first saves show the
            // cost after a start.
            Process.Start("dotnet", [typeof(SaveEncoding).Assembly.Location, nameof(SaveEncoding), "start", folder])
                .WaitForExit();
            Steady();
        }
        Directory.Delete(folder, true);
    }

    private static void StartLikeAGame(string folder)
    {
        UserDataManager.SaveDirectory = folder;
        var start = Stopwatch.GetTimestamp();
        UserDataManager.Instance.Load();
        Console.WriteLine($"loading {Stopwatch.GetElapsedTime(start).TotalMilliseconds:F1} ms");
        for (var i = 0; i < 6; i++)
        {
            Thread.Sleep(1500);
            start = Stopwatch.GetTimestamp();
            UserDataManager.Instance.SaveInBackground();
            Console.WriteLine($"regular save {i + 1}: {Stopwatch.GetElapsedTime(start).TotalMilliseconds:F1} ms");
        }
        StaticReset.RunAll();
    }

    private static void Steady()
    {
        var json = new JsonOutput();
        var tree = SaveTrees.Long();
        // Allocated once before the loop, so that the buffer doesn't count as garbage of a round.
        var file = new byte[4 << 20];
        var text = new double[600];
        var all = new double[text.Length];
        var garbage = 0L;
        for (var i = 0; i < all.Length; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            json.Clear();
            UserDataJson.Write(tree, json);
            // Both times count from the same start, so the later one includes this one.
            text[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            SaveFile.Encode(json.Written, file.AsSpan(0, SaveFile.EncodedSize(json.Written.Length)));
            all[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            garbage = GC.GetAllocatedBytesForCurrentThread() - before;
            if (i % 10 == 0) Thread.Sleep(5);
        }
        Console.WriteLine($"{json.Written.Length / 1024} KiB of text, {garbage / 1024} KiB of garbage");
        Show("text", text);
        Show("text, checksum, cipher", all);
    }

    private static void Show(string name, double[] times)
    {
        // The range copies 500 of the 600 times, so sorting leaves the caller's array as it was.
        // The last figure printed is then at index 500 * 99 / 100 = 495.
        var late = times[100..];
        Array.Sort(late);
        Console.WriteLine($"{name}: fastest {late[0]:F2} ms, median {late[late.Length / 2]:F2} ms, "
            + $"99th of 100 {late[late.Length * 99 / 100]:F2} ms");
    }
}
