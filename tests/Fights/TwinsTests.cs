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
    private const int Strong = 10_000_000;

    private static BossCore Boss => BossFight.Instance!.Core!;

    private static TwinsBrain Brain => (TwinsBrain)Boss.Brain;

    [Fact]
    public void TheFirstDeathEnragesTheOtherAndTakesNothingFromIt()
    {
        Fight(1);
        Assert.Equal(51000 + 71400, Boss.Max);
        var one = Brain.Focus;
        var other = one == Brain.Bat ? Brain.Dragon : Brain.Bat;
        Boss.Damage((int)one.Hp + 500, false, false, isMinor: true);
        RunFrames();
        Assert.Equal((true, 0, false, other.Max), (one.Dead, one.Hp, other.Dead, other.Hp));
        Assert.Equal((other.Max, true), (Boss.Hp, other.Enraged));
        Until(static () => Boss.State == "roar");
        Until(static () => Boss.State == "twins");
        Assert.True(one.Gone);
        Until(static () => Boss.CanHit);
        Boss.Damage(Strong, false, false, isMinor: true);
        Assert.True(Boss.Won);
        Game.RunSeconds(1.5f);
        Assert.True(other.Gone);
    }

    [Fact]
    public void EachBiteHealsTheBat()
    {
        Fight(1);
        Until(static () => Boss.CanHit && Brain.Focus == Brain.Bat);
        Boss.Damage(20000, false, false, isMinor: true);
        RunFrames();
        var (hurt, before) = (Brain.Bat.Hp, Health.Hp);
        Until(static () => Brain.Bat.St == "dive");
        Until(() => Health.Hp < before);
        Assert.Equal(hurt + MathF.Round(0.9f * Boss.Atk) / 2, Brain.Bat.Hp, 1f);
        Assert.Equal(Brain.Bat.Hp + Brain.Dragon.Hp, Boss.Hp, 1f);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(75)]
    [InlineData(144)]
    public void WhoStaysBelowTheBatFeelsItsWholeWeightHoweverLongAFrameIs(int framesPerSecond)
    {
        Fight(1, "hellbat");
        var hits = new List<float>();
        Health.Hurted += (amount, _) => hits.Add(amount);
        for (var dives = 0; dives < 3; dives++)
        {
            HeroPosition = Boss.Paint.U(BossBrain.Center.X, BossBrain.Center.Y);
            Until(static () => Brain.Bat.St == "diveWarn");
            while (Brain.Bat.St != "diveGap") RunFrames(1, 1f / framesPerSecond);
        }
        Assert.Equal(Enumerable.Repeat(MathF.Round(0.9f * Boss.Atk), 3), hits);
    }

    /// <summary>For who strikes the dragon, the bat at his side.</summary>
    [Fact]
    public void TheirBarsCoverNeitherEachOtherNorTheHero()
    {
        Fight(1);
        CheatFlags.God = true;
        var seen = 0;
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
                seen++;
            }
        }
        Assert.InRange(seen, 60, 120);
    }

    [Theory]
    [InlineData(0, 1, 1.4f)]
    [InlineData(165, 0, 0.4f)]
    [InlineData(240, 1000, 1e9f)]
    public void OnlyTheShadowSavesFromTheEclipse(float fromMiddle, float least, float most)
    {
        Fight(2);
        Eclipse();
        while (!Brain.HasSunBurst)
        {
            // Blood costs something as well, but never so much.
            GiveHeroManyHp(Strong);
            Health.ClearInvincible();
            var shadow = Brain.Shadow!.Value;
            HeroPosition = Boss.Paint.U(shadow.X + fromMiddle * (shadow.X < 608 ? 1 : -1), shadow.Y);
            RunFrames();
        }
        Assert.InRange((Strong - Health.Hp) / Boss.Atk, least - 0.01f, most + 0.01f);
        Assert.Equal(least > 1, Health.IsDown);
    }

    [Fact]
    public void WhoLeavesFindsBothAsTheyWere()
    {
        Fight(2);
        Eclipse();
        Game.RunSeconds(5);
        Assert.True(GameSfx.PlayingLoopCount > 0);
        Boss.Retreat();
        RunFrames();
        Assert.Null(Brain.Shadow);
        Assert.Equal((0, Boss.Max), (GameSfx.PlayingLoopCount, Brain.Bat.Hp + Brain.Dragon.Hp));
        Assert.True(Brain.Bat.Grounded && Brain.Dragon.Grounded);
        Until(static () => Boss.Asleep && Brain.Bat.IsPlaying("Sleep"));
        Boss.Resume();
        RunFrames();
        Assert.True(Brain.Bat.IsPlaying("Idle") && Brain.Dragon.IsPlaying("Idle"));
    }

    [Theory]
    [InlineData("hellbat", 40800)]
    [InlineData("helldragon", 57120)]
    public void WhoIsAloneFliesAway(string id, int hp)
    {
        Fight(1, id);
        var alone = Brain.Focus;
        Assert.Equal((hp, hp), (Boss.Max, alone.Max));
        Assert.Single(Boss.Object.Children, static c => c is { Name: "Twin", IsActive: true });
        Until(static () => Boss.CanHit);
        Boss.Damage(Strong, false, false, isMinor: true);
        Assert.True(Boss.Won);
        Game.RunSeconds(1.4f);
        Assert.True(alone is { Z: > 100, Gone: false });
        Game.RunSeconds(1);
        Assert.True(alone.Gone);
    }

    [Theory]
    [InlineData(-100, -30)]
    [InlineData(70, -220)]
    [InlineData(30, 190)]
    public void WhatIsSaidOfItsFlightStaysClearOfTheVictoryAndOfTheHero(float x, float y)
    {
        Fight(1, "helldragon");
        Until(static () => Boss.CanHit);
        HeroPosition = Boss.Paint.U(Brain.Dragon.X + x, Brain.Dragon.Y + y);
        Game.RunSeconds(0.5f);
        Boss.Damage(Strong, false, false, isMinor: true);
        var (hud, camera) = (FieldHud.Instance!, Field.FieldCamera!);
        var banner = SceneTree.Scene.GetInSelfOrChildren<BossHud>()!.banner;
        for (var i = 0; i < 10; i++)
        {
            Game.RunSeconds(0.1f);
            var text = FieldText.Instance!.Object.Children.Where(static c => c.IsActive).Select(static c => c.Get<TextView>()!)
                .Single(static t => t.Text == Loc.Get("bossfx_twins_flee"));
            var box = text.LocalBounds.Move(text.Object.WorldPosition);
            var under = camera.Camera.View.Top - (hud.Area.LocalRect.Top - banner.Area.GetRectIn(hud.Area).Bottom) * camera.UnitsPerRefPx;
            Assert.Equal((1, true, 0), (banner.Alpha, box.Top < under, HeroRoom.Clear(box)));
        }
    }

    private void Fight(int diff, string id = "twins")
    {
        OpenField();
        if (FieldLairs.Hell.FirstOrDefault(l => l.Battle == id) is { } den) Field.Teleport(new Vector2(den.X + 0.5f, den.Y - 6.5f));
        else Assert.True(BossFight.Instance!.TestFight(id, diff));
        Until(static () => BossFight.Instance!.Core is { State: "twins" });
        GiveHeroManyHp(Strong);
    }

    private void Eclipse()
    {
        Until(static () => Brain.Shadow != null, 60);
        GiveHeroManyHp(Strong);
    }

    private void Until(Func<bool> so, float seconds = 20) => Assert.True(Game.RunUntil(so, seconds));
}
