using System.Diagnostics.CodeAnalysis;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Platform;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Shop;
using Lampwarren.Game.Story;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.Start;

/// <summary>What happens before the first scene: the program and the headless game both begin here.</summary>
public static class GameStart
{
    /// <summary>Opens the start scene, which boots the game.</summary>
    public static void Run()
    {
        Prepare();
        SceneTree.Open(AssetLoader.LoadNow<Template>(GameSceneManager.InitSceneName)!.Create());
    }

    /// <summary>Tells somebody whose game can't start why, in his language.</summary>
    /// <param name="taken">Another running game has the folder of saves; else nothing can be written there.</param>
    public static string NoFolder(bool taken)
    {
        for (var loading = TableManager.Instance.LoadTables(); loading.MoveNext(); AssetLoader.CompleteLoads()) Thread.Sleep(1);
        return Loc.Get(taken ? "start_taken" : "start_no_folder");
    }

    /// <summary>Everything but the first scene; tests go on from here with a scene of their own.</summary>
    [UnconditionalSuppressMessage("Trimming", "IL2026", Justification = "This assembly travels whole.")]
    public static void Prepare()
    {
        CheatFlags.ResetOnPlay();
        InitScene.SetFrameRate();
        MainThread.Create();
        UserDataManager.SaveDirectory = DataFolder.Path;
        AssetLoader.AddTemplates(typeof(GameStart).Assembly);
        Atlas.RegisterAll(AtlasManager.AtlasLabel, static atlas => atlas switch
        {
            CaveSkin.FloorsAtlas or ShopPopup.AtlasName => AtlasUse.Seldom,
            _ when atlas.StartsWith(ComicPlayer.AtlasName, StringComparison.Ordinal) || atlas.StartsWith(BossArt.BodyAtlas, StringComparison.Ordinal) =>
                AtlasUse.Seldom,
            _ => AtlasUse.Always,
        });
        Shader.AddFrom(typeof(GameStart).Assembly);
        // Bodies of bosses lie apart; made ready only when one first covers the hero, it would hold up the fight.
        Shader.Find("Lampwarren/BodySeeThrough")?.IsForStandaloneTextures = true;
    }
}
