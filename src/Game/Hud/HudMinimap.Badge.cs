using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Shrines;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud;

// The badge below the map: progress of the region's puzzle.
public sealed partial class HudMinimap
{
    private static readonly Color NoProgressTextColor = Color.Parse("#e8efe9");

    private static readonly BadgeStyle
        Forest = new(fill: "#1c2a20e0", noProgressEdge: "#4a6a52", progressEdge: "#9dffb8", progressText: "#9dffb8", icon: "leaf"),
        Hell = new("#2a1410e0", "#5a3a30", "#ffb070", "#ffe0c0", "htorch-icon", hasTorchIcon: true),
        Frost = new("#1a2836e0", "#4a6478", "#bfeeff", "#bfeeff", "flake"),
        Crystal = new("#1e1628e0", "#4a3e5a", "#e2b8ff", "#f0d8ff", "torch-icon", hasTorchIcon: true);

    public UiRect? badge;
    public Image badgeEdge = null!, badgeFill = null!, badgeIcon = null!;
    public Label badgeText = null!;

    private (BadgeStyle? Style, string? Key, bool IsSolved, int Done, int Total) shownBadge;
    private string? shownLanguage;

    private void UpdatePuzzleBadge(GameField field)
    {
        if (badge == null) return;
        // The badge shows the progress of a puzzle, such as 2 of 5 shrines. When the puzzle is solved, it shows the blessing that the hero got.
        var (style, key, isSolved, done, total) = ChooseBadge(field);
        SetVisible(badge, style != null);
        if (style == null) return;
        // The edge becomes brighter with the first progress.
        badgeEdge.Color = isSolved || done > 0 ? style.ProgressEdgeColor : style.NoProgressEdgeColor;
        badgeFill.Color = style.FillColor;
        // In a puzzle with torches, the text changes its colour when the first torch burns. In other puzzles, it does so when the puzzle is solved.
        badgeText.Color = isSolved || (style.HasTorchIcon && done > 0) ? style.ProgressTextColor : NoProgressTextColor;
        if (shownBadge == (style, key, isSolved, done, total) && shownLanguage == Loc.Lang) return;
        (shownBadge, shownLanguage) = ((style, key, isSolved, done, total), Loc.Lang);
        LayOutBadge(style, isSolved ? Loc.Get(key) : Loc.Get(key, done, total));
    }

    /// <summary>Returns the style and text of the puzzle that is shown in the hero's region. The style is null if there is none.</summary>
    private static (BadgeStyle? Style, string? Key, bool IsSolved, int Done, int Total) ChooseBadge(GameField field)
    {
        if (field.Shrines is not { } shrines) return default;
        // A region shows its own puzzle until it is solved. A blessing is shown where it protects the hero: that of the forest (Moss) protects him
        // from sandstorms in the desert (SandProof), and that of the ice from heat waves in hell (HeatProof).
        switch (field.Region.Id)
        {
            case RegionId.Moss when shrines.ShrineCount > 0 && !shrines.SandProof:
                return (Forest, "hud_badge_shrine", IsSolved: false, shrines.ShrineAwakeCount, shrines.ShrineCount);
            case RegionId.Desert when shrines.ShrineCount > 0 && shrines.SandProof:
                return (Forest, "hud_badge_forest_bless", IsSolved: true, 0, 0);

            case RegionId.Crystal when shrines.AltarCount > 0 && !shrines.GateOpenNow:
                return (Crystal, "hud_badge_torch", IsSolved: false, shrines.ShownTorchCount, shrines.AltarCount);
            case RegionId.Ice when shrines.FrostCount > 0 && !shrines.HeatProof:
                return (Frost, "hud_badge_frost", IsSolved: false, shrines.FrostAwakeCount, shrines.FrostCount);

            case RegionId.Hell when shrines.HellCount > 0 && !shrines.HellGateOpenNow:
                return (Hell, "hud_badge_hell", IsSolved: false, shrines.ShownHellCount, shrines.HellCount);
            case RegionId.Hell when shrines.FrostCount > 0 && shrines.HeatProof:
                return (Frost, "hud_badge_frost_bless", IsSolved: true, 0, 0);
            default:
                return default;
        }
    }

    private void LayOutBadge(BadgeStyle style, string text)
    {
        const float Height = 34, TextLeft = 38, RightMargin = 8;
        badgeText.Text = text;
        // Estimate the width of the text from the number of its letters. Korean and similar letters are wider.
        var textWidth = (Loc.IsWide ? 15 : 9.5f) * text.Length + 4;
        badge!.Size = new(TextLeft + RightMargin + textWidth, Height);
        badgeText.Area.Size = new(textWidth, Height);
        // The position of the text is its centre, measured from the middle of the badge's left edge.
        badgeText.Area.Position = new(TextLeft + textWidth / 2, 0.5f);
        var iconInAtlas = style == Crystal ? AtlasManager.Instance.Find("Field/crystal-torch-icon") : null;
        badgeIcon.Sprite = iconInAtlas ?? ShrineArt.Get(style.IconName);
        badgeIcon.Area.Size = new(style.HasTorchIcon ? 20 : 24, 24);
    }

    /// <summary>Colours and icon of a puzzle's badge.</summary>
    /// <param name="hasTorchIcon">True if the icon is a torch. It is narrower, and the text changes its colour as soon as one torch burns.</param>
    private sealed class BadgeStyle(string fill, string noProgressEdge, string progressEdge, string progressText, string icon, bool hasTorchIcon = false)
    {
        public readonly Color FillColor = Color.Parse(fill), NoProgressEdgeColor = Color.Parse(noProgressEdge);
        public readonly Color ProgressEdgeColor = Color.Parse(progressEdge), ProgressTextColor = Color.Parse(progressText);
        public readonly string IconName = icon;
        public readonly bool HasTorchIcon = hasTorchIcon;
    }
}
