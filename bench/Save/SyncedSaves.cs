using System.Globalization;
using System.Numerics;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Bench.Save;

/// <summary>
/// "SyncedSaves [HISTORIES] [FIRST]" plays 2,000 random histories of two or three computers, unless told otherwise, whose save folders a
/// <see cref="SyncTool"/> keeps alike: games are played, forgotten, left to fight alone, closed and killed, two in one folder too, and
/// their player moves files about. Whatever was once played and saved must lie in some file at the end. With "tell" as third word it says
/// what happens.
/// </summary>
public static class SyncedSaves
{
    public static void Run(string[] args)
    {
        var (count, first) = (Number(args, 0, 2000), Number(args, 1, 1));
        var (lost, files, most) = (0, 0, 0);
        for (var seed = first; seed < first + count; seed++)
        {
            var history = new History(seed, args.Length > 2);
            var missing = history.Play();
            files += history.Files;
            most = Math.Max(most, history.Files);
            if (missing == 0) continue;
            lost++;
            Environment.ExitCode = 1;
            Console.WriteLine($"    FAULT: history {seed} lost {missing} of {history.Played} hours");
        }
        Console.WriteLine($"{count} histories, {lost} lost hours; {(double)files / count:0.0} files in a folder at the end, at most {most}");
    }

    private static int Number(string[] args, int at, int otherwise) =>
        args.Length > at ? int.Parse(args[at], CultureInfo.InvariantCulture) : otherwise;

    private sealed class History
    {
        private const int Steps = 60;

        private readonly Random random;
        private readonly bool tells;
        private readonly string home = Directory.CreateTempSubdirectory("lampwarren").FullName;
        private readonly string[] folders;
        private readonly SyncTool tool;
        private readonly DrivenClockSource clock = new();
        private readonly List<Running> games = [];
        private readonly List<BigInteger> saved = [];
        private int renamed;

        public History(int seed, bool tells)
        {
            (random, this.tells) = (new Random(seed), tells);
            folders = [.. Enumerable.Range(0, random.Next(2, 4)).Select(i => Directory.CreateDirectory(Path.Combine(home, "ABC"[i..(i + 1)])).FullName)];
            tool = new SyncTool(folders, random);
        }

        public int Played { get; private set; }

        public int Files { get; private set; }

        /// <returns>How many hours are in no file any more.</returns>
        public int Play()
        {
            StaticReset.RunAll();
            Clock.Use(clock);
            for (var step = 0; step < Steps; step++)
            {
                clock.Pass(random.Next(3) == 0 ? 3600 : 30);
                Step();
            }
            foreach (var game in games.ToArray()) End(game);
            var files = folders.SelectMany(Directory.GetFiles).Select(HoursIn).ToArray();
            var gone = saved.Where(state => !files.Any(file => (file & state) == state)).ToArray();
            var missing = gone.Select(state => files.Min(file => (int)BigInteger.PopCount(state & ~file))).DefaultIfEmpty().Max();
            foreach (var one in gone) Tell($"Gone: {one:x}");
            Files = folders.Max(static folder => Directory.GetFiles(folder).Length);
            Directory.Delete(home, true);
            return missing;
        }

        private void Step()
        {
            var at = random.Next(folders.Length);
            var here = games.Where(game => game.At == at).ToArray();
            var game = here.Length > 0 ? here[random.Next(here.Length)] : null;
            switch (random.Next(20))
            {
                case < 5:
                    tool.Exchange(at, (at + random.Next(1, folders.Length)) % folders.Length);
                    Tell($"{Name(at)} exchanges files");
                    break;
                case 5:
                    tool.BringBack(at);
                    break;
                case 6 or 7:
                    MoveFile(at);
                    break;
                case 8 when game != null:
                    End(game);
                    break;
                case 9 when game != null:
                    Tell($"{Name(at)} is killed");
                    games.Remove(game);
                    break;
                case 10 or 11 when game != null:
                    Tell($"{Name(at)} fights alone");
                    game.Do(clock, Fight);
                    break;
                case 12 or 13 when game != null:
                    Tell($"{Name(at)} is looked at");
                    game.Look(clock);
                    break;
                case 14 when game != null && random.Next(4) == 0:
                    Start(at);
                    break;
                default:
                    PlayAnHour(game ?? Start(at));
                    break;
            }
        }

        private Running Start(int at)
        {
            var game = new Running(at, folders[at]);
            game.Start(clock);
            games.Add(game);
            Tell($"{Name(at)} starts with {HoursOf(game.Save.Data):x}");
            return game;
        }

        private void PlayAnHour(Running game)
        {
            game.ComeBack(clock);
            var atCamp = game.Save.Data.Common.Runs.Count > 0 && random.Next(4) == 0;
            for (var part = 0; part < 6; part++)
            {
                clock.Pass(20);
                game.Use(clock);
                if (part == 0) game.Save.Data.Cave.Done.Add(Played.ToString(CultureInfo.InvariantCulture));
                if (atCamp)
                {
                    // Over open screens he learns nothing, and only what he does is saved.
                    game.Do(clock, static save => save.SaveTogether(save.Save));
                    continue;
                }
                game.Save.Data.Cave.Broken++;
                game.Do(clock, static save =>
                {
                    save.SaveInBackground();
                    // By the next write he has read it.
                    save.News.Clear();
                });
            }
            Played++;
            saved.Add(HoursOf(game.Save.Data));
            Tell($"{Name(game.At)} plays an hour: {saved[^1]:x}");
            // Often he only goes away.
            if (random.Next(3) > 0) game.Leave(clock);
        }

        private void End(Running game)
        {
            Tell($"{Name(game.At)} is closed with {HoursOf(game.Save.Data):x}");
            game.Do(clock, static save =>
            {
                save.GameEnds();
                save.SaveImmediate();
            });
            games.Remove(game);
        }

        private static void Fight(UserDataManager save)
        {
            for (var kill = 0; kill < 3; kill++)
            {
                save.Data.Cave.Kills++;
                save.SaveInBackground();
                Background.Finish();
            }
        }

        /// <summary>
        /// The player puts some file in the save's place. Where he sees elsewhere what stands there he replaces it, and then looks at once what he
        /// has got: no game could help if a tool were quicker.
        /// </summary>
        private void MoveFile(int at)
        {
            foreach (var open in games.Where(game => game.At == at)) open.Leave(clock);
            var path = Path.Combine(folders[at], UserDataManager.SaveFileName);
            var others = Directory.GetFiles(folders[at]).Where(file => file != path && HoursIn(file) > 0).ToArray();
            if (others.Length == 0) return;
            var chosen = others[random.Next(others.Length)];
            var hours = File.Exists(path) ? HoursIn(path) : 0;
            var replaces = others.Any(file => file != chosen && (HoursIn(file) & hours) == hours);
            var mine = $"{path}.mine{++renamed}";
            if (!replaces && hours > 0) File.Move(path, mine);
            if (random.Next(3) == 0) File.Copy(chosen, path, true);
            else File.Move(chosen, path, true);
            // Who is tidy swaps the names.
            if (File.Exists(mine) && !File.Exists(chosen)) File.Move(mine, chosen);
            Tell($"{Name(at)}: {Path.GetFileName(chosen)} becomes the save: {HoursIn(path):x}");
            if (!replaces) return;
            if (!games.Exists(game => game.At == at)) Start(at);
            foreach (var open in games.Where(game => game.At == at)) open.Look(clock);
        }

        private void Tell(string what)
        {
            if (!tells) return;
            Console.WriteLine(what);
            foreach (var folder in folders)
            {
                Console.WriteLine($"        {Path.GetFileName(folder)}: "
                    + string.Join(", ", Directory.GetFiles(folder).Order().Select(static file => $"{Path.GetFileName(file)["SaveData.dat".Length..]} {HoursIn(file):x}")));
            }
        }

        private string Name(int at) => Path.GetFileName(folders[at]);

        private static BigInteger HoursIn(string path) =>
            SaveFile.TryDecode(File.ReadAllBytes(path), out var text, out _) && UserDataJson.Deserialize<UserData>(text) is { } data ? HoursOf(data) : 0;

        private static BigInteger HoursOf(UserData data) =>
            data.Cave.Done.Aggregate(BigInteger.Zero, static (sum, hour) => sum | BigInteger.One << int.Parse(hour, CultureInfo.InvariantCulture));
    }

    /// <summary>One open game. They share this process, so each brings its own folder and player along.</summary>
    private sealed class Running(int at, string folder)
    {
        private DateTime used;
        private bool away;

        public int At => at;

        public UserDataManager Save { get; } = new();

        public void Start(DrivenClockSource clock)
        {
            Use(clock);
            Do(clock, static save => save.Load());
        }

        public void Use(DrivenClockSource clock) => used = clock.UtcNow;

        public void Do(DrivenClockSource clock, Action<UserDataManager> what)
        {
            UserDataManager.SaveDirectory = folder;
            Input.LastUsed = used;
            what(Save);
            Background.Finish();
            Save.FinishWriting();
            clock.Pass(3);
        }

        /// <summary>The window loses the focus.</summary>
        public void Leave(DrivenClockSource clock)
        {
            if (!away) Do(clock, static save => save.Rest());
            away = true;
        }

        /// <summary>The field saves in its first frame.</summary>
        public void ComeBack(DrivenClockSource clock)
        {
            if (away) Do(clock, static save => save.SaveInBackground());
            away = false;
        }

        /// <summary>Somebody wakes it, presses something and goes away again.</summary>
        public void Look(DrivenClockSource clock)
        {
            ComeBack(clock);
            Use(clock);
            Do(clock, static save => save.SaveInBackground());
            Leave(clock);
        }
    }
}
