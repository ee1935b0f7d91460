using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Bench;

/// <summary>
/// Takes pictures of the cave at design size, one for each region and one at each border. Arguments: folder, seed, or a
/// place of your own as x and y.
/// </summary>
public static class CaveShots
{
    private static readonly (string Name, float X, float Y)[] Places =
    [
        ("camp", 1000, 1004), ("dirt", 1018, 1010), ("moss", 1000, 1110), ("hive", 1000, 1190), ("desert", 1000, 880), ("ice", 700, 1000),
        ("crystal", 1300, 1000), ("hell", 1000, 700),
    ];

    public static void Run(string[] args)
    {
        var folder = args.Length > 0 ? args[0] : "pictures";
        var seed = args.Length > 1 ? int.Parse(args[1]) : 7;
        var places = args.Length > 3 ? [("place", float.Parse(args[2]), float.Parse(args[3]))] : Places;
        Directory.CreateDirectory(folder);
        using var stage = new Offscreen();
        var field = OpenField(seed);
        foreach (var (name, x, y) in places)
        {
            field.Teleport(new Vector2(x, y));
            field.FieldCamera!.Snap();
            for (var i = 0; i < 30; i++) stage.Frame();
            stage.Renderer.Draw();
            PictureFile.WritePng(stage.Renderer.Screenshot(), Path.Combine(folder, name + ".png"));
        }
    }

    /// <summary>The field of a new save that is never written.</summary>
    internal static GameField OpenField(int seed)
    {
        GameStart.Prepare();
        CheatFlags.NoSave = true;
        UserDataManager.Instance.Data = new UserData();
        for (var loading = AtlasManager.Instance.Load(); loading.MoveNext(); AssetLoader.Deliver()) Thread.Sleep(1);
        var scene = AssetLoader.Get<Template>(GameSceneManager.MainGameSceneKey)!.Make();
        scene.GetBelow<GameField>()!.debugSeed = seed;
        SceneTree.Open(scene);
        return GameField.Instance!;
    }
}
