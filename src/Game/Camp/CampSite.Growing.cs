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

// Raising the camp's level: the ground opens ring by ring, then new stations and residents appear.
public sealed partial class CampSite
{
    /// <summary>Time between the opening of two rings.</summary>
    private const float SecondsPerRing = 0.34f;
    /// <summary>Each cell opens up to this much later than its ring, at random. In seconds.</summary>
    private const float MaxRandomDelaySec = 0.2f;

    private static readonly Color LevelSparks = Color.FromBytes(255, 226, 122);

    /// <summary>Side length of the square line around the camp, in cells. It grows with the rings that have opened.</summary>
    private float safeLineSide;

    /// <summary>Raises the camp by one level and plays its growth. Does nothing when the conditions aren't met or the player can't pay.</summary>
    /// <param name="free">Skips the conditions and costs.</param>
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
        GameSfx.Play("campLevelUp", 1);
        StartRoutine(PlayLevelUp(CampLevels.Size(oldLevel), next));
    }

    private IEnumerator<Wait> PlayLevelUp(int oldSize, CampLevels.Level next)
    {
        Busy = true;
        // The hero has to be unlocked even if an exception stops the animation.
        try
        {
            if (oldSize < next.Size)
            {
                field?.Hero?.LockInput(this);
                field?.World?.Generator.SetCampSize(next.Size);
                yield return Wait.For(OpenRings(oldSize, next.Size));
                field?.Hero?.LockInput(this, false);
            }
            else
            {
                FieldFx.Instance?.Burst(FireAt + new Vector2(0, 0.4f), LevelSparks, 24);
            }
            BuildMissingParts();
            FieldHud.Instance?.LevelTitle(Loc.Get("campsite_lv", next.Lv), string.Join(" · ", next.Adds));
            yield return Wait.Seconds(0.9f);
        }
        finally
        {
            field?.Hero?.LockInput(this, false);
            Busy = false;
        }
    }

    private IEnumerator<Wait> OpenRings(int oldSize, int newSize)
    {
        var cells = ScheduleCells(oldSize, newSize);
        var (elapsedSeconds, openedCount) = (0f, 0);
        while (openedCount < cells.Count)
        {
            elapsedSeconds += Clock.Delta;
            // Open all cells whose time has come. They are sorted by their time.
            for (; openedCount < cells.Count && cells[openedCount].Time <= elapsedSeconds; openedCount++)
            {
                var (_, cell, ringSide) = cells[openedCount];
                if (field!.World!.Clear(cell.X, cell.Y, out var oldCell)) WallFx.Break(cell, oldCell.Type);
                safeLineSide = MathF.Max(safeLineSide, MathF.Min(newSize, ringSide));
            }
            yield return Wait.NextFrame;
        }
        safeLineSide = newSize;
        field!.Spawner?.ClearNear(field.InCampArea);
        field.Sight?.ForceUpdate();
        field.Save?.MarkDirty();
        yield return Wait.NextFrame;
        // Redraw the minimap here, because otherwise it wouldn't show the larger camp until the hero moves.
        FieldHud.Instance?.Minimap?.Object.Get<HudMinimap>()?.MarkDirty();
    }

    /// <summary>Returns all cells between the old and the new square. For each cell: when it opens, in seconds, and the side length of its ring.</summary>
    private static List<(float Time, CellPos Cell, int Side)> ScheduleCells(int oldSize, int size)
    {
        var cells = new List<(float Time, CellPos Cell, int Side)>();
        var center = CellPos.FromPoint(WorldGenerator.CampCenter);
        for (var y = -size / 2; y < size / 2; y++)
        {
            for (var x = -size / 2; x < size / 2; x++)
            {
                var ring = Math.Max(GetRingNumber(x), GetRingNumber(y));
                // This ring is already open.
                if (ring <= oldSize / 2) continue;
                // The rings open one after another, starting with the innermost closed one.
                var time = (ring - oldSize * 0.5f) * SecondsPerRing + Rand.Looks.NextFloat(0, MaxRandomDelaySec);
                cells.Add((time, center + new CellPos(x, y), 2 * ring));
            }
        }
        cells.Sort(static (a, b) => a.Time.CompareTo(b.Time));
        return cells;
    }

    /// <summary>Returns the number of the ring that contains a column or row. The offsets −1 and 0 are in the innermost ring, number 1.</summary>
    private static int GetRingNumber(int offset) => offset < 0 ? -offset : offset + 1;
}
