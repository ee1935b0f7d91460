using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Game.Rules.Gear.CraftBalance;

namespace Lampwarren.Game.Camp.Forge;

// The making of a piece, and what the player does with it.
public sealed partial class ForgePopup
{
    public ForgeCraftReveal reveal = null!;
    public FlatButton confirmButton = null!, equipButton = null!;

    /// <summary>The piece that the reveal shows; while there is one, the screen behind it stands still.</summary>
    private GearItem? result;
    private Cat resultCat;
    private bool preview;

    /// <summary>Shows what a new piece would look like; it isn't made.</summary>
    public void PreviewReveal(Cat c, int g) => PreviewReveal(c, MakeGear(c, g));

    public void PreviewReveal(Cat c, GearItem piece)
    {
        CloseTooltip();
        (result, resultCat, preview) = (piece, c, true);
        PlayReveal(piece, Stat(c, 0));
    }

    [Pays]
    private void Craft()
    {
        // The worn piece may be used up for the new one.
        var before = WornStat(cat);
        if (Block(cat, tier) != null || Rules.Gear.CraftBalance.Craft(cat, tier) is not { } piece) return;
        (result, resultCat, preview) = (piece, cat, false);
        tier = NextTier(cat);
        GameSfx.Play("forgeCraft");
        PlayReveal(piece, before);
    }

    private void PlayReveal(GearItem piece, int before)
    {
        var g = piece.Def?.grade ?? 0;
        var value = Stat(resultCat, piece);
        reveal.Play(GamePopup.GearSprite(resultCat, piece), TierColor(g), g, resultCat == Cat.Weapon ? piece.Def?.aura : null, Name(resultCat, piece), StatName(resultCat), value,
            Math.Max(0, value - before), [.. (piece.Opts ?? []).Select(OptText)]);

        var worn = !preview && On(resultCat) == piece.Id;
        reveal.Offer(confirmButton, equipButton, worn, CloseReveal, [Pays] () =>
        {
            if (!preview) Equip(resultCat, piece.Id);
            CloseReveal();
        });
    }

    [Closes]
    private void CloseReveal()
    {
        reveal.Hide();
        result = null;
        Refresh();
    }
}
