using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Hero.Staff;

/// <summary>A small thing that flies for a moment. Lengths are design pixels.</summary>
public struct SpellBit(SpellBit.Shape look, Vector2 at, Color color)
{
    public readonly Shape Look = look;
    public readonly Color Color = color;
    public Vector2 At = at, Vel;
    /// <summary>Pulls it down.</summary>
    public float Gravity;
    /// <summary>How fast the air stops it.</summary>
    public float Drag;
    public float Age, Life = 1, Size = 4;
    /// <summary>In radians.</summary>
    public float Rot, Spin;
    /// <summary>How much wider a ring gets, and how flat it lies.</summary>
    public float Grow, Flat = 1;
    /// <summary>How much larger it gets.</summary>
    public float Swell;
    /// <summary>Higher stays clear longer.</summary>
    public float Fade = 2.2f;
    /// <summary>Gets smaller, unless it swells.</summary>
    public bool Shrink = true;
    /// <summary>Leaves a small ring.</summary>
    public bool Pop;

    public enum Shape { Spark, Dot, Leaf, Heart, Paw, Drip, Ember, Bubble, PaleBubble, Dust, Ring }

    /// <summary>Moves on; false when its time is over.</summary>
    public bool Step(float dt)
    {
        Age += dt;
        Vel.Y -= Gravity * dt;
        Vel *= MathF.Exp(-Drag * dt);
        At += Vel * dt;
        Rot += Spin * dt;
        return Age < Life;
    }
}
