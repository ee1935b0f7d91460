using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Boot;

/// <summary>An empty scene that is opened between two others, so that everything that only the first one used can be freed.</summary>
[Template(GameSceneManager.EmptySceneKey)]
public sealed class EmptySceneTemplate : ITemplate
{
    public static SceneObject Build() => new(GameSceneManager.EmptySceneKey);
}
