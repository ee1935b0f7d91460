using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.Camp;

// Raising the camp's level: the walls around the camp disappear ring by ring, then new stations and residents appear.
public sealed partial class CampSite
{
    /// <summary>Time between clearing one ring of walls and the next, and the longest random delay of a single cell in its ring.</summary>
    private const float SecondsPerWallRing = 0.34f, MaxRandomDelayPerWallSec = 0.2f;

    private static readonly Color LevelUpSparkColor = Color.FromBytes(255, 226, 122);

    /// <summary>Side length of the camp's safe area, which has a line around it. In cells. It grows with the rings that have been cleared.</summary>
    private float safeAreaSideCells;

    /// <summary>Raises the camp by one level and plays its growth, if the conditions are met and the player can pay, or if it is free.</summary>
    public void LevelUp(bool free)
    {
        if (Busy || SavedCamp is not { } camp || Level >= CampLevels.Max || (!free && !CanLevelUp())) return;
        var oldLevel = camp.Lv;
        var next = CampLevels.Get(oldLevel + 1);
        // Save both changes together: otherwise a save file could lack the materials without having the new level.
        UserDataManager.Instance.SaveTogether(() =>
        {
            if (free || Inventory.Spend(next.Cost)) camp.Lv = next.Lv;
        });
        if (camp.Lv == oldLevel) return;
        GameSfx.Play("campLevelUp", volume: 1);
        StartRoutine(PlayLevelUp(CampLevels.Size(oldLevel), next));
    }

    private IEnumerator<Wait> PlayLevelUp(int oldSize, CampLevels.Level next)
    {
        Busy = true;
        // The hero has to be unlocked even if an exception stops the animation.
        try
        {
            // Most levels make the camp larger: the rings of wall around it disappear. At the other levels, only sparks fly out of the campfire.
            if (oldSize < next.Size)
            {
                field?.Hero?.LockInput(this);
                field?.World?.Generator.SetCampSize(next.Size);
                yield return Wait.For(ClearWallRings(oldSize, next.Size));
                // Let the hero walk again while the HUD shows the title with the new camp level.
                field?.Hero?.LockInput(this, isLocked: false);
            }
            else
            {
                FieldFx.Instance?.Burst(FireAt + new Vector2(0, 0.4f), LevelUpSparkColor, count: 24);
            }
            BuildMissingParts();
            FieldHud.Instance?.LevelTitle(Loc.Get("campsite_lv", next.Lv), string.Join(" · ", next.Adds));
            yield return Wait.Seconds(0.9f);
        }
        finally
        {
            field?.Hero?.LockInput(this, isLocked: false);
            Busy = false;
        }
    }

    private IEnumerator<Wait> ClearWallRings(int oldSize, int newSize)
    {
        var cells = ScheduleCells(oldSize, newSize);
        var (elapsedSeconds, clearedCount) = (0f, 0);
        while (clearedCount < cells.Count)
        {
            elapsedSeconds += Clock.DeltaSeconds;
            // Clear all cells whose time has come. They are sorted by their time. The safe area grows with the rings that are cleared.
            for (; clearedCount < cells.Count && cells[clearedCount].Time <= elapsedSeconds; clearedCount++)
            {
                var (_, cell, ringSideCells) = cells[clearedCount];
                if (field!.World!.Clear(cell.X, cell.Y, out var oldCell)) WallFx.Break(cell, oldCell.Type);
                safeAreaSideCells = MathF.Max(safeAreaSideCells, MathF.Min(newSize, ringSideCells));
            }
            yield return Wait.NextFrame;
        }
        safeAreaSideCells = newSize;
        field!.Spawner?.ClearNear(field.InCampArea);
        field.Sight?.ForceUpdate();
        field.Save?.MarkDirty();
        yield return Wait.NextFrame;
        // Redraw the minimap here, because otherwise it wouldn't show the larger camp until the hero moves.
        FieldHud.Instance?.Minimap?.Object.Get<HudMinimap>()?.MarkDirty();
    }

    /// <summary>Returns the cells that the camp gains, the seconds until each is cleared, and the side length of its ring.</summary>
    private static List<(float Time, CellPos Cell, int RingSideCells)> ScheduleCells(int oldSize, int size)
    {
        // The camp is a square of rings around its centre. Ring n ends n cells from the centre, so each of its sides has 2 × n cells.
        var cells = new List<(float Time, CellPos Cell, int RingSideCells)>();
        var center = CellPos.FromPoint(WorldGenerator.CampCenter);
        for (var y = -size / 2; y < size / 2; y++)
        {
            for (var x = -size / 2; x < size / 2; x++)
            {
                var ring = Math.Max(CountCellsFromCenter(x), CountCellsFromCenter(y));
                var isAlreadyClear = ring <= oldSize / 2;
                if (isAlreadyClear) continue;
                // The rings are cleared one after another, from the inside to the outside.
                var ringsOutsideOldCamp = ring - oldSize * 0.5f;
                var time = ringsOutsideOldCamp * SecondsPerWallRing + Rand.Visuals.NextFloat(0, MaxRandomDelayPerWallSec);
                cells.Add((time, center + new CellPos(x, y), RingSideCells: 2 * ring));
            }
        }
        cells.Sort(static (a, b) => a.Time.CompareTo(b.Time));
        return cells;
    }

    /// <summary>Counts the cells from the camp's centre to the far edge of a column or row. The centre is between the numbers −1 and 0.</summary>
    private static int CountCellsFromCenter(int columnOrRow) => columnOrRow < 0 ? -columnOrRow : columnOrRow + 1;
}
