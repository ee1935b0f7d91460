using System.Diagnostics;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Monsters.Brains;
using Lampwarren.Game.Monsters.Elites;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Start;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// A hero dressed for a region fights each kind that lives there, and one of each at once: how long it takes and what it
/// costs him, and which attacks hit him how often; once walking straight at them and once stepping out of the way of whatever
/// he sees coming. Then he tries it in gear that is too weak. Arguments: regions by their keys (all), or the names of some kinds.
/// </summary>
public static class Duels
{
    private const int Rounds = 6;

    /// <summary>The tier of the gear in which the missions lead a player there, and of gear that is too weak by far; his
    /// camp's level.</summary>
    private static readonly Dictionary<string, (int Gear, int Weak, int Camp)> Dress = new()
    {
        ["camp"] = (0, 0, 1), ["moss"] = (3, 0, 4), ["hive"] = (4, 1, 5), ["desert"] = (4, 2, 6), ["ice"] = (5, 3, 7),
        ["crystal"] = (6, 4, 9), ["hell"] = (8, 6, 11),
    };

    public static void Run(string[] args)
    {
        using var game = new HeadlessGame();
        GameStart.Prepare();
        for (var loading = TableManager.Instance.LoadTables(); loading.MoveNext(); AssetLoader.Deliver()) Thread.Sleep(1);
        CheatFlags.NoSave = true;
        UserDataManager.Instance.Data = new UserData();
        FieldTutorial.Skip(UserDataManager.Instance.Data.Camp);
        var scene = AssetLoader.Get<Template>(GameSceneManager.MainGameSceneKey)!.Make();
        scene.GetBelow<GameField>()!.debugSeed = 7;
        SceneTree.Open(scene);
        game.Frames(2);
        var field = GameField.Instance!;
        for (var y = 992; y <= 1008; y++)
            for (var x = 1042; x <= 1058; x++) field.World!.Clear(x, y, out _);
        var spawner = field.Spawner!;
        spawner.Enabled = false;
        spawner.ClearNear(static _ => true);
        foreach (var region in spawner.regions)
        {
            var whole = args.Length == 0 || args.Contains(region.id);
            var (gear, weak, camp) = Dress[region.id];
            Template[] common = [.. region.mobs, .. region.slimes];
            foreach (var template in common.Append(region.elite!))
                if (whole || args.Contains(template.Name["Monster_".Length..])) Tell(template.Name["Monster_".Length..], gear, template);
            if (!whole) continue;
            Tell("one of each", gear, common);
            if (weak < gear) Tell("one of each, too early", weak, common);

            void Tell(string name, int tier, params Template[] foes)
            {
                Wear(tier, camp);
                game.Frames(2);
                Console.WriteLine($"{region.id,-8} {name,-23} walks on: {Fight(game, field, region, foes, false)}"
                    + $"   steps aside: {Fight(game, field, region, foes, true)}");
            }
        }
    }

    private static void Wear(int tier, int camp)
    {
        var data = UserDataManager.Instance.Data;
        data.Camp.Lv = camp;
        Rand.Seed(tier);
        var (weapon, armor) = (GearDB.Make(10000 + tier, 0), GearDB.Make(20000 + tier, 0));
        data.Inventory.Weapons.Add(weapon);
        data.Inventory.Armors.Add(armor);
        (data.Inventory.WeaponOn, data.Inventory.ArmorOn) = (weapon.Id, armor.Id);
        HeroStats.Instance!.Recompute(first: true);
    }

    private static string Fight(HeadlessGame game, GameField field, MonsterSpawner.Region region, Template[] kinds, bool careful)
    {
        var (won, lost, time, hits) = (0, 0f, 0f, 0);
        var health = field.HeroHealth!;
        var fights = false;
        var causes = new Dictionary<string, int>();
        void Count(int amount, Vector2 from)
        {
            if (!fights) return;
            hits++;
            var cause = Cause();
            causes[cause] = causes.GetValueOrDefault(cause) + 1;
        }

        health.Hurted += Count;
        for (var round = 0; round < Rounds; round++)
        {
            Rand.Seed(round);
            field.Teleport(new Vector2(1048.5f, 1000.5f));
            health.Restore(health.MaxHp);
            var foes = kinds.Select((kind, i) => Foe(field, region, kind, i)).ToArray();
            var began = Clock.Time;
            var player = new Player(field, Monster.Active, careful);
            fights = true;
            while (!foes.All(static f => f.IsDead) && !health.IsDown && Clock.Time - began < 60)
            {
                Input.Stick(player.Step());
                game.Frames();
            }
            Input.Stick(default);
            fights = false;
            if (!health.IsDown && foes.All(static f => f.IsDead)) won++;
            time += Clock.Time - began;
            lost += (health.MaxHp - health.Hp) / (float)health.MaxHp;
            foreach (var foe in foes) foe.Object.Destroy();
            while (health.IsDown)
            {
                PopupManager.Instance.CloseAll();
                game.Frames();
            }
            game.Frames(180);
        }
        health.Hurted -= Count;
        return $"{won} of {Rounds}, {time / Rounds,4:0.0} s, hit {hits / (float)Rounds,4:0.0} times for {100 * lost / Rounds,3:0} %"
            + string.Concat(causes.OrderByDescending(static c => c.Value).Select(static c => $" {c.Key} {c.Value}"));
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

    private static Monster Foe(GameField field, MonsterSpawner.Region region, Template template, int nth)
    {
        var made = template.Make();
        made.Position = new Vector2(1053 + nth % 3 * 0.9f, 1000.5f + (nth / 3 - 1) * 1.2f);
        made.SetParent(field.UnitRoot);
        var foe = made.Require<Monster>();
        foe.Setup(false, region.hpMul, region.atkMul);
        foe.OnSpawn();
        return foe;
    }

}
