namespace Lampwarren.Game.Field;

/// <summary>Whoever has hit points and fights the hero: a monster or a boss.</summary>
public interface IFoe
{
    /// <summary>Its place on the ground.</summary>
    Vector2 Position { get; }

    /// <summary>In cells, as the next two.</summary>
    float Radius { get; }

    float Height { get; }

    /// <summary>How high above the ground a hit shows, and a shot aims.</summary>
    float Middle { get; }

    bool CanBeHit { get; }

    bool IsBoss { get; }

    void Harm(in Harm harm);

    /// <summary>Holds a monster; a boss only becomes slow for a while.</summary>
    void FreezeFor(float seconds);

    /// <summary>Slowed by a light that renews it in every frame.</summary>
    void AuraSlow(float moveMul, float atkMul);

    /// <summary>Bosses don't mind.</summary>
    void StunFor(float seconds)
    {
    }

    /// <summary>Bosses don't mind.</summary>
    void SlowFor(float seconds)
    {
    }
}
