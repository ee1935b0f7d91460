/*
 * Draws the lost bag as a glow, a shadow, an icon and a floating label, built only when the hero
 * first comes near a bag. OnUpdate calls UpdateView after its pick-up check, so a bag taken in
 * that update is hidden at once. The view is then switched off rather than destroyed, and a later
 * bag uses it again at its own position.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Field.Loot;

// How the lost bag is shown in the field.
public sealed partial class FieldLostBag
{
    /// <summary>Colour of the bag's mark on the map.</summary>
    public static readonly Color MapColor = Color.FromBytes(255, 90, 122);

    private const float CellsPerPx = 1 / GameUnits.HtmlCellPx;
    /// <summary>Heights above the ground, measured to the middle of the icon and of the label.</summary>
    private const float IconPxAboveGround = 38, LabelPxAboveGround = 84;

    private static readonly Color GlowColor = MapColor.WithAlpha(0.45f);
    private static readonly Color ShadowColor = Color.FromBytes(20, 10, 16).WithAlpha(0.32f);
    private static readonly Color LabelColor = Color.FromBytes(255, 208, 218);

    private SceneObject? parent, view;
    /// <summary>
    /// Icon and label are set by CreateView, so use them only once view exists.
    /// </summary>
    private SpriteView icon = null!;
    private TextView label = null!;

    private void UpdateView()
    {
        // Pos is the default point without a bag, so the bag is checked before the distance.
        var isNearHero = bag != null && field?.Hero is { } hero && IsInView(hero.Object.WorldPosition - Pos);
        if (view != null) view.IsActive = isNearHero;
        if (!isNearHero) return;
        view ??= CreateView();
        view.WorldPosition = Pos;
        var bob = 5 * Clock.Time.GetWave(radiansPerSecond: 3);
        // The sprite's middle may lie off its origin. Subtracting that scaled offset puts the
        // middle of the picture at the wanted height.
        var iconMiddle = (icon.Sprite?.Bounds.Center.Y ?? 0) * icon.Object.Scale.Y;
        icon.Object.Position = new Vector2(0, (IconPxAboveGround - bob) * CellsPerPx - iconMiddle);
        // The same bob as for the icon keeps them 46 design pixels apart.
        label.Object.Position = new Vector2(0, (LabelPxAboveGround - bob) * CellsPerPx);
        label.Text = Loc.Get("lostbag_label");
    }

    private static bool IsInView(Vector2 offset) =>
        MathF.Abs(offset.X) <= FieldDrops.ViewX && MathF.Abs(offset.Y) <= FieldDrops.ViewY;

    private SceneObject CreateView()
    {
        var bagObject = new SceneObject("LostBag", parent ?? Object);
        bagObject.Add<SortGroup>(static g => g.DrawOrder = DrawOrders.Figures);
        AddPart("Glow", order: 0, FxSprites.SoftGlow, GlowColor, new Vector2(140)).Object.Position = new Vector2(0, 30 * CellsPerPx);
        AddPart("Shadow", order: 1, FxSprites.Circle, ShadowColor, new Vector2(52, 18));
        var art = AtlasManager.Instance.Find("Dynamic_Icon_FruitBag");
        var size = art?.Size ?? Vector2.One;
        // The icon fits into a square of 64 design pixels.
        icon = AddPart("Icon", order: 2, art, Color.White, 64 * size / MathF.Max(size.X, size.Y));
        label = FieldText.MakeLabel(bagObject, "", sizePx: 20, LabelColor);
        return bagObject;

        SpriteView AddPart(string name, int order, Sprite? sprite, Color color, Vector2 sizePx)
        {
            // Dividing by the sprite's own size makes sizePx the shown size, whatever the sprite
            // measures. Without a sprite it divides by one.
            var part = new SceneObject(name, bagObject) { Scale = sizePx * CellsPerPx / (sprite?.Size ?? Vector2.One) };
            return part.Add<SpriteView>(v => (v.DrawOrder, v.Sprite, v.Color) = (order, sprite, color));
        }
    }
}
