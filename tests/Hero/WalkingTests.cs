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

    // Somewhere in solid rock: each test clears its own ground.
    private const int X = 1040, Y = 1040;

    public WalkingTests() => Begin();

    [Theory]
    [InlineData(1, 0, Key.Right)]
    [InlineData(0, -1, Key.S)]
    [InlineData(-0.7071f, 0.7071f, Key.A, Key.Up)]
    [InlineData(0, 0, Key.Left, Key.Right)]
    public void EveryDirectionIsEquallyFast(float x, float y, params Key[] keys)
    {
        Clear(X, Y, 5);
        var start = Here;
        Hold(1, keys);
        Near(start + new Vector2(x, y) * Speed, Here, 0.005f);
    }

    [Fact]
    public void ATapThatIsOverWithinAFrameIsAStepOfOneFrame()
    {
        Clear(X, Y, 5);
        var start = Here;
        Input.ReportKeyDown(Key.Right);
        Input.ReportKeyUp(Key.Right);
        Frames(3);
        Near(start + new Vector2(Speed / 60, 0), Here, 0.0001f);
    }

    [Fact]
    public void ALeaningStickWalksAtAnyAngleAtFullSpeed()
    {
        Clear(X, Y, 5);
        var start = Here;
        Input.ReportStick(new Vector2(0.3f, 0.4f));
        Game.RunSeconds(1);
        Near(start + new Vector2(0.6f, 0.8f) * Speed, Here, 0.005f);
    }

    /// <summary>An open pool speaks for itself.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheHeroNamesThePoolThatAWallHides(bool hidden)
    {
        Clear(X, Y, 5);
        World.Set(X + 1, Y, new CellData { FloorKind = FloorKind.Water });
        if (hidden) Wall((X + 1, Y - 1));
        Hold(0.5f, Key.Right);
        Assert.Equal(hidden, FieldText.Instance!.HasTag(HeroController.PoolTag));
    }

    [Fact]
    public void FloorsAndAilmentsMultiply()
    {
        Clear(X, Y, 5, FloorKind.Jelly);
        Hero.Stick(9);
        Hero.HazardSlow(9);
        Hero.SlowFor(9, 0.2f);
        Hero.SlowFor(1, 0.5f);
        Input.ReportKeyDown(Key.Right);
        Frames();
        Assert.Equal(Speed * 0.5f * 0.55f * 0.45f * 0.5f, Hero.Velocity.X, 0.0001f);
    }

    [Theory]
    // Against a wall on the right; at the outer corner of one cell; into an inner corner.
    [InlineData(false, true, 1, 0, 1, 1, 1, -1)]
    [InlineData(true, false, 1, 1)]
    [InlineData(false, false, 1, 0, 1, 1, 0, 1, -1, 1)]
    public void TheBodySlidesAlongWalls(bool goesRight, bool goesUp, params int[] walls)
    {
        Clear(X, Y, 3);
        for (var i = 0; i < walls.Length; i += 2) Wall((X + walls[i], Y + walls[i + 1]));
        // As near to the wall as the body gets.
        Here = new Vector2(X + 1 - Hero.BodyRadius.X, Y + 1 - Hero.BodyRadius.Y) - new Vector2(0.001f);
        var before = Here;
        Hero.MoveBody(new Vector2(0.1f, 0.1f));
        Assert.Equal((goesRight, goesUp), (Here.X > before.X, Here.Y > before.Y));
    }

    [Fact]
    public void TheCatFitsThroughGapsOfOneCellAndNotIntoWater()
    {
        Clear(X, Y, 4);
        // A door upwards and a tunnel to the right.
        Wall((X - 1, Y + 1), (X + 1, Y + 1), (X + 1, Y - 1));
        Hold(1, Key.Up);
        Assert.True(Here.Y > Y + 2.5f);
        Here = new CellPos(X, Y).Center;
        Hold(1, Key.Right);
        Assert.True(Here.X > X + 2.5f);
        World.Set(X, Y - 1, new CellData { FloorKind = FloorKind.Water });
        Here = new CellPos(X, Y).Center;
        Hold(1, Key.Down);
        Assert.InRange(Here.Y, Y, Y + 0.5f);
    }

    /// <summary>Into a gap of one cell that he isn't quite before.</summary>
    [Theory]
    [InlineData(Key.Down, 0.2f, true)]
    [InlineData(Key.Down, 0.8f, true)]
    [InlineData(Key.Down, -0.2f, false)]
    [InlineData(Key.Right, 0.1f, true)]
    public void WhoWalksAgainstACornerOfRockSlipsPastIt(Key key, float aside, bool passes)
    {
        Clear(X, Y, 4);
        var down = key == Key.Down;
        foreach (var side in (int[])[-1, 1])
            World.Set(down ? X + side : X + 1, down ? Y - 1 : Y + side, new CellData { Type = WallType.Rock });
        Here = new Vector2(X, Y) + (down ? new Vector2(aside, 0.5f) : new Vector2(0.5f, aside));
        Hold(1.5f, key);
        Assert.Equal(passes, down ? Here.Y < Y - 1 : Here.X > X + 2);
    }

    /// <summary>He needs no second row of cells, wherever he begins.</summary>
    [Theory]
    [InlineData(Key.Down, 0.1f)]
    [InlineData(Key.Up, 0.9f)]
    [InlineData(Key.Right, 0.05f)]
    public void WhoDigsStraightAheadDigsATunnelOfOneCell(Key key, float aside)
    {
        for (var y = Y - 8; y <= Y + 8; y++)
            for (var x = X - 8; x <= X + 8; x++) Wall((x, y));
        Clear(X, Y, 1);
        Here = new Vector2(X, Y) + (key == Key.Right ? new Vector2(0.5f, aside) : new Vector2(aside, 0.5f));
        var dug = new HashSet<CellPos>();
        World.CellChanged += (x, y) => { if (!World.IsSolid(x, y)) dug.Add(new CellPos(x, y)); };
        Hold(12, key);
        Assert.InRange(dug.Count, 5, 8);
        Assert.All(dug, cell => Assert.Equal(key == Key.Right ? Y : X, key == Key.Right ? cell.Y : cell.X));
    }

    [Fact]
    public void IceTakesUpSpeedSlowlyKeepsItAndLosesItAtAWall()
    {
        Clear(X, Y, 12, FloorKind.Ice);
        Hold(0.1f, Key.Right);
        Assert.InRange(Hero.Velocity.X, 0.1f * Speed, 0.3f * Speed);
        Hold(2, Key.Right);
        var fast = Hero.Velocity.X;
        Assert.InRange(fast, 0.95f * Speed, Speed);
        Game.RunSeconds(1);
        Assert.Equal(fast * MathF.Exp(-1.6f), Hero.Velocity.X, 0.01f);
        Game.RunSeconds(1);
        Assert.False(Hero.IsMoving);

        Hold(0.5f, Key.Right);
        Wall(((int)Here.X + 1, (int)Here.Y));
        Game.RunSeconds(0.5f);
        Assert.Equal(Vector2.Zero, Hero.Velocity);
        World.Clear((int)Here.X + 1, (int)Here.Y, out _);
        var stopped = Here;
        Game.RunSeconds(0.5f);
        Assert.Equal(stopped, Here);
    }

    /// <summary>From a full run, all keys let go.</summary>
    [Theory]
    [InlineData("knock")]
    [InlineData("dash")]
    [InlineData("block of ice")]
    [InlineData("vine")]
    [InlineData("faint")]
    [InlineData("teleport")]
    public void WhateverStopsTheHeroStopsHimOnIceAsOnStone(string what)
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
                Clear(X, Y, 12, floor);
                Hold(2, key);
                var way = Vector2.Normalize(Hero.Velocity);
                Here = new CellPos(X, Y).Center;
                Stop(what, way);
                Game.RunSeconds(3);
                ends.Add(Here);
            }
            Near(ends[0], ends[1]);
        }
    }

    private void Stop(string what, Vector2 way)
    {
        switch (what)
        {
            case "knock":
                Health.Hurt(1, Here + way);
                break;
            case "dash":
                Assert.True(Hero.Object.Get<HeroDash>()!.Try(-way));
                break;
            case "block of ice" or "vine":
                Hero.Root(1, what == "vine" ? RootKind.Vine : RootKind.Ice);
                break;
            case "faint":
                Health.Smite(Here + way);
                Frames(2);
                Health.ReviveHere(1);
                PopupManager.Instance.CloseAll();
                break;
            default:
                Hero.Teleport(Here);
                break;
        }
    }

    [Fact]
    public void ALanternWithGripHoldsThePawsOnIce()
    {
        GameTables.Load();
        var bag = UserDataManager.Instance.Data.Inventory;
        var lantern = LanternBalance.All.First(static l => l.AbGrip > 0);
        bag.Lanterns.Add(Inventory.NewItem(lantern.Idx));
        bag.LanternOn = lantern.Id;
        Clear(X, Y, 12, FloorKind.Ice);
        Hold(0.1f, Key.Right);
        Assert.Equal(Speed * (1 - MathF.Pow(1 - 2.4f * (1 + 4 * lantern.AbGrip) / 60, 6)), Hero.Velocity.X, 0.01f);
    }

    [Fact]
    public void NobodyWalksOrDigsBehindAComic()
    {
        Clear(X, Y, 1);
        World.Set(X + 1, Y, CellData.Wall(WallType.Dirt, 0));
        var start = Here;
        GameField.Freeze(this);
        Hold(3, Key.Left);
        Hold(0.5f, Key.Right, Key.Space);
        Assert.Equal((start, true), (Here, World.IsSolid(X + 1, Y)));
        GameField.Freeze(this, false);
        Hold(0.2f, Key.Left);
        Assert.NotEqual(start, Here);
    }

    [Fact]
    public void OnlyALongerOrEqualBindingChangesTheRunningOne()
    {
        Clear(X, Y, 5);
        Hero.Root(1, RootKind.Vine);
        Hero.Root(0.5f, RootKind.Ice);
        Assert.Equal((RootKind.Vine, 1f), (Hero.BindKind, Hero.RootMax));
        var start = Here;
        Hold(0.9f, Key.Right);
        Assert.Equal(start, Here);
        Hold(0.5f, Key.Right);
        Assert.True(Here.X > start.X + 0.9f);
    }

    [Fact]
    public void WhoIsHeldInPlaceStillTurnsAndAPushMovesForOneFrame()
    {
        Clear(X, Y, 5);
        Hero.SlowFor(1, 0);
        Input.ReportKeyDown(Key.Left);
        var start = Here;
        Frames();
        Assert.Equal((start, true, Facing.Left), (Here, Hero.IsMoving, Hero.Object.GetInSelfOrChildren<HeroAnimator>()!.CurrentFacing));
        Input.ReportKeyUp(Key.Left);
        Hero.Push(new Vector2(6, 0));
        Hero.Push(new Vector2(0, 3));
        Frames(3);
        Near(start + new Vector2(0.1f, 0.05f), Here);
    }

    [Fact]
    public void NothingPushesTheHeroBehindAnOpenScreen()
    {
        Clear(X, Y, 5);
        OpenScreen();
        var start = Here;
        for (var i = 0; i < 30; i++)
        {
            Hero.Push(new Vector2(6, 0));
            Frames();
        }
        PopupManager.Instance.CloseAll();
        Frames(3);
        Near(start, Here, 0.11f);
    }

    [Fact]
    public void WhoStandsWhereSomethingGrowsIsMovedOutAndWalksOn()
    {
        Clear(X, Y, 5);
        CampBlockers.Add(Here + new Vector2(0.1f, 0), 0.32f, 0.17f);
        Hero.MoveToFreeGround();
        var start = Here;
        Hold(0.3f, Key.Left);
        Assert.True(Here.X < start.X - 0.5f);
    }

    /// <summary>In the corner between two of them, straight on or leaning.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.4f)]
    [InlineData(-0.4f)]
    public void WhoPushesAgainstTheCampStandsStill(float lean)
    {
        Clear(X, Y, 5);
        CampBlockers.Add(Here + new Vector2(-0.6f, 1), 0.4f, 0.17f);
        CampBlockers.Add(Here + new Vector2(0.5f, 1.1f), 0.4f, 0.17f);
        Input.ReportStick(new Vector2(lean, 1));
        Game.RunSeconds(2);
        var held = Here;
        for (var i = 0; i < 30; i++)
        {
            Frames();
            Near(held, Here, 0.003f);
        }
    }
}
