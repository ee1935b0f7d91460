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
/// How hard each region is: a hero with what the missions gave him fights each kind that lives there, and then two of each
/// around him. Tells how many blows and seconds a kind takes, and how much of his health a hit of it costs; walking straight at
/// it, or standing still in the crowd, and stepping out of the way of whatever he sees coming. Once as he enters the region and
/// once as he goes to its boss, each round with other luck at the forge. In the ice he slides. Arguments: regions by their keys (all), or the names of
/// some kinds; "attacks" tells which of them hit him how often.
/// </summary>
public static class Duels
{
    private const int Rounds = 6;

    private enum Manner { StandsStill, WalksOn, StepsAside }

    /// <summary>The first mission that is done there, and the one that names its boss, from 0.</summary>
    private static (string When, int Mission)[] Visits(string region) =>
    [
        ("enters", region == "camp" ? 0 : MissionBalance.List.IndexOf(MissionBalance.List.First(m => m.Goal.Type == "region" && m.Goal.Region == region)) + 1),
        ("boss", FairGear.MissionOf(region == "hell" ? "hellbat" : BossBalance.All.First(b => b.Region == region).Id, 1)),
    ];

    public static void Run(string[] args)
    {
        var (attacks, named) = (args.Contains("attacks"), args.Where(static a => a != "attacks").ToArray());
        foreach (var region in WorldRegions.All)
            foreach (var (when, mission) in Visits(region.Key)) Visit(region.Key, when, mission, named, attacks);
    }

    private static void Visit(string key, string when, int mission, string[] named, bool attacks)
    {
        using var game = new HeadlessGame(mission);
        var field = CaveShots.OpenField(7);
        game.RunFrames(2);
        FairGear.Dress(mission);
        game.RunFrames(2);
        HeroStats.Instance!.Recompute(first: true);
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
        var whole = named.Length == 0 || named.Contains(key);
        Template[] common = [.. region.mobs.Distinct(), .. region.slimes];
        var chosen = common.Append(region.elite!).Where(t => whole || named.Contains(Name(t))).ToArray();
        if (chosen.Length == 0) return;
        Console.WriteLine($"{key}, {when}: {HeroStats.Instance}");
        foreach (var template in chosen) Tell(Name(template), Manner.WalksOn, template);
        if (whole) Tell("two of each", Manner.StandsStill, [.. common, .. common]);

        void Tell(string name, Manner careless, params Template[] foes) =>
            Console.WriteLine($"  {name,-15} {(careless == Manner.WalksOn ? "walks on" : "stands still")}: {Fight(game, field, region, foes, careless, attacks)}"
                + $"   steps aside: {Fight(game, field, region, foes, Manner.StepsAside, attacks)}");
    }

    private static string Name(Template template) => template.Name["Monster_".Length..];

    private static string Fight(HeadlessGame game, GameField field, MonsterSpawner.Region region, Template[] kinds, Manner manner, bool attacks)
    {
        var (won, lost, time, blows, hits, pain) = (0, 0f, 0f, 0, 0, 0f);
        var health = field.HeroHealth!;
        var fights = false;
        var causes = new Dictionary<string, int>();
        void Count(int amount, Vector2 from)
        {
            if (!fights) return;
            (hits, pain) = (hits + 1, pain + amount / (float)health.MaxHp);
            var cause = Cause();
            causes[cause] = causes.GetValueOrDefault(cause) + 1;
        }

        void Struck(Monster foe, int amount, bool big) => blows++;

        health.Hurted += Count;
        Monster.Damaged += Struck;
        for (var round = 0; round < Rounds; round++)
        {
            Rand.SeedAll(round);
            FairGear.Reforge();
            game.RunFrames(2);
            field.Teleport(new Vector2(1048.5f, 1000.5f));
            health.Restore(health.MaxHp);
            var foes = kinds.Select((kind, i) => Foe(field, region, kind, i, kinds.Length)).ToArray();
            var began = Clock.Time;
            var player = new Player(field, Monster.Active, careful: manner == Manner.StepsAside);
            fights = true;
            while (!foes.All(static f => f.IsDead) && !health.IsDown && Clock.Time - began < 60)
            {
                Input.ReportStick(manner == Manner.StandsStill ? default : player.Step());
                game.RunFrames();
            }
            Input.ReportStick(default);
            fights = false;
            if (!health.IsDown && foes.All(static f => f.IsDead)) won++;
            time += Clock.Time - began;
            lost += (health.MaxHp - health.Hp) / (float)health.MaxHp;
            foreach (var foe in foes) foe.Object.Destroy();
            while (health.IsDown)
            {
                PopupManager.Instance.CloseAll();
                game.RunFrames();
            }
            game.RunFrames(180);
        }
        health.Hurted -= Count;
        Monster.Damaged -= Struck;
        var hit = hits == 0 ? "never hit       " : $"hit {hits / (float)Rounds,4:0.0} × {100 * pain / hits,4:0.0} %";
        return $"{won} of {Rounds}, {blows / (float)Rounds,4:0.0} blows, {time / Rounds,4:0.0} s, {hit} = {100 * lost / Rounds,3:0} %"
            + (attacks ? string.Concat(causes.OrderByDescending(static c => c.Value).Select(static c => $" {c.Key} {c.Value}")) : "");
    }

    /// <summary>Which attack it was that hurts the hero now.</summary>
    private static string Cause()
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

    /// <summary>A single one comes from the right, a crowd stands around him.</summary>
    private static Monster Foe(GameField field, MonsterSpawner.Region region, Template template, int nth, int of)
    {
        var made = template.Create();
        var (sin, cos) = MathF.SinCos(nth * MathF.Tau / of);
        made.Position = new Vector2(1048.5f, 1000.5f) + (of > 1 ? 3.2f : 4.5f) * new Vector2(cos, sin);
        made.SetParent(field.UnitRoot);
        var foe = made.Require<Monster>();
        foe.Setup(false, region.hpMul, region.atkMul);
        foe.OnSpawn();
        return foe;
    }
}
