using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.World.Light;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Hell;

/// <summary>A golden bowl on three legs, with or without a fire.</summary>
internal static class Brazier
{
    private const string BowlSprite = "Field/hell-brazier-bowl", FrontSprite = "Field/hell-brazier-bowl-front";
    private const float FireWidth = 56;

    /// <param name="on">Where it is painted.</param>
    /// <param name="x">The middle of its foot.</param>
    /// <param name="y">Where it stands.</param>
    /// <param name="lit">It burns.</param>
    /// <param name="colour">0 ember, 1 gold, 2 violet.</param>
    /// <param name="t">Fires with different times don't burn alike.</param>
    /// <param name="strength">1 is an ordinary fire.</param>
    /// <param name="lightR">How wide it shines.</param>
    public static void Draw(BossPaint.Layer on, float x, float y, bool lit, int colour, Instant t, float strength, float lightR)
    {
        if (!lit)
        {
            on.StandingSprite(BowlSprite, "htorch", x, y);
            return;
        }
        var (glow, height, flicker) = (HellFire.Glows[colour], GetSpriteHeight(BowlSprite, 94), TorchFire.GetFlicker(t));
        var middle = y + 0.68f * height + 40;
        on.Glow(x, middle, lightR, glow, (0.38f + flicker) * strength);
        on.StandingSprite(BowlSprite, "htorch", x, y);
        on.Glow(x, y + 0.65f * height, 36, glow, 0.5f + flicker);
        on.Flame(colour, x, y + 0.5f * height, FireWidth * strength, t);
        on.StandingSprite(FrontSprite, null, x, y);
        on.Sparks(x, y + 0.79f * height, glow, t);
        FieldEmissive.Add(x / GameUnits.HtmlCellPx, middle / GameUnits.HtmlCellPx, glow, 0.6f * strength);
    }
}
