using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Sanctuary;

public sealed partial class SanctuaryBrain
{
    private const float CrystalTall = 96;

    private static readonly Color VioletRise = new(0.69f, 0.48f, 1), GoldRise = new(1, 0.83f, 0.35f),
        VioletGlow = C("#b07aff"), GoldGlow = C("#ffd35a"), CrystalShadow = C("#00000035"), Pip = C("#e04848"), PipGone = C("#00000044");

    /// <summary>Three steps out of the floor, and cracked.</summary>
    private readonly Sprite?[] violet = Pictures("violet"), gold = Pictures("gold");

    private static Sprite?[] Pictures(string colour) =>
        [.. Enumerable.Range(0, 4).Select(i => AtlasManager.Instance.Find($"boss-crystal-{colour}/{i}"))];

    private void PaintCrystalMarks(BossPaint.Layer layer)
    {
        foreach (var q in crystals)
        {
            if (q.T < Crystal.Rise)
            {
                var colour = q.Purple ? VioletRise : GoldRise;
                layer.Zone(q.X, q.Y, 0, 50, colour.Fade(0.25f));
                layer.Zone(q.X, q.Y, 0, 50 * Clamp(q.T / Crystal.Rise, 0, 1), colour.Fade(0.55f));
            }
            else if (q.Aim >= 0) WarnBeam(layer, LaserOf(q), q.Aim / LaserAim);
            else if (q.Fire > 0)
            {
                ClipOn(layer);
                layer.RoundRect(q.X, q.Y, q.Ang, 0, -LaserW / 2, 2271, LaserW, LaserW / 2, VioletGlow.Fade(0.9f));
                layer.RoundRect(q.X, q.Y, q.Ang, 0, -9, 2271, 18, 9, Color.White.Fade(0.9f));
                ClipOff(layer);
            }
        }
    }

    private void PaintBombMarks(BossPaint.Layer layer)
    {
        foreach (var bomb in bombs) PaintFallWarning(layer, bomb.Blast, bomb.T / BombFlight);
    }

    private void PaintCrystals(BossPaint painter)
    {
        foreach (var q in crystals)
            if (q.T >= 0) PaintCrystal(painter.Actor(q.X, q.Y), q);
    }

    private void PaintCrystal(BossPaint.Layer layer, Crystal q)
    {
        var k = MathF.Min(q.T / Crystal.Rise, 1);
        var lift = CrystalTall * (1 - (1 - k) * (1 - k));
        layer.Oval(q.X, q.Y, 39, 13.5f, CrystalShadow);
        if (q.Purple ? q.Aim >= 0 || q.Fire > 0 : k >= 1 && q.Cd < 0.35f)
        {
            var glow = q.Purple ? VioletGlow : GoldGlow;
            layer.RadialOval(q.X, q.Y + 0.55f * lift, 110, 110, glow.Fade(0.45f + 0.2f * Time.GetWave(30)), glow.Fade(0));
        }
        var picture = (q.Purple ? violet : gold)[q.Hp < 2 ? 3 : k < 0.35f ? 0 : k < 0.7f ? 1 : 2];
        if (layer.Sprite(picture, q.X, q.Y - 8, 92, Color.White) is { } drawn) drawn.Fill = Color.White.Fade(0.8f * q.Flash);
        if (k < 1) return;
        for (var i = 0; i < 2; i++) layer.Oval(q.X - 7 + 14 * i, q.Y + lift + 26, 5, 5, i < q.Hp ? Pip : PipGone);
    }

    private void PaintBombs(BossPaint painter)
    {
        foreach (var bomb in bombs)
        {
            var k = MathF.Min(bomb.T / BombFlight, 1);
            var at = Vector2.Lerp(bomb.From, bomb.To, k);
            painter.Actor(at.X, at.Y).Sprite(starArt, at.X, at.Y + 260 * MathF.Sin(MathF.PI * k), 64, Color.White, Time.GetAngle(8), anchorY: 0.5f);
        }
    }
}
