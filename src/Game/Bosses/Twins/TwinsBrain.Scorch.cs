using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Twins;

// The ground outside of the shadow after the sun has burst: it is black, with glowing cracks and embers.
public sealed partial class TwinsBrain
{
    private const float ScorchSeconds = 2.4f;
    private const float ScorchInnerRadiusPx = ShadowRadiusPx + 30;

    private static readonly Color BurntGroundColor = BossPaint.Rgba(22, 8, 4, 0.62f), HotGroundColor = BossPaint.Rgba(255, 90, 20, 0.3f),
        CrackColor = BossPaint.Rgba(255, 120, 40, 1),
        HotCrackColor = BossPaint.Rgba(255, 230, 150, 1), ScorchRimColor = BossPaint.Rgba(255, 210, 140, 0.7f);

    private static ScorchedGround CreateScorch(Vector2 shadowPosition)
    {
        var scorch = new ScorchedGround { ShadowPosition = shadowPosition };
        for (var tries = 0; tries < 300 && scorch.Cracks.Count < 32; tries++)
        {
            var spot = GetRandomSpot();
            if (GroundGeometry.GetDistance(spot, shadowPosition) > ScorchInnerRadiusPx) AddCrack(scorch, spot);
        }
        for (var tries = 0; tries < 400 && scorch.Embers.Count < 46; tries++)
        {
            var spot = GetRandomSpot();
            if (GroundGeometry.GetDistance(spot, shadowPosition) <= ScorchInnerRadiusPx) continue;
            scorch.Embers.Add(new Ember(spot, Delay: RandForVisuals(0, 1.3f), Lifetime: RandForVisuals(0.7f, 1.3f),
                DriftSpeed: RandForVisuals(-25, 25), RiseSpeed: RandForVisuals(90, 180), Radius: RandForVisuals(3, 6)));
        }
        return scorch;

        static Vector2 GetRandomSpot() => new(RandForVisuals(Area.Left, Area.Right), RandForVisuals(Area.Bottom, Area.Top));
    }

    private static void AddCrack(ScorchedGround scorch, Vector2 from)
    {
        var angle = RandForVisuals(0, MathF.Tau);
        var crack = new Vector2[5];
        crack[0] = from;
        for (var i = 1; i < crack.Length; i++)
        {
            angle += RandForVisuals(-0.7f, 0.7f);
            crack[i] = GetPointAt(crack[i - 1].X, crack[i - 1].Y, angle, RandForVisuals(28, 58));
        }
        // A short branch begins at the middle of the crack. It points to the left or to the right of the crack's last piece.
        angle += RandForVisuals(0.8f, 1.4f) * (RandForVisuals(0, 1) < 0.5f ? -1 : 1);
        scorch.Cracks.Add(crack);
        scorch.Cracks.Add([crack[2], GetPointAt(crack[2].X, crack[2].Y, angle, distance: 35)]);
    }

    private void UpdateScorch(float dt)
    {
        if (groundEffects.Scorch is not { } scorch) return;
        scorch.Age += dt;
        if (scorch.Age > ScorchSeconds) groundEffects.Scorch = null;
    }

    private void PaintScorch(BossPaint.Layer layer)
    {
        const float AppearSeconds = 0.2f, CoolDownSeconds = 1.2f;
        // The burnt ground begins to fade after 60 % of ScorchSeconds, and fades during the other 40 %.
        const float FadeStart = 0.6f, FadeShare = 0.4f;
        if (groundEffects.Scorch is not { } scorch) return;
        var progress = scorch.Age / ScorchSeconds;
        var opacity = MathF.Min(scorch.Age / AppearSeconds, 1) * Clamp(1 - (progress - FadeStart) / FadeShare, 0, 1);
        var heat = MathF.Max(1 - scorch.Age / CoolDownSeconds, 0);
        ClipToFloor(layer);
        FillOutsideShadow(layer, scorch.ShadowPosition, BurntGroundColor.Fade(opacity));
        FillOutsideShadow(layer, scorch.ShadowPosition, HotGroundColor.Fade(heat * opacity));
        foreach (var crack in scorch.Cracks)
        {
            layer.Polyline(crack, 7, CrackColor.Fade((0.35f + 0.65f * heat) * opacity));
            layer.Polyline(crack, 2.5f, HotCrackColor.Fade(heat * opacity));
        }
        layer.StrokeZone(scorch.ShadowPosition.X, scorch.ShadowPosition.Y, SafeShadowRadiusPx, 6, ScorchRimColor.Fade(opacity));
        EndClip(layer);
    }

    private void PaintEmbers(BossPaint.Layer layer)
    {
        if (groundEffects.Scorch is not { } scorch) return;
        foreach (var ember in scorch.Embers)
        {
            var age = scorch.Age - ember.Delay;
            if (age < 0 || age > ember.Lifetime) continue;
            var progress = age / ember.Lifetime;
            var radius = (1 - 0.6f * progress) * ember.Radius;
            // The embers sway from side to side. Their different positions keep them from swaying in step.
            var x = ember.Position.X + age * ember.DriftSpeed + 6 * MathF.Sin(6 * age + ember.Position.X);
            layer.Oval(x, ember.Position.Y + age * ember.RiseSpeed, radius, radius, BossPaint.Rgba(255, 200 - 100 * progress, 60, 1 - progress));
        }
    }

    private static void FillOutsideShadow(BossPaint.Layer layer, Vector2 at, Color color) =>
        layer.ZoneRing(at.X, at.Y, SafeShadowRadiusPx, outerRadius: 4000, color, startAngle: 0, MathF.Tau);

    private sealed class ScorchedGround
    {
        /// <summary>Middle of the bat's shadow at the moment of the burst.</summary>
        public Vector2 ShadowPosition;

        public float Age;
        public readonly List<Vector2[]> Cracks = [];
        public readonly List<Ember> Embers = [];
    }

    /// <summary>A spark that rises from the burnt ground and shrinks. Its delay begins with the burst of the sun.</summary>
    private readonly record struct Ember(Vector2 Position, float Delay, float Lifetime, float DriftSpeed, float RiseSpeed, float Radius);
}
