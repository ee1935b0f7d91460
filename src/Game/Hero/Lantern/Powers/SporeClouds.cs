using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Spores that lie on the ground for a while and harm everybody in them twice a second.</summary>
public static class SporeClouds
{
    private const float Tick = 0.5f, Rounding = 0.0001f;
    private const int Puffs = 7, Dots = 16;

    private static readonly Color Fill = Color.FromBytes(128, 150, 70), Rim = Color.FromBytes(219, 232, 130);
    private static readonly Color Dot = Color.FromBytes(235, 239, 172);

    private static Sprite Green => FxSprites.Get("fx-spore-green", static () => Soft(new Color(0.66f, 0.86f, 0.38f)));

    private static Sprite Purple => FxSprites.Get("fx-spore-purple", static () => Soft(new Color(0.77f, 0.55f, 0.86f)));

    /// <param name="dmg">Of each of its bites.</param>
    public static void Spawn(Vector2 p, float r, float life, int dmg)
    {
        if (LanternFx.Get()?.Spawn(life, Paint, Step) is not { } cloud) return;
        cloud.At = p;
        cloud.Size = r;
        cloud.Number = dmg;
        cloud.A = Tick;
    }

    private static void Step(LanternFx fx, Piece cloud)
    {
        // A long frame may hold several.
        for (; cloud.T >= cloud.A - Rounding && cloud.A <= cloud.Life + Rounding; cloud.A += Tick)
            foreach (var foe in Enemies.FindWithin(cloud.At, cloud.Size, radiusShare: 0.5f))
                foe.TakeDamage(new DamageInfo(cloud.Number, cloud.At) { IsMinor = true, NumberColor = Color.White });
    }

    private static void Paint(LanternFx fx, Piece cloud)
    {
        var t = cloud.T;
        var a = Math.Clamp(MathF.Min(5 * t, 3 * (cloud.Life - t)), 0, 1);
        var r = cloud.Size * (0.85f + 0.15f * Math.Clamp(5 * t, 0, 1));
        Put(FxSprites.Circle, default, 2 * r, 2 * r * GameUnits.GroundYScale, Fill.WithAlpha(0.28f * a));
        for (var i = 0; i < Puffs; i++)
        {
            var (sin, cos) = MathF.SinCos(0.6f * t + 2.4f * i);
            var size = r * 0.926f;
            Put(i % 2 == 0 ? Purple : Green, new Vector2(0.59f * cos, 0.41f * sin) * r, 1.45f * size, size,
                Color.White.WithAlpha(a * (0.12f + 0.06f * (i % 3)) * 1.6f));
        }
        for (var i = 0; i < Dots; i++)
        {
            var u = LanternPower.Fraction(LanternPower.Fixed(i, 47) + 0.65f * t);
            var (sin, cos) = MathF.SinCos(MathF.Tau * LanternPower.Fixed(i, 49));
            var far = MathF.Sqrt(LanternPower.Fixed(i, 52)) * r * 0.91f;
            var size = (1.5f + 0.6f * (i % 3)) * 2 / GameUnits.HtmlCellPx;
            var off = new Vector2(far * cos, u * 16 / GameUnits.HtmlCellPx + far * sin * GameUnits.GroundYScale);
            Put(FxSprites.Circle, off, size, size, Dot.WithAlpha(a * 0.75f * MathF.Sin(MathF.PI * u)));
        }
        Put(LanternSprites.CloudRing, default, 2 * r, 2 * r * GameUnits.GroundYScale, Rim.WithAlpha(0.48f * a));

        void Put(Sprite s, Vector2 off, float w, float h, Color c) =>
            fx.Put(s, cloud.At + off, w, h, c, DrawOrders.CloudsAndAfterimages, groundY: cloud.At.Y);
    }

    private static Sprite Soft(Color color) => FxSprites.Radial(64, static d => Math.Clamp(1 - d, 0, 1), color);
}
