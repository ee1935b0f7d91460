using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>A child in a builder: an object, or any component that sits on it.</summary>
public readonly struct UiNode(SceneObject node)
{
    public SceneObject Object { get; } = node;

    public static implicit operator UiNode(SceneObject node) => new(node);

    public static implicit operator UiNode(Component part) => new(part.Object);
}
