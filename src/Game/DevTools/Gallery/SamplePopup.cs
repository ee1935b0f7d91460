/*
 * Fills a popup with samples of the building blocks that its base class offers, split over two
 * tabs. Draw adds the head, the tab bar, the content of the selected tab and a closing gap and
 * text to the body, then two buttons to the foot. The chosen tab lives in selectedTab, so a tap
 * changes that field and calls Refresh instead of altering pieces that are already there.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>Shows developers everything that a <see cref="GamePopup"/> can build in code.</summary>
internal sealed class SamplePopup : GamePopup
{
    /// <summary>
    /// The order matters: Draw shows the boxes for index 0 and the list for any other index, so a
    /// third name needs a branch there.
    /// </summary>
    private static readonly string[] TabNames = ["Boxes", "List"];

    private int selectedTab;

    /// <summary>Height of the empty space below the content, in design pixels.</summary>
    public float SpaceBelowSamples { get; set; } = 200;

    public UiRect PanelArea => PanelRect!;

    /// <summary>
    /// Searches upwards from the body, so the body must be set and placed in its scroll view before
    /// this is read.
    /// </summary>
    public ScrollView ContentScrollView => body!.Object.GetInSelfOrParents<ScrollView>()!;

    protected override string HeaderIcon => "btn-forge";

    protected override void Draw()
    {
        NpcHead("smithTalk", "The smith", "Every piece of this popup is built in code, each time it is drawn.");
        SegTabs(body!, TabNames, selectedTab, tab =>
        {
            // Store the index before Refresh, because Draw reads it both to mark the tab and to
            // choose the content.
            selectedTab = tab;
            ResetScroll();
            Refresh();
        });
        if (selectedTab == 0) AddSampleBoxes();
        else AddSampleList();
        // This gap makes the popup so high that it has to scroll.
        Gap(body!, SpaceBelowSamples);
        Text(body!, "The end", 20, Soft);
        Btn(foot!, "Draw again", Orange, Refresh);
        Btn(foot!, "Not yet", Green, onClick: null, isEnabled: false);
    }

    private void AddSampleBoxes()
    {
        var pills = Row(body!, 8);
        GemPill(pills);
        FeatherPill(pills, count: 3);
        Pill(pills, Ui("btn-heart"), "low", isRed: true);
        var box = Box(body!);
        Text(box, "A box with a wrapped text. It has as many lines as it needs, and what stands below makes room for them.", 20, Ink, Align.MiddleLeft);
        var chips = Row(box, 8, Align.MiddleLeft);
        // One material is in surplus (9 of 5) and the next is short (2 of 5), so that both cases
        // can be compared.
        MatChip(chips, "stone", need: 5, have: 9);
        MatChip(chips, "copper", need: 5, have: 2);
        Chip(chips, "new", OkGreen, Color.White);
        GemCost(chips, 1200);
        var cells = Grid(body!, 6, new Vector2(92));
        // Makes eleven cells for tiers 0 to 10 with counts 0, 3, 6 and so on up to 30, so the
        // first one shows a count of zero.
        for (var tier = 0; tier < 11; tier++) InvCell(cells, tier, GearSprite(CraftBalance.Cat.Weapon, tier), count: 3 * tier, size: 92, Refresh);
        DashedCell(New("Empty", cells), FlatPopupStyle.Neutral, dash: Brown, lineWidth: 2, radius: 12);
        var shadedPanel = GradPanel(body!, top: Orange, bottom: Short, edge: Brown, border: 3, radius: 18);
        const float AutoWidth = 0;
        Text(Fixed(shadedPanel, AutoWidth, height: 80), "Shaded", 24, Ink).FillParent();
        var buttons = Row(body!, 8);
        SmallBtn(buttons, "small", Hex(0xF7E5D8), Refresh);
        // This button looks disabled but reacts to taps.
        OffBtn(buttons, "looks off", Refresh, width: 150, height: 64, size: 20);
    }

    private void AddSampleList()
    {
        // This list scrolls inside a body that lies in a scroll view itself, which makes it a test
        // of nested scrolling too.
        var list = Scroll(body!, height: 400);
        for (var i = 1; i <= 20; i++)
        {
            var row = HBox(list, BoxBg, BoxEdge, border: 2, radius: 14, pad: 12, spacing: 10);
            Text(row, $"Entry {i}", 22, Ink, wrap: false);
        }
    }
}
