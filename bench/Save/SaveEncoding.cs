using System.Diagnostics;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Save.Json;
using Lampwarren.Tests.Save;

namespace Lampwarren.Bench.Save;

/// <summary>
/// What a save of a very long game costs the frame before the disk is asked: at most 4 ms. The field's regular write
/// pays only for the text.
/// </summary>
public static class SaveEncoding
{
    private const int Early = 8;

    public static void Run(string[] args)
    {
        var cold = Stopwatch.GetTimestamp();
        var json = new JsonOutput();
        UserDataJson.Write(new UserData(), json);
        Console.WriteLine($"first small save {Stopwatch.GetElapsedTime(cold).TotalMilliseconds:F1} ms");

        var tree = SaveTrees.Long();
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
            text[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            SaveFile.Encode(json.Written, file.AsSpan(0, SaveFile.EncodedSize(json.Written.Length)));
            all[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            garbage = GC.GetAllocatedBytesForCurrentThread() - before;
            // The first ones come seconds apart in the game, so the compiler has time between them.
            Thread.Sleep(i < Early ? 300 : i % 10 == 0 ? 5 : 0);
        }
        Console.WriteLine($"{json.Written.Length / 1024} KiB of text, {garbage / 1024} KiB of garbage");
        Console.WriteLine("the first ones: " + string.Join(", ", all[..Early].Select(ms => $"{ms:F1}")) + " ms");
        Show("text", text);
        Show("text, checksum, cipher", all);
    }

    private static void Show(string name, double[] times)
    {
        var late = times[100..];
        Array.Sort(late);
        Console.WriteLine($"{name}: fastest {late[0]:F2} ms, median {late[late.Length / 2]:F2} ms, "
            + $"99th of 100 {late[late.Length * 99 / 100]:F2} ms");
    }
}
