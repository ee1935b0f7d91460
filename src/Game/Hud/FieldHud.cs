using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Hud;

/// <summary>The heads-up display of the field; one lives while the field scene runs.</summary>
public sealed partial class FieldHud : UiElement
{
    private static readonly StaticReset Resets = new(() => (Instance, Pressed) = (null, null));

    public UiRect? minimap;
    public Button? gearButton;
    public Button? bagButton;

    public static FieldHud? Instance { get; private set; }

    /// <summary>Takes all button presses while anybody listens.</summary>
    public static event Action<string>? Pressed;

    public UiRect? Minimap => minimap;

    public UiRect? BagButton => bagButton?.Area;

    public UiRect? GearButton => gearButton?.Area;

    public void Toast(string text, float dur = 1.7f)
    {
    }

    /// <summary>A toast with a button, which runs the action once.</summary>
    public void Toast(string text, string label, Action onButton)
    {
    }

    /// <summary>A line across the field.</summary>
    public void Banner(string text, float dur)
    {
    }

    /// <summary>The card of a new level.</summary>
    public void LevelTitle(string text, string sub)
    {
    }

    /// <summary>Something landed in the bag.</summary>
    public void BumpBag()
    {
    }

    public void BumpGear()
    {
    }

    public void ShowMinimap(bool on)
    {
        if (minimap != null) minimap.Object.Active = on;
    }

    protected override void OnCreated() => Instance = this;

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }
}
