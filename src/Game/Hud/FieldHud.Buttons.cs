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

// The buttons and the screens behind them.
public sealed partial class FieldHud
{
    private const float BumpSec = 0.32f;

    private static readonly Vector2[] BumpKeys = [new(1, 1), new(1.22f, 0.86f), new(0.92f, 1.1f), new(1, 1)];
    private static readonly float[] BumpAt = [0, 0.35f, 0.65f, 1];

    public Button? avatarButton, optionButton, shopButton, gearButton, bagButton, regionButton;
    public SceneObject? shopDot;

    private float bagBump = -1, gearBump = -1;
    private float shopDotTick;

    /// <summary>Takes all button presses while anybody listens.</summary>
    public static event Action<string>? Pressed;

    public UiRect? BagButton => bagButton?.Area;

    public UiRect? GearButton => gearButton?.Area;

    /// <summary>Something landed in the bag.</summary>
    public void BumpBag() => bagBump = 0;

    public void BumpGear() => gearBump = 0;

    private void BindButtons()
    {
        Bind(avatarButton, "profile");
        Bind(optionButton, "option");
        Bind(shopButton, "shop");
        Bind(gearButton, "gear");
        Bind(bagButton, "bag");
        Bind(regionButton, "map");
    }

    private void Bind(Button? button, string id)
    {
        if (button != null) button.Clicked += () => Press(id);
    }

    private void Press(string id)
    {
        if (Pressed != null) Pressed(id);
        else if (!Route(id)) Toast(Loc.Get("hud_soon"));
    }

    /// <summary>Opens the screen behind a button; false when there is none.</summary>
    private static bool Route(string id)
    {
        switch (id)
        {
            case "option": PopupManager.Instance.OpenPopup<OptionPopup>(); return true;
            case "profile": PopupManager.Instance.OpenPopup<ProfilePopup>(); return true;
            case "gear": PopupManager.Instance.OpenPopup<GearPopup>(); return true;
            case "bag": PopupManager.Instance.OpenPopup<BagPopup>(); return true;
            case "shop":
                if (PopupManager.Instance.IsOpen<ShopPopup>()) PopupManager.Instance.ClosePopup<ShopPopup>();
                else GamePopup.OpenShop();
                return true;
            case "map": PopupManager.Instance.OpenPopup<MapPopup>(); return true;
            default: return false;
        }
    }

    private void ShowShopDot(float dt)
    {
        shopDotTick -= dt;
        if (shopDotTick > 0 || Saved == null) return;
        shopDotTick = 1;
        if (shopDot != null) shopDot.IsActive = ShopPopup.HasDot;
    }

    /// <summary>Squashes a button's picture, or the button itself when it has none.</summary>
    private static void Bump(ref float clock, Button? button, float dt)
    {
        if (clock < 0 || button == null) return;
        var target = button.Object.Find("Icon") ?? button.Object;
        clock += dt / BumpSec;
        if (clock >= 1)
        {
            clock = -1;
            target.Scale = Vector2.One;
            return;
        }
        var k = 1;
        while (BumpAt[k] < clock) k++;
        var u = (clock - BumpAt[k - 1]) / (BumpAt[k] - BumpAt[k - 1]);
        target.Scale = BumpKeys[k - 1] + (BumpKeys[k] - BumpKeys[k - 1]) * EaseOut(u);
    }

    /// <summary>The Bézier timing curve (0, 0), (0.58, 1): solved for its parameter by halving.</summary>
    private static float EaseOut(float x)
    {
        var (low, high, r) = (0f, 1f, 0f);
        for (var i = 0; i < 12; i++)
        {
            r = (low + high) / 2;
            if (3 * 0.58f * r * r * (1 - r) + r * r * r < x) low = r;
            else high = r;
        }
        return 3 * r * r * (1 - r) + r * r * r;
    }
}
