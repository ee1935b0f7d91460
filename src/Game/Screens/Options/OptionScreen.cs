/*
 * Builds the settings popup: three switches, a language field and a version line. Build creates
 * the OptionPopup first, because the expressions that lay out the controls also store them in its
 * fields. The popup later writes the present settings into these controls. The language list
 * starts hidden and with a height of 0, which the popup replaces once it knows the number of
 * languages.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Screens.Options;

[Template("Popup/OptionPopup")]
public sealed class OptionScreen : ITemplate
{
    public static SceneObject Build()
    {
        var popup = new OptionPopup();
        return PopupSheet(popup, Title("btn-options", "ui_option_title"), gap: 16,
            Column(gap: 12, pad: (0, 4, 0, 0)).WithChildren(
                BuildOptionRow("icon-option-music", "ui_option_bgm", popup.bgm = ToggleSwitch()),
                BuildOptionRow("icon-option-sound", "ui_option_sfx", popup.sfx = ToggleSwitch()),
                BuildOptionRow("icon-option-vibration", "ui_option_vibration", popup.vibration = ToggleSwitch()),
                BuildOptionRow("icon-option-language", "ui_option_language", popup.language = BuildLanguageDropdown())),
            popup.versionText = Text(19, FlatPopupStyle.Muted, align: Align.MiddleCentre, bold: false));
    }

    private static LinearLayout BuildOptionRow(string icon, string key, UiNode control) =>
        Row(gap: 16, pad: (18, 0)).Height(88).WithBackground("ui-card").WithChildren(
            AtlasIcon(icon, 48), Text(26, PixelUi.Ink).WithKey(key), FlexibleSpace(), control);

    private static Dropdown BuildLanguageDropdown()
    {
        UiRect list;
        // The popup adds the total padding to the height of the rows, so each side gets half: 12 /
        // 2 = 6. Five languages need 5 × 64 + 12 = 332.
        const float PaddingOnEachSide = OptionPopup.TotalListPaddingPx / 2;
        var field = Row(gap: 8, pad: (16, 0)).Size(220, 60).WithBackground("ui-tabs").AddComponent(new Dropdown { CreateEntry = BuildLanguageEntry });
        field.WithChildren(
            field.Caption = Text(24, PixelUi.Ink).Grow(),
            AtlasIcon("btn-arrow", 24).Configure(a => a.Object.RotationDegrees = -90),
            list = Column(pad: PaddingOnEachSide).Pin(Align.UpperRight, 0, 64, 220, 0).WithBackground("ui-bubble").StartHidden());
        field.List = list;
        return field;
    }

    /// <summary>
    /// The row height must stay the constant that the popup multiplies by the number of languages,
    /// or the list's height won't match its entries.
    /// </summary>
    private static UiNode BuildLanguageEntry(string name, bool isSelected) =>
        Row(pad: (16, 0)).Height(OptionPopup.LanguageRowHeightPx).WithChildren(
            Text(24, isSelected ? PixelUi.Good : PixelUi.Ink, name), FlexibleSpace(),
            AtlasIcon("btn-check", 32).Configure(c => c.Object.IsActive = isSelected));
}
