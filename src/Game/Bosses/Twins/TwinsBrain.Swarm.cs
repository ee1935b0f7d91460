using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Bodies;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Twins;

// Small bats in threes, that wait at the edge and then fly straight through the arena.
public sealed partial class TwinsBrain
{
    private const int SwarmN = 3;

    private const float SwarmGap = 0.45f, SwarmSpeed = 1054, SwarmR = 42, SwarmDamage = 0.6f, SwarmAway = 373, SwarmEnd = 422,
        WaitSpace = 49, FlySpace = 75, MiniHeight = 94;

    private static readonly Color MiniShadow = C("#00000030");

    private RigPool miniBats = null!, cloneBats = null!;

    private void InitSwarm(BossCore core)
    {
        var rig = Content.Bosses.Bosses.OfRig(BatD.Rig);
        miniBats = new RigPool(rig, core.Object, "Move");
        cloneBats = new RigPool(rig, core.Object, "Move");
    }

    private void BatSwarm()
    {
        (Bat.St, Bat.T, Bat.Z) = ("swarm", 0, BatHover);
        left = L.Swarms + (Bat.Enraged ? 1 : 0);
        Bat.Play("Skill");
    }

    private void StepSendSwarm(float dt)
    {
        RiseTo(Bat, BatHover, dt);
        if (left < 1)
        {
            if (now.Swarm.Count == 0) EndBatRound();
        }
        else if (Bat.T <= 0)
        {
            Bat.T = SwarmGap;
            left--;
            SpawnSwarm();
        }
    }

    private void SpawnSwarm()
    {
        var from = Edge(3);
        for (var i = 0; i < 30; i++)
        {
            var spot = Edge(RandInt(0, 4));
            if (Flat(spot, HeroPosition) <= SwarmAway) continue;
            from = spot;
            break;
        }
        var way = GroundGeometry.Unsquash(HeroPosition - from);
        way /= MathF.Max(way.Length(), 0.0001f);
        now.Swarm.Add(new SwarmQ { From = from, At = from, Way = way with { Y = way.Y * GroundYScale }, Warn = L.SwarmWarn });
        GameSfx.Play("batFlap", 0.7f);

        static Vector2 Edge(int side)
        {
            const float Out = 65, OutTop = 81;
            float x = Rand(Area.Left - Out, Area.Right + Out), y = Rand(Area.Bottom - Out, Area.Top + OutTop);
            return side switch
            {
                0 => new Vector2(x, Area.Bottom - Out),
                1 => new Vector2(Area.Right + Out, y),
                2 => new Vector2(x, Area.Top + OutTop),
                _ => new Vector2(Area.Left - Out, y),
            };
        }
    }

    private void StepSwarm(float dt)
    {
        foreach (ref var q in CollectionsMarshal.AsSpan(now.Swarm))
        {
            q.T += dt;
            if (q.T < q.Warn) continue;
            if (!q.Go)
            {
                q.Go = true;
                GameSfx.Play("batSwarm");
            }
            q.At = q.From + q.Way * ((q.T - q.Warn) * SwarmSpeed);
            for (var i = 0; i < SwarmN && !q.Hit; i++) q.Hit = Strike(Bat, new Disc(q.At - q.Way * (FlySpace * i), SwarmR), SwarmDamage);
        }
        now.Swarm.RemoveAll(static q => q.Go && (q.At.X < Area.Left - SwarmEnd || q.At.X > Area.Right + SwarmEnd ||
            q.At.Y < Area.Bottom - SwarmEnd || q.At.Y > Area.Top + SwarmEnd));
    }

    private void PaintLanes(BossPaint.Layer layer)
    {
        const float Length = 2433;
        foreach (var q in now.Swarm)
        {
            // What lies ahead of them stays marked: who stepped aside doesn't step back too early.
            var from = q.Go ? q.At - q.Way * (FlySpace * (SwarmN - 1)) : q.From;
            PaintWarning(layer, new Band(from, from + q.Way * Length, SwarmR), MathF.Min(q.T / q.Warn, 1));
        }
    }

    private void PaintSwarm(BossPaint painter)
    {
        miniBats.Begin();
        foreach (var q in now.Swarm)
        {
            for (var i = 0; i < SwarmN; i++)
            {
                var at = q.At - q.Way * ((q.Go ? FlySpace : WaitSpace) * i);
                painter.Actor(at.X, at.Y - 0.1f).Oval(at.X, at.Y, 23, 8.1f, MiniShadow);
                miniBats.Draw(B.Paint.U(at.X, at.Y), InCells(55 - 6.5f * Time.GetWave(9, i)), InCells(MiniHeight), q.Way.X > 0,
                    q.Go ? 1 : MathF.Min(q.T / 0.2f, 1));
            }
        }
        miniBats.End();
    }

    private static float InCells(float px) => GameUnits.HtmlPxToUnits(px);

    /// <summary>Three in a line.</summary>
    private struct SwarmQ
    {
        public Vector2 From;

        /// <summary>The first one.</summary>
        public Vector2 At;

        /// <summary>A pixel further on the ground, as it is drawn.</summary>
        public Vector2 Way;

        public float T, Warn;
        public bool Hit, Go;
    }
}
