using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern;

/// <summary>An effect of <see cref="LanternFx"/> that lasts for some time. Most fields mean something different in each effect.</summary>
public sealed class Piece
{
    public float Age;
    /// <summary>Duration in seconds.</summary>
    public float Life;
    public bool IsActiveWhileFieldIsFrozen;

    public Sprite Sprite = null!;
    public Vector2 Position, Velocity;
    public Color Color;
    public float Size;
    /// <summary>Each effect uses A and B in its own way, under one of the names below for each, such as Delay for A.</summary>
    public float A, B;
    /// <summary>1 for an effect that goes to the right, −1 for one that goes to the left.</summary>
    public int DirectionX;
    public int Damage, IndexInGroup;
    public IEnemy? TargetEnemy;

    public readonly List<IEnemy> HitEnemies = [];

    internal ref float Gravity => ref A;
    internal ref float Delay => ref A;
    /// <summary>Distance in cells from the effect's start to where it was in the previous frame.</summary>
    internal ref float PreviousDistanceFromStart => ref A;
    /// <summary>Age at which the effect damages enemies next.</summary>
    internal ref float AgeAtNextDamage => ref A;
    internal ref float SpinDegreesPerSecond => ref B;
    internal ref float SwingPhase => ref B;
    internal ref float StunSeconds => ref B;

    /// <summary>Progress of the effect, from 0 (beginning) to 1 (end).</summary>
    public float Progress => Life > 0 ? Math.Clamp(Age / Life, 0, 1) : 1;

    public float K => Progress;

    internal Action<LanternFx, Piece> Paint { get; private set; } = null!;

    internal Action<LanternFx, Piece>? Update { get; private set; }

    internal void Begin(float life, Action<LanternFx, Piece> paint, Action<LanternFx, Piece>? update)
    {
        (Life, Paint, Update) = (life, paint, update);
        // Effects use A and B under other names, such as Delay. Sprite isn't reset, because each effect that draws it also sets it.
        Age = Size = A = B = 0;
        DirectionX = 1;
        Damage = IndexInGroup = 0;
        Position = Velocity = default;
        Color = Color.White;
        IsActiveWhileFieldIsFrozen = false;
        TargetEnemy = null;
        HitEnemies.Clear();
    }
}
