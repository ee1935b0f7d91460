/*
 * Collects named sprites from three sources on the first call of Paint and keeps them in a field.
 * Each call then passes them to PaintRows as samples, in the order Shapes, Mounds, Materials.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Rules.Materials;

namespace Lampwarren.Game.DevTools.Sheets;

/// <summary>Shows the sprites that are made in code, and every material, at game size.</summary>
internal sealed class SpriteSheet : ArtSheet
{
    private static readonly Color Dirt = BossPaint.C("#7a5a44"), DirtTop = BossPaint.C("#5a4232"),
        Sand = BossPaint.C("#c8a060"), SandTop = BossPaint.C("#e8c880");

    private List<(string Name, Sprite Sprite)>? sprites;

    protected override void Paint(BossPaint paint, float time)
    {
        sprites ??= [.. Shapes(), .. Mounds(), .. Materials()];
        var layer = paint.Floor;
        // Sizes are in cells, so both the reserved area and the drawn width are multiplied by the
        // pixels per cell. They must use the same factor, or sprites would overlap or leave gaps.
        PaintRows(sprites.Select(s => new ArtSample(s.Name, s.Sprite.Size * GameUnits.HtmlCellPx, (x, y) =>
            layer.Sprite(s.Sprite, x, y, s.Sprite.Size.X * GameUnits.HtmlCellPx, Color.White))), layer);
    }

    private static IEnumerable<(string, Sprite)> Shapes() =>
        from s in (Sprite[])
        [
            FxSprites.Circle, FxSprites.Hole, FxSprites.Vignette, FxSprites.TorchGlow, FxSprites.SoftGlow,
            PixelSprites.White, PixelSprites.ShadowSprite, PixelSprites.Disc, PixelSprites.RingLine,
        ]
        select (s.Name, s);

    /// <summary>
    /// Each height gives a dirt mound and then a sand mound, ten in all. Both have the same label.
    /// </summary>
    private static IEnumerable<(string, Sprite)> Mounds() =>
        from height in (float[])[0, 0.3f, 0.6f, 0.9f, 1.2f]
        from s in (Sprite[])[PixelSprites.Mound(height, Dirt, DirtTop), PixelSprites.Mound(height, Sand, SandTop)]
        select ("mound " + height, s);

    /// <summary>
    /// A material without Icon appears once per Square value. The second pass adds each picture
    /// that MatIcons.Icon finds, without a label.
    /// </summary>
    private static IEnumerable<(string, Sprite)> Materials() =>
    [
        .. from def in MaterialCatalog.All
           where def.Icon == null
           from kind in Enum.GetValues<MatIcons.Square>()
           select (def.Key, MatIcons.Get(def.Key, kind)),
        .. from def in MaterialCatalog.All
           let icon = MatIcons.Icon(def.Key)
           where icon != null
           select ("", icon),
    ];
}
