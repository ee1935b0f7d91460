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

    [Theory]
    [InlineData("won")]
    [InlineData("left")]
    [InlineData("thrown away")]
    public void TheFloorIsIceOnlyDuringTheFight(string end)
    {
        OpenField();
        var lair = FieldLairs.Get("penguin")!;
        var pool = new CellPos(lair.X + 2, lair.Y + 2);
        Field.Teleport(lair.Center);
        RunFrames(2);
        World.Set(pool.X, pool.Y, new CellData { FloorKind = FloorKind.Lava });
        var middle = CellPos.FromPoint(lair.Center);
        var before = World.Get(middle);
        StartFight(1);
        Assert.Equal((FloorKind.Ice, FloorKind.Lava), (World.Get(middle).FloorKind, World.Get(pool).FloorKind));
        Assert.True(IceFrostMap.Active);
        if (end == "won") BossFight.Instance!.DebugKill();
        else if (end == "left") Boss.Retreat();
        else Boss.Object.Destroy();
        RunFrames();
        Assert.Equal(before, World.Get(middle));
        Assert.False(IceFrostMap.Active);
    }

    [Theory]
    [InlineData(1, "blizzWarn", 0.6f, "blizz")]
    [InlineData(2, "avaCall", 1.4f, "avaCall")]
    public void GreenGroundIsSafe(int patternNumber, string warningState, float warningSeconds, string attackState)
    {
        foreach (var onGreen in (bool[])[true, false])
        {
            Vector2? found;
            do
            {
                OpenField();
                StartFight(1);
                for (var i = 1; i < patternNumber; i++) Boss.Brain.Cycle();
                WaitUntil(() => Boss.State == warningState);
                Game.RunSeconds(warningSeconds);
                GiveHeroManyHp();
                found = FindPoint(onGreen);
            }
            while (found == null);
            var spot = found.Value;
            GiveHeroManyHp(10_000);
            WaitUntil(() =>
            {
                if (Boss.State != warningState && Boss.State != attackState) return true;
                // A new pillar may break the oldest one. Then the hero needs another shelter.
                if (onGreen && IsOpen(spot)) spot = FindPoint(green: true) ?? spot;
                // Put the hero back in each frame. Otherwise he would slide away.
                HeroPosition = Boss.Paint.U(spot.X, spot.Y);
                return false;
            });
            Assert.Equal(onGreen, Health.Hp == 10_000);
        }
    }

    [Fact]
    public void OnlyOneCrystalOfThePrisonBreaksAfterFiveHits()
    {
        var center = Imprison();
        var crystals = FieldHittables.All.Where(static h => h.CanHit).ToArray();
        Assert.Equal(8, crystals.Length);
        for (var hit = 1; hit <= 5; hit++)
        {
            Assert.All(crystals, static c => Assert.True(c.CanHit));
            foreach (var crystal in crystals) crystal.Hit(1000, true, HeroPosition);
        }
        var brokenCrystal = Assert.Single(crystals, static c => !c.CanHit);

        // The hero gets out through the gap, and the ice doesn't freeze him.
        var hp = Health.Hp;
        HeroPosition = center + (brokenCrystal.HitPos - center) * 1.4f;
        WaitUntil(static () => Boss.State == "breath");
        Assert.Equal((hp, false), (Health.Hp, Hero.IsRooted));
    }

    [Fact]
    public void WithAStaffTheHeroBreaksOutOfThePrisonBeforeHeCastsSpells()
    {
        var center = Imprison();
        var weakCrystal = Assert.Single(FieldHittables.All, static h => h.ShouldBeHitWithStaff);
        // Put the penguin behind this crystal, near enough for spells.
        var behind = Boss.Paint.Px(center + (weakCrystal.HitPos - center) * 1.8f);
        (Boss.X, Boss.Y) = (behind.X, behind.Y);
        HeroPosition = center + (weakCrystal.HitPos - center) * 0.7f;
        Hero.Object.Get<HeroStaff>()!.Kind = "sun";
        WaitUntil(() => !weakCrystal.CanHit);
        Assert.Equal("prisonEscape", Boss.State);
    }

    [Fact]
    public void AHeroFrozenInThePrisonDoesNotSlideAndIsFreeWhenTheBossDies()
    {
        var center = Imprison();
        WaitUntil(static () => Boss.T < 0.3f);
        GiveHeroManyHp();
        HeroPosition = center;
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
        StartFight(1);
        Boss.Brain.Phase2();
        Game.RunSeconds(0.3f);
        Assert.Equal("galeIce", Boss.State);
        Vector2[] walls = [new(608, 690), new(608, 1810), new(150, 1251), new(1070, 1251)];
        var marked = Assert.Single(walls, static point => Boss.Paint.Floor.Covers(point, IsRed));
        HeroPosition = Boss.Paint.U(marked.X, marked.Y);
        GiveHeroManyHp(10_000);
        WaitUntil(static () => Boss.State == "gale");
        RunFrames(3);
        Assert.True(Health.Hp < 10_000);
    }

    [Theory]
    [InlineData(206, 180)]
    [InlineData(-206, -180)]
    [InlineData(449, 481)]
    public void TheHeroCanWalkBetweenIceAndTheBossOrAWall(float iceOffset, float gapOffset)
    {
        OpenField();
        StartFight(1);
        Boss.Brain.OnRoar();
        Boss.Breath(20);
        ((PenguinBrain)Boss.Brain).AddIcicle(new(Boss.X + iceOffset, Boss.Y), 0);
        HeroPosition = Boss.Paint.U(Boss.X, BossBrain.Area.Bottom + 50);
        Game.RunSeconds(1.2f);
        GiveHeroManyHp();
        HeroPosition = Boss.Paint.U(Boss.X + gapOffset, Boss.Y - 160);
        Input.ReportStick(Vector2.UnitY);
        Game.RunSeconds(2);
        Input.ReportStick(default);
        Assert.InRange(Boss.HeroY, Boss.Y + 60, BossBrain.Area.Top);
    }

    /// <summary>Otherwise the buttons on the screen would cover a hero in a corner.</summary>
    [Fact]
    public void WhileItIsInTheSkyTheCameraStaysWithTheHero()
    {
        OpenField();
        StartFight(1);
        Boss.Brain.Cycle();
        GiveHeroManyHp();
        WaitUntil(static () => Boss.State == "leapAway");
        HeroPosition = Boss.Paint.U(BossBrain.Area.Right - 40, BossBrain.Area.Bottom + 40);
        Game.RunSeconds(2);
        Assert.InRange(Vector2.Distance(HeroPosition, Field.FieldCamera!.Camera.View.Center), 0, 1);
    }

    /// <summary>Starts a fight and waits until the boss is awake and the floor is ice.</summary>
    private void StartFight(int diff)
    {
        Assert.True(BossFight.Instance!.TestFight("penguin", diff));
        WaitUntil(static () => Boss.State == "iceCall");
    }

    /// <summary>Puts the hero into the middle of the boss's prison, and waits until he can hit the crystals around him.</summary>
    /// <returns>The middle of the prison.</returns>
    private Vector2 Imprison()
    {
        OpenField();
        StartFight(2);
        Boss.Brain.Phase2();
        Boss.Brain.Phase2();
        WaitUntil(static () => Boss.State == "prisonSafe");
        GiveHeroManyHp();
        var center = HeroPosition = Boss.Paint.U(608, 1257);
        WaitUntil(static () => Boss.State == "prisonEscape");
        return center;
    }

    /// <summary>Waits until the condition is true. Removes the boss's minions, so that they don't disturb the test.</summary>
    private void WaitUntil(Func<bool> condition) => Assert.True(Game.RunUntil(() =>
    {
        Field.Spawner!.RemoveOwned(Boss.Brain);
        return condition();
    }, 20));

    /// <summary>Returns a point with green ground, or with red ground that isn't green. Null if the pillars leave no such point.</summary>
    private Vector2? FindPoint(bool green)
    {
        for (var y = BossBrain.Area.Bottom + 30; y < Boss.Y - 150; y += 20)
        {
            for (var x = BossBrain.Area.Left + 30; x < BossBrain.Area.Right - 30; x += 20)
            {
                var point = new Vector2(x, y);
                if ((green ? IsShelter(point) : IsOpen(point)) && CanStandAt(point)) return point;
            }
        }
        return null;
    }

    /// <summary>Returns whether the hero can stand here, so that no pillar pushes him away.</summary>
    private bool CanStandAt(Vector2 point)
    {
        HeroPosition = Boss.Paint.U(point.X, point.Y);
        RunFrames();
        return Vector2.Distance(new(Boss.HeroX, Boss.HeroY), point) < 5;
    }

    private static bool IsShelter(Vector2 point) => Boss.Paint.Floor.Covers(point, IsRed) && Boss.Paint.Floor.Covers(point, IsGreen);

    private static bool IsOpen(Vector2 point) => Boss.Paint.Floor.Covers(point, IsRed) && !Boss.Paint.Floor.Covers(point, IsGreen);

    private static bool IsRed(Color c) => c.R > 1.5f * c.G;

    private static bool IsGreen(Color c) => c.G > 1.5f * c.R;
}
