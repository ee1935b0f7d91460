using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>Lets methods such as WithChildren accept an object or any of its components.</summary>
public readonly struct UiNode(SceneObject node)
{
    public SceneObject Object { get; } = node;

    public static implicit operator UiNode(SceneObject node) => new(node);

    public static implicit operator UiNode(Component part) => new(part.Object);
}
