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
/// "FirstMinutes [MINUTES [DISTANCE [SEED]]]" plays a new game as an unskilled player, who digs from monster to monster, never steps aside
/// and goes home when he is hurt. It prints what happens in each minute. DISTANCE is how far from the camp he goes, in cells.
/// </summary>
[Command("FirstMinutes")]
public static class BeginnerPlaythrough
{
    /// <summary>The player goes to monsters that are nearer than this. In cells.</summary>
    private const float SightDistanceCells = 14;

    private static int kills, faints;

    /// <summary>True while the player is on his way home, because he is hurt, or rests there.</summary>
    private static bool isResting;

    /// <summary>Where the player was at the last check whether he is stuck.</summary>
    private static Vector2 lastPosition;
    /// <summary>After he was stuck, the player ignores monsters for this many decisions and only walks to his new goal.</summary>
    private static int decisionsLeftOnDetour;
    private static int decisionCount;

    public static void Run(string[] args)
    {
        var minutes = args.Length > 0 ? int.Parse(args[0]) : 10;
        var reach = args.Length > 1 ? int.Parse(args[1]) : 45;
        var seed = args.Length > 2 ? int.Parse(args[2]) : 7;
        using var game = new HeadlessGame(seed);
        GameStart.PrepareForFirstScene();
        for (var loading = TableManager.Instance.LoadTables(); loading.MoveNext(); AssetLoader.CompleteReadyRequests()) Thread.Sleep(1);
        for (var loading = AtlasManager.Instance.Load(); loading.MoveNext(); AssetLoader.CompleteReadyRequests()) Thread.Sleep(1);
        CheatFlags.NoSave = true;
        UserDataManager.Instance.Data = new UserData();
        FieldTutorial.MarkAllAsDone(UserDataManager.Instance.Data.Camp);
        var scene = AssetLoader.LoadNow<Template>(GameSceneManager.MainGameSceneKey)!.Create();
        scene.GetInSelfOrChildren<GameField>()!.debugSeed = seed;
        SceneTree.OpenScene(scene);
        game.RunFrames(2);
        var field = GameField.Instance!;
        GameField.Freeze(typeof(IntroComic), isFrozen: false);
        Monster.Killed += static _ => kills++;
        field.HeroHealth!.Fainted += static () => faints++;
        var random = new Rand(seed);
        var goal = ChooseRandomGoal(random, reach);
        for (var minute = 1; minute <= minutes; minute++)
        {
            var (damage, hits, killsBefore) = (0, 0, kills);
            void CountHit(int amount, Vector2 from) => (damage, hits) = (damage + amount, hits + 1);
            field.HeroHealth.Hurted += CountHit;
            // The player chooses his direction every ten frames, so 360 times a minute.
            const int StepsPerMinute = 360;
            for (var i = 0; i < StepsPerMinute; i++)
            {
                if (PopupManager.Instance.IsAnyOpen) PopupManager.Instance.CloseAll();
                var step = ChooseDirection(field, random, reach, ref goal);
                Input.ReportStick(step == default ? default : Vector2.Normalize(step));
                game.RunFrames(10);
            }
            field.HeroHealth.Hurted -= CountHit;
            var away = Vector2.Distance(field.Hero!.Object.WorldPosition, WorldGenerator.CampCenter);
            Console.WriteLine($"minute {minute,2}: {kills - killsBefore,2} killed, hit {hits,2} times for {damage,3} damage, fainted {faints} times so far, "
                + $"{field.Region.Key}, {field.HeroHealth.Hp,3} of {field.HeroHealth.MaxHp} health left, {field.Save!.Data.Broken,4} walls broken, "
                + $"{away:0} cells from the camp, {Monster.Active.Count} monsters near");
        }
        var bag = UserDataManager.Instance.Data.Inventory.Mats;
        Console.WriteLine("in the bag: " + string.Join(", ", bag.Select(static m => $"{m.Key} {m.Value}")));
    }

    private static Vector2 ChooseRandomGoal(Rand random, int maxCellsFromCamp)
    {
        var (sin, cos) = MathF.SinCos(random.NextFloat(0, MathF.Tau));
        return WorldGenerator.CampCenter + new Vector2(cos, sin) * random.NextFloat(20, maxCellsFromCamp);
    }

    /// <summary>Returns where to walk: to the camp to rest, to the nearest monster, or to the goal. Zero means that he stands still.</summary>
    /// <param name="goal">Where he goes when there is no monster. When he arrives, this chooses another goal.</param>
    private static Vector2 ChooseDirection(GameField field, Rand random, int maxCellsFromCamp, ref Vector2 goal)
    {
        var here = field.Hero!.Object.WorldPosition;
        var health = field.HeroHealth!;
        // He goes home with less than 30 % of his health, and stays there until he has 90 %.
        isResting = isResting ? health.Hp < health.MaxHp * 0.9f : health.Hp < health.MaxHp * 0.3f;
        if (isResting && field.InCampArea(here)) return default;
        // The player may be stuck at a wall that is too hard for his pick. Then try another direction.
        if (++decisionCount % 30 == 0)
        {
            if (Vector2.Distance(here, lastPosition) < 0.5f) (decisionsLeftOnDetour, goal) = (40, ChooseRandomGoal(random, maxCellsFromCamp));
            lastPosition = here;
        }
        if (decisionsLeftOnDetour-- > 0) return goal - here;
        if (isResting) return WorldGenerator.CampCenter - here;
        if (FindNearestMonster(here, maxCellsFromCamp) is { } monster)
            return Monster.FlatDistance(monster.Position, here) < 1.1f ? default : monster.Position - here;
        if (Vector2.Distance(here, goal) < 2) goal = ChooseRandomGoal(random, maxCellsFromCamp);
        return goal - here;
    }

    private static Monster? FindNearestMonster(Vector2 heroPosition, int maxCellsFromCamp) => Monster.Active
        .Where(m => !m.IsDead && Vector2.Distance(m.Position, WorldGenerator.CampCenter) <= maxCellsFromCamp)
        .Where(m => Vector2.Distance(m.Position, heroPosition) < SightDistanceCells).MinBy(m => Vector2.Distance(m.Position, heroPosition));
}
