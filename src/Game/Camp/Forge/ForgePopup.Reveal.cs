using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Game.Rules.Gear.CraftBalance;

namespace Lampwarren.Game.Camp.Forge;

// Crafting a piece, and the reveal that presents it.
public sealed partial class ForgePopup
{
    public ForgeCraftReveal reveal = null!;
    public FlatButton confirmButton = null!, equipButton = null!;

    /// <summary>The piece that the reveal shows, or null. While it is shown, the screen behind it isn't updated.</summary>
    private GearItem? revealedPiece;
    private Cat revealedKind;
    private bool isPreview;

    /// <summary>Plays the reveal for a new piece of this tier without making it.</summary>
    public void PreviewReveal(Cat gearKind, int gearTier) => PreviewReveal(gearKind, MakeGear(gearKind, gearTier));

    public void PreviewReveal(Cat gearKind, GearItem piece)
    {
        CloseTooltip();
        (revealedPiece, revealedKind, isPreview) = (piece, gearKind, true);
        PlayReveal(piece, Stat(gearKind, 0));
    }

    [Pays]
    private void Craft()
    {
        // Read this first, because crafting may use up the worn piece.
        var oldStat = GetWornStat(selectedKind);
        if (Block(selectedKind, selectedTier) != null || Rules.Gear.CraftBalance.Craft(selectedKind, selectedTier) is not { } piece) return;
        (revealedPiece, revealedKind, isPreview) = (piece, selectedKind, false);
        selectedTier = NextTier(selectedKind);
        GameSfx.Play("forgeCraft");
        PlayReveal(piece, oldStat);
    }

    private void PlayReveal(GearItem piece, int oldStat)
    {
        var pieceTier = piece.Def?.grade ?? 0;
        var value = Stat(revealedKind, piece);
        reveal.Play(GamePopup.GearSprite(revealedKind, piece), TierColor(pieceTier), pieceTier, revealedKind == Cat.Weapon ? piece.Def?.aura : null,
            Name(revealedKind, piece), StatName(revealedKind), value, Math.Max(0, value - oldStat), [.. (piece.Opts ?? []).Select(OptText)]);

        var isWorn = !isPreview && On(revealedKind) == piece.Id;
        reveal.SetButtons(confirmButton, equipButton, isWorn, CloseReveal, [Pays] () =>
        {
            if (!isPreview) Equip(revealedKind, piece.Id);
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
