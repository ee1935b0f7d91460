using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Shop;

namespace Lampwarren.Game.Screens.Bag;

/// <summary>The hero's bag. A second tab shows the camp's storage, for players who can reach it from everywhere.</summary>
public sealed partial class BagPopup : PixelPopup
{
    private const int Columns = 6;
    /// <summary>Space for the lock icon before the name of the second tab, in design pixels.</summary>
    private const float LockIconSpacePx = 34;

    public static readonly Color FullBagColor = PixelUi.Hex(0xD9483A), CountColor = PixelUi.Hex(0xA88D78);

    public UiRect panel = null!;
    public Button[] catchers = [];
    public FlatTab[] tabs = [];
    public Image tabLock = null!;
    public SceneObject matView = null!, lockRoot = null!;
    public ScrollView matScroll = null!;
    public GridLayout matGrid = null!, lockGrid = null!;
    public Button lockMsg = null!;
    public Label lockText = null!, lockNote = null!;
    public Func<BagCell> cellTemplate = null!;
    public BagInfoBubble bubble = null!;

    private int selectedTab;
    private Choice<StoredCell> itemSelection = null!;

    /// <summary>Whether the player owns the pack "Anywhere Storage", with which the camp's storage can be used from the bag.</summary>
    private static bool CanUseStorageAnywhere => Inventory.HasRemote;

    private static List<StoredCell> MaterialStacks => [.. CampStorage.SplitIntoStacks(Data.Inventory.Mats)];

    public override void OnOpen()
    {
        selectedTab = 0;
        base.OnOpen();
        matScroll.PositionShareFromBottom = 1;
    }

    public override void Refresh()
    {
        // Forget which cell shows the selected item, because after this redraw it may be another cell. The description is shown beside that cell.
        itemSelection.BeginRedraw();
        var (stacks, stored) = (MaterialStacks, CampStorage.GetCells());
        UpdateTabs(stacks.Count);
        if (selectedTab == 0) DrawMaterials(stacks, Inventory.MatSlots);
        else DrawStorage(stored);
        itemSelection.FinishRedraw(selectedTab == 0 ? TryShowMaterialBubble : TryShowStoredItemBubble);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        itemSelection = Object.Add(new Choice<StoredCell>(bubble, panel, redraw: Refresh, isSame: StoredCell.IsSameItem, matScroll, StorageScroll));
        for (var i = 0; i < tabs.Length; i++)
        {
            var index = i;
            tabs[i].Set(text: null, () => SwitchTab(index));
        }
        // A tap beside the cells deselects the item. "catchers" are the areas there, and "lockMsg" is the button on the locked rows.
        foreach (var areaBesideCells in catchers) areaBesideCells.Clicked += itemSelection.Deselect;
        lockMsg.Clicked += ExplainBagPass;
        SetUpStorageButtons();
    }

    private static string FormatTabText(string name, int used, int capacity) =>
        $"{name} <size=22><color={(used < capacity ? "#a88d78" : "#d9483a")}>{used} / {capacity}</color></size>";

    private static void ExplainBagPass() =>
        Toast(IapService.HasPaymentService ? Loc.Get("bag_pass_toast", Inventory.BaseMatSlots + Inventory.PassMatSlots) : IapService.NotForSaleMessage);

    private void UpdateTabs(int usedSlotCount)
    {
        tabs[0].SetText(FormatTabText(Loc.Get("bag_tab"), usedSlotCount, Inventory.MatSlots));
        var storage = Loc.Get("bag_tab_remote");
        // While the storage is locked, its name begins with a space. A lock is drawn there.
        tabs[1].SetText(CanUseStorageAnywhere
            ? FormatTabText(storage, CampStorage.CountUsedCells(), CampStorage.Capacity) : $"<space={LockIconSpacePx}>{storage}");
        tabLock.Object.IsActive = !CanUseStorageAnywhere;
        if (!CanUseStorageAnywhere && tabs[1].label is { } label) MoveLockToStartOf(label);
        for (var i = 0; i < tabs.Length; i++) tabs[i].SetState(i == selectedTab, hasDot: false);
        matView.IsActive = selectedTab == 0;
        StorageView.IsActive = selectedTab == 1;
    }

    private void MoveLockToStartOf(Label centredText)
    {
        var textLeft = -centredText.PreferredWidth / 2;
        // Move the lock 4 design pixels farther to the left, so that there is a gap between the lock and the name.
        tabLock.Area.Position = new Vector2(textLeft + tabLock.Area.Width / 2 - 4, tabLock.Area.Position.Y);
    }

    private void SwitchTab(int newTab)
    {
        if (newTab == selectedTab) return;
        selectedTab = newTab;
        itemSelection.ClearWithoutRedraw();
        Refresh();
        matScroll.PositionShareFromBottom = StorageScroll.PositionShareFromBottom = 1;
    }

    private void DrawMaterials(List<StoredCell> stacks, int capacity)
    {
        var cells = PixelUi.EnsureCells(matGrid, cellTemplate, Math.Max(stacks.Count, capacity));
        for (var i = 0; i < cells.Count; i++)
        {
            if (i >= stacks.Count)
            {
                cells[i].SetEmpty();
                continue;
            }
            var stack = stacks[i];
            var tint = BagTints.GetColors(MaterialCatalog.Get(stack.MaterialKey));
            // Mark the stacks that exceed the capacity of the bag.
            if (i >= capacity) tint.Edge = FullBagColor;
            // Remember the cell of the selected item, because the description is shown beside it.
            var isSelected = itemSelection.RememberIfSelected(cells[i], stack);
            cells[i].SetItem(PixelUi.MatSprite(stack.MaterialKey!), stack.Count, tint, isSelected, tag: null, () => itemSelection.ToggleSelection(stack));
        }
        ShowLockedBagPassRows();
    }

    /// <summary>Shows the locked rows that the bag pass would add.</summary>
    private void ShowLockedBagPassRows()
    {
        lockRoot.IsActive = !Inventory.HasPass;
        if (Inventory.HasPass) return;
        foreach (var cell in PixelUi.EnsureCells(lockGrid, cellTemplate, Inventory.PassMatSlots)) cell.SetLocked(ExplainBagPass);
        lockText.Text = Loc.Get("bag_pass_lock", Inventory.BaseMatSlots + Inventory.PassMatSlots);
        lockNote.Object.IsActive = !IapService.HasPaymentService;
    }
}
