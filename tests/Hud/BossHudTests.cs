using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Hud;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hud;

public sealed class BossHudTests : FieldTest
{
    private static BossHud Hud => SceneTree.SceneRoot.GetInSelfOrChildren<BossHud>()!;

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
        Assert.Equal(name, Hud.nameText.Text);
        Assert.Equal(1, Hud.group.Alpha);

        DamageBoss(boss, (int)boss.Max - 1);
        RunFrames();
        Assert.Equal($"1 / {boss.Max:0}", Hud.hpText.Text);
        // The boss's health bar is at least 22 pixels wide, so that its round ends fit. Behind it, "lag" still shows the hit points just lost.
        Assert.Equal(22, Hud.fill.Width);
        Assert.True(Hud.lag.Object.IsActive);

        DamageBoss(boss, 1);
        RunFrames(2);
        Assert.False(Hud.fill.Object.IsActive);
        // The banner announces the victory. After some seconds, everything disappears.
        Assert.Equal(1, Hud.banner.Alpha);
        Game.RunSeconds(4);
        Assert.Equal(0, Hud.group.Alpha);
        Assert.Equal(0, Hud.banner.Alpha);
    }

    [Theory]
    // A hero behind the boss is high up in the view, where the text usually appears.
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(8)]
    public void TheTextAboutTheBossesRageNeverCoversTheHero(float cellsBehindBoss)
    {
        var boss = MeetSlime(difficulty: 1);
        // This damage enrages the boss.
        DamageBoss(boss, (int)(0.8f * boss.Max));
        var framesWithText = 0;
        for (var frame = 0; frame < 240; frame++)
        {
            HeroPosition = boss.HitPos + new Vector2(0, cellsBehindBoss);
            RunFrames();
            if (Hud.banner.Alpha < 1) continue;
            // The middle of the hero's body is 0.8 world units above his feet.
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
        var boss = MeetSlime(difficulty: 1);
        boss.HeroDown();
        RunFrames(2);
        Assert.Equal(0, Hud.banner.Alpha);
    }

    private static void DamageBoss(BossCore boss, int amount) => boss.Damage(amount, isComboEnd: false, isCritical: false, isMinor: true);
}
