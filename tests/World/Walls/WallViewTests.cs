using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Walls;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.World.Walls;

/// <summary>Draws one wall on open ground, 100 pixels to a cell, with its top face in the middle of the image.</summary>
public sealed class WallViewTests : PictureTest
{
    private const int X = 1010, Y = 1010, ImageSize = 160;
    private static readonly Pixel CrackColor = new(81, 59, 62);
    private readonly WorldGrid grid = new(WorldGeneratorTests.CreateGenerator(1), brokenCells: null);
    private readonly WallView view;

    public WallViewTests() : base(ImageSize, ImageSize)
    {
        Camera.HalfHeight = ImageSize / 200f;
        Camera.Object.WorldPosition = new Vector2(X + 0.5f, Y + 0.5f + WallView.WallHeight);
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
        BindWall(WallType.Dirt);
        view.SetDamage(new CellData { Type = WallType.Dirt, Hp = hp, MaxHp = 10 });
        var picture = DrawFrame();
        foreach (var end in (Vector2[])[new(-22, 22), new(23, 9), new(6, -26)])
        {
            Assert.Equal(length > 0, At(end * (length - 0.08f)) == CrackColor);
            Assert.NotEqual(CrackColor, At(end * (length + 0.15f)));
        }
        Pixel At(Vector2 px) => picture[(int)(ImageSize / 2 + px.X / 0.864f), (int)(ImageSize / 2 + 5 + px.Y / 0.864f)];
    }

    [Fact]
    public void TheTargetIsMarkedInGoldOrInGreyIfTooHard()
    {
        BindWall(WallType.Dirt);
        var plain = Corner();
        view.SetTarget(isOn: true, isHard: false);
        Assert.Equal(new Pixel(255, 229, 163), Corner());
        view.SetTarget(isOn: true, isHard: true);
        Assert.Equal(new Pixel(184, 176, 196), Corner());
        view.SetTarget(isOn: false, isHard: true);
        Assert.Equal(plain, Corner());

        Pixel Corner() => DrawFrame()[(int)(ImageSize / 2 + 38.2f / 0.864f), (int)(ImageSize / 2 + 33.95f / 0.864f)];
    }

    [Fact]
    public void AFrontIsShownOnlyAboveAnOpenCell()
    {
        BindWall(WallType.Dirt);
        var front = WallMaterials.Front(WallType.Dirt).ToPixel();
        Assert.Equal(front, DrawFrame()[ImageSize / 2, ImageSize / 2 - 60]);
        BindWall(WallType.Dirt, (0, -1));
        Assert.NotEqual(front, DrawFrame()[ImageSize / 2, ImageSize / 2 - 60]);
    }

    [Theory]
    [InlineData(WallType.Moss, 0)]
    [InlineData(WallType.Honey, 0)]
    [InlineData(WallType.Ice, 0)]
    [InlineData(WallType.Dirt, 4)]
    public void DecorationsStayWhenNeighboursBreak(WallType type, int ore)
    {
        var growth = new Texture(4, 4, "growth");
        Sprite[] sprites = [.. Enumerable.Range(1, 3).Select(i => new Sprite("growth", growth, new Rect(0, 0, i, i), relativePivot: default, pixelsPerUnit: 43))];
        FieldSkin.Current = new FieldSkin
        {
            mossBlobs = sprites, vines = sprites, honeyDrips = sprites, icicles = sprites, iceSparkles = sprites,
            honeyDrop = sprites[0], honeyShine = sprites[0], ores = [.. Enumerable.Repeat(sprites, 11)],
        };
        BindWall(type, ore, (0, 1), (1, 0), (0, -1), (-1, 0));
        var closed = GetDecorations();
        BindWall(type, ore, (0, 1), (1, 0), (-1, 0));
        var front = GetDecorations();
        BindWall(type, ore);
        var free = GetDecorations();
        Assert.True(closed.Count < front.Count, "nothing hangs on the front");
        Assert.Subset(front, closed);
        Assert.Subset(free, front);
        BindWall(WallType.Plank);
        Assert.Empty(GetDecorations());

        HashSet<Rect> GetDecorations() => [.. view.Parts.ToArray().Where(p => p.Texture == growth).Select(p => p.Area)];
    }

    private void BindWall(WallType type, params (int X, int Y)[] neighbours) => BindWall(type, ore: 0, neighbours);

    private void BindWall(WallType type, int ore, params (int X, int Y)[] neighbours)
    {
        foreach (var (x, y) in ((int, int)[])[(0, 1), (1, 0), (0, -1), (-1, 0)]) grid.Set(X + x, Y + y, CellData.Floor);
        foreach (var (x, y) in neighbours) grid.Set(X + x, Y + y, CellData.Wall(type, 0));
        var cell = ore > 0 ? CellData.OreCell(ore, type, regionNeed: 0) : CellData.Wall(type, 0);
        view.Bind(new CellPos(X, Y), cell, grid.SolidMask(X, Y), grid);
    }
}
