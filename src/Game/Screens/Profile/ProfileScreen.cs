/*
 * Builds the profile popup's controls in code and connects them to a ProfilePopup. Build creates
 * that object first, then stores controls in its fields while placing them in the tree, so a
 * single expression yields both the layout and the references. The grid gets no cells here; the
 * popup receives BuildCell as a delegate for making them. Nothing is kept in this class between
 * calls.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Screens.Profile;

[Template("Popup/ProfilePopup")]
public sealed class ProfileScreen : ITemplate
{
    /// <summary>
    /// Three rows of cells would need 3 × 228 + 2 × 10 = 704 pixels, so at 680 the third row is
    /// slightly cut off and the grid has to scroll.
    /// </summary>
    private const float HeaderHeightPx = 208, GridHeightPx = 680;

    private static readonly Color HeaderFill = Hex(0x8A6A7E), HeaderEdge = Hex(0x5A3F52);

    /// <summary>
    /// The widths depend on each other. Three cells of 188 and two gaps of 11 make 586, the width
    /// of the wall picture. In the header, the insets 232 and 20 leave 334 of it for the name and
    /// the input, and the two edit buttons share that as 116 + 8 + 210.
    /// </summary>
    public static SceneObject Build()
    {
        // The name with its button (viewGroup) and the input field for a new name (editGroup) are in the same place. Only one of them is visible.
        var popup = new ProfilePopup { cellTemplate = BuildCell, tabs = [Tab(), Tab()] };
        return PopupSheet(popup, Title("icon-reward-frame", "ui_profile_title"), gap: 14,
            Layer("Head").Height(HeaderHeightPx).WithBackground(HeaderFill, HeaderEdge).WithChildren(
                Icon(FindSprite("profile-wall"), 586, HeaderHeightPx).FillParent(),
                (popup.headAvatar = BuildPortrait()).Area.Pin(Align.MiddleLeft, 38, -4),
                popup.viewGroup = Layer("View").FillParent((232, 0, 20, 0)).WithChildren(
                    popup.fishDecoration = Icon(FindSprite("profile-fish"), 56, 50).Pin(Align.UpperRight, 4, 46),
                    popup.nameText = OutlinedText(36, Color.White, TextRimColor, align: Align.MiddleLeft).Pin(Align.UpperLeft, 0, 46, 334, 56),
                    popup.renameButton = TextButton("tan", "btn-edit", size: 21, iconSize: 32).Pin(Align.UpperLeft, 0, 112, 334, 58)),
                popup.editGroup = Layer("Edit").FillParent((232, 0, 20, 0)).WithChildren(
                    popup.input = Layer("Input").Pin(Align.UpperLeft, 0, 12, 334, 62).WithBackground("ui-card").MakeTappable()
                        .WithChildren(Text(27, Ink).FillParent((18, 0))).AddComponent(new InputField()),
                    popup.hintText = OutlinedText(19, Color.White, TextRimColor, align: Align.MiddleLeft, width: 2).Pin(Align.UpperLeft, 0, 80, 334, 30),
                    popup.cancelButton = TextButton("tan", size: 21).Pin(Align.UpperLeft, 0, 116, 116, 60),
                    popup.confirmButton = TextButton(size: 21).Pin(Align.UpperLeft, 124, 116, 210, 60))),
            Tabs(popup.tabs[0], popup.tabs[1]),
            popup.scroll = ScrollArea(popup.grid = Grid(columns: 3, cell: new(188, 228), gap: new(11, 10))).Height(GridHeightPx));
    }

    private static Portrait BuildPortrait() => PlayerPortrait(radius: 74);

    /// <summary>
    /// The size must stay equal to the grid's cell size in Build, because both are written out
    /// separately.
    /// </summary>
    private static ProfileCell BuildCell()
    {
        // Created before its layer, so that the expression below can fill its fields. AddComponent
        // has to end that chain: it gives back the cell, while WithComponent gives back the layer.
        var cell = new ProfileCell();
        // The fill is inset by 2 and its radius is 2 smaller than the edge's, which leaves a
        // border of even width, also at the corners. The lock (50 + 24 = 74) and the avatar (28 +
        // 47 = 75) have nearly the same centre.
        return Layer("Cell").Size(188, 228).MakeTappable().WithChildren(
            (cell.edge = RoundedArea(Color.White, 14)).FillParent(), (cell.fill = RoundedArea(Color.White, 12)).FillParent(2),
            (cell.avatar = PlayerPortrait(radius: 47)).Area.Pin(Align.UpperCentre, 0, 28),
            cell.lockMark = AtlasIcon("btn-lock", 48).Pin(Align.UpperCentre, 0, 50).Area,
            Column(gap: 2, pad: (6, 0), align: Align.UpperCentre).Pin(Align.UpperCentre, 0, 134, 188, 88).WithChildren(
                cell.nameText = Text(21, Ink, align: Align.MiddleCentre), cell.noteText = Text(17, Ink, align: Align.MiddleCentre, wrap: true, bold: false)),
            cell.progText = OutlinedText(18, Color.White, TextRimColor, width: 2, align: Align.MiddleRight).Pin(Align.UpperRight, 10, 8, 100, 26))
        .WithComponent(new PressScale()).AddComponent(cell);
    }
}
