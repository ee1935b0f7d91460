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
    public void TheFloorIsIceOnlyWhileItFights(string end)
    {
        OpenField();
        var lair = FieldLairs.Get("penguin")!;
        var pool = new CellPos(lair.X + 2, lair.Y + 2);
        Field.Teleport(lair.Center);
        RunFrames(2);
        World.Set(pool.X, pool.Y, new CellData { FloorKind = FloorKind.Lava });
        var middle = CellPos.FromPoint(lair.Center);
        var before = World.Get(middle);
        Fight(1);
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
    public void GreenGroundIsSafe(int rounds, string warns, float warned, string strikes)
    {
        foreach (var onGreen in (bool[])[true, false])
        {
            Vector2? found;
            do
            {
                OpenField();
                Fight(1);
                for (var i = 1; i < rounds; i++) Boss.Brain.Cycle();
                Until(() => Boss.State == warns);
                Game.RunSeconds(warned);
                GiveHeroManyHp();
                found = Spot(onGreen);
            }
            while (found == null);
            var spot = found.Value;
            GiveHeroManyHp(10_000);
            Until(() =>
            {
                if (Boss.State != warns && Boss.State != strikes) return true;
                // A new pillar may break the oldest: then he looks for another.
                if (onGreen && IsOpen(spot)) spot = Spot(green: true) ?? spot;
                // Each time, or he would glide off it.
                HeroPosition = Boss.Paint.U(spot.X, spot.Y);
                return false;
            });
            Assert.Equal(onGreen, Health.Hp == 10_000);
        }
    }

    [Fact]
    public void OneCrystalOfThePrisonBreaksAtTheFifthBlow()
    {
        var center = Imprison();
        var crystals = FieldHittables.All.Where(static h => h.CanHit).ToArray();
        Assert.Equal(8, crystals.Length);
        for (var blow = 1; blow <= 5; blow++)
        {
            Assert.All(crystals, static c => Assert.True(c.CanHit));
            foreach (var crystal in crystals) crystal.Hit(1000, true, HeroPosition);
        }
        var gap = Assert.Single(crystals, static c => !c.CanHit);

        // Through its gap he gets out, and the ice doesn't catch him.
        var hp = Health.Hp;
        HeroPosition = center + (gap.HitPos - center) * 1.4f;
        Until(static () => Boss.State == "breath");
        Assert.Equal((hp, false), (Health.Hp, Hero.IsRooted));
    }

    [Fact]
    public void WithAStaffTheWayOutOfThePrisonIsStruckBeforeAnySpell()
    {
        var center = Imprison();
        var pale = Assert.Single(FieldHittables.All, static h => h.IsHitBeforeSpells);
        // The penguin stands behind it, near enough for spells.
        var behind = Boss.Paint.Px(center + (pale.HitPos - center) * 1.8f);
        (Boss.X, Boss.Y) = (behind.X, behind.Y);
        HeroPosition = center + (pale.HitPos - center) * 0.7f;
        Hero.Object.Get<HeroStaff>()!.Kind = "sun";
        Until(() => !pale.CanHit);
        Assert.Equal("prisonEscape", Boss.State);
    }

    [Fact]
    public void WhoFreezesInThePrisonGlidesNoFartherAndIsFreeOnceItFalls()
    {
        var center = Imprison();
        Until(static () => Boss.T < 0.3f);
        GiveHeroManyHp();
        HeroPosition = center;
        Input.ReportStick(Vector2.UnitX);
        Until(static () => Boss.State == "prisonBlast");
        var frozen = HeroPosition;
        Game.RunSeconds(1);
        Input.ReportStick(default);
        Assert.True(Hero.IsRooted);
        Assert.InRange(Vector2.Distance(frozen, HeroPosition), 0, 0.1f);
        BossFight.Instance!.DebugKill();
        Assert.False(Hero.IsRooted);
    }

    [Fact]
    public void TheFirstSpikesOfTheGaleAreMarkedBeforeTheyGrow()
    {
        OpenField();
        Fight(1);
        Boss.Brain.Phase2();
        Game.RunSeconds(0.3f);
        Assert.Equal("galeIce", Boss.State);
        Vector2[] walls = [new(608, 690), new(608, 1810), new(150, 1251), new(1070, 1251)];
        var marked = Assert.Single(walls, static at => Boss.Paint.Floor.Covers(at, IsRed));
        HeroPosition = Boss.Paint.U(marked.X, marked.Y);
        GiveHeroManyHp(10_000);
        Until(static () => Boss.State == "gale");
        RunFrames(3);
        Assert.True(Health.Hp < 10_000);
    }

    [Theory]
    [InlineData(206, 180)]
    [InlineData(-206, -180)]
    [InlineData(449, 481)]
    public void WhoSteersBetweenIceAndABodyOrAWallGetsThrough(float ice, float gap)
    {
        OpenField();
        Fight(1);
        Boss.Brain.OnRoar();
        Boss.Breath(20);
        ((PenguinBrain)Boss.Brain).AddIcicle(new(Boss.X + ice, Boss.Y), 0);
        HeroPosition = Boss.Paint.U(Boss.X, BossBrain.Area.Bottom + 50);
        Game.RunSeconds(1.2f);
        GiveHeroManyHp();
        HeroPosition = Boss.Paint.U(Boss.X + gap, Boss.Y - 160);
        Input.ReportStick(Vector2.UnitY);
        Game.RunSeconds(2);
        Input.ReportStick(default);
        Assert.InRange(Boss.HeroY, Boss.Y + 60, BossBrain.Area.Top);
    }

    /// <summary>Else a hero in a corner would run under the buttons.</summary>
    [Fact]
    public void WhileItIsInTheSkyTheCameraStaysWithTheHero()
    {
        OpenField();
        Fight(1);
        Boss.Brain.Cycle();
        GiveHeroManyHp();
        Until(static () => Boss.State == "leapAway");
        HeroPosition = Boss.Paint.U(BossBrain.Area.Right - 40, BossBrain.Area.Bottom + 40);
        Game.RunSeconds(2);
        Assert.InRange(Vector2.Distance(HeroPosition, Field.FieldCamera!.Camera.View.Center), 0, 1);
    }

    /// <summary>The boss is awake, and the floor is ice.</summary>
    private void Fight(int diff)
    {
        Assert.True(BossFight.Instance!.TestFight("penguin", diff));
        Until(static () => Boss.State == "iceCall");
    }

    /// <summary>The hero stands in the middle of its prison, the crystals around him can be struck.</summary>
    /// <returns>That middle.</returns>
    private Vector2 Imprison()
    {
        OpenField();
        Fight(2);
        Boss.Brain.Phase2();
        Boss.Brain.Phase2();
        Until(static () => Boss.State == "prisonSafe");
        GiveHeroManyHp();
        var center = HeroPosition = Boss.Paint.U(608, 1257);
        Until(static () => Boss.State == "prisonEscape");
        return center;
    }

    /// <summary>Its helpers don't meddle.</summary>
    private void Until(Func<bool> so) => Assert.True(Game.RunUntil(() =>
    {
        Field.Spawner!.RemoveOwned(Boss.Brain);
        return so();
    }, 20));

    /// <summary>Some ground that is green, or red without green; null when no pillar stands well.</summary>
    private Vector2? Spot(bool green)
    {
        for (var y = BossBrain.Area.Bottom + 30; y < Boss.Y - 150; y += 20)
        {
            for (var x = BossBrain.Area.Left + 30; x < BossBrain.Area.Right - 30; x += 20)
            {
                var at = new Vector2(x, y);
                if ((green ? IsShelter(at) : IsOpen(at)) && Holds(at)) return at;
            }
        }
        return null;
    }

    /// <summary>No pillar pushes the hero away.</summary>
    private bool Holds(Vector2 at)
    {
        HeroPosition = Boss.Paint.U(at.X, at.Y);
        RunFrames();
        return Vector2.Distance(new(Boss.HeroX, Boss.HeroY), at) < 5;
    }

    private static bool IsShelter(Vector2 at) => Boss.Paint.Floor.Covers(at, IsRed) && Boss.Paint.Floor.Covers(at, IsGreen);

    private static bool IsOpen(Vector2 at) => Boss.Paint.Floor.Covers(at, IsRed) && !Boss.Paint.Floor.Covers(at, IsGreen);

    private static bool IsRed(Color c) => c.R > 1.5f * c.G;

    private static bool IsGreen(Color c) => c.G > 1.5f * c.R;
}
