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
    private const int Cols = 6, None = -1;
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
    public Label lockText = null!;
    public Func<BagCell> cellTemplate = null!;
    public BagInfoBubble bubble = null!;

    private int tab, sel = None;
    private string? arm;
    private BagCell? selCell;
    private bool placeBubble;
    private float bubbleT, bubbleAt;

    private static bool Remote => Inventory.HasRemote;

    private static List<StoredCell> MatCells => [.. CampStorage.Stacks(Data.Inventory.Mats)];

    public override void OnOpen()
    {
        (tab, sel, arm, rowArm) = (0, None, null, false);
        base.OnOpen();
        matScroll.Position = 1;
    }

    public override void Refresh()
    {
        selCell = null;
        var (mats, stored) = (MatCells, CampStorage.Cells());
        ShowTabs(mats.Count);
        if (tab == 0) DrawMats(mats, Inventory.MatSlots);
        else DrawRemote(stored);
        if (sel == None || selCell == null)
        {
            bubble.Hide();
            return;
        }
        if (tab == 0) MatInfo(mats[sel]);
        else StoredInfo(stored[sel]);
        placeBubble = true;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        for (var i = 0; i < tabs.Length; i++)
        {
            var k = i;
            tabs[i].Set(null, () => Turn(k));
        }
        foreach (var catcher in catchers) catcher.Clicked += Drop;
        lockMsg.Clicked += TellPass;
        WireRemote();
    }

    protected override void OnLateUpdate()
    {
        if (!bubble.Object.Active) return;
        var list = tab == 0 ? matScroll : remoteScroll;
        if (!placeBubble && list.Offset != bubbleAt)
        {
            // It would point at another cell.
            Drop();
            return;
        }
        if (placeBubble && selCell != null)
        {
            (placeBubble, bubbleT) = (false, 0);
            panel.Rebuild();
            list.Stop();
            bubbleAt = list.Offset;
            var area = panel.Local;
            bubble.Place(selCell.Area.In(panel), new Rect(area.X + 16, area.Y + 16, area.Width - 32, area.Height - 110), 14);
        }
        bubbleT += Clock.UnscaledDelta;
        bubble.Object.Scale = new Vector2(0.94f + 0.06f * Math.Clamp(bubbleT / 0.16f, 0, 1));
    }

    private static string Count(string name, int used, int cap) =>
        $"{name} <size=22><color={(used < cap ? "#a88d78" : "#d9483a")}>{used} / {cap}</color></size>";

    private static void TellPass() => Toast(Loc.Get("bag_pass_toast", Inventory.BaseMatSlots + Inventory.PassMatSlots));

    private void ShowTabs(int stacks)
    {
        tabs[0].SetText(Count(Loc.Get("bag_tab"), stacks, Inventory.MatSlots));
        var storage = Loc.Get("bag_tab_remote");
        tabs[1].SetText(Remote ? Count(storage, CampStorage.Used(), CampStorage.Cap) : $"<space={LockPad}>{storage}");
        tabLock.Object.Active = !Remote;
        if (!Remote && tabs[1].label is { } label)
            tabLock.Area.Position = new Vector2((tabLock.Area.Width - label.PreferredWidth) / 2 - 4, tabLock.Area.Position.Y);
        for (var i = 0; i < tabs.Length; i++) tabs[i].SetState(i == tab, hasDot: false);
        matView.Active = tab == 0;
        remoteView.Active = tab == 1;
    }

    private void Turn(int to)
    {
        if (to == tab) return;
        (tab, sel, arm, rowArm) = (to, None, null, false);
        Refresh();
        matScroll.Position = remoteScroll.Position = 1;
    }

    /// <summary>A tap beside everything lets go of what was chosen.</summary>
    private void Drop()
    {
        if (sel == None && !rowArm) return;
        (sel, arm, rowArm) = (None, null, false);
        Refresh();
    }

    private void Choose(int i)
    {
        (sel, arm, rowArm) = (sel == i ? None : i, null, false);
        Refresh();
    }

    private void DrawMats(List<StoredCell> mats, int cap)
    {
        if (sel >= mats.Count) sel = None;
        var cells = PixelUi.Sync(matGrid, cellTemplate, Math.Max(mats.Count, cap));
        for (var i = 0; i < cells.Count; i++)
        {
            if (i >= mats.Count)
            {
                cells[i].SetEmpty();
                continue;
            }
            var k = i;
            var tint = BagTints.Of(MaterialCatalog.Get(mats[i].Key));
            // What lies beyond the bag's own cells is marked.
            if (i >= cap) tint.Edge = Full;
            cells[i].SetItem(PixelUi.MatSprite(mats[i].Key!), mats[i].N, tint, i == sel, null, () => Choose(k));
            if (i == sel) selCell = cells[i];
        }
        lockRoot.Active = !Inventory.HasPass;
        if (Inventory.HasPass) return;
        foreach (var cell in PixelUi.Sync(lockGrid, cellTemplate, Inventory.PassMatSlots)) cell.SetLocked(TellPass);
        lockText.Text = Loc.Get("bag_pass_lock", Inventory.BaseMatSlots + Inventory.PassMatSlots);
    }
}
