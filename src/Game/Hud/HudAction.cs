using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Shrines;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Rules.Gear;
using static Lampwarren.Game.Camp.CampSite;

namespace Lampwarren.Game.Hud;

/// <summary>
/// The bubble over whatever the hero can use where he stands; a tap uses it. Two badges call him to the campfire when the
/// camp can grow, and to the smith who waits for him.
/// </summary>
public sealed class HudAction : UiElement
{
    private const float AlertSec = 0.25f;

    public HudBubble bubble = null!, fireAlert = null!, smithAlert = null!;
    public Button button = null!;

    private Act act;
    private float alertTick;
    private bool fireOn, smithOn;

    /// <summary>The upper edge of what floats over the smith, in the field; null when nothing does.</summary>
    public Vector2? OverSmith => act == Act.Smith ? bubble.Top : smithAlert.On ? smithAlert.Top : null;

    protected override void OnCreated()
    {
        button.Clicked += Press;
        bubble.Show(false);
        fireAlert.Dress(ready: true);
        smithAlert.Dress(ready: false);
        fireAlert.Show(false);
        smithAlert.Show(false);
    }

    protected override void OnLateUpdate()
    {
        var camp = GameField.Instance?.Camp;
        var told = FieldHud.Instance is { TellsLevel: true };
        var now = told ? Act.None : camp?.CurrentAct() ?? Act.None;
        ShowAlerts(told ? null : camp, now);
        if (now != act)
        {
            act = now;
            bubble.Show(act != Act.None);
            if (act != Act.None) Dress();
        }
        if (act != Act.None) bubble.Follow(camp!.Spot(act));
    }

    private void Press()
    {
        if (act != Act.None) GameField.Instance?.Camp?.Press(act);
    }

    private void Dress()
    {
        bubble.Dress(act == Act.CampReady);
        bubble.label.WithText(() => Label(act));
        bubble.icon.Sprite = IconOf(act);
    }

    private void ShowAlerts(CampSite? camp, Act now)
    {
        alertTick -= Clock.UnscaledDelta;
        if (alertTick <= 0)
        {
            alertTick = AlertSec;
            (fireOn, smithOn) = (camp?.CanLevelUp() == true, camp?.SmithAlert == true);
        }
        var free = camp is { Busy: false } && !GameField.Frozen && !BossFight.Fighting && !PopupManager.Instance.IsAnyOpen
            && TutorialView.Instance is not { Speaks: true }
            && GameField.Instance is { Hero: not null, HeroHealth: not { IsDown: true } };
        // The bubble says the same already.
        Place(fireAlert, free && fireOn && now is not (Act.Camp or Act.CampReady), camp, Act.Camp);
        Place(smithAlert, free && smithOn && now != Act.Smith, camp, Act.Smith);
    }

    private static void Place(HudBubble alert, bool on, CampSite? camp, Act at)
    {
        if (alert.On != on) alert.Show(on);
        if (on) alert.Follow(camp!.Spot(at));
    }

    private static Sprite? IconOf(Act act) => act switch
    {
        Act.Smith => Ui("btn-forge"),
        Act.Furnace => Ui("btn-furnace"),
        Act.Trainer => Ui("icon-skill-power"),
        Act.Potion => Ui("potion-heal"),
        Act.Store => Ui("btn-bag"),
        Act.Totem => Ui("Explore_icon_Battle"),
        Act.Shrine => GameField.Instance?.Shrines is { NearHellSpiritNow: true } ? ShrineArt.Get("htorch-icon")
            : Ui("shrine-leaf") ?? ShrineArt.Get("leaf"),
        Act.Lantern => LanternIcon() ?? Ui("btn-camp"),
        Act.Brazier or Act.BrazierReset => Ui("Field/hell-brazier-icon") ?? ShrineArt.Get("htorch-icon"),
        _ => Ui("btn-camp"),
    };

    private static Sprite? LanternIcon() => LanternBalance.Of("miner") is { } lantern ? HeroGearTable.Lantern(lantern.Art) : null;

    private static Sprite? Ui(string name) => AtlasManager.Instance.Find(name);
}
