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
    private const int WallCellX = 1010, WallCellY = 1010, ImageSize = 160;

    /// <summary>Design pixels per pixel of the image. They are the unit of screen layouts, and a cell has 86.4 of them.</summary>
    private const float DesignPxPerImagePixel = 0.864f;
    private static readonly Pixel CrackColor = new(81, 59, 62);
    private readonly WorldGrid grid = new(WorldGeneratorTests.CreateGenerator(1), brokenCells: null);
    private readonly WallView view;

    public WallViewTests() : base(ImageSize, ImageSize)
    {
        Camera.ViewHalfHeight = ImageSize / 200f;
        Camera.Object.WorldPosition = new Vector2(WallCellX + 0.5f, WallCellY + 0.5f + WallView.WallHeightCells);
        view = WallTemplate.Build().Require<WallView>();
        view.Object.SetParent(SceneTree.SceneRoot);
        for (var i = 0; i < 25; i++) grid.Set(WallCellX - 2 + i % 5, WallCellY - 2 + i / 5, CellData.Floor);
    }

    [Theory]
    [InlineData(10, 0)]
    [InlineData(5, 0.5f)]
    [InlineData(0, 1)]
    public void ThreeCracksGrowWithTheDamage(int hp, float shareOfLength)
    {
        ShowWall(WallType.Dirt);
        view.SetDamage(new CellData { Type = WallType.Dirt, Hp = hp, MaxHp = 10 });
        var picture = DrawFrame();
        // The ends of the longest cracks, in design pixels from the point where they meet.
        foreach (var end in (Vector2[])[new(-22, 22), new(23, 9), new(6, -26)])
        {
            // An undamaged wall has no cracks. Otherwise, a crack is visible shortly before its end, but not beyond it.
            Assert.Equal(shareOfLength > 0, GetPixelAt(end * (shareOfLength - 0.08f)) == CrackColor);
            Assert.NotEqual(CrackColor, GetPixelAt(end * (shareOfLength + 0.15f)));
        }

        // The cracks meet slightly above the middle of the wall.
        Pixel GetPixelAt(Vector2 designPx) =>
            picture[(int)(ImageSize / 2 + designPx.X / DesignPxPerImagePixel), (int)(ImageSize / 2 + 5 + designPx.Y / DesignPxPerImagePixel)];
    }

    [Fact]
    public void TheTargetIsMarkedInGoldOrInGreyIfTooHard()
    {
        ShowWall(WallType.Dirt);
        var unmarked = DrawCorner();
        view.SetTarget(isOn: true, isHard: false);
        Assert.Equal(new Pixel(255, 229, 163), DrawCorner());
        view.SetTarget(isOn: true, isHard: true);
        Assert.Equal(new Pixel(184, 176, 196), DrawCorner());
        view.SetTarget(isOn: false, isHard: true);
        Assert.Equal(unmarked, DrawCorner());

        // Returns a pixel at the wall's upper right corner, where the target mark is drawn. Its distance from the middle is in design pixels.
        Pixel DrawCorner() => DrawFrame()[(int)(ImageSize / 2 + 38.2f / DesignPxPerImagePixel), (int)(ImageSize / 2 + 33.95f / DesignPxPerImagePixel)];
    }

    [Fact]
    public void AWallShowsItsFrontOnlyIfTheCellBelowIsOpen()
    {
        // The front of a wall is below its top. It's hidden when there is another wall in front of it.
        ShowWall(WallType.Dirt);
        var front = WallMaterials.Front(WallType.Dirt).ToPixel();
        Assert.Equal(front, DrawFrame()[ImageSize / 2, ImageSize / 2 - 60]);
        ShowWall(WallType.Dirt, (0, -1));
        Assert.NotEqual(front, DrawFrame()[ImageSize / 2, ImageSize / 2 - 60]);
    }

    [Theory]
    [InlineData(WallType.Moss, 0)]
    [InlineData(WallType.Honey, 0)]
    [InlineData(WallType.Ice, 0)]
    [InlineData(WallType.Dirt, 4)]
    public void DecorationsStayWhenNeighboursBreak(WallType type, int ore)
    {
        // All decorations use this texture, so that they can be found among the parts of the wall. Their positions tell them apart.
        var growth = new Texture(4, 4, "growth");
        Sprite[] sprites =
            [.. Enumerable.Range(1, 3).Select(i => new Sprite("growth", growth, new Rect(0, 0, i, i), relativePivot: default, pixelsPerUnit: 43))];
        FieldSkin.Current = new FieldSkin
        {
            mossBlobs = sprites, vines = sprites, honeyDrips = sprites, icicles = sprites, iceSparkles = sprites,
            honeyDrop = sprites[0], honeyShine = sprites[0], oreSpritesByTier = [.. Enumerable.Repeat(sprites, 11)],
        };
        // First there are walls on all four sides, then the one in front (0, -1) breaks, and then all others.
        ShowWall(type, ore, (0, 1), (1, 0), (0, -1), (-1, 0));
        var walledIn = GetDecorations();
        ShowWall(type, ore, (0, 1), (1, 0), (-1, 0));
        var openInFront = GetDecorations();
        ShowWall(type, ore);
        var standingAlone = GetDecorations();
        Assert.True(walledIn.Count < openInFront.Count, "nothing hangs on the front");
        // The first argument must contain everything that is in the second one.
        Assert.Subset(openInFront, walledIn);
        Assert.Subset(standingAlone, openInFront);
        ShowWall(WallType.Plank);
        Assert.Empty(GetDecorations());

        HashSet<Rect> GetDecorations() => [.. view.Parts.ToArray().Where(p => p.Texture == growth).Select(p => p.Area)];
    }

    private void ShowWall(WallType type, params (int X, int Y)[] neighbours) => ShowWall(type, ore: 0, neighbours);

    /// <summary>Shows a wall. The neighbours are the cells beside it that are walls, too: (0, 1) is the one above it.</summary>
    private void ShowWall(WallType type, int ore, params (int X, int Y)[] neighbours)
    {
        foreach (var (x, y) in ((int, int)[])[(0, 1), (1, 0), (0, -1), (-1, 0)]) grid.Set(WallCellX + x, WallCellY + y, CellData.Floor);
        foreach (var (x, y) in neighbours) grid.Set(WallCellX + x, WallCellY + y, CellData.Wall(type, need: 0));
        var cell = ore > 0 ? CellData.OreCell(ore, type, regionNeed: 0) : CellData.Wall(type, need: 0);
        view.Bind(new CellPos(WallCellX, WallCellY), cell, grid.SolidMask(WallCellX, WallCellY), grid);
    }
}
