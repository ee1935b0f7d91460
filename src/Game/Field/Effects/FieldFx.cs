using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Field.Effects;

/// <summary>The small particles of the field. Positions and speeds are in world units, sizes in design pixels.</summary>
public sealed partial class FieldFx : Component
{
    public const float PxPerCell = GameUnits.HtmlCellPx;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Instance = null);
    private static readonly Color SoftRingColor = Color.FromBytes(255, 236, 210);

    /// <summary>The flash that <see cref="Star"/> shows. Without this sprite, there is none.</summary>
    public Sprite? starSprite;
    public int sortingOrder = DrawOrders.Particles;

    public static FieldFx? Instance { get; private set; }

    /// <summary>Shakes the view for this many seconds. The shake becomes weaker towards its end.</summary>
    public static void Shake(float seconds) => GameField.Instance?.FieldCamera?.Shake(seconds);

    /// <summary>Shows a small square that flies through the air.</summary>
    /// <param name="gravity">Acceleration down the screen.</param>
    /// <param name="life">Seconds until it disappears.</param>
    /// <param name="artPixels">Length of its sides, in art pixels.</param>
    public void Dot(Vector2 p, Vector2 velocity, float gravity, float life, Color color, float artPixels) =>
        AddParticle(new(Kind.Dot, DotSprite, p, life, color) { Velocity = velocity, Gravity = gravity, Size = artPixels * PxPerArtPixel });

    /// <summary>Shows a glowing dot that flies and fades.</summary>
    public void Spark(Vector2 p, Vector2 velocity, float life, Color color) =>
        AddParticle(new(Kind.Spark, SparkSprite, p, life, color) { Velocity = velocity, Size = 10 });

    /// <summary>Sends sparks in all directions.</summary>
    public void Burst(Vector2 p, Color color, int count)
    {
        for (var i = 0; i < count; i++) Spark(p, GetRandomDirection() * RandomBetween(2, 7), RandomBetween(0.3f, 0.6f), color);
    }

    /// <summary>Throws small squares up, which fall down again like drops of water.</summary>
    public void Splash(Vector2 p, ReadOnlySpan<Color> colors, int count)
    {
        if (colors.IsEmpty) return;
        for (var i = 0; i < count; i++)
        {
            // The drops fly in all directions, but mostly upwards. Speeds are in design pixels per second.
            var velocity = GetRandomDirection() * RandomBetween(40, 110) * new Vector2(1, 0.7f) + new Vector2(0, 60);
            Dot(p, velocity / PxPerCell, gravity: 260 / PxPerCell, life: RandomBetween(0.3f, 0.5f), colors[i % colors.Length],
                artPixels: Rand.Visuals.RollChance(0.3f) ? 2 : 1);
        }
    }

    /// <summary>Shows the flash of a hit.</summary>
    public void Star(Vector2 p, bool big)
    {
        if (starSprite != null) AddParticle(new(Kind.Star, starSprite, p, lifetime: 0.24f, Color.White) { Size = big ? 1.6f : 1.05f });
    }

    /// <summary>Throws splinters, which land and slide over the ground.</summary>
    public void Chips(Vector2 p, ReadOnlySpan<Color> colors, int count)
    {
        if (colors.IsEmpty) return;
        for (var i = 0; i < count; i++)
        {
            AddParticle(new(Kind.Chip, DebrisSprites.Chips[0], p, lifetime: RandomBetween(0.4f, 0.7f), colors[Rand.Visuals.NextInt(0, colors.Length)])
            {
                // Velocity moves the chip over the ground, a little more up the screen than down. HeightSpeed throws it into the air.
                Velocity = GetRandomDirection() * RandomBetween(2, 6) + new Vector2(0, 2),
                HeightSpeed = RandomBetween(3, 7),
                FirstTumbleFrame = RandomBetween(0, 6),
                TumbleFramesPerSecond = 8,
            });
        }
    }

    /// <summary>Shows small clouds that grow and fade.</summary>
    /// <param name="size">At 1, a cloud is 52 design pixels wide at first.</param>
    public void Puff(Vector2 p, float size, int count, Color color)
    {
        for (var i = 0; i < count; i++)
        {
            var start = p + new Vector2(RandomBetween(-0.25f, 0.25f), RandomBetween(-0.2f, 0.2f));
            AddParticle(new(Kind.Puff, PuffSprite, start, lifetime: RandomBetween(0.45f, 0.7f), color)
            {
                Velocity = new Vector2(RandomBetween(-0.6f, 0.6f), RandomBetween(0.1f, 0.8f)),
                Size = size * RandomBetween(0.8f, 1.2f),
            });
        }
    }

    /// <summary>Shows a line on the ground around a point. Its radius grows from the first value to the second.</summary>
    public void Ring(Vector2 p, float startRadiusPx, float endRadiusPx, float life, Color color) =>
        AddParticle(new(Kind.Ring, null, p, life, color) { Size = startRadiusPx, RingEndRadiusPx = endRadiusPx });

    /// <summary>Throws lumps of rock high into the air.</summary>
    public void Rocks(Vector2 p, ReadOnlySpan<Color> colors, int count)
    {
        if (colors.IsEmpty) return;
        for (var i = 0; i < count; i++)
        {
            AddParticle(new(Kind.Rock, DebrisSprites.Rocks[0], p, lifetime: RandomBetween(0.55f, 0.8f), colors[Rand.Visuals.NextInt(0, colors.Length)])
            {
                Velocity = GetRandomDirection() * RandomBetween(2.5f, 5.5f) * new Vector2(1, 0.6f),
                Height = 0.4f,
                HeightSpeed = RandomBetween(5, 9),
                FirstTumbleFrame = RandomBetween(0, 6),
                TumbleFramesPerSecond = RandomBetween(-10, 10),
            });
        }
    }

    /// <summary>Shows a soft ring around something that has landed.</summary>
    public void SoftRing(Vector2 p, float life) => AddParticle(new(Kind.SoftRing, PixelSprites.RingLine, p, life, SoftRingColor));

    /// <summary>Shows three sprites that grow, one after another. The last one ends as tall as <paramref name="heightPx"/>.</summary>
    public void BoneBurst(Vector2 p, IReadOnlyList<Sprite?>? frames, float heightPx)
    {
        if (frames is not { Count: > 0 } || frames[0] == null) return;
        AddParticle(new(Kind.Bone, frames[0], p, lifetime: 0.6f, Color.White) { Size = heightPx / 69, Frames = frames });
    }

    protected override void OnCreated() => Instance = this;

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }

    private static float RandomBetween(float from, float to) => Rand.Visuals.NextFloat(from, to);

    private static Vector2 GetRandomDirection()
    {
        var (sin, cos) = MathF.SinCos(RandomBetween(0, MathF.Tau));
        return new Vector2(cos, -sin);
    }
}
