using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>A hard test for the layout: 200 rows with wrapped texts in nested groups.</summary>
[Template("Gallery/List")]
internal sealed class ListScreen : ITemplate
{
    private static readonly string[] SampleIcons = ["mob-jelly", "mob-bat-wing", "mob-spore", "mob-petal", "mob-wax", "mob-crab-claw", "mob-bone"];

    private static readonly string[] SampleDescriptions =
    [
        "Dropped by slimes that were hit while they still wobbled.",
        "동굴 깊은 곳에서만 자라는 버섯이에요. 밤에는 은은하게 빛나서 길을 잃지 않게 해 주고, 물약의 재료로도 쓰여요.",
        "洞くつのこうもりが落とした羽。とても軽いので、風が吹くとすぐに飛んでいってしまう。",
    ];

    public static SceneObject Build()
    {
        // A test screen for developers: a long list is slow to arrange, and one of its rows grows and shrinks all the time.
        var rows = new Component[200];
        for (var i = 0; i < rows.Length; i++) rows[i] = BuildRow(i);
        var growingRow = rows[1].Object.Require<ListRow>();
        return Layer("List").FillParent().WithChildren(
            ColorArea(Hex(0x1F151D)).FillParent(),
            Column(gap: 16, pad: (32, 20)).Pin(Align.MiddleCentre, 0, 0, 650, 1150).WithBackground("ui-panel").WithChildren(
                Title("btn-bag", Text(34, Ink, "200 rows")),
                ScrollArea(Column(gap: 8, pad: (0, 4)).WithChildren(rows)).Height(1000).WithName("Rows").WithComponent(new TextSwitcher { row = growingRow })));
    }

    private static ListRow BuildRow(int index)
    {
        // The content is only sample text for testing the layout. Backgrounds, icons and texts alternate, so that the rows differ.
        var description = SampleDescriptions[index % SampleDescriptions.Length];
        var descriptionLabel = Text(19, FlatPopupStyle.Muted, description, Align.UpperLeft, wrap: true, bold: false);
        return Row(gap: 12, pad: 12, align: Align.UpperLeft).WithBackground(index % 5 == 0 ? "ui-card-met" : "ui-card").WithChildren(
            AtlasIcon(SampleIcons[index % SampleIcons.Length]),
            Column(gap: 4).Grow().WithChildren(
                Row().WithChildren(Text(24, Ink, $"Row {index + 1}"), FlexibleSpace(), Text(20, Good, $"+{index % 9 + 1}%")),
                descriptionLabel,
                Row(gap: 6).WithChildren(BuildTag("moss"), BuildTag("tier " + (index % 7 + 1))))).MakeButton()
            .AddComponent(new ListRow { description = descriptionLabel });
    }

    private static LinearLayout BuildTag(string text) =>
        Row(pad: (10, 3)).WithBackground(Hex(0xF3E6DA), Hex(0xECDBC9)).WithChildren(Text(16, FlatPopupStyle.Muted, text));
}
