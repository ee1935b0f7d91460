using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Start;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing;

/// <summary>
/// "PreparedSave DIR PLACE [BOSS [1|2] [OPTION …]]" writes a save for trying something by hand. Play it with "./play --data DIR".
/// BOSS decides what the player owns: everything that the missions give before they ask for this boss. It may also be the number of a
/// mission. Without BOSS, or with "-", an existing save in DIR stays as it is, and only the hero is moved.
/// PLACE is a boss (in front of its gate), "camp", a cell as "X,Y", or the id of a shrine, an altar or a site in hell. It may also be a
/// "nest", "chest", "elite", "house" or "den" in the region of the boss, or else near the hero. Options:
/// - "untaught" lets the game explain the smith, the lost bag and the map;
/// - "rich" fills bag, storage and purse;
/// - "supplied" adds what the camp needs for its next level;
/// - "explored" shows the whole world on the map;
/// - "blessed" wakes the shrines of the forest;
/// - "last" completes all shrines, altars and spirits except for PLACE, and opens the doors of hell that lead there.
/// </summary>
public static class PreparedSave
{
    private static readonly string[] Places =
    [
        "camp", .. FieldLairs.All.Select(static l => l.Id), .. FieldLairs.Hell.Select(static l => l.Battle),
        .. FieldShrineMaps.Shrines.Concat(FieldShrineMaps.Frosts).Concat(FieldShrineMaps.Altars).Select(static m => m.Id), "gate", "hgate",
        .. FieldShrineMaps.HellSites.SelectMany(static s => s.HasBoss ? (string[])[s.Id, s.Id + "in", s.Id + "boss"] : [s.Id, s.Id + "in"]),
        "nest", "chest", "elite", "house", "den",
    ];

    public static void Run(string[] args)
    {
        var (place, boss, diff) = (args.GetRequired(1), args.ElementAtOrDefault(2), args.Skip(3).Contains("2") ? 2 : 1);
        if (boss is not (null or "-") && !int.TryParse(boss, out _) && BossBalance.Get(boss) == null && !Array.Exists(FieldShrineMaps.HellSites, s => s.Battle == boss))
            throw new ArgumentException($"There is no boss \"{boss}\". The bosses are {string.Join(", ", BossBalance.All.Select(static b => b.Id))}.");
        if (!Places.Contains(place) && !(place.Split(',') is [var x, var y] && int.TryParse(x, out _) && int.TryParse(y, out _)))
            throw new ArgumentException($"There is no place \"{place}\". The places are {string.Join(", ", Places)}, and cells as \"X,Y\".");
        DataFolder.Use(args[0]);
        using var game = new HeadlessGame();
        GameStart.Run();
        game.RunUntil(() => UserDataManager.Instance.IsLoaded);
        var data = UserDataManager.Instance.Data;
        FieldTutorial.MarkAllAsDone(data.Camp);
        game.RunUntil(() => GameField.Instance is { Hero: not null, Shrines: not null });
        Comics.SkipIntro(game);

        if (boss is not (null or "-")) LaterStart.ApplyTo(GameField.Instance!, int.TryParse(boss, out var mission) ? mission - 1 : FairGear.FindMission(boss, diff));
        if (args.Contains("untaught")) data.Camp.SmithTutorial = data.Camp.FaintTutorial = data.Camp.MapTutorial = 0;
        if (args.Contains("rich")) Popups.GiveRiches();
        if (args.Contains("supplied"))
            foreach (var (key, n) in CampLevels.Get(data.Camp.Lv + 1).Cost) Inventory.ForceAdd(key, n);
        var field = GameField.Instance!;
        if (args.Contains("explored")) MapShots.ExploreWorld(field);
        if (args.Contains("blessed")) field.Save!.Data.ShrineAwake = [.. FieldShrineMaps.Shrines.Select(static m => m.Id)];
        if (args.Contains("last")) FinishOtherShrines(field.Save!.Data, place);
        field.Teleport(FindPosition(game, field, place, boss));
        field.Hero!.MoveToFreeGround();
        game.RunSeconds(1);
        field.Save!.Write(field);
        UserDataManager.Instance.SaveImmediate();
        Console.WriteLine($"{HeroStats.Instance}, at {field.Hero!.Object.WorldPosition}, mission {data.Camp.MissionIndex + 1}, seed {field.Save!.Data.Seed}");
    }

    /// <summary>Completes all shrines, altars and spirits except for this place.</summary>
    private static void FinishOtherShrines(CaveData cave, string place)
    {
        cave.ShrineAwake = GetOthers(FieldShrineMaps.Shrines.Select(static m => m.Id));
        cave.FrostAwake = GetOthers(FieldShrineMaps.Frosts.Select(static m => m.Id));
        cave.AltarDone = GetOthers(FieldShrineMaps.Altars.Select(static m => m.Id));
        cave.HellAwake = GetOthers(FieldShrineMaps.HellSites.Select(static s => s.Id));
        cave.HellDoors = [.. FieldShrineMaps.HellSites.SelectMany(s => s.Doors.Where(d => IsOpen(s, d.Group)).Select(d => $"{s.Id}:{d.Group}")).Distinct()];
        cave.HellPuzzleDone = place != "h2in";
        cave.GateOpen = cave.HellGateOpen = false;
        // Remove them: the gates would be open if the bosses behind them were beaten.
        cave.BossDown.RemoveAll(static id => id is "sanctuary" or "twins");

        List<string> GetOthers(IEnumerable<string> ids) => [.. ids.Where(id => !place.StartsWith(id, StringComparison.Ordinal))];
        bool IsOpen(FieldShrineMaps.HellSite site, int door) => place != site.Id + "in" && (place != site.Id + "boss" || door != site.BossDoor);
    }

    private static Vector2 FindPosition(HeadlessGame game, GameField field, string place, string? boss)
    {
        if (place == "camp") return field.HomeSpot;
        if (place.Split(',') is [var x, var y]) return new(int.Parse(x) + 0.5f, int.Parse(y) + 0.5f);
        // In front of the gate, one step before the fight begins.
        if (Array.Find(FieldShrineMaps.HellSites, s => s.Battle == place) is { } site) return field.Shrines!.DebugSpot(site.Id + "boss");
        if (FieldLairs.Get(place) is { } lair) return new(lair.X + 0.5f, lair.Y - FieldLairs.Down - FieldLairs.RingDown - 1.5f);
        if (place is not ("nest" or "chest" or "elite" or "house" or "den")) return field.Shrines!.DebugSpot(place);
        // Search for the thing from the boss's lair, or else from the hero.
        var lairOfBoss = FieldLairs.Get(boss) ?? Array.Find(FieldLairs.Hell, l => l.Battle == boss);
        var from = lairOfBoss is { } home ? new Vector2(home.X, home.Y) : field.Hero!.Object.WorldPosition;
        if (place == "elite") return ClearGroundNear(field, FindThing(game, field, place, from));
        return (place is "nest" or "chest" ? FindThing(game, field, place, from) : FindSite(field, place, from)) - new Vector2(0, 1.5f);
    }

    /// <summary>Clears the ground for a fight and returns a position a few steps away from the monster.</summary>
    private static Vector2 ClearGroundNear(GameField field, Vector2 at)
    {
        var middle = CellPos.FromPoint(at);
        for (var y = -4; y <= 4; y++)
            for (var x = -4; x <= 4; x++) field.World!.Clear(middle.X + x, middle.Y + y, out _);
        return at - new Vector2(0, 3.5f);
    }

    /// <summary>Moves the hero in growing circles until a nest, a chest or an elite is near. Returns its position.</summary>
    private static Vector2 FindThing(HeadlessGame game, GameField field, string kind, Vector2 from)
    {
        for (var far = 0; ; far += 32)
        {
            for (var way = 0; way < 8; way++)
            {
                var (sin, cos) = MathF.SinCos(way * MathF.Tau / 8);
                field.Teleport(from + far * new Vector2(cos, sin));
                game.RunSeconds(0.5f);
                if (kind == "elite")
                {
                    if (Monster.Active.FirstOrDefault(static m => m is { grade: Grade.Elite, IsDead: false }) is { } elite) return elite.Position;
                }
                else if (field.Things!.Nearest(kind == "nest", field.Hero!.Object.WorldPosition, out var at, out _)) return at;
            }
        }
    }

    /// <summary>Returns the chest of the nearest house or den.</summary>
    private static Vector2 FindSite(GameField field, string kind, Vector2 from)
    {
        var (sites, chestMark) = (new List<FieldSites.Site>(), kind == "house" ? 'C' : 'B');
        field.World!.Generator.Sites.SitesNear(WorldGenerator.WorldMin, WorldGenerator.WorldMin, WorldGenerator.WorldMax, WorldGenerator.WorldMax, sites);
        return sites.Where(s => s.Type == (kind == "house" ? FieldSites.Kind.House : FieldSites.Kind.Den))
            .SelectMany(s => s.Objs).Where(o => o.Ch == chestMark).Select(o => new Vector2(o.X + 0.5f, o.Y + 0.5f))
            .MinBy(at => Vector2.Distance(at, from));
    }
}
