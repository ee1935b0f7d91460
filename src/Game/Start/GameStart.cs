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

/// <summary>Starts the game, with a window or without one.</summary>
public static class GameStart
{
    /// <summary>Prepares everything and opens the first scene. <see cref="InitScene"/> then loads the game.</summary>
    public static void Run()
    {
        PrepareForFirstScene();
        SceneTree.OpenScene(AssetLoader.LoadNow<Template>(GameSceneManager.InitSceneName)!.Create());
    }

    /// <summary>Returns a message in the player's language: the game can't start, because it can't use the folder with the saves.</summary>
    /// <param name="isInUse">True if another running game uses the folder, false if the game can't write to it.</param>
    public static string GetDataFolderProblem(bool isInUse)
    {
        // The tables contain the texts, so load them first. The game loop doesn't run yet, so this loop does its work.
        var loading = TableManager.Instance.LoadTables();
        while (loading.MoveNext())
        {
            Thread.Sleep(1);
            AssetLoader.CompleteReadyRequests();
        }
        return Loc.Get(isInUse ? "start_taken" : "start_no_folder");
    }

    /// <summary>Prepares everything that a scene needs, but opens none. Tests call this and open their own scene.</summary>
    [UnconditionalSuppressMessage("Trimming", "IL2026", Justification = "This assembly is never trimmed.")]
    public static void PrepareForFirstScene()
    {
        CheatFlags.ResetOnPlay();
        InitScene.SetFrameRate();
        MainThread.Create();
        UserDataManager.SaveDirectory = DataFolder.Path;
        AssetLoader.AddTemplates(typeof(GameStart).Assembly);
        Atlas.AddBakedAtlasesToLoader(AtlasManager.AtlasLabel, GetAtlasUseFrequency);
        Shader.AddAssembly(typeof(GameStart).Assembly);
        // This shader draws the body of a boss. Such a body has a texture of its own, while most sprites share a few large ones. Prepare the
        // shader for such textures now: otherwise the fight would stutter when a body covers the hero for the first time.
        Shader.Find("Lampwarren/BodySeeThrough")?.IsForStandaloneTextures = true;
    }

    private static AtlasUseFrequency GetAtlasUseFrequency(string atlasName)
    {
        var isSeldomShown = atlasName is CaveSkin.FloorsAtlas or ShopPopup.AtlasName
            || atlasName.StartsWith(ComicPlayer.AtlasName, StringComparison.Ordinal)
            || atlasName.StartsWith(BossArt.BodyAtlasPrefix, StringComparison.Ordinal);
        return isSeldomShown ? AtlasUseFrequency.Seldom : AtlasUseFrequency.Always;
    }
}
