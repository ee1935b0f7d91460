using System.Diagnostics;
using Lampwarren.Bench.Fighting;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Monsters.Brains;
using Lampwarren.Game.Monsters.Elites;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// "Duels [REGION … | KIND …] [attacks]" measures how hard each region is. A hero with the gear of the missions fights each kind that
/// lives there, and then two of each at once. It prints how many hits and seconds a kind takes and how much health its hits cost: for a
/// hero who walks straight at it (or stands still among many), and for one who steps aside when he sees an attack. It does this for the
/// gear with which he enters the region and for the gear with which he goes to its boss. Each round has other luck at the forge.
/// "attacks" also prints how often each attack hit him.
/// </summary>
public static class Duels
{
    private const int Rounds = 6;

    private enum Manner { StandsStill, WalksOn, StepsAside }

    /// <summary>Returns two mission indices: the first mission that is done in this region, and the one that asks for its boss.</summary>
    private static (string When, int Mission)[] GetVisits(string region) =>
    [
        ("enters", region == "camp" ? 0 : MissionBalance.List.IndexOf(MissionBalance.List.First(m => m.Goal.Type == "region" && m.Goal.Region == region)) + 1),
        ("boss", FairGear.FindMission(region == "hell" ? "hellbat" : BossBalance.All.First(b => b.Region == region).Id, 1)),
    ];

    public static void Run(string[] args)
    {
        var (attacks, named) = (args.Contains("attacks"), args.Where(static a => a != "attacks").ToArray());
        foreach (var region in WorldRegions.All)
            foreach (var (when, mission) in GetVisits(region.Key)) TestRegion(region.Key, when, mission, named, attacks);
    }

    private static void TestRegion(string key, string when, int mission, string[] named, bool attacks)
    {
        using var game = new HeadlessGame(mission);
        var field = CaveShots.OpenField(7);
        game.RunFrames(2);
        FairGear.GiveGearForMission(mission);
        game.RunFrames(2);
        HeroStats.Instance!.Recompute(isNewHero: true);
        // All regions are tested at the same place near the camp, with the monsters of the region. Only the ice has its own floor.
        for (var y = 992; y <= 1008; y++)
            for (var x = 1042; x <= 1058; x++)
            {
                field.World!.Clear(x, y, out _);
                if (key == "ice") field.World.Set(x, y, new CellData { FloorKind = FloorKind.Ice });
            }
        var spawner = field.Spawner!;
        spawner.IsEnabled = false;
        spawner.ClearNear(static _ => true);
        var region = spawner.regions.First(r => r.id == key);
        var isWholeRegion = named.Length == 0 || named.Contains(key);
        Template[] common = [.. region.mobs.Distinct(), .. region.slimes];
        var chosen = common.Append(region.elite!).Where(t => isWholeRegion || named.Contains(GetKindName(t))).ToArray();
        if (chosen.Length == 0) return;
        Console.WriteLine($"{key}, {when}: {HeroStats.Instance}");
        foreach (var template in chosen) PrintFights(GetKindName(template), Manner.WalksOn, template);
        if (isWholeRegion) PrintFights("two of each", Manner.StandsStill, [.. common, .. common]);

        void PrintFights(string name, Manner careless, params Template[] enemies) =>
            Console.WriteLine($"  {name,-15} {(careless == Manner.WalksOn ? "walks straight at it" : "stands still")}: {Fight(game, field, region, enemies, careless, attacks)}"
                + $"   steps aside: {Fight(game, field, region, enemies, Manner.StepsAside, attacks)}");
    }

    private static string GetKindName(Template template) => template.Name["Monster_".Length..];

    /// <summary>Plays six rounds against these monsters and returns a line with the averages.</summary>
    private static string Fight(HeadlessGame game, GameField field, MonsterSpawner.Region region, Template[] kinds, Manner manner, bool attacks)
    {
        var (won, healthLost, time, hitsDealt, hitsTaken, damageTaken) = (0, 0f, 0f, 0, 0, 0f);
        var health = field.HeroHealth!;
        var isFighting = false;
        var causes = new Dictionary<string, int>();
        void CountHitTaken(int amount, Vector2 from)
        {
            if (!isFighting) return;
            (hitsTaken, damageTaken) = (hitsTaken + 1, damageTaken + amount / (float)health.MaxHp);
            var cause = FindAttackName();
            causes[cause] = causes.GetValueOrDefault(cause) + 1;
        }

        void CountHitDealt(Monster enemy, int amount, bool big) => hitsDealt++;

        health.Hurted += CountHitTaken;
        Monster.Damaged += CountHitDealt;
        for (var round = 0; round < Rounds; round++)
        {
            Rand.SeedAll(round);
            FairGear.ForgeAgain();
            game.RunFrames(2);
            field.Teleport(new Vector2(1048.5f, 1000.5f));
            health.Restore(health.MaxHp);
            var enemies = kinds.Select((kind, i) => AddMonster(field, region, kind, i, kinds.Length)).ToArray();
            var began = Clock.Time;
            var player = new Player(field, Monster.Active, careful: manner == Manner.StepsAside);
            isFighting = true;
            while (!enemies.All(static f => f.IsDead) && !health.IsDown && Clock.Time - began < 60)
            {
                Input.ReportStick(manner == Manner.StandsStill ? default : player.Step());
                game.RunFrames();
            }
            Input.ReportStick(default);
            isFighting = false;
            if (!health.IsDown && enemies.All(static f => f.IsDead)) won++;
            time += Clock.Time - began;
            healthLost += (health.MaxHp - health.Hp) / (float)health.MaxHp;
            foreach (var enemy in enemies) enemy.Object.Destroy();
            while (health.IsDown)
            {
                PopupManager.Instance.CloseAll();
                game.RunFrames();
            }
            game.RunFrames(180);
        }
        health.Hurted -= CountHitTaken;
        Monster.Damaged -= CountHitDealt;
        var taken = hitsTaken == 0 ? "never hit       " : $"hit {hitsTaken / (float)Rounds,4:0.0} × {100 * damageTaken / hitsTaken,4:0.0} %";
        return $"{won} of {Rounds}, {hitsDealt / (float)Rounds,4:0.0} hits, {time / Rounds,4:0.0} s, {taken} = {100 * healthLost / Rounds,3:0} % of his health"
            + (attacks ? string.Concat(causes.OrderByDescending(static c => c.Value).Select(static c => $" {c.Key} {c.Value}")) : "");
    }

    /// <summary>Returns the name of the attack that is hurting the hero now. It reads the name from the call stack.</summary>
    private static string FindAttackName()
    {
        foreach (var frame in new StackTrace().GetFrames())
        {
            var method = frame.GetMethod();
            var type = method?.DeclaringType;
            if (type == null || type.Assembly != typeof(Monster).Assembly || typeof(HeroHealth).IsAssignableFrom(type)) continue;
            if ((type == typeof(Monster) && method!.Name == nameof(Monster.HitHero)) || type == typeof(EliteSkill) || type == typeof(MonsterBrain)) continue;
            return type == typeof(Monster) ? "touch" : type.Name;
        }
        return "?";
    }

    /// <summary>Adds a monster to the right of the hero. Several monsters are placed in a circle around him.</summary>
    private static Monster AddMonster(GameField field, MonsterSpawner.Region region, Template template, int index, int count)
    {
        var made = template.Create();
        var (sin, cos) = MathF.SinCos(index * MathF.Tau / count);
        made.Position = new Vector2(1048.5f, 1000.5f) + (count > 1 ? 3.2f : 4.5f) * new Vector2(cos, sin);
        made.SetParent(field.UnitRoot);
        var enemy = made.Require<Monster>();
        enemy.Setup(false, region.hpMul, region.atkMul);
        enemy.OnSpawn();
        return enemy;
    }
}
