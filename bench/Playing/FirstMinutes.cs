/*
 * Starts a headless game with new user data and NoSave set, then steers the hero with the stick.
 * Choose returns a direction, Run reports it and lets ten frames pass; after 360 such steps, a
 * minute at 60 frames a second, it prints a line of counts. Events add kills and faints to static
 * fields that run on through all minutes, and Choose keeps its memory between calls in the other
 * static fields. One seed serves the game, the field and the random goals.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Start;
using Lampwarren.Game.Story;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing;

/// <summary>
/// A new game played by somebody without skill, who digs his way from monster to monster, never steps aside, and goes home
/// when he is hurt: what each minute brings. Arguments: minutes, how far from the camp he goes, seed.
/// </summary>
public static class FirstMinutes
{
    private static int kills, faints;
    private static bool resting;

    /// <summary>Where he was a while ago, and how long he looks for another way.</summary>
    private static Vector2 was;
    /// <summary>
    /// Both count calls of Choose, six for a second of play. The detour count runs on below zero,
    /// where it has no effect.
    /// </summary>
    private static int steps, detour;

    public static void Run(string[] args)
    {
        var minutes = args.Length > 0 ? int.Parse(args[0]) : 10;
        var reach = args.Length > 1 ? int.Parse(args[1]) : 45;
        var seed = args.Length > 2 ? int.Parse(args[2]) : 7;
        using var game = new HeadlessGame(seed);
        GameStart.Prepare();
        // No frames run yet, so this loop drives the loading itself: advance the enumerator, wait
        // a millisecond, complete loads, and again until it ends.
        for (var loading = TableManager.Instance.LoadTables(); loading.MoveNext(); AssetLoader.CompleteLoads()) Thread.Sleep(1);
        for (var loading = AtlasManager.Instance.Load(); loading.MoveNext(); AssetLoader.CompleteLoads()) Thread.Sleep(1);
        CheatFlags.NoSave = true;
        UserDataManager.Instance.Data = new UserData();
        FieldTutorial.Skip(UserDataManager.Instance.Data.Camp);
        var scene = AssetLoader.LoadNow<Template>(GameSceneManager.MainGameSceneKey)!.Create();
        // The seed must be set before the scene opens and its first frames run.
        scene.GetInSelfOrChildren<GameField>()!.debugSeed = seed;
        SceneTree.Open(scene);
        game.RunFrames(2);
        var field = GameField.Instance!;
        GameField.Freeze(typeof(IntroComic), false);
        Monster.Killed += static _ => kills++;
        field.HeroHealth!.Fainted += static () => faints++;
        var way = new Rand(seed);
        var goal = Anywhere(way, reach);
        for (var minute = 1; minute <= minutes; minute++)
        {
            var (hurt, hurts, before) = (0, 0, kills);
            // Added for one minute and removed at its end, or the counters of past minutes would
            // still be called at each hit.
            void Count(int amount, Vector2 from) => (hurt, hurts) = (hurt + amount, hurts + 1);
            field.HeroHealth.Hurted += Count;
            for (var i = 0; i < 360; i++)
            {
                if (PopupManager.Instance.IsAnyOpen) PopupManager.Instance.CloseAll();
                var step = Choose(field, way, reach, ref goal);
                // Zero lets go of the stick. It must not be normalized, because its length of 0
                // would give NaN.
                Input.ReportStick(step == default ? default : Vector2.Normalize(step));
                game.RunFrames(10);
            }
            field.HeroHealth.Hurted -= Count;
            var away = Vector2.Distance(field.Hero!.Object.WorldPosition, WorldGenerator.CampCenter);
            Console.WriteLine($"minute {minute,2}: {kills - before,2} killed, hit {hurts,2} times for {hurt,3}, {faints} faints so far, "
                + $"{field.Region.Key}, {field.HeroHealth.Hp,3} of {field.HeroHealth.MaxHp} left, {field.Save!.Data.Broken,4} walls broken, {away:0} from the camp, "
                + $"{Monster.Active.Count} near");
        }
        var bag = UserDataManager.Instance.Data.Inventory.Mats;
        Console.WriteLine("in the bag: " + string.Join(", ", bag.Select(static m => $"{m.Key} {m.Value}")));
    }

    private static Vector2 Anywhere(Rand way, int reach)
    {
        var (sin, cos) = MathF.SinCos(way.NextFloat(0, MathF.Tau));
        return WorldGenerator.CampCenter + new Vector2(cos, sin) * way.NextFloat(20, reach);
    }

    /// <summary>
    /// Returns a direction of any length, or zero to stand still. The order of the tests is the
    /// order of importance: rest in camp, finish a detour, go home, hunt, wander. The detour comes
    /// before the way home because a wall can block that way too.
    /// </summary>
    private static Vector2 Choose(GameField field, Rand way, int reach, ref Vector2 goal)
    {
        var here = field.Hero!.Object.WorldPosition;
        var health = field.HeroHealth!;
        // Two limits keep him from turning back and forth: with 100 health he goes home at 29 and
        // stays until he has 90.
        resting = resting ? health.Hp < health.MaxHp * 0.9f : health.Hp < health.MaxHp * 0.3f;
        if (resting && field.InCampArea(here)) return default;
        // Some walls are too hard for him.
        if (++steps % 30 == 0)
        {
            // Checked every 30 calls, which are 300 frames. If he moved less than half a unit, he
            // heads for a new goal for 40 calls, this one included.
            if (Vector2.Distance(here, was) < 0.5f) (detour, goal) = (40, Anywhere(way, reach));
            was = here;
        }
        if (detour-- > 0) return goal - here;
        if (resting) return WorldGenerator.CampCenter - here;
        Monster? nearest = null;
        foreach (var one in Monster.Active)
        {
            if (one.IsDead || Vector2.Distance(one.Position, WorldGenerator.CampCenter) > reach) continue;
            // Until a monster is found, a point 14 units away sets the limit, so those at 14 or
            // farther are ignored.
            if (Vector2.Distance(one.Position, here) < Vector2.Distance(nearest?.Position ?? here + new Vector2(14, 0), here)) nearest = one;
        }
        if (nearest != null) return Monster.FlatDistance(nearest.Position, here) < 1.1f ? default : nearest.Position - here;
        if (Vector2.Distance(here, goal) < 2) goal = Anywhere(way, reach);
        return goal - here;
    }
}
