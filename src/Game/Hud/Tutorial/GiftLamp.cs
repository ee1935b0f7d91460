using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hud.Tutorial;

/// <summary>A lantern on its way through the air, brighter than the dark.</summary>
internal sealed class GiftLamp
{
    private readonly SceneObject root;
    private readonly SpriteView lamp, glow;
    private readonly Color light;

    public GiftLamp(SceneObject? parent, Sprite picture, Color light)
    {
        this.light = light;
        root = new SceneObject("TutorialLantern", parent);
        glow = new SceneObject("Glow", root).Add(new SpriteView { Sprite = FxSprites.SoftGlow, Order = DrawOrders.LanternGift, Material = Material.Additive });
        lamp = new SceneObject("Lamp", root).Add(new SpriteView { Sprite = picture, Order = DrawOrders.LanternGift + 10 });
    }

    public Vector2 Position => root.WorldPosition;

    /// <param name="at">Where it hangs.</param>
    /// <param name="size">Its longer side, in cells.</param>
    /// <param name="lean">In degrees.</param>
    /// <param name="shine">How bright its glow is, up to 1.</param>
    public void Draw(Vector2 at, float size, float lean, float shine)
    {
        root.Position = at;
        var picture = lamp.Sprite!.Size;
        lamp.Object.Scale = new Vector2(size / MathF.Max(MathF.Max(picture.X, picture.Y), 0.0001f));
        lamp.Object.Rotation = lean;
        glow.Object.Scale = new Vector2(size * 2.6f / MathF.Max(glow.Sprite!.Size.X, 0.0001f));
        glow.Color = light.WithAlpha(shine);
    }

    public void Destroy() => root.Destroy();
}
