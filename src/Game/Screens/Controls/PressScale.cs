using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>Makes what is pressed a little smaller.</summary>
public sealed class PressScale : UiElement, IPressTarget
{
    public float pressed = 0.92f;

    /// <summary>Its own object when nothing else is named.</summary>
    public SceneObject? target;

    void IPressTarget.OnPointerDown(UiPointer pointer) => Scale(pressed);

    void IPressTarget.OnPointerUp(UiPointer pointer) => Scale(1);

    void IPressTarget.OnPointerExit(UiPointer pointer) => Scale(1);

    protected override void OnDisabled() => Scale(1);

    private void Scale(float by) => (target ?? Object).Scale = new Vector2(by);
}
