using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hero;

// The names of walls and picks that the player reads.
public sealed partial class HeroMiner
{
    private static readonly string[] PickNameKeys = [.. Enumerable.Range(1, 9).Select(static need => "hero_pick_" + need)];

    public static string PickName(int tier) =>
        tier >= 1 && tier <= PickNameKeys.Length ? Loc.Get(PickNameKeys[tier - 1]) : Loc.Get("hero_pick_n", tier);

    public static string WallName(WallType type) => Loc.Get(type switch
    {
        WallType.Dirt => "hero_wall_dirt",
        WallType.Stone => "hero_wall_stone",
        WallType.Rock => "hero_wall_rock",
        WallType.Moss => "hero_wall_moss",
        WallType.Honey => "hero_wall_honey",
        WallType.Sand => "hero_wall_sand",
        WallType.Ice => "hero_wall_ice",
        WallType.Lava => "hero_wall_lava",
        WallType.Quartz => "hero_wall_quartz",
        WallType.Plank => "hero_wall_plank",
        _ => "hero_wall",
    });

    /// <summary>Returns a wall's name, followed by its remaining hit points or by the pick that it needs.</summary>
    public string WallLabel(CellPos cell, out bool isTooHard)
    {
        var wall = world?.Get(cell) ?? default;
        isTooHard = !CanMine(wall);
        var name = (wall.IsOre ? MaterialCatalog.Ore(wall.Ore)?.Name : null) ?? WallName(wall.Type);
        // A closed gate or door can't be mined with any pick, so only its name is shown.
        if (!wall.IsBreakable && FieldShrineMaps.IsGateOrDoor(cell.X, cell.Y)) return name;
        // After the name follows one of these: "12 / 20" hit points, the pick that the wall needs, or that nothing can break it.
        string status;
        if (!isTooHard) status = $"{wall.Hp} / {wall.MaxHp}";
        else if (wall.IsBreakable) status = Loc.Get("hero_pick_or_better", PickName(tier: wall.Need));
        else status = Loc.Get("hero_wall_unbreakable");
        return name + "  ·  " + status;
    }
}
