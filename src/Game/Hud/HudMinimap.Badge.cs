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
    private static readonly Color IdleTextColor = Color.Parse("#e8efe9");

    private static readonly BadgeStyle
        Forest = new("#1c2a20e0", "#4a6a52", "#9dffb8", "#9dffb8", "leaf"),
        Hell = new("#2a1410e0", "#5a3a30", "#ffb070", "#ffe0c0", "htorch-icon", torches: true),
        Frost = new("#1a2836e0", "#4a6478", "#bfeeff", "#bfeeff", "flake"),
        Crystal = new("#1e1628e0", "#4a3e5a", "#e2b8ff", "#f0d8ff", "torch-icon", torches: true);

    public UiRect? badge;
    public Image badgeEdge = null!, badgeFill = null!, badgeIcon = null!;
    public Label badgeText = null!;

    private (BadgeStyle? Style, string? Key, int Done, int Total) shownBadge;
    private string? shownLanguage;

    private void UpdatePuzzleBadge(GameField field)
    {
        if (badge == null) return;
        var (style, key, done, total) = ChooseBadge(field);
        SetVisible(badge, style != null);
        if (style == null) return;
        // A total of 0 means that the puzzle is solved. The badge then shows its blessing, in the colours of a puzzle with progress.
        var isBlessingShown = total == 0;
        badgeEdge.Color = isBlessingShown || done > 0 ? style.ProgressEdge : style.IdleEdge;
        badgeFill.Color = style.Fill;
        badgeText.Color = isBlessingShown || (style.HasTorches && done > 0) ? style.ProgressText : IdleTextColor;
        if (shownBadge == (style, key, done, total) && shownLanguage == Loc.Lang) return;
        (shownBadge, shownLanguage) = ((style, key, done, total), Loc.Lang);
        LayOutBadge(style, isBlessingShown ? Loc.Get(key) : Loc.Get(key, done, total));
    }

    /// <summary>
    /// Returns the style and text of the puzzle that is shown in the hero's region. When a puzzle is solved, its blessing is shown instead, in
    /// the region where the blessing protects the hero: in the desert or in hell.
    /// </summary>
    private static (BadgeStyle? Style, string? Key, int Done, int Total) ChooseBadge(GameField field)
    {
        if (field.Shrines is not { } shrines) return default;
        switch (field.Region.Id)
        {
            case RegionId.Moss when shrines.ShrineCount > 0 && !shrines.SandProof:
                return (Forest, "hud_badge_shrine", shrines.ShrineAwakeCount, shrines.ShrineCount);
            case RegionId.Desert when shrines.ShrineCount > 0 && shrines.SandProof:
                return (Forest, "hud_badge_forest_bless", 0, 0);
            case RegionId.Ice when shrines.FrostCount > 0 && !shrines.HeatProof:
                return (Frost, "hud_badge_frost", shrines.FrostAwakeCount, shrines.FrostCount);
            case RegionId.Crystal when shrines.AltarCount > 0 && !shrines.GateOpenNow:
                return (Crystal, "hud_badge_torch", shrines.ShownTorchCount, shrines.AltarCount);
            case RegionId.Hell when shrines.HellCount > 0 && !shrines.HellGateOpenNow:
                return (Hell, "hud_badge_hell", shrines.ShownHellCount, shrines.HellCount);
            case RegionId.Hell when shrines.FrostCount > 0 && shrines.HeatProof:
                return (Frost, "hud_badge_frost_bless", 0, 0);
            default:
                return default;
        }
    }

    private void LayOutBadge(BadgeStyle style, string text)
    {
        badgeText.Text = text;
        // Estimate the width of the text from the number of its letters. Korean and similar letters are wider.
        var textWidth = (Loc.IsWide ? 15 : 9.5f) * text.Length + 4;
        badge!.Size = new(textWidth + 46, 34);
        badgeText.Area.Size = new(textWidth, 34);
        // The text is to the right of the icon. Its position is its centre.
        badgeText.Area.Position = new(textWidth / 2 + 38, 0.5f);
        var iconInAtlas = style == Crystal ? AtlasManager.Instance.Find("Field/crystal-torch-icon") : null;
        badgeIcon.Sprite = iconInAtlas ?? ShrineArt.Get(style.Icon);
        badgeIcon.Area.Size = new(style.HasTorches ? 20 : 24, 24);
    }

    /// <summary>Colours and icon of a puzzle's badge. The edge changes its colour when the puzzle has some progress.</summary>
    /// <param name="torches">
    /// True if the icon is a torch. It is narrower, and the text changes its colour as soon as one torch burns. The text of other badges changes
    /// its colour only when the blessing is shown.
    /// </param>
    private sealed class BadgeStyle(string fill, string idleEdge, string progressEdge, string text, string icon, bool torches = false)
    {
        public readonly Color Fill = Color.Parse(fill), IdleEdge = Color.Parse(idleEdge);
        public readonly Color ProgressEdge = Color.Parse(progressEdge), ProgressText = Color.Parse(text);
        public readonly string Icon = icon;
        public readonly bool HasTorches = torches;
    }
}
