using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Hud;

/// <summary>The heads-up display of the field; one lives while the field scene runs.</summary>
public sealed partial class FieldHud : UiElement
{
    private static readonly StaticReset Resets = new(() => Instance = null);

    public static FieldHud? Instance { get; private set; }

    public void Toast(string text, float dur = 1.7f)
    {
    }

    public void Toast(string text, string label, Action onButton)
    {
    }

    protected override void OnCreated() => Instance = this;

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }
}
