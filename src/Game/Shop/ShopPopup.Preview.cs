using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Gear;
using static Lampwarren.Game.Rules.Gear.CraftBalance;

namespace Lampwarren.Game.Shop;

// The description of a piece of gear that a pack contains.
public sealed partial class ShopPopup
{
    public UiRect panel = null!;
    public GearInfoBubble gearBubble = null!;

    /// <summary>Covers the shop while a piece is described. A tap on it hides the description.</summary>
    public Button gearCatcher = null!;

    private UiRect? previewedCard;

    /// <summary>Shows the description beside a card. A second tap on the same card hides it.</summary>
    private void ToggleGearInfo(int gearIndex, Sprite? art, UiRect card)
    {
        if (previewedCard == card)
        {
            HideGearInfo();
            return;
        }
        if (GearDB.Get(gearIndex) is not { } row) return;
        var category = CatOf(row);
        var kindKey = category switch { Cat.Pick => "shopui_kind_pick", Cat.Armor => "shopui_kind_cape", _ => "shopui_kind_weapon" };
        var kind = Loc.Get("shopui_kind_limited", Loc.Get(kindKey));
        string? options = null;
        if (GearDB.FixedOptions(row) is { } fixedOptions) options = string.Join("\n", fixedOptions.Select(static o => "· " + OptText(o)));
        else if (row.opt_count > 0) options = Loc.Get("shopui_random_opts", row.opt_count);
        // Packs contain no staffs, so the staff's grade doesn't matter.
        var stat = $"<size=22><color=#7a5947>{StatName(category)}</color></size> {Stat(row, staffGrade: 0):N0}";
        gearBubble.Show(art, kind, row.name, stat, options, note: null);
        gearBubble.NoButtons();
        previewedCard = card;
        gearCatcher.Object.IsActive = true; // Catches a tap beside the description, to hide the description.
    }

    [Closes]
    private void HideGearInfo()
    {
        previewedCard = null;
        gearBubble.Hide();
        gearCatcher.Object.IsActive = false;
    }

    protected override void OnLateUpdate()
    {
        if (previewedCard == null) return;
        panel.UpdateLayout();
        var area = panel.LocalRect;
        gearBubble.PlaceAndGetBottom(previewedCard.GetRectIn(panel), new Rect(area.X + 16, area.Y + 16, area.Width - 32, area.Height - 140), 14);
    }
}
