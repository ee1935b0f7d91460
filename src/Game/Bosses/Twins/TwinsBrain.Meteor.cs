using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Twins;

// Both together: the bat's screech marks the hero, and the dragon throws a meteor at the mark.
public sealed partial class TwinsBrain
{
    private const float MarkLock = 0.45f, MeteorR = 195, MeteorFall = 0.8f, ComboDamage = 1.5f;

    private static readonly Color ScreechCol = C("#e8b8ff"), MarkFollows = C("#ff5a5a"), MarkLocked = C("#ffdd66");

    private void ToCombo()
    {
        now.Combo = true;
        (Bat.St, Bat.T, Bat.Z) = ("screech", L.MarkTime, BatHover);
        Bat.Play("Skill", 1.2f);
        GameSfx.Play("batScreech");
        ground.Rings.Add(new RingFx { At = Bat.At, Life = 0.9f, R1 = 973, Col = ScreechCol });
        now.Marks.Add(new Mark { At = HeroPosition, Follow = L.MarkTime });
        if (Dragon.St is "walk" or "rest" or "idle") DragonRest(9);
    }

    private void StepScreech(float dt)
    {
        RiseTo(Bat, BatHover, dt);
        Bat.FaceTo(Hx);
        if (Bat.T <= 0 && now.Marks.Count == 0) EndBatRound();
    }

    private void StepMarks(float dt)
    {
        foreach (ref var mark in CollectionsMarshal.AsSpan(now.Marks))
        {
            mark.T += dt;
            if (mark.T < mark.Follow) mark.At = Vector2.Lerp(mark.At, HeroPosition, MathF.Min(7 * dt, 1));
            else if (!mark.Locked)
            {
                mark.Locked = true;
                GameSfx.Play("lockOn");
            }
            if (mark.Fired || mark.T < mark.Follow + MarkLock) continue;
            mark.Fired = true;
            if (Dragon.Dead) continue;
            GameSfx.Play("fireShot", 1.2f);
            Dragon.Replay("Skill");
            Dragon.FaceTo(mark.At.X);
            Throw(mark.At, 0, MeteorFall, MeteorR, ComboDamage, big: true);
        }
        if (now.Marks.RemoveAll(static m => m.T > m.Follow + MarkLock + MeteorFall + 0.2f) == 0) return;
        now.Combo = false;
        if (Dragon is { Dead: false, St: "rest" }) Dragon.T = MathF.Min(Dragon.T, 0.8f);
    }

    private void PaintMarks(BossPaint.Layer layer)
    {
        foreach (var mark in now.Marks)
        {
            var (x, y) = (mark.At.X, mark.At.Y);
            var (col, width) = mark.Locked ? (MarkLocked, 8.1f) : (MarkFollows, 4.9f);
            var burst = new Disc(mark.At, MeteorR);
            burst.Fill(layer, DangerColor);
            burst.Outline(layer, width, col, mark.Locked ? 0 : 16, 9.7f);
            layer.Line(x - MeteorR / 2, y, x + MeteorR / 2, y, width, col);
            layer.Line(x, y - MeteorR / 2 * GroundYScale, x, y + MeteorR / 2 * GroundYScale, width, col);
        }
    }

    private struct Mark
    {
        public Vector2 At;
        public float T;

        /// <summary>For how long it follows the hero.</summary>
        public float Follow;

        public bool Fired, Locked;
    }
}
