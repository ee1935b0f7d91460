using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Hud.WorldMap;
using Lampwarren.Game.Screens.Bag;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Screens.Gear;
using Lampwarren.Game.Screens.Options;
using Lampwarren.Game.Screens.Profile;
using Lampwarren.Game.Shop;

namespace Lampwarren.Game.Hud;

// The HUD's buttons, and the screens that they open.
public sealed partial class FieldHud
{
    private const float IconBumpSec = 0.32f;

    /// <summary>Scales of a button's icon while it bumps. The button reaches each at the same index of <see cref="IconBumpTimeShares"/>.</summary>
    private static readonly Vector2[] IconBumpScales = [new(1, 1), new(1.22f, 0.86f), new(0.92f, 1.1f), new(1, 1)];
    private static readonly float[] IconBumpTimeShares = [0, 0.35f, 0.65f, 1];

    public Button? avatarButton, optionButton, shopButton, gearButton, bagButton, regionButton;
    public SceneObject? shopDot;

    private float bagBumpProgress = -1, gearBumpProgress = -1;
    private float secondsToShopNewsCheck;

    /// <summary>Raised with the id of a pressed button. While this event has a listener, the buttons themselves open no screens.</summary>
    public static event Action<string>? Pressed;

    public UiRect? BagButton => bagButton?.Area;

    public UiRect? GearButton => gearButton?.Area;

    /// <summary>Animates the bag button, because something landed in the bag.</summary>
    public void BumpBag() => bagBumpProgress = 0;

    public void BumpGear() => gearBumpProgress = 0;

    private void BindButtons()
    {
        BindButton(avatarButton, "profile");
        BindButton(optionButton, "option");
        BindButton(shopButton, "shop");
        BindButton(gearButton, "gear");
        BindButton(bagButton, "bag");
        BindButton(regionButton, "map");
    }

    private void BindButton(Button? button, string id)
    {
        if (button != null) button.Clicked += () => OnButtonPressed(id);
    }

    private void OnButtonPressed(string id)
    {
        if (Pressed != null) Pressed(id);
        else if (!OpenScreen(id)) Toast(Loc.Get("hud_soon"));
    }

    /// <summary>Opens the screen of a button. Returns false if there is none.</summary>
    private static bool OpenScreen(string id)
    {
        switch (id)
        {
            case "option": PopupManager.Instance.OpenPopup<OptionPopup>(); return true;
            case "profile": PopupManager.Instance.OpenPopup<ProfilePopup>(); return true;
            case "gear": PopupManager.Instance.OpenPopup<GearPopup>(); return true;
            case "bag": PopupManager.Instance.OpenPopup<BagPopup>(); return true;
            case "shop":
                // The shop's button can also close the shop.
                if (PopupManager.Instance.IsOpen<ShopPopup>()) PopupManager.Instance.ClosePopup<ShopPopup>();
                else GamePopup.OpenShop();
                return true;
            case "map": PopupManager.Instance.OpenPopup<MapPopup>(); return true;
            default: return false;
        }
    }

    private void UpdateShopNewsDot(float dt)
    {
        secondsToShopNewsCheck -= dt;
        if (secondsToShopNewsCheck > 0 || SaveData == null) return;
        secondsToShopNewsCheck = 1;
        if (shopDot != null) shopDot.IsActive = ShopPopup.HasDot;
    }

    /// <summary>Squashes and stretches a button's icon, or the whole button if it has no icon.</summary>
    /// <param name="progress">From 0 to 1; −1 when the animation isn't running.</param>
    private static void AnimateBump(ref float progress, Button? button, float dt)
    {
        var isRunning = progress >= 0;
        if (!isRunning || button == null) return;
        var target = button.Object.Find("Icon") ?? button.Object;
        progress += dt / IconBumpSec;
        if (progress >= 1)
        {
            progress = -1;
            target.Scale = Vector2.One;
            return;
        }
        // Find the two scales between which the icon is now.
        var next = 1;
        while (IconBumpTimeShares[next] < progress) next++;
        var last = next - 1;
        var progressInStep = (progress - IconBumpTimeShares[last]) / (IconBumpTimeShares[next] - IconBumpTimeShares[last]);
        target.Scale = IconBumpScales[last] + (IconBumpScales[next] - IconBumpScales[last]) * EaseOut(progressInStep);
    }

    /// <summary>Returns the progress of a movement that starts fast and becomes slower.</summary>
    /// <param name="time">The share of the movement's time that has passed, from 0 to 1.</param>
    private static float EaseOut(float time)
    {
        // This is "ease-out" as in CSS: a cubic Bézier curve with the control points (0, 0) and (0.58, 1). A point (x, y) on the curve means: at time
        // x, the progress is y.
        const float ControlX = 0.58f;
        // Find the point whose x is the time by bisection. t is how far a point is along the curve, and each step halves the range of t.
        var (low, high, t) = (0f, 1f, 0f);
        for (var i = 0; i < 12; i++)
        {
            t = (low + high) / 2;
            var x = 3 * ControlX * t * t * (1 - t) + t * t * t;
            if (x < time) low = t;
            else high = t;
        }
        var y = 3 * t * t * (1 - t) + t * t * t;
        return y;
    }
}
