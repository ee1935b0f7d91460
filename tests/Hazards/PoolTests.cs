using Lampwarren.Game.Core;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hero;
using Lampwarren.Tests.Support;
using Kind = Lampwarren.Game.Hazards.FieldPools.Kind;

namespace Lampwarren.Tests.Hazards;

/// <summary>What monsters leave on the ground.</summary>
public sealed class PoolTests : FieldTest
{
    private int blows;

    public PoolTests()
    {
        OpenField();
        PutHeroOnOpenGround(1040, 1040, 5);
        CheatFlags.NoAttack = true;
        Health.Hurted += (_, _) => blows++;
    }

    private static FieldPools Pools => FieldPools.Instance!;

    [Theory]
    [InlineData(Kind.Honey, true, false, 0)]
    [InlineData(Kind.Wax, false, true, 0)]
    [InlineData(Kind.Spike, false, false, 3)]
    [InlineData(Kind.Fire, false, false, 3)]
    [InlineData(Kind.Spore, true, false, 0)]
    [InlineData(Kind.Poison, false, false, 3)]
    public void EachKindDoesItsOwnToWhoStandsInIt(Kind kind, bool sticks, bool binds, int hits)
    {
        Pools.AddPool(kind, HeroPosition + new Vector2(0.05f, 0), 75, 3, 4, default, default);
        RunFrames(5);
        Assert.Equal((sticks, binds), (Hero.IsSticky, Hero.IsRooted));
        Game.RunSeconds(2.5f);
        // Wax binds once; harm keeps the hero's own pace.
        Assert.Equal((sticks, false, hits), (Hero.IsSticky, Hero.IsRooted, blows));
        HeroPosition += new Vector2(0, 1);
        Game.RunSeconds(0.25f);
        Assert.Equal((false, hits), (Hero.IsSticky, blows));
        Game.RunSeconds(0.5f);
        Assert.Equal(0, Pools.PoolCount);
    }

    [Fact]
    public void WaxUponWaxLetsHimGoForAMoment()
    {
        var held = 0;
        for (var i = 0; i < 10; i++)
        {
            Pools.AddPool(Kind.Wax, HeroPosition, 75, 3, 0, default, default);
            for (var frame = 0; frame < 33; frame++)
            {
                RunFrames();
                if (Hero.IsRooted) held++;
            }
        }
        Assert.InRange(held, 115, 125);
    }

    [Theory]
    [InlineData(0.9f, 1)]
    [InlineData(0, 0)]
    [InlineData(2.5f, 0)]
    public void ARingOfFireHurtsOnceAsItPasses(float away, int expected)
    {
        Health.invincible = 0;
        Pools.AddRing(HeroPosition + new Vector2(away, 0), 40, 138, 0.55f, 4, default);
        Game.RunSeconds(0.7f);
        Assert.Equal(expected, blows);
    }
}
