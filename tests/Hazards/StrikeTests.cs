using Lampwarren.Game.Hazards;
using Lampwarren.Tests.Support;
using static Lampwarren.Game.Hazards.FieldHazards;

namespace Lampwarren.Tests.Hazards;

public sealed class StrikeTests : FieldTest
{
    private FieldHazards Hazards => Field.Hazards!;

    public StrikeTests()
    {
        LoadTablesAndAtlases();
        OpenField();
        PutHeroOnOpenGround(1000, 1110, 8);
        GiveHeroManyHp();
        RunFrames();
    }

    [Fact]
    public void ABrokenTowerIsRepairedAfterSomeTime()
    {
        Hazards.DebugPlace("tower", new Vector2(0.9f, 0));
        var tower = Hazards.All[^1];
        Assert.True(Game.RunUntil(() => tower.Dead > 0, 600));
        Assert.False(tower.CanHit || tower.Targetable || Hazards.Strike(tower, isStaff: false));
        // The time until the tower is repaired also passes while the hero is far away.
        HeroPosition += new Vector2(40, 0);
        RunFrames(2);
        Assert.False(tower.CanHit);
        Game.RunSeconds(8);
        Assert.Equal((0, 3), (tower.Dead, tower.Hp));
    }

    [Fact]
    public void StaffsDoNotDamageTowers()
    {
        Hazards.DebugPlace("tower", new Vector2(3, 0));
        var tower = Hazards.All[^1];
        Assert.False(Hazards.StrikeAt(tower.X, tower.Y, 50, isStaff: true));
        Assert.Equal(3, tower.Hp);
        Assert.True(Hazards.StrikeAt(tower.X, tower.Y + 30, 50, isStaff: false));
        Assert.Equal(2, tower.Hp);
    }

    [Fact]
    public void EachHitTurnsAShrinesStatueOnceUntilItIsLocked()
    {
        var turns = 0;
        Hazards.OnRotate = _ => turns++;
        Hazards.StatueAligned = _ => turns == 2;
        var statue = AddHazard(K.Statue);
        Assert.False(Hazards.Strike(statue, isStaff: true));
        statue.RotOf = this;
        Assert.True(statue.Targetable && Hazards.Strike(statue, isStaff: true));
        Assert.False(Hazards.Strike(statue, isStaff: false));
        statue.RotCd = 0;
        Assert.True(Hazards.Strike(statue, isStaff: false));
        Assert.False(statue.Targetable);
        (statue.RotCd, statue.Lock) = (0, true);
        Assert.False(Hazards.Strike(statue, isStaff: false));
        Assert.Equal(2, turns);
    }

    [Fact]
    public void HitsPurifyAShrinesBushOnlyOnce()
    {
        var purified = new List<string?>();
        Hazards.OnPure = hazard => purified.Add(hazard.Pure);
        var wild = AddHazard(K.Spore);
        Assert.False(wild.CanHit || Hazards.Strike(wild, isStaff: false));
        var bush = AddHazard(K.Spore);
        (bush.Pure, bush.Hp, bush.Max) = ("s1:0", 2, 2);
        Assert.True(bush.CanHit && Hazards.Strike(bush, isStaff: false) && Hazards.Strike(bush, isStaff: true));
        Assert.False(bush.CanHit || bush.Targetable || Hazards.Strike(bush, isStaff: false));
        Assert.Equal(["s1:0"], purified);
    }

    private Hz AddHazard(K kind)
    {
        var hazard = Make(kind, HeroPosition.X * 86.4f + 300, HeroPosition.Y * 86.4f);
        Hazards.AddFixed(hazard);
        return hazard;
    }
}
