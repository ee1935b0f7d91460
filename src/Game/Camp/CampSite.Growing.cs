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

// Raising the camp's level: the ground opens ring by ring, then the newcomers move in.
public sealed partial class CampSite
{
    private const float SecondsPerRing = 0.34f;
    private const float RingSpread = 0.2f;

    private static readonly Color LevelSparks = Color.FromBytes(255, 226, 122);

    /// <summary>Side of the ground that the line shows.</summary>
    private float safeShow;

    /// <summary>Raises the camp by one level and lets it grow. Nothing happens when it can't be paid.</summary>
    /// <param name="free">Whatever it needs and costs.</param>
    public void LevelUp(bool free)
    {
        if (Busy || Saved is not { } camp || Level >= CampLevels.Max || (!free && !CanLevelUp())) return;
        var old = camp.Lv;
        var next = CampLevels.Get(old + 1);
        // No file may lack the materials without having the level.
        UserDataManager.Instance.SaveTogether(() =>
        {
            if (free || Inventory.Spend(next.Cost)) camp.Lv = next.Lv;
        });
        if (camp.Lv == old) return;
        GameSfx.Play("campLevelUp", 1);
        StartRoutine(Grow(CampLevels.Size(old), next));
    }

    private IEnumerator<Wait> Grow(int oldSize, CampLevels.Level next)
    {
        Busy = true;
        // However the show ends, the hero may go.
        try
        {
            if (oldSize < next.Size)
            {
                field?.Hero?.LockInput(this);
                field?.World?.Generator.SetCampSize(next.Size);
                yield return Wait.For(OpenGround(oldSize, next.Size));
                field?.Hero?.LockInput(this, false);
            }
            else
            {
                FieldFx.Instance?.Burst(FireAt + new Vector2(0, 0.4f), LevelSparks, 24);
            }
            Refresh();
            FieldHud.Instance?.LevelTitle(Loc.Get("campsite_lv", next.Lv), string.Join(" · ", next.Adds));
            yield return Wait.Seconds(0.9f);
        }
        finally
        {
            field?.Hero?.LockInput(this, false);
            Busy = false;
        }
    }

    private IEnumerator<Wait> OpenGround(int oldSize, int size)
    {
        var due = Schedule(oldSize, size);
        var (t, done) = (0f, 0);
        while (done < due.Count)
        {
            t += Clock.Delta;
            for (; done < due.Count && due[done].Time <= t; done++)
            {
                var (_, cell, side) = due[done];
                if (field!.World!.Clear(cell.X, cell.Y, out var was)) WallFx.Break(cell, was.Type);
                safeShow = MathF.Max(safeShow, MathF.Min(size, side));
            }
            yield return Wait.NextFrame;
        }
        safeShow = size;
        field!.Spawner?.ClearNear(field.InCampArea);
        field.Sight?.ForceUpdate();
        field.Save?.MarkDirty();
        yield return Wait.NextFrame;
        // Whoever stands still sees the larger camp on the map too.
        FieldHud.Instance?.Minimap?.Object.Get<HudMinimap>()?.MarkDirty();
    }

    /// <summary>Every cell outside the old square, with the second at which it opens and the side of its ring.</summary>
    private static List<(float Time, CellPos Cell, int Side)> Schedule(int oldSize, int size)
    {
        var due = new List<(float Time, CellPos Cell, int Side)>();
        var middle = CellPos.FromPoint(WorldGenerator.CampCenter);
        for (var y = -size / 2; y < size / 2; y++)
        {
            for (var x = -size / 2; x < size / 2; x++)
            {
                var ring = Math.Max(Ring(x), Ring(y));
                if (ring <= oldSize / 2) continue;
                var time = (ring - oldSize * 0.5f) * SecondsPerRing + Rand.Looks.NextFloat(0, RingSpread);
                due.Add((time, middle + new CellPos(x, y), 2 * ring));
            }
        }
        due.Sort(static (a, b) => a.Time.CompareTo(b.Time));
        return due;
    }

    /// <summary>1 for the two cells in the middle of a row.</summary>
    private static int Ring(int k) => k < 0 ? -k : k + 1;
}
