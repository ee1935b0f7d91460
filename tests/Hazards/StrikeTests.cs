using Lampwarren.Game.Hazards;
using Lampwarren.Tests.Support;
using static Lampwarren.Game.Hazards.FieldHazards;
using Hazard = Lampwarren.Game.Hazards.FieldHazards.Hz;
using HazardKind = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Tests.Hazards;

public sealed class StrikeTests : FieldTest
{
    private FieldHazards Hazards => Field.Hazards!;

    public StrikeTests()
    {
        LoadTablesAndAtlases();
        OpenField();
        PutHeroOnOpenGround(1000, 1110, radius: 8);
        GiveHeroManyHp();
        RunFrames();
    }

    [Fact]
    public void ABrokenTowerIsRepairedAfterSomeTime()
    {
        // The hero breaks the tower by himself, because he attacks everything that is near.
        Hazards.DebugPlace("tower", new Vector2(0.9f, 0));
        var tower = Hazards.All[^1];
        Assert.True(Game.RunUntil(() => tower.RepairSecondsLeft > 0, maxSeconds: 600));
        Assert.False(tower.CanHit);
        Assert.False(tower.Targetable);
        Assert.False(Hazards.Strike(tower, isStaff: false));
        // The time until the tower is repaired also passes while the hero is far away.
        HeroPosition += new Vector2(40, 0);
        RunFrames(2);
        Assert.False(tower.CanHit);
        Game.RunSeconds(8);
        Assert.Equal((0, 3), (tower.RepairSecondsLeft, tower.Hp));
    }

    [Fact]
    public void StaffsDoNotDamageTowers()
    {
        Hazards.DebugPlace("tower", new Vector2(3, 0));
        var tower = Hazards.All[^1];
        Assert.False(Hazards.StrikeAt(tower.X, tower.Y, radius: 50, isStaff: true));
        Assert.Equal(3, tower.Hp);
        // The hit is beside the middle of the tower, but near enough.
        Assert.True(Hazards.StrikeAt(tower.X, tower.Y + 30, radius: 50, isStaff: false));
        Assert.Equal(2, tower.Hp);
    }

    [Fact]
    public void EachHitTurnsAShrinesStatueOnceUntilItIsLocked()
    {
        var turns = 0;
        Hazards.OnRotate = _ => turns++;
        // After its second turn, the statue looks in the right direction. Then the hero no longer attacks it by himself.
        Hazards.StatueAligned = _ => turns == 2;
        var statue = AddHazard(HazardKind.Statue);
        // Only the statues of a puzzle can be turned.
        Assert.False(Hazards.Strike(statue, isStaff: true));
        // A statue belongs to a puzzle when its PuzzleDataOfStatue isn't null. Any object will do, so the test uses itself.
        statue.PuzzleDataOfStatue = this;
        Assert.True(statue.Targetable);
        Assert.True(Hazards.Strike(statue, isStaff: true));
        // The statue can't be turned again at once.
        Assert.False(Hazards.Strike(statue, isStaff: false));
        statue.StatueTurnCooldownSecondsLeft = 0;
        Assert.True(Hazards.Strike(statue, isStaff: false));
        Assert.False(statue.Targetable);
        // The puzzle is solved.
        (statue.StatueTurnCooldownSecondsLeft, statue.IsStatueTurningLocked) = (0, true);
        Assert.False(Hazards.Strike(statue, isStaff: false));
        Assert.Equal(2, turns);
    }

    [Fact]
    public void TwoHitsClearAShrinesBushAway()
    {
        var clearedIds = new List<string?>();
        Hazards.OnPure = hazard => clearedIds.Add(hazard.ShrineBushSaveId);
        // Bushes are hazards of the kind Spore. Only those around a shrine have an id. Others can't be hit.
        var wildBush = AddHazard(HazardKind.Spore);
        Assert.False(wildBush.CanHit);
        Assert.False(Hazards.Strike(wildBush, isStaff: false));
        var bush = AddHazard(HazardKind.Spore);
        (bush.ShrineBushSaveId, bush.Hp, bush.MaxHp) = ("s1:0", 2, 2);
        Assert.True(bush.CanHit);
        Assert.True(Hazards.Strike(bush, isStaff: false));
        Assert.True(Hazards.Strike(bush, isStaff: true));
        Assert.False(bush.CanHit);
        Assert.False(bush.Targetable);
        Assert.False(Hazards.Strike(bush, isStaff: false));
        Assert.Equal(["s1:0"], clearedIds);
    }

    private Hazard AddHazard(HazardKind kind)
    {
        var hazard = Make(kind, HeroPosition.X * 86.4f + 300, HeroPosition.Y * 86.4f);
        Hazards.AddFixed(hazard);
        return hazard;
    }
}
