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
/// Shows a bubble over the station that the hero can use. A tap on it uses the station. Two badges show that the camp can grow and that the smith is waiting.
/// </summary>
public sealed class HudAction : UiElement
{
    private const float AlertCheckIntervalSec = 0.25f;

    public HudBubble bubble = null!, fireAlert = null!, smithAlert = null!;
    public Button button = null!;

    private Act shownAction;
    private float secondsToAlertCheck;
    private bool canCampGrow, isSmithUnvisited;

    /// <summary>Upper edge of the bubble or badge over the smith, in the world. Null if there is none.</summary>
    public Vector2? TopOfSmithBubble
    {
        get
        {
            if (shownAction == Act.Smith) return bubble.TopCenter;
            return smithAlert.IsShown ? smithAlert.TopCenter : null;
        }
    }

    protected override void OnCreated()
    {
        button.Clicked += UseStation;
        bubble.SetVisible(false);
        // The badge over the campfire is green, because it means that the camp can grow. The badge over the smith only shows that the player
        // hasn't visited him yet, so it has the usual colour.
        fireAlert.SetReadyLook(isReady: true);
        smithAlert.SetReadyLook(isReady: false);
        fireAlert.SetVisible(false);
        smithAlert.SetVisible(false);
    }

    protected override void OnLateUpdate()
    {
        // While the title of a new level is shown, there are no bubbles.
        var camp = FieldHud.Instance is { IsShowingLevelTitle: true } ? null : GameField.Instance?.Camp;
        var act = camp?.CurrentAct() ?? Act.None;
        ShowAlertBadges(camp, act);
        if (act != shownAction)
        {
            shownAction = act;
            bubble.SetVisible(act != Act.None);
            if (act != Act.None) UpdateBubble();
        }
        if (act != Act.None) bubble.FloatAbove(camp!.Spot(act));
    }

    private void UseStation()
    {
        if (shownAction != Act.None) GameField.Instance?.Camp?.Press(shownAction);
    }

    private void UpdateBubble()
    {
        bubble.SetReadyLook(shownAction == Act.CampReady);
        bubble.label.WithText(() => Label(shownAction));
        bubble.icon.Sprite = GetIcon(shownAction);
    }

    private void ShowAlertBadges(CampSite? camp, Act currentAct)
    {
        secondsToAlertCheck -= Clock.UnscaledDeltaSeconds;
        if (secondsToAlertCheck <= 0)
        {
            secondsToAlertCheck = AlertCheckIntervalSec;
            (canCampGrow, isSmithUnvisited) = (camp?.CanLevelUp() == true, camp?.SmithAlert == true);
        }
        var canShow = camp is { Busy: false } && !GameField.Frozen && !BossFight.Fighting && !PopupManager.Instance.IsAnyOpen
            && TutorialView.Instance is not { IsSpeaking: true }
            && GameField.Instance is { Hero: not null, HeroHealth: not { IsDown: true } };
        // A badge isn't needed where the bubble of the present action is already shown. CampReady is the action at the campfire when the camp can
        // grow, and Camp is the one when it can't.
        var (isBubbleOverFire, isBubbleOverSmith) = (currentAct is Act.Camp or Act.CampReady, currentAct == Act.Smith);
        UpdateAlert(fireAlert, canShow && canCampGrow && !isBubbleOverFire, camp, Act.Camp);
        UpdateAlert(smithAlert, canShow && isSmithUnvisited && !isBubbleOverSmith, camp, Act.Smith);
    }

    private static void UpdateAlert(HudBubble alert, bool isVisible, CampSite? camp, Act stationAct)
    {
        if (alert.IsShown != isVisible) alert.SetVisible(isVisible);
        if (isVisible) alert.FloatAbove(camp!.Spot(stationAct));
    }

    private static Sprite? GetIcon(Act act) => act switch
    {
        Act.Smith => FindSprite("btn-forge"),
        Act.Furnace => FindSprite("btn-furnace"),
        Act.Trainer => FindSprite("icon-skill-power"),
        Act.Potion => FindSprite("potion-heal"),
        Act.Store => FindSprite("btn-bag"),
        Act.Totem => FindSprite("Explore_icon_Battle"),
        Act.Shrine => GameField.Instance?.Shrines is { NearHellSpiritNow: true } ? ShrineArt.Get("htorch-icon")
            : FindSprite("shrine-leaf") ?? ShrineArt.Get("leaf"),
        Act.Lantern => GetLanternIcon() ?? FindSprite("btn-camp"),
        Act.Brazier or Act.BrazierReset => FindSprite("Field/hell-brazier-icon") ?? ShrineArt.Get("htorch-icon"),
        _ => FindSprite("btn-camp"),
    };

    private static Sprite? GetLanternIcon() => LanternBalance.Of("miner") is { } lantern ? HeroGearTable.GetLanternSprite(lantern.Art) : null;

    private static Sprite? FindSprite(string name) => AtlasManager.Instance.Find(name);
}
