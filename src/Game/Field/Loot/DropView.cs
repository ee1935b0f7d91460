using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Field.Loot;

/// <summary>Shows one drop: an icon that moves up and down over its shadow. Gear also has a glow.</summary>
internal sealed class DropView
{
    private const float CellsPerPx = 1 / GameUnits.HtmlCellPx;
    private const float IconPx = 50, GlowPx = 66;

    private static readonly Color ShadowColor = Color.FromBytes(20, 10, 16).WithAlpha(0.32f);
    private static readonly Color GlowColor = Color.FromBytes(255, 226, 122).WithAlpha(0.55f);

    private readonly SceneObject dropObject;
    private readonly SpriteView shadow, icon, glow;

    public DropView(SceneObject root, Sprite? shadowSprite)
    {
        dropObject = new SceneObject("Drop", root);
        dropObject.Add<SortGroup>(static g => g.DrawOrder = DrawOrders.Figures);
        shadow = AddPart("Shadow", order: 0, shadowSprite);
        glow = AddPart("Glow", order: 1, FxSprites.SoftGlow);
        icon = AddPart("Icon", order: 2, sprite: null);
    }

    public void Show(Drop drop)
    {
        dropObject.WorldPosition = drop.Pos;
        dropObject.IsActive = true;
        var isGear = drop.Gear != null;
        glow.IsEnabled = isGear;
        glow.Object.Scale = new Vector2(GlowPx * CellsPerPx / FxSprites.SoftGlow.Size.X);
        if (isGear)
        {
            // All pieces of gear are shown with the same height, and all materials with the same width.
            icon.Sprite = FieldDrops.GearArt(drop.Gear);
            icon.Object.Scale = new Vector2(icon.Sprite is { } art ? IconPx * CellsPerPx / art.Size.Y : 1);
        }
        else
        {
            // Materials without a painted icon are shown as a square in their colour.
            var painted = MatIcons.Icon(drop.Key);
            icon.Sprite = painted ?? MatIcons.Get(drop.Key, MatIcons.Square.Ground);
            icon.Object.Scale = new Vector2(painted != null ? IconPx * CellsPerPx / painted.Size.X : 1);
        }
    }

    public void Hide() => dropObject.IsActive = false;

    /// <summary>Moves the icon up and down. Call this in each frame while the drop is shown.</summary>
    /// <param name="alpha">Opacity; below 1 while the drop pulses.</param>
    public void Draw(Drop drop, float alpha)
    {
        // The item bobs up and down by 5 design pixels, beginning downwards. The higher it is, the wider is its shadow.
        var risePx = -5 * Clock.Time.GetWave(radiansPerSecond: 3, offset: drop.BobPhase);
        var size = shadow.Sprite?.Size ?? Vector2.One;
        shadow.Object.Scale = new Vector2(36 + 1.2f * risePx, 12) * CellsPerPx / size;
        shadow.Color = ShadowColor.Fade(alpha);
        icon.Color = Color.White.WithAlpha(alpha);
        const float MiddlePx = 30, GearLowerEdgePx = 6; // Heights above the ground without the bobbing.
        var height = (MiddlePx + risePx) * CellsPerPx;
        if (drop.Gear != null)
        {
            glow.Object.Position = new Vector2(0, height);
            glow.Color = GlowColor.Fade(alpha);
            // Place gear by the lower edge of its sprite, wherever the sprite has its pivot.
            height = (GearLowerEdgePx + risePx) * CellsPerPx - (icon.Sprite?.Bounds.Bottom ?? 0) * icon.Object.Scale.Y;
        }
        icon.Object.Position = new Vector2(0, height);
    }

    private SpriteView AddPart(string name, int order, Sprite? sprite) => new SceneObject(name, dropObject).Add<SpriteView>(v =>
    {
        v.DrawOrder = order;
        v.Sprite = sprite;
    });
}
