using Lampwarren.Engine.Inputs;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hero;

public sealed class HealthTests : FieldTest
{
    private readonly List<string> events = [];

    public HealthTests()
    {
        OpenField();
        PutHeroOnOpenGround(1040, 1040, 4);
        Health.SetMax(120, fill: true);
        Health.Hurted += (amount, _) => events.Add("-" + amount);
        Health.Fainted += () => events.Add("fainted");
        Health.Revived += () => events.Add("revived");
    }

    [Fact]
    public void AHitKnocksBackAndGivesASecondOfInvincibility()
    {
        var start = HeroPosition;
        Health.Hurt(20, start + new Vector2(-1, 0));
        Health.Hurt(20, start);
        Input.ReportKeyDown(Key.Up);
        Game.RunSeconds(0.2f);
        Assert.True(Health.IsKnocked);
        Game.RunSeconds(0.04f);
        AssertNear(start + new Vector2(30 / 86.4f, 0), HeroPosition with { Y = start.Y });
        Input.ReportKeyUp(Key.Up);
        Game.RunSeconds(0.75f);
        Health.Hurt(20, start);
        Assert.Equal(100, Health.Hp);
        RunFrames(2);
        Health.Hurt(20, HeroPosition);
        Assert.Equal(80, Health.Hp);
        // A hit from the hero's own position pushes him down the screen.
        start = HeroPosition;
        Game.RunSeconds(0.3f);
        AssertNear(start - new Vector2(0, 30 / 86.4f), HeroPosition);
        Assert.Equal(["-20", "-20"], events);
    }

    [Fact]
    public void TheHeroTakesNoDamageWhileTheScreenIsDark()
    {
        ScreenFade.Run(null);
        Game.RunSeconds(0.3f);
        Health.Hurt(20, HeroPosition);
        Health.Dot(20);
        Assert.Equal(120, Health.Hp);
        Game.RunSeconds(0.4f);
        Health.Hurt(20, HeroPosition);
        Assert.Equal(100, Health.Hp);
    }

    [Fact]
    public void AFaintedHeroLiesStillAndWakesInTheCampWithFullHealth()
    {
        var start = HeroPosition;
        Health.Hurt(500, start);
        Assert.True(Health.IsDown);
        Health.Heal(1);
        Health.Dot(5);
        DropBagAfterFaint();
        Hero.Push(new Vector2(60, 0));
        HoldKeys(2.1f, Key.Left);
        Assert.Equal((start, 0), (HeroPosition, Health.Hp));
        Game.RunSeconds(0.2f);
        Assert.Equal((Field.HomeSpot, Health.MaxHp, false), (HeroPosition, Health.Hp, Health.IsDown));
        Assert.Equal(["-500", "fainted", "revived"], events);
        AssertNear(HeroPosition, Field.FieldCamera!.Object.WorldPosition, 0.25f);
    }

    [Fact]
    public void ReviveHereKeepsTheHerosPositionAndMakesHimInvincible()
    {
        Health.Hurt(500, HeroPosition);
        Game.RunSeconds(0.5f);
        var start = HeroPosition;
        Health.ReviveHere(3);
        Health.Hurt(50, HeroPosition);
        Game.RunSeconds(2.5f);
        Assert.Equal((start, Health.MaxHp), (HeroPosition, Health.Hp));
    }

    [Fact]
    public void DamageOverTimeAndSmitesIgnoreInvincibility()
    {
        Health.Hurt(10, HeroPosition);
        Health.Dot(10);
        Health.Dot(10);
        Assert.Equal(90, Health.Hp);
        GameField.Freeze(this);
        Health.Smite(HeroPosition);
        GameField.Freeze(this, false);
        CheatFlags.God = true;
        Health.Smite(HeroPosition);
        CheatFlags.God = false;
        Assert.Equal(90, Health.Hp);
        Health.Smite(HeroPosition);
        Assert.True(Health.IsDown);
        Assert.Equal(["-10", "-90", "fainted"], events);
    }

    [Fact]
    public void ChangingGearBackAndForthDoesNotHeal()
    {
        Health.ApplyStats(120, 1, isNewHero: true);
        foreach (var (hurt, left) in new[] { (10, 110), (50, 60) })
        {
            Health.Dot(hurt);
            for (var i = 0; i < 3; i++)
            {
                Health.ApplyStats(90, 1, isNewHero: false);
                Health.ApplyStats(120, 1, isNewHero: false);
            }
            Assert.Equal(left, Health.Hp);
        }
        // After a full heal without the armour, the hero also has the armour's hit points when he puts it on again.
        Health.ApplyStats(90, 1, isNewHero: false);
        Health.SetMax(90, fill: true);
        Health.ApplyStats(120, 1, isNewHero: false);
        Assert.Equal(120, Health.Hp);
    }

    [Fact]
    public void RaisingMaxHpAddsTheDifferenceAndLoweringItCapsHp()
    {
        Health.Dot(20);
        Health.ApplyStats(150, 1, isNewHero: false);
        Assert.Equal(130, Health.Hp);
        Health.ApplyStats(90, 1, isNewHero: false);
        Assert.Equal(90, Health.Hp);
        Health.ApplyStats(200, 1, isNewHero: true);
        Assert.Equal(200, Health.Hp);
        Health.Restore(0);
        Assert.Equal(1, Health.Hp);
        Health.SetMax(0, fill: false);
        Assert.Equal((1, 1), (Health.Hp, Health.MaxHp));
    }

    [Fact]
    public void OnlyTheCampHealsAndBetterCampsHealFaster()
    {
        Health.campHealRate = 0.01f;
        Health.Dot(60);
        Game.RunSeconds(1);
        Assert.Equal(60, Health.Exact);
        HeroPosition = Field.HomeSpot;
        Game.RunSeconds(1);
        Assert.Equal(61.2f, Health.Exact, 0.01f);
        Health.CampLevel = 5;
        Game.RunSeconds(1);
        Assert.Equal(64.8f, Health.Exact, 0.01f);
    }

    [Fact]
    public void LavaInHellBurnsTheHeroWhenHeComesNear()
    {
        // This is the middle of the hell region, where the hero always finds lava nearby.
        PutHeroOnOpenGround(1000, 700, 4);
        World.Set(1000, 702, new CellData { FloorKind = FloorKind.Lava });
        RunFrames(2);
        Assert.Equal(RegionId.Hell, Field.Region.Id);
        var before = Health.Hp;
        HeroPosition = new Vector2(1000.5f, 701);
        Game.RunSeconds(1.01f);
        Assert.Equal(before - 6, Health.Hp);
        HeroPosition = new Vector2(1000.5f, 699.5f);
        Game.RunSeconds(1);
        Assert.Equal(before - 6, Health.Hp);
    }
}
