using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses.Penguin;

// A gale that pushes the hero towards walls of icicles, three times from another side.
public sealed partial class PenguinBrain
{
    private const float GaleReady = 0.4f, GaleTurn = 2, GalePre = 0.6f, GalePush = 225, GaleEnd = 0.7f,
        GaleSpikes = 80, GaleTick = 0.5f, GaleDamage = 0.4f;
    private const float GustR = 62, GustSpeed = 720, GustDamage = 0.8f, GustGap = 0.5f, GustOutside = 60, GustGone = 120;

    private static readonly int[] Gusts = [0, 0, 2];
    private static readonly Vector2[] Winds = [-Vector2.UnitY, Vector2.UnitX, Vector2.UnitY, -Vector2.UnitX];

    private readonly int[] turns = new int[3];
    private readonly List<Gust> gusts = [];
    private int turn;
    private float turnT;

    /// <summary>Where it blows to.</summary>
    private Vector2 Wind => Winds[turns[turn]];

    /// <summary>Where it will blow to next; none until shortly before.</summary>
    private Vector2? NextWind => B.State == "galeIce" ? Winds[turns[0]]
        : turn + 1 < turns.Length && NextSoon > 0 ? Winds[turns[turn + 1]] : null;

    /// <summary>How much of the time has passed for which the next wind is shown.</summary>
    private float NextSoon => 1 - (B.State == "galeIce" ? B.T / GaleReady : (GaleTurn - turnT) / GalePre);

    private void ToGale()
    {
        Cast("iceCrack", 0.3f);
        B.Burst(B.X, B.Y, B.Def.Foot.X, B.Def.Foot.Y, 10, 220);
        // Never the same twice in a row.
        turns[0] = RandInt(0, 4);
        for (var i = 1; i < turns.Length; i++) turns[i] = (turns[i - 1] + RandInt(1, 4)) % 4;
        (B.State, B.T) = ("galeIce", GaleReady);
    }

    private void StartGale()
    {
        (B.State, B.T) = ("gale", GaleTurn * turns.Length);
        (turn, turnT, tick) = (0, 0, 0);
        B.Anim("Idle");
        B.Shake(0.2f);
        SendGusts();
    }

    private void StepGale(float dt)
    {
        turnT += dt;
        if (turnT >= GaleTurn && turn + 1 < turns.Length)
        {
            turn++;
            turnT -= GaleTurn;
            B.Shake(0.15f);
            SendGusts();
        }
        var wind = Wind;
        B.SetHero(Hx + wind.X * GalePush * dt, Hy + wind.Y * GalePush * dt);
        B.FaceBoss(-wind.X * GalePush);
        tick -= dt;
        if (tick <= 0 && IsHeroIn(Spikes(wind)))
        {
            tick = GaleTick;
            HurtForSure(GaleDamage, Hx - 40 * wind.X, Hy - 40 * wind.Y);
        }
        if (RandForLooks(0, 1) < 0.5f)
            B.Puff(RandForLooks(Area.Left, Area.Right), RandForLooks(Area.Bottom, Area.Top), 60, 0.3f, 300 * wind.X, 220 * wind.Y);
        if (B.T <= 0) (B.State, B.T) = ("galeEnd", GaleEnd);
    }

    /// <summary>The floor along the wall that the wind blows to.</summary>
    private static Box Spikes(Vector2 wind)
    {
        const float Deep = GaleSpikes * GroundYScale;
        var (l, r, b, t) = (FloorArea.Left, FloorArea.Right, FloorArea.Bottom, FloorArea.Top);
        if (wind.X > 0) l = Area.Right - GaleSpikes;
        else if (wind.X < 0) r = Area.Left + GaleSpikes;
        else if (wind.Y > 0) b = Area.Top - Deep;
        else t = Area.Bottom + Deep;
        return new Box(Rect.FromEdges(l, b, r, t));
    }

    /// <summary>Snowballs that ride on the wind.</summary>
    private void SendGusts()
    {
        GameSfx.Play("windShift");
        var wind = Wind;
        for (var i = 0; i < Gusts[D]; i++)
        {
            var across = Rand(0.2f, 0.8f);
            var at = new Vector2(
                wind.X == 0 ? Lerp(Area.Left, Area.Right, across)
                    : wind.X > 0 ? Area.Left - GustOutside : Area.Right + GustOutside,
                wind.Y == 0 ? Lerp(Area.Bottom, Area.Top, across)
                    : wind.Y > 0 ? Area.Bottom - GustOutside : Area.Top + GustOutside);
            gusts.Add(new Gust { At = at, Speed = new Vector2(wind.X, GroundYScale * wind.Y) * GustSpeed, T = -GustGap * i });
        }
    }

    private void StepGusts(float dt)
    {
        var room = Area.Grow(GustGone);
        for (var i = gusts.Count - 1; i >= 0; i--)
        {
            var gust = gusts[i];
            if (gust.T <= 0 && gust.T + dt > 0) GameSfx.Play("roll", 0.7f);
            gust.T += dt;
            if (gust.T < 0) continue;
            gust.At += gust.Speed * dt;
            gust.Rot += dt * GustSpeed / GustR;
            if (!gust.Hit) gust.Hit = HitHeroIn(new Disc(gust.At, GustR), GustDamage);
            if (!room.Contains(gust.At)) gusts.RemoveAt(i);
        }
    }

    /// <summary>Hurts also who was only just hurt.</summary>
    private void HurtForSure(float damage, float fromX, float fromY)
    {
        GameField.Instance?.HeroHealth?.ClearInvincible();
        B.Hurt(B.Atk * damage, fromX, fromY);
    }

    private sealed class Gust
    {
        public Vector2 At, Speed;

        /// <summary>Below 0 it waits outside.</summary>
        public float T;

        public float Rot;
        public bool Hit;
    }
}
