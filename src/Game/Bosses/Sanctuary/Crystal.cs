using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses.Sanctuary;

/// <summary>Grows out of the floor and fires at the hero until he breaks it.</summary>
internal sealed class Crystal(SanctuaryBrain brain, Vector2 at, bool purple) : IFieldHittable
{
    /// <summary>Until it is whole.</summary>
    public const float Rise = 0.6f;

    public float X { get; } = at.X;
    public float Y { get; } = at.Y;

    /// <summary>Purple ones fire lasers, the others throw bombs.</summary>
    public bool Purple { get; } = purple;

    /// <summary>Its age; only a mark on the floor shows below 0.</summary>
    public float T { get; set; }

    public int Hp { get; set; } = 2;

    /// <summary>Until it takes another hit.</summary>
    public float Inv { get; set; }

    /// <summary>How white it is after a hit.</summary>
    public float Flash { get; set; }

    /// <summary>Until the next shot.</summary>
    public float Cd { get; set; }

    /// <summary>Where its laser points.</summary>
    public float Ang { get; set; }

    /// <summary>For how long it has been aiming; below 0 it isn't.</summary>
    public float Aim { get; set; } = -1;

    /// <summary>For how long its laser will burn.</summary>
    public float Fire { get; set; }

    /// <summary>This shot has met the hero.</summary>
    public bool LaserHit { get; set; }

    public bool Risen { get; set; }

    public bool Dead => Hp <= 0;

    public Vector2 HitPos => brain.ToWorld(X, Y);

    public float HitRadius => 0.5f;

    public bool CanHit => !Dead && T >= Rise && brain.Alive;

    public bool Targetable => CanHit;

    /// <summary>Every hit counts alike.</summary>
    public void Hit(int damage, bool big, Vector2 from) => brain.HitCrystal(this);
}
