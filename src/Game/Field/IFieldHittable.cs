namespace Lampwarren.Game.Field;

/// <summary>An object, other than an enemy, that the hero's attacks can hit.</summary>
public interface IFieldHittable
{
    /// <summary>Position in the world that decides whether an attack reaches it.</summary>
    Vector2 HitPos { get; }

    /// <summary>In cells.</summary>
    float HitRadius { get; }

    bool CanHit { get; }

    /// <summary>Whether the hero attacks it by himself when it's near.</summary>
    bool Targetable { get; }

    /// <summary>True when the hero hits it with his staff at once, instead of casting a spell, because he has no time for one.</summary>
    bool IsHitBeforeSpells => false;

    void Hit(int damage, bool big, Vector2 from);
}
