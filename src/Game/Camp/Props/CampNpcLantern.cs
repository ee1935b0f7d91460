using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using static Lampwarren.Game.Camp.Props.PropParts;

namespace Lampwarren.Game.Camp.Props;

/// <summary>The lamp that floats beside the lantern maker.</summary>
public sealed class CampNpcLantern
{
    private const float Size = 0.478f;
    private const float GlowSize = 1.5f;
    private const float GlowAlpha = 0.32f;
    private const float BobPx = 6;

    private readonly SceneObject root, body;
    private readonly SpriteView lamp, glow;
    private readonly Vector2 at;
    private readonly float born, phase;

    /// <param name="parent">What it is put under.</param>
    /// <param name="foot">Where its owner stands.</param>
    /// <param name="offset">How far from there it floats.</param>
    /// <param name="lamp">Without a picture it stays unseen.</param>
    /// <param name="color">Its light.</param>
    /// <param name="softGlow">The shape of its light.</param>
    /// <param name="bornAt">From then on it is there.</param>
    public CampNpcLantern(SceneObject? parent, Vector2 foot, Vector2 offset, Sprite? lamp, Color color, Sprite? softGlow, float bornAt)
    {
        (at, born, phase) = (foot + offset, bornAt, Rand.Looks.Range(0, 6));
        root = Group(parent, "NpcLantern", at, DrawOrders.Lantern);
        glow = root.Part("Glow", softGlow ?? FxSprites.SoftGlow, -1);
        glow.Material = Material.Additive;
        glow.Color = color.WithAlpha(GlowAlpha);
        glow.Stretch(GlowSize * Size, GlowSize * Size);
        body = new SceneObject("Body", root);
        this.lamp = body.Part("Lamp", lamp);
        this.lamp.Centre(Vector2.Zero);
        root.Active = lamp != null && Clock.Time >= born;
    }

    public void Update(float time)
    {
        root.Active = lamp.Sprite != null && time >= born;
        if (!root.Active) return;
        var t = phase + time;
        root.Position = at + new Vector2(0, MathF.Sin(2.4f * t) * BobPx * Px);
        body.Rotation = 4 * MathF.Sin(1.7f * t);
        glow.Color = glow.Color.WithAlpha(GlowAlpha * (0.9f + 0.1f * MathF.Sin(3 * t)));
    }

    public void Destroy() => root.Destroy();
}
