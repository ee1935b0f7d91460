using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern;

// Spells may hit many enemies in a short time. This file limits how many of these hits count for the lantern.
// For each hit, HeroStaff calls StaffHitAllowed. If it returns true, BeforeHit and StaffAfterHit follow.
public sealed partial class HeroLanternPower
{
    private const float MinSecondsBetweenReactions = 0.4f;
    private const float HitMemorySeconds = 2;
    private const int MaxRememberedHits = 64;

    private readonly Dictionary<IEnemy, Instant> lastHitTimes = [];

    public bool AmbushReady => power is { IsAmbushReady: true };

    /// <summary>Called when the hero casts a spell. Most lanterns treat it like an attack.</summary>
    public void OnStaffCast(Vector2 target) => power?.OnSpellCast(target);

    /// <summary>Returns whether the worn lantern reacts to a spell's hit, and remembers the hit if it does.</summary>
    /// <param name="isMinor">True for a side hit of a spell, for example by a shard of a star. The lantern never reacts to it.</param>
    public bool StaffHitAllowed(IEnemy target, bool isMinor)
    {
        if (isMinor || Worn == null) return false;
        // After the lantern has reacted to a hit, it ignores further hits on the same enemy for a moment.
        var now = Clock.Time;
        if (lastHitTimes.TryGetValue(target, out var last) && now - last < MinSecondsBetweenReactions) return false;
        lastHitTimes[target] = now;
        if (lastHitTimes.Count > MaxRememberedHits) ForgetOldHits(now);
        return true;
    }

    /// <summary>Called after a spell's hit to which the lantern reacts.</summary>
    /// <param name="usedAmbush">The value of <see cref="AmbushReady"/> before the hit.</param>
    public void StaffAfterHit(IEnemy target, int damage, bool isCritical, bool usedAmbush)
    {
        AfterHit(target, damage, isCritical);
        if (usedAmbush) power?.UseUpAmbushBonus();
    }

    private void ForgetOldHits(Instant now)
    {
        foreach (var (enemy, time) in lastHitTimes)
                if (now - time > HitMemorySeconds) lastHitTimes.Remove(enemy);
    }
}
