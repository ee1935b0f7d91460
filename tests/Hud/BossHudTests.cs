using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Hud;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hud;

public sealed class BossHudTests : FieldTest
{
    private static BossHud Hud => SceneTree.Scene.GetInSelfOrChildren<BossHud>()!;

    private BossCore MeetSlime(int difficulty)
    {
        OpenField();
        BossFight.Instance!.Challenge("slime", difficulty);
        Game.RunSeconds(4);
        return BossFight.Instance.Core!;
    }

    [Theory]
    [InlineData(1, "#bossname_slime")]
    [InlineData(2, "#bossname_slime · #bossname_diff_hard")]
    public void TheBarShowsNameAndHitPointsUntilTheVictory(int difficulty, string name)
    {
        var boss = MeetSlime(difficulty);
        Assert.Equal((name, 1), (Hud.nameText.Text, Hud.group.Alpha));
        boss.Damage((int)boss.Max - 1, false, false, isMinor: true);
        RunFrames();
        // The bar is at least 22 pixels wide, so that its round ends fit.
        Assert.Equal(($"1 / {boss.Max:0}", 22, true), (Hud.hpText.Text, Hud.fill.Width, Hud.lag.Object.IsActive));
        boss.Damage(1, false, false, isMinor: true);
        RunFrames(2);
        Assert.Equal((false, 1), (Hud.fill.Object.IsActive, Hud.banner.Alpha));
        Game.RunSeconds(4);
        Assert.Equal((0, 0), (Hud.group.Alpha, Hud.banner.Alpha));
    }

    [Theory]
    // A hero behind the boss is high up in the view, where the text usually appears.
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(8)]
    public void TheTextAboutTheBossesRageNeverCoversTheHero(float cellsBehindBoss)
    {
        var boss = MeetSlime(1);
        boss.Damage((int)(0.8f * boss.Max), false, false, isMinor: true);
        var framesWithText = 0;
        for (var frame = 0; frame < 240; frame++)
        {
            HeroPosition = boss.HitPos + new Vector2(0, cellsBehindBoss);
            RunFrames();
            if (Hud.banner.Alpha < 1) continue;
            var heroOnScreen = Field.FieldCamera!.Camera.WorldToScreen(HeroPosition + new Vector2(0, 0.8f));
            Assert.True(Hud.banner.Area.TryGetLocalPoint(heroOnScreen, out var heroInBanner));
            Assert.False(Hud.banner.Area.LocalRect.Contains(heroInBanner), $"covers the hero after {frame} frames");
            framesWithText++;
        }
        Assert.True(framesWithText > 30);
    }

    [Fact]
    public void ALostFightShowsNoVictoryText()
    {
        var boss = MeetSlime(1);
        boss.HeroDown();
        RunFrames(2);
        Assert.Equal(0, Hud.banner.Alpha);
    }
}
