using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Art.Audio;

/// <summary>The object on which everything that sounds stands; it outlives changes of scene.</summary>
public static class GameAudio
{
    private static readonly StaticReset Resets = new(() => host = null);
    private static SceneObject? host;

    public static SceneObject Host => host is { IsAlive: true } ? host : host = new SceneObject("GameAudio", SceneTree.Persistent);

    /// <summary>The host's child of that name, made when missing.</summary>
    public static SceneObject Child(string name)
    {
        foreach (var child in Host.Children)
            if (child.Name == name) return child;
        return new SceneObject(name, Host);
    }
}
