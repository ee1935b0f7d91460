using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Shrines.Crystal;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Shrines;

public sealed class CrystalTests : ShrineTest
{
    [Fact]
    public void FourBrokenAltarsBreakTheGate()
    {
        var broken = 0;
        foreach (var map in FieldShrineMaps.Altars)
        {
            Break(map);
            var home = HeroPosition;
            Assert.Equal((broken, true), (Field.Shrines!.ShownTorchCount, GameField.Frozen));
            broken++;
            Assert.True(Game.RunUntil(static () => Field.Shrines!.CutAtGate, 120));
            AssertNear(new Vector2(1334.5f, 1257.4f), HeroPosition);
            Assert.False(Hero.Object.Find("Visual")!.IsActive);
            if (broken == 2)
            {
                // Whoever is thrown out now comes back to the altar.
                Field.Save!.Write(Field);
                Kill();
                AssertNear(home, HeroPosition, 0.01f);
                Assert.Equal((2, false), (Field.Shrines.ShownTorchCount, GameField.Frozen));
                continue;
            }
            Assert.True(Game.RunUntil(static () => !Field.Shrines!.InCut, 500));
            AssertNear(home, HeroPosition);
            Assert.Equal((broken, false, true), (Field.Shrines.ShownTorchCount, GameField.Frozen, Hero.Object.Find("Visual")!.IsActive));
        }
        Assert.True(Field.Shrines!.GateOpenNow);
        AssertOpen(true);
        Kill();
        AssertOpen(true);
        Assert.DoesNotContain(Altars(), static a => !a.IsBroken);
    }

    [Fact]
    public void TheFieldIsAsItWasWhenTheViewComesBackFromAGate()
    {
        Break(FieldShrineMaps.Altars[0]);
        var wall = CellPos.FromPoint(HeroPosition) + new CellPos(1, 1);
        World.Set(wall.X, wall.Y, CellData.Wall(WallType.Stone, 0));
        World.Damage(wall.X, wall.Y, 1);
        Assert.True(Game.RunUntil(static () => !Field.Shrines!.InCut, 1000));
        Assert.Equal(33, World.Get(wall).Hp);
    }

    [Fact]
    public void AGateThatWasNotSeenBreakingBreaksWhenTheHeroComes()
    {
        foreach (var map in FieldShrineMaps.Altars.Take(3)) Saved.AltarDone.Add(map.Id);
        Break(FieldShrineMaps.Altars[3]);
        Assert.True(Game.RunUntil(static () => Field.Shrines!.Cut is { IsTorchLit: true }, 300));
        Kill();
        AssertOpen(false);
        HeroPosition = new Vector2(1334.5f, 1252);
        Assert.True(Game.RunUntil(static () => Field.Shrines!.GateOpenNow, 120));
        AssertOpen(true);
        Kill();
        AssertOpen(true);
    }

    [Fact]
    public void TheBlinkingAltarLeavesAtEveryThirdBlowAndStrikesWhereItStood()
    {
        var altar = Enter(FieldShrineMaps.Altars[0]);
        Game.RunSeconds(0.1f);
        var stood = altar.HitPos;
        for (var i = 0; i < 3; i++)
        {
            Assert.True(altar.CanHit);
            altar.Hit(1, false, HeroPosition);
        }
        Assert.False(altar.CanHit || altar.Targetable);
        Field.Spawner!.ClearNear(static _ => true);
        HeroPosition = stood + new Vector2(1, 0);
        GiveHeroManyHp();
        Game.RunSeconds(0.5f);
        Assert.Equal(1_000_000, Health.Hp);
        Game.RunSeconds(0.2f);
        Assert.True(Health.Hp < 1_000_000);
        Game.RunSeconds(0.5f);
        Assert.True(altar.CanHit);
        Assert.NotEqual(stood, altar.HitPos);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void GuardsComeAgainWhenTheHeroLeftThem(bool fainted)
    {
        var altar = Enter(FieldShrineMaps.Altars[1]);
        Assert.Equal(3, Monster.Active.Count);
        KillAll();
        Game.RunSeconds(2);
        Assert.Equal((4, 4), (altar.Hp, Monster.Active.Count));
        if (fainted) Faint();
        else HeroPosition -= new Vector2(0, 12);
        RunFrames();
        Assert.Empty(Monster.Active);
        Enter(FieldShrineMaps.Altars[1]);
        Assert.Equal((4, 4), (altar.Hp, Monster.Active.Count));
    }

    [Fact]
    public void OnlyGuardsWhoWereBeatenCount()
    {
        var altar = Enter(FieldShrineMaps.Altars[1]);
        Monster.Active[0].Damage(1_000_000, false, HeroPosition, 0, false);
        Field.Spawner!.ClearNear(static _ => true);
        Game.RunSeconds(2);
        Assert.Equal((5, 3), (altar.Hp, Monster.Active.Count));
        KillAll();
        Game.RunSeconds(2);
        Assert.Equal((4, 4), (altar.Hp, Monster.Active.Count));
    }

    [Fact]
    public void WhoLiesFaintedAsTheLastGuardFallsStaysLyingUntilHeWakesAtHome()
    {
        var altar = Enter(FieldShrineMaps.Altars[1]);
        Assert.True(Game.RunUntil(() =>
        {
            if (altar.Hp > 1) KillAll();
            return altar.Hp == 1 && Monster.Active.Count > 0;
        }, 3000));
        Health.Smite(HeroPosition);
        DropBagAfterFaint();
        Assert.True(Game.RunUntil(static () =>
        {
            KillAll();
            return Field.Shrines!.CutAtGate;
        }, 300));
        var pose = Hero.Object.GetInSelfOrChildren<HeroAnimator>()!;
        Assert.Equal((true, HeroAction.Die), (Health.IsDown, pose.CurrentAction));
        Assert.True(Game.RunUntil(static () => !Field.Shrines!.InCut, 500));
        Assert.Equal((true, HeroAction.Die), (Health.IsDown, pose.CurrentAction));
        Assert.True(Game.RunUntil(static () => !Health.IsDown, 300));
        AssertNear(Field.HomeSpot, HeroPosition);
        Assert.Equal(HeroAction.Idle, pose.CurrentAction);
    }

    private static IEnumerable<Altar> Altars() => FieldHittables.All.OfType<Altar>();

    private static void KillAll()
    {
        foreach (var monster in Monster.Active.ToArray()) monster.Damage(1_000_000, false, HeroPosition, 0, false);
    }

    private Altar Enter(FieldShrineMaps.Map map)
    {
        HeroPosition = new Vector2(map.Ax, map.Ay - 3);
        RunFrames(2);
        var altar = Altars().Single(a => a.Map == map);
        Assert.True(altar.IsFighting);
        return altar;
    }

    private void Break(FieldShrineMaps.Map map)
    {
        var altar = Enter(map);
        Assert.True(Game.RunUntil(() =>
        {
            if (altar.CanHit) altar.Hit(1, false, HeroPosition);
            else KillAll();
            return altar.IsBroken;
        }, 3000));
        Assert.True(Field.Shrines!.InCut);
    }

    private static void AssertOpen(bool open)
    {
        for (var x = 1332; x <= 1336; x++) Assert.Equal(!open, World.IsSolid(x, 1260));
    }
}
