using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Support;

/// <summary>Plays the field scene without a window, from a save that lives in memory.</summary>
public abstract class FieldTest : GameTest
{
    protected static GameField Field => GameField.Instance!;

    protected static HeroController Hero => Field.Hero!;

    protected static HeroHealth Health => Field.HeroHealth!;

    protected static WorldGrid World => Field.World!;

    protected static Vector2 Here
    {
        get => Hero.Object.WorldPosition;
        set => Hero.Object.WorldPosition = value;
    }

    /// <summary>Opens the scene; the first frame has run when it returns.</summary>
    protected GameField Begin(UserData? save = null, int seed = 7)
    {
        GameStart.Prepare();
        TestSave.InMemory();
        if (save != null) UserDataManager.Instance.Data = save;
        var scene = AssetLoader.Get<Template>(GameSceneManager.MainGameSceneKey)!.Make();
        scene.GetBelow<GameField>()!.debugSeed = seed;
        SceneTree.Open(scene);
        Frames();
        return Field;
    }

    /// <summary>Makes open ground around a cell, of this kind, and puts the hero there.</summary>
    protected static void Clear(int x, int y, int radius, FloorKind floor = FloorKind.Ground)
    {
        for (var cy = y - radius; cy <= y + radius; cy++)
            for (var cx = x - radius; cx <= x + radius; cx++) World.Set(cx, cy, new CellData { FloorKind = floor });
        Here = new CellPos(x, y).Center;
    }

    protected static void Wall(params (int X, int Y)[] cells)
    {
        foreach (var (x, y) in cells) World.Set(x, y, CellData.Wall(WallType.Stone, 0));
    }

    protected void Hold(float seconds, params Key[] keys)
    {
        foreach (var key in keys) Input.KeyDown(key);
        Game.Seconds(seconds);
        foreach (var key in keys) Input.KeyUp(key);
    }

    protected static void Near(Vector2 expected, Vector2 actual, float by = 0.001f) =>
        Assert.True(Vector2.Distance(expected, actual) <= by, $"expected {expected}, got {actual}");
}
