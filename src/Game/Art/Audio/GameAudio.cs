using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Art.Audio;

/// <summary>The parent of all objects that play sounds. It stays when the scene changes.</summary>
public static class GameAudio
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => host = null);
    private static SceneObject? host;

    public static SceneObject Host => host is { IsAlive: true } ? host : host = new SceneObject("GameAudio", SceneTree.PersistentRoot);

    /// <summary>Returns the host's child with this name. A missing one is created.</summary>
    public static SceneObject Child(string name)
    {
        foreach (var child in Host.Children)
            if (child.Name == name) return child;
        return new SceneObject(name, Host);
    }
}
