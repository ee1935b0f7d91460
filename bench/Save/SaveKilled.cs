/*
 * Tests that saves survive a kill, with parent and child both entered through Run. Four workers
 * each own a folder and repeatedly start a child that saves there in a loop and prints the count
 * of each immediate write that has returned. The worker kills it, takes the highest count printed,
 * loads the folder and compares. The folder is kept from kill to kill, so each child goes on from
 * the save that the last one left.
 */
using System.Diagnostics;
using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Bench.Save;

/// <summary>
/// Kills a process that saves without a pause, at random moments (2,000 of them unless told otherwise). Each time the
/// save must load, be whole, and hold at least the last write that had returned.
/// </summary>
public static class SaveKilled
{
    private const int Processes = 4;
    /// <summary>
    /// The manager is shared by the whole process, so loading and checking one folder must end
    /// before another worker points it elsewhere. The children run outside the lock.
    /// </summary>
    private static readonly Lock OneManager = new();

    public static void Run(string[] args)
    {
        if (args is ["child", var folder])
        {
            SaveForEver(folder);
            return;
        }
        var kills = args.Length > 0 ? int.Parse(args[0], CultureInfo.InvariantCulture) : 2000;
        var (backups, lost) = (0, 0);
        Parallel.For(0, Processes, new ParallelOptions { MaxDegreeOfParallelism = Processes }, one =>
        {
            var home = Directory.CreateTempSubdirectory("lampwarren").FullName;
            var random = new Random(one);
            for (var i = one; i < kills; i += Processes)
            {
                var confirmed = SaveAndDie(home, random);
                lock (OneManager)
                {
                    var data = Load(home);
                    // More than the confirmed count is fine: a write can finish before its line is
                    // printed, and background saves print none.
                    if (UserDataManager.Instance.IsNewData || !IsWhole(data) || data.Common.SaveCount < confirmed)
                    {
                        throw new InvalidOperationException(
                            $"{home}: {confirmed} writes had returned, {data.Common.SaveCount} found.");
                    }
                    if (File.Exists(UserDataManager.SavePath)) lost += data.Common.SaveCount == confirmed ? 1 : 0;
                    else backups++;
                }
            }
            Directory.Delete(home, true);
        });
        Console.WriteLine($"{kills} kills, no save lost; {backups} loaded from the backup, "
            + $"{lost} held exactly the last confirmed write, the others the one begun after it");
    }

    private static void SaveForEver(string folder)
    {
        var data = Load(folder);
        for (var i = 0; ; i++)
        {
            // The next count, so that a reader can tell a mixed tree from a whole one.
            var count = data.Common.SaveCount + 1;
            data.Currency.Gem = count;
            // The length jumps with the count, so that the saves differ in size: 135 gives 4995
            // cells, 136 gives 32.
            data.Cave.Broke = [.. Enumerable.Repeat(count, count * 37 % 5000)];
            data.Shop.AdGemAt = count;
            if (i % 3 == 1)
            {
                // Not printed, since the return of a background save doesn't prove that the file
                // is written.
                UserDataManager.Instance.SaveInBackground();
                continue;
            }
            UserDataManager.Instance.SaveImmediate();
            Console.WriteLine(count.ToString(CultureInfo.InvariantCulture));
        }
    }

    private static int SaveAndDie(string home, Random random)
    {
        using var child = Process.Start(new ProcessStartInfo("dotnet")
        {
            ArgumentList = { typeof(SaveKilled).Assembly.Location, nameof(SaveKilled), "child", home },
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        // Errors are read and dropped, because a full pipe would block the child.
        child.ErrorDataReceived += (_, _) => { };
        child.BeginErrorReadLine();
        // Waits for the first confirmed write, so no child is killed before it has saved once.
        var confirmed = int.Parse(child.StandardOutput.ReadLine()!, CultureInfo.InvariantCulture);
        Thread.Sleep(TimeSpan.FromMilliseconds(random.NextDouble() * 40));
        child.Kill();
        // Lines printed before the kill can still be in the pipe. A cut one, such as 12 of 1234,
        // gives a smaller number, which the maximum ignores.
        while (child.StandardOutput.ReadLine() is { } line)
        {
            // The last line may be cut short by the kill.
            if (int.TryParse(line, CultureInfo.InvariantCulture, out var count)) confirmed = Math.Max(confirmed, count);
        }
        child.WaitForExit();
        return confirmed;
    }

    internal static UserData Load(string home)
    {
        StaticReset.RunAll();
        UserDataManager.SaveDirectory = home;
        UserDataManager.Instance.Load();
        return UserDataManager.Instance.Data;
    }

    private static bool IsWhole(UserData data)
    {
        var count = data.Common.SaveCount;
        // Parts from two different writes would disagree on the count.
        return data.Currency.Gem == count && data.Shop.AdGemAt == count
            && data.Cave.Broke.Count == count * 37 % 5000 && data.Cave.Broke.TrueForAll(cell => cell == count);
    }
}
