using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>A component with a rectangle on the same object. The rectangle is added when it is missing.</summary>
public abstract class UiElement : Component
{
    private UiRect? area;

    /// <summary>The rectangle that the element covers on the screen.</summary>
    public UiRect Area => area ??= Object.GetOrAdd<UiRect>();

    public static implicit operator UiRect(UiElement element) => element.Area;

    public static implicit operator SceneObject(UiElement element) => element.Object;
}
