using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Game.Rules.Gear.CraftBalance;

namespace Lampwarren.Game.Camp.Forge;

// What a piece needs, and the bubble that tells where a thing comes from.
public sealed partial class ForgePopup
{
    private const float TipDescTop = 44, TipDescMin = 46, TipBottom = 6;

    public UiRect materialTooltip = null!, tooltipTail = null!;
    public Label tooltipTitle = null!, tooltipDescription = null!;

    private ForgeRecipeTile? selectedMaterial;

    private void ShowRecipe()
    {
        var cost = Cost(cat, tier);
        var gear = tier > 1 ? 1 : 0;
        var tiles = PixelUi.Sync(needs, needTemplate, cost.Count + gear);
        if (gear > 0)
        {
            tiles[0].Set(GamePopup.GearSprite(cat, tier - 1), Name(cat, tier - 1), Loc.Get("forge_prev_gear_desc"),
                Math.Min(SpareCount(cat, tier - 1), 1), 1, ToggleTooltip, isGear: true);
        }
        var at = gear;
        foreach (var (key, need) in cost)
        {
            var def = MaterialCatalog.Get(key);
            tiles[at++].Set(PixelUi.MatSprite(key), def?.Name is { Length: > 0 } name ? name : key, Describe(def),
                Inventory.Total(key), need, ToggleTooltip);
        }
    }

    /// <summary>What the player would miss of the piece that is melted down.</summary>
    private string LossText()
    {
        if (GetUsedUpPiece(cat, tier) is not { } used) return "";
        var lines = new List<string>();
        if (UsesWorn(cat, tier)) lines.Add(Loc.Get("ui_forge_worn_note"));
        if (used.Opts is { Count: > 0 }) lines.Add(Loc.Get("forge_opts_lost", Name(cat, used)));
        if (GearReroll.Pending(used)) lines.Add(Loc.Get("gear_del_warn_pending"));
        return string.Join('\n', lines);
    }

    private static string Describe(MaterialCatalog.Def? def) => def?.Kind switch
    {
        MaterialCatalog.Kind.Wall => Loc.Get("forge_desc_wall"),
        MaterialCatalog.Kind.Token => Loc.Get("forge_desc_token"),
        MaterialCatalog.Kind.Ingot => Loc.Get("forge_desc_ingot",
            MaterialCatalog.Ore(def.Tier)?.Name is { Length: > 0 } ore ? ore : Loc.Get("bag_ore")),
        _ => Loc.Get("forge_desc_default"),
    };

    private void ToggleTooltip(ForgeRecipeTile tile)
    {
        var again = tile == selectedMaterial;
        CloseTooltip();
        QuickClicks.MarkControlAsChanged();
        if (again) return;
        selectedMaterial = tile;
        tile.SetSelected(true);
        tooltipTitle.Text = tile.MaterialName;
        tooltipDescription.Text = tile.Description;
        var height = MathF.Max(TipDescMin, tooltipDescription.PreferredHeight);
        tooltipDescription.Area.Height = height;
        materialTooltip.Height = height + TipDescTop + TipBottom;

        var place = tile.Rect.GetRectIn(panel);
        var top = new Vector2(place.Center.X, place.Max.Y);
        var half = materialTooltip.Width / 2;
        var x = MathF.Max(MathF.Min(top.X, panel.LocalRect.Max.X - half - 12), panel.LocalRect.Min.X + half + 12);
        materialTooltip.Position = new Vector2(x, top.Y + 13);
        tooltipTail.Position = new Vector2(Math.Clamp(top.X - x, 16 - half, half - 16), 1);
        materialTooltip.Object.IsActive = true;
    }

    private void CloseTooltip()
    {
        selectedMaterial?.SetSelected(false);
        selectedMaterial = null;
        materialTooltip.Object.IsActive = false;
    }
}
