using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Hud;

/// <summary>
/// The heads-up display of the field; one lives while the field scene runs. It goes on while a screen stops the game.
/// What it shows may be missing: then only that isn't shown.
/// </summary>
public sealed partial class FieldHud : UiElement, IToastDisplay
{
    private static readonly StaticReset Resets = new(() => (Instance, Pressed) = (null, null));

    public static FieldHud? Instance { get; private set; }

    protected override void OnCreated()
    {
        Instance = this;
        Toasts.Display = this;
        BindButtons();
        ClearMessages();
        if (wallStrip == null) return;
        wallStrip.Object.IsActive = false;
        wallHomeY = wallStrip.Position.Y;
    }

    protected override void OnEnabled()
    {
        CurrencyData.OnChanged += OnCurrencyChanged;
        Loc.Changed += RepeatNews;
    }

    protected override void OnDisabled()
    {
        CurrencyData.OnChanged -= OnCurrencyChanged;
        Loc.Changed -= RepeatNews;
    }

    protected override void OnUpdate()
    {
        var dt = Clock.UnscaledDelta;
        ShowHero();
        ShowWallet();
        ShowShopDot(dt);
        ShowRegionAndWall();
        UpdateBanner(dt);
        UpdateToast(dt);
        ShowNews();
        UpdateLevelTitle(dt);
        AnimateBump(ref bagBumpProgress, bagButton, dt);
        AnimateBump(ref gearBumpProgress, gearButton, dt);
        HideInCutscenes();
    }

    protected override void OnDestroyed()
    {
        if (Instance != this) return;
        Instance = null;
        Toasts.Display = null;
    }

    /// <summary>Labels lay themselves out anew when told a text: tell them only news.</summary>
    private static void SetText(Label? label, string text)
    {
        if (label != null && label.Text != text) label.Text = text;
    }
}
