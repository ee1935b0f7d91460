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
            Assert.True(GameField.Frozen);
            // The torch for this altar is lit later, when the cutscene shows the gate.
            Assert.Equal(brokenCount, Field.Shrines!.ShownTorchCount);
            brokenCount++;

            // The cutscene moves the hero to the gate, where he is invisible.
            Assert.True(Game.RunUntil(static () => IsCutsceneAtGate, maxSeconds: 120));
            AssertNear(new Vector2(1334.5f, 1257.4f), HeroPosition);
            Assert.False(Hero.Object.Find("Visual")!.IsActive);
            if (brokenCount == 2)
            {
                // If the game is killed now, the hero is back at the altar after the restart.
                Field.Save!.Write(Field);
                RestartGameFromSaveFile();
                AssertNear(altarPosition, HeroPosition, 0.01f);
                Assert.Equal(2, Field.Shrines.ShownTorchCount);
                Assert.False(GameField.Frozen);
                continue;
            }

            Assert.True(Game.RunUntil(static () => !IsCutscenePlaying, maxSeconds: 500));
            AssertNear(altarPosition, HeroPosition);
            Assert.Equal(brokenCount, Field.Shrines.ShownTorchCount);
            Assert.False(GameField.Frozen);
            Assert.True(Hero.Object.Find("Visual")!.IsActive);
        }
        Assert.True(Field.Shrines!.GateOpenNow);
        AssertGateOpen(true);
        RestartGameFromSaveFile();
        AssertGateOpen(true);
        Assert.DoesNotContain(ListAltars(), static altar => !altar.IsBroken);
    }

    [Fact]
    public void ADamagedWallIsStillDamagedWhenTheCameraReturnsFromTheGate()
    {
        // This starts a cutscene. While the camera is at the gate, the cave around the altar is unloaded. That must not repair its walls.
        BreakAltar(FieldShrineMaps.Altars[0]);
        var wall = CellPos.FromPoint(HeroPosition) + new CellPos(1, 1);
        World.Set(wall.X, wall.Y, CellData.Wall(WallType.Stone, need: 0));
        World.Damage(wall.X, wall.Y, 1);
        Assert.True(Game.RunUntil(static () => !IsCutscenePlaying, maxSeconds: 1000));
        // Stone has 34 hit points.
        Assert.Equal(33, World.Get(wall).Hp);
    }

    [Fact]
    public void AfterARestartTheGateBreaksWhenTheHeroComes()
    {
        // Only the last altar is left. Its torch burns already, but the gate isn't broken yet when the game is killed.
        foreach (var map in FieldShrineMaps.Altars.Take(3)) SavedCave.AltarDone.Add(map.Id);
        BreakAltar(FieldShrineMaps.Altars[3]);
        Assert.True(Game.RunUntil(static () => Field.Shrines!.Cut is { IsTorchLit: true }, maxSeconds: 300));
        RestartGameFromSaveFile();
        AssertGateOpen(false);
        // The hero comes to the gate.
        HeroPosition = new Vector2(1334.5f, 1252);
        Assert.True(Game.RunUntil(static () => Field.Shrines!.GateOpenNow, maxSeconds: 120));
        AssertGateOpen(true);
        RestartGameFromSaveFile();
        AssertGateOpen(true);
    }

    /// <summary>This altar jumps from one pedestal to another. Where it stood, spikes come out of the ground after 0.6 seconds.</summary>
    [Fact]
    public void AfterThreeHitsTheAltarJumpsAwayAndSpikesRiseWhereItStood()
    {
        var altar = GoToAltar(FieldShrineMaps.Altars[0]);
        Game.RunSeconds(0.1f);
        var oldPosition = altar.HitPos;
        for (var i = 0; i < 3; i++)
        {
            Assert.True(altar.CanHit);
            altar.Hit(damage: 1, big: false, HeroPosition);
        }
        Assert.False(altar.CanHit);
        Assert.False(altar.Targetable);
        // Nothing but the spikes may hurt the hero.
        Field.Spawner!.ClearNear(static _ => true);
        HeroPosition = oldPosition + new Vector2(1, 0);
        GiveHeroManyHp();
        Game.RunSeconds(0.5f);
        Assert.Equal(Health.MaxHp, Health.Hp);
        Game.RunSeconds(0.2f);
        Assert.True(Health.Hp < Health.MaxHp);
        Game.RunSeconds(0.5f);
        Assert.True(altar.CanHit);
        Assert.NotEqual(oldPosition, altar.HitPos);
    }

    /// <summary>This altar can't be hit. It loses one of its five hit points for each wave of guards that the hero has beaten.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void GuardsReturnAfterTheHeroHasLeftThem(bool isFainting)
    {
        var altar = GoToAltar(FieldShrineMaps.Altars[1]);
        Assert.Equal(3, Monster.Active.Count);
        KillAllMonsters();
        Game.RunSeconds(2);
        // The first wave is beaten, so the altar has 4 of its 5 hit points left. The 4 guards of the second wave have come.
        Assert.Equal((4, 4), (altar.Hp, Monster.Active.Count));
        if (isFainting) Faint();
        else HeroPosition -= new Vector2(0, 12);
        RunFrames();
        Assert.Empty(Monster.Active);
        // The second wave comes again.
        GoToAltar(FieldShrineMaps.Altars[1]);
        Assert.Equal((4, 4), (altar.Hp, Monster.Active.Count));
    }

    [Fact]
    public void AnAltarLosesAHitPointOnlyWhenAllGuardsOfAWaveWereKilled()
    {
        // One of the three guards is killed, but the others are only removed. So the same wave comes again.
        var altar = GoToAltar(FieldShrineMaps.Altars[1]);
        Monster.Active[0].Damage(1_000_000, isHeavy: false, HeroPosition, knockbackFactor: 0, isCritical: false);
        Field.Spawner!.ClearNear(static _ => true);
        Game.RunSeconds(2);
        Assert.Equal((5, 3), (altar.Hp, Monster.Active.Count));
        // Now the hero kills the whole wave. The altar loses a hit point, and the second wave comes.
        KillAllMonsters();
        Game.RunSeconds(2);
        Assert.Equal((4, 4), (altar.Hp, Monster.Active.Count));
    }

    /// <summary>The last guard may die after the hero, for example by poison. Then the altar breaks, and the cutscene begins while he lies there.</summary>
    [Fact]
    public void AFaintedHeroStaysDownDuringTheCutsceneAndWakesAtHome()
    {
        var altar = GoToAltar(FieldShrineMaps.Altars[1]);
        // Beat all waves but the last one. Each beaten wave costs the altar a hit point.
        Assert.True(Game.RunUntil(() =>
        {
            if (altar.Hp > 1) KillAllMonsters();
            return altar.Hp == 1 && Monster.Active.Count > 0;
        }, maxSeconds: 3000));

        Health.Smite(HeroPosition);
        CloseFaintPopupAndLoseBag();
        // The last guards die after the hero.
        Assert.True(Game.RunUntil(static () =>
        {
            KillAllMonsters();
            return IsCutsceneAtGate;
        }, maxSeconds: 300));
        // He stays down during the cutscene and after it.
        var animator = Hero.Object.GetInSelfOrChildren<HeroAnimator>()!;
        Assert.Equal((true, HeroAction.Die), (Health.IsDown, animator.CurrentAction));
        Assert.True(Game.RunUntil(static () => !IsCutscenePlaying, maxSeconds: 500));
        Assert.Equal((true, HeroAction.Die), (Health.IsDown, animator.CurrentAction));
        Assert.True(Game.RunUntil(static () => !Health.IsDown, maxSeconds: 300));
        AssertNear(Field.HomeSpot, HeroPosition);
        Assert.Equal(HeroAction.Idle, animator.CurrentAction);
    }

    private static IEnumerable<Altar> ListAltars() => FieldHittables.All.OfType<Altar>();

    private Altar GoToAltar(FieldShrineMaps.Map map)
    {
        HeroPosition = new Vector2(map.Ax, map.Ay - 3);
        RunFrames(2);
        var altar = ListAltars().Single(a => a.Map == map);
        Assert.True(altar.IsFighting);
        return altar;
    }

    private void BreakAltar(FieldShrineMaps.Map map)
    {
        var altar = GoToAltar(map);
        Assert.True(Game.RunUntil(() =>
        {
            // An altar with guards can't be hit. It breaks when all of them are dead.
            if (altar.CanHit) altar.Hit(damage: 1, big: false, HeroPosition);
            else KillAllMonsters();
            return altar.IsBroken;
        }, maxSeconds: 3000));
        Assert.True(IsCutscenePlaying);
    }

    private static void AssertGateOpen(bool isOpen)
    {
        for (var x = 1332; x <= 1336; x++) Assert.Equal(!isOpen, World.IsSolid(x, 1260));
    }
}
