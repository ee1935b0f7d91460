/*
 * Throws, moves and paints short-lived pieces that share the list flyingPieces. When the kind of
 * binding changes, OnLateUpdate calls ThrowPieces with the release burst of the old kind, unless
 * the hero is down, and then with the catching burst of the new kind. DrawBinding then calls
 * MoveAndDrawPieces in each frame and keeps painting after the binding has ended, until the list
 * is empty. OnDisabled drops the pieces that are still flying.
 */
using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Hero;

// Small pieces that fly around when a binding catches the hero and when it releases him.
public sealed partial class HeroBindFx
{
    // Both tables have one entry for each RootKind. The numbers are: count, height, speed, size, lifetime, horizontal and vertical spread,
    // upward speed, and gravity. Burst explains them.
    private static readonly Burst?[] BurstsWhenBound =
    [
        null,
        new(10, 3, 72, 3.2f, 0.5f, 40, 16, 48, 336, Shape.Leaf, "#7fb24c", "#3f6a2c", "#b8e070"),
        new(18, 50, 110, 2.4f, 0.5f, 72, 56, 0, 0, Shape.Square, "#ffffff", "#bfe8ff", "#9ad0f0"),
        new(12, 6, 96, 3.2f, 0.45f, 32, 16, 88, 336, Shape.Blob, "#f4dc80", "#d8b048", "#fff0b0"),
    ];

    /// <summary>
    /// The index is the RootKind that ends, so the order must match that enum. The entry for None
    /// is null, and ThrowPieces then does nothing.
    /// </summary>
    private static readonly Burst?[] BurstsWhenReleased =
    [
        null,
        new(16, 24, 136, 4, 0.7f, 56, 40, 0, 336, Shape.Leaf, "#7fb24c", "#3f6a2c", "#8cc45a", "#b8e070"),
        new(26, 56, 184, 4.8f, 0.8f, 96, 88, 72, 336, Shape.Shard, "#e8f8ff", "#bfe8ff", "#9ad0f0", "#ffffff"),
        new(14, 8, 136, 4, 0.6f, 48, 16, 96, 336, Shape.Blob, "#f4dc80", "#d8b048", "#c89a30"),
    ];

    private readonly List<FlyingPiece> flyingPieces = [];

    private enum Shape : byte { Square, Leaf, Shard, Blob }

    private void ThrowPieces(Burst? burst, Vector2 at)
    {
        if (burst == null) return;
        var rand = Rand.Visuals;
        for (var i = 0; i < burst.Count; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * rand.NextFraction);
            // The factor runs from 0.4 to 1.2, so a burst speed of 100 gives 40 to 120.
            // UpwardSpeed is added afterwards and is not scaled.
            var speed = (0.4f + 0.8f * rand.NextFraction) * burst.Speed;
            flyingPieces.Add(new FlyingPiece
            {
                Velocity = new Vector2(cos * speed, sin * speed + burst.UpwardSpeed),
                Position = at + new Vector2((rand.NextFraction - 0.5f) * burst.SpreadX, burst.Height + (rand.NextFraction - 0.5f) * burst.SpreadY),
                Rotation = 6 * rand.NextFraction,
                RotationSpeed = 12 * (rand.NextFraction - 0.5f),
                Burst = burst,
                Color = burst.Colors[i % burst.Colors.Length],
            });
        }
    }

    private void MoveAndDrawPieces(BossPaint.Layer layer, float dt)
    {
        // Runs backwards, because RemoveAt moves the later pieces down by one and a forward loop
        // would skip a piece.
        for (var i = flyingPieces.Count - 1; i >= 0; i--)
        {
            // The reference points into the list's own storage, so the changes below reach the
            // stored struct and not a copy. It is fetched again for each piece and must not be
            // used after the list has grown or shrunk.
            ref var piece = ref CollectionsMarshal.AsSpan(flyingPieces)[i];
            piece.Age += dt;
            if (piece.Age >= piece.Burst.Lifetime)
            {
                flyingPieces.RemoveAt(i);
                continue;
            }
            piece.Velocity.Y -= piece.Burst.Gravity * dt;
            piece.Position += piece.Velocity * dt;
            piece.Rotation += piece.RotationSpeed * dt;
            DrawPiece(layer, piece);
        }
    }

    private static void DrawPiece(BossPaint.Layer layer, in FlyingPiece piece)
    {
        var (at, size, col) = (piece.Position, piece.Burst.Size, piece.Color.Fade(1 - piece.Age / piece.Burst.Lifetime));
        switch (piece.Burst.Shape)
        {
            case Shape.Blob:
                layer.Oval(at.X, at.Y, size, 0.8f * size, col);
                break;
            case Shape.Leaf:
                layer.Oval(at.X, at.Y, 1.6f * size, 0.8f * size, col);
                break;
            case Shape.Shard:
                // The order matters: scale and turn around the piece's own middle first, then move
                // it to its place. With size 4.8, the tip at 1.6 lies 7.68 pixels from the middle.
                var turn = Matrix3x2.CreateScale(size) * Matrix3x2.CreateRotation(piece.Rotation) * Matrix3x2.CreateTranslation(at);
                var (a, b, c) = (Vector2.Transform(new(0, 1.6f), turn), Vector2.Transform(new(1, -1), turn), Vector2.Transform(new(-1, -0.6f), turn));
                layer.Tri(a.X, a.Y, b.X, b.Y, c.X, c.Y, col);
                break;
            case Shape.Square:
                var half = size / 2;
                layer.Quad(at + new Vector2(-half), at + new Vector2(-half, half), at + new Vector2(half), at + new Vector2(half, -half), col);
                break;
        }
    }

    private struct FlyingPiece
    {
        public Vector2 Position, Velocity;
        public float Age, Rotation, RotationSpeed;
        public Burst Burst;
        public Color Color;
    }

    /// <summary>What all pieces that are thrown at the same time have in common. Lengths are in design pixels, times in seconds.</summary>
    /// <param name="Height">Where the pieces start, above the hero's feet.</param>
    /// <param name="UpwardSpeed">Added to the vertical speed of every piece.</param>
    private sealed record Burst(int Count, float Height, float Speed, float Size, float Lifetime, float SpreadX, float SpreadY, float UpwardSpeed,
        float Gravity, Shape Shape, params string[] HexColors)
    {
        /// <summary>
        /// Converted once for each burst, not for each piece. ThrowPieces takes the colours in turn
        /// with a remainder, so a burst needs at least one.
        /// </summary>
        public Color[] Colors { get; } = Array.ConvertAll(HexColors, BossPaint.C);
    }
}
