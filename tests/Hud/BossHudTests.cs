using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Hud;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hud;

public sealed class BossHudTests : FieldTest
{
    private static BossHud Hud => SceneTree.Scene.GetInSelfOrChildren<BossHud>()!;

    private BossCore Meet(int diff)
    {
        OpenField();
        BossFight.Instance!.Challenge("slime", diff);
        Game.RunSeconds(4);
        return BossFight.Instance.Core!;
    }

    [Theory]
    [InlineData(1, "#bossname_slime")]
    [InlineData(2, "#bossname_slime · #bossname_diff_hard")]
    public void TheBarTellsWhoItIsAndHowItFares(int diff, string name)
    {
        var boss = Meet(diff);
        Assert.Equal((name, 1), (Hud.nameText.Text, Hud.group.Alpha));
        boss.Damage((int)boss.Max - 1, false, false, isMinor: true);
        RunFrames();
        Assert.Equal(($"1 / {boss.Max:0}", 22, true), (Hud.hpText.Text, Hud.fill.Width, Hud.lag.Object.IsActive));
        boss.Damage(1, false, false, isMinor: true);
        RunFrames(2);
        Assert.Equal((false, 1), (Hud.fill.Object.IsActive, Hud.banner.Alpha));
        Game.RunSeconds(4);
        Assert.Equal((0, 0), (Hud.group.Alpha, Hud.banner.Alpha));
    }

    /// <summary>Who stands behind a boss is high in the picture.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(8)]
    public void TheWordsOfRageGiveWayToTheHero(float behind)
    {
        var boss = Meet(1);
        boss.Damage((int)(0.8f * boss.Max), false, false, isMinor: true);
        var shown = 0;
        for (var i = 0; i < 240; i++)
        {
            HeroPosition = boss.HitPos + new Vector2(0, behind);
            RunFrames();
            if (Hud.banner.Alpha < 1) continue;
            Assert.True(Hud.banner.Area.TryGetLocalPoint(Field.FieldCamera!.Camera.WorldToScreen(HeroPosition + new Vector2(0, 0.8f)), out var at));
            Assert.False(Hud.banner.Area.LocalRect.Contains(at), $"hides him after {i} frames");
            shown++;
        }
        Assert.True(shown > 30);
    }

    [Fact]
    public void ALostFightHasNoBanner()
    {
        var boss = Meet(1);
        boss.HeroDown();
        RunFrames(2);
        Assert.Equal(0, Hud.banner.Alpha);
    }
}
