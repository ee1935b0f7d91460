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
    private static readonly Color IdleText = Color.Parse("#e8efe9");

    private static readonly BadgeStyle
        Forest = new("#1c2a20e0", "#4a6a52", "#9dffb8", "#9dffb8", "leaf"),
        Hell = new("#2a1410e0", "#5a3a30", "#ffb070", "#ffe0c0", "htorch-icon", torches: true),
        Frost = new("#1a2836e0", "#4a6478", "#bfeeff", "#bfeeff", "flake"),
        Crystal = new("#1e1628e0", "#4a3e5a", "#e2b8ff", "#f0d8ff", "torch-icon", torches: true);

    public UiRect? badge;
    public Image badgeEdge = null!, badgeFill = null!, badgeIcon = null!;
    public Label badgeText = null!;

    private (BadgeStyle? Look, string? Key, int Done, int Total) shownBadge;
    private string? shownLanguage;

    private void UpdateBadge(GameField field)
    {
        if (badge == null) return;
        var (style, key, done, total) = ChooseBadge(field);
        SetVisible(badge, style != null);
        if (style == null) return;
        // A finished puzzle shows its blessing, which has no numbers. It counts as progress.
        var isBlessingShown = total == 0;
        badgeEdge.Color = isBlessingShown || done > 0 ? style.ProgressEdge : style.IdleEdge;
        badgeFill.Color = style.Fill;
        badgeText.Color = isBlessingShown || (style.HasTorches && done > 0) ? style.ProgressText : IdleText;
        if (shownBadge == (style, key, done, total) && shownLanguage == Loc.Lang) return;
        (shownBadge, shownLanguage) = ((style, key, done, total), Loc.Lang);
        LayOutBadge(style, isBlessingShown ? Loc.Get(key) : Loc.Get(key, done, total));
    }

    /// <summary>Returns the style and text of the puzzle that is shown in the hero's region. If several fit, the first one is taken.</summary>
    private static (BadgeStyle? Look, string? Key, int Done, int Total) ChooseBadge(GameField field)
    {
        if (field.Shrines is not { } shrines) return default;
        var region = field.Region.Id;
        // When a puzzle is solved, its blessing is shown instead, in the region where the blessing protects the hero.
        if (shrines.ShrineCount > 0 && region == (shrines.SandProof ? RegionId.Desert : RegionId.Moss))
            return shrines.SandProof ? (Forest, "hud_badge_forest_bless", 0, 0) : (Forest, "hud_badge_shrine", shrines.ShrineAwakeCount, shrines.ShrineCount);
        if (shrines.HellCount > 0 && region == RegionId.Hell && !shrines.HellGateOpenNow)
            return (Hell, "hud_badge_hell", shrines.ShownHellCount, shrines.HellCount);
        if (shrines.FrostCount > 0 && region == (shrines.HeatProof ? RegionId.Hell : RegionId.Ice))
            return shrines.HeatProof ? (Frost, "hud_badge_frost_bless", 0, 0) : (Frost, "hud_badge_frost", shrines.FrostAwakeCount, shrines.FrostCount);
        if (shrines.AltarCount > 0 && region == RegionId.Crystal && !shrines.GateOpenNow)
            return (Crystal, "hud_badge_torch", shrines.ShownTorchCount, shrines.AltarCount);
        return default;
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
        badgeIcon.Sprite = (style == Crystal ? AtlasManager.Instance.Find("Field/crystal-torch-icon") : null) ?? ShrineArt.Get(style.Icon);
        badgeIcon.Area.Size = new(style.HasTorches ? 20 : 24, 24);
    }

    /// <summary>Colours and icon of a puzzle's badge. The edge changes its colour after the first step.</summary>
    /// <param name="torches">
    /// Torches have a narrower icon, and their text changes its colour after the first one. Other texts do so only with the blessing.
    /// </param>
    private sealed class BadgeStyle(string fill, string idleEdge, string progressEdge, string text, string icon, bool torches = false)
    {
        public readonly Color Fill = Color.Parse(fill), IdleEdge = Color.Parse(idleEdge);
        public readonly Color ProgressEdge = Color.Parse(progressEdge), ProgressText = Color.Parse(text);
        public readonly string Icon = icon;
        public readonly bool HasTorches = torches;
    }
}
