namespace Lampwarren.Game.Field;

/// <summary>A thing that the hero's attacks can hit.</summary>
public interface IFieldHittable
{
    /// <summary>The world point that attacks measure to.</summary>
    Vector2 HitPos { get; }

    /// <summary>In cells.</summary>
    float HitRadius { get; }

    bool CanHit { get; }

    /// <summary>Whether the hero may attack it of its own accord.</summary>
    bool Targetable { get; }

    /// <summary>In reach it is struck before any spell: the hero has no time for one.</summary>
    bool BeforeSpells => false;

    void Hit(int dmg, bool big, Vector2 from);
}
