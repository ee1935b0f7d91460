/*
 * Opens a door of a hell site when its boss flees, and records that in the save. HellBossFled
 * looks up the site and passes its boss door to OpenHellDoor, which stores a key, clears the
 * door's cells and saves. IsHellDoorOpen looks for the same key.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Shrines;

// The bosses in the sites of hell: beaten, they flee through their door, and it stays open.
public sealed partial class FieldShrines
{
    private static readonly Color Ember = Color.Parse("#ffb070");

    /// <summary>
    /// The key joins site and group, such as "h2:1", and must match the one that OpenHellDoor
    /// builds. Without running cave data, the answer is false.
    /// </summary>
    public bool IsHellDoorOpen(string site, int group) => CaveData.Running?.HellDoors.Contains(site + ":" + group) == true;

    public void HellBossFled(string id)
    {
        if (Array.Find(FieldShrineMaps.HellSites, s => s.Id == id) is not { BossDoor: > 0 } site) return;
        OpenHellDoor(site, site.BossDoor);
        FieldHud.Instance?.Banner(Loc.Get("shrine_boss_fled", site.BossName, TrainBalance.Josa(site.BossName, "이", "가")), 3);
    }

    /// <summary>For good.</summary>
    private static void OpenHellDoor(FieldShrineMaps.HellSite site, int group)
    {
        if (GameField.Instance is not { World: { } world, Save: { } save } field) return;
        var key = site.Id + ":" + group;
        // A door already recorded ends the call here, so no second key, burst or save follows.
        if (save.Data.HellDoors.Contains(key)) return;
        save.Data.HellDoors.Add(key);
        var cells = new List<CellPos>();
        FieldShrineMaps.DoorCells(site, group, cells);
        foreach (var cell in cells)
        {
            world.Clear(cell.X, cell.Y, out _);
            field.Sight?.MarkSeen(cell.X, cell.Y);
            FieldFx.Instance?.Burst(cell.Center, Ember, 8);
        }
        UserDataManager.Instance.Save();
        FieldFx.Shake(0.3f);
        GameSfx.Play("killBig");
    }
}
