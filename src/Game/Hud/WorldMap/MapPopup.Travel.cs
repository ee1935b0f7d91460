using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Rules.Travel;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Shop;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud.WorldMap;

// Travelling: the screen that asks for confirmation, and moving the hero to a pin or to the camp.
public sealed partial class MapPopup
{
    private const int NoPin = -1, CampPin = -2;
    /// <summary>If the hero is closer to the camp than this, he can't travel there. In cells.</summary>
    private const float MinCampDistanceCells = 8;

    private static readonly Color TrashIdle = PixelUi.Hex(0xFFF5E4);

    public SceneObject confirm = null!, pinArt = null!, campArt = null!, featherOffer = null!;
    public Button confirmDim = null!, trash = null!;
    public Label pinNo = null!, confirmTitle = null!, confirmSub = null!, bandText = null!, armText = null!;
    public Image bandFill = null!, bandFeather = null!, trashFill = null!;
    public FlatButton noBtn = null!, goBtn = null!, featherOfferBuy = null!;

    /// <summary>Slot of the pin that the confirmation is about, or <see cref="CampPin"/>, or <see cref="NoPin"/> while it is closed.</summary>
    private int pinToConfirm = NoPin;

    /// <summary>True while travelling to the camp costs nothing.</summary>
    public static bool FreeCampTrip { get; set; }

    public static float CampDistance => Vector2.Distance(HeroPos, CampPos);

    public UiRect CampButtonRect => campBtn.Area;

    public UiRect GoButtonRect => goBtn.Area;

    public bool CampConfirmOpen => pinToConfirm == CampPin;

    private void BindConfirmButtons()
    {
        confirm.Add(new BackKeyTarget(CloseTravelConfirmation));
        confirmDim.Clicked += CloseTravelConfirmation;
        trash.Clicked += OnTrashTapped;
        featherOfferBuy.Set(text: null, BuyFeathers);
    }

    private void OpenTravelConfirmation(int pin)
    {
        pinToConfirm = pin;
        RefreshTravelConfirmation();
    }

    [Closes]
    private void CloseTravelConfirmation() => OpenTravelConfirmation(NoPin);

    private void OnTrashTapped()
    {
        if (pinToConfirm < 0 || !TryConfirmWithSecondTap("trash")) return;
        var pin = pinToConfirm;
        CloseTravelConfirmation();
        RemovePin(pin, canUndo: false);
    }

    private void RefreshTravelConfirmation()
    {
        if (pinToConfirm >= 0 && Waypoints.At(pinToConfirm) == null) pinToConfirm = NoPin;
        confirm.IsActive = pinToConfirm != NoPin;
        if (!confirm.IsActive) return;
        ShowDestination();
        var isCamp = pinToConfirm == CampPin;
        var (isFree, isAtCamp) = (isCamp && FreeCampTrip, isCamp && CampDistance < MinCampDistanceCells);
        var canPay = isFree || Waypoints.Feathers > 0;
        ShowPrice(isFree, isAtCamp, canPay);
        noBtn.Set(Loc.Get("ui_map_no"), CloseTravelConfirmation);
        goBtn.Set(Loc.Get("ui_map_go"), [NeedsTimeToRead] () => StartTravel(pinToConfirm), canPay && !isAtCamp);
        featherOffer.IsActive = IapService.HasStore && !canPay && !isAtCamp;
        var priceInWon = ShopCatalog.FeatherPack.Won;
        featherOfferBuy.SetText(IapService.Price(ShopGrant.FeatherPackSku) ?? ShopCatalog.Price(priceInWon));
        // The first tap on the bin only asks whether the pin should be removed.
        var asksToRemove = Armed != null;
        trashFill.Color = asksToRemove ? BandRed : TrashIdle;
        armText.Object.IsActive = asksToRemove;
    }

    private void ShowDestination()
    {
        var isCamp = pinToConfirm == CampPin;
        pinArt.IsActive = trash.Object.IsActive = !isCamp;
        campArt.IsActive = isCamp;
        if (isCamp)
        {
            confirmTitle.Text = Loc.Get("map_camp");
            confirmSub.Text = Loc.Get("map_camp_sub");
            return;
        }
        var place = Waypoints.At(pinToConfirm)!;
        pinNo.Text = (pinToConfirm + 1).ToString();
        confirmTitle.Text = Loc.Get("map_pin_n", pinToConfirm + 1);
        confirmSub.Text = $"{Waypoints.Place(place)} ({MathF.Floor(place.X)}, {MathF.Floor(place.Y)})";
    }

    private void ShowPrice(bool isFree, bool isAtCamp, bool canPay)
    {
        bandFeather.Object.IsActive = !isFree && !isAtCamp;
        if (isAtCamp) SetPriceBand(Loc.Get("map_already_camp"), TextGreen, BandGreen);
        else if (isFree) SetPriceBand(Loc.Get("map_free_trip"), TextBlue, BandBlue);
        else if (canPay) SetPriceBand(Loc.Get("map_feather_cost", Waypoints.Cost), TextBlue, BandBlue);
        else SetPriceBand(Loc.Get("map_feather_lack"), TextRed, BandRed);
    }

    private void SetPriceBand(string text, Color textColor, Color fill) => (bandText.Text, bandText.Color, bandFill.Color) = (text, textColor, fill);

    [NeedsTimeToRead]
    private void BuyFeathers() => IapService.Buy(ShopGrant.FeatherPackSku, got =>
    {
        if (got == null) return;
        Toast(Loc.Get("map_test_feathers", got.Feathers));
        // The map may have been closed and opened again, so refresh whatever is open now.
        PopupManager.Instance.RefreshAll();
    }, "map");

    private void StartTravel(int pin)
    {
        if (GameField.Instance == null || ScreenFade.Busy) return;
        var isFree = pin == CampPin && FreeCampTrip;
        Vector2 destination;
        if (pin == CampPin) destination = new Vector2(WorldGenerator.CampCell.X + 0.5f, WorldGenerator.CampCell.Y - 0.8f);
        else if (Waypoints.At(pin) is { } place) destination = new Vector2(place.X, place.Y);
        else return;
        // The camp isn't in a slot.
        var isInSlot = pin >= 0;
        if (isInSlot && Waypoints.Locked(pin))
        {
            Toast(Loc.Get("map_slot_locked"));
            return;
        }
        if (!isFree && Waypoints.Feathers < Waypoints.Cost)
        {
            Toast(Loc.Get("map_feather_lack"));
            return;
        }
        PopupManager.Instance.CloseAll();
        var featherIcon = bandFeather.Sprite;
        ScreenFade.Run(() => Arrive(destination, isFree, featherIcon));
    }

    /// <summary>
    /// Moves the hero and takes the feather. Both are saved together: if the game ends in between, the player doesn't lose a feather
    /// without having travelled.
    /// </summary>
    private static void Arrive(Vector2 destination, bool isFreeJourney, Sprite? featherIcon)
    {
        // The game went on while the screen faded out. If the hero fainted or met a boss in this time, he stays and keeps his feather.
        if (GameField.Instance is not { HeroHealth: not { IsDown: true } } field || BossFight.Fighting) return;
        UserDataManager.Instance.SaveTogether(() =>
        {
            field.Teleport(destination);
            if (!isFreeJourney) Waypoints.Feathers -= Waypoints.Cost;
        });
        if (!isFreeJourney) field.StartRoutine(ShowSpentFeather(featherIcon));
    }

    private static IEnumerator<Wait> ShowSpentFeather(Sprite? feather)
    {
        yield return Wait.UnscaledSeconds(0.25f);
        if (GameField.Instance?.Hero is { } hero)
            FieldText.ShowIcon(hero.Object.WorldPosition + new Vector2(0, 1.9f), feather, "-" + Waypoints.Cost, Color.White, big: true);
    }
}
