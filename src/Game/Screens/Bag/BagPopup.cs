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

/// <summary>What the hero carries, and the camp's storage for who can reach it from anywhere.</summary>
public sealed partial class BagPopup : PixelPopup
{
    private const int Cols = 6;
    private const float LockPad = 34;

    public static readonly Color Full = PixelUi.Hex(0xD9483A), Soft = PixelUi.Hex(0xA88D78);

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

    private int tab;
    private Choice<StoredCell> choice = null!;

    private static bool Remote => Inventory.HasRemote;

    private static List<StoredCell> MatCells => [.. CampStorage.SplitIntoStacks(Data.Inventory.Mats)];

    public override void OnOpen()
    {
        tab = 0;
        base.OnOpen();
        matScroll.RelativePosition = 1;
    }

    public override void Refresh()
    {
        choice.Begin();
        var (mats, stored) = (MatCells, CampStorage.GetCells());
        ShowTabs(mats.Count);
        if (tab == 0) DrawMats(mats, Inventory.MatSlots);
        else DrawRemote(stored);
        choice.End(tab == 0 ? MatInfo : StoredInfo);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        choice = Object.Add(new Choice<StoredCell>(bubble, panel, Refresh, StoredCell.IsSameItem, matScroll, remoteScroll));
        for (var i = 0; i < tabs.Length; i++)
        {
            var k = i;
            tabs[i].Set(null, () => Turn(k));
        }
        foreach (var catcher in catchers) catcher.Clicked += choice.LetGo;
        lockMsg.Clicked += TellPass;
        WireRemote();
    }

    private static string Count(string name, int used, int cap) =>
        $"{name} <size=22><color={(used < cap ? "#a88d78" : "#d9483a")}>{used} / {cap}</color></size>";

    private static void TellPass() => Toast(IapService.HasStore ? Loc.Get("bag_pass_toast", Inventory.BaseMatSlots + Inventory.PassMatSlots) : IapService.NotForSale);

    private void ShowTabs(int stacks)
    {
        tabs[0].SetText(Count(Loc.Get("bag_tab"), stacks, Inventory.MatSlots));
        var storage = Loc.Get("bag_tab_remote");
        tabs[1].SetText(Remote ? Count(storage, CampStorage.CountUsedCells(), CampStorage.Capacity) : $"<space={LockPad}>{storage}");
        tabLock.Object.IsActive = !Remote;
        if (!Remote && tabs[1].label is { } label)
            tabLock.Area.Position = new Vector2((tabLock.Area.Width - label.PreferredWidth) / 2 - 4, tabLock.Area.Position.Y);
        for (var i = 0; i < tabs.Length; i++) tabs[i].SetState(i == tab, hasDot: false);
        matView.IsActive = tab == 0;
        remoteView.IsActive = tab == 1;
    }

    private void Turn(int to)
    {
        if (to == tab) return;
        tab = to;
        choice.Forget();
        Refresh();
        matScroll.RelativePosition = remoteScroll.RelativePosition = 1;
    }

    private void DrawMats(List<StoredCell> mats, int cap)
    {
        var cells = PixelUi.Sync(matGrid, cellTemplate, Math.Max(mats.Count, cap));
        for (var i = 0; i < cells.Count; i++)
        {
            if (i >= mats.Count)
            {
                cells[i].SetEmpty();
                continue;
            }
            var stack = mats[i];
            var tint = BagTints.Of(MaterialCatalog.Get(stack.MaterialKey));
            // What lies beyond the bag's own cells is marked.
            if (i >= cap) tint.Edge = Full;
            cells[i].SetItem(PixelUi.MatSprite(stack.MaterialKey!), stack.Count, tint, choice.IsIn(cells[i], stack), null, () => choice.Tap(stack));
        }
        lockRoot.IsActive = !Inventory.HasPass;
        if (Inventory.HasPass) return;
        foreach (var cell in PixelUi.Sync(lockGrid, cellTemplate, Inventory.PassMatSlots)) cell.SetLocked(TellPass);
        lockText.Text = Loc.Get("bag_pass_lock", Inventory.BaseMatSlots + Inventory.PassMatSlots);
        lockNote.Object.IsActive = !IapService.HasStore;
    }
}
