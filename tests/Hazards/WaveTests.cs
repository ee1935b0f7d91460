using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hud;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hazards;

public sealed class WaveTests : FieldTest
{
    // In the desert, a sandstorm ends every 14 seconds; the first one lasts from second 11 to 14. The warning appears at second 10.
    private static readonly CellPos Desert = new(1000, 880), Hell = new(1000, 700), Forest = new(1000, 1110);

    private const float FirstWarningSecondsAfterFieldStart = 10;

    private FieldHazards Hazards => Field.Hazards!;

    public WaveTests()
    {
        LoadTablesAndAtlases();
        OpenField();
        GiveHeroManyHp();
    }

    [Theory]
    [InlineData(RegionId.Desert, 14)]
    [InlineData(RegionId.Hell, 16)]
    public void ASandstormOrHeatWaveIsAnnouncedASecondAheadAndLastsThreeSeconds(RegionId region, float period)
    {
        TeleportHeroTo(region == RegionId.Hell ? Hell : Desert);
        // The wave takes the last three seconds of the period. Before the warning, and until the wave begins, nothing happens to the hero.
        WaitUntilSecondAfterFieldStart(period - 4.1f);
        var (hp, x) = (Health.Hp, HeroPosition.X);
        Assert.Equal(0, FieldHud.Instance!.banner!.Alpha);
        WaitUntilSecondAfterFieldStart(period - 3.1f);
        Assert.True(FieldHud.Instance.banner.Alpha > 0);
        Assert.Contains(region == RegionId.Hell ? "heatwave" : "sandstorm", FieldHud.Instance.bannerText!.Text);
        Assert.Null(Hazards.Wave);
        Assert.Equal((hp, x), (Health.Hp, HeroPosition.X));

        WaitUntilSecondAfterFieldStart(period - 2.9f);
        Assert.Equal(region == RegionId.Hell ? "heat" : "sand", Hazards.Wave);
        WaitUntilSecondAfterFieldStart(period - 0.1f);
        Assert.NotNull(Hazards.Wave);
        // The wave hits six times. The wind of a sandstorm also moves the hero to the right by 55 design pixels a second.
        const float PxPerSecond = 55, PxPerCell = 86.4f;
        Assert.Equal(6 * ScaleHazardDamageToRegion(baseDamage: 4), hp - Health.Hp);
        // The wave has lasted for 2.9 seconds.
        Assert.Equal(region == RegionId.Hell ? 0 : 2.9f * PxPerSecond / PxPerCell, HeroPosition.X - x, 0.05f);
        WaitUntilSecondAfterFieldStart(period + 0.1f);
        Assert.Null(Hazards.Wave);
    }

    /// <summary>The warning replaces the banner "away". If the player had no time to read this banner, it is shown again after the warning.</summary>
    [Theory]
    [InlineData(9.5f, true)]
    [InlineData(10.3f, true)]
    // Here the banner "away" is visible for more than a second before the warning, so the player could read it.
    [InlineData(8.8f, false)]
    public void OtherBannersWaitUntilThePlayerCouldReadTheWarning(float otherBannerStartSecond, bool isShownAgainAfterWarning)
    {
        TeleportHeroTo(Desert);
        WaitUntilSecondAfterFieldStart(otherBannerStartSecond);
        FieldHud.Instance!.Banner("away", seconds: 2);
        WaitUntilSecondAfterFieldStart(MathF.Max(otherBannerStartSecond, FirstWarningSecondsAfterFieldStart) + 0.1f);
        Assert.Contains("sandstorm", FieldHud.Instance.bannerText!.Text);
        // The warning lasts for 2.6 seconds. Only then can the banner "away" return, for two seconds.
        WaitUntilSecondAfterFieldStart(13.2f);
        Assert.Equal(isShownAgainAfterWarning, FieldHud.Instance is { HasBanner: true, bannerText.Text: "away" });
        WaitUntilSecondAfterFieldStart(15.2f);
        Assert.False(FieldHud.Instance.HasBanner);
    }

    [Fact]
    public void AWarningIsNotShownAgainAfterThePlayerCouldReadIt()
    {
        TeleportHeroTo(Desert);
        // This banner covers the warning too early: a player needs a second to read it. So the warning comes back at once.
        WaitUntilSecondAfterFieldStart(FirstWarningSecondsAfterFieldStart + 0.3f);
        FieldHud.Instance!.Banner("first", seconds: 2);
        // By now, the player could read the warning. So the next banner may replace it.
        WaitUntilSecondAfterFieldStart(11.6f);
        FieldHud.Instance.Banner("last", seconds: 2);
        WaitUntilSecondAfterFieldStart(13);
        Assert.Equal("last", FieldHud.Instance.bannerText!.Text);
        // The banner "last" has ended, and neither the warning nor "first" comes back.
        WaitUntilSecondAfterFieldStart(13.8f);
        Assert.False(FieldHud.Instance.HasBanner);
    }

    [Fact]
    public void AHeroWhoWalksIntoAStormGetsNoWarning()
    {
        // The storm begins at second 11.
        TeleportHeroTo(Forest);
        WaitUntilSecondAfterFieldStart(11.5f);
        TeleportHeroTo(Desert);
        WaitUntilSecondAfterFieldStart(12.5f);
        Assert.Equal("sand", Hazards.Wave);
        Assert.DoesNotContain("sandstorm", FieldHud.Instance!.bannerText!.Text);
    }

    [Fact]
    public void ABlessingPreventsTheDamageOfAStormButNotItsWind()
    {
        TeleportHeroTo(Desert);
        // Both shrines in the forest are awake. Their blessing protects the hero from sand.
        Field.Save!.Data.ShrineAwake.AddRange(["s1", "s2"]);
        // The storm begins at second 11. Its wind blows to the right.
        WaitUntilSecondAfterFieldStart(11);
        var (hp, x) = (Health.Hp, HeroPosition.X);
        WaitUntilSecondAfterFieldStart(13);
        Assert.Equal(hp, Health.Hp);
        Assert.True(HeroPosition.X > x + 1);
    }

    [Fact]
    public void ABossFightOrTheCampEndsASandstormAtOnce()
    {
        TeleportHeroTo(Desert);
        // The storm lasts from second 11 to 14.
        WaitUntilSecondAfterFieldStart(12);
        Assert.NotNull(Hazards.Wave);
        IdleBoss.StartFight();
        RunFrames();
        Assert.Null(Hazards.Wave);
        IdleBoss.EndFight();
        RunFrames();
        Assert.NotNull(Hazards.Wave);
        HeroPosition = Field.HomeSpot;
        RunFrames();
        Assert.Null(Hazards.Wave);
    }

    [Fact]
    public void AWarningDisappearsWhenTheHeroGoesHome()
    {
        TeleportHeroTo(Desert);
        // The warning appeared half a second ago, and the storm hasn't begun.
        WaitUntilSecondAfterFieldStart(10.5f);
        HeroPosition = Field.HomeSpot;
        Game.RunSeconds(0.6f);
        var hud = FieldHud.Instance!;
        Assert.True(hud.banner!.Alpha == 0 || !hud.bannerText!.Text.Contains("sandstorm", StringComparison.Ordinal));
    }

    [Fact]
    public void GasFollowsItsMonsterAndItsPoisonLastsLongerThanTheGas()
    {
        // The gas lasts for 4 seconds. Its poison stays in the hero for another 3 seconds.
        TeleportHeroTo(Forest);
        var elite = SpawnIdleMonster(6);
        Hazards.AddEliteCloud(elite, radiusPx: 120, lifetime: 4);
        // At first, the monster is too far away.
        Game.RunSeconds(1);
        var hp = Health.Hp;
        Assert.Equal(Health.MaxHp, hp);
        // The monster brings the gas to the hero.
        elite.Object.WorldPosition = HeroPosition + new Vector2(1, 0);
        RunFrames(2);
        // The cloud stays where its monster died, even when the pooled object is used for another monster.
        elite.Object.IsActive = false;
        RunFrames();
        elite.Object.IsActive = true;
        elite.Object.WorldPosition = HeroPosition + new Vector2(8, 0);
        // In these 2.7 seconds, the poison hurts the hero every half a second, beginning at once. That makes six or seven times.
        Game.RunSeconds(2.7f);
        var poisonDamage = ScaleHazardDamageToRegion(baseDamage: 2);
        Assert.InRange(hp - Health.Hp, 6 * poisonDamage, 7 * poisonDamage);
        // The gas is almost over. When the poison has ended, too, the hero loses nothing more.
        Game.RunSeconds(3.4f);
        hp = Health.Hp;
        Game.RunSeconds(2);
        Assert.Equal(hp, Health.Hp);
    }

    /// <summary>Returns the damage of one hit by a hazard. It grows with the strength of the region's monsters.</summary>
    private static int ScaleHazardDamageToRegion(float baseDamage) => Math.Max(1, (int)MathF.Floor(Field.Region.Atk * baseDamage * 0.7f + 0.5f));

    private void TeleportHeroTo(CellPos at)
    {
        PutHeroOnOpenGround(at.X, at.Y, radius: 8);
        Field.FieldCamera!.Snap();
        RunFrames(2);
    }

    /// <summary>Runs the game until this number of seconds after the field has started.</summary>
    private void WaitUntilSecondAfterFieldStart(float second) => Game.RunSeconds(new Instant(GameSecondsAtTestStart + second) - Hazards.Time);
}
