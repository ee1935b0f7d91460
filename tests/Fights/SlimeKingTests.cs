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

    private void CreateBoss(int diff, string id = "slime")
    {
        LoadTablesAndAtlases();
        OpenField(monsters: true);
        Field.Spawner!.maxPerChunk = 0;
        PutHeroOnOpenGround(1050, 1050, 14);
        GiveHeroManyHp();
        boss = BossCore.Create(id, diff, HeroPosition * GameUnits.HtmlCellPx - BossBrain.ArenaCenter, new BossArt(), null, Field.UnitRoot, isAsleep: false)!;
    }

    /// <summary>Runs the game until the boss is in this state.</summary>
    private void WaitForState(string state) => Assert.True(Game.RunUntil(() => boss.State == state, 60), $"never {state}, but {boss.State}");

    private void Enrage() => boss.Damage((int)(boss.Max * 0.65f), false, false, isMinor: true);

    [Fact]
    public void OnHardHisRagePatternsAlternateAndBeginAgainAfterARetreat()
    {
        CreateBoss(diff: 2);
        CheatFlags.God = true;
        Enrage();
        WaitForState("hopWarn");
        WaitForState("bigWarn");
        var largestCount = 0;
        Assert.True(Game.RunUntil(() => (largestCount = Math.Max(largestCount, MinionCount)) > 4 || boss.State == "hopWarn", 40));
        Assert.InRange(largestCount, 1, 4);
        boss.Retreat();
        Assert.Equal(0, MinionCount);
        WaitForState("sleep");
        boss.Resume();
        WaitForState("enter");
        Enrage();
        WaitForState("hopWarn");
    }

    [Theory]
    [InlineData(320, true)]
    [InlineData(345, false)]
    public void HisThornsHurtTwiceASecondAsFarAsTheirWarning(float distance, bool isHurt)
    {
        CreateBoss(diff: 1);
        var hits = 0;
        Enrage();
        WaitForState("hopWarn");
        // The boss lands where the hero stood.
        var center = new Vector2(boss.HeroX, boss.HeroY);
        // Count only the hits of the thorns, because a seed may still be in the air.
        Health.Hurted += (_, from) => hits += Vector2.Distance(from, boss.Paint.U(center.X, center.Y)) < 0.1f ? 1 : 0;
        Assert.True(Game.RunUntil(() =>
        {
            Health.ClearInvincible();
            HeroPosition = boss.Paint.U(center.X + distance, center.Y);
            return boss.State == "hopLand";
        }, 3));
        for (var i = 0; i < 17; i++)
        {
            Health.ClearInvincible();
            HeroPosition = boss.Paint.U(center.X + distance, center.Y);
            RunFrames();
        }
        Assert.Equal(isHurt ? 1 : 0, hits);
        Assert.Equal(isHurt, boss.Paint.Floor.Covers(new(boss.HeroX, boss.HeroY), static c => c is { R: > 0.8f, G: < 0.4f }));
    }

    [Fact]
    public void TheWarningOfASeedBehindHimIsOnHisBodyUnlessTheHeroIsThere()
    {
        CreateBoss(diff: 1);
        WaitForState("spit");
        var behind = new Vector2(boss.X, boss.Y + 180);
        HeroPosition = boss.Paint.U(behind.X, behind.Y);
        WaitForState("spitRest");
        RunFrames();
        Assert.False(IsMarked());
        HeroPosition = boss.Paint.U(boss.X, boss.Y - 180);
        RunFrames(2);
        Assert.True(IsMarked());

        bool IsMarked() => boss.Paint.IsPaintedOnActorLayer(behind, static c => c is { R: > 0.8f, G: < 0.4f });
    }

    [Fact]
    public void HeTurnsRedInHisRageAndMeltsWhenHeDies()
    {
        CreateBoss(diff: 1);
        var body = boss.View.Object.Find("Body/Flip/King")!;
        var redSprite = body.Find("KingRage")!.Get<SpriteView>()!;
        Assert.False(redSprite.IsEnabled);
        Enrage();
        WaitForState("roar");
        Game.RunSeconds(0.6f);
        Assert.Equal((true, 1), (redSprite.IsEnabled, redSprite.Color.A));
        boss.Damage(1_000_000, true, false, isMinor: true);
        Game.RunSeconds(0.5f);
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
        foreach (var side in (float[])[-200, 200])
        {
            boss.FaceBoss(side);
            boss.View.Place(boss.X, boss.Y, 0, 0, 1, 1, 0, 0, default, 1, 1);
            var rig = boss.Object.GetInSelfOrChildren<RigView>()!;
            Assert.Equal(MathF.Sign(side), MathF.Sign(rig.Object.Scale.X) * rig.Player.Rig.Facing);
        }
    }
}
