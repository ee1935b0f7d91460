using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Fights;

public sealed class SlimeKingTests : FieldTest
{
    private BossCore boss = null!;

    private int MinionCount => Field.Spawner!.CountOwned(boss.Brain);

    private static bool IsWarningColor(Color c) => c is { R: > 0.8f, G: < 0.4f };

    private void CreateBoss(int diff, string id = "slime")
    {
        LoadTablesAndAtlases();
        // The minions of the boss need the spawner. But there must be no other monsters.
        OpenField(monsters: true);
        Field.Spawner!.maxPerChunk = 0;
        PutHeroOnOpenGround(1050, 1050, radius: 14);
        GiveHeroManyHp();
        // Create the arena around the hero, so that he is in its middle. Positions in the arena are in pixels.
        var arenaOrigin = HeroPosition * GameUnits.HtmlCellPx - BossBrain.ArenaCenter;
        boss = BossCore.Create(id, diff, arenaOrigin, new BossArt(), material: null, Field.UnitRoot, isAsleep: false)!;
    }

    private void WaitForState(string state) => Assert.True(Game.RunUntil(() => boss.State == state, maxSeconds: 60), $"never {state}, but {boss.State}");

    private void Enrage() => boss.TakeDamage((int)(boss.Max * 0.65f));

    [Fact]
    public void OnHardRageRoundsAlternateAndBeginAgainAfterTheKingsRetreat()
    {
        CreateBoss(diff: 2);
        CheatFlags.God = true;
        Enrage();
        // Three small jumps, which begin with "hopWarn", alternate with a large one, which begins with "bigWarn".
        WaitForState("hopWarn");
        WaitForState("bigWarn");
        // Minions appear after the large jump, but never more than four.
        var largestCount = 0;
        Assert.True(Game.RunUntil(() =>
        {
            largestCount = Math.Max(largestCount, MinionCount);
            return largestCount > 4 || boss.State == "hopWarn";
        }, maxSeconds: 40));
        Assert.InRange(largestCount, 1, 4);
        boss.Retreat();
        Assert.Equal(0, MinionCount);
        WaitForState("sleep");
        boss.Resume();
        WaitForState("enter");
        Enrage();
        WaitForState("hopWarn");
    }

    /// <param name="distance">Horizontal distance from the middle of the thorns to the hero, in pixels of the arena.</param>
    [Theory]
    [InlineData(320, true)]
    [InlineData(345, false)]
    public void ThornsReachAsFarAsTheirWarningAndHitTwiceASecond(float distance, bool isHurt)
    {
        // Thorns grow where the king lands after a small jump: at the point where the hero stood.
        CreateBoss(diff: 1);
        var hits = 0;
        Enrage();
        WaitForState("hopWarn");
        var center = new Vector2(boss.HeroX, boss.HeroY);
        // Count only the hits of the thorns. A seed that the king spat before may still hit the hero.
        Health.Hurted += (_, from) =>
        {
            if (Vector2.Distance(from, boss.ArenaToWorld(center)) < 0.1f) hits++;
        };
        Assert.True(Game.RunUntil(() =>
        {
            HoldHeroInPlace();
            return boss.State == "hopLand";
        }, maxSeconds: 3));
        // The thorns hit as soon as they grow, and then every half a second. So they hit once in these 17 frames (0.28 seconds).
        for (var frame = 0; frame < 17; frame++)
        {
            HoldHeroInPlace();
            RunFrames();
        }
        Assert.Equal(isHurt ? 1 : 0, hits);
        Assert.Equal(isHurt, boss.Paint.Floor.Covers(new(boss.HeroX, boss.HeroY), IsWarningColor));

        void HoldHeroInPlace()
        {
            Health.ClearInvincible();
            HeroPosition = boss.ArenaToWorld(new(center.X + distance, center.Y));
        }
    }

    [Fact]
    public void AWarningThatTheKingsBodyCoversIsAlsoPaintedOnTheBody()
    {
        CreateBoss(diff: 1);
        // The king spits a seed at a hero who is behind him. The warning stays at this point, where the seed will land.
        WaitForState("spit");
        const float Distance = 180;
        var behindKing = new Vector2(boss.X, boss.Y + Distance);
        HeroPosition = boss.ArenaToWorld(behindKing);
        WaitForState("spitRest");
        RunFrames();
        // The king's body is transparent while the hero is behind it, so the player sees the warning on the ground.
        Assert.False(IsWarningOnBody());
        // When the hero is in front, the body covers the ground behind it.
        HeroPosition = boss.ArenaToWorld(new(boss.X, boss.Y - Distance));
        RunFrames(2);
        Assert.True(IsWarningOnBody());

        bool IsWarningOnBody() => boss.Paint.IsPaintedAmongFigures(behindKing, IsWarningColor);
    }

    [Fact]
    public void TheKingTurnsRedInHisRageAndMeltsWhenHeDies()
    {
        CreateBoss(diff: 1);
        var body = boss.View.Object.Find("Body/Flip/King")!;
        var redSprite = body.Find("KingRage")!.Get<SpriteView>()!;
        Assert.False(redSprite.IsEnabled);
        Enrage();
        WaitForState("roar");
        Game.RunSeconds(0.6f);
        Assert.True(redSprite.IsEnabled);
        Assert.Equal(1, redSprite.Color.A);
        boss.Damage(1_000_000, isComboEnd: true, isCritical: false, isMinor: true);
        Game.RunSeconds(0.5f);
        // The dying king melts, so his body is now wide and flat. The scale of its width is negative if he looks to the other side.
        AssertNear(new Vector2(1.6f, 0.22f), new Vector2(MathF.Abs(body.Scale.X), body.Scale.Y), 0.1f);
    }

    [Theory]
    [InlineData("mine")]
    [InlineData("moss")]
    [InlineData("queen")]
    [InlineData("crystal")]
    [InlineData("penguin")]
    [InlineData("sanctuary")]
    public void EveryBossLooksAtTheHero(string id)
    {
        CreateBoss(diff: 1, id);
        foreach (var heroOffset in (float[])[-200, 200])
        {
            // The offset is negative when the hero is to the left of the boss.
            boss.FaceBoss(heroOffset);
            // Draw the body again, without any effect.
            boss.View.Place(boss.X, boss.Y, jitter: 0, z: 0, stretchX: 1, stretchY: 1, white: 0, red: 0, shadowShape: default, shadowSize: 1, alpha: 1);
            var rig = boss.Object.GetInSelfOrChildren<RigView>()!;
            // A negative scale mirrors the figure. Rig.Facing is the direction in which it was painted.
            Assert.Equal(MathF.Sign(heroOffset), MathF.Sign(rig.Object.Scale.X) * rig.Player.Rig.Facing);
        }
    }
}
