using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>Makes an element a little smaller while it is pressed.</summary>
public sealed class PressScale : UiElement, IPressTarget
{
    /// <summary>Scale of the element while it is pressed.</summary>
    public float pressed = 0.92f;

    /// <summary>The object that becomes smaller. Null for the component's own object.</summary>
    public SceneObject? target;

    void IPressTarget.OnPointerDown(UiPointer pointer) => SetScale(pressed);

    void IPressTarget.OnPointerUp(UiPointer pointer) => SetScale(1);

    void IPressTarget.OnPointerExit(UiPointer pointer) => SetScale(1);

    protected override void OnDisabled() => SetScale(1);

    private void SetScale(float scale) => (target ?? Object).Scale = new Vector2(scale);
}
