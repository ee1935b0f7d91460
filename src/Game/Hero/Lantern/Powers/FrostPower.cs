using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Critical hits fill a gauge; when it is full a beam runs ahead that freezes all in its way.</summary>
public sealed class FrostPower : LanternPower
{
    private const float Charge = 0.14f, Width = 0.7f, Band = 0.55f;

    private static readonly Color Frost = Color.FromBytes(175, 242, 255), Number = Color.FromBytes(191, 234, 255);

    private static readonly Color Shine = new(0.53f, 0.84f, 1, 0.45f), Charged = new(0.9f, 0.98f, 1);
    private static readonly Color Lit = new(0.51f, 0.79f, 1), Unlit = new(0.1f, 0.18f, 0.27f, 0.85f);

    private int gauge, side;

    /// <summary>How long it charges already; less than 0 when it doesn't.</summary>
    private float charge = -1;

    public override void Hit(IEnemy foe, int dealt, bool crit)
    {
        if (!crit || Row.AbEvery <= 0 || charge >= 0 || ++gauge < Row.AbEvery) return;
        (gauge, charge, side) = (0, 0, Hero.Side);
        GameSfx.Play("beamCharge", 1.3f);
    }

    public override void Step(float dt)
    {
        if (charge < 0) return;
        charge += dt;
        if (charge < Charge) return;
        charge = -1;
        Fire();
    }

    public override void MarkHero(LanternFx fx)
    {
        if (charge >= 0)
        {
            var size = 0.45f + 0.55f * charge / Charge;
            fx.Put(LanternSprites.Glow, Chest + new Vector2(0.35f * side, 0), size, size, Frost.WithAlpha(0.95f),
                DrawOrders.FlyingLanternEffects, light: true);
        }
        var n = Math.Max(Row.AbEvery, 1);
        for (var i = 0; i < n; i++)
        {
            var at = Feet + new Vector2((i - (n - 1) / 2f) * 0.17f, -0.24f);
            var lit = charge >= 0 || i < gauge;
            if (lit) fx.Put(LanternSprites.Glow, at, 0.26f, 0.26f, Shine, DrawOrders.HeroMarks + 3, light: true);
            var color = charge >= 0 ? Charged : lit ? Lit : Unlit;
            fx.Put(LanternSprites.Pip, at, 0.13f, 0.1f, color, DrawOrders.HeroMarks + 4);
        }
    }

    private void Fire()
    {
        var (length, damage) = (Row.AbRange, Damage(Row.AbValue));
        foreach (var foe in Enemies.FindAhead(Feet + new Vector2(0.3f * side, 0), side, 0, length, Band))
        {
            foe.TakeDamage(new DamageInfo(damage, foe.Position - new Vector2(side, 0)) { Knockback = 0.3f, NumberColor = Number, IsMinor = true });
            foe.FreezeFor(Row.AbTime);
        }
        if (LanternFx.Get() is { } fx)
        {
            var beam = fx.Spawn(0.5f, PaintBeam);
            (beam.At, beam.Side, beam.Size) = (Chest + new Vector2(0.3f * side, 0), side, length);
            var middle = beam.At + new Vector2(0.5f * side * length, 0);
            fx.Scatter(LanternSprites.Star, middle, 8, 0.12f, 1.4f, 0, 0.5f, new Color(0.85f, 0.97f, 1));
        }
        GameSfx.Play("beamStrike", 1.2f);
        GameSfx.Play("iceCrack");
    }

    private static void PaintBeam(LanternFx fx, Piece beam)
    {
        var left = 1 - beam.K;
        fx.Put(LanternSprites.Band, beam.At, beam.Size, (0.7f + 0.3f * left) * Width * 1.6f,
            new Color(0.38f, 0.7f, 1, 0.75f * left), DrawOrders.FlyingLanternEffects, light: true, flip: beam.Side < 0);
        fx.Put(LanternSprites.Band, beam.At, beam.Size, 0.16f + 0.14f * left, new Color(0.9f, 0.99f, 1, left),
            DrawOrders.FlyingLanternEffects + 1, light: true, flip: beam.Side < 0);
    }
}
