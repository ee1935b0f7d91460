using Lampwarren.Engine.Inputs;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hero;

public sealed class WalkingTests : FieldTest
{
    private const float Speed = 240 / 86.4f;

    // A cell in solid rock. Each test clears the ground around it.
    private const int X = 1040, Y = 1040;

    public WalkingTests() => OpenField();

    [Theory]
    [InlineData(1, 0, Key.Right)]
    [InlineData(0, -1, Key.S)]
    [InlineData(-0.7071f, 0.7071f, Key.A, Key.Up)]
    [InlineData(0, 0, Key.Left, Key.Right)]
    public void EveryDirectionIsEquallyFast(float x, float y, params Key[] keys)
    {
        PutHeroOnOpenGround(X, Y, 5);
        var start = HeroPosition;
        HoldKeys(1, keys);
        AssertNear(start + new Vector2(x, y) * Speed, HeroPosition, 0.005f);
    }

    [Fact]
    public void AKeyPressedForLessThanAFrameMovesTheHeroForOneFrame()
    {
        PutHeroOnOpenGround(X, Y, 5);
        var start = HeroPosition;
        Input.ReportKeyDown(Key.Right);
        Input.ReportKeyUp(Key.Right);
        RunFrames(3);
        AssertNear(start + new Vector2(Speed / 60, 0), HeroPosition, 0.0001f);
    }

    [Fact]
    public void ATiltedStickMovesTheHeroAtFullSpeedInItsDirection()
    {
        PutHeroOnOpenGround(X, Y, 5);
        var start = HeroPosition;
        Input.ReportStick(new Vector2(0.3f, 0.4f));
        Game.RunSeconds(1);
        AssertNear(start + new Vector2(0.6f, 0.8f) * Speed, HeroPosition, 0.005f);
    }

    /// <summary>The hero doesn't mention a pool that the player can see.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheHeroMentionsAPoolOnlyWhenAWallHidesIt(bool isHidden)
    {
        PutHeroOnOpenGround(X, Y, 5);
        World.Set(X + 1, Y, new CellData { FloorKind = FloorKind.Water });
        if (isHidden) PlaceWalls((X + 1, Y - 1));
        HoldKeys(0.5f, Key.Right);
        Assert.Equal(isHidden, FieldText.Instance!.HasTag(HeroController.PoolWarningTextTag));
    }

    [Fact]
    public void TheEffectsOfSlowFloorsAndStatusesMultiply()
    {
        PutHeroOnOpenGround(X, Y, 5, FloorKind.Jelly);
        Hero.Stick(9);
        Hero.HazardSlow(9);
        Hero.SlowFor(9, 0.2f);
        Hero.SlowFor(1, 0.5f);
        Input.ReportKeyDown(Key.Right);
        RunFrames();
        Assert.Equal(Speed * 0.5f * 0.55f * 0.45f * 0.5f, Hero.Velocity.X, 0.0001f);
    }

    [Theory]
    // The hero walks diagonally: against a wall on the right, against the corner of a single cell, and into an inner corner.
    [InlineData(false, true, 1, 0, 1, 1, 1, -1)]
    [InlineData(true, false, 1, 1)]
    [InlineData(false, false, 1, 0, 1, 1, 0, 1, -1, 1)]
    public void TheBodySlidesAlongWalls(bool goesRight, bool goesUp, params int[] walls)
    {
        PutHeroOnOpenGround(X, Y, 3);
        for (var i = 0; i < walls.Length; i += 2) PlaceWalls((X + walls[i], Y + walls[i + 1]));
        // Put the hero as near to the walls as his body gets.
        HeroPosition = new Vector2(X + 1 - Hero.BodyRadius.X, Y + 1 - Hero.BodyRadius.Y) - new Vector2(0.001f);
        var before = HeroPosition;
        Hero.MoveBody(new Vector2(0.1f, 0.1f));
        Assert.Equal((goesRight, goesUp), (HeroPosition.X > before.X, HeroPosition.Y > before.Y));
    }

    [Fact]
    public void TheHeroFitsThroughGapsOfOneCellButCannotEnterWater()
    {
        PutHeroOnOpenGround(X, Y, 4);
        // These walls leave a gap upwards and a tunnel to the right.
        PlaceWalls((X - 1, Y + 1), (X + 1, Y + 1), (X + 1, Y - 1));
        HoldKeys(1, Key.Up);
        Assert.True(HeroPosition.Y > Y + 2.5f);
        HeroPosition = new CellPos(X, Y).Center;
        HoldKeys(1, Key.Right);
        Assert.True(HeroPosition.X > X + 2.5f);
        World.Set(X, Y - 1, new CellData { FloorKind = FloorKind.Water });
        HeroPosition = new CellPos(X, Y).Center;
        HoldKeys(1, Key.Down);
        Assert.InRange(HeroPosition.Y, Y, Y + 0.5f);
    }

    /// <summary>The hero walks towards a gap of one cell, but stands a little to the side of it.</summary>
    [Theory]
    [InlineData(Key.Down, 0.2f, true)]
    [InlineData(Key.Down, 0.8f, true)]
    [InlineData(Key.Down, -0.2f, false)]
    [InlineData(Key.Right, 0.1f, true)]
    public void TheHeroSlipsPastACornerIntoAGap(Key key, float offset, bool passes)
    {
        PutHeroOnOpenGround(X, Y, 4);
        var down = key == Key.Down;
        foreach (var side in (int[])[-1, 1])
            World.Set(down ? X + side : X + 1, down ? Y - 1 : Y + side, new CellData { Type = WallType.Rock });
        HeroPosition = new Vector2(X, Y) + (down ? new Vector2(offset, 0.5f) : new Vector2(0.5f, offset));
        HoldKeys(1.5f, key);
        Assert.Equal(passes, down ? HeroPosition.Y < Y - 1 : HeroPosition.X > X + 2);
    }

    /// <summary>Wherever in his cell the hero starts, he must not need to dig a second row of cells.</summary>
    [Theory]
    [InlineData(Key.Down, 0.1f)]
    [InlineData(Key.Up, 0.9f)]
    [InlineData(Key.Right, 0.05f)]
    public void DiggingStraightAheadMakesATunnelOneCellWide(Key key, float offset)
    {
        for (var y = Y - 8; y <= Y + 8; y++)
            for (var x = X - 8; x <= X + 8; x++) PlaceWalls((x, y));
        PutHeroOnOpenGround(X, Y, 1);
        HeroPosition = new Vector2(X, Y) + (key == Key.Right ? new Vector2(0.5f, offset) : new Vector2(offset, 0.5f));
        var dug = new HashSet<CellPos>();
        World.CellChanged += (x, y) => { if (!World.IsSolid(x, y)) dug.Add(new CellPos(x, y)); };
        HoldKeys(12, key);
        Assert.InRange(dug.Count, 5, 8);
        Assert.All(dug, cell => Assert.Equal(key == Key.Right ? Y : X, key == Key.Right ? cell.Y : cell.X));
    }

    [Fact]
    public void OnIceTheHeroSpeedsUpSlowlySlidesAndStopsAtAWall()
    {
        PutHeroOnOpenGround(X, Y, 12, FloorKind.Ice);
        HoldKeys(0.1f, Key.Right);
        Assert.InRange(Hero.Velocity.X, 0.1f * Speed, 0.3f * Speed);
        HoldKeys(2, Key.Right);
        var topSpeed = Hero.Velocity.X;
        Assert.InRange(topSpeed, 0.95f * Speed, Speed);
        Game.RunSeconds(1);
        Assert.Equal(topSpeed * MathF.Exp(-1.6f), Hero.Velocity.X, 0.01f);
        Game.RunSeconds(1);
        Assert.False(Hero.IsMoving);

        HoldKeys(0.5f, Key.Right);
        PlaceWalls(((int)HeroPosition.X + 1, (int)HeroPosition.Y));
        Game.RunSeconds(0.5f);
        Assert.Equal(Vector2.Zero, Hero.Velocity);
        World.Clear((int)HeroPosition.X + 1, (int)HeroPosition.Y, out _);
        var stopped = HeroPosition;
        Game.RunSeconds(0.5f);
        Assert.Equal(stopped, HeroPosition);
    }

    /// <summary>The hero runs at full speed, then all keys are released.</summary>
    [Theory]
    [InlineData("knock")]
    [InlineData("dash")]
    [InlineData("block of ice")]
    [InlineData("vine")]
    [InlineData("faint")]
    [InlineData("teleport")]
    public void AnInterruptedHeroStopsOnIceAsOnStone(string interruption)
    {
        GameTables.Load();
        var bag = UserDataManager.Instance.Data.Inventory;
        bag.Accs.Add(Inventory.NewItem(AccBalance.All.First(static a => a.Fix == "dash").Idx));
        bag.AccOn = bag.Accs[^1].Id;
        Inventory.NotifyChanged();
        foreach (var key in (Key[])[Key.Left, Key.Right, Key.Up, Key.Down])
        {
            var ends = new List<Vector2>();
            foreach (var floor in (FloorKind[])[FloorKind.Ground, FloorKind.Ice])
            {
                PutHeroOnOpenGround(X, Y, 12, floor);
                HoldKeys(2, key);
                var direction = Vector2.Normalize(Hero.Velocity);
                HeroPosition = new CellPos(X, Y).Center;
                Interrupt(interruption, direction);
                Game.RunSeconds(3);
                ends.Add(HeroPosition);
            }
            AssertNear(ends[0], ends[1]);
        }
    }

    private void Interrupt(string interruption, Vector2 direction)
    {
        switch (interruption)
        {
            case "knock":
                Health.Hurt(1, HeroPosition + direction);
                break;
            case "dash":
                Assert.True(Hero.Object.Get<HeroDash>()!.Try(-direction));
                break;
            case "block of ice" or "vine":
                Hero.Root(1, interruption == "vine" ? RootKind.Vine : RootKind.Ice);
                break;
            case "faint":
                Health.Smite(HeroPosition + direction);
                RunFrames(2);
                Health.ReviveHere(1);
                PopupManager.Instance.CloseAll();
                break;
            default:
                Hero.Teleport(HeroPosition);
                break;
        }
    }

    [Fact]
    public void ALanternWithGripSpeedsTheHeroUpFasterOnIce()
    {
        GameTables.Load();
        var bag = UserDataManager.Instance.Data.Inventory;
        var lantern = LanternBalance.All.First(static l => l.AbGrip > 0);
        bag.Lanterns.Add(Inventory.NewItem(lantern.Idx));
        bag.LanternOn = lantern.Id;
        PutHeroOnOpenGround(X, Y, 12, FloorKind.Ice);
        HoldKeys(0.1f, Key.Right);
        Assert.Equal(Speed * (1 - MathF.Pow(1 - 2.4f * (1 + 4 * lantern.AbGrip) / 60, 6)), Hero.Velocity.X, 0.01f);
    }

    [Fact]
    public void TheHeroNeitherWalksNorMinesDuringAComic()
    {
        PutHeroOnOpenGround(X, Y, 1);
        World.Set(X + 1, Y, CellData.Wall(WallType.Dirt, 0));
        var start = HeroPosition;
        GameField.Freeze(this);
        HoldKeys(3, Key.Left);
        HoldKeys(0.5f, Key.Right, Key.Space);
        Assert.Equal((start, true), (HeroPosition, World.IsSolid(X + 1, Y)));
        GameField.Freeze(this, false);
        HoldKeys(0.2f, Key.Left);
        Assert.NotEqual(start, HeroPosition);
    }

    [Fact]
    public void AShorterRootDoesNotReplaceTheCurrentOne()
    {
        PutHeroOnOpenGround(X, Y, 5);
        Hero.Root(1, RootKind.Vine);
        Hero.Root(0.5f, RootKind.Ice);
        Assert.Equal((RootKind.Vine, 1f), (Hero.BindKind, Hero.RootMax));
        var start = HeroPosition;
        HoldKeys(0.9f, Key.Right);
        Assert.Equal(start, HeroPosition);
        HoldKeys(0.5f, Key.Right);
        Assert.True(HeroPosition.X > start.X + 0.9f);
    }

    [Fact]
    public void AHeldHeroStillTurnsAndAPushMovesHimForOneFrame()
    {
        PutHeroOnOpenGround(X, Y, 5);
        Hero.SlowFor(1, 0);
        Input.ReportKeyDown(Key.Left);
        var start = HeroPosition;
        RunFrames();
        Assert.Equal((start, true, Facing.Left), (HeroPosition, Hero.IsMoving, Hero.Object.GetInSelfOrChildren<HeroAnimator>()!.CurrentFacing));
        Input.ReportKeyUp(Key.Left);
        Hero.Push(new Vector2(6, 0));
        Hero.Push(new Vector2(0, 3));
        RunFrames(3);
        AssertNear(start + new Vector2(0.1f, 0.05f), HeroPosition);
    }

    [Fact]
    public void PushesDoNotAddUpWhileAPopupIsOpen()
    {
        PutHeroOnOpenGround(X, Y, 5);
        OpenEmptyPopup();
        var start = HeroPosition;
        for (var i = 0; i < 30; i++)
        {
            Hero.Push(new Vector2(6, 0));
            RunFrames();
        }
        PopupManager.Instance.CloseAll();
        RunFrames(3);
        AssertNear(start, HeroPosition, 0.11f);
    }

    [Fact]
    public void AHeroInsideANewObstacleIsMovedOutAndCanWalk()
    {
        PutHeroOnOpenGround(X, Y, 5);
        CampBlockers.Add(HeroPosition + new Vector2(0.1f, 0), 0.32f, 0.17f);
        Hero.MoveToFreeGround();
        var start = HeroPosition;
        HoldKeys(0.3f, Key.Left);
        Assert.True(HeroPosition.X < start.X - 0.5f);
    }

    /// <summary>The hero walks into the corner between two obstacles of the camp, straight or at an angle.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.4f)]
    [InlineData(-0.4f)]
    public void AHeroWhoWalksIntoACornerStandsStill(float stickX)
    {
        PutHeroOnOpenGround(X, Y, 5);
        CampBlockers.Add(HeroPosition + new Vector2(-0.6f, 1), 0.4f, 0.17f);
        CampBlockers.Add(HeroPosition + new Vector2(0.5f, 1.1f), 0.4f, 0.17f);
        Input.ReportStick(new Vector2(stickX, 1));
        Game.RunSeconds(2);
        var restPosition = HeroPosition;
        for (var i = 0; i < 30; i++)
        {
            RunFrames();
            AssertNear(restPosition, HeroPosition, 0.003f);
        }
    }
}
