using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hero.Lantern;

/// <summary>A lamp that floats in the air and glows. It bobs up and down, sways and flickers.</summary>
public sealed class FloatingLamp
{
    /// <summary>Width or height of the lamp's sprite in cells, whichever is larger.</summary>
    public const float LongerSideCells = 0.478f;

    private const float GlowScale = 1.5f;
    private const float GlowAlpha = 0.32f;
    private const float BobHeight = 6 / GameUnits.HtmlCellPx;

    private readonly SceneObject root, body;
    private readonly SpriteView lamp, glow;

    public FloatingLamp(SceneObject? parent, string name)
    {
        root = new SceneObject(name, parent) { IsActive = false };
        root.Add<SortGroup>(static g => g.DrawOrder = DrawOrders.Lantern);
        glow = new SceneObject("Glow", root).Add(new SpriteView { Sprite = FxSprites.SoftGlow, DrawOrder = -1, Material = Material.Additive });
        glow.Object.Scale = new Vector2(LongerSideCells * GlowScale / glow.Sprite!.Size.X);
        body = new SceneObject("Body", root);
        lamp = new SceneObject("Lamp", body).Add(new SpriteView());
    }

    /// <summary>The lamp stays invisible as long as it has no sprite.</summary>
    public bool IsVisible
    {
        get => root.IsActive;
        set => root.IsActive = value && lamp.Sprite != null;
    }

    public void SetSprite(Sprite? sprite, Color light)
    {
        lamp.Sprite = sprite;
        glow.Color = light.WithAlpha(GlowAlpha);
        if (sprite == null) return;
        body.Scale = new Vector2(LongerSideCells / MathF.Max(sprite.Size.X, sprite.Size.Y));
        lamp.Object.Position = -sprite.Bounds.Center;
    }

    /// <param name="time">Time of the animation. Lamps with different times don't sway alike.</param>
    /// <param name="lean">Angle in degrees by which the lamp leans to the right. A negative angle leans it to the left.</param>
    public void MoveTo(Vector2 position, Instant time, float lean = 0)
    {
        root.Position = position + new Vector2(0, BobHeight * time.GetWave(2.4f));
        body.RotationDegrees = 4 * time.GetWave(1.7f) - lean;
        glow.Color = glow.Color.WithAlpha(GlowAlpha * (0.9f + 0.1f * time.GetWave(3)));
    }

    public void Destroy() => root.Destroy();
}
