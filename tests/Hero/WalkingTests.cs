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
    /// <summary>The hero walks 240 design pixels per second.</summary>
    private const float HeroCellsPerSecond = 240 / GameUnits.HtmlCellPx;

    // The hero starts in this cell. It is in solid rock, so each test clears the ground around it.
    private const int StartCellX = 1040, StartCellY = 1040;

    public WalkingTests() => OpenField();

    [Theory]
    [InlineData(1, 0, Key.Right)]
    [InlineData(0, -1, Key.S)]
    [InlineData(-0.7071f, 0.7071f, Key.A, Key.Up)]
    [InlineData(0, 0, Key.Left, Key.Right)]
    public void EveryDirectionIsEquallyFast(float x, float y, params Key[] keys)
    {
        PutHeroOnOpenGround(StartCellX, StartCellY, radius: 5);
        var start = HeroPosition;
        HoldKeys(1, keys);
        AssertNear(start + new Vector2(x, y) * HeroCellsPerSecond, HeroPosition, 0.005f);
    }

    [Fact]
    public void AKeyPressedForLessThanAFrameMovesTheHeroForOneFrame()
    {
        PutHeroOnOpenGround(StartCellX, StartCellY, radius: 5);
        var start = HeroPosition;
        Input.ReportKeyDown(Key.Right);
        Input.ReportKeyUp(Key.Right);
        RunFrames(3);
        AssertNear(start + new Vector2(HeroCellsPerSecond / 60, 0), HeroPosition, 0.0001f);
    }

    [Fact]
    public void ATiltedStickMovesTheHeroAtFullSpeedInItsDirection()
    {
        PutHeroOnOpenGround(StartCellX, StartCellY, radius: 5);
        var start = HeroPosition;
        // The stick is tilted only half of the way, which is enough for full speed.
        Input.ReportStick(new Vector2(0.3f, 0.4f));
        Game.RunSeconds(1);
        AssertNear(start + new Vector2(0.6f, 0.8f) * HeroCellsPerSecond, HeroPosition, 0.005f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ATextWarnsOfWaterOnlyWhenAWallHidesIt(bool isHidden)
    {
        PutHeroOnOpenGround(StartCellX, StartCellY, radius: 5);
        World.Set(StartCellX + 1, StartCellY, new CellData { FloorKind = FloorKind.Water });
        // A wall is drawn higher than its cell, so this one hides the water above it.
        if (isHidden) PlaceWalls((StartCellX + 1, StartCellY - 1));
        HoldKeys(0.5f, Key.Right);
        Assert.Equal(isHidden, FieldText.Instance!.HasTag(HeroController.PoolWarningTextTag));
    }

    [Fact]
    public void TheEffectsOfSlowFloorsAndStatusesMultiply()
    {
        const float JellyFactor = 0.5f, StickyFactor = 0.55f, HazardFactor = 0.45f, BossFactor = 0.5f;
        PutHeroOnOpenGround(StartCellX, StartCellY, radius: 5, FloorKind.Jelly);
        Hero.Stick(seconds: 9);
        Hero.HazardSlow(seconds: 9);
        // A boss slows the hero twice. The latest call decides how much.
        Hero.SlowFor(seconds: 9, speedFactor: 0.2f);
        Hero.SlowFor(seconds: 1, BossFactor);
        Input.ReportKeyDown(Key.Right);
        RunFrames();
        Assert.Equal(HeroCellsPerSecond * JellyFactor * StickyFactor * HazardFactor * BossFactor, Hero.Velocity.X, 0.0001f);
    }

    /// <param name="wallOffsets">Two numbers for each wall: how many cells it is to the right of the hero, and how many above him.</param>
    [Theory]
    // The hero walks diagonally: against a wall on the right, against the corner of a single cell, and into an inner corner.
    [InlineData(false, true, 1, 0, 1, 1, 1, -1)]
    [InlineData(true, false, 1, 1)]
    [InlineData(false, false, 1, 0, 1, 1, 0, 1, -1, 1)]
    public void TheBodySlidesAlongWalls(bool goesRight, bool goesUp, params int[] wallOffsets)
    {
        PutHeroOnOpenGround(StartCellX, StartCellY, radius: 3);
        foreach (var offset in wallOffsets.Chunk(2)) PlaceWalls((StartCellX + offset[0], StartCellY + offset[1]));
        // Put the hero as near to the walls as his body gets.
        HeroPosition = new Vector2(StartCellX + 1 - Hero.BodyRadius.X, StartCellY + 1 - Hero.BodyRadius.Y) - new Vector2(0.001f);
        var before = HeroPosition;
        Hero.MoveBody(new Vector2(0.1f, 0.1f));
        Assert.Equal((goesRight, goesUp), (HeroPosition.X > before.X, HeroPosition.Y > before.Y));
    }

    [Fact]
    public void TheHeroFitsThroughGapsOfOneCellButCannotEnterWater()
    {
        PutHeroOnOpenGround(StartCellX, StartCellY, radius: 4);
        // These walls leave a gap upwards and a tunnel to the right.
        PlaceWalls((StartCellX - 1, StartCellY + 1), (StartCellX + 1, StartCellY + 1), (StartCellX + 1, StartCellY - 1));
        HoldKeys(1, Key.Up);
        Assert.True(HeroPosition.Y > StartCellY + 2.5f);
        HeroPosition = new CellPos(StartCellX, StartCellY).Center;
        HoldKeys(1, Key.Right);
        Assert.True(HeroPosition.X > StartCellX + 2.5f);
        // The hero can't walk down into the water.
        World.Set(StartCellX, StartCellY - 1, new CellData { FloorKind = FloorKind.Water });
        HeroPosition = new CellPos(StartCellX, StartCellY).Center;
        HoldKeys(1, Key.Down);
        Assert.InRange(HeroPosition.Y, StartCellY, StartCellY + 0.5f);
    }

    /// <param name="distanceFromEdge">The hero's distance from the left or lower edge of the gap, which is one cell wide.</param>
    [Theory]
    [InlineData(Key.Down, 0.2f, true)]
    [InlineData(Key.Down, 0.8f, true)]
    [InlineData(Key.Down, -0.2f, false)]
    [InlineData(Key.Right, 0.1f, true)]
    public void TheHeroSlipsPastACornerIntoAGap(Key key, float distanceFromEdge, bool passes)
    {
        // The hero walks towards a gap of one cell, but stands a little to the side of it.
        PutHeroOnOpenGround(StartCellX, StartCellY, radius: 4);
        var rock = new CellData { Type = WallType.Rock };
        if (key == Key.Down)
        {
            World.Set(StartCellX - 1, StartCellY - 1, rock);
            World.Set(StartCellX + 1, StartCellY - 1, rock);
            HeroPosition = new Vector2(StartCellX + distanceFromEdge, StartCellY + 0.5f);
            HoldKeys(1.5f, key);
            Assert.Equal(passes, HeroPosition.Y < StartCellY - 1);
        }
        else
        {
            World.Set(StartCellX + 1, StartCellY - 1, rock);
            World.Set(StartCellX + 1, StartCellY + 1, rock);
            HeroPosition = new Vector2(StartCellX + 0.5f, StartCellY + distanceFromEdge);
            HoldKeys(1.5f, key);
            Assert.Equal(passes, HeroPosition.X > StartCellX + 2);
        }
    }

    /// <param name="offset">The hero's distance from the left edge of his cell, or from the lower edge when he digs to the right.</param>
    [Theory]
    [InlineData(Key.Down, 0.1f)]
    [InlineData(Key.Up, 0.9f)]
    [InlineData(Key.Right, 0.05f)]
    public void DiggingStraightAheadMakesATunnelOneCellWide(Key key, float offset)
    {
        // Wherever in his cell the hero starts, he must not need to dig a second row of cells.
        for (var y = StartCellY - 8; y <= StartCellY + 8; y++)
            for (var x = StartCellX - 8; x <= StartCellX + 8; x++) PlaceWalls((x, y));
        PutHeroOnOpenGround(StartCellX, StartCellY, radius: 1);
        HeroPosition = new Vector2(StartCellX, StartCellY) + (key == Key.Right ? new Vector2(0.5f, offset) : new Vector2(offset, 0.5f));
        var dug = new HashSet<CellPos>();
        World.CellChanged += (x, y) =>
        {
            if (!World.IsSolid(x, y)) dug.Add(new CellPos(x, y));
        };
        HoldKeys(12, key);
        Assert.InRange(dug.Count, 5, 8);
        if (key == Key.Right) Assert.All(dug, static cell => Assert.Equal(StartCellY, cell.Y));
        else Assert.All(dug, static cell => Assert.Equal(StartCellX, cell.X));
    }

    [Fact]
    public void OnIceTheHeroSpeedsUpSlowlyAndSlides()
    {
        PutHeroOnOpenGround(StartCellX, StartCellY, radius: 12, FloorKind.Ice);
        HoldKeys(0.1f, Key.Right);
        Assert.InRange(Hero.Velocity.X, 0.1f * HeroCellsPerSecond, 0.3f * HeroCellsPerSecond);
        HoldKeys(2, Key.Right);
        var topSpeed = Hero.Velocity.X;
        Assert.InRange(topSpeed, 0.95f * HeroCellsPerSecond, HeroCellsPerSecond);
        // Without a key, his speed decreases exponentially, until he is so slow that he stops.
        const float IceDeceleration = 1.6f;
        Game.RunSeconds(1);
        Assert.Equal(topSpeed * MathF.Exp(-IceDeceleration), Hero.Velocity.X, 0.01f);
        Game.RunSeconds(1);
        Assert.False(Hero.IsMoving);
    }

    [Fact]
    public void OnIceAWallStopsTheHeroForGood()
    {
        PutHeroOnOpenGround(StartCellX, StartCellY, radius: 12, FloorKind.Ice);
        HoldKeys(0.5f, Key.Right);
        var wall = CellPos.FromPoint(HeroPosition + Vector2.UnitX);
        PlaceWalls((wall.X, wall.Y));
        Game.RunSeconds(0.5f);
        Assert.Equal(Vector2.Zero, Hero.Velocity);
        World.Clear(wall.X, wall.Y, out _);
        var stopped = HeroPosition;
        Game.RunSeconds(0.5f);
        Assert.Equal(stopped, HeroPosition);
    }

    [Theory]
    [InlineData("knock")]
    [InlineData("dash")]
    [InlineData("block of ice")]
    [InlineData("vine")]
    [InlineData("faint")]
    [InlineData("teleport")]
    public void AnInterruptedHeroStopsOnIceAsOnStone(string interruption)
    {
        // The hero runs at full speed. The keys are released, and at the same moment something interrupts him.
        GameTables.Load();
        WearDashAccessory();
        foreach (var key in (Key[])[Key.Left, Key.Right, Key.Up, Key.Down])
        {
            var ends = new List<Vector2>();
            foreach (var floor in (FloorKind[])[FloorKind.Ground, FloorKind.Ice])
            {
                PutHeroOnOpenGround(StartCellX, StartCellY, radius: 12, floor);
                HoldKeys(2, key);
                var runDirection = Vector2.Normalize(Hero.Velocity);
                HeroPosition = new CellPos(StartCellX, StartCellY).Center;
                Interrupt(interruption, runDirection);
                Game.RunSeconds(3);
                ends.Add(HeroPosition);
            }
            // The hero ends at the same point on ground and on ice, so he doesn't slide after the interruption.
            AssertNear(ends[0], ends[1]);
        }
    }

    private static void WearDashAccessory()
    {
        var bag = UserDataManager.Instance.Data.Inventory;
        bag.Accs.Add(Inventory.NewItem(AccBalance.All.First(static a => a.Fix == "dash").Idx));
        bag.AccOn = bag.Accs[^1].Id;
        Inventory.NotifyChanged();
    }

    /// <param name="runDirection">The direction in which the hero runs. Hits come from there and throw him back. He also dashes back.</param>
    private void Interrupt(string interruption, Vector2 runDirection)
    {
        switch (interruption)
        {
            case "knock":
                Health.Hurt(1, HeroPosition + runDirection);
                break;
            case "dash":
                Assert.True(Hero.Object.Get<HeroDash>()!.Try(-runDirection));
                break;
            case "block of ice" or "vine":
                Hero.Root(seconds: 1, interruption == "vine" ? RootKind.Vine : RootKind.Ice);
                break;
            case "faint":
                Health.Smite(HeroPosition + runDirection);
                RunFrames(2);
                Health.ReviveHere(invincibleSeconds: 1);
                PopupManager.Instance.CloseAll(); // the question about his bag
                break;
            case "teleport":
                Hero.Teleport(HeroPosition);
                break;
            default:
                throw new ArgumentException("unknown interruption", nameof(interruption));
        }
    }

    [Fact]
    public void ALanternWithGripSpeedsTheHeroUpFasterOnIce()
    {
        GameTables.Load();
        var bag = UserDataManager.Instance.Data.Inventory;
        var lantern = LanternBalance.All.First(static l => l.AbGrip > 0);
        bag.Lanterns.Add(Inventory.NewItem(lantern.Idx));
        // The bag notes the kind of the worn lantern, not the number of the item.
        bag.LanternOn = lantern.Id;
        PutHeroOnOpenGround(StartCellX, StartCellY, radius: 12, FloorKind.Ice);
        HoldKeys(0.1f, Key.Right);
        // In each frame, the hero gains a share of the speed that he still lacks. A lantern with a grip of 1 makes this share five times as large.
        const float IceAcceleration = 2.4f;
        var sharePerFrame = IceAcceleration * (1 + 4 * lantern.AbGrip) / 60;
        var missingShareAfterSixFrames = MathF.Pow(1 - sharePerFrame, 6);
        Assert.Equal(HeroCellsPerSecond * (1 - missingShareAfterSixFrames), Hero.Velocity.X, 0.01f);
    }

    [Fact]
    public void TheHeroNeitherWalksNorMinesDuringAComic()
    {
        PutHeroOnOpenGround(StartCellX, StartCellY, radius: 1);
        World.Set(StartCellX + 1, StartCellY, CellData.Wall(WallType.Dirt, 0));
        var start = HeroPosition;
        GameField.Freeze(this); // as a comic does
        HoldKeys(3, Key.Left);
        HoldKeys(0.5f, Key.Right, Key.Space);
        Assert.Equal(start, HeroPosition);
        Assert.True(World.IsSolid(StartCellX + 1, StartCellY));
        GameField.Freeze(this, isFrozen: false);
        HoldKeys(0.2f, Key.Left);
        Assert.NotEqual(start, HeroPosition);
    }

    [Fact]
    public void AShorterRootDoesNotReplaceTheCurrentOne()
    {
        PutHeroOnOpenGround(StartCellX, StartCellY, radius: 5);
        Hero.Root(seconds: 1, RootKind.Vine);
        Hero.Root(seconds: 0.5f, RootKind.Ice);
        Assert.Equal((RootKind.Vine, 1f), (Hero.BindKind, Hero.RootMax));
        var start = HeroPosition;
        HoldKeys(0.9f, Key.Right);
        Assert.Equal(start, HeroPosition);
        HoldKeys(0.5f, Key.Right);
        Assert.True(HeroPosition.X > start.X + 0.9f);
    }

    [Fact]
    public void AHeroHeldByABossStillTurnsAndAPushMovesHimForOneFrame()
    {
        PutHeroOnOpenGround(StartCellX, StartCellY, radius: 5);
        // This is how a boss holds the hero: it multiplies his speed by 0.
        Hero.SlowFor(seconds: 1, speedFactor: 0);
        Input.ReportKeyDown(Key.Left);
        var start = HeroPosition;
        RunFrames();
        Assert.Equal((start, true), (HeroPosition, Hero.IsMoving));
        Assert.Equal(Facing.Left, Hero.Object.GetInSelfOrChildren<HeroAnimator>()!.CurrentFacing);
        Input.ReportKeyUp(Key.Left);
        // Two pushes in the same frame are added. They are velocities in cells per second, and move him in only one of the three frames.
        Hero.Push(new Vector2(6, 0));
        Hero.Push(new Vector2(0, 3));
        RunFrames(3);
        AssertNear(start + new Vector2(6, 3) / 60, HeroPosition);
    }

    [Fact]
    public void PushesDoNotAddUpWhileAPopupIsOpen()
    {
        PutHeroOnOpenGround(StartCellX, StartCellY, radius: 5);
        OpenEmptyPopup();
        var start = HeroPosition;
        for (var i = 0; i < 30; i++)
        {
            Hero.Push(new Vector2(6, 0));
            RunFrames();
        }
        PopupManager.Instance.CloseAll();
        RunFrames(3);
        // At most one push has moved him: 6 cells per second for one frame are 0.1 cells.
        AssertNear(start, HeroPosition, 0.11f);
    }

    [Fact]
    public void AHeroInsideANewObstacleIsMovedOutAndCanWalk()
    {
        PutHeroOnOpenGround(StartCellX, StartCellY, radius: 5);
        CampBlockers.Add(HeroPosition + new Vector2(0.1f, 0), radiusX: 0.32f, radiusY: 0.17f);
        Hero.MoveToFreeGround();
        var start = HeroPosition;
        HoldKeys(0.3f, Key.Left);
        Assert.True(HeroPosition.X < start.X - 0.5f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.4f)]
    [InlineData(-0.4f)]
    public void AHeroWhoWalksIntoACornerStandsStill(float stickX)
    {
        PutHeroOnOpenGround(StartCellX, StartCellY, radius: 5);
        CampBlockers.Add(HeroPosition + new Vector2(-0.6f, 1), radiusX: 0.4f, radiusY: 0.17f);
        CampBlockers.Add(HeroPosition + new Vector2(0.5f, 1.1f), radiusX: 0.4f, radiusY: 0.17f);
        Input.ReportStick(new Vector2(stickX, 1));
        Game.RunSeconds(2);
        // The hero must not tremble between the two obstacles.
        var restPosition = HeroPosition;
        for (var i = 0; i < 30; i++)
        {
            RunFrames();
            AssertNear(restPosition, HeroPosition, 0.003f);
        }
    }
}
