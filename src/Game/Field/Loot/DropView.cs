using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Field.Loot;

/// <summary>Shows one drop: its picture bobbing over a shadow, gear with a glow.</summary>
internal sealed class DropView
{
    private const float Px = 1 / GameUnits.HtmlCellPx;
    private const float IconPx = 50, GlowPx = 66;

    private static readonly Color ShadowColor = Color.FromBytes(20, 10, 16).WithAlpha(0.32f);
    private static readonly Color GlowColor = Color.FromBytes(255, 226, 122).WithAlpha(0.55f);

    private readonly SceneObject go;
    private readonly SpriteView shadow, icon, glow;

    public DropView(SceneObject root, Sprite? shadowSprite)
    {
        go = new SceneObject("Drop", root);
        go.Add<SortGroup>(static g => g.Order = DrawOrders.Figures);
        shadow = Part("Shadow", 0, shadowSprite);
        glow = Part("Glow", 1, FxSprites.SoftGlow);
        icon = Part("Icon", 2, null);
    }

    public void Show(Drop drop)
    {
        go.WorldPosition = drop.Pos;
        go.IsActive = true;
        var gear = drop.Gear != null;
        glow.IsEnabled = gear;
        glow.Object.Scale = new Vector2(GlowPx * Px / FxSprites.SoftGlow.Size.X);
        if (gear)
        {
            icon.Sprite = FieldDrops.GearArt(drop.Gear);
            icon.Object.Scale = new Vector2(icon.Sprite is { } art ? IconPx * Px / art.Size.Y : 1);
        }
        else
        {
            var painted = MatIcons.Icon(drop.Key);
            icon.Sprite = painted ?? MatIcons.Get(drop.Key, MatIcons.Square.Ground);
            icon.Object.Scale = new Vector2(painted != null ? IconPx * Px / painted.Size.X : 1);
        }
    }

    public void Hide() => go.IsActive = false;

    /// <param name="drop">What it shows.</param>
    /// <param name="alpha">Below 1 while it pulses.</param>
    public void Draw(Drop drop, float alpha)
    {
        var bob = 5 * Clock.Time.GetWave(3, drop.T);
        var size = shadow.Sprite?.Size ?? Vector2.One;
        shadow.Object.Scale = new Vector2(36 - 1.2f * bob, 12) * Px / size;
        shadow.Color = ShadowColor.Fade(alpha);
        icon.Color = Color.White.WithAlpha(alpha);
        var height = (30 - bob) * Px;
        if (drop.Gear != null)
        {
            glow.Object.Position = new Vector2(0, height);
            glow.Color = GlowColor.Fade(alpha);
            height = (6 - bob) * Px - (icon.Sprite?.Bounds.Bottom ?? 0) * icon.Object.Scale.Y;
        }
        icon.Object.Position = new Vector2(0, height);
    }

    private SpriteView Part(string name, int order, Sprite? sprite) => new SceneObject(name, go).Add<SpriteView>(v =>
    {
        v.Order = order;
        v.Sprite = sprite;
    });
}
