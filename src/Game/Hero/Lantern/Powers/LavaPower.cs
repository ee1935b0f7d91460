using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>
/// Whom the hero hits burns, the more the oftener; at the last stack he bursts and sets those around him on fire.
/// </summary>
public sealed class LavaPower : LanternPower
{
    private const float Tick = 0.5f;

    private static readonly Color Number = Color.FromBytes(255, 154, 60), BoomNumber = Color.FromBytes(255, 106, 42);
    private static readonly Color Fire = Color.FromBytes(255, 122, 42);

    private readonly List<Burn> burns = [];
    private int lastFlameSeed;

    private float Radius => MathF.Max(Row.AbRange, 0.5f);

    public override void Hit(IEnemy foe, int dealt, bool crit) => Add(foe, mayBurst: true);

    public override void Step(float dt)
    {
        for (var i = burns.Count - 1; i >= 0; i--)
        {
            var burn = burns[i];
            if (burn.Foe.CanBeHit)
            {
                burn.Left -= dt;
                burn.Next -= dt;
                burns[i] = burn;
                if (burn.Next <= 0)
                {
                    burns[i] = burn with { Next = burn.Next + Tick };
                    burn.Foe.TakeDamage(new DamageInfo(Damage(Row.AbValue * burn.Stacks), burn.Foe.Position) { NumberColor = Number, IsMinor = true });
                }
            }
            if (burn.Left <= 0 || !burn.Foe.CanBeHit) burns.RemoveAt(i);
        }
    }

    public override float Over(IEnemy foe) => Find(foe) >= 0 ? 0.2f : 0;

    public override void MarkFoes(LanternFx fx)
    {
        foreach (var burn in burns)
        {
            if (!burn.Foe.CanBeHit) continue;
            BurnMarks.Flames(fx, burn.Foe, burn.Stacks, Row.AbEvery, burn.FlameSeed);
            BurnMarks.Pips(fx, HeroLanternPower.Head(burn.Foe), burn.Stacks, Row.AbEvery);
        }
    }

    private int Find(IEnemy foe)
    {
        for (var i = 0; i < burns.Count; i++)
            if (burns[i].Foe == foe) return i;
        return -1;
    }

    private void Add(IEnemy foe, bool mayBurst)
    {
        if (Row.AbEvery <= 0 || !foe.CanBeHit) return;
        var i = Find(foe);
        if (i < 0)
        {
            i = burns.Count;
            lastFlameSeed = (lastFlameSeed + 1) % 64;
            burns.Add(new Burn { Foe = foe, Next = Tick, FlameSeed = lastFlameSeed });
            GameSfx.Play("fireDrop", 1.2f);
        }
        var all = burns[i].Stacks + 1;
        burns[i] = burns[i] with { Stacks = Math.Min(all, Row.AbEvery), Left = MathF.Max(Row.AbTime, 0.5f) };
        if (!mayBurst || all < Row.AbEvery) return;
        burns.RemoveAt(i);
        Burst(foe);
    }

    private void Burst(IEnemy source)
    {
        var at = source.Position;
        var damage = Damage(Row.AbValue2);
        foreach (var foe in Enemies.FindWithin(at, Radius))
        {
            foe.TakeDamage(new DamageInfo(damage, at) { IsHeavy = true, Knockback = 1.2f, NumberColor = BoomNumber });
            // It spreads the fire, but no burst sets off another.
            if (foe != source) Add(foe, mayBurst: false);
        }
        if (LanternFx.Get() is { } fx)
        {
            fx.Wave(at, Radius, Fire, 0.5f);
            var middle = at + new Vector2(0, 0.45f);
            fx.Burst(middle, 0.9f * Radius, new Color(1, 0.45f, 0.15f), 0.4f);
            fx.Burst(middle, 0.5f * Radius, new Color(1, 0.85f, 0.4f), 0.25f);
            fx.Scatter(LanternSprites.Dot, middle, 14, 0.09f, 3.4f, 5, 0.6f, new Color(1, 0.62f, 0.2f));
            fx.Scatter(LanternSprites.Star, middle, 6, 0.13f, 2.4f, 2, 0.5f, new Color(1, 0.9f, 0.5f));
        }
        FieldFx.Shake(0.15f);
        GameSfx.Play("fireBoom");
    }

    private record struct Burn
    {
        public IEnemy Foe;
        public int Stacks, FlameSeed;
        /// <summary>Seconds until it goes out, and until it bites again.</summary>
        public float Left, Next;
    }
}
