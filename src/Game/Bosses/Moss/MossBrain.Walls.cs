using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Bosses.Moss;

// Real walls around the middle, two on each side. Behind them the storm that follows does no harm.
public sealed partial class MossBrain
{
    private const float WallInset = 2 * Core.GameUnits.HtmlCellPx, WallHalf = Core.GameUnits.HtmlCellPx / 2, ShadeEnd = 60,
        WallHide = 3, PushTo = 0.95f;

    /// <summary>The points of the walls lie on the edges of cells: this way none slips into the next one.</summary>
    private const float Nudge = 0.001f;

    /// <summary>Above, right, below, left.</summary>
    private static readonly CellPos[] Sides = [new(0, 1), new(1, 0), new(0, -1), new(-1, 0)];

    private readonly List<Placed> placed = [];

    private static WorldGrid? World => GameField.Instance?.World;

    /// <summary>How much of the time to hide has passed.</summary>
    private float Hidden => 1 - B.T / WallHide;

    private void PlantWalls()
    {
        B.FaceBoss(Hx - B.X);
        B.Replay("Skill");
        B.Shake(0.3f);
        Stamp(0.8f, 8, 178);
        GameSfx.Play("mine_stone");
        GameSfx.Play("chargeUp");
        RestoreWalls();
        leaves.Clear();
        if (World is { } world)
        {
            // Only the walls of one side can be mined.
            var soft = RandInt(0, Sides.Length);
            for (var i = 0; i < Sides.Length; i++)
            {
                PlantWall(world, Sides[i], -WallHalf, i == soft ? WallType.Stone : WallType.Rock);
                PlantWall(world, Sides[i], WallHalf, i == soft ? WallType.Stone : WallType.Rock);
            }
        }
        BossFight.AllowMine = true;
        (B.State, B.T) = ("wallHide", WallHide);
    }

    /// <param name="aside">How far it stands from the middle line.</param>
    private void PlantWall(WorldGrid world, CellPos side, float aside, WallType type)
    {
        var edge = new Vector2(
            side.X == 0 ? Center.X + aside : side.X > 0 ? Area.Right : Area.Left,
            side.Y == 0 ? Center.Y + aside : side.Y > 0 ? Area.Top : Area.Bottom);
        var away = new Vector2(side.X, side.Y);
        var p = edge - away * WallInset;
        var (cell, last) = (CellAt(p), CellAt(edge + away * ShadeEnd));
        if (world.Get(cell).IsSolid || !MakeRoom(world, cell)) return;
        placed.Add(new Placed(cell, world.Get(cell), side, Math.Max(Math.Abs(last.X - cell.X + last.Y - cell.Y), 1)));
        world.Set(cell.X, cell.Y, CellData.Wall(type, 0));
        B.Burst(p.X, p.Y, 49, 23, 5, 130);
    }

    /// <summary>Pushes a hero who stands there towards the boss; false when he can't go.</summary>
    private bool MakeRoom(WorldGrid world, CellPos cell)
    {
        if (GameField.Instance?.Hero is not { } hero) return true;
        var off = B.Paint.U(Hx, Hy) - cell.Center;
        if (MathF.Max(MathF.Abs(off.X), MathF.Abs(off.Y)) >= 0.5f + hero.bodyRadius.X) return true;
        var to = cell.Center + PushTo * Vector2.Normalize(B.Paint.U(B.X, B.Y) - cell.Center);
        if (world.Get(CellPos.FromPoint(to)).IsSolid) return false;
        var px = B.Paint.Px(to);
        B.SetHero(px.X, px.Y);
        return true;
    }

    private CellPos CellAt(Vector2 p) => CellPos.FromPoint(B.Paint.U(p.X, p.Y) + new Vector2(Nudge));

    /// <summary>Whether a wall that still stands shelters this point of the world.</summary>
    private bool InShade(Vector2 u)
    {
        if (World is not { } world) return false;
        var cell = CellPos.FromPoint(u);
        foreach (var wall in placed)
            if (wall.Shades(cell) && world.Get(wall.Cell).IsSolid) return true;
        return false;
    }

    /// <summary>The floor as it was.</summary>
    private void RestoreWalls()
    {
        if (placed.Count > 0 && World is { } world)
        {
            foreach (var (cell, was, _, _) in placed)
            {
                if (!world.Get(cell).IsSolid) continue;
                var p = B.Paint.Px(cell.Center);
                B.Burst(p.X, p.Y, 49, 23, 5, 114);
                world.Set(cell.X, cell.Y, was);
            }
        }
        placed.Clear();
        BossFight.AllowMine = false;
    }

    /// <param name="Was">What was there before.</param>
    /// <param name="Side">Away from the middle: there it gives shelter.</param>
    /// <param name="Len">So many cells of it.</param>
    private readonly record struct Placed(CellPos Cell, CellData Was, CellPos Side, int Len)
    {
        public bool Shades(CellPos cell)
        {
            var (x, y) = (cell.X - Cell.X, cell.Y - Cell.Y);
            var far = x * Side.X + y * Side.Y;
            return far >= 1 && far <= Len && x == far * Side.X && y == far * Side.Y;
        }
    }
}
