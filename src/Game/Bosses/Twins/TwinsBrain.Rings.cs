/*
 * Ages the ring effects and paints them in two ways. Rings on the ground fill a zone of fixed size
 * that fades, clipped to the floor; the others are outlines that grow while they fade. Both kinds
 * share groundEffects.Rings, which UpdateRingEffects advances and clears of expired rings.
 */
using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Twins;

// Rings that show a screech or a shock wave. They damage nobody.
public sealed partial class TwinsBrain
{
    private void UpdateRingEffects(float dt)
    {
        // RingEffect is a struct, so the new age is kept only through a ref into the list's
        // storage. The list must not change size during this loop.
        foreach (ref var ring in CollectionsMarshal.AsSpan(groundEffects.Rings)) ring.Age += dt;
        groundEffects.Rings.RemoveAll(static r => r.Age > r.LifetimeSeconds);
    }

    private void PaintShockWaveRings(BossPaint.Layer layer)
    {
        ClipToFloor(layer);
        foreach (var ring in groundEffects.Rings)
            if (ring.IsOnGround)
                layer.Zone(ring.Position.X, ring.Position.Y, ring.InnerRadiusPx, ring.OuterRadiusPx,
                    WaveColor.Fade(0.5f * (1 - ring.Age / ring.LifetimeSeconds)));
        EndClip(layer);
    }

    private void PaintScreechRings(BossPaint.Layer layer)
    {
        const float HeightAboveGround = 97;
        foreach (var ring in groundEffects.Rings)
        {
            if (ring.IsOnGround) continue;
            var progress = ring.Age / ring.LifetimeSeconds;
            // At a quarter of its life, a ring with an outer radius of 200 has grown to 50.
            layer.StrokeZone(ring.Position.X, ring.Position.Y + HeightAboveGround, MathF.Max(progress * ring.OuterRadiusPx, 1), 9.7f,
                ring.Color.Fade(1 - progress));
        }
    }

    private struct RingEffect
    {
        public Vector2 Position;
        public float Age, LifetimeSeconds, InnerRadiusPx, OuterRadiusPx;
        public Color Color;

        /// <summary>True for a ring that covers an area of the ground. Other rings grow in the air.</summary>
        public bool IsOnGround;
    }
}
