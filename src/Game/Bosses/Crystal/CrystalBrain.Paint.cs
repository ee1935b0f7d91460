using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Hazards;

namespace Lampwarren.Game.Bosses.Crystal;

// Red warns of what hurts; a green rim tells that it also hatches.
public sealed partial class CrystalBrain
{
    private const float SpikeZ = 49, SpikeWidth = 70, NutWidth = 42, Down = -MathF.PI / 2;

    private static readonly Color RayWide = BossPaint.Rgba(224, 72, 72, 1), Ray = BossPaint.Rgba(255, 236, 226, 1),
        SpikeShadow = C("#3a241870"), Shadow = C("#1a121640"), Grove = C("#e0484860");

    private readonly Sprite? spikeArt = AtlasManager.Instance.Find("boss-spike"), nutArt = AtlasManager.Instance.Find("boss-nut");

    public override void Floor(BossPaint.Layer layer)
    {
        if (B.State == "popWarn") PaintWarning(layer, Pop, 1 - B.T / warn);
        if (B.State == "wave" && waved < RingAt[^1]) PaintRays(layer);
        foreach (var bush in bushes) bush.Thorns.Fill(layer, Grove.Fade(bush.Fade));
        foreach (var nut in nuts) PaintFallWarning(layer, nut.Burst, nut.T / NutFlight, nut.Hatches ? MinionRimColor : null);
        foreach (var drop in drops)
            if (!drop.Hit) PaintFallWarning(layer, drop.Blow, drop.T / drop.Warn, drop.Nut ? MinionRimColor : null);
    }

    public override void Actors(BossPaint painter)
    {
        foreach (var spike in spikes)
        {
            var layer = painter.Actor(spike.At.X, spike.At.Y);
            layer.Oval(spike.At.X, spike.At.Y, 19, 8.1f, SpikeShadow);
            PaintSpike(layer, spike.At.X, spike.At.Y + SpikeZ, MathF.Atan2(spike.Speed.Y, spike.Speed.X));
        }
        foreach (var nut in nuts)
        {
            // From its head in an arc.
            var k = nut.T / NutFlight;
            var at = Vector2.Lerp(nut.From, nut.To, k);
            var layer = painter.Actor(at.X, at.Y);
            layer.Oval(at.X, at.Y, 16, 6.5f, Shadow);
            PaintNut(layer, at.X, at.Y + 276 * MathF.Sin(MathF.PI * k) + (1 - k) * 0.85f * B.Def.Height, 1);
        }
        foreach (var bush in bushes) PaintBush(painter, bush);
        foreach (var drop in drops)
            if (!drop.Hit) PaintDrop(painter.Actor(drop.At.X, drop.At.Y), drop);
        foreach (var up in ups)
        {
            var layer = painter.Actor(up.X, up.Y - 1);
            if (up.Nut) PaintNut(layer, up.X, up.Y + up.Z, 0.78f);
            else PaintSpike(layer, up.X, up.Y + up.Z, -Down);
        }
    }

    /// <summary>Where the spikes of all rings will fly.</summary>
    private void PaintRays(BossPaint.Layer layer)
    {
        var k = MathF.Min(waved / RingAt[0], 1);
        ClipOn(layer);
        for (var i = 0; i < 2 * RingSpikes[D]; i++)
        {
            var angle = firstAngle + i * MathF.PI / RingSpikes[D];
            Vector2 a = GetPointAt(B.X, B.Y, angle, RayFrom), b = GetPointAt(B.X, B.Y, angle, RayTo);
            new Band(a, b, SpikeR).Fill(layer, DangerColor.Fade(0.5f * k));
            layer.DashLine(a.X, a.Y, b.X, b.Y, 9.7f, RayWide.WithAlpha(0.3f + 0.55f * k), 26, 19, Time.GetWrappedDistance(-65, 26 + 19));
            layer.DashLine(a.X, a.Y, b.X, b.Y, 3.2f, Ray.WithAlpha(0.15f + 0.4f * k), 26, 19, Time.GetWrappedDistance(-65, 26 + 19));
        }
        ClipOff(layer);
    }

    private static void PaintBush(BossPaint painter, in Bush bush)
    {
        const float R = 0.8f * NutR;
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(1.05f * i);
            var (x, y) = (bush.At.X + 0.6f * R * cos, bush.At.Y + 0.3f * R * sin);
            ThornRiseArt.Draw(painter.Actor(x, y), x, y, 46 + 14 * (i % 3), bush.T / 0.15f, bush.Fade);
        }
    }

    private void PaintDrop(BossPaint.Layer layer, in Drop drop)
    {
        var k = drop.T / drop.Warn;
        layer.Oval(drop.At.X, drop.At.Y, 6 + 16 * k, 3 + 6.5f * k, Shadow);
        var y = drop.At.Y + (1 - k) * 620;
        if (drop.Nut) PaintNut(layer, drop.At.X, y, 1.22f);
        else PaintSpike(layer, drop.At.X, y + 20, Down);
    }

    private void PaintSpike(BossPaint.Layer layer, float x, float y, float angle) =>
        layer.Sprite(spikeArt, x, y, SpikeWidth, Color.White, angle, 0.4f, 0.5f);

    private void PaintNut(BossPaint.Layer layer, float x, float y, float size) =>
        layer.Sprite(nutArt, x, y, NutWidth * size, Color.White, Time.GetAngle(9), anchorY: 0.45f);
}
