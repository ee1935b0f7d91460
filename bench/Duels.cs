/*
 * Prints, for each region, how the hero fares against its monsters when he stands still and when
 * he steps back. Run opens a field with a new save, clears an arena and turns the spawner off.
 * Fight then places its own foes there through Foe and steers the stick frame by frame, asking
 * Away for the direction. The ten rounds of a fight share one hero and one field, so each round
 * ends by removing its foes and getting the hero up again.
 */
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
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Monsters.Brains;
using Lampwarren.Game.Start;

namespace Lampwarren.Bench;

/// <summary>
/// A new hero with nothing but his stick fights one monster of each kind, or several: how long it takes and what it costs
/// him, once standing still and once stepping back from whatever draws back to strike. Arguments: the number of regions,
/// from the camp outwards, that of monsters at once, and the attack of another weapon.
/// </summary>
public static class Duels
{
    /// <summary>
    /// In seconds. At 1/60 per frame, the hero starts to move after about 15 frames of threat.
    /// </summary>
    private const float Reaction = 0.25f;

    /// <summary>
    /// Zero leaves the hero's own attack as it is. Run sets this once, before the first Fight reads
    /// it.
    /// </summary>
    private static int attack;

    public static void Run(string[] args)
    {
        var regions = args.Length > 0 ? int.Parse(args[0]) : 2;
        var many = args.Length > 1 ? int.Parse(args[1]) : 1;
        attack = args.Length > 2 ? int.Parse(args[2]) : 0;
        using var game = new HeadlessGame();
        GameStart.Prepare();
        // The loader is an enumerator that is stepped by hand, and AssetLoader.Deliver runs
        // between its steps.
        for (var loading = TableManager.Instance.LoadTables(); loading.MoveNext(); AssetLoader.Deliver()) Thread.Sleep(1);
        // This comes before the save is replaced, so that the empty one isn't written to disk.
        CheatFlags.NoSave = true;
        UserDataManager.Instance.Data = new UserData();
        var scene = AssetLoader.Get<Template>(GameSceneManager.MainGameSceneKey)!.Make();
        // The seed is set before SceneTree.Open, so that the field already has it when the scene
        // opens.
        scene.GetBelow<GameField>()!.debugSeed = 7;
        SceneTree.Open(scene);
        game.Frames(2);
        var field = GameField.Instance!;
        // Clears 11 by 11 cells. The hero starts each round in the middle one, at 1050.5, 1000.5.
        for (var y = 995; y <= 1005; y++)
            for (var x = 1045; x <= 1055; x++) field.World!.Clear(x, y, out _);
        var spawner = field.Spawner!;
        spawner.Enabled = false;
        foreach (var region in spawner.regions.Take(regions))
        {
            // The elite fights only in groups of its own kind. The mixed group has each common
            // monster once, whatever the number of monsters asked for.
            Template[] common = [.. region.mobs, .. region.slimes];
            foreach (var template in common.Append(region.elite!)) Tell(template.Name, Enumerable.Repeat(template, many));
            Tell("one of each", common);

            void Tell(string name, IEnumerable<Template> foes) =>
                Console.WriteLine($"{region.id,-8} {name,-22} stands: {Fight(game, field, region, foes, false)}"
                    + $"   steps back: {Fight(game, field, region, foes, true)}");
        }
    }

    private static string Fight(HeadlessGame game, GameField field, MonsterSpawner.Region region, IEnumerable<Template> kinds, bool stepsBack)
    {
        const int Rounds = 10;
        var (won, lost, time, hits) = (0, 0, 0f, 0);
        var health = field.HeroHealth!;
        void Count(int amount, Vector2 from) => hits++;
        health.Hurted += Count;
        for (var round = 0; round < Rounds; round++)
        {
            // Both ways of fighting go through the same seeds, so that their results can be
            // compared.
            Rand.Seed(round);
            field.Teleport(new Vector2(1050.5f, 1000.5f));
            health.Restore(health.MaxHp);
            // ToArray is essential: Select is lazy, so without it each pass over foes would make
            // new monsters.
            var foes = kinds.Select((kind, i) => Foe(field, region, kind, i)).ToArray();
            var began = Clock.Time;
            var drawn = 0f;
            while (!foes.All(static f => f.IsDead) && !health.IsDown && Clock.Time - began < 60)
            {
                // Nobody sees and moves at once.
                var threat = foes.FirstOrDefault(static f => !f.IsDead && (f.Brain!.Winding || f.Brain.AttackPose == MonsterAttackPose.Strike));
                // The time starts again only when nobody threatens. If one foe takes over from
                // another without a gap, it runs on.
                drawn = threat == null ? 0 : drawn + 1 / 60f;
                // The threat can't be null in Away, because without one drawn is 0 and doesn't
                // exceed Reaction.
                Input.Stick(stepsBack && drawn > Reaction ? Away(field, threat!) : default);
                if (attack > 0) field.Hero!.Object.Require<HeroCombat>().Attack = attack;
                game.Frames();
            }
            Input.Stick(default);
            // Won means that the hero is still up, which includes bouts that were broken off after
            // 60 seconds.
            if (!health.IsDown) won++;
            time += Clock.Time - began;
            lost += health.MaxHp - health.Hp;
            foreach (var foe in foes) foe.Object.Destroy();
            while (health.IsDown)
            {
                PopupManager.Instance.CloseAll();
                game.Frames();
            }
            game.Frames(90);
        }
        health.Hurted -= Count;
        // The health lost is divided as whole numbers: 25 over ten rounds shows as 2, while 25
        // hits show as 2.5.
        return $"{won,2} of {Rounds}, {time / Rounds,4:0.0} s, hit {hits / (float)Rounds,4:0.0} times for {lost / Rounds,3}";
    }

    /// <summary>From somebody beside him backwards, from a charge or a leap to the side.</summary>
    private static Vector2 Away(GameField field, Monster threat)
    {
        // Normalizing a zero vector would give NaN, so a foe on exactly the same spot is left
        // along the x axis.
        var away = field.Hero!.Object.WorldPosition - threat.Position;
        away = away == default ? Vector2.UnitX : Vector2.Normalize(away);
        // A quarter turn: (1, 0) becomes (0, 1).
        if (threat.Brain is not MeleeBrain) away = new Vector2(-away.Y, away.X);
        // The cleared cells end at row 1005. Beyond 1003 the y part is made negative, so (0, 1)
        // becomes (0, -1) and leads him back.
        return field.Hero.Object.WorldPosition.Y > 1003 ? away with { Y = -MathF.Abs(away.Y) } : away;
    }

    private static Monster Foe(GameField field, MonsterSpawner.Region region, Template template, int nth)
    {
        var made = template.Make();
        // Who can't walk is walked up to.
        var rooted = template.Sample.Require<Monster>().stats.speed == 0;
        // Two columns, filled in pairs: walking foes 0 and 1 stand at x 1054.5 and 1053.9, foes 2
        // and 3 likewise but 0.9 further in y. Rooted ones start 1.2 from the hero instead of 4.
        made.Position = new Vector2((rooted ? 1051.7f : 1054.5f) - nth % 2 * 0.6f, 1000.5f + nth / 2 * 0.9f);
        made.SetParent(field.UnitRoot);
        var foe = made.Require<Monster>();
        foe.Setup(false, region.hpMul, region.atkMul);
        foe.OnSpawn();
        return foe;
    }
}
