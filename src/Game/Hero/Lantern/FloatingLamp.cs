using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hero.Lantern;

/// <summary>A lamp in the air, with its glow: it bobs, sways and flickers.</summary>
public sealed class FloatingLamp
{
    /// <summary>Its longer side, in cells.</summary>
    public const float Size = 0.478f;

    private const float GlowSize = 1.5f, GlowAlpha = 0.32f, Bob = 6 / GameUnits.HtmlCellPx;

    private readonly SceneObject root, body;
    private readonly SpriteView lamp, glow;

    public FloatingLamp(SceneObject? parent, string name)
    {
        root = new SceneObject(name, parent) { IsActive = false };
        root.Add<SortGroup>(static g => g.Order = DrawOrders.Lantern);
        glow = new SceneObject("Glow", root).Add(new SpriteView { Sprite = FxSprites.SoftGlow, Order = -1, Material = Material.Additive });
        glow.Object.Scale = new Vector2(Size * GlowSize / glow.Sprite!.Size.X);
        body = new SceneObject("Body", root);
        lamp = new SceneObject("Lamp", body).Add(new SpriteView());
    }

    /// <summary>Without a picture there is nothing to see of it.</summary>
    public bool Seen
    {
        get => root.IsActive;
        set => root.IsActive = value && lamp.Sprite != null;
    }

    public void Show(Sprite? sprite, Color light)
    {
        lamp.Sprite = sprite;
        glow.Color = light.WithAlpha(GlowAlpha);
        if (sprite == null) return;
        body.Scale = new Vector2(Size / MathF.Max(sprite.Size.X, sprite.Size.Y));
        lamp.Object.Position = -sprite.Bounds.Center;
    }

    /// <param name="at">Where it hangs.</param>
    /// <param name="time">On its own clock.</param>
    /// <param name="lean">Degrees by which it is held back on its way.</param>
    public void Hang(Vector2 at, Instant time, float lean = 0)
    {
        root.Position = at + new Vector2(0, Bob * time.GetWave(2.4f));
        body.Rotation = 4 * time.GetWave(1.7f) - lean;
        glow.Color = glow.Color.WithAlpha(GlowAlpha * (0.9f + 0.1f * time.GetWave(3)));
    }

    public void Destroy() => root.Destroy();
}
