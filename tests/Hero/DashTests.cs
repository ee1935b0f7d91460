using Lampwarren.Engine.Inputs;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hero;

public sealed class DashTests : FieldTest
{
    private const float DashDistanceCells = 276 / GameUnits.HtmlCellPx; // 276 design pixels

    private readonly HeroDash dash;

    public DashTests()
    {
        GameTables.Load();
        OpenField();
        dash = Hero.Object.Get<HeroDash>()!;
        PutHeroOnOpenGround(1040, 1040, radius: 6);
    }

    private static void WearDashAccessory()
    {
        var bag = UserDataManager.Instance.Data.Inventory;
        bag.Accs.Add(Inventory.NewItem(AccBalance.All.First(static a => a.Fix == "dash").Idx));
        bag.AccOn2 = bag.Accs[^1].Id;
        Inventory.NotifyChanged();
    }

    private void Press(Key key)
    {
        Input.ReportKeyDown(key);
        RunFrames();
        Input.ReportKeyUp(key);
    }

    [Fact]
    public void TheHeroDashesOnlyWithTheRightAccessory()
    {
        var start = HeroPosition;
        Press(Key.LeftShift);
        Assert.False(HeroDash.Dashing);
        WearDashAccessory();
        RunFrames();
        Press(Key.LeftShift);
        Assert.True(HeroDash.Dashing);
        // The cooldown has begun: the charge rises from 0 to 1 until he can dash again.
        Assert.InRange(dash.Charge, 0, 0.01f);
        // At first, the hero only bends. Then he moves to the right, because he looks there. Then he straightens up.
        Game.RunSeconds(0.03f);
        AssertNear(start, HeroPosition);
        Game.RunSeconds(0.3f);
        AssertNear(start + new Vector2(DashDistanceCells, 0), HeroPosition);
        Assert.True(dash.Active);
        Game.RunSeconds(0.15f);
        Assert.False(dash.Active);

        // With the worn accessory, the hero can dash again 4.5 seconds after the start of a dash, instead of 5.
        Game.RunSeconds(3.9f);
        Press(Key.Space);
        Assert.False(dash.Active);
        Game.RunSeconds(0.2f);
        Assert.Equal(1, dash.Charge);
        Press(Key.Space);
        Assert.True(dash.Active);
    }

    [Fact]
    public void ADashDoesNotLeaveABossFight()
    {
        WearDashAccessory();
        Assert.True(BossFight.Instance!.Challenge("slime", difficulty: 1));
        Game.RunSeconds(3); // until the boss is awake
        // The hero stands above the gate and dashes down.
        Assert.True(dash.Try(-Vector2.UnitY));
        Game.RunSeconds(1);
        Assert.True(BossFight.Fighting);
    }

    [Fact]
    public void TheHeroDashesInTheDirectionOfTheKeysAndThenWalksOn()
    {
        WearDashAccessory();
        RunFrames();
        var start = HeroPosition;
        Input.ReportKeyDown(Key.Left);
        Input.ReportKeyDown(Key.Down);
        Press(Key.RightShift);
        Game.RunSeconds(0.28f);
        // The dash slows down towards its end, so the hero has already covered nearly the whole distance.
        AssertNear(start - Vector2.Normalize(Vector2.One) * DashDistanceCells, HeroPosition, 0.01f);
        // The dash ends 0.32 seconds after its start, because the player still holds the keys. Otherwise it would last 0.46 seconds.
        Game.RunSeconds(0.05f);
        Assert.Equal((false, true), (dash.Active, Hero.IsMoving));
    }

    [Fact]
    public void AWallStopsADashAndVinesDoNot()
    {
        WearDashAccessory();
        RunFrames();
        PlaceWalls((1042, 1040));
        // Vines hold the hero for five seconds, unless he dashes. The wall begins at x = 1042.
        Hero.Root(seconds: 5, RootKind.Vine);
        Press(Key.LeftShift);
        Game.RunSeconds(0.4f);
        Assert.InRange(HeroPosition.X, 1041.4f, 1042 - Hero.BodyRadius.X);
    }

    [Theory]
    [InlineData(1.5f)]
    [InlineData(0.3f)]
    public void ADashThroughTheGateDoesNotEndTheFightButWalkingOutDoes(float distanceToGate)
    {
        WearDashAccessory();
        Assert.True(BossFight.Instance!.TestFight("sanctuary", difficulty: 1));
        Assert.True(Game.RunUntil(static () => BossFight.Instance!.Core is { IsWakingUp: false }));
        GiveHeroManyHp();
        var lair = BossFight.Instance.Lair!;
        var gateY = lair.Y - FieldLairs.Down; // in the lower edge of the arena
        HeroPosition = new(lair.X + 0.5f, gateY + distanceToGate);
        Input.ReportKeyDown(Key.Down);
        Press(Key.LeftShift);
        Game.RunSeconds(0.3f);
        Assert.True(BossFight.Fighting);
        // After the dash, the player still steers down, so the hero walks out of the arena.
        Game.RunSeconds(0.7f);
        Assert.False(BossFight.Fighting);
    }

    [Theory]
    [InlineData(0.04f, 20, false)]
    [InlineData(0.2f, 0, true)]
    [InlineData(0.35f, 20, false)]
    public void TheHeroIsInvincibleDuringTheFastPartOfADash(float secondsIntoDash, int damage, bool isStillDashing)
    {
        WearDashAccessory();
        RunFrames();
        Press(Key.LeftShift);
        Game.RunSeconds(secondsIntoDash);
        var before = Health.Hp;
        Health.Hurt(20, HeroPosition);
        Assert.Equal(before - damage, Health.Hp);
        // A hit that costs hit points ends the dash.
        Assert.Equal(isStillDashing, dash.Active);
        // Such a hit also makes the hero invincible for a moment. A hit that misses him doesn't.
        var wasHit = damage > 0;
        Assert.Equal(wasHit ? Health.invincible : 0, Health.InvLeft);
    }

    [Fact]
    public void AnInterruptedDashLeavesNoGhostImages()
    {
        WearDashAccessory();
        RunFrames();
        SpawnIdleMonster(x: 1);
        Game.RunSeconds(0.1f);
        var combat = Hero.Object.Get<HeroCombat>()!;
        Assert.True(combat.IsActive);
        // The dash interrupts his attack, and leaves images of him behind.
        Press(Key.LeftShift);
        Assert.False(combat.IsActive);
        Game.RunSeconds(0.15f);
        Assert.Contains(Field.UnitRoot!.Children, static c => c is { Name: "DashGhost", IsActive: true });
        // An ordinary hit can't hurt a dashing hero. A smite makes him faint, which ends the dash.
        Health.Hurt(5000, HeroPosition);
        Health.Smite(HeroPosition);
        CloseFaintPopupAndLoseBag();
        // A teleport also cancels a dash that is already over. The images of the hero must fade out all the same.
        Hero.Teleport(HeroPosition);
        Game.RunSeconds(0.25f);
        Assert.DoesNotContain(Field.UnitRoot!.Children, static c => c is { Name: "DashGhost", IsActive: true });
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheMiningAnimationReturnsAfterADash(bool isWalking)
    {
        WearDashAccessory();
        for (var x = 1035; x < 1046; x++) PlaceWalls((x, 1039));
        HeroPosition = new(1040.5f, 1040.3f);
        var animator = Hero.Object.GetInSelfOrChildren<HeroAnimator>()!;
        // Whether the hero's figure was mining at each hit on a wall.
        var hasMiningAnimation = new List<bool>();
        Hero.Object.Get<HeroMiner>()!.WallHit += (_, _) => hasMiningAnimation.Add(animator.CurrentAction == HeroAction.Mine || animator.IsWalkMining);
        if (isWalking) Input.ReportKeyDown(Key.Left);
        Game.RunSeconds(0.1f);
        Press(Key.LeftShift);
        Game.RunSeconds(1.2f);
        Assert.NotEmpty(hasMiningAnimation);
        Assert.DoesNotContain(false, hasMiningAnimation);
    }
}
