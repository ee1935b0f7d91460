using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hud.Tutorial;

/// <summary>The lantern that flies from the keeper to the hero. It is drawn above the darkness.</summary>
internal sealed class GiftLamp
{
    private readonly SceneObject root;
    private readonly SpriteView lamp, glow;
    private readonly Color lightColor;

    public GiftLamp(SceneObject? parent, Sprite picture, Color light)
    {
        this.lightColor = light;
        root = new SceneObject("TutorialLantern", parent);
        glow = new SceneObject("Glow", root).Add(
            new SpriteView { Sprite = FxSprites.SoftGlow, DrawOrder = DrawOrders.LanternGivenToHero, Material = Material.Additive });
        lamp = new SceneObject("Lamp", root).Add(new SpriteView { Sprite = picture, DrawOrder = DrawOrders.LanternGivenToHero + 10 });
    }

    public Vector2 Position => root.WorldPosition;

    /// <param name="size">Length of the lantern's longer side, in cells.</param>
    public void Draw(Vector2 at, float size, float rotation, float glowOpacity)
    {
        root.Position = at;
        // Scale both sprites to the requested size. The divisors are never 0, even if a sprite is empty.
        var spriteSize = lamp.Sprite!.Size;
        lamp.Object.Scale = new Vector2(size / MathF.Max(MathF.Max(spriteSize.X, spriteSize.Y), 0.0001f));
        lamp.Object.RotationDegrees = rotation;
        glow.Object.Scale = new Vector2(size * 2.6f / MathF.Max(glow.Sprite!.Size.X, 0.0001f));
        glow.Color = lightColor.WithAlpha(glowOpacity);
    }

    public void Destroy() => root.Destroy();
}
