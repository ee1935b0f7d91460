using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Hero;

// The pieces that fly when a binding catches the hero and when it lets him go.
public sealed partial class HeroBindFx
{
    private static readonly Burst?[] Catches =
    [
        null,
        new(10, 3, 72, 3.2f, 0.5f, 40, 16, 48, 336, Shape.Leaf, "#7fb24c", "#3f6a2c", "#b8e070"),
        new(18, 50, 110, 2.4f, 0.5f, 72, 56, 0, 0, Shape.Square, "#ffffff", "#bfe8ff", "#9ad0f0"),
        new(12, 6, 96, 3.2f, 0.45f, 32, 16, 88, 336, Shape.Blob, "#f4dc80", "#d8b048", "#fff0b0"),
    ];

    private static readonly Burst?[] Releases =
    [
        null,
        new(16, 24, 136, 4, 0.7f, 56, 40, 0, 336, Shape.Leaf, "#7fb24c", "#3f6a2c", "#8cc45a", "#b8e070"),
        new(26, 56, 184, 4.8f, 0.8f, 96, 88, 72, 336, Shape.Shard, "#e8f8ff", "#bfe8ff", "#9ad0f0", "#ffffff"),
        new(14, 8, 136, 4, 0.6f, 48, 16, 96, 336, Shape.Blob, "#f4dc80", "#d8b048", "#c89a30"),
    ];

    private readonly List<Part> parts = [];

    private enum Shape : byte { Square, Leaf, Shard, Blob }

    private void Catch(RootKind kind, Vector2 at) => Throw(Catches[(int)kind], at);

    private void Release(RootKind kind, Vector2 at) => Throw(Releases[(int)kind], at);

    private void Throw(Burst? burst, Vector2 at)
    {
        if (burst == null) return;
        var rand = Rand.Looks;
        for (var i = 0; i < burst.Count; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * rand.NextShare);
            var speed = (0.4f + 0.8f * rand.NextShare) * burst.Speed;
            parts.Add(new Part
            {
                V = new Vector2(cos * speed, sin * speed + burst.Up),
                At = at + new Vector2((rand.NextShare - 0.5f) * burst.SpreadX, burst.Y + (rand.NextShare - 0.5f) * burst.SpreadY),
                Rot = 6 * rand.NextShare,
                Vr = 12 * (rand.NextShare - 0.5f),
                From = burst,
                C = burst.Colors[i % burst.Colors.Length],
            });
        }
    }

    private void StepParts(BossPaint.Layer layer, float dt)
    {
        for (var i = parts.Count - 1; i >= 0; i--)
        {
            ref var p = ref CollectionsMarshal.AsSpan(parts)[i];
            p.T += dt;
            if (p.T >= p.From.Life)
            {
                parts.RemoveAt(i);
                continue;
            }
            p.V.Y -= p.From.Gravity * dt;
            p.At += p.V * dt;
            p.Rot += p.Vr * dt;
            Draw(layer, p);
        }
    }

    private static void Draw(BossPaint.Layer layer, in Part p)
    {
        var (at, size, col) = (p.At, p.From.Size, p.C.Fade(1 - p.T / p.From.Life));
        switch (p.From.Shape)
        {
            case Shape.Blob:
                layer.Oval(at.X, at.Y, size, 0.8f * size, col);
                break;
            case Shape.Leaf:
                layer.Oval(at.X, at.Y, 1.6f * size, 0.8f * size, col);
                break;
            case Shape.Shard:
                var turn = Matrix3x2.CreateScale(size) * Matrix3x2.CreateRotation(p.Rot) * Matrix3x2.CreateTranslation(at);
                var (a, b, c) = (Vector2.Transform(new(0, 1.6f), turn), Vector2.Transform(new(1, -1), turn),
                    Vector2.Transform(new(-1, -0.6f), turn));
                layer.Tri(a.X, a.Y, b.X, b.Y, c.X, c.Y, col);
                break;
            default:
                var half = size / 2;
                layer.Quad(at + new Vector2(-half), at + new Vector2(-half, half), at + new Vector2(half),
                    at + new Vector2(half, -half), col);
                break;
        }
    }

    private struct Part
    {
        public Vector2 At, V;
        public float T, Rot, Vr;
        public Burst From;
        public Color C;
    }

    /// <summary>Lengths in design pixels, times in seconds.</summary>
    /// <param name="Y">Above the hero's feet.</param>
    /// <param name="Up">Added to every piece's speed.</param>
    private sealed record Burst(int Count, float Y, float Speed, float Size, float Life, float SpreadX, float SpreadY, float Up,
        float Gravity, Shape Shape, params string[] Hex)
    {
        public Color[] Colors { get; } = Array.ConvertAll(Hex, BossPaint.C);
    }
}
