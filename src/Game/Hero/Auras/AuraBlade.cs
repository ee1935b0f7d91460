using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Auras;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hero.Auras;

/// <summary>Position of a glowing blade in the world.</summary>
internal readonly record struct AuraBlade(Vector2 Hilt, Vector2 Tip)
{
    private const float PxPerCell = GameUnits.HtmlCellPx;

    /// <summary>The stars circle a point on the blade. Its distance from the hilt and the radius are shares of the blade's length.</summary>
    private const float StarOrbitCenterOnBlade = 0.62f, StarOrbitRadiusInBlades = 0.45f;

    private static readonly Color PaleBlue = Color.FromBytes(200, 215, 255), HaloColor = Color.FromBytes(150, 170, 255);

    public Vector2 Middle => (Hilt + Tip) / 2;

    public float Angle => MathF.Atan2(Tip.Y - Hilt.Y, Tip.X - Hilt.X);

    public static void DrawGlow(DrawList list, Sprite sprite, Vector2 at, Vector2 size, float angle, Color color) =>
        list.DrawSprite(sprite, Matrix3x2.CreateScale(size / sprite.Size) * Matrix3x2.CreateRotation(angle) * Matrix3x2.CreateTranslation(at), color);

    /// <summary>Draws the stars that circle the blade: either those in front of it or those behind it.</summary>
    public void DrawOrbitingStars(DrawList list, WeaponAuraParticles aura, bool isInFront)
    {
        var count = aura.Current?.OrbitingStarCount ?? 0;
        var along = Tip - Hilt;
        var length = along.Length();
        if (count == 0 || length < 0.0001f) return;
        var direction = along / length;
        var across = new Vector2(-direction.Y, direction.X);
        var center = Hilt + StarOrbitCenterOnBlade * along;
        for (var i = 0; i < count; i++)
        {
            // The stars move on an ellipse: far along the blade, but only 19 design pixels to its sides.
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / count + aura.Clock.GetAngle(1.7));
            var isStarInFront = sin >= 0;
            if (isStarInFront != isInFront) continue;
            var twinkle = 0.75f + 0.25f * aura.Clock.GetWave(radiansPerSecond: 9, 2 * i);
            var radiusPx = twinkle * (isInFront ? 5.2f : 3.8f);
            var at = center + direction * (StarOrbitRadiusInBlades * length * cos) + across * (19 * sin / PxPerCell);
            DrawStar(list, at, radiusPx, i == 0 ? Color.White : PaleBlue, alpha: isInFront ? twinkle : 0.45f * twinkle);
        }
    }

    private static void DrawStar(DrawList list, Vector2 at, float radiusPx, Color color, float alpha)
    {
        const float WidthPerRadius = 2.2f, DesignPxPerArtPixel = 2;
        DrawGlow(list, AuraShapes.Get(AuraShape.Soft), at, new Vector2(18 / PxPerCell), angle: 0, HaloColor.Fade(0.35f * alpha));
        var widthInArtPixels = (int)MathF.Round(radiusPx * WidthPerRadius / DesignPxPerArtPixel);
        list.DrawSprite(AuraShapes.Get(AuraShape.Star, widthInArtPixels), Matrix3x2.CreateTranslation(at), color.Fade(alpha));
    }
}
