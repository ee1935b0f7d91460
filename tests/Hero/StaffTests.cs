using Lampwarren.Content.Cat;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hero.Staff;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Monsters;
using Lampwarren.Tests.Support;
using SkiaSharp;
using K = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Tests.Hero;

public sealed class StaffTests : FieldTest
{
    private readonly List<int> hits = [];

    public StaffTests()
    {
        OpenField();
        PutHeroOnOpenGround(1040, 1040, 8);
        Combat.Attack = 100;
        Combat.Crit = 0;
        Monster.Damaged += (_, amount, _) => hits.Add(amount);
    }

    private static HeroStaff Staff => Hero.Object.Get<HeroStaff>()!;

    private static Color Painted(SKColor color) => Color.Parse($"#{color.ToString()[3..]}");

    private static HeroCombat Combat => Hero.Object.Get<HeroCombat>()!;

    [Theory]
    [InlineData("star", 120)]
    [InlineData("fire", 90, 90, 90)]
    [InlineData("leaf", 60, 60, 60, 60)]
    [InlineData("drop", 45, 45, 140)]
    [InlineData("butterfly", 40, 40, 40, 40, 40, 40)]
    [InlineData("paw", 35, 35, 35, 35, 35, 35, 35, 35)]
    [InlineData("quill", 55, 55, 55, 55)]
    [InlineData("sun", 80, 80, 80)]
    [InlineData("bubble", 60, 60, 60, 60)]
    public void EachStaffHitsInItsOwnWay(string kind, params int[] expected)
    {
        SpawnIdleMonster(2);
        CastOnce(kind);
        Game.RunSeconds(4.5f);
        // The star's splinters hit whom they meet.
        Assert.Equal(expected, hits.Where(static h => h != 10));
        Assert.False(Combat.IsActive);
    }

    /// <summary>The spell leaves the painted head, in its colours.</summary>
    [Fact]
    public void AStaffAndItsSpellAgree() => Assert.All(Staffs.All, static staff =>
    {
        var spell = Spell.Of(staff.Name)!;
        Assert.Equal(staff.HeadY, spell.HeadTexelY);
        Assert.Equal([Painted(staff.Light), Painted(staff.Core), Painted(staff.Accent)], [spell.LightColor, spell.CoreColor, spell.AccentColor]);
    });

    [Fact]
    public void AWhirlwindDoesntCircleAroundWhoStandsStill()
    {
        var foe = SpawnIdleMonster(2);
        CastOnce("quill");
        Assert.True(Game.RunUntil(static () => Staff.Entities.Count == 1, 2));
        foe.Object.Destroy();
        // Beside its way.
        SpawnIdleMonster(Staff.Entities[0].Position.X / GameUnits.HtmlCellPx - HeroPosition.X, 1);
        Assert.True(Game.RunUntil(() => hits.Count > 0, 3));
    }

    [Fact]
    public void AWhirlwindBlowsForThreeSeconds()
    {
        SpawnIdleMonster(2);
        CastOnce("quill");
        Assert.True(Game.RunUntil(static () => Staff.Entities.Count == 1, 2));
        Game.RunSeconds(2.9f);
        Assert.Single(Staff.Entities);
        Game.RunSeconds(0.2f);
        Assert.Empty(Staff.Entities);
    }

    [Theory]
    [InlineData("star")]
    [InlineData("fire")]
    [InlineData("quill")]
    public void NothingHeapsUpWhileTimeStandsStill(string kind)
    {
        SpawnIdleMonster(3);
        CastOnce(kind);
        Assert.True(Game.RunUntil(static () => Staff.Entities.Count > 0));
        OpenEmptyPopup();
        var bits = Staff.ParticleCount;
        Game.RunSeconds(2);
        Assert.Equal(bits, Staff.ParticleCount);
    }

    [Fact]
    public void ThereAreNeverMoreThanFiveHundredBits()
    {
        RunFrames();
        for (var i = 0; i < 900; i++) Staff.Emit(new SpellParticle(SpellParticle.Shape.Dot, HeroPosition, Color.White));
        RunFrames();
        Assert.Equal(500, Staff.ParticleCount);
    }

    [Fact]
    public void WithoutManaThereIsNoSpell()
    {
        SpawnIdleMonster(2);
        Field.Mana.Cur = 1;
        Staff.Kind = "star";
        Game.RunSeconds(1);
        Assert.Equal((false, true, 0), (Staff.Casting, Field.Mana.EmptyT > 0, hits.Count));
    }

    /// <summary>Who is in reach of a spell comes before the stone beside him, also when he keeps his distance.</summary>
    [Fact]
    public void HeDigsOnlyWhenTheManaIsSpent()
    {
        PlaceWalls(((int)HeroPosition.X - 1, (int)HeroPosition.Y));
        SpawnIdleMonster(3.5f).Object.Require<IdleBrain>().ShouldKeepAway = true;
        Staff.Kind = "star";
        var (miner, strip) = (Hero.Object.Get<HeroMiner>()!, FieldHud.Instance!.wallStrip!.Object);
        RunFrames(2);
        Assert.False(Game.RunUntil(() => miner.IsActive || strip.IsActive, 3));
        Assert.Equal(3, hits.Count(static h => h == 120));
        Field.Mana.Cur = Field.Mana.Regen = 0;
        Game.RunSeconds(1.2f);
        Assert.True(miner.IsActive && strip.IsActive);
        // Nor when somebody comes for him then.
        SpawnIdleMonster(3);
        Game.RunSeconds(1.2f);
        Assert.False(miner.IsActive || strip.IsActive);
    }

    /// <summary>Walls end a spell; a hero who walks looks ahead only, and bubbles don't get far.</summary>
    [Theory]
    [InlineData("star", 3.5f, false, false, true)]
    [InlineData("star", 4.5f, false, false, false)]
    [InlineData("star", 3.5f, true, false, false)]
    [InlineData("star", -2, false, false, true)]
    [InlineData("star", -2, false, true, false)]
    [InlineData("bubble", 3.5f, false, false, false)]
    public void ASpellNeedsSomebodyInReach(string kind, float x, bool wall, bool walks, bool casts)
    {
        SpawnIdleMonster(x);
        if (wall) PlaceWalls([.. Enumerable.Range(1037, 7).Select(static y => (1042, y))]);
        if (walks) Input.ReportKeyDown(Key.D);
        RunFrames(5);
        Staff.Kind = kind;
        RunFrames(5);
        Assert.Equal(casts, Staff.Casting);
    }

    [Fact]
    public void AStarThatMeetsAWallHitsNobodyBehindIt()
    {
        var foe = SpawnIdleMonster(3);
        CastOnce("star");
        // It rises while the star is on its way.
        Game.RunUntil(() => Staff.CastTime > 0.45f);
        PlaceWalls([.. Enumerable.Range(1037, 7).Select(static y => (1042, y))]);
        Game.RunSeconds(2);
        Assert.Equal(1000, foe.Hp);
    }

    [Fact]
    public void SpellsStrikeWhatGrowsThereButNoTowers()
    {
        SpawnIdleMonster(2);
        var bush = Put(K.Spore);
        var tower = Put(K.Tower);
        (bush.Pure, bush.Hp, bush.Max) = ("", 4, 4);
        var whole = tower.Hp;
        CastOnce("leaf");
        Game.RunSeconds(1.5f);
        Assert.True(bush.Hp < 4);
        Assert.Equal(whole, tower.Hp);

        static FieldHazards.Hz Put(K kind)
        {
            var made = FieldHazards.Make(kind, (HeroPosition.X + 2.2f) * 86.4f, HeroPosition.Y * 86.4f);
            Field.Hazards!.AddFixed(made);
            return made;
        }
    }

    [Fact]
    public void NestsAreTargetsToo()
    {
        var nest = Field.Things!.DebugNest(new Vector2(2, 0))!;
        CastOnce("star");
        Game.RunSeconds(0.8f);
        Assert.True(nest.Dead);
    }

    private void CastOnce(string kind)
    {
        Staff.Kind = kind;
        Assert.True(Game.RunUntil(static () => Staff.Casting, 1));
        Field.Mana.Cur = Field.Mana.Regen = 0;
    }
}
