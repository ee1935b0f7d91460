using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Training;
using static Lampwarren.Game.World.FieldShrineMaps;

namespace Lampwarren.Game.Shrines.Hell;

/// <summary>The doors in the sites of hell. The doors of a group open together and stay open.</summary>
internal sealed class HellDoors : ShrinePuzzle
{
    private static readonly Color EmberColor = Color.Parse("#ffb070");

    /// <summary>The names of the groups of doors in the save.</summary>
    private static readonly Dictionary<(HellSite, int), string> SaveKeys = HellSites
        .SelectMany(static site => site.Doors.Select(door => (site, door.Group))).Distinct().ToDictionary(static d => d, static d => $"{d.site.Id}:{d.Group}");

    private readonly List<CellPos> doorCells = [];

    public HellDoors(FieldShrines shrines, GameField field) : base(shrines, field)
    {
        // The world is created with closed doors. Open those that the hero has already opened.
        foreach (var (site, group) in SaveKeys.Keys)
        {
            if (!IsOpen(site, group)) continue;
            DoorCells(site, group, doorCells); // Fills the list.
            RemoveWalls(doorCells, reveal: false);
        }
    }

    public bool IsOpen(HellSite site, int group) => SaveKeys.TryGetValue((site, group), out var key) && Data.HellDoors.Contains(key);

    public bool AreAllOpen(HellSite site)
    {
        foreach (var door in site.Doors)
            if (!IsOpen(site, door.Group)) return false;
        return true;
    }

    public void Open(HellSite site, int group)
    {
        if (IsOpen(site, group)) return;
        Data.HellDoors.Add(SaveKeys[(site, group)]);
        DoorCells(site, group, doorCells); // Fills the list.
        RemoveWalls(doorCells, reveal: true);
        Save();
        FieldFx.Shake(seconds: 0.3f);
        GameSfx.Play("killBig");
        foreach (var cell in doorCells) SpawnBurst(cell.Center, EmberColor, count: 8);
    }

    public override void RestartFromBeginning()
    {
        foreach (var (site, group) in SaveKeys.Keys)
        {
            DoorCells(site, group, doorCells);
            FillWithRock(doorCells);
        }
    }

    /// <summary>Opens the door through which a beaten boss runs away.</summary>
    public void OnBossFled(HellSite site)
    {
        if (site.BossDoor <= 0) return;
        Open(site, site.BossDoor);
        FieldHud.Instance?.Banner(Loc.Get("shrine_boss_fled", BossBalance.GetNameInSentence(site.BossName), TrainBalance.Josa(site.BossName, "이", "가")), 3);
    }
}
