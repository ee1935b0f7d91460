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
    private const int NoDestination = -1, CampDestination = -2;
    /// <summary>If the hero is closer to the camp than this, he can't travel there.</summary>
    private const float MinTravelDistanceCells = 8;

    private static readonly Color TrashButtonColor = PixelUi.Hex(0xFFF5E4);

    public SceneObject confirm = null!, pinArt = null!, campArt = null!, featherOffer = null!;
    public Button confirmDim = null!, trash = null!;
    public Label pinNo = null!, confirmTitle = null!, confirmSub = null!, bandText = null!, armText = null!;
    public Image bandFill = null!, bandFeather = null!, trashFill = null!;
    public FlatButton noBtn = null!, goBtn = null!, featherOfferBuy = null!;

    /// <summary>
    /// Where the confirmation asks to travel: the slot of a pin or <see cref="CampDestination"/>. <see cref="NoDestination"/> while it is closed.
    /// </summary>
    private int destination = NoDestination;

    private bool IsAskingToRemovePin => Armed != null;

    /// <summary>True while travelling to the camp costs nothing.</summary>
    public static bool FreeCampTrip { get; set; }

    public static float CampDistance => Vector2.Distance(HeroPos, CampPos);

    public UiRect CampButtonRect => campBtn.Area;

    public UiRect GoButtonRect => goBtn.Area;

    public bool CampConfirmOpen => destination == CampDestination;

    private void BindConfirmButtons()
    {
        confirm.Add(new BackKeyTarget(CloseTravelConfirmation));
        confirmDim.Clicked += CloseTravelConfirmation;
        trash.Clicked += OnTrashTapped;
        featherOfferBuy.Set(text: null, BuyFeathers);
    }

    private void SetDestination(int newDestination)
    {
        destination = newDestination;
        RefreshTravelConfirmation();
    }

    [Closes]
    private void CloseTravelConfirmation() => SetDestination(NoDestination);

    private void OnTrashTapped()
    {
        if (!IsPin(destination) || !TryConfirmWithSecondTap("trash")) return;
        var slot = destination;
        CloseTravelConfirmation();
        RemovePin(slot, canUndo: false);
    }

    /// <summary>The destination of a pin is the number of its slot. The constants for other destinations are negative.</summary>
    private static bool IsPin(int destination) => destination >= 0;

    private void RefreshTravelConfirmation()
    {
        // Close the question if the pin no longer exists.
        if (IsPin(destination) && Waypoints.At(destination) == null) destination = NoDestination;
        confirm.IsActive = destination != NoDestination;
        if (!confirm.IsActive) return;
        ShowDestination();
        var isCamp = destination == CampDestination;
        var (isFree, isAlreadyThere) = (isCamp && FreeCampTrip, isCamp && CampDistance < MinTravelDistanceCells);
        var canPay = isFree || Waypoints.Feathers > 0;
        ShowPrice(isFree, isAlreadyThere, canPay);
        noBtn.Set(Loc.Get("ui_map_no"), CloseTravelConfirmation);
        // NeedsTimeToRead makes the button ignore clicks until the player has had time to read the question.
        goBtn.Set(Loc.Get("ui_map_go"), [NeedsTimeToRead] () => StartTravel(destination), canPay && !isAlreadyThere);
        // A player who has no feather can buy some here.
        featherOffer.IsActive = IapService.HasPaymentService && !canPay && !isAlreadyThere;
        var priceInWon = ShopCatalog.FeatherPack.Won;
        featherOfferBuy.SetText(IapService.Price(ShopGrant.FeatherPackSku) ?? ShopCatalog.Price(priceInWon));
        ShowTrashButton();
    }

    /// <summary>Shows the bin. The first tap on it asks whether the pin should be removed, and a second tap removes it.</summary>
    private void ShowTrashButton()
    {
        trashFill.Color = IsAskingToRemovePin ? PaleRed : TrashButtonColor;
        armText.Object.IsActive = IsAskingToRemovePin;
    }

    private void ShowDestination()
    {
        var isCamp = destination == CampDestination;
        pinArt.IsActive = trash.Object.IsActive = !isCamp;
        campArt.IsActive = isCamp;
        if (isCamp)
        {
            confirmTitle.Text = Loc.Get("map_camp");
            confirmSub.Text = Loc.Get("map_camp_sub");
            return;
        }
        var place = Waypoints.At(destination)!;
        pinNo.Text = (destination + 1).ToString();
        confirmTitle.Text = Loc.Get("map_pin_n", destination + 1);
        confirmSub.Text = $"{Waypoints.Place(place)} ({MathF.Floor(place.X)}, {MathF.Floor(place.Y)})";
    }

    private void ShowPrice(bool isFree, bool isAlreadyThere, bool canPay)
    {
        bandFeather.Object.IsActive = !isFree && !isAlreadyThere;
        if (isAlreadyThere) SetPriceBand(Loc.Get("map_already_camp"), TextGreen, PaleGreen);
        else if (isFree) SetPriceBand(Loc.Get("map_free_trip"), TextBlue, PaleBlue);
        else if (canPay) SetPriceBand(Loc.Get("map_feather_cost", Waypoints.Cost), TextBlue, PaleBlue);
        else SetPriceBand(Loc.Get("map_feather_lack"), TextRed, PaleRed);
    }

    private void SetPriceBand(string text, Color textColor, Color fill) => (bandText.Text, bandText.Color, bandFill.Color) = (text, textColor, fill);

    [NeedsTimeToRead]
    private void BuyFeathers() => IapService.Buy(ShopGrant.FeatherPackSku, got =>
    {
        if (got == null) return;
        Toast(Loc.Get("map_test_feathers", got.Feathers));
        // The map may have been closed and opened again, so refresh whatever is open now.
        PopupManager.Instance.RefreshOpenPopups();
    }, "map");

    /// <param name="chosenDestination">The slot of a pin, or <see cref="CampDestination"/>.</param>
    private void StartTravel(int chosenDestination)
    {
        if (GameField.Instance == null || ScreenFade.Busy) return;
        var isCamp = chosenDestination == CampDestination;
        var isFree = isCamp && FreeCampTrip;
        // The hero arrives a little below the campfire, or at the pin.
        Vector2 position;
        if (isCamp) position = new Vector2(WorldGenerator.CampCell.X + 0.5f, WorldGenerator.CampCell.Y - 0.8f);
        else if (Waypoints.At(chosenDestination) is { } pin) position = new Vector2(pin.X, pin.Y);
        else return;
        if (!isCamp && Waypoints.Locked(chosenDestination))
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
        var featherIcon = bandFeather.Sprite; // The icon beside the price.
        ScreenFade.Run(() => Arrive(position, isFree, featherIcon));
    }

    private static void Arrive(Vector2 position, bool isFreeJourney, Sprite? featherIcon)
    {
        // The game went on while the screen faded out. If the hero fainted or met a boss in this time, he stays and keeps his feather.
        if (GameField.Instance is not { } field || field.HeroHealth is { IsDown: true } || BossFight.Fighting) return;
        // Both changes are saved together. Otherwise, if the game ends in between, the player could lose a feather without having travelled.
        UserDataManager.Instance.SaveTogether(() =>
        {
            field.Teleport(position);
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
