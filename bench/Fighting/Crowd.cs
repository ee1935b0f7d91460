/*
 * Plays a series of staged fights in one FilmStage and prints a line of results for each. Run
 * clears the yard once, then calls its local function Fight for every line-up of monsters. The
 * fights share the stage and its hero, so Fight sets seed, position and staff at its start and
 * destroys its foes at its end. In each frame it restores the fighters first, advances the stage,
 * and only then lets the NumberWatch look.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hero.Staff;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// "Crowd DIR [STAFF …]" tells whether the numbers of blows can be read, and what they cover: against one monster after the
/// other, and against six around a hero who strikes quickly, often critically, or casts. Pictures show the thickest moments.
/// </summary>
public static class Crowd
{
    private const int Seconds = 12;

    private static readonly string[] Alone = ["Toad", "Mush", "Snake", "Bug"];

    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args.Need(0)).FullName;
        using var stage = new FilmStage();
        stage.Yard(RegionId.Moss, 5);
        foreach (var kind in Alone) Fight(kind, 1, 0.1f, null, [kind]);
        string[] six = ["Toad", "Mush", "Toad", "Mush", "Toad", "Mush"];
        Fight("sword", 1, 0.1f, null, six);
        Fight("fast", 2.2f, 0.1f, null, six);
        Fight("crits", 1.6f, 0.6f, null, six);
        // Without staff names after the folder, each staff gets a fight. Names only limit this
        // loop; the fights above run anyway.
        foreach (var kind in StaffBalance.Kinds)
            if (args.Length < 2 || args.Contains(kind.Id)) Fight(kind.Id, 1.6f, 0.3f, kind.Id, six);

        void Fight(string name, float rate, float crit, string? staff, string[] kinds)
        {
            // The same seed for each fight keeps its random draws independent of which fights ran
            // before.
            Rand.SeedAll(5);
            var combat = stage.Hero.Object.Get<HeroCombat>()!;
            stage.Hero.Teleport(stage.Middle);
            stage.Hero.Object.Get<HeroStaff>()!.Kind = staff;
            var foes = kinds.Select((kind, i) => stage.Foe(kind, 1.1f * Way(i * MathF.Tau / kinds.Length), RegionId.Moss, still: false)).ToArray();
            using var watch = new NumberWatch(foes);
            var most = 0;
            // The 720 frames hold four spans of 180, so a single monster stands once on each side.
            for (var frame = 0; frame < Seconds * 60; frame++)
            {
                // A single one comes from each side in turn.
                if (foes.Length == 1 && frame % 180 == 0) foes[0].Object.WorldPosition = stage.Middle + 1.5f * Way(frame / 180 * MathF.PI / 2);
                (combat.Attack, combat.AttackRate, combat.Crit, combat.Combo) = (47, rate, crit * 100, 4);
                stage.Field.HeroHealth!.SetMax(1_000_000, fill: true);
                stage.Field.Mana.Refill(1);
                foreach (var foe in foes) KeepHurt(foe);
                stage.SkipFrame();
                watch.Look();
                // With most at 4, a count of 6 is passed over and 7 gives a picture. Frames 30,
                // 90, 150 and so on give one regardless.
                if (watch.Live <= most + 2 && frame % 60 != 30) continue;
                most = Math.Max(most, watch.Live);
                stage.SkipFrame();
                PictureFile.WritePng(Cut(stage.Shot()), Path.Combine(folder, $"{name}-{frame:000}.png"));
            }
            foreach (var foe in foes) foe.Object.Destroy();
            stage.Skip(90);
            Console.WriteLine($"{name,-10} {watch}");
        }
    }

    private static Vector2 Way(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));

    /// <summary>It never falls, and shows its bar.</summary>
    private static void KeepHurt(Monster foe)
    {
        // Repeated before each frame, this undoes earlier damage and holds the health at half.
        typeof(Monster).GetProperty(nameof(Monster.MaxHp))!.SetValue(foe, 2_000_000);
        typeof(Monster).GetProperty(nameof(Monster.Hp))!.SetValue(foe, 1_000_000);
    }

    private static Texture Cut(Texture shot)
    {
        var cut = new Texture(620, 560, "shot");
        FilmStage.Copy(shot, cut, 0, 0, 620, 560, 220);
        return cut;
    }
}
