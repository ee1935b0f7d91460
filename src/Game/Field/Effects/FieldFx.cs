using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Field.Effects;

/// <summary>
/// The small particles of the field: dust, sparks, splinters, rings. Each is one pooled sprite. Positions and speeds are
/// in world units, sizes in design pixels.
/// </summary>
public sealed partial class FieldFx : Component
{
    /// <summary>Design pixels for each world unit.</summary>
    public const float CellPx = GameUnits.HtmlCellPx;

    private static readonly StaticReset Resets = new(() => Instance = null);
    private static readonly Color RingLight = Color.FromBytes(255, 236, 210);

    /// <summary>The flash of <see cref="Star"/>; without it there is none.</summary>
    public Sprite? starSprite;
    public int sortingOrder = DrawOrders.Particles;

    public static FieldFx? Instance { get; private set; }

    /// <summary>Shakes the picture for so many seconds, fading.</summary>
    public static void Shake(float amount) => GameField.Instance?.FieldCamera?.Shake(amount);

    /// <param name="p">Where it starts.</param>
    /// <param name="vel">Its speed.</param>
    /// <param name="gravity">Pulls it down the screen.</param>
    /// <param name="life">In seconds.</param>
    /// <param name="col">Its colour.</param>
    /// <param name="size">1 is five design pixels.</param>
    public void Dot(Vector2 p, Vector2 vel, float gravity, float life, Color col, float size) =>
        New(new(Kind.Dot, PxDot, p, life, col) { Vel = vel, Gravity = gravity, Size = size * DotPx });

    public void Spark(Vector2 p, Vector2 vel, float life, Color col) =>
        New(new(Kind.Spark, DiscHard, p, life, col) { Vel = vel, Size = 10 });

    /// <summary>Sparks in all directions.</summary>
    public void Burst(Vector2 p, Color col, int n)
    {
        for (var i = 0; i < n; i++) Spark(p, AnyWay() * R(2, 7), R(0.3f, 0.6f), col);
    }

    /// <summary>Dots that jump up and fall.</summary>
    public void Splash(Vector2 p, ReadOnlySpan<Color> cols, int n)
    {
        if (cols.IsEmpty) return;
        for (var i = 0; i < n; i++)
        {
            var vel = AnyWay() * R(40, 110) * new Vector2(1, 0.7f) + new Vector2(0, 60);
            Dot(p, vel / CellPx, 260 / CellPx, R(0.3f, 0.5f), cols[i % cols.Length], Rand.Looks.RollChance(0.3f) ? 2 : 1);
        }
    }

    public void Star(Vector2 p, bool big)
    {
        if (starSprite != null) New(new(Kind.Star, starSprite, p, 0.24f, Color.White) { Size = big ? 1.6f : 1.05f });
    }

    /// <summary>Splinters that fly up, land and slide.</summary>
    public void Chips(Vector2 p, ReadOnlySpan<Color> cols, int n)
    {
        if (cols.IsEmpty) return;
        for (var i = 0; i < n; i++)
        {
            New(new(Kind.Chip, DebrisSprites.Chips[0], p, R(0.4f, 0.7f), cols[Rand.Looks.NextInt(0, cols.Length)])
            {
                Vel = AnyWay() * R(2, 6) + new Vector2(0, 2),
                Vz = R(3, 7),
                Rot = R(0, 6),
                Vr = 8,
            });
        }
    }

    /// <param name="p">Around this point.</param>
    /// <param name="s">1 is 52 design pixels at first.</param>
    /// <param name="n">How many.</param>
    /// <param name="col">Their colour.</param>
    public void Puff(Vector2 p, float s, int n, Color col)
    {
        for (var i = 0; i < n; i++)
        {
            New(new(Kind.Puff, PuffSprite, p + new Vector2(R(-0.25f, 0.25f), R(-0.2f, 0.2f)), R(0.45f, 0.7f), col)
            {
                Vel = new Vector2(R(-0.6f, 0.6f), R(0.1f, 0.8f)),
                Size = s * R(0.8f, 1.2f),
            });
        }
    }

    /// <summary>A line on the ground that spreads from one radius to another.</summary>
    public void Ring(Vector2 p, float r0Px, float r1Px, float life, Color col) =>
        New(new(Kind.Ring, null, p, life, col) { Size = r0Px, Size2 = r1Px });

    /// <summary>Lumps that are thrown high.</summary>
    public void Rocks(Vector2 p, ReadOnlySpan<Color> cols, int n)
    {
        if (cols.IsEmpty) return;
        for (var i = 0; i < n; i++)
        {
            New(new(Kind.Rock, DebrisSprites.Rocks[0], p, R(0.55f, 0.8f), cols[Rand.Looks.NextInt(0, cols.Length)])
            {
                Vel = AnyWay() * R(2.5f, 5.5f) * new Vector2(1, 0.6f),
                Z = 0.4f,
                Vz = R(5, 9),
                Rot = R(0, 6),
                Vr = R(-10, 10),
            });
        }
    }

    /// <summary>A soft ring around something that landed.</summary>
    public void SoftRing(Vector2 p, float life) => New(new(Kind.SoftRing, PixelSprites.RingLine, p, life, RingLight));

    /// <summary>Three pictures that grow one after another; the last ends as tall as <paramref name="widthPx"/>.</summary>
    public void BoneBurst(Vector2 p, IReadOnlyList<Sprite?>? frames, float widthPx)
    {
        if (frames is not { Count: > 0 } || frames[0] == null) return;
        New(new(Kind.Bone, frames[0], p, 0.6f, Color.White) { Size = widthPx / 69, Frames = frames });
    }

    protected override void OnCreated() => Instance = this;

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }

    private static float R(float from, float to) => Rand.Looks.NextFloat(from, to);

    private static Vector2 AnyWay()
    {
        var (sin, cos) = MathF.SinCos(R(0, MathF.Tau));
        return new Vector2(cos, -sin);
    }
}
