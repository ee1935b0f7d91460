using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Twins;

// Rings that screeches and blows leave behind: looks only.
public sealed partial class TwinsBrain
{
    private void StepRings(float dt)
    {
        foreach (ref var ring in CollectionsMarshal.AsSpan(ground.Rings)) ring.T += dt;
        ground.Rings.RemoveAll(static r => r.T > r.Life);
    }

    private void PaintGroundRings(BossPaint.Layer layer)
    {
        ClipOn(layer);
        foreach (var ring in ground.Rings)
            if (ring.Zone) layer.Zone(ring.At.X, ring.At.Y, ring.R0, ring.R1, WaveCol.Fade(0.5f * (1 - ring.T / ring.Life)));
        ClipOff(layer);
    }

    private void PaintRings(BossPaint.Layer layer)
    {
        foreach (var ring in ground.Rings)
        {
            var k = ring.T / ring.Life;
            if (!ring.Zone) layer.StrokeZone(ring.At.X, ring.At.Y + 97, MathF.Max(k * ring.R1, 1), 9.7f, ring.Col.Fade(1 - k));
        }
    }

    private struct RingFx
    {
        public Vector2 At;
        public float T, Life, R0, R1;
        public Color Col;

        /// <summary>Lies on the ground as a whole, rather than growing in the air.</summary>
        public bool Zone;
    }
}
