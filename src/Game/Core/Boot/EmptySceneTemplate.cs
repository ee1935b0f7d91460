using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Boot;

/// <summary>A stop-over between two scenes, which lets go of what only the first one held.</summary>
[Template(GameSceneManager.EmptySceneKey)]
public sealed class EmptySceneTemplate : ITemplate
{
    public static SceneObject Build() => new(GameSceneManager.EmptySceneKey);
}
