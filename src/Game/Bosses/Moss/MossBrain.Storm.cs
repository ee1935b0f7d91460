using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses.Moss;

// The storm of leaves.
public sealed partial class MossBrain
{
    private const float WallEmit = 3, WallTick = 0.5f, WallDamage = 0.3f, WallStab = 0.3f, LeafRate = 120, LeafMin = 820, LeafMax = 1250,
        LeafLife = 2, Calm = 0.5f;

    private readonly List<Leaf> leaves = [];
    private float stabT, tickT, leafAcc;

    /// <summary>It draws a deep breath.</summary>
    private void Gather()
    {
        if (B.DustT <= 0)
        {
            B.DustT = 0.1f;
            B.Puff(B.X + RandForLooks(-120, 120), B.Y + RandForLooks(-20, 20), 70, 0.35f, 0, 40);
        }
        if (B.T > 0) return;
        (B.State, B.T) = ("wallEmit", WallEmit);
        (stabT, tickT, leafAcc) = (0, WallTick, 0);
        B.Shake(0.3f);
        Stamp(1, 10, 200);
        GameSfx.Play("windShift");
    }

    private void Storm(float dt)
    {
        stabT -= dt;
        if (stabT <= 0)
        {
            stabT = WallStab;
            B.Facing = RandForLooks(0, 1) < 0.5f ? -1 : 1;
            B.Replay("Skill");
            B.Shake(0.08f);
            GameSfx.Play("swing", 0.7f);
        }
        for (leafAcc += LeafRate * dt; leafAcc >= 1; leafAcc--) Blow();
        tickT -= dt;
        if (tickT <= 0)
        {
            tickT += WallTick;
            if (!B.HeroOff && GameField.Instance?.HeroHealth is { } health && !InShade(B.Paint.U(Hx, Hy)))
            {
                health.ClearInvincible();
                B.Hurt(B.Atk * WallDamage, B.X, B.Y);
            }
        }
        if (B.T > 0) return;
        (B.State, B.T) = ("wallEnd", Calm);
        B.Anim("Idle");
        GameSfx.Play("break_stone");
        RestoreWalls();
    }

    private void Blow()
    {
        var (sin, cos) = MathF.SinCos(RandForLooks(0, MathF.Tau));
        var speed = RandForLooks(LeafMin, LeafMax);
        leaves.Add(new Leaf
        {
            X = B.X + 60 * cos, Y = B.Y + 60 * GroundYScale * sin, Z = RandForLooks(10, 28), Vx = speed * cos, Vy = speed * GroundYScale * sin,
            Rot = RandForLooks(0, 6), Spin = RandForLooks(-12, 12), Size = RandForLooks(0.8f, 1.25f),
        });
    }

    /// <summary>They fly until a wall stops them.</summary>
    private void StepLeaves(float dt)
    {
        var kept = 0;
        for (var i = 0; i < leaves.Count; i++)
        {
            var leaf = leaves[i];
            leaf.T += dt;
            leaf.X += leaf.Vx * dt;
            leaf.Y += leaf.Vy * dt;
            leaf.Rot += leaf.Spin * dt;
            if (leaf.T > LeafLife || leaf.X < Area.Left - 200 || leaf.X > Area.Right + 200 || leaf.Y < Area.Bottom - 200 ||
                leaf.Y > Area.Top + 300) continue;
            if (Stopped(B.Paint.U(leaf.X, leaf.Y)))
            {
                if (RandForLooks(0, 1) < 0.2f) B.Puff(leaf.X, leaf.Y, 40, 0.25f);
                continue;
            }
            leaves[kept++] = leaf;
        }
        leaves.RemoveRange(kept, leaves.Count - kept);
    }

    private bool Stopped(Vector2 u) =>
        placed.Count > 0 && (World?.Get(CellPos.FromPoint(u)).IsSolid == true || InShade(u));

    private struct Leaf
    {
        public float X, Y, Z, Vx, Vy, Rot, Spin, Size, T;
    }
}
