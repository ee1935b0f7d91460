using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Game.Rules.Gear.CraftBalance;

namespace Lampwarren.Game.Camp.Forge;

// The recipe of the selected piece, and the tooltip that says where a material comes from.
public sealed partial class ForgePopup
{
    private const float TooltipDescriptionTopPx = 44, TooltipDescriptionMinHeightPx = 46, TooltipBottomMarginPx = 6;

    public UiRect materialTooltip = null!, tooltipTail = null!;
    public Label tooltipTitle = null!, tooltipDescription = null!;

    private ForgeRecipeTile? tileWithTooltip;

    private void ShowRecipe()
    {
        var cost = Cost(selectedCategory, selectedTier);
        // From the second tier on, a piece of the previous tier is used up. It is shown in the first tile.
        var needsOlderPiece = selectedTier > 1;
        var tiles = PixelUi.EnsureCells(needs, needTemplate, cost.Count + (needsOlderPiece ? 1 : 0));
        if (needsOlderPiece)
        {
            var previousTier = selectedTier - 1;
            tiles[0].Set(GamePopup.GearSprite(selectedCategory, previousTier), Name(selectedCategory, previousTier), Loc.Get("forge_prev_gear_desc"),
                have: Math.Min(SpareCount(selectedCategory, previousTier), 1), need: 1, ToggleTooltip, isGear: true);
        }
        var index = needsOlderPiece ? 1 : 0;
        foreach (var (key, need) in cost)
        {
            var material = MaterialCatalog.Get(key);
            var name = material?.Name is { Length: > 0 } materialName ? materialName : key;
            tiles[index].Set(PixelUi.MatSprite(key), name, GetHowToObtainText(material), Inventory.Total(key), need, ToggleTooltip);
            index++;
        }
    }

    /// <summary>Says what the player loses because crafting uses up an older piece. Empty when there is nothing to lose.</summary>
    private string GetConsumedPieceWarning()
    {
        if (GetPieceToConsume(selectedCategory, selectedTier) is not { } used) return "";
        var lines = new List<string>();
        var usesWornPiece = UsesWorn(selectedCategory, selectedTier);
        if (usesWornPiece) lines.Add(Loc.Get("ui_forge_worn_note"));
        if (used.Opts is { Count: > 0 }) lines.Add(Loc.Get("forge_opts_lost", Name(selectedCategory, used)));
        // The player has paid for new options of the piece, and hasn't chosen yet between them and the old ones.
        var hasOptionsToChoose = GearReroll.Pending(used);
        if (hasOptionsToChoose) lines.Add(Loc.Get("gear_del_warn_pending"));
        return string.Join('\n', lines);
    }

    private static string GetHowToObtainText(MaterialCatalog.Def? material) => material?.Kind switch
    {
        MaterialCatalog.Kind.Wall => Loc.Get("forge_desc_wall"),
        MaterialCatalog.Kind.Token => Loc.Get("forge_desc_token"),
        MaterialCatalog.Kind.Ingot => Loc.Get("forge_desc_ingot",
            MaterialCatalog.Ore(material.Tier)?.Name is { Length: > 0 } ore ? ore : Loc.Get("bag_ore")),
        _ => Loc.Get("forge_desc_default"),
    };

    private void ToggleTooltip(ForgeRecipeTile tile)
    {
        var wasOpen = tile == tileWithTooltip;
        CloseTooltip();
        // Each click opens or closes the tooltip. Ignore the second click of a double click, because it would undo the first one.
        QuickClicks.BlockQuickSecondClick();
        if (wasOpen) return;
        tileWithTooltip = tile;
        tile.SetSelected(true);
        tooltipTitle.Text = tile.MaterialName;
        tooltipDescription.Text = tile.Description;
        var height = MathF.Max(TooltipDescriptionMinHeightPx, tooltipDescription.PreferredHeight);
        tooltipDescription.Area.Height = height;
        materialTooltip.Height = height + TooltipDescriptionTopPx + TooltipBottomMarginPx;
        PlaceTooltipAbove(tile);
        materialTooltip.Object.IsActive = true;
    }

    private void PlaceTooltipAbove(ForgeRecipeTile tile)
    {
        // The tooltip is centred above the tile, but stays inside the panel. Its tail points at the tile, but doesn't leave the tooltip.
        const float PanelMargin = 12, TailMargin = 16, TailLength = 13;
        var tileInPanel = tile.Rect.GetRectIn(panel);
        var tileTop = new Vector2(tileInPanel.Center.X, tileInPanel.Max.Y);
        var halfWidth = materialTooltip.Width / 2;
        var (minX, maxX) = (panel.LocalRect.Min.X + halfWidth + PanelMargin, panel.LocalRect.Max.X - halfWidth - PanelMargin);
        // If the tooltip is too wide for the panel, minX is larger than maxX. Math.Clamp would throw then, and Max chooses the left margin.
        var tooltipX = MathF.Max(MathF.Min(tileTop.X, maxX), minX);
        materialTooltip.Position = new Vector2(tooltipX, tileTop.Y + TailLength);
        var tileXInTooltip = tileTop.X - tooltipX;
        tooltipTail.Position = new Vector2(Math.Clamp(tileXInTooltip, TailMargin - halfWidth, halfWidth - TailMargin), 1);
    }

    private void CloseTooltip()
    {
        tileWithTooltip?.SetSelected(false);
        tileWithTooltip = null;
        materialTooltip.Object.IsActive = false;
    }
}
