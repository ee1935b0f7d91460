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
using HazardKind = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Tests.Hero;

public sealed class StaffTests : FieldTest
{
    private const int HeroCellX = 1040, HeroCellY = 1040;

    private readonly List<int> hitDamages = [];

    public StaffTests()
    {
        OpenField();
        PutHeroOnOpenGround(HeroCellX, HeroCellY, radius: 8);
        Combat.Attack = 100;
        Combat.Crit = 0;
        Monster.Damaged += (_, amount, _) => hitDamages.Add(amount);
    }

    private static HeroStaff Staff => Hero.Object.Get<HeroStaff>()!;

    private static Color ToColor(SKColor color) => Color.FromBytes(color.Red, color.Green, color.Blue);

    private static HeroCombat Combat => Hero.Object.Get<HeroCombat>()!;

    // The damage of each hit, when the hero's attack is 100.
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
    public void EachStaffHitsInItsOwnWay(string kind, params int[] expectedDamages)
    {
        SpawnIdleMonster(x: 2);
        CastOnce(kind);
        Game.RunSeconds(4.5f);
        // Ignore the star's splinters, which deal 10 damage: they hit whatever is in their way.
        Assert.Equal(expectedDamages, hitDamages.Where(static h => h != 10));
        Assert.False(Combat.IsActive);
    }

    [Fact]
    public void SpellsStartAtTheHeadOfTheirStaffAndHaveItsColours() => Assert.All(Staffs.All, static staff =>
    {
        var spell = Spell.Of(staff.Name)!;
        Assert.Equal(staff.HeadY, spell.StaffHeadTexelY);
        Assert.Equal([ToColor(staff.Light), ToColor(staff.Core), ToColor(staff.Accent)], [spell.LightColor, spell.CoreColor, spell.AccentColor]);
    });

    [Fact]
    public void AWhirlwindHitsAMonsterThatStandsBesideItsPath()
    {
        var monster = SpawnIdleMonster(x: 2);
        CastOnce("quill");
        Assert.True(Game.RunUntil(static () => Staff.Entities.Count == 1, maxSeconds: 2));
        monster.Object.Destroy();
        // This monster stands beside the whirlwind's path. The whirlwind must hit it, and not circle around it for ever.
        // Spells have their positions in design pixels.
        var whirlwindX = Staff.Entities[0].Position.X / GameUnits.HtmlCellPx;
        SpawnIdleMonster(whirlwindX - HeroPosition.X, 1);
        Assert.True(Game.RunUntil(() => hitDamages.Count > 0, maxSeconds: 3));
    }

    [Fact]
    public void AWhirlwindLastsThreeSeconds()
    {
        SpawnIdleMonster(x: 2);
        // The quill staff casts a whirlwind.
        CastOnce("quill");
        Assert.True(Game.RunUntil(static () => Staff.Entities.Count == 1, maxSeconds: 2));
        Game.RunSeconds(2.9f);
        Assert.Single(Staff.Entities);
        Game.RunSeconds(0.2f);
        Assert.Empty(Staff.Entities);
    }

    [Theory]
    [InlineData("star")]
    [InlineData("fire")]
    [InlineData("quill")]
    public void NoParticlesAreAddedWhileTheGameIsPaused(string kind)
    {
        SpawnIdleMonster(x: 3);
        CastOnce(kind);
        Assert.True(Game.RunUntil(static () => Staff.Entities.Count > 0));
        OpenEmptyPopup();
        var particleCount = Staff.ParticleCount;
        Game.RunSeconds(2);
        Assert.Equal(particleCount, Staff.ParticleCount);
    }

    [Fact]
    public void ThereAreNeverMoreThanFiveHundredParticles()
    {
        RunFrames();
        for (var i = 0; i < 900; i++) Staff.Emit(new SpellParticle(SpellParticle.Shape.Dot, HeroPosition, Color.White));
        RunFrames();
        Assert.Equal(500, Staff.ParticleCount);
    }

    [Fact]
    public void WithoutManaThereIsNoSpell()
    {
        // One point of mana isn't enough, so only a message appears.
        SpawnIdleMonster(x: 2);
        Field.Mana.Cur = 1;
        Staff.Kind = "star";
        Game.RunSeconds(1);
        Assert.False(Staff.Casting);
        Assert.True(Field.Mana.EmptyT > 0);
        Assert.Empty(hitDamages);
    }

    [Fact]
    public void TheHeroMinesOnlyWhenHisManaIsSpent()
    {
        // The hero prefers monsters in range of his spell to the wall beside him, even if they keep their distance.
        PlaceWalls(((int)HeroPosition.X - 1, (int)HeroPosition.Y));
        SpawnIdleMonster(x: 3.5f).Object.Require<IdleBrain>().IsRangedFighter = true;
        Staff.Kind = "star";
        // The strip on the screen shows the wall that the hero mines.
        var (miner, strip) = (Hero.Object.Get<HeroMiner>()!, FieldHud.Instance!.wallStrip!.Object);
        RunFrames(2);
        // For three seconds, he only casts spells at the monster, one each second.
        Assert.False(Game.RunUntil(() => miner.IsActive || strip.IsActive, maxSeconds: 3));
        const int DamageOfStar = 120;
        Assert.Equal(3, hitDamages.Count(static damage => damage == DamageOfStar));
        // Without mana he can't cast. He mines instead, because this monster doesn't come for him.
        Field.Mana.Cur = Field.Mana.Regen = 0;
        Game.RunSeconds(1.2f);
        Assert.True(miner.IsActive && strip.IsActive);
        // This monster comes for him, so he stops.
        SpawnIdleMonster(x: 3);
        Game.RunSeconds(1.2f);
        Assert.False(miner.IsActive || strip.IsActive);
    }

    [Theory]
    [InlineData("star", 3.5f, false, false, true)]
    [InlineData("star", 4.5f, false, false, false)] // too far away
    [InlineData("star", 3.5f, true, false, false)] // behind a wall
    [InlineData("star", -2, false, false, true)]
    [InlineData("star", -2, false, true, false)] // behind a hero who walks to the right
    [InlineData("bubble", 3.5f, false, false, false)] // too far away, because bubbles have a short range
    public void ASpellNeedsAMonsterInRange(string kind, float monsterOffsetX, bool hasWall, bool isWalking, bool shouldCast)
    {
        SpawnIdleMonster(monsterOffsetX);
        if (hasWall) BuildWallRightOfHero();
        if (isWalking) Input.ReportKeyDown(Key.D);
        RunFrames(5);
        Staff.Kind = kind;
        RunFrames(5);
        Assert.Equal(shouldCast, Staff.Casting);
    }

    [Fact]
    public void AStarHitsNoMonsterBehindAWall()
    {
        var monster = SpawnIdleMonster(x: 3);
        CastOnce("star");
        // The wall appears while the star is flying.
        Game.RunUntil(() => Staff.CastTime > 0.45f);
        BuildWallRightOfHero();
        Game.RunSeconds(2);
        Assert.Equal(1000, monster.Hp);
    }

    [Fact]
    public void SpellsDamagePlantsButNoTowers()
    {
        SpawnIdleMonster(x: 2);
        var bush = PlaceHazard(HazardKind.Spore);
        var tower = PlaceHazard(HazardKind.Tower);
        // Only the bushes of a shrine can be hit. They have an id, and any text will do.
        bush.ShrineBushSaveId = "";
        bush.Hp = bush.MaxHp = 4;
        var towerHp = tower.Hp;
        CastOnce("leaf");
        Game.RunSeconds(1.5f);
        Assert.True(bush.Hp < 4);
        Assert.Equal(towerHp, tower.Hp);

        static FieldHazards.Hz PlaceHazard(HazardKind kind)
        {
            var position = (HeroPosition + new Vector2(2.2f, 0)) * GameUnits.HtmlCellPx;
            var hazard = FieldHazards.Make(kind, position.X, position.Y);
            Field.Hazards!.AddFixed(hazard);
            return hazard;
        }
    }

    [Fact]
    public void SpellsHitNestsToo()
    {
        var nest = Field.Things!.DebugNest(new Vector2(2, 0))!;
        CastOnce("star");
        Game.RunSeconds(0.8f);
        Assert.True(nest.Dead);
    }

    /// <summary>Waits until the hero casts this spell, and takes his mana away, so that he can't cast again.</summary>
    private void CastOnce(string kind)
    {
        Staff.Kind = kind;
        Assert.True(Game.RunUntil(static () => Staff.Casting, maxSeconds: 1));
        Field.Mana.Cur = Field.Mana.Regen = 0;
    }

    private static void BuildWallRightOfHero() => PlaceWalls([.. Enumerable.Range(HeroCellY - 3, 7).Select(static y => (HeroCellX + 2, y))]);
}
