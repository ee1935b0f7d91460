using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Twins;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Fights;

public sealed class TwinsTests : FieldTest
{
    private const int ManyHp = 10_000_000;

    private static BossCore Boss => BossFight.Instance!.Core!;

    private static TwinsBrain Brain => (TwinsBrain)Boss.Brain;

    [Fact]
    public void TheDeathOfOneTwinEnragesTheOtherButDoesNotHurtIt()
    {
        StartFight(1);
        Assert.Equal(51000 + 71400, Boss.Max);
        var firstTwin = Brain.TargetTwin;
        var secondTwin = firstTwin == Brain.Bat ? Brain.Dragon : Brain.Bat;
        Boss.Damage((int)firstTwin.Hp + 500, false, false, isMinor: true);
        RunFrames();
        Assert.Equal((true, 0, false, secondTwin.Max), (firstTwin.Dead, firstTwin.Hp, secondTwin.Dead, secondTwin.Hp));
        Assert.Equal((secondTwin.Max, true), (Boss.Hp, secondTwin.Enraged));
        WaitUntil(static () => Boss.State == "roar");
        WaitUntil(static () => Boss.State == "twins");
        Assert.True(firstTwin.Gone);
        WaitUntil(static () => Boss.CanHit);
        Boss.Damage(ManyHp, false, false, isMinor: true);
        Assert.True(Boss.Won);
        Game.RunSeconds(1.5f);
        Assert.True(secondTwin.Gone);
    }

    [Fact]
    public void EachBiteHealsTheBat()
    {
        StartFight(1);
        WaitUntil(static () => Boss.CanHit && Brain.TargetTwin == Brain.Bat);
        Boss.Damage(20000, false, false, isMinor: true);
        RunFrames();
        var (hpBeforeBite, before) = (Brain.Bat.Hp, Health.Hp);
        WaitUntil(static () => Brain.Bat.St == "dive");
        WaitUntil(() => Health.Hp < before);
        Assert.Equal(hpBeforeBite + MathF.Round(0.9f * Boss.Atk) / 2, Brain.Bat.Hp, 1f);
        Assert.Equal(Brain.Bat.Hp + Brain.Dragon.Hp, Boss.Hp, 1f);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(75)]
    [InlineData(144)]
    public void ADivingBatDealsItsFullDamageAtAnyFrameRate(int framesPerSecond)
    {
        StartFight(1, "hellbat");
        var hits = new List<float>();
        Health.Hurted += (amount, _) => hits.Add(amount);
        for (var dives = 0; dives < 3; dives++)
        {
            HeroPosition = Boss.Paint.U(BossBrain.ArenaCenter.X, BossBrain.ArenaCenter.Y);
            WaitUntil(static () => Brain.Bat.St == "diveWarn");
            while (Brain.Bat.St != "diveGap") RunFrames(1, 1f / framesPerSecond);
        }
        Assert.Equal(Enumerable.Repeat(MathF.Round(0.9f * Boss.Atk), 3), hits);
    }

    /// <summary>The hero attacks the dragon, and the bat may be right beside it.</summary>
    [Fact]
    public void TheirHealthBarsCoverNeitherEachOtherNorTheHero()
    {
        StartFight(1);
        CheatFlags.God = true;
        var visibleBars = 0;
        for (var i = 0; i < 60; i++)
        {
            Game.RunSeconds(0.25f);
            Boss.SetHero(Brain.Dragon.X + 150 * MathF.Sin(i), Brain.Dragon.Y - 150);
            RunFrames();
            var bat = Brain.GetBarArea(Brain.Bat, default);
            var dragon = Brain.GetBarArea(Brain.Dragon, bat);
            Assert.False(bat.Overlaps(dragon));
            foreach (var bar in new[] { bat, dragon })
            {
                if (bar.IsEmpty) continue;
                Assert.False(bar.Contains(new(Boss.HeroX, Boss.HeroY + 50)));
                visibleBars++;
            }
        }
        Assert.InRange(visibleBars, 60, 120);
    }

    [Theory]
    [InlineData(0, 1, 1.4f)]
    [InlineData(165, 0, 0.4f)]
    [InlineData(240, 1000, 1e9f)]
    public void OnlyTheShadowProtectsTheHeroFromTheEclipse(float distanceFromShadow, float minDamage, float maxDamage)
    {
        StartFight(2);
        WaitForEclipse();
        while (!Brain.HasSunBurst)
        {
            // Blood costs the hero hit points as well, but far fewer than the eclipse. Restore them in each frame.
            GiveHeroManyHp(ManyHp);
            Health.ClearInvincible();
            var shadow = Brain.Shadow!.Value;
            HeroPosition = Boss.Paint.U(shadow.X + distanceFromShadow * (shadow.X < 608 ? 1 : -1), shadow.Y);
            RunFrames();
        }
        Assert.InRange((ManyHp - Health.Hp) / Boss.Atk, minDamage - 0.01f, maxDamage + 0.01f);
        Assert.Equal(minDamage > 1, Health.IsDown);
    }

    [Fact]
    public void TheTwinsRecoverWhenTheHeroLeaves()
    {
        StartFight(2);
        WaitForEclipse();
        Game.RunSeconds(5);
        Assert.True(GameSfx.PlayingLoopCount > 0);
        Boss.Retreat();
        RunFrames();
        Assert.Null(Brain.Shadow);
        Assert.Equal((0, Boss.Max), (GameSfx.PlayingLoopCount, Brain.Bat.Hp + Brain.Dragon.Hp));
        Assert.True(Brain.Bat.Grounded && Brain.Dragon.Grounded);
        WaitUntil(static () => Boss.Asleep && Brain.Bat.IsPlaying("Sleep"));
        Boss.Resume();
        RunFrames();
        Assert.True(Brain.Bat.IsPlaying("Idle") && Brain.Dragon.IsPlaying("Idle"));
    }

    [Theory]
    [InlineData("hellbat", 40800)]
    [InlineData("helldragon", 57120)]
    public void ATwinThatFightsAloneFliesAwayWhenItIsBeaten(string id, int hp)
    {
        StartFight(1, id);
        var twin = Brain.TargetTwin;
        Assert.Equal((hp, hp), (Boss.Max, twin.Max));
        Assert.Single(Boss.Object.Children, static c => c is { Name: "Twin", IsActive: true });
        WaitUntil(static () => Boss.CanHit);
        Boss.Damage(ManyHp, false, false, isMinor: true);
        Assert.True(Boss.Won);
        Game.RunSeconds(1.4f);
        Assert.True(twin is { Z: > 100, Gone: false });
        Game.RunSeconds(1);
        Assert.True(twin.Gone);
    }

    [Theory]
    [InlineData(-100, -30)]
    [InlineData(70, -220)]
    [InlineData(30, 190)]
    public void TheTextAboutItsEscapeCoversNeitherTheVictoryBannerNorTheHero(float x, float y)
    {
        StartFight(1, "helldragon");
        WaitUntil(static () => Boss.CanHit);
        HeroPosition = Boss.Paint.U(Brain.Dragon.X + x, Brain.Dragon.Y + y);
        Game.RunSeconds(0.5f);
        Boss.Damage(ManyHp, false, false, isMinor: true);
        var (hud, camera) = (FieldHud.Instance!, Field.FieldCamera!);
        var banner = SceneTree.Scene.GetInSelfOrChildren<BossHud>()!.banner;
        for (var i = 0; i < 10; i++)
        {
            Game.RunSeconds(0.1f);
            var text = FieldText.Instance!.Object.Children.Where(static c => c.IsActive).Select(static c => c.Get<TextView>()!)
                .Single(static t => t.Text == Loc.Get("bossfx_twins_flee"));
            var textBounds = text.LocalBounds.Move(text.Object.WorldPosition);
            var bannerBottom = camera.Camera.View.Top - (hud.Area.LocalRect.Top - banner.Area.GetRectIn(hud.Area).Bottom) * camera.UnitsPerRefPx;
            Assert.Equal((1, true, 0), (banner.Alpha, textBounds.Top < bannerBottom, HeroVisibleArea.GetVerticalShiftOffHero(textBounds)));
        }
    }

    private void StartFight(int diff, string id = "twins")
    {
        OpenField();
        if (FieldLairs.Hell.FirstOrDefault(l => l.Battle == id) is { } lair) Field.Teleport(new Vector2(lair.X + 0.5f, lair.Y - 6.5f));
        else Assert.True(BossFight.Instance!.TestFight(id, diff));
        WaitUntil(static () => BossFight.Instance!.Core is { State: "twins" });
        GiveHeroManyHp(ManyHp);
    }

    private void WaitForEclipse()
    {
        WaitUntil(static () => Brain.Shadow != null, 60);
        GiveHeroManyHp(ManyHp);
    }

    private void WaitUntil(Func<bool> condition, float seconds = 20) => Assert.True(Game.RunUntil(condition, seconds));
}
