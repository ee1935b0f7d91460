using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Popups;

/// <summary>The root of all screens in the game scene. Popups open in it, and it hides the heads-up display while certain popups are open.</summary>
public sealed class MainUI : Component
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Instance = null);

    public SceneObject? popupRoot;
    public SceneObject? hud;

    public static MainUI? Instance { get; private set; }

    public void RefreshHud()
    {
        if (hud == null) return;
        var hidden = false;
        foreach (var popup in PopupManager.Instance.OpenPopups) hidden |= popup.HidesHud;
        hud.IsActive = !hidden;
    }

    public void OnBackKey() => PopupManager.Instance.TryCloseTopByBackKey();

    protected override void OnCreated()
    {
        Instance = this;
        popupRoot ??= Object.Find("Popup");
        hud ??= Object.Find("Hud");
        // "There is no root for popups."
        if (popupRoot == null) Log.Error("[MainUI] MainUI 하위에서 Popup 루트를 찾지 못했습니다.");
        PopupManager.Instance.Init(popupRoot);
    }

    protected override void OnUpdate()
    {
        if (Input.IsPressedThisFrame(Key.Escape)) OnBackKey();
    }

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }
}
