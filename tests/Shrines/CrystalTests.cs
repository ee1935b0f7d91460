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
        var brokenCount = 0;
        foreach (var map in FieldShrineMaps.Altars)
        {
            BreakAltar(map);
            var altarPosition = HeroPosition;
            Assert.Equal((brokenCount, true), (Field.Shrines!.ShownTorchCount, GameField.Frozen));
            brokenCount++;
            Assert.True(Game.RunUntil(static () => Field.Shrines!.CutAtGate, 120));
            AssertNear(new Vector2(1334.5f, 1257.4f), HeroPosition);
            Assert.False(Hero.Object.Find("Visual")!.IsActive);
            if (brokenCount == 2)
            {
                // If the game is killed now, the hero is back at the altar after the restart.
                Field.Save!.Write(Field);
                KillAndRestartGame();
                AssertNear(altarPosition, HeroPosition, 0.01f);
                Assert.Equal((2, false), (Field.Shrines.ShownTorchCount, GameField.Frozen));
                continue;
            }
            Assert.True(Game.RunUntil(static () => !Field.Shrines!.InCut, 500));
            AssertNear(altarPosition, HeroPosition);
            Assert.Equal((brokenCount, false, true), (Field.Shrines.ShownTorchCount, GameField.Frozen, Hero.Object.Find("Visual")!.IsActive));
        }
        Assert.True(Field.Shrines!.GateOpenNow);
        AssertGateOpen(true);
        KillAndRestartGame();
        AssertGateOpen(true);
        Assert.DoesNotContain(Altars(), static a => !a.IsBroken);
    }

    [Fact]
    public void TheFieldIsUnchangedWhenTheCameraReturnsFromTheGate()
    {
        BreakAltar(FieldShrineMaps.Altars[0]);
        var wall = CellPos.FromPoint(HeroPosition) + new CellPos(1, 1);
        World.Set(wall.X, wall.Y, CellData.Wall(WallType.Stone, 0));
        World.Damage(wall.X, wall.Y, 1);
        Assert.True(Game.RunUntil(static () => !Field.Shrines!.InCut, 1000));
        Assert.Equal(33, World.Get(wall).Hp);
    }

    [Fact]
    public void AGateWhoseBreakingWasInterruptedBreaksWhenTheHeroComes()
    {
        foreach (var map in FieldShrineMaps.Altars.Take(3)) Saved.AltarDone.Add(map.Id);
        BreakAltar(FieldShrineMaps.Altars[3]);
        Assert.True(Game.RunUntil(static () => Field.Shrines!.Cut is { IsTorchLit: true }, 300));
        KillAndRestartGame();
        AssertGateOpen(false);
        HeroPosition = new Vector2(1334.5f, 1252);
        Assert.True(Game.RunUntil(static () => Field.Shrines!.GateOpenNow, 120));
        AssertGateOpen(true);
        KillAndRestartGame();
        AssertGateOpen(true);
    }

    [Fact]
    public void TheBlinkingAltarMovesAwayAfterThreeHitsAndStrikesWhereItStood()
    {
        var altar = GoToAltar(FieldShrineMaps.Altars[0]);
        Game.RunSeconds(0.1f);
        var oldPosition = altar.HitPos;
        for (var i = 0; i < 3; i++)
        {
            Assert.True(altar.CanHit);
            altar.Hit(damage: 1, big: false, HeroPosition);
        }
        Assert.False(altar.CanHit || altar.Targetable);
        Field.Spawner!.ClearNear(static _ => true);
        HeroPosition = oldPosition + new Vector2(1, 0);
        GiveHeroManyHp();
        Game.RunSeconds(0.5f);
        Assert.Equal(1_000_000, Health.Hp);
        Game.RunSeconds(0.2f);
        Assert.True(Health.Hp < 1_000_000);
        Game.RunSeconds(0.5f);
        Assert.True(altar.CanHit);
        Assert.NotEqual(oldPosition, altar.HitPos);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void GuardsReturnAfterTheHeroHasLeftThem(bool isFainting)
    {
        var altar = GoToAltar(FieldShrineMaps.Altars[1]);
        Assert.Equal(3, Monster.Active.Count);
        KillAllMonsters();
        Game.RunSeconds(2);
        Assert.Equal((4, 4), (altar.Hp, Monster.Active.Count));
        if (isFainting) Faint();
        else HeroPosition -= new Vector2(0, 12);
        RunFrames();
        Assert.Empty(Monster.Active);
        GoToAltar(FieldShrineMaps.Altars[1]);
        Assert.Equal((4, 4), (altar.Hp, Monster.Active.Count));
    }

    [Fact]
    public void OnlyDefeatedGuardsCount()
    {
        var altar = GoToAltar(FieldShrineMaps.Altars[1]);
        Monster.Active[0].Damage(1_000_000, isHeavy: false, HeroPosition, knockbackFactor: 0, isCritical: false);
        Field.Spawner!.ClearNear(static _ => true);
        Game.RunSeconds(2);
        Assert.Equal((5, 3), (altar.Hp, Monster.Active.Count));
        KillAllMonsters();
        Game.RunSeconds(2);
        Assert.Equal((4, 4), (altar.Hp, Monster.Active.Count));
    }

    [Fact]
    public void AHeroWhoFaintsBeforeTheLastGuardFallsStaysDownUntilHeWakesAtHome()
    {
        var altar = GoToAltar(FieldShrineMaps.Altars[1]);
        Assert.True(Game.RunUntil(() =>
        {
            if (altar.Hp > 1) KillAllMonsters();
            return altar.Hp == 1 && Monster.Active.Count > 0;
        }, 3000));
        Health.Smite(HeroPosition);
        DropBagAfterFaint();
        Assert.True(Game.RunUntil(static () =>
        {
            KillAllMonsters();
            return Field.Shrines!.CutAtGate;
        }, 300));
        var animator = Hero.Object.GetInSelfOrChildren<HeroAnimator>()!;
        Assert.Equal((true, HeroAction.Die), (Health.IsDown, animator.CurrentAction));
        Assert.True(Game.RunUntil(static () => !Field.Shrines!.InCut, 500));
        Assert.Equal((true, HeroAction.Die), (Health.IsDown, animator.CurrentAction));
        Assert.True(Game.RunUntil(static () => !Health.IsDown, 300));
        AssertNear(Field.HomeSpot, HeroPosition);
        Assert.Equal(HeroAction.Idle, animator.CurrentAction);
    }

    private static IEnumerable<Altar> Altars() => FieldHittables.All.OfType<Altar>();

    private static void KillAllMonsters()
    {
        foreach (var monster in Monster.Active.ToArray()) monster.Damage(1_000_000, isHeavy: false, HeroPosition, knockbackFactor: 0, isCritical: false);
    }

    private Altar GoToAltar(FieldShrineMaps.Map map)
    {
        HeroPosition = new Vector2(map.Ax, map.Ay - 3);
        RunFrames(2);
        var altar = Altars().Single(a => a.Map == map);
        Assert.True(altar.IsFighting);
        return altar;
    }

    private void BreakAltar(FieldShrineMaps.Map map)
    {
        var altar = GoToAltar(map);
        Assert.True(Game.RunUntil(() =>
        {
            if (altar.CanHit) altar.Hit(damage: 1, big: false, HeroPosition);
            else KillAllMonsters();
            return altar.IsBroken;
        }, 3000));
        Assert.True(Field.Shrines!.InCut);
    }

    private static void AssertGateOpen(bool isOpen)
    {
        for (var x = 1332; x <= 1336; x++) Assert.Equal(!isOpen, World.IsSolid(x, 1260));
    }
}
