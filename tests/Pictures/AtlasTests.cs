using Lampwarren.Bake;
using Lampwarren.Content.Painting;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Pictures;

public sealed class AtlasTests : GameTest
{
    [Fact]
    public void SpritesAreTheSameAfterWritingAndReadingAnAtlas()
    {
        var path = Path.GetTempFileName();
        try
        {
            AtlasPacker.Pack("any", CreateSprites("a", "b")).Write(path);
            var sprite = new Atlas(AtlasFile.Read(path)).Find("a")!;
            // CreateSprites makes sprites of 3 × 4 pixels with their pivot at (1, 2). Only the upper left pixel is painted.
            Assert.Equal(new Vector2(1, 2), sprite.PivotPx);
            // A world unit has 43.2 pixels.
            Assert.Equal(new Vector2(3, 4) / 43.2f, sprite.Size);
            var (x, y) = ((int)sprite.Area.X, (int)sprite.Area.Y);
            // The pixel was painted in the upper left corner, which is in the last row of a texture.
            Assert.Equal((255, 255), (sprite.Texture[x, y + 3].R, sprite.Texture[x, y + 3].A));
            // The transparent neighbour gets the same colour, because smooth scaling mixes it in. It stays transparent.
            Assert.Equal((255, 0), (sprite.Texture[x + 1, y + 3].R, sprite.Texture[x + 1, y + 3].A));
        }
        finally
        {
            File.Delete(path);
        }
    }

    [Fact]
    public void TheOrderOfTheSpritesDoesntChangeTheFile()
    {
        string[] paths = [Path.GetTempFileName(), Path.GetTempFileName()];
        AtlasPacker.Pack("any", CreateSprites("a", "b", "c")).Write(paths[0]);
        AtlasPacker.Pack("any", CreateSprites("c", "a", "b")).Write(paths[1]);
        Assert.Equal(File.ReadAllBytes(paths[0]), File.ReadAllBytes(paths[1]));
        foreach (var path in paths) File.Delete(path);
    }

    [Fact]
    public void TheFirstAtlasWithASpriteIsUsedAndGetSpriteWarnsIfThereIsNone()
    {
        AssetLoader.Add("Atlas/test-1", () => new Atlas(AtlasPacker.Pack("test-1", CreateSprites("test-both"))), AtlasManager.AtlasLabel);
        AssetLoader.Add("Atlas/test-2", () => new Atlas(AtlasPacker.Pack("test-2", CreateSprites("test-both", "test-second"))), AtlasManager.AtlasLabel);
        var warnings = 0;
        void Count(LogLevel level, string text) => warnings += level == LogLevel.Warning ? 1 : 0;
        Log.MessageWritten += Count;
        var results = new List<bool>();
        var host = new SceneObject("Host", SceneTree.SceneRoot).Add<Host>();
        var atlases = AtlasManager.Instance;
        var loading = host.StartRoutine(atlases.Load(results.Add));
        // Loading takes at least a frame.
        Assert.False(atlases.IsLoaded);
        while (!loading.IsDone) RunFrames();
        // When everything is loaded, a second call finishes at once.
        host.StartRoutine(atlases.Load(results.Add));
        Assert.Equal([true, true], results);
        Assert.Same(atlases.GetSprite("test-1", "test-both"), atlases.Find("test-both"));
        Assert.NotNull(atlases.Find("test-second"));
        Assert.Null(atlases.Find("test-none"));
        Assert.Equal(0, warnings);
        // Unlike Find, each of these warns.
        Assert.Null(atlases.GetSprite("test-none"));
        Assert.Null(atlases.GetSprite("test-1", "test-none"));
        Assert.Null(atlases.GetSprite("no atlas", "test-none"));
        Log.MessageWritten -= Count;
        Assert.Equal(3, warnings);
    }

    private static IEnumerable<AtlasSprite> CreateSprites(params string[] names) => names.Select(name =>
    {
        var dots = new Dots(3, 4) { [0, 0] = Palette.White };
        return new AtlasSprite(name, new Picture(dots, PivotX: 1, PivotY: 2));
    });

    private sealed class Host : Component;
}
