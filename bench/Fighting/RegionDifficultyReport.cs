using System.Diagnostics;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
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
/// "Duels [REGION … | KIND …] [attacks]" measures how hard each region is. The hero fights each kind of monster alone, then two of each at once.
/// A careless hero walks straight at a single monster, and stands still among many. A careful one steps aside when he sees an attack. Both
/// fight with the gear with which players enter the region, and again with the gear for its boss. Each round has other luck at the forge.
/// The output says how many hits and seconds the fights took and how much health they cost. "attacks" adds how often each attack hit the hero.
/// </summary>
[Command("Duels")]
public static class RegionDifficultyReport
{
    private const int FightsPerTest = 6;

    /// <summary>How the hero fights: he doesn't move, walks straight at the nearest monster, or also steps aside when he sees an attack.</summary>
    private enum HeroManner { StandsStill, WalksStraight, StepsAside }

    /// <summary>Middle of the place near the camp where all fights are, and the number of cells from there to its edge.</summary>
    private static readonly CellPos ArenaCenter = new(1050, 1000);
    private const int ArenaRadiusCells = 8;
    private static readonly Vector2 HeroStartPosition = new(1048.5f, 1000.5f);

    /// <summary>Returns the indices of two missions: the first one that is done in this region, and the one that asks for its boss.</summary>
    private static (string StageOfGame, int MissionIndex)[] GetTestedMissions(string region)
    {
        var firstMission = region == "camp" ? 0 : MissionBalance.List.IndexOf(MissionBalance.List.First(IsToReachRegion)) + 1;
        var boss = region == "hell" ? "hellbat" : BossBalance.All.First(b => b.Region == region).Id;
        return [("enters", firstMission), ("boss", MissionGear.FindIndexOfBossMission(boss, difficulty: 1))];

        bool IsToReachRegion(MissionBalance.Mission mission) => mission.Goal.Type == "region" && mission.Goal.Region == region;
    }

    public static void Run(string[] args)
    {
        var (printsAttacks, chosenNames) = (args.Contains("attacks"), args.Where(static a => a != "attacks").ToArray());
        foreach (var region in WorldRegions.All)
            foreach (var (stageOfGame, mission) in GetTestedMissions(region.Key)) TestRegion(region.Key, stageOfGame, mission, chosenNames, printsAttacks);
    }

    /// <summary>Lets the hero fight each chosen kind alone. If the whole region is chosen, he then fights two of each common kind at once.</summary>
    /// <param name="stageOfGame">Printed with the results: "enters" for the gear at the first visit, "boss" for the gear at the boss.</param>
    /// <param name="missionIndex">Index of the mission whose gear the hero has.</param>
    /// <param name="chosenNames">Regions and kinds of monsters from the command line. Without names everything is tested.</param>
    private static void TestRegion(string regionKey, string stageOfGame, int missionIndex, string[] chosenNames, bool printsAttacks)
    {
        using var game = new HeadlessGame(seed: missionIndex);
        var field = CavePictures.OpenField(seed: 7);
        game.RunFrames(2);
        MissionGear.GiveGearForMission(missionIndex);
        game.RunFrames(2);
        HeroStats.Instance!.Recompute(isNewHero: true);
        PrepareArena(field, hasIce: regionKey == "ice");
        var region = field.Spawner!.regions.First(r => r.id == regionKey);
        var isWholeRegionChosen = chosenNames.Length == 0 || chosenNames.Contains(regionKey);
        Template[] commonKinds = [.. region.mobs.Distinct(), .. region.slimes];
        var chosenKinds = commonKinds.Append(region.elite!).Where(t => isWholeRegionChosen || chosenNames.Contains(GetKindName(t))).ToArray();
        if (chosenKinds.Length == 0) return;
        Console.WriteLine($"{regionKey}, {stageOfGame}: {HeroStats.Instance}");
        foreach (var kind in chosenKinds) PrintFights(GetKindName(kind), HeroManner.WalksStraight, kind);
        // These monsters come from all sides, so a careless hero needn't walk to them.
        if (isWholeRegionChosen) PrintFights("two of each", HeroManner.StandsStill, [.. commonKinds, .. commonKinds]);

        // Compares a player who fights in this careless manner with one who steps aside.
        void PrintFights(string name, HeroManner carelessManner, params Template[] enemies)
        {
            var carelessResult = FightAndDescribeResult(game, field, region, enemies, carelessManner, printsAttacks);
            var carefulResult = FightAndDescribeResult(game, field, region, enemies, HeroManner.StepsAside, printsAttacks);
            Console.WriteLine($"  {name,-15} {(carelessManner == HeroManner.WalksStraight ? "walks straight at it" : "stands still")}: {carelessResult}"
                + $"   steps aside: {carefulResult}");
        }
    }

    private static void PrepareArena(GameField field, bool hasIce)
    {
        for (var y = ArenaCenter.Y - ArenaRadiusCells; y <= ArenaCenter.Y + ArenaRadiusCells; y++)
            for (var x = ArenaCenter.X - ArenaRadiusCells; x <= ArenaCenter.X + ArenaRadiusCells; x++)
            {
                field.World!.Clear(x, y, out _);
                if (hasIce) field.World.Set(x, y, new CellData { FloorKind = FloorKind.Ice });
            }
        field.Spawner!.IsEnabled = false;
        // "Near" is true for every position, so this removes all monsters.
        field.Spawner.ClearNear(isNear: static _ => true);
    }

    private static string GetKindName(Template template) => template.Name["Monster_".Length..];

    /// <summary>Plays some fights against these monsters and returns a line with the averages.</summary>
    private static string FightAndDescribeResult(
        HeadlessGame game, GameField field, MonsterSpawner.Region region, Template[] monsters, HeroManner heroManner, bool printsAttacks)
    {
        // Sums of all fights. Lost health and damage are shares of the hero's full health.
        var (won, healthLost, time, hitsDealt, hitsTaken, damageTaken) = (0, 0f, 0f, 0, 0, 0f);
        var health = field.HeroHealth!;
        var isFighting = false;
        var hitsByAttack = new Dictionary<string, int>();
        void CountHitTaken(int amount, Vector2 from)
        {
            if (!isFighting) return;
            (hitsTaken, damageTaken) = (hitsTaken + 1, damageTaken + amount / (float)health.MaxHp);
            var attack = FindNameOfHittingAttack();
            hitsByAttack[attack] = hitsByAttack.GetValueOrDefault(attack) + 1;
        }
        void CountHitDealt(Monster enemy, int amount, bool big) => hitsDealt++;

        health.Hurted += CountHitTaken;
        Monster.Damaged += CountHitDealt;
        for (var round = 0; round < FightsPerTest; round++)
        {
            // Each round has its own luck, and with it other bonuses of the gear.
            Rand.SeedAll(round);
            MissionGear.RerollWornGearBonuses();
            game.RunFrames(2);
            field.Teleport(HeroStartPosition);
            health.Restore(health.MaxHp);
            var enemies = monsters.Select((kind, i) => AddMonster(field, region, kind, i, monsters.Length)).ToArray();
            var began = Clock.Time;
            var player = new MonsterFighter(field, Monster.Active, careful: heroManner == HeroManner.StepsAside);
            isFighting = true;
            while (!enemies.All(static f => f.IsDead) && !health.IsDown && Clock.Time - began < 60)
            {
                Input.ReportStick(heroManner == HeroManner.StandsStill ? default : player.ChooseWalkDirection());
                game.RunFrames();
            }
            Input.ReportStick(default);
            isFighting = false;
            if (!health.IsDown && enemies.All(static f => f.IsDead)) won++;
            time += Clock.Time - began;
            healthLost += (health.MaxHp - health.Hp) / (float)health.MaxHp;
            foreach (var enemy in enemies) enemy.Object.Destroy();
            // A hero who fainted is carried home. Close the screen that asks about his bag.
            while (health.IsDown)
            {
                PopupManager.Instance.CloseAll();
                game.RunFrames();
            }
            // Wait until nothing of this fight is left.
            game.RunFrames(180);
        }
        health.Hurted -= CountHitTaken;
        Monster.Damaged -= CountHitDealt;
        var taken = hitsTaken == 0 ? "never hit       " : $"hit {hitsTaken / (float)FightsPerTest,4:0.0} × {100 * damageTaken / hitsTaken,4:0.0} %";
        return $"{won} of {FightsPerTest}, {hitsDealt / (float)FightsPerTest,4:0.0} hits, {time / FightsPerTest,4:0.0} s, "
            + $"{taken} = {100 * healthLost / FightsPerTest,3:0} % of his health"
            + (printsAttacks ? string.Concat(hitsByAttack.OrderByDescending(static c => c.Value).Select(static c => $" {c.Key} {c.Value}")) : "");
    }

    /// <summary>
    /// Names the attack that is hurting the hero now, by the class of its brain or skill. Nothing else tells which attack it is, so the name is
    /// read from the call stack: it is the first class that isn't shared by all attacks.
    /// </summary>
    private static string FindNameOfHittingAttack()
    {
        foreach (var frame in new StackTrace().GetFrames())
        {
            var method = frame.GetMethod();
            var type = method?.DeclaringType;
            if (type == null || type.Assembly != typeof(Monster).Assembly || typeof(HeroHealth).IsAssignableFrom(type)) continue;
            // All attacks call these classes and HitHero, so their names don't tell which attack it is.
            if (type == typeof(EliteSkill) || type == typeof(MonsterBrain) || type == typeof(Monster) && method!.Name == nameof(Monster.HitHero)) continue;
            // A monster hurts without an attack when the hero touches it.
            return type == typeof(Monster) ? "touch" : type.Name;
        }
        return "?";
    }

    /// <summary>Adds a monster to the right of the hero. Several monsters are placed in a circle around him.</summary>
    private static Monster AddMonster(GameField field, MonsterSpawner.Region region, Template template, int index, int count)
    {
        var made = template.Create();
        var (sin, cos) = MathF.SinCos(index * MathF.Tau / count);
        made.Position = HeroStartPosition + (count > 1 ? 3.2f : 4.5f) * new Vector2(cos, sin);
        made.SetParent(field.UnitRoot);
        var enemy = made.Require<Monster>();
        enemy.Setup(startsAsleep: false, region.hpMul, region.atkMul);
        enemy.OnSpawn();
        return enemy;
    }
}
