using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Shop;

namespace Lampwarren.Game.Camp.Furnace;

/// <summary>Screen of the furnace. Only this class changes the jobs in the furnace.</summary>
public sealed partial class FurnacePopup : PixelPopup
{
    private const float RefreshIntervalSeconds = 0.25f;

    public static readonly Color BadgeInk = PixelUi.Hex(0x3D2A1F);
    public static readonly Color Bad = PixelUi.Hex(0xD9483A);
    public static readonly Color Good = PixelUi.Hex(0x4E923F);

    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () => chosenIngotIndex = 0);

    /// <summary>Index of the chosen ingot. It is static, so that the screen opens again with the same ingot.</summary>
    private static int chosenIngotIndex;

    public Label lvText = null!;
    public Label listHint = null!;
    public GridLayout ingots = null!;
    public Func<IngotCell> ingotTemplate = null!;
    public Image oreIcon = null!;
    public Image oreBadge = null!;
    public Label oreCount = null!;
    public Label oreName = null!;
    public Label oreHave = null!;
    public Label rateText = null!;
    public Image ingotIcon = null!;
    public Label ingotCount = null!;
    public Label ingotName = null!;
    public Label timeText = null!;
    public FlatButton minusButton = null!;
    public FlatButton plusButton = null!;
    public Label qtyText = null!;
    public FlatButton goButton = null!;
    public LinearLayout slots = null!;
    public Func<SmeltSlot> slotTemplate = null!;
    public Label? smeltHint;
    public FlatButton? adButton;
    public FlatButton? gemButton;

    private int batchSize = 1;
    private float secondsToRefresh;

    private static int FurnaceLv => CampLevels.FurnaceLv(Data.Camp.Lv);

    public override void OnOpen()
    {
        chosenIngotIndex = Math.Clamp(chosenIngotIndex, 0, Ingots.Length - 1);
        if (FurnaceLv < Ingots[chosenIngotIndex].FurnaceLv) chosenIngotIndex = 0;
        batchSize = Cap(Ingots[chosenIngotIndex]);
        base.OnOpen();
    }

    public override void Refresh()
    {
        lvText.Text = "Lv." + FormatNumber(FurnaceLv);
        var ingot = Ingots[chosenIngotIndex];
        var largestBatch = Cap(ingot);
        batchSize = Math.Clamp(batchSize, 1, largestBatch);
        ShowIngots();
        ShowRecipe(ingot);
        minusButton.SetEnabled(batchSize > 1);
        plusButton.SetEnabled(batchSize < largestBatch);
        ShowStartButton(ingot);
        ShowSlots();
        ShowSpeedUpButtons();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // The buttons already have their texts or icons, so only set what a tap does. Cap returns the largest possible batch.
        minusButton.Set(text: null, () => ChooseBatch(chosenIngotIndex, Math.Max(1, batchSize - 1)));
        plusButton.Set(text: null, () => ChooseBatch(chosenIngotIndex, Math.Min(Cap(Ingots[chosenIngotIndex]), batchSize + 1)));
        // An ad shortens all jobs, and gems finish them. AdTvIcon marks the button that shows an ad.
        adButton?.Set(text: null, AdCutAll);
        AdTvIcon.On(adButton);
        gemButton?.Set(text: null, GemFinishAll);
    }

    protected override void OnUpdate()
    {
        secondsToRefresh -= Clock.UnscaledDeltaSeconds;
        if (secondsToRefresh > 0) return;
        secondsToRefresh = RefreshIntervalSeconds;
        if (Jobs.Exists(job => job != null)) Refresh();
    }

    private static string FormatNumber(int n) => n.ToString(CultureInfo.CurrentCulture);

    private void ChooseBatch(int ingotIndex, int size)
    {
        (chosenIngotIndex, batchSize) = (ingotIndex, size);
        Refresh();
    }

    private void ShowIngots()
    {
        var furnaceLevel = FurnaceLv;
        var openCount = 0;
        var cells = PixelUi.EnsureCells<IngotCell>(ingots, ingotTemplate, Ingots.Length);
        for (var i = 0; i < cells.Count; i++)
        {
            var (index, ingot) = (i, Ingots[i]);
            var requiredLevel = ingot.FurnaceLv;
            var isLocked = furnaceLevel < requiredLevel;
            if (!isLocked) openCount++;
            // A tap chooses the ingot, and the largest batch of it for which there is enough ore (Cap).
            Action onTapped = isLocked ? () => Toast(Loc.Get("furnace_unlock_lv", requiredLevel)) : () => ChooseBatch(index, size: Cap(ingot));
            cells[i].Set(PixelUi.MatSprite(ingot.Key), ShortName(ingot.Name), i == chosenIngotIndex, isLocked, requiredLevel, onTapped);
        }
        listHint.Text = Loc.Get("furnace_open_count", openCount, Ingots.Length);
    }

    private void ShowRecipe(MaterialCatalog.Def ingot)
    {
        var ore = OreOf(ingot.Key);
        var (have, need) = (Inventory.Total(ore), batchSize * ingot.Ratio);
        var isOreMissing = have < need;
        oreIcon.Sprite = PixelUi.MatSprite(ore);
        oreCount.Text = FormatNumber(need);
        oreBadge.Color = isOreMissing ? Bad : BadgeInk;
        oreName.Text = GetMaterialName(ore);
        oreHave.Text = Loc.Get("furnace_have", PixelUi.Html(isOreMissing ? Bad : Good), have.ToString("N0", CultureInfo.CurrentCulture));
        rateText.Text = Loc.Get("furnace_rate", ingot.Ratio);

        ingotIcon.Sprite = PixelUi.MatSprite(ingot.Key);
        ingotCount.Text = FormatNumber(batchSize);
        ingotName.Text = ingot.Name;
        // The camp's bellows shorten the time for each ingot.
        var hasBellows = CampLevels.SmeltRate(Data.Camp.Lv) < 1;
        var secondsPerIngot = SecOf(ingot);
        timeText.Text = FormatTime(secondsPerIngot * batchSize) + (hasBellows ? " · " + Loc.Get("furnace_bellows") : "");
        qtyText.Text = FormatNumber(batchSize);
    }

    private void ShowStartButton(MaterialCatalog.Def ingot)
    {
        var isOreMissing = Inventory.Total(OreOf(ingot.Key)) < batchSize * ingot.Ratio;
        var isFull = FreeSlot < 0;
        var textKey = "furnace_start";
        if (isOreMissing) textKey = "furnace_ore_lack";
        else if (isFull) textKey = "furnace_no_slot";
        // NeedsTimeToRead: a button that has just appeared under the pointer ignores clicks until the player can have read its text.
        goButton.Set(Loc.Get(textKey), [NeedsTimeToRead] () => StartSmelt(ingot), !isOreMissing && !isFull);
        goButton.SetSub(FormatTime(SecOf(ingot) * batchSize));
    }

    private void ShowSlots()
    {
        var jobs = Jobs;
        var cells = PixelUi.EnsureCells<SmeltSlot>(slots, slotTemplate, Slots);
        for (var i = 0; i < Slots; i++)
        {
            var slot = i;
            var isLocked = !Open(i);
            if (isLocked)
            {
                // The third slot is bought with gems. The fourth one has no price, because it belongs to the camp pass.
                const int ThirdSlot = 2;
                if (i == ThirdSlot) cells[i].SetLocked(gems: Slot3Gems, text: "", onTapped: BuySlot);
                else cells[i].SetLocked(gems: 0, IapService.HasPaymentService ? Loc.Get("furnace_camp_pass") : IapService.NotForSaleMessage, onTapped: null);
            }
            else if (jobs[i] is { } job)
            {
                var ingotsMade = Done(job);
                var sprite = PixelUi.MatSprite(job.Ingot);
                // A tap takes the finished ingots, or stops the job. NeedsTimeToRead ignores clicks until the player has had time to read the slot.
                Action onTapped = [NeedsTimeToRead] () => Tap(slot);
                cells[i].SetRunning(sprite, job.Count - ingotsMade, GetIngotProgress(job), ingotsMade, GetSecondsLeft(job), onTapped);
            }
            else
            {
                cells[i].SetEmpty();
            }
        }
    }

    private void ShowSpeedUpButtons()
    {
        // While a job is running, the ad button replaces the hint about finished ingots. When today's ads are used up, the gem button does.
        // A layout may lack the buttons or the hint, so each of them may be null.
        var isAnyRunning = Jobs.Exists(IsJobRunning);
        var adsLeft = AdService.Left(AdService.Furnace, AdService.FurnacePerDay);
        var offersGems = adsLeft < 1 && gemButton != null;
        if (adButton != null)
        {
            adButton.Object.IsActive = isAnyRunning && !offersGems;
            // Without a gem button, the ad button stays and says that there are more ads tomorrow.
            adButton.SetText(adsLeft > 0
                ? Loc.Get("furnace_ad_cut", adsLeft, AdService.FurnacePerDay, AdService.FurnaceCutSec / 60)
                : Loc.Get("furnace_tomorrow"));
            adButton.SetEnabled(adsLeft > 0);
        }
        if (gemButton != null)
        {
            gemButton.Object.IsActive = isAnyRunning && offersGems;
            gemButton.SetText(Loc.Get("furnace_finish_now", TextIcon.Gem + FormatNumber(GemPrice.FurnaceAt((float)LeftSec))));
        }
        if (smeltHint == null) return;
        smeltHint.Object.IsActive = !isAnyRunning || adButton == null;
        smeltHint.Text = Loc.Get("furnace_tap_collect");
    }
}
