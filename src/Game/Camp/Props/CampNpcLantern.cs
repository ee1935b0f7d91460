using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Hero.Lantern;

namespace Lampwarren.Game.Camp.Props;

/// <summary>The lamp that floats beside the lantern maker.</summary>
public sealed class CampNpcLantern
{
    private readonly FloatingLamp lamp;
    private readonly Vector2 position;
    private readonly Instant appearsAt;
    private readonly float swayPhase;

    /// <param name="foot">Position of the lantern maker.</param>
    /// <param name="offset">Distance from the lantern maker's feet to the lamp.</param>
    /// <param name="sprite">The lamp stays invisible without a sprite.</param>
    public CampNpcLantern(SceneObject? parent, Vector2 foot, Vector2 offset, Sprite? sprite, Color color, Instant appearsAt)
    {
        (position, this.appearsAt, swayPhase) = (foot + offset, appearsAt, Rand.Visuals.NextFloat(0, 6));
        lamp = new FloatingLamp(parent, "NpcLantern");
        lamp.SetSprite(sprite, color);
        Update(Clock.Time);
    }

    public void Update(Instant time)
    {
        lamp.IsVisible = time >= appearsAt;
        if (lamp.IsVisible) lamp.MoveTo(position, time + swayPhase);
    }

    public void Destroy() => lamp.Destroy();
}
