using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hero.Staff;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// "Crowd DIR [STAFF …]" measures whether the damage numbers can be read and what they cover. The hero fights single monsters. Then he fights
/// six at once, several times: with a sword, a fast sword, many critical hits, and each staff. DIR gets pictures of the moments with most numbers.
/// </summary>
[Command("Crowd")]
public static class DamageNumberTest
{
    private const int SecondsPerFight = 12;

    private static readonly string[] MonstersFoughtOneByOne = ["Toad", "Mush", "Snake", "Bug"];

    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        using var stage = new FilmStage();
        stage.CarveEmptyPlaceAndGoThere(RegionId.Moss, radius: 5);
        foreach (var kind in MonstersFoughtOneByOne) Fight(kind, attackRate: 1, critChance: 0.1f, staff: null, [kind]);
        string[] six = ["Toad", "Mush", "Toad", "Mush", "Toad", "Mush"];
        Fight("sword", attackRate: 1, critChance: 0.1f, staff: null, six);
        Fight("fast", attackRate: 2.2f, critChance: 0.1f, staff: null, six);
        Fight("crits", attackRate: 1.6f, critChance: 0.6f, staff: null, six);
        foreach (var kind in StaffBalance.Kinds)
            if (args.Length < 2 || args.Contains(kind.Id)) Fight(kind.Id, attackRate: 1.6f, critChance: 0.3f, staff: kind.Id, six);

        // The rate is in attacks a second, the chance of a critical hit from 0 to 1. Without a staff the hero has a sword.
        void Fight(string name, float attackRate, float critChance, string? staff, string[] kinds)
        {
            Rand.SeedAll(5);
            var combat = stage.Hero.Object.Get<HeroCombat>()!;
            stage.Hero.Teleport(stage.ClearedPlaceMiddle);
            stage.Hero.Object.Get<HeroStaff>()!.Kind = staff;
            // Place the monsters in a circle around the hero.
            var enemies = kinds.Select((kind, i) =>
                stage.AddMonster(kind, 1.1f * GetDirection(i * MathF.Tau / kinds.Length), RegionId.Moss, isStill: false)).ToArray();
            using var watch = new DamageNumberMeter(enemies);
            var mostNumbers = 0;
            for (var frame = 0; frame < SecondsPerFight * 60; frame++)
            {
                // Let a single monster attack from each side in turn.
                if (enemies.Length == 1 && frame % 180 == 0)
                    enemies[0].Object.WorldPosition = stage.ClearedPlaceMiddle + 1.5f * GetDirection(frame / 180 * MathF.PI / 2);
                (combat.Attack, combat.AttackRate, combat.Crit, combat.Combo) = (47, attackRate, critChance * 100, 4);
                stage.Field.HeroHealth!.SetMax(1_000_000, fill: true);
                stage.Field.Mana.Refill(1);
                foreach (var enemy in enemies) KeepAliveButDamaged(enemy);
                stage.PlayFrameWithoutDrawing();
                watch.MeasureFrame();
                // Take a picture each second, and when there are clearly more numbers than in all pictures before.
                if (watch.VisibleNumberCount <= mostNumbers + 2 && frame % 60 != 30) continue;
                mostNumbers = Math.Max(mostNumbers, watch.VisibleNumberCount);
                stage.PlayFrameWithoutDrawing();
                PictureFile.WritePng(CutOutMiddle(stage.TakePicture()), Path.Combine(folder, $"{name}-{frame:000}.png"));
            }
            foreach (var enemy in enemies) enemy.Object.Destroy();
            stage.FastForward(90);
            Console.WriteLine($"{name,-10} {watch.FinishAndDescribeResults()}");
        }
    }

    private static Vector2 GetDirection(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));

    /// <summary>Sets the health so that the monster never dies but shows its health bar.</summary>
    private static void KeepAliveButDamaged(Monster enemy)
    {
        typeof(Monster).GetProperty(nameof(Monster.MaxHp))!.SetValue(enemy, 2_000_000);
        typeof(Monster).GetProperty(nameof(Monster.Hp))!.SetValue(enemy, 1_000_000);
    }

    private static Texture CutOutMiddle(Texture picture)
    {
        const int Width = 620, Height = 560, PixelsBelowMiddle = 220;
        var cut = new Texture(Width, Height, "shot");
        FilmStage.CopyMiddle(picture, cut, left: 0, bottom: 0, Width, Height, PixelsBelowMiddle);
        return cut;
    }
}
