using Lampwarren.Game.Core;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hero;
using Lampwarren.Tests.Support;
using Kind = Lampwarren.Game.Hazards.FieldPools.Kind;

namespace Lampwarren.Tests.Hazards;

/// <summary>Tests the pools that monsters leave on the ground.</summary>
public sealed class PoolTests : FieldTest
{
    private int hitsOnHero;

    public PoolTests()
    {
        OpenField();
        PutHeroOnOpenGround(1040, 1040, radius: 5);
        CheatFlags.NoAttack = true;
        Health.Hurted += (_, _) => hitsOnHero++;
    }

    private static FieldPools Pools => FieldPools.Instance!;

    [Theory]
    [InlineData(Kind.Honey, true, false, 0)]
    [InlineData(Kind.Wax, false, true, 0)]
    [InlineData(Kind.Spike, false, false, 3)]
    [InlineData(Kind.Fire, false, false, 3)]
    [InlineData(Kind.Spore, true, false, 0)]
    [InlineData(Kind.Poison, false, false, 3)]
    public void EachKindOfPoolHasItsOwnEffectOnTheHero(Kind kind, bool slows, bool binds, int hits)
    {
        Pools.AddPool(kind, HeroPosition + new Vector2(0.05f, 0), radiusPx: 75, lifetime: 3, damage: 4, fillColor: default, edgeColor: default);
        RunFrames(5);
        Assert.Equal((slows, binds), (Hero.IsSticky, Hero.IsRooted));
        Game.RunSeconds(2.5f);
        // Wax binds the hero only once. Spikes, fire and poison hit him once a second, because each hit makes him invincible for that long.
        Assert.Equal((slows, false, hits), (Hero.IsSticky, Hero.IsRooted, hitsOnHero));
        // Outside of the pool, the hero is soon no longer slowed.
        HeroPosition += new Vector2(0, 1);
        Game.RunSeconds(0.25f);
        Assert.Equal((false, hits), (Hero.IsSticky, hitsOnHero));
        // After three seconds in all, the pool is gone.
        Game.RunSeconds(0.5f);
        Assert.Equal(0, Pools.PoolCount);
    }

    [Fact]
    public void AfterWaxNothingCanBindTheHeroForThreeSeconds()
    {
        // Each pool of wax binds the hero only once, so put a new one under him every 33 frames.
        var boundFrames = 0;
        for (var i = 0; i < 10; i++)
        {
            Pools.AddPool(Kind.Wax, HeroPosition, radiusPx: 75, lifetime: 3, damage: 0, fillColor: default, edgeColor: default);
            for (var frame = 0; frame < 33; frame++)
            {
                RunFrames();
                if (Hero.IsRooted) boundFrames++;
            }
        }
        // Within 5.5 seconds, he is bound twice for a second. After each time, nothing can bind him for 3 seconds.
        Assert.InRange(boundFrames, 115, 125);
    }

    // The ring of fire passes the hero (0.9 cells from its middle), begins around him (0), or ends before it reaches him (2.5).
    [Theory]
    [InlineData(0.9f, 1)]
    [InlineData(0, 0)]
    [InlineData(2.5f, 0)]
    public void ARingOfFireHurtsOnceAsItPasses(float distance, int expectedHits)
    {
        Health.invincible = 0;
        Pools.AddRing(HeroPosition + new Vector2(distance, 0), startRadiusPx: 40, endRadiusPx: 138, lifetime: 0.55f, damage: 4, color: default);
        Game.RunSeconds(0.7f);
        Assert.Equal(expectedHits, hitsOnHero);
    }
}
