using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Gear;
using static Lampwarren.Game.Rules.Gear.CraftBalance;

namespace Lampwarren.Game.Shop;

// What a piece of gear in a pack can do.
public sealed partial class ShopPopup
{
    public UiRect panel = null!;
    public GearInfoBubble gearBubble = null!;
    public Button gearCatcher = null!;

    private UiRect? gearCard;

    /// <summary>A second tap on the same card closes it.</summary>
    private void ShowGear(int idx, Sprite? art, UiRect card)
    {
        if (gearCard == card)
        {
            HideGear();
            return;
        }
        if (GearDB.Get(idx) is not { } row) return;
        var cat = CatOf(row);
        var kind = Loc.Get("shopui_kind_limited", Loc.Get(cat switch { Cat.Pick => "shopui_kind_pick", Cat.Armor => "shopui_kind_cape", _ => "shopui_kind_weapon" }));
        var options = GearDB.FixedOptions(row) is { } fix ? string.Join("\n", fix.Select(static o => "· " + OptText(o)))
            : row.opt_count > 0 ? Loc.Get("shopui_random_opts", row.opt_count) : null;
        gearBubble.Show(art, kind, row.name, $"<size=22><color=#7a5947>{StatName(cat)}</color></size> {Stat(row, 0):N0}", options, null);
        gearBubble.NoButtons();
        gearCard = card;
        gearCatcher.Object.IsActive = true;
    }

    [Closes]
    private void HideGear()
    {
        gearCard = null;
        gearBubble.Hide();
        gearCatcher.Object.IsActive = false;
    }

    protected override void OnLateUpdate()
    {
        if (gearCard == null) return;
        panel.UpdateLayout();
        var area = panel.LocalRect;
        gearBubble.Place(gearCard.GetRectIn(panel), new Rect(area.X + 16, area.Y + 16, area.Width - 32, area.Height - 140), 14);
    }
}
