using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Things;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hero.Lantern;

namespace Lampwarren.Game.Hero;

// The moment a blow lands: it hits all that is in reach.
public sealed partial class HeroCombat
{
    private const float RingAhead = 0.28f;

    /// <summary>Monsters of this many design pixels and more get the full flash.</summary>
    private const float FullFlashPx = 110;

    private void HitNow()
    {
        lantern ??= Object.Get<HeroLanternPower>();
        var here = Object.WorldPosition;
        var damage = (int)MathF.Round(comboDamage[Math.Min(stage, comboDamage.Length - 1)] * Attack);
        if (Chain[stage].Ring && !Bare)
        {
            var ahead = RingAhead * (heroAnimator?.Side ?? 1);
            SlashFx.Instance?.AddWave(here + new Vector2(ahead, 0), TrailColor(stage));
        }
        var blow = new Blow(here);
        if (!HasStaff) HitFoes(damage, ref blow);
        HitOthers(damage, ref blow);

        if (blow.Swung) Swung?.Invoke(this, blow.Nearest);
        if (!blow.Heard) return;
        var heavy = Last || blow.Crit;
        GameSfx.Play(heavy ? "hitBig" : "hit");
        GameSfx.Buzz(heavy ? 35 : 10);
    }

    private void HitFoes(int damage, ref Blow blow)
    {
        foreach (var foe in Foes.Within(blow.From, Range))
        {
            blow.Reach(foe.Position);
            var middle = foe.Position + new Vector2(0, 0.45f * foe.Height);
            var flash = MathF.Min(foe.Height * GameUnits.HtmlCellPx / FullFlashPx, 1);
            var dealt = Roll(foe, damage, out var crit);
            foe.Harm(new Harm(dealt, blow.From) { Big = Last, Crit = crit, Knock = 1, Own = true });
            lantern?.AfterHit(foe, dealt, crit);
            // Bosses make their own sound and sparks.
            if (foe.IsBoss) continue;
            blow.Heard = true;
            blow.Crit |= crit;
            if (SlashFx.Instance is not { } fx) continue;
            fx.AddHit(middle, Last, TrailColor(stage), flash);
            gear?.Aura.Burst(middle);
        }
    }

    // A hit may take several targets off the list.
    private void HitOthers(int damage, ref Blow blow)
    {
        var all = FieldHittables.All;
        for (var i = all.Count - 1; i >= 0; i--)
        {
            if (i >= all.Count) continue;
            var one = all[i];
            if (!one.CanHit || Edge(blow.From, one) >= Range) continue;
            if (HasStaff && one is Nest) continue;
            blow.Heard = true;
            if (HasStaff && one is FieldHazards.Hz hazard) FieldHazards.Instance?.Strike(hazard, isStaff: true);
            else one.Hit(damage, Last, blow.From);
        }
    }

    private int Roll(IFoe target, int damage, out bool crit)
    {
        crit = Rand.Rules.NextShare * 100 < Crit;
        var times = CritDamage / 100;
        lantern?.BeforeHit(target, ref damage, ref crit, ref times);
        return crit ? Math.Max((int)MathF.Round(times * damage), 1) : damage;
    }

    /// <summary>What a blow has hit so far.</summary>
    private struct Blow(Vector2 from)
    {
        public readonly Vector2 From = from;
        /// <summary>A foe was hit; the nearest of them.</summary>
        public bool Swung;
        public Vector2 Nearest = from;
        public bool Heard;
        public bool Crit;

        public void Reach(Vector2 at)
        {
            if (!Swung || Vector2.DistanceSquared(From, at) < Vector2.DistanceSquared(From, Nearest)) Nearest = at;
            Swung = true;
        }
    }
}
