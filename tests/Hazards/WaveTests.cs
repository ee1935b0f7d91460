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
    private static readonly CellPos Desert = new(1000, 880), Hell = new(1000, 700), Forest = new(1000, 1110);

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
    public void AWaveIsAnnouncedASecondAheadAndLastsThree(RegionId region, float period)
    {
        Go(region == RegionId.Hell ? Hell : Desert);
        Until(period - 4.1f);
        var (hp, x) = (Health.Hp, HeroPosition.X);
        Assert.Equal(0, FieldHud.Instance!.banner!.Alpha);
        Until(period - 3.1f);
        Assert.True(FieldHud.Instance.banner.Alpha > 0);
        Assert.Contains(region == RegionId.Hell ? "heatwave" : "sandstorm", FieldHud.Instance.bannerText!.Text);
        Assert.Null(Hazards.Wave);
        Assert.Equal((hp, x), (Health.Hp, HeroPosition.X));

        Until(period - 2.9f);
        Assert.Equal(region == RegionId.Hell ? "heat" : "sand", Hazards.Wave);
        Until(period - 0.1f);
        Assert.NotNull(Hazards.Wave);
        // Six blows, and a wind to the right that carries him 55 pixels a second.
        var blow = (int)MathF.Floor(Field.Region.Atk * 4 * 0.7f + 0.5f);
        Assert.Equal(6 * blow, hp - Health.Hp);
        Assert.Equal(region == RegionId.Hell ? 0 : 2.9f * 55 / 86.4f, HeroPosition.X - x, 0.05f);
        Until(period + 0.1f);
        Assert.Null(Hazards.Wave);
    }

    [Theory]
    // Another banner is up already, or cuts the warning short: that one follows, unless it was read before.
    [InlineData(9.5f, true)]
    [InlineData(10.3f, true)]
    [InlineData(8.8f, false)]
    public void AWarningTakesThePlaceOfAnyOtherBannerUntilItWasRead(float other, bool follows)
    {
        Go(Desert);
        Until(other);
        FieldHud.Instance!.Banner("away", 2);
        Until(MathF.Max(other, 10) + 0.1f);
        Assert.Contains("sandstorm", FieldHud.Instance.bannerText!.Text);
        Until(13.2f);
        Assert.Equal(follows, FieldHud.Instance is { HasBanner: true, bannerText.Text: "away" });
        Until(15.2f);
        Assert.False(FieldHud.Instance.HasBanner);
    }

    [Fact]
    public void AWarningThatWasReadMakesWayAndNothingFollows()
    {
        Go(Desert);
        Until(10.3f);
        FieldHud.Instance!.Banner("first", 2);
        Until(11.6f);
        FieldHud.Instance.Banner("last", 2);
        Until(13);
        Assert.Equal("last", FieldHud.Instance.bannerText!.Text);
        Until(13.8f);
        Assert.False(FieldHud.Instance.HasBanner);
    }

    [Fact]
    public void WhoComesIntoAStormIsNotToldThatItIsComing()
    {
        Go(Forest);
        Until(11.5f);
        Go(Desert);
        Until(12.5f);
        Assert.Equal("sand", Hazards.Wave);
        Assert.DoesNotContain("sandstorm", FieldHud.Instance!.bannerText!.Text);
    }

    [Fact]
    public void ABlessingKeepsTheHarmOffButNotTheWind()
    {
        Go(Desert);
        Field.Save!.Data.ShrineAwake.AddRange(["s1", "s2"]);
        Until(11);
        var (hp, x) = (Health.Hp, HeroPosition.X);
        Until(13);
        Assert.Equal(hp, Health.Hp);
        Assert.True(HeroPosition.X > x + 1);
    }

    [Fact]
    public void AFightOrTheCampEndsAWaveAtOnce()
    {
        Go(Desert);
        Until(12);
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
    public void AWarningEndsWhereNoWaveComes()
    {
        Go(Desert);
        Until(10.5f);
        HeroPosition = Field.HomeSpot;
        Game.RunSeconds(0.6f);
        var hud = FieldHud.Instance!;
        Assert.True(hud.banner!.Alpha == 0 || !hud.bannerText!.Text.Contains("sandstorm", StringComparison.Ordinal));
    }

    [Fact]
    public void GasFollowsItsMonsterAndPoisonsLongerThanItLasts()
    {
        Go(Forest);
        var elite = SpawnIdleMonster(6);
        Hazards.AddEliteCloud(elite, 120, 4);
        Game.RunSeconds(1);
        var hp = Health.Hp;
        Assert.Equal(Health.MaxHp, hp);
        elite.Object.WorldPosition = HeroPosition + new Vector2(1, 0);
        RunFrames(2);
        // Where it fell the cloud stays, though its body is used for another.
        elite.Object.IsActive = false;
        RunFrames();
        elite.Object.IsActive = true;
        elite.Object.WorldPosition = HeroPosition + new Vector2(8, 0);
        Game.RunSeconds(2.7f);
        Assert.InRange(hp - Health.Hp, 6 * Blow(2), 7 * Blow(2));
        Game.RunSeconds(3.4f);
        hp = Health.Hp;
        Game.RunSeconds(2);
        Assert.Equal(hp, Health.Hp);
    }

    private static int Blow(float n) => Math.Max(1, (int)MathF.Floor(Field.Region.Atk * n * 0.7f + 0.5f));

    private void Go(CellPos at)
    {
        PutHeroOnOpenGround(at.X, at.Y, 8);
        Field.FieldCamera!.Snap();
        RunFrames(2);
    }

    /// <summary>Seconds after the field began.</summary>
    private void Until(float seconds) => Game.RunSeconds(new Instant(StartTime + seconds) - Hazards.Time);
}
