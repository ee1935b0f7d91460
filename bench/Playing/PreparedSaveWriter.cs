using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Things;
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
/// PLACE is where the hero begins: a boss (in front of its gate), "camp", a cell as "X,Y", or the id of a shrine, an altar or a site in hell.
/// It may also be a "nest", "chest", "elite", "house" or "den" near the lair of BOSS, or else near the hero.
/// BOSS decides what the player owns: everything that the missions give before they ask for this boss. 2 stands for its hard fight. BOSS may
/// also be the number of a mission. Without BOSS, or with "-", an existing save in DIR stays as it is, and only the hero is moved. Options:
/// - "untaught" lets the game explain the smith, the lost bag and the map;
/// - "rich" fills bag, storage and purse;
/// - "supplied" adds what the camp needs for its next level;
/// - "explored" shows the whole world on the map;
/// - "blessed" wakes the shrines of the forest;
/// - "last" completes all shrines, altars and spirits except for PLACE, and opens the doors of hell that lead there.
/// </summary>
[Command("PreparedSave")]
public static class PreparedSaveWriter
{
    private static readonly string[] PlaceNames =
    [
        "camp", .. FieldLairs.All.Select(static l => l.Id), .. FieldLairs.Hell.Select(static l => l.Battle),
        .. FieldShrineMaps.Shrines.Concat(FieldShrineMaps.Frosts).Concat(FieldShrineMaps.Altars).Select(static m => m.Id), "gate", "hgate",
        .. FieldShrineMaps.HellSites.SelectMany(static s => s.HasBoss ? (string[])[s.Id, s.Id + "in", s.Id + "boss"] : [s.Id, s.Id + "in"]),
        "nest", "chest", "elite", "house", "den",
    ];

    public static void Run(string[] args)
    {
        var (folder, place) = (args.GetRequired(0), args.GetRequired(1));
        var bossOrMission = args.ElementAtOrDefault(2);
        if (bossOrMission == "-") bossOrMission = null;
        var options = args.Skip(3).ToArray();
        ThrowIfBossOrPlaceIsUnknown(bossOrMission, place);
        DataFolder.UseWithoutLocking(folder);
        using var game = new HeadlessGame();
        GameStart.Run();
        game.RunUntil(() => UserDataManager.Instance.IsLoaded);
        var data = UserDataManager.Instance.Data;
        FieldTutorial.MarkAllAsDone(data.Camp);
        game.RunUntil(() => GameField.Instance is { Hero: not null, Shrines: not null });
        ComicPictures.SkipIntro(game);
        var field = GameField.Instance!;
        var difficulty = options.Contains("2") ? 2 : 1;
        if (int.TryParse(bossOrMission, out var missionNumber)) MissionSkip.SkipToMission(field, missionNumber - 1);
        else if (bossOrMission != null) MissionSkip.SkipToMission(field, MissionGear.FindIndexOfBossMission(bossOrMission, difficulty));
        ApplyOptions(options, field, place);
        field.Teleport(FindHeroStartPosition(game, field, place, bossOrMission));
        field.Hero!.MoveToFreeGround();
        game.RunSeconds(1);
        field.Save!.Write(field);
        UserDataManager.Instance.SaveImmediate();
        Console.WriteLine($"{HeroStats.Instance}, at {field.Hero!.Object.WorldPosition}, mission {data.Camp.MissionIndex + 1}, seed {field.Save!.Data.Seed}");
    }

    private static void ThrowIfBossOrPlaceIsUnknown(string? bossOrMission, string place)
    {
        var isBossNeeded = bossOrMission != null && !int.TryParse(bossOrMission, out _);
        if (isBossNeeded && BossBalance.Get(bossOrMission!) == null && !Array.Exists(FieldShrineMaps.HellSites, s => s.Battle == bossOrMission))
            throw new ArgumentException($"There is no boss \"{bossOrMission}\". The bosses are {string.Join(", ", BossBalance.All.Select(static b => b.Id))}.");
        var isCell = place.Split(',') is [var x, var y] && int.TryParse(x, out _) && int.TryParse(y, out _);
        if (!isCell && !PlaceNames.Contains(place))
            throw new ArgumentException($"There is no place \"{place}\". The places are {string.Join(", ", PlaceNames)}, and cells as \"X,Y\".");
    }

    private static void ApplyOptions(string[] options, GameField field, string place)
    {
        var camp = UserDataManager.Instance.Data.Camp;
        if (options.Contains("untaught")) camp.SmithTutorial = camp.FaintTutorial = camp.MapTutorial = 0;
        if (options.Contains("rich")) PopupPictures.GivePlayerRiches();
        if (options.Contains("supplied"))
            foreach (var (key, count) in CampLevels.Get(camp.Lv + 1).Cost) Inventory.ForceAdd(key, count);
        if (options.Contains("explored")) MapScreenPictures.ExploreWorld(field);
        if (options.Contains("blessed")) field.Save!.Data.ShrineAwake = [.. FieldShrineMaps.Shrines.Select(static m => m.Id)];
        if (options.Contains("last")) CompleteShrinesExcept(field.Save!.Data, place);
    }

    /// <summary>Completes shrines, altars and spirits except at place. In hell, "h1in" is the entrance of the site h1, "h1boss" its boss.</summary>
    private static void CompleteShrinesExcept(CaveData cave, string place)
    {
        cave.ShrineAwake = GetOthers(FieldShrineMaps.Shrines.Select(static m => m.Id));
        cave.FrostAwake = GetOthers(FieldShrineMaps.Frosts.Select(static m => m.Id));
        cave.AltarDone = GetOthers(FieldShrineMaps.Altars.Select(static m => m.Id));
        cave.HellAwake = GetOthers(FieldShrineMaps.HellSites.Select(static s => s.Id));
        cave.HellDoors = [.. FieldShrineMaps.HellSites.SelectMany(s => s.Doors.Where(d => !IsClosed(s, d.Group)).Select(d => $"{s.Id}:{d.Group}")).Distinct()];
        // The site h2 is the puzzle with the braziers. It is only unsolved for a hero at its entrance.
        cave.HellPuzzleDone = place != "h2in";
        // Close both gates, so that the last altar or spirit can open them. They would also be open if the bosses behind them counted as beaten.
        cave.GateOpen = cave.HellGateOpen = false;
        cave.BossDown.RemoveAll(static id => id is "sanctuary" or "twins");

        List<string> GetOthers(IEnumerable<string> ids) => [.. ids.Where(id => !place.StartsWith(id, StringComparison.Ordinal))];
        // At the entrance of a site all its doors are closed, before its boss only the one to the boss.
        bool IsClosed(FieldShrineMaps.HellSite site, int door) => place == site.Id + "in" || (place == site.Id + "boss" && door == site.BossDoor);
    }

    /// <summary>Returns where the hero begins for a PLACE of the command line.</summary>
    private static Vector2 FindHeroStartPosition(HeadlessGame game, GameField field, string place, string? bossOrMission)
    {
        if (place == "camp") return field.HomeSpot;
        if (place.Split(',') is [var x, var y]) return new(int.Parse(x) + 0.5f, int.Parse(y) + 0.5f);
        // If the place is a boss, begin in front of its gate, one step before the fight. Some lairs in hell are rooms of a larger site.
        if (Array.Find(FieldLairs.Hell, l => l.Battle == place) is { } room) return field.Shrines!.DebugSpot(room.Id + "boss");
        // Down is the distance from the lair's centre to the lower edge of its arena, and RingDown the thickness of the wall below.
        if (FieldLairs.Get(place) is { } lair) return new(lair.X + 0.5f, lair.Y - FieldLairs.Down - FieldLairs.RingDown - 1.5f);
        // The player's gear suits the region of BOSS, so search near its lair. If BOSS is missing or a mission, search near the hero.
        var lairOfBoss = FieldLairs.All.Concat(FieldLairs.Hell).FirstOrDefault(l => l.Battle == bossOrMission);
        var searchStart = lairOfBoss is { } home ? new Vector2(home.X, home.Y) : field.Hero!.Object.WorldPosition;
        var stepBelow = new Vector2(0, -1.5f);
        return place switch
        {
            "nest" or "chest" => FindNestChestOrElite(game, field, place, searchStart) + stepBelow,
            // Houses and dens both contain a chest. A den is a cave with monsters.
            "house" or "den" => FindChestInHouseOrDen(field, place, searchStart) + stepBelow,
            "elite" => ClearGroundAndGetStart(field, FindNestChestOrElite(game, field, place, searchStart)),
            _ => field.Shrines!.DebugSpot(place),
        };
    }

    /// <summary>Clears the ground for a fight and returns a position a few steps away from the monster.</summary>
    private static Vector2 ClearGroundAndGetStart(GameField field, Vector2 monsterPosition)
    {
        var middle = CellPos.FromPoint(monsterPosition);
        for (var y = -4; y <= 4; y++)
            for (var x = -4; x <= 4; x++) field.World!.Clear(middle.X + x, middle.Y + y, out _);
        return monsterPosition - new Vector2(0, 3.5f);
    }

    private static Vector2 FindNestChestOrElite(HeadlessGame game, GameField field, string kind, Vector2 searchStart)
    {
        // Monsters and things only appear near the hero, so move him in growing circles.
        for (var distance = 0; ; distance += 32)
            for (var i = 0; i < 8; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
                field.Teleport(searchStart + distance * new Vector2(cos, sin));
                game.RunSeconds(0.5f);
                if (kind == "elite" && Monster.Active.FirstOrDefault(m => m is { grade: Grade.Elite, IsDead: false }) is { } elite) return elite.Position;
                if (kind != "elite" && field.Things!.Nearest(nest: kind == "nest", field.Hero!.Object.WorldPosition, out var at, out _)) return at;
            }
    }

    private static Vector2 FindChestInHouseOrDen(GameField field, string houseOrDen, Vector2 searchStart)
    {
        var sites = new List<FieldSites.Site>();
        field.World!.Generator.Sites.SitesNear(WorldGenerator.WorldMin, WorldGenerator.WorldMin, WorldGenerator.WorldMax, WorldGenerator.WorldMax, sites);
        // The letter Ch of a thing is its kind. Compare it, because there are also barrels and monsters in these places.
        var (type, chestLetter) = houseOrDen == "house" ? (FieldSites.Kind.House, Chest.OrdinaryChest) : (FieldSites.Kind.Den, Chest.DenOrBossChest);
        return sites.Where(s => s.Type == type).SelectMany(s => s.Objs).Where(o => o.Ch == chestLetter)
            .Select(o => new Vector2(o.X + 0.5f, o.Y + 0.5f)).MinBy(at => Vector2.Distance(at, searchStart));
    }
}
