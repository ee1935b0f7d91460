using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Hud;

/// <summary>
/// The heads-up display (HUD) of the field. It exists while the field scene is loaded, and is also updated while a screen pauses the game.
/// All its controls are optional: a part that is missing isn't updated.
/// </summary>
public sealed partial class FieldHud : UiElement, IToastDisplay
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => (Instance, Pressed) = (null, null));

    public static FieldHud? Instance { get; private set; }

    protected override void OnCreated()
    {
        Instance = this;
        Toasts.Display = this;
        BindButtons();
        ClearMessages();
        // The strip shows the name of the wall in front of the hero.
        if (wallStrip == null) return;
        wallStrip.Object.IsActive = false;
        usualWallNameY = wallStrip.Position.Y;
    }

    protected override void OnEnabled()
    {
        CurrencyData.OnChanged += OnCurrencyChanged;
        Loc.Changed += ShowNewsInNewLanguage;
    }

    protected override void OnDisabled()
    {
        CurrencyData.OnChanged -= OnCurrencyChanged;
        Loc.Changed -= ShowNewsInNewLanguage;
    }

    protected override void OnUpdate()
    {
        var dt = Clock.UnscaledDeltaSeconds;
        ShowHeroStatus();
        ShowWallet();
        UpdateShopNewsDot(dt);
        ShowRegionAndWallNames();
        UpdateBanner(dt);
        UpdateToast(dt);
        ShowNewsAboutSaveFiles();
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

    /// <summary>Sets a text only if it is different, because each change makes the label calculate its layout again.</summary>
    private static void SetText(Label? label, string text)
    {
        if (label != null && label.Text != text) label.Text = text;
    }
}
