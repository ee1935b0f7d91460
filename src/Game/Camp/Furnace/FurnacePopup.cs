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

/// <summary>The furnace's screen, and the only place that changes what lies in the furnace.</summary>
public sealed partial class FurnacePopup : PixelPopup
{
    private const float RefreshSeconds = 0.25f;

    public static readonly Color BadgeInk = PixelUi.Hex(0x3D2A1F);
    public static readonly Color Bad = PixelUi.Hex(0xD9483A);
    public static readonly Color Good = PixelUi.Hex(0x4E923F);

    private static readonly StaticReset Resets = new(static () => sel = 0);

    /// <summary>The chosen ingot's place in the list; the screen opens again with the last one.</summary>
    private static int sel;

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

    private int qty = 1;
    private float tick;

    private static int FurnaceLv => CampLevels.FurnaceLv(Data.Camp.Lv);

    public override void OnOpen()
    {
        sel = Math.Clamp(sel, 0, Ingots.Length - 1);
        if (FurnaceLv < Ingots[sel].FurnaceLv) sel = 0;
        qty = Cap(Ingots[sel]);
        base.OnOpen();
    }

    public override void Refresh()
    {
        lvText.Text = "Lv." + Number(FurnaceLv);
        var ingot = Ingots[sel];
        var cap = Cap(ingot);
        qty = Math.Clamp(qty, 1, cap);
        ShowList();
        ShowRecipe(ingot);
        minusButton.SetEnabled(qty > 1);
        plusButton.SetEnabled(qty < cap);
        ShowStart(ingot);
        ShowSlots();
        ShowHelp();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        minusButton.Set(null, () => Choose(sel, Math.Max(1, qty - 1)));
        plusButton.Set(null, () => Choose(sel, Math.Min(Cap(Ingots[sel]), qty + 1)));
        adButton?.Set(null, AdCutAll);
        AdTvIcon.On(adButton);
        gemButton?.Set(null, GemFinishAll);
    }

    protected override void OnUpdate()
    {
        tick -= Clock.UnscaledDelta;
        if (tick > 0) return;
        tick = RefreshSeconds;
        if (Jobs.Exists(job => job != null)) Refresh();
    }

    private static string Number(int n) => n.ToString(CultureInfo.CurrentCulture);

    private void Choose(int ingot, int batch)
    {
        (sel, qty) = (ingot, batch);
        Refresh();
    }

    private void ShowList()
    {
        var lv = FurnaceLv;
        var open = 0;
        var cells = PixelUi.Sync<IngotCell>(ingots, ingotTemplate, Ingots.Length);
        for (var i = 0; i < cells.Count; i++)
        {
            var (k, ingot) = (i, Ingots[i]);
            var locked = lv < ingot.FurnaceLv;
            if (!locked) open++;
            cells[i].Set(PixelUi.MatSprite(ingot.Key), ShortName(ingot.Name), i == sel, locked, ingot.FurnaceLv, locked
                ? () => Toast(Loc.Get("furnace_unlock_lv", ingot.FurnaceLv))
                : () => Choose(k, Cap(ingot)));
        }
        listHint.Text = Loc.Get("furnace_open_count", open, Ingots.Length);
    }

    private void ShowRecipe(MaterialCatalog.Def ingot)
    {
        var ore = OreOf(ingot.Key);
        var (have, need) = (Inventory.Total(ore), qty * ingot.Ratio);
        var lack = have < need;
        oreIcon.Sprite = PixelUi.MatSprite(ore);
        oreCount.Text = Number(need);
        oreBadge.Color = lack ? Bad : BadgeInk;
        oreName.Text = NameOf(ore);
        oreHave.Text = Loc.Get("furnace_have", PixelUi.Html(lack ? Bad : Good), have.ToString("N0", CultureInfo.CurrentCulture));
        rateText.Text = Loc.Get("furnace_rate", ingot.Ratio);

        ingotIcon.Sprite = PixelUi.MatSprite(ingot.Key);
        ingotCount.Text = Number(qty);
        ingotName.Text = ingot.Name;
        timeText.Text = FormatTime(SecOf(ingot) * qty) +
            (CampLevels.SmeltRate(Data.Camp.Lv) < 1 ? " · " + Loc.Get("furnace_bellows") : "");
        qtyText.Text = Number(qty);
    }

    private void ShowStart(MaterialCatalog.Def ingot)
    {
        var lack = Inventory.Total(OreOf(ingot.Key)) < qty * ingot.Ratio;
        var full = FreeSlot < 0;
        goButton.Set(Loc.Get(lack ? "furnace_ore_lack" : full ? "furnace_no_slot" : "furnace_start"), [Pays] () => StartSmelt(ingot), !lack && !full);
        goButton.SetSub(FormatTime(SecOf(ingot) * qty));
    }

    private void ShowSlots()
    {
        var jobs = Jobs;
        var cells = PixelUi.Sync<SmeltSlot>(slots, slotTemplate, Slots);
        for (var i = 0; i < Slots; i++)
        {
            var slot = i;
            if (!Open(i))
            {
                if (i == 2) cells[i].SetLocked(Slot3Gems, "", BuySlot);
                else cells[i].SetLocked(0, IapService.HasStore ? Loc.Get("furnace_camp_pass") : IapService.NotForSale, null);
            }
            else if (jobs[i] is { } job)
            {
                var made = Done(job);
                cells[i].SetRunning(PixelUi.MatSprite(job.Ingot), job.Count - made, Progress(job), made, SecLeft(job), [Pays] () => Tap(slot));
            }
            else
            {
                cells[i].SetEmpty();
            }
        }
    }

    /// <summary>What hurries the fire: ads first, gems once those are used up.</summary>
    private void ShowHelp()
    {
        var running = Jobs.Exists(Works);
        var ads = AdService.Left(AdService.Furnace, AdService.FurnacePerDay);
        var gems = ads < 1 && gemButton != null;
        if (adButton != null)
        {
            adButton.Object.IsActive = running && !gems;
            adButton.SetText(ads > 0 ? Loc.Get("furnace_ad_cut", ads, AdService.FurnacePerDay, AdService.FurnaceCutSec / 60) : Loc.Get("furnace_tomorrow"));
            adButton.SetEnabled(ads > 0);
        }
        if (gemButton != null)
        {
            gemButton.Object.IsActive = running && gems;
            gemButton.SetText(Loc.Get("furnace_finish_now", TextIcon.Gem + Number(GemPrice.FurnaceAt((float)LeftSec))));
        }
        if (smeltHint == null) return;
        smeltHint.Object.IsActive = !running || adButton == null;
        smeltHint.Text = Loc.Get("furnace_tap_collect");
    }
}
