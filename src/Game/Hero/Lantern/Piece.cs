using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern;

/// <summary>
/// Something of <see cref="LanternFx"/> that lives for a moment. What most fields mean is up to its two methods.
/// </summary>
public sealed class Piece
{
    /// <summary>Seconds since it began, and how many it has.</summary>
    public float T, Life;

    /// <summary>Goes on while the field is frozen.</summary>
    public bool Always;

    public Sprite Sprite = null!;
    public Vector2 At, Speed;
    public Color Color;
    public float Size, A, B;
    public int Side, Number, Order;
    public IEnemy? Foe;

    /// <summary>Whom it has hit already.</summary>
    public readonly List<IEnemy> Done = [];

    /// <summary>How much of its life is over, up to 1.</summary>
    public float K => Life > 0 ? Math.Clamp(T / Life, 0, 1) : 1;

    internal Action<LanternFx, Piece> Paint { get; private set; } = null!;

    internal Action<LanternFx, Piece>? Step { get; private set; }

    internal void Begin(float life, Action<LanternFx, Piece> paint, Action<LanternFx, Piece>? step)
    {
        (Life, Paint, Step) = (life, paint, step);
        T = 0;
        Size = 0;
        A = 0;
        B = 0;
        Side = 1;
        Number = 0;
        Order = 0;
        At = default;
        Speed = default;
        Color = Color.White;
        Always = false;
        Foe = null;
        Done.Clear();
    }
}
