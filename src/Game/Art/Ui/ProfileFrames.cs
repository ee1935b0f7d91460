using System.Collections.Frozen;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Faces;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Rules.Profile;

namespace Lampwarren.Game.Art.Ui;

/// <summary>Paints the frames around the player's portrait, and finds the portrait's sprite.</summary>
public static partial class ProfileFrames
{
    private const float Tau = MathF.Tau;

    /// <summary>The ten portrait frames with large animations. Three others have small ones, see <see cref="Animated"/>.</summary>
    private static readonly FrozenSet<string> FramesWithLargeAnimation =
        FrozenSet.Create("rainbow", "starry", "blaze", "aurora", "sakura", "thunder", "crystalcrown", "wings", "lavaswirl", "paws");

    /// <param name="isDimmed">True for a frame that isn't unlocked yet.</param>
    public static void Draw(UiPainter painter, float cx, float cy, float radius, string? id, Instant time, bool isDimmed)
    {
        painter.Save();
        if (isDimmed) painter.Alpha = 0.55f;
        var frame = new FramePainter(painter, cx, cy, radius, time);
        switch (id)
        {
            case "fire": PaintFire(frame); break;
            case "ice": PaintIce(frame); break;
            case "hell": PaintHell(frame); break;
            case "moss": PaintMoss(frame); break;
            case "desert": PaintDesert(frame); break;
            case "hive": PaintHive(frame); break;
            case "crystal": PaintCrystal(frame); break;
            case "gold": PaintGold(frame); break;
            case "rainbow": PaintRainbow(frame); break;
            case "starry": PaintStarry(frame); break;
            case "blaze": PaintBlaze(frame); break;
            case "aurora": PaintAurora(frame); break;
            case "sakura": PaintSakura(frame); break;
            case "thunder": PaintThunder(frame); break;
            case "crystalcrown": PaintCrystalCrown(frame); break;
            case "lavaswirl": PaintLavaSwirl(frame); break;
            case "wings": PaintWings(frame); break;
            case "paws": PaintPaws(frame); break;
            default: frame.Ring(width: 4, "#ab8263"); break;
        }
        painter.Restore();
    }

    public static bool Animated(string? id) => id is "fire" or "ice" or "hell" || id != null && FramesWithLargeAnimation.Contains(id);

    /// <summary>Returns the player's portrait, or null while it is still being made.</summary>
    /// <param name="isFace">True for a face from <see cref="NpcFaces"/>, false for a sprite from an atlas.</param>
    public static Sprite? Icon(string? id, out bool isFace)
    {
        isFace = true;
        if (ProfileBalance.GetIcon(id) is not { } icon) return NpcFaces.Get("hero");
        if (string.IsNullOrEmpty(icon.Sprite)) return NpcFaces.Get(icon.Id == "smith" ? NpcFaces.SmithFace : "hero");
        isFace = false;
        return AtlasManager.Instance.Find(icon.Sprite);
    }

    /// <summary>Places the portrait inside its frame. Faces are placed slightly higher.</summary>
    public static void IconRect(UiRect rect, float radius, bool isFace)
    {
        var side = radius * (isFace ? 1.96f : 2.04f);
        rect.SetAnchors(Align.MiddleCentre);
        rect.Size = new Vector2(side);
        rect.Position = new Vector2(0, isFace ? 0.03f * side : 0);
    }

    private static Color Hex(string s) => UiPainter.Hex(s);

    private static Color Rgba(float r, float g, float b, float a) => UiPainter.Rgba(r, g, b, a);

    private static Color[] ParseColors(params string[] colors) => Array.ConvertAll(colors, Hex);

    private static float WaveFrom0To1(float angle) => 0.5f * MathF.Sin(angle) + 0.5f;

    /// <summary>The position and size of a portrait, with methods that paint around it at a certain time.</summary>
    private readonly record struct FramePainter(UiPainter Painter, float X, float Y, float Radius, Instant Time)
    {
        /// <summary>Lengths in the frames are multiples of this unit. The radius of the portrait is 44 units.</summary>
        public float LengthUnit => Radius / 44;

        /// <summary>Returns the point in this direction at a distance outside the portrait's edge.</summary>
        public Vector2 GetPointOutsidePortrait(float angle, float distance)
        {
            var (sin, cos) = MathF.SinCos(angle);
            return new Vector2(X + cos * (Radius + distance * LengthUnit), Y + sin * (Radius + distance * LengthUnit));
        }

        public void Ring(float width, string color) => Ring(width, Hex(color));

        public void Ring(float width, Color color) => Painter.Ring(X, Y, Radius, width * LengthUnit, color);

        /// <summary>Draws a ring with a gradient from the top of the portrait to its bottom.</summary>
        public void Ring(float width, Color[] colors) =>
            Painter.Ring(X, Y, Radius, width * LengthUnit, (Colors: colors, Top: Y - Radius, Bottom: Y + Radius),
                static (s, _, p) => UiPainter.Grad(s.Colors, UiPainter.GetProgress(p.Y, s.Top, s.Bottom)));

        public void Dot(Vector2 centre, float radius, Color color) => Painter.Circle(centre.X, centre.Y, radius * LengthUnit, color);

        /// <summary>Draws a star with four tips. One of them points up.</summary>
        public void Star(Vector2 centre, float size, Color color)
        {
            Span<Vector2> points = stackalloc Vector2[8];
            WriteStarPoints(points, centre, size, size * 0.32f, -MathF.PI / 2);
            Painter.Fill(points, color, centre);
        }

        /// <summary>Writes points around a centre. Points with an even index get one radius, the others another.</summary>
        public void WriteStarPoints(Span<Vector2> points, Vector2 centre, float evenRadius, float oddRadius, float startAngle)
        {
            for (var i = 0; i < points.Length; i++)
            {
                var (sin, cos) = MathF.SinCos(startAngle + Tau * i / points.Length);
                points[i] = centre + (i % 2 == 0 ? evenRadius : oddRadius) * LengthUnit * new Vector2(cos, sin);
            }
        }

        public void Ellipse(Vector2 centre, float halfLength, float halfWidth, float rotation, string fill, string edge, float lineWidth)
        {
            // The centre is in pixels. All other lengths are multiplied by LengthUnit.
            Span<Vector2> points = stackalloc Vector2[28];
            var (tiltSin, tiltCos) = MathF.SinCos(rotation);
            for (var i = 0; i < points.Length; i++)
            {
                var (sin, cos) = MathF.SinCos(Tau * i / points.Length);
                var (x, y) = (cos * halfLength * LengthUnit, sin * halfWidth * LengthUnit);
                points[i] = centre + new Vector2(x * tiltCos - y * tiltSin, x * tiltSin + y * tiltCos);
            }
            Painter.Fill(points, Hex(fill), centre);
            Painter.Stroke(points, lineWidth * LengthUnit, Hex(edge), isClosed: true, hasRoundJoints: false);
        }
    }
}
