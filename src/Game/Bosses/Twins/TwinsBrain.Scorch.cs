using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Twins;

// What the burst sun leaves outside the shadow: black ground, glowing cracks, embers.
public sealed partial class TwinsBrain
{
    private const float EclScorch = 2.4f, ScorchAway = EclShadowR + 30;

    private static readonly Color Char = BossPaint.Rgba(22, 8, 4, 0.62f), Heat = BossPaint.Rgba(255, 90, 20, 0.3f),
        CrackCol = BossPaint.Rgba(255, 120, 40, 1),
        CrackHot = BossPaint.Rgba(255, 230, 150, 1), ScorchRim = BossPaint.Rgba(255, 210, 140, 0.7f);

    private static ScorchS MakeScorch(Vector2 at)
    {
        var s = new ScorchS { At = at };
        for (var tries = 0; tries < 300 && s.Cracks.Count < 32; tries++)
            if (Spot() is var spot && Flat(spot, at) > ScorchAway) AddCrack(s, spot);
        for (var tries = 0; tries < 400 && s.Embers.Count < 46; tries++)
        {
            if (Spot() is var spot && Flat(spot, at) <= ScorchAway) continue;
            s.Embers.Add(new Ember(spot, RandForLooks(0, 1.3f), RandForLooks(0.7f, 1.3f), RandForLooks(-25, 25), RandForLooks(90, 180), RandForLooks(3, 6)));
        }
        return s;

        static Vector2 Spot() => new(RandForLooks(Area.Left, Area.Right), RandForLooks(Area.Bottom, Area.Top));
    }

    /// <summary>A crack of five points, and a spur from its middle.</summary>
    private static void AddCrack(ScorchS s, Vector2 from)
    {
        var a = RandForLooks(0, MathF.Tau);
        var crack = new Vector2[5];
        crack[0] = from;
        for (var i = 1; i < crack.Length; i++)
        {
            a += RandForLooks(-0.7f, 0.7f);
            crack[i] = GetPointAt(crack[i - 1].X, crack[i - 1].Y, a, RandForLooks(28, 58));
        }
        a += RandForLooks(0.8f, 1.4f) * (RandForLooks(0, 1) < 0.5f ? -1 : 1);
        s.Cracks.Add(crack);
        s.Cracks.Add([crack[2], GetPointAt(crack[2].X, crack[2].Y, a, 35)]);
    }

    private void StepScorch(float dt)
    {
        if (ground.Scorch is not { } scorch) return;
        scorch.T += dt;
        if (scorch.T > EclScorch) ground.Scorch = null;
    }

    private void PaintScorch(BossPaint.Layer layer)
    {
        if (ground.Scorch is not { } scorch) return;
        var t = scorch.T / EclScorch;
        var d = MathF.Min(scorch.T / 0.2f, 1) * Clamp(1 - (t - 0.6f) / 0.4f, 0, 1);
        var hot = MathF.Max(1 - scorch.T / 1.2f, 0);
        ClipOn(layer);
        Outside(layer, scorch.At, Char.Fade(d));
        Outside(layer, scorch.At, Heat.Fade(hot * d));
        foreach (var crack in scorch.Cracks)
        {
            layer.Polyline(crack, 7, CrackCol.Fade((0.35f + 0.65f * hot) * d));
            layer.Polyline(crack, 2.5f, CrackHot.Fade(hot * d));
        }
        layer.StrokeZone(scorch.At.X, scorch.At.Y, EclSafeR, 6, ScorchRim.Fade(d));
        ClipOff(layer);
    }

    private void PaintEmbers(BossPaint.Layer layer)
    {
        if (ground.Scorch is not { } scorch) return;
        foreach (var ember in scorch.Embers)
        {
            var age = scorch.T - ember.D;
            if (age < 0 || age > ember.Life) continue;
            var k = age / ember.Life;
            var r = (1 - 0.6f * k) * ember.R;
            layer.Oval(ember.At.X + age * ember.Vx + 6 * MathF.Sin(6 * age + ember.At.X), ember.At.Y + age * ember.Rise, r, r,
                BossPaint.Rgba(255, 200 - 100 * k, 60, 1 - k));
        }
    }

    /// <summary>All the ground but the shadow.</summary>
    private static void Outside(BossPaint.Layer layer, Vector2 at, Color col) =>
        layer.ZoneRing(at.X, at.Y, EclSafeR, 4000, col, 0, MathF.Tau);

    private sealed class ScorchS
    {
        public Vector2 At;
        public float T;
        public readonly List<Vector2[]> Cracks = [];
        public readonly List<Ember> Embers = [];
    }

    /// <param name="At">Where it leaves the ground.</param>
    /// <param name="D">When.</param>
    /// <param name="Life">For how long it glows.</param>
    /// <param name="Vx">How fast it drifts.</param>
    /// <param name="Rise">How fast it rises.</param>
    /// <param name="R">Its size.</param>
    private readonly record struct Ember(Vector2 At, float D, float Life, float Vx, float Rise, float R);
}
