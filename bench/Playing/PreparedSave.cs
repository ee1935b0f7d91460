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
/// "PreparedSave DIR PLACE BOSS [1|2] [untaught] [rich] [supplied] [explored] [blessed] [last]" writes a save for playing by
/// hand: a cat who stands at a place, with what the missions gave him until they ask for that boss, or until a mission by
/// its number. The place is a boss (before his gate), "camp", a cell as "X,Y", a shrine, altar or site of hell by its id, or
/// a "nest", "chest", "elite", "house" or "den" in the boss's region, or else near where the cat stands. "untaught" leaves
/// it to the game to explain smith, lost bag and map; "rich" fills bag, storage and purse; "supplied" has what the camp
/// needs to grow; "explored" shows the whole world on the map; "blessed" has the forest's shrines awake; "last" leaves no
/// other shrine, altar or spirit than the place to be woken, and opens hell's doors as far as the place. Start it with
/// ./play --data DIR. Without BOSS, or with "-", the cat of a save that is there already is only put at another place.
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
        var (place, boss, diff) = (args.Need(1), args.ElementAtOrDefault(2), args.Skip(3).Contains("2") ? 2 : 1);
        if (boss is not (null or "-") && !int.TryParse(boss, out _) && BossBalance.Get(boss) == null && !Array.Exists(FieldShrineMaps.HellSites, s => s.Battle == boss))
            throw new ArgumentException($"No boss is called {boss}: there are {string.Join(", ", BossBalance.All.Select(static b => b.Id))}.");
        if (!Places.Contains(place) && !(place.Split(',') is [var x, var y] && int.TryParse(x, out _) && int.TryParse(y, out _)))
            throw new ArgumentException($"No place is called {place}: there are {string.Join(", ", Places)}, and a cell as \"X,Y\".");
        DataFolder.Use(args[0]);
        using var game = new HeadlessGame();
        GameStart.Run();
        game.RunUntil(() => UserDataManager.Instance.IsLoaded);
        var data = UserDataManager.Instance.Data;
        FieldTutorial.Skip(data.Camp);
        game.RunUntil(() => GameField.Instance is { Hero: not null, Shrines: not null });
        Comics.Skip(game);

        if (boss is not (null or "-")) LaterStart.Write(GameField.Instance!, int.TryParse(boss, out var mission) ? mission - 1 : FairGear.MissionOf(boss, diff));
        if (args.Contains("untaught")) data.Camp.SmithTutorial = data.Camp.FaintTutorial = data.Camp.MapTutorial = 0;
        if (args.Contains("rich")) Popups.GetRich();
        if (args.Contains("supplied"))
            foreach (var (key, n) in CampLevels.Get(data.Camp.Lv + 1).Cost) Inventory.ForceAdd(key, n);
        var field = GameField.Instance!;
        if (args.Contains("explored")) MapShots.Explore(field);
        if (args.Contains("blessed")) field.Save!.Data.ShrineAwake = [.. FieldShrineMaps.Shrines.Select(static m => m.Id)];
        if (args.Contains("last")) FinishOthers(field.Save!.Data, place);
        field.Teleport(Spot(game, field, place, boss));
        field.Hero!.MoveToFreeGround();
        game.RunSeconds(1);
        field.Save!.Write(field);
        UserDataManager.Instance.SaveImmediate();
        Console.WriteLine($"{HeroStats.Instance}, at {field.Hero!.Object.WorldPosition}, mission {data.Camp.MissionIndex}, world {field.Save!.Data.Seed}");
    }

    private static void FinishOthers(CaveData cave, string place)
    {
        cave.ShrineAwake = Others(FieldShrineMaps.Shrines.Select(static m => m.Id));
        cave.FrostAwake = Others(FieldShrineMaps.Frosts.Select(static m => m.Id));
        cave.AltarDone = Others(FieldShrineMaps.Altars.Select(static m => m.Id));
        cave.HellAwake = Others(FieldShrineMaps.HellSites.Select(static s => s.Id));
        cave.HellDoors = [.. FieldShrineMaps.HellSites.SelectMany(s => s.Doors.Where(d => Passed(s, d.Group)).Select(d => $"{s.Id}:{d.Group}")).Distinct()];
        cave.HellPuzzleDone = place != "h2in";
        cave.GateOpen = cave.HellGateOpen = false;
        // Who beat the bosses behind the gates would have opened them.
        cave.BossDown.RemoveAll(static id => id is "sanctuary" or "twins");

        List<string> Others(IEnumerable<string> ids) => [.. ids.Where(id => !place.StartsWith(id, StringComparison.Ordinal))];
        bool Passed(FieldShrineMaps.HellSite site, int door) => place != site.Id + "in" && (place != site.Id + "boss" || door != site.BossDoor);
    }

    private static Vector2 Spot(HeadlessGame game, GameField field, string place, string? boss)
    {
        if (place == "camp") return field.HomeSpot;
        if (place.Split(',') is [var x, var y]) return new(int.Parse(x) + 0.5f, int.Parse(y) + 0.5f);
        // Before the gate, a step from the line.
        if (Array.Find(FieldShrineMaps.HellSites, s => s.Battle == place) is { } site) return field.Shrines!.DebugSpot(site.Id + "boss");
        if (FieldLairs.Get(place) is { } lair) return new(lair.X + 0.5f, lair.Y - FieldLairs.Down - FieldLairs.RingDown - 1.5f);
        if (place is not ("nest" or "chest" or "elite" or "house" or "den")) return field.Shrines!.DebugSpot(place);
        var lairOf = FieldLairs.Get(boss) ?? Array.Find(FieldLairs.Hell, l => l.Battle == boss);
        var from = lairOf is { } home ? new Vector2(home.X, home.Y) : field.Hero!.Object.WorldPosition;
        if (place == "elite") return Beside(field, Thing(game, field, place, from));
        return (place is "nest" or "chest" ? Thing(game, field, place, from) : Site(field, place, from)) - new Vector2(0, 1.5f);
    }

    /// <summary>A few steps off, with room to fight.</summary>
    private static Vector2 Beside(GameField field, Vector2 at)
    {
        var middle = CellPos.FromPoint(at);
        for (var y = -4; y <= 4; y++)
            for (var x = -4; x <= 4; x++) field.World!.Clear(middle.X + x, middle.Y + y, out _);
        return at - new Vector2(0, 3.5f);
    }

    private static Vector2 Thing(HeadlessGame game, GameField field, string kind, Vector2 from)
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

    private static Vector2 Site(GameField field, string kind, Vector2 from)
    {
        var (all, mark) = (new List<FieldSites.Site>(), kind == "house" ? 'C' : 'B');
        field.World!.Generator.Sites.SitesNear(WorldGenerator.WorldMin, WorldGenerator.WorldMin, WorldGenerator.WorldMax, WorldGenerator.WorldMax, all);
        return all.Where(s => s.Type == (kind == "house" ? FieldSites.Kind.House : FieldSites.Kind.Den))
            .SelectMany(s => s.Objs).Where(o => o.Ch == mark).Select(o => new Vector2(o.X + 0.5f, o.Y + 0.5f))
            .MinBy(at => Vector2.Distance(at, from));
    }
}
