using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Walls;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.World.Walls;

/// <summary>One wall in open ground, 100 pixels to the cell, its top face in the middle of the picture.</summary>
public sealed class WallViewTests : PictureTest
{
    private const int X = 1010, Y = 1010, Side = 160;
    private static readonly Pixel Crack = new(81, 59, 62);
    private readonly WorldGrid grid = new(WorldGeneratorTests.NewWorld(1), null);
    private readonly WallView view;

    public WallViewTests() : base(Side, Side)
    {
        Camera.HalfHeight = Side / 200f;
        Camera.Object.WorldPosition = new Vector2(X + 0.5f, Y + 0.5f + WallView.CapHeight);
        view = WallTemplate.Build().Require<WallView>();
        view.Object.SetParent(SceneTree.Scene);
        for (var i = 0; i < 25; i++) grid.Set(X - 2 + i % 5, Y - 2 + i / 5, CellData.Floor);
    }

    [Theory]
    [InlineData(10, 0)]
    [InlineData(5, 0.5f)]
    [InlineData(0, 1)]
    public void ThreeCracksGrowWithTheDamage(int hp, float length)
    {
        Bind(WallType.Dirt);
        view.SetDamage(new CellData { Type = WallType.Dirt, Hp = hp, MaxHp = 10 });
        var picture = DrawFrame();
        foreach (var end in (Vector2[])[new(-22, 22), new(23, 9), new(6, -26)])
        {
            Assert.Equal(length > 0, At(end * (length - 0.08f)) == Crack);
            Assert.NotEqual(Crack, At(end * (length + 0.15f)));
        }
        Pixel At(Vector2 px) => picture[(int)(Side / 2 + px.X / 0.864f), (int)(Side / 2 + 5 + px.Y / 0.864f)];
    }

    [Fact]
    public void TheTargetIsMarkedInGoldOrGreyWhenTooHard()
    {
        Bind(WallType.Dirt);
        var plain = Corner();
        view.SetTarget(true, false);
        Assert.Equal(new Pixel(255, 229, 163), Corner());
        view.SetTarget(true, true);
        Assert.Equal(new Pixel(184, 176, 196), Corner());
        view.SetTarget(false, true);
        Assert.Equal(plain, Corner());

        Pixel Corner() => DrawFrame()[(int)(Side / 2 + 38.2f / 0.864f), (int)(Side / 2 + 33.95f / 0.864f)];
    }

    [Fact]
    public void AFrontStandsOnlyAboveAnOpenCell()
    {
        Bind(WallType.Dirt);
        var front = WallMaterials.Front(WallType.Dirt).ToPixel();
        Assert.Equal(front, DrawFrame()[Side / 2, Side / 2 - 60]);
        Bind(WallType.Dirt, (0, -1));
        Assert.NotEqual(front, DrawFrame()[Side / 2, Side / 2 - 60]);
    }

    [Theory]
    [InlineData(WallType.Moss, 0)]
    [InlineData(WallType.Honey, 0)]
    [InlineData(WallType.Ice, 0)]
    [InlineData(WallType.Dirt, 4)]
    public void WhatGrowsOnAWallStaysWhenNeighboursBreak(WallType type, int ore)
    {
        var growth = new Texture(4, 4, "growth");
        Sprite[] sprites = [.. Enumerable.Range(1, 3).Select(i => new Sprite("growth", growth, new Rect(0, 0, i, i), default, 43))];
        FieldSkin.Current = new FieldSkin
        {
            mossBlobs = sprites, vines = sprites, honeyDrips = sprites, icicles = sprites, iceSparkles = sprites,
            honeyDrop = sprites[0], honeyShine = sprites[0], ores = [.. Enumerable.Repeat(sprites, 11)],
        };
        Bind(type, ore, (0, 1), (1, 0), (0, -1), (-1, 0));
        var closed = Growth();
        Bind(type, ore, (0, 1), (1, 0), (-1, 0));
        var front = Growth();
        Bind(type, ore);
        var free = Growth();
        Assert.True(closed.Count < front.Count, "nothing hangs on the front");
        Assert.Subset(front, closed);
        Assert.Subset(free, front);
        Bind(WallType.Plank);
        Assert.Empty(Growth());

        HashSet<Rect> Growth() => [.. view.Parts.ToArray().Where(p => p.Texture == growth).Select(p => p.Area)];
    }

    private void Bind(WallType type, params (int X, int Y)[] neighbours) => Bind(type, 0, neighbours);

    private void Bind(WallType type, int ore, params (int X, int Y)[] neighbours)
    {
        foreach (var (x, y) in ((int, int)[])[(0, 1), (1, 0), (0, -1), (-1, 0)]) grid.Set(X + x, Y + y, CellData.Floor);
        foreach (var (x, y) in neighbours) grid.Set(X + x, Y + y, CellData.Wall(type, 0));
        var cell = ore > 0 ? CellData.OreCell(ore, type, 0) : CellData.Wall(type, 0);
        view.Bind(new CellPos(X, Y), cell, grid.SolidMask(X, Y), grid);
    }
}
