using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern;

// A spell hits often and many at once; the lantern answers only some of its hits.
public sealed partial class HeroLanternPower
{
    private const float HitGap = 0.4f, Forgotten = 2;
    private const int MostHits = 64;

    private readonly Dictionary<IEnemy, Instant> lastHits = [];

    /// <summary>The next hit is an ambush.</summary>
    public bool AmbushReady => power is { Ambush: true };

    /// <summary>A spell counts like a blow.</summary>
    /// <param name="at">Where it goes.</param>
    public void OnStaffCast(Vector2 at) => power?.Cast(at);

    /// <summary>Whether the lantern takes part in a spell's hit; ask before each, then tell it by the other two.</summary>
    /// <param name="quiet">One of many small hits.</param>
    public bool StaffHitAllowed(IEnemy target, bool quiet)
    {
        if (quiet || Worn == null) return false;
        var now = Clock.Time;
        if (lastHits.TryGetValue(target, out var last) && now - last < HitGap) return false;
        lastHits[target] = now;
        if (lastHits.Count > MostHits)
            foreach (var (foe, time) in lastHits)
                if (now - time > Forgotten) lastHits.Remove(foe);
        return true;
    }

    /// <param name="usedAmbush">What <see cref="AmbushReady"/> said before the hit.</param>
    public void StaffAfterHit(IEnemy target, int final, bool crit, bool usedAmbush)
    {
        AfterHit(target, final, crit);
        if (usedAmbush) power?.SpendAmbush();
    }
}
