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
        StartFight(diff: 1);
        // The twins share a health bar. The bat has 51000 hit points, and the dragon has 71400.
        Assert.Equal(51000 + 71400, Boss.Max);
        var firstTwin = Brain.TargetTwin;
        var secondTwin = firstTwin == Brain.Bat ? Brain.Dragon : Brain.Bat;
        // Do more damage than the first twin has hit points. The rest must not hurt the second one.
        Boss.TakeDamage((int)firstTwin.Hp + 500);
        RunFrames();
        Assert.Equal((true, 0), (firstTwin.Dead, firstTwin.Hp));
        Assert.Equal((false, secondTwin.Max), (secondTwin.Dead, secondTwin.Hp));
        Assert.Equal(secondTwin.Max, Boss.Hp);
        Assert.True(secondTwin.Enraged);
        // The second twin roars and fights on. By then, the first one has faded out.
        WaitUntil(static () => Boss.State == "roar");
        WaitUntil(static () => Boss.State == "twins");
        Assert.True(firstTwin.Gone);
        WaitUntil(static () => Boss.CanHit);
        Boss.TakeDamage(ManyHp);
        Assert.True(Boss.Won);
        Game.RunSeconds(1.5f);
        Assert.True(secondTwin.Gone);
    }

    [Fact]
    public void EachBiteHealsTheBat()
    {
        StartFight(diff: 1);
        WaitUntil(static () => Boss.CanHit && Brain.TargetTwin == Brain.Bat);
        // A bat with all of its hit points couldn't be healed.
        Boss.TakeDamage(20000);
        RunFrames();
        var (batHpBefore, heroHpBefore) = (Brain.Bat.Hp, Health.Hp);
        // The bat bites when it dives at the hero.
        WaitUntil(static () => Brain.Bat.State == "dive");
        WaitUntil(() => Health.Hp < heroHpBefore);
        // A bite does 90 % of the boss's attack as damage, and heals the bat by half of that.
        var damage = MathF.Round(0.9f * Boss.Atk);
        Assert.Equal(batHpBefore + damage / 2, Brain.Bat.Hp, 1f);
        Assert.Equal(Brain.Bat.Hp + Brain.Dragon.Hp, Boss.Hp, 1f);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(75)]
    [InlineData(144)]
    public void ADivingBatDealsItsFullDamageAtAnyFrameRate(int framesPerSecond)
    {
        StartFight(diff: 1, id: "hellbat");
        var hits = new List<float>();
        Health.Hurted += (amount, _) => hits.Add(amount);
        // The bat fights alone here. "diveGap" is the pause after a dive.
        const int DiveCount = 3;
        for (var dive = 0; dive < DiveCount; dive++)
        {
            HeroPosition = Boss.ArenaToWorld(BossBrain.ArenaCenter);
            WaitUntil(static () => Brain.Bat.State == "diveWarn");
            while (Brain.Bat.State != "diveGap") RunFrames(1, step: 1f / framesPerSecond);
        }
        var damageOfDive = MathF.Round(0.9f * Boss.Atk);
        Assert.Equal(Enumerable.Repeat(damageOfDive, DiveCount), hits);
    }

    [Fact]
    public void TheTwinsHealthBarsCoverNeitherEachOtherNorTheHero()
    {
        // The hero attacks the dragon. The bat may be right beside it, so their health bars could cover each other or the hero.
        StartFight(diff: 1);
        CheatFlags.God = true;
        var visibleBars = 0;
        for (var i = 0; i < 60; i++)
        {
            Game.RunSeconds(0.25f);
            // Put the hero below the dragon, a little to its left or right.
            Boss.PutHeroAt(Brain.Dragon.X + 150 * MathF.Sin(i), Brain.Dragon.Y - 150);
            RunFrames();
            var batBar = Brain.GetHealthBarArea(Brain.Bat, otherTwinBar: default);
            var dragonBar = Brain.GetHealthBarArea(Brain.Dragon, batBar);
            Assert.False(batBar.Overlaps(dragonBar));
            foreach (var bar in new[] { batBar, dragonBar })
            {
                // The area is empty while the bar of a twin is hidden.
                if (bar.IsEmpty) continue;
                var heroChest = new Vector2(Boss.HeroX, Boss.HeroY + 50);
                Assert.False(bar.Contains(heroChest));
                visibleBars++;
            }
        }
        // At least half of the bars were visible, so the test has seen enough of them.
        Assert.InRange(visibleBars, 60, 120);
    }

    [Theory]
    [InlineData(0, true, 1, 1.4f)]
    [InlineData(165, true, 0, 0.4f)]
    [InlineData(240, false, 1000, 1e9f)]
    public void OnlyTheShadowProtectsTheHeroFromTheEclipse(float distanceFromShadow, bool isInShadow, float minDamageFactor, float maxDamageFactor)
    {
        // The hero is safe in the bat's shadow. But the bat dives into the shadow at the end, so he must not stand in its middle.
        StartFight(diff: 2);
        WaitForEclipse();
        while (!Brain.HasEclipseBurst)
        {
            // The bat drops blood into its shadow, which hurts the hero. Restore his hit points in each frame, so that only the last attack counts.
            GiveHeroManyHp(ManyHp);
            Health.ClearInvincible();
            var shadow = Brain.Shadow!.Value;
            // Stand on the side of the shadow that is towards the middle of the arena.
            var side = shadow.X < BossBrain.ArenaCenter.X ? 1 : -1;
            HeroPosition = Boss.ArenaToWorld(new(shadow.X + distanceFromShadow * side, shadow.Y));
            RunFrames();
        }
        Assert.InRange((ManyHp - Health.Hp) / Boss.Atk, minDamageFactor - 0.01f, maxDamageFactor + 0.01f);
        // Outside of the shadow, the eclipse makes him faint at once. The bat only hurts him.
        Assert.Equal(!isInShadow, Health.IsDown);
    }

    [Fact]
    public void TheTwinsRecoverWhenTheHeroLeaves()
    {
        StartFight(diff: 2);
        WaitForEclipse();
        Game.RunSeconds(5);
        Assert.True(GameSfx.PlayingLoopCount > 0);
        // The eclipse ends, and both twins are on the ground with full health.
        Boss.Retreat();
        RunFrames();
        Assert.Null(Brain.Shadow);
        Assert.Equal(0, GameSfx.PlayingLoopCount);
        Assert.Equal(Boss.Max, Brain.Bat.Hp + Brain.Dragon.Hp);
        Assert.True(Brain.Bat.Grounded && Brain.Dragon.Grounded);
        // The twins fall asleep, and wake up when the hero returns.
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
        StartFight(diff: 1, id);
        var twin = Brain.TargetTwin;
        Assert.Equal((hp, hp), (Boss.Max, twin.Max));
        Assert.Single(Boss.Object.Children, static c => c is { Name: "Twin", IsActive: true });
        WaitUntil(static () => Boss.CanHit);
        Boss.TakeDamage(ManyHp);
        Assert.True(Boss.Won);
        Game.RunSeconds(1.4f);
        // Now the twin is high in the air, and a second later it is gone.
        Assert.True(twin is { Z: > 100, Gone: false });
        Game.RunSeconds(1);
        Assert.True(twin.Gone);
    }

    [Theory]
    [InlineData(-100, -30)]
    [InlineData(70, -220)]
    [InlineData(30, 190)]
    public void TheTextAboutTheEscapeOfABeatenTwinCoversNeitherTheVictoryBannerNorTheHero(float pxRightOfTwin, float pxAboveTwin)
    {
        StartFight(diff: 1, id: "helldragon");
        WaitUntil(static () => Boss.CanHit);
        HeroPosition = Boss.ArenaToWorld(new(Brain.Dragon.X + pxRightOfTwin, Brain.Dragon.Y + pxAboveTwin));
        Game.RunSeconds(0.5f);
        Boss.TakeDamage(ManyHp);
        var banner = SceneTree.SceneRoot.GetInSelfOrChildren<BossHud>()!.banner;
        for (var i = 0; i < 10; i++)
        {
            Game.RunSeconds(0.1f);
            var text = FindEscapeText();
            var textBounds = text.LocalBounds.Move(text.Object.WorldPosition);
            Assert.Equal(1, banner.Alpha);
            var isBelowBanner = textBounds.Top < OverlayLayout.GetWorldArea(banner.Area).Bottom;
            Assert.True(isBelowBanner);
            // 0 means that the text doesn't cover the hero.
            Assert.Equal(0, HeroBounds.GetVerticalShiftOffHero(textBounds));
        }

        static TextView FindEscapeText() => FieldText.Instance!.Object.Children.Where(static c => c.IsActive)
            .Select(static c => c.Get<TextView>()!).Single(static t => t.Text == Loc.Get("bossfx_twins_flee"));
    }

    /// <param name="diff">1 is normal, 2 is hard.</param>
    /// <param name="id">"twins", or "hellbat" or "helldragon" for a fight with only one of them.</param>
    private void StartFight(int diff, string id = "twins")
    {
        OpenField();
        // The bosses of hell only wake when the hero walks up to them.
        if (FieldLairs.Hell.FirstOrDefault(l => l.Battle == id) is { } lair) Field.Teleport(new Vector2(lair.X + 0.5f, lair.Y - 6.5f));
        else Assert.True(BossFight.Instance!.TestFight(id, diff));
        // In all these fights, the boss is in the state "twins" while a twin attacks.
        WaitUntil(static () => BossFight.Instance!.Core is { State: "twins" });
        GiveHeroManyHp(ManyHp);
    }

    private void WaitForEclipse()
    {
        WaitUntil(static () => Brain.Shadow != null, seconds: 60);
        GiveHeroManyHp(ManyHp);
    }

    private void WaitUntil(Func<bool> condition, float seconds = 20) => Assert.True(Game.RunUntil(condition, seconds));
}
