namespace Lampwarren.Game.Field;

/// <summary>An object, other than an enemy, that the hero's attacks can hit.</summary>
public interface IFieldHittable
{
    /// <summary>Position that decides whether an attack reaches the object.</summary>
    Vector2 HitPos { get; }

    /// <summary>Radius of the object, in cells. An attack that reaches into it hits the object.</summary>
    float HitRadius { get; }

    bool CanHit { get; }

    /// <summary>Whether the hero attacks the object automatically when he is near.</summary>
    bool Targetable { get; }

    /// <summary>True when the hero strikes the object with his staff immediately, because casting a spell would take too long.</summary>
    bool ShouldHeroHitBeforeCasting => false;

    void Hit(int damage, bool big, Vector2 from);
}
