using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Game.Rules.Gear.CraftBalance;
using GearCategory = Lampwarren.Game.Rules.Gear.CraftBalance.Cat;

namespace Lampwarren.Game.Camp.Forge;

// Crafting a piece, and the reveal that presents it.
public sealed partial class ForgePopup
{
    public ForgeCraftReveal reveal = null!;
    public FlatButton confirmButton = null!, equipButton = null!;

    /// <summary>The piece that the reveal shows, or null. While it is shown, the screen behind it isn't updated.</summary>
    private GearItem? revealedPiece;
    private GearCategory revealedCategory;
    private bool isPreviewOfUncraftedPiece;

    /// <summary>Plays the reveal for tests and screenshots. Nothing is crafted, so the player neither pays for the piece nor gets it.</summary>
    public void PreviewReveal(GearCategory category, int gearTier) => PreviewReveal(category, MakeGear(category, gearTier));

    public void PreviewReveal(GearCategory category, GearItem piece)
    {
        CloseTooltip();
        (revealedPiece, revealedCategory, isPreviewOfUncraftedPiece) = (piece, category, true);
        PlayReveal(piece, Stat(category, 0));
    }

    [NeedsTimeToRead]
    private void Craft()
    {
        // Read this first, because crafting may use up the worn piece.
        var oldStat = GetStatOfWornGear(selectedCategory);
        var isPossible = Block(selectedCategory, selectedTier) == null; // Block returns the reason why the piece can't be made, or null.
        if (!isPossible || Rules.Gear.CraftBalance.Craft(selectedCategory, selectedTier) is not { } piece) return;
        (revealedPiece, revealedCategory, isPreviewOfUncraftedPiece) = (piece, selectedCategory, false);
        selectedTier = NextTier(selectedCategory);
        GameSfx.Play("forgeCraft");
        PlayReveal(piece, oldStat);
    }

    private void PlayReveal(GearItem piece, int oldStat)
    {
        var pieceTier = piece.Def?.grade ?? 0;
        var value = Stat(revealedCategory, piece); // Attack, health or mining power, depending on the category.
        reveal.Play(
            GamePopup.GearSprite(revealedCategory, piece), TierColor(pieceTier), pieceTier,
            auraKind: revealedCategory == GearCategory.Weapon ? piece.Def?.aura : null,
            Name(revealedCategory, piece), StatName(revealedCategory), value,
            gain: Math.Max(0, value - oldStat),
            options: [.. (piece.Opts ?? []).Select(OptText)]);

        var wornId = On(revealedCategory);
        var isWorn = !isPreviewOfUncraftedPiece && wornId == piece.Id;
        // NeedsTimeToRead: a button that has just appeared under the pointer ignores clicks until the player can have read its text.
        reveal.SetButtons(confirmButton, equipButton, isWorn, onClose: CloseReveal, onEquip: [NeedsTimeToRead] () =>
        {
            if (!isPreviewOfUncraftedPiece) Equip(revealedCategory, piece.Id);
            CloseReveal();
        });
    }

    [Closes]
    private void CloseReveal()
    {
        reveal.Hide();
        revealedPiece = null;
        Refresh();
    }
}
