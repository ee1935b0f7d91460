using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Penguin;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Staff;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Floors;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Fights;

public sealed class PenguinTests : FieldTest
{
    private static BossCore Boss => BossFight.Instance!.Core!;

    private static Vector2 PrisonCenter => Boss.ArenaToWorld(new(608, 1257));

    [Theory]
    [InlineData("won")]
    [InlineData("left")]
    [InlineData("destroyed")]
    public void TheFloorIsIceOnlyDuringTheFight(string howFightEnds)
    {
        OpenField();
        var lair = FieldLairs.Get("penguin")!;
        // When the fight begins, the floor of the arena turns into ice. A pool of lava must stay as it is.
        var pool = new CellPos(lair.X + 2, lair.Y + 2);
        Field.Teleport(lair.Center);
        RunFrames(2);
        World.Set(pool.X, pool.Y, new CellData { FloorKind = FloorKind.Lava });
        var middle = CellPos.FromPoint(lair.Center);
        var before = World.Get(middle);
        StartFight(diff: 1);
        Assert.Equal(FloorKind.Ice, World.Get(middle).FloorKind);
        Assert.Equal(FloorKind.Lava, World.Get(pool).FloorKind);
        Assert.True(IceFrostMap.Active);
        if (howFightEnds == "won") BossFight.Instance!.DebugKill();
        else if (howFightEnds == "left") Boss.Retreat();
        else Boss.Object.Destroy();
        RunFrames();
        Assert.Equal(before, World.Get(middle));
        Assert.False(IceFrostMap.Active);
    }

    /// <param name="round">The normal round of the boss that contains the attack.</param>
    [Theory]
    [InlineData(1, "blizzWarn", 0.6f, "blizz")]
    [InlineData(2, "avaCall", 1.4f, "avaCall")]
    public void OnlyGreenGroundIsSafeFromBlizzardAndAvalanche(int round, string warningState, float secondsFromWarningToColor, string attackState)
    {
        // Pillars of ice protect the hero from the blizzard (the attack "blizz") and from the avalanche ("avaCall"). The ground behind them is green.
        // In the first fight the hero stands on green ground, and in the second one on ground where the attack hits.
        const int HeroHp = 10_000;
        foreach (var isSheltered in (bool[])[true, false])
        {
            var spot = StartFightAndFindPointInAttack(isSheltered, round, warningState, secondsFromWarningToColor);
            GiveHeroManyHp(HeroHp);
            WaitUntil(HoldHeroUntilAttackIsOver);
            Assert.Equal(isSheltered, Health.Hp == HeroHp);

            // Called before each frame. Until the attack is over, it puts the hero back at his spot, because he would slide away.
            bool HoldHeroUntilAttackIsOver()
            {
                if (Boss.State != warningState && Boss.State != attackState) return true;
                // A new pillar may break the oldest one. Then the hero needs another shelter.
                if (isSheltered && IsUnprotected(spot)) spot = FindPointInAttack(mustBeSheltered: true) ?? spot;
                HeroPosition = Boss.ArenaToWorld(spot);
                return false;
            }
        }
    }

    /// <summary>Starts new fights until <see cref="FindPointInAttack"/> finds a point, because the pillars are at random positions.</summary>
    private Vector2 StartFightAndFindPointInAttack(bool mustBeSheltered, int roundNumber, string warningState, float secondsFromWarningToColor)
    {
        while (true)
        {
            OpenField();
            StartFight(diff: 1);
            // The first round has already begun. Each call begins the next one.
            for (var round = 1; round < roundNumber; round++) Boss.BeginNextNormalRound();
            WaitUntil(() => Boss.State == warningState);
            Game.RunSeconds(secondsFromWarningToColor);
            GiveHeroManyHp();
            if (FindPointInAttack(mustBeSheltered) is { } point) return point;
        }
    }

    [Fact]
    public void OnlyOneCrystalOfThePrisonIsBreakableAndItBreaksAfterFiveHits()
    {
        ImprisonHero();
        var crystals = FieldHittables.All.Where(static h => h.CanHit).ToArray();
        Assert.Equal(8, crystals.Length);
        // Hit all crystals five times. Before the last hit, none is broken.
        for (var hit = 1; hit <= 5; hit++)
        {
            Assert.All(crystals, static c => Assert.True(c.CanHit));
            foreach (var crystal in crystals) crystal.Hit(damage: 1000, big: true, HeroPosition);
        }
        var brokenCrystal = Assert.Single(crystals, static c => !c.CanHit);

        // The hero gets out through the gap. So he isn't frozen when the prison fills with ice.
        var hp = Health.Hp;
        HeroPosition = PrisonCenter + (brokenCrystal.HitPos - PrisonCenter) * 1.4f;
        WaitUntil(static () => Boss.State == "breath");
        Assert.Equal((hp, false), (Health.Hp, Hero.IsRooted));
    }

    [Fact]
    public void AHeroWithAStaffBreaksThePrisonBeforeHeAttacksThePenguin()
    {
        ImprisonHero();
        var weakCrystal = Assert.Single(FieldHittables.All, static h => h.ShouldHeroHitBeforeCasting);
        // Put the hero in front of this crystal, and the penguin behind it, in reach of his spells. He must break the crystal before he casts any.
        var toCrystal = weakCrystal.HitPos - PrisonCenter;
        var behindCrystal = Boss.WorldToArena(PrisonCenter + toCrystal * 1.8f);
        (Boss.X, Boss.Y) = (behindCrystal.X, behindCrystal.Y);
        HeroPosition = PrisonCenter + toCrystal * 0.7f;
        Hero.Object.Get<HeroStaff>()!.Kind = "sun";
        WaitUntil(() => !weakCrystal.CanHit);
        // The crystal broke before the time to escape was over.
        Assert.Equal("prisonEscape", Boss.State);
    }

    [Fact]
    public void AHeroFrozenInThePrisonDoesNotSlideAndIsFreeWhenTheBossDies()
    {
        ImprisonHero();
        // Shortly before the prison freezes, the hero is in its middle and begins to walk.
        WaitUntil(static () => Boss.StateSecondsLeft < 0.3f);
        GiveHeroManyHp();
        HeroPosition = PrisonCenter;
        Input.ReportStick(Vector2.UnitX);
        WaitUntil(static () => Boss.State == "prisonBlast");
        var frozenPosition = HeroPosition;
        Game.RunSeconds(1);
        Input.ReportStick(default);
        Assert.True(Hero.IsRooted);
        Assert.InRange(Vector2.Distance(frozenPosition, HeroPosition), 0, 0.1f);
        BossFight.Instance!.DebugKill();
        Assert.False(Hero.IsRooted);
    }

    [Fact]
    public void TheFirstSpikesOfTheGaleAreAnnounced()
    {
        OpenField();
        StartFight(diff: 1);
        // The first round of the rage is the gale. "galeIce" announces it.
        Boss.SkipToRageAttackRound(1);
        Game.RunSeconds(0.3f);
        Assert.Equal("galeIce", Boss.State);
        // The wind blows the hero towards one of the four walls, on which the spikes are.
        Vector2[] walls = [new(608, 690), new(608, 1810), new(150, 1251), new(1070, 1251)];
        var marked = Assert.Single(walls, static point => Boss.Paint.Floor.Covers(point, IsRed));
        HeroPosition = Boss.ArenaToWorld(marked);
        const int HeroHp = 10_000;
        GiveHeroManyHp(HeroHp);
        WaitUntil(static () => Boss.State == "gale");
        RunFrames(3);
        Assert.True(Health.Hp < HeroHp);
    }

    /// <param name="gapPxRightOfBoss">The gap is between the ice and the boss, or between the ice and the wall.</param>
    [Theory]
    [InlineData(206, 180)]
    [InlineData(-206, -180)]
    [InlineData(449, 481)]
    public void TheHeroCanWalkBetweenIceAndTheBossOrAWall(float icePxRightOfBoss, float gapPxRightOfBoss)
    {
        OpenField();
        StartFight(diff: 1);
        // A roar removes the icicles that are already falling. Then the boss rests for 20 seconds, so that it stays where it is.
        Boss.Brain.OnRoar();
        Boss.Breath(seconds: 20);
        // The icicle falls and becomes a pillar. Meanwhile the hero is far away, because no pillar appears right beside him.
        ((PenguinBrain)Boss.Brain).AddIcicle(new(Boss.X + icePxRightOfBoss, Boss.Y), order: 0);
        HeroPosition = Boss.ArenaToWorld(new(Boss.X, BossBrain.Area.Bottom + 50));
        Game.RunSeconds(1.2f);
        GiveHeroManyHp();
        // Now the hero walks up through the gap, from below the boss to above it.
        HeroPosition = Boss.ArenaToWorld(new(Boss.X + gapPxRightOfBoss, Boss.Y - 160));
        Input.ReportStick(Vector2.UnitY);
        Game.RunSeconds(2);
        Input.ReportStick(default);
        Assert.InRange(Boss.HeroY, Boss.Y + 60, BossBrain.Area.Top);
    }

    [Fact]
    public void WhileThePenguinIsInTheSkyTheCameraStaysWithTheHero()
    {
        // If the camera moved up to show the penguin, too, the hero could get behind the buttons at the edge of the screen.
        OpenField();
        StartFight(diff: 1);
        // In its second normal round, the penguin jumps out of sight. The state is "leapAway" then.
        Boss.BeginNextNormalRound();
        GiveHeroManyHp();
        WaitUntil(static () => Boss.State == "leapAway");
        HeroPosition = Boss.ArenaToWorld(new(BossBrain.Area.Right - 40, BossBrain.Area.Bottom + 40));
        Game.RunSeconds(2);
        Assert.InRange(Vector2.Distance(HeroPosition, Field.FieldCamera!.Camera.View.Center), 0, 1);
    }

    /// <summary>Starts a fight and waits until the boss is awake and the floor is ice.</summary>
    private void StartFight(int diff)
    {
        Assert.True(BossFight.Instance!.TestFight("penguin", diff));
        WaitUntil(static () => Boss.State == "iceCall");
    }

    /// <summary>Waits until the hero can hit the crystals around him.</summary>
    private void ImprisonHero()
    {
        OpenField();
        StartFight(diff: 2);
        // On hard, the second round of the rage is the prison.
        Boss.SkipToRageAttackRound(2);
        WaitUntil(static () => Boss.State == "prisonSafe");
        GiveHeroManyHp();
        HeroPosition = PrisonCenter;
        WaitUntil(static () => Boss.State == "prisonEscape");
    }

    /// <summary>Waits until the condition is true. Removes the boss's minions, so that they don't disturb the test.</summary>
    private void WaitUntil(Func<bool> condition) => Assert.True(Game.RunUntil(() =>
    {
        Field.Spawner!.RemoveOwned(Boss.Brain);
        return condition();
    }, maxSeconds: 20));

    /// <summary>Returns a point where the attack hits (red), or where a pillar shelters the hero (green painted over the red), or null.</summary>
    private Vector2? FindPointInAttack(bool mustBeSheltered)
    {
        // Look only below the boss. The hero began the fight there, so the blizzard blows downwards.
        const float DistanceToWalls = 30, DistanceToBoss = 150;
        for (var y = BossBrain.Area.Bottom + DistanceToWalls; y < Boss.Y - DistanceToBoss; y += 20)
        {
            for (var x = BossBrain.Area.Left + DistanceToWalls; x < BossBrain.Area.Right - DistanceToWalls; x += 20)
            {
                var point = new Vector2(x, y);
                var hasWantedColor = mustBeSheltered ? IsSheltered(point) : IsUnprotected(point);
                if (hasWantedColor && CanHeroStandAt(point)) return point;
            }
        }
        return null;
    }

    /// <summary>Returns whether no pillar pushes the hero away from this point.</summary>
    private bool CanHeroStandAt(Vector2 point)
    {
        HeroPosition = Boss.ArenaToWorld(new(point.X, point.Y));
        RunFrames();
        return Vector2.Distance(new(Boss.HeroX, Boss.HeroY), point) < 5;
    }

    private static bool IsSheltered(Vector2 point) => Boss.Paint.Floor.Covers(point, IsRed) && Boss.Paint.Floor.Covers(point, IsGreen);

    private static bool IsUnprotected(Vector2 point) => Boss.Paint.Floor.Covers(point, IsRed) && !Boss.Paint.Floor.Covers(point, IsGreen);

    private static bool IsRed(Color c) => c.R > 1.5f * c.G;

    private static bool IsGreen(Color c) => c.G > 1.5f * c.R;
}
