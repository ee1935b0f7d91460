using System.Globalization;
using System.Text;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Save;
using Lampwarren.Tests.Save;

namespace Lampwarren.Bench.Save;

/// <summary>
/// "SaveDamaged [COUNT]" loads a small save that is cut off at each possible length, and then with each of its bytes changed. After that it
/// reads COUNT damaged texts (200,000 by default) in files that are otherwise intact.
/// </summary>
[Command("SaveDamaged")]
public static class DamagedSaveTest
{
    /// <summary>Pieces of text that are inserted at random places.</summary>
    private static readonly string[] TextsThatDamageSaves =
    [
        "null", "{}", "[]", "{", "}", "[", "]", ",", ":", "\"", "\\", "\\u", "\\ud800", "-", ".", "e", "1e999", "-1e-999",
        "99999999999999999999", "2147483648", "true", "\"\"", "\0", "\ufeff", "//", new string('[', 100),
        string.Concat(Enumerable.Repeat("{\"Camp\":", 100)), "\"2026-13-45T99:00\"", "é", "\ud83d",
    ];

    public static void Run(string[] args)
    {
        TestDamagedFiles();
        TestDamagedSaveTexts(args.Length > 0 ? int.Parse(args[0], CultureInfo.InvariantCulture) : 200_000);
    }

    private static void TestDamagedFiles()
    {
        var folder = Directory.CreateTempSubdirectory("lampwarren").FullName;
        RestartGame(folder);
        // After three saves, the file contains level 3, and its backup level 2.
        const int LevelInBackup = 2;
        foreach (var level in (int[])[1, LevelInBackup, 3])
        {
            UserDataManager.Instance.Data.Camp.Lv = level;
            UserDataManager.Instance.SaveImmediate();
        }
        var path = UserDataManager.SavePath;
        var whole = File.ReadAllBytes(path);
        var random = new Random(1);
        for (var i = 0; i < whole.Length; i++)
        {
            var changed = (byte[])whole.Clone();
            // XOR with anything but 0 makes the byte different.
            changed[i] ^= (byte)random.Next(1, 256);
            var cutOff = whole[..i];
            foreach (var damaged in (byte[][])[cutOff, changed])
            {
                File.WriteAllBytes(path, damaged);
                RestartGame(folder);
                var manager = UserDataManager.Instance;
                if (manager.IsNewData || manager.Data.Camp.Lv != LevelInBackup)
                    throw new InvalidOperationException($"Byte {i}, {damaged.Length} bytes: not noticed.");
            }
        }
        Directory.Delete(folder, recursive: true);
        Console.WriteLine($"{whole.Length} cuts and {whole.Length} changed bytes: all noticed, the backup loaded");
    }

    /// <summary>Damages the text of a save and encodes it correctly, so that the checksum doesn't reveal the damage. Reading such a text may fail.</summary>
    private static void TestDamagedSaveTexts(int count)
    {
        var random = new Random(2);
        var readCount = 0;
        var refusalsByException = new SortedDictionary<string, int>();
        var text = "";
        for (var i = 0; i < count; i++)
        {
            // Damage each save 500 times, because creating one takes longer.
            if (i % 500 == 0) text = UserDataJson.Serialize(TestSaves.CreateRandom(random));
            var file = SaveFile.Encode(DamageRandomly(text, random));
            if (!SaveFile.TryDecode(file, out var damaged, out var error)) throw new InvalidOperationException(error);
            UserData? data;
            try
            {
                data = UserDataJson.Deserialize<UserData>(damaged);
            }
            catch (Exception e)
            {
                refusalsByException[e.GetType().Name] = refusalsByException.GetValueOrDefault(e.GetType().Name) + 1;
                continue;
            }
            // A save that could be read must be the same after it was written and read again.
            if (data != null && TestSaves.FindDifference(data, UserDataJson.Deserialize<UserData>(UserDataJson.Serialize(data))) is { } at)
                throw new InvalidOperationException($"Text {i}: {at} is different after writing and reading.");
            readCount++;
        }
        Console.WriteLine($"{count} damaged texts: {readCount} read and saved again, refused by "
            + string.Join(", ", refusalsByException.Select(kind => $"{kind.Key} {kind.Value}")));
    }

    private static string DamageRandomly(string text, Random random)
    {
        const int LongestDamage = 12;
        var damaged = new StringBuilder(text);
        for (var n = random.Next(1, 4); n > 0 && damaged.Length > 0; n--)
        {
            var at = random.Next(damaged.Length);
            var length = random.Next(Math.Min(LongestDamage, damaged.Length - at) + 1);
            switch (random.Next(4))
            {
                case 0: damaged[at] = (char)random.Next(32, 127); break;
                case 1: damaged.Remove(at, length); break;
                // Repeat a piece of the text somewhere else.
                case 2: damaged.Insert(random.Next(damaged.Length), text.AsSpan(random.Next(text.Length - LongestDamage), LongestDamage)); break;
                // Replace a piece by something that is likely to confuse the reader.
                default: damaged.Remove(at, length).Insert(at, TextsThatDamageSaves[random.Next(TextsThatDamageSaves.Length)]); break;
            }
        }
        return damaged.ToString();
    }

    private static void RestartGame(string saveFolder)
    {
        StaticFieldReset.RunAll();
        UserDataManager.SaveDirectory = saveFolder;
        UserDataManager.Instance.Load();
    }
}
