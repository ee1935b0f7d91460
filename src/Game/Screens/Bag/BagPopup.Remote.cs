using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Shop;

namespace Lampwarren.Game.Screens.Bag;

// The storage at the camp, seen from afar.
public sealed partial class BagPopup
{
    public SceneObject remoteView = null!, remoteLockRow = null!, remoteGate = null!;
    public ScrollView remoteScroll = null!;
    public GridLayout remoteGrid = null!, remoteLockGrid = null!;
    public FlatButton remoteExpand = null!, remoteExpandArmed = null!, gateButton = null!;
    public Label remoteCount = null!, remoteNote = null!, gateNote = null!;

    private const string Row = "row";

    /// <summary>Draws what a cell of a bag or of the storage holds.</summary>
    internal static void Fill(BagCell cell, in StoredCell item, Action? tap)
    {
        if (item.Gear is { } gear)
        {
            var acc = gear.Acc;
            cell.SetItem(acc == null ? GearDB.Icon(gear) : Ui("acc-" + acc), 0, BagTints.Of(acc == null ? gear.Grade : 0), false, null, tap);
        }
        else cell.SetItem(PixelUi.MatSprite(item.MaterialKey!), item.Count, BagTints.Of(MaterialCatalog.Get(item.MaterialKey)), false, null, tap);
    }

    private void WireRemote()
    {
        remoteExpand.Set(null, BuyRemoteRow);
        remoteExpandArmed.Set(null, BuyRemoteRow);
        gateButton.Set(null, static () =>
        {
            ShopPopup.NextRemote = true;
            GamePopup.OpenShop();
        });
    }

    private void DrawRemote(List<StoredCell> stored)
    {
        remoteGate.IsActive = !Remote;
        gateButton.Object.IsActive = IapService.HasStore;
        gateNote.Object.IsActive = !IapService.HasStore;
        var (used, cap) = (CampStorage.CountUsedCells(), CampStorage.Capacity);
        remoteCount.Text = Loc.Get("bag_slots", used, cap);
        remoteCount.Color = used < cap ? Soft : Full;
        var cells = PixelUi.Sync(remoteGrid, cellTemplate, (Math.Max(stored.Count, cap) + Cols - 1) / Cols * Cols);
        for (var i = 0; i < cells.Count; i++)
        {
            if (i >= stored.Count)
            {
                cells[i].SetEmpty();
                continue;
            }
            var item = stored[i];
            Fill(cells[i], item, Remote ? () => choice.Tap(item) : null);
            cells[i].SetSelected(choice.IsIn(cells[i], item));
        }
        // Its locks would show through the words on the gate.
        remoteLockRow.IsActive = Remote && !CampStorage.HasExtraRow;
        remoteExpand.Object.IsActive = Remote && Armed != Row;
        remoteExpandArmed.Object.IsActive = Remote && Armed == Row;
        if (!CampStorage.HasExtraRow)
            foreach (var cell in PixelUi.Sync(remoteLockGrid, cellTemplate, CampStorage.ExtraRowCells)) cell.SetLocked(null);
        remoteNote.Text = Remote ? Loc.Get("bag_remote_safe") : "";
    }

    [Pays]
    private void BuyRemoteRow()
    {
        if (!Remote) return;
        choice.Forget();
        if (!Sure(Row)) return;
        CampStorage.BuyExtraRow(out var told);
        if (told != null) Toast(told);
        Refresh();
    }

    private bool StoredInfo(StoredCell cell)
    {
        var (gear, key, n) = cell;
        if (gear?.Acc is not null)
        {
            bubble.Show(Ui("acc-" + gear.Acc), Loc.Get("bag_kind_stored", AccBalance.KindText(gear)),
                AccBalance.Of(gear)?.Name ?? Loc.Get("gear_kind_acc"), AccBalance.FixText(gear), []);
        }
        else if (gear != null)
        {
            var cat = CampStorage.GetForgeCategory(gear);
            var label = CraftBalance.Label(gear);
            var kind = Loc.Get(gear.Staff != null ? "gear_kind_staff" : cat switch
            {
                CraftBalance.Cat.Pick => "gear_kind_pick",
                CraftBalance.Cat.Armor => "gear_kind_armor",
                _ => "gear_kind_weapon",
            });
            bubble.Show(GearDB.Icon(gear), Loc.Get("bag_kind_stored", label.Length > 0 ? $"{label} · {kind}" : kind), CraftBalance.Name(cat, gear),
                $"{CraftBalance.StatName(cat)} {CraftBalance.Stat(cat, gear):N0}", []);
        }
        else if (MaterialCatalog.Get(key) is { } def)
        {
            bubble.Show(PixelUi.MatSprite(def.Key), Loc.Get("bag_stored_have", KindOf(def), Camp(def.Key).ToString("N0")), def.Name, WhereAndHow(def), []);
        }
        else return false;
        bubble.StoredButtons(gear == null ? n : 0, Armed, () => TakeOut(cell), () => DeleteStored(cell));
        return true;

        static int Camp(string key) => Data.Camp.StoreMats.GetValueOrDefault(key);
    }

    private void TakeOut(StoredCell cell)
    {
        var moved = 0;
        var refused = cell.Gear != null ? CampStorage.TakeGear(cell.Gear) : CampStorage.TakeMaterial(cell.MaterialKey!, cell.Count, out moved);
        Done(refused, cell.Gear != null ? Loc.Get("bag_take_gear") : Loc.Get("bag_to_bag", MaterialCatalog.Get(cell.MaterialKey)?.Name ?? "", moved));
    }

    private void DeleteStored(StoredCell cell)
    {
        if (!Sure(InfoBubble.Del)) return;
        CampStorage.Delete(cell);
        Done(null, cell.Gear != null ? Loc.Get("bag_gear_deleted") : Loc.Get("bag_mat_deleted", MaterialCatalog.Get(cell.MaterialKey)?.Name ?? "", cell.Count));
    }
}
