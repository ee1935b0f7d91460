using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Fights;

public sealed class SlimeKingTests : FieldTest
{
    private BossCore boss = null!;

    private int Minions => Field.Spawner!.CountOwned(boss.Brain);

    private void Meet(int diff, string id = "slime")
    {
        LoadTablesAndAtlases();
        OpenField(monsters: true);
        Field.Spawner!.maxPerChunk = 0;
        PutHeroOnOpenGround(1050, 1050, 14);
        GiveHeroManyHp();
        boss = BossCore.Create(id, diff, HeroPosition * GameUnits.HtmlCellPx - BossBrain.Center, new BossArt(), null, Field.UnitRoot, isAsleep: false)!;
    }

    /// <summary>Plays on until he begins something.</summary>
    private void Until(string state) => Assert.True(Game.RunUntil(() => boss.State == state, 60), $"never {state}, but {boss.State}");

    private void Enrage() => boss.Damage((int)(boss.Max * 0.65f), false, false, isMinor: true);

    [Fact]
    public void OnHardHisRagesTakeTurnsAndBeginAnewAfterARetreat()
    {
        Meet(diff: 2);
        CheatFlags.God = true;
        Enrage();
        Until("hopWarn");
        Until("bigWarn");
        var most = 0;
        Assert.True(Game.RunUntil(() => (most = Math.Max(most, Minions)) > 4 || boss.State == "hopWarn", 40));
        Assert.InRange(most, 1, 4);
        boss.Retreat();
        Assert.Equal(0, Minions);
        Until("sleep");
        boss.Resume();
        Until("enter");
        Enrage();
        Until("hopWarn");
    }

    [Theory]
    [InlineData(320, true)]
    [InlineData(345, false)]
    public void HisThornsReachSoFarAndHurtTwiceASecond(float far, bool hurt)
    {
        Meet(diff: 1);
        var hits = 0;
        Enrage();
        Until("hopWarn");
        // He lands where the hero stood.
        var middle = new Vector2(boss.HeroX, boss.HeroY);
        // A seed may still be in the air.
        Health.Hurted += (_, from) => hits += Vector2.Distance(from, boss.Paint.U(middle.X, middle.Y)) < 0.1f ? 1 : 0;
        Assert.True(Game.RunUntil(() =>
        {
            Health.ClearInvincible();
            HeroPosition = boss.Paint.U(middle.X + far, middle.Y);
            return boss.State == "hopLand";
        }, 3));
        for (var i = 0; i < 17; i++)
        {
            Health.ClearInvincible();
            HeroPosition = boss.Paint.U(middle.X + far, middle.Y);
            RunFrames();
        }
        Assert.Equal(hurt ? 1 : 0, hits);
        Assert.Equal(hurt, boss.Paint.Floor.Covers(new(boss.HeroX, boss.HeroY), static c => c is { R: > 0.8f, G: < 0.4f }));
    }

    [Fact]
    public void ASeedBehindHimIsMarkedOnHisBodyForWhomeverStandsElsewhere()
    {
        Meet(diff: 1);
        Until("spit");
        var behind = new Vector2(boss.X, boss.Y + 180);
        HeroPosition = boss.Paint.U(behind.X, behind.Y);
        Until("spitRest");
        RunFrames();
        Assert.False(IsMarked());
        HeroPosition = boss.Paint.U(boss.X, boss.Y - 180);
        RunFrames(2);
        Assert.True(IsMarked());

        bool IsMarked() => boss.Paint.IsCoveredByActorLayer(behind, static c => c is { R: > 0.8f, G: < 0.4f });
    }

    [Fact]
    public void HeReddensWithHisRageAndEndsAsAPuddle()
    {
        Meet(diff: 1);
        var body = boss.View.Object.Find("Body/Flip/King")!;
        var red = body.Find("KingRage")!.Get<SpriteView>()!;
        Assert.False(red.IsEnabled);
        Enrage();
        Until("roar");
        Game.RunSeconds(0.6f);
        Assert.Equal((true, 1), (red.IsEnabled, red.Color.A));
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
        Meet(diff: 1, id);
        foreach (var side in (float[])[-200, 200])
        {
            boss.FaceBoss(side);
            boss.View.Place(boss.X, boss.Y, 0, 0, 1, 1, 0, 0, default, 1, 1);
            var rig = boss.Object.GetInSelfOrChildren<RigView>()!;
            Assert.Equal(MathF.Sign(side), MathF.Sign(rig.Object.Scale.X) * rig.Player.Rig.Facing);
        }
    }
}
