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
    private const int StartHp = 120;

    private static readonly float KnockbackDistanceCells = GameUnits.HtmlPxToUnits(30);

    /// <summary>Each hit, for example as "-20", and when the hero fainted or revived.</summary>
    private readonly List<string> healthEvents = [];

    public HealthTests()
    {
        OpenField();
        PutHeroOnOpenGround(1040, 1040, radius: 4);
        Health.SetMax(StartHp, fill: true);
        Health.Hurted += (amount, _) => healthEvents.Add("-" + amount);
        Health.Fainted += () => healthEvents.Add("fainted");
        Health.Revived += () => healthEvents.Add("revived");
    }

    [Fact]
    public void AHitKnocksBackAndGivesASecondOfInvincibility()
    {
        var start = HeroPosition;
        Health.Hurt(20, start + new Vector2(-1, 0));
        Health.Hurt(20, start);
        // The player can't steer during the knockback, which lasts 0.22 seconds.
        Input.ReportKeyDown(Key.Up);
        Game.RunSeconds(0.2f);
        Assert.True(Health.IsKnocked);
        Game.RunSeconds(0.04f);
        // By now, the hero has begun to walk up. So only compare how far he was pushed to the side.
        AssertNear(start + new Vector2(KnockbackDistanceCells, 0), HeroPosition with { Y = start.Y });
        Input.ReportKeyUp(Key.Up);
        // The hero is invincible for one second after the first hit, and only 0.99 seconds have passed.
        Game.RunSeconds(0.75f);
        Health.Hurt(20, start);
        Assert.Equal(StartHp - 20, Health.Hp);
        RunFrames(2);
        // A hit from the hero's own position has no direction, so it always pushes him down the screen.
        Health.Hurt(20, HeroPosition);
        Assert.Equal(StartHp - 40, Health.Hp);
        start = HeroPosition;
        Game.RunSeconds(0.3f);
        AssertNear(start - new Vector2(0, KnockbackDistanceCells), HeroPosition);
        Assert.Equal(["-20", "-20"], healthEvents);
    }

    [Fact]
    public void TheHeroTakesNoDamageWhileTheScreenIsDark()
    {
        // Fade the screen to dark and back. While it is dark, nothing can hurt the hero.
        ScreenFade.Run(whileDark: null);
        Game.RunSeconds(0.3f);
        Health.Hurt(20, HeroPosition);
        DealContinuousDamage(20);
        Assert.Equal(StartHp, Health.Hp);
        Game.RunSeconds(0.4f);
        Health.Hurt(20, HeroPosition);
        Assert.Equal(StartHp - 20, Health.Hp);
    }

    [Fact]
    public void AFaintedHeroLiesStillAndWakesInTheCampWithFullHealth()
    {
        var start = HeroPosition;
        Health.Hurt(500, start);
        Assert.True(Health.IsDown);
        // Nothing heals, hurts or moves a hero who has fainted.
        Health.Heal(1);
        DealContinuousDamage(5);
        CloseFaintPopupAndLoseBag();
        Hero.Push(new Vector2(60, 0));
        HoldKeys(2.1f, Key.Left);
        Assert.Equal((start, 0), (HeroPosition, Health.Hp));
        // He wakes up 2.2 seconds after the popup was closed.
        Game.RunSeconds(0.2f);
        Assert.Equal(Field.HomeSpot, HeroPosition);
        Assert.Equal((Health.MaxHp, false), (Health.Hp, Health.IsDown));
        Assert.Equal(["-500", "fainted", "revived"], healthEvents);
        AssertNear(HeroPosition, Field.FieldCamera!.Object.WorldPosition, 0.25f);
    }

    [Fact]
    public void ReviveHereKeepsTheHerosPositionAndMakesHimInvincible()
    {
        Health.Hurt(500, HeroPosition);
        Game.RunSeconds(0.5f);
        var start = HeroPosition;
        Health.ReviveHere(invincibleSeconds: 3);
        Health.Hurt(50, HeroPosition);
        Game.RunSeconds(2.5f);
        Assert.Equal((start, Health.MaxHp), (HeroPosition, Health.Hp));
    }

    [Fact]
    public void DamageOverTimeAndSmitesIgnoreInvincibility()
    {
        // After this hit, no other hit can hurt the hero for a second. Continuous damage can.
        Health.Hurt(10, HeroPosition);
        DealContinuousDamage(10);
        DealContinuousDamage(10);
        Assert.Equal(StartHp - 30, Health.Hp);
        // A smite takes all hit points that are left.
        Health.Smite(HeroPosition);
        Assert.True(Health.IsDown);
        // Continuous damage isn't reported as a hit.
        Assert.Equal(["-10", $"-{StartHp - 30}", "fainted"], healthEvents);
    }

    [Fact]
    public void NotEvenASmiteHurtsWhileTheFieldIsFrozenOrTheHeroIsInGodMode()
    {
        GameField.Freeze(this);
        Health.Smite(HeroPosition);
        GameField.Freeze(this, isFrozen: false);
        CheatFlags.God = true;
        Health.Smite(HeroPosition);
        CheatFlags.God = false;
        Assert.Equal(StartHp, Health.Hp);
        Assert.Empty(healthEvents);
    }

    [Fact]
    public void ChangingGearBackAndForthDoesNotHeal()
    {
        // Without his armour, the hero loses all hit points above 90. Putting it on again gives back only what he lost by taking it off.
        const int WithArmour = 120, WithoutArmour = 90;
        ApplyMaxHp(WithArmour, isNewHero: true);
        foreach (var (damage, hpLeft) in new[] { (10, 110), (50, 60) })
        {
            DealContinuousDamage(damage);
            for (var i = 0; i < 3; i++)
            {
                ApplyMaxHp(WithoutArmour);
                ApplyMaxHp(WithArmour);
            }
            Assert.Equal(hpLeft, Health.Hp);
        }
        // After a full heal without the armour, the hero also has the armour's hit points when he puts it on again.
        ApplyMaxHp(WithoutArmour);
        Health.SetMax(WithoutArmour, fill: true);
        ApplyMaxHp(WithArmour);
        Assert.Equal(WithArmour, Health.Hp);
    }

    [Fact]
    public void RaisingMaxHpAddsTheDifferenceAndLoweringItCapsHp()
    {
        DealContinuousDamage(20);
        Assert.Equal(100, Health.Hp);
        ApplyMaxHp(150);
        Assert.Equal(130, Health.Hp);
        ApplyMaxHp(90);
        Assert.Equal(90, Health.Hp);
        ApplyMaxHp(maxHp: 200, isNewHero: true);
        Assert.Equal(200, Health.Hp);
    }

    [Fact]
    public void HpAndItsMaximumAreNeverSetBelowOne()
    {
        SetHeroHp(0);
        Assert.Equal(1, Health.Hp);
        Health.SetMax(0, fill: false);
        Assert.Equal((1, 1), (Health.Hp, Health.MaxHp));
    }

    private static void DealContinuousDamage(int amount) => Health.Dot(amount);

    private static void ApplyMaxHp(int maxHp, bool isNewHero = false) => Health.ApplyStats(maxHp, invincibleSeconds: 1, isNewHero);

    [Fact]
    public void OnlyTheCampHealsAndBetterCampsHealFaster()
    {
        // A camp of level 1 heals 1 % of the maximum each second. Each further level adds half a per cent.
        Health.campHealRate = 0.01f;
        DealContinuousDamage(60);
        var hp = StartHp - 60f;
        Game.RunSeconds(1);
        Assert.Equal(hp, Health.Exact);
        HeroPosition = Field.HomeSpot;
        Game.RunSeconds(1);
        hp += 0.01f * StartHp;
        Assert.Equal(hp, Health.Exact, 0.01f);
        Health.CampLevel = 5;
        Game.RunSeconds(1);
        hp += (0.01f + 4 * 0.005f) * StartHp;
        Assert.Equal(hp, Health.Exact, 0.01f);
    }

    [Fact]
    public void LavaInHellBurnsTheHeroWhenHeComesNear()
    {
        // In hell, lava could be anywhere. Clear the ground, so that only one cell of lava is near the hero.
        PutHeroOnOpenGround(1000, 700, radius: 4);
        var lava = new CellPos(1000, 702);
        World.Set(lava.X, lava.Y, new CellData { FloorKind = FloorKind.Lava });
        RunFrames(2);
        Assert.Equal(RegionId.Hell, Field.Region.Id);
        // The heat of lava reaches 1.9 cells. The hero loses 2 hit points three times: at once, and after 0.5 and 1 seconds.
        var before = Health.Hp;
        HeroPosition = lava.Center - new Vector2(0, 1.5f);
        Game.RunSeconds(1.01f);
        Assert.Equal(before - 3 * 2, Health.Hp);
        HeroPosition = lava.Center - new Vector2(0, 3);
        Game.RunSeconds(1);
        Assert.Equal(before - 3 * 2, Health.Hp);
    }
}
