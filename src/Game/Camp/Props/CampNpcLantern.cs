using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Hero.Lantern;

namespace Lampwarren.Game.Camp.Props;

/// <summary>The lamp that floats beside the lantern maker.</summary>
public sealed class CampNpcLantern
{
    private readonly FloatingLamp lamp;
    private readonly Vector2 at;
    private readonly Instant born;
    private readonly float phase;

    /// <param name="parent">What it is put under.</param>
    /// <param name="foot">Where its owner stands.</param>
    /// <param name="offset">How far from there it floats.</param>
    /// <param name="picture">Without one it stays unseen.</param>
    /// <param name="color">Its light.</param>
    /// <param name="bornAt">From then on it is there.</param>
    public CampNpcLantern(SceneObject? parent, Vector2 foot, Vector2 offset, Sprite? picture, Color color, Instant bornAt)
    {
        (at, born, phase) = (foot + offset, bornAt, Rand.Looks.NextFloat(0, 6));
        lamp = new FloatingLamp(parent, "NpcLantern");
        lamp.Show(picture, color);
        Update(Clock.Time);
    }

    public void Update(Instant time)
    {
        lamp.Seen = time >= born;
        if (lamp.Seen) lamp.Hang(at, time + phase);
    }

    public void Destroy() => lamp.Destroy();
}
