using System.Collections.Frozen;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Faces;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Rules.Profile;

namespace Lampwarren.Game.Art.Ui;

/// <summary>The frames around the player's portrait, and the portrait within.</summary>
public static partial class ProfileFrames
{
    private const float TAU = MathF.Tau;

    /// <summary>These always move.</summary>
    private static readonly FrozenSet<string> Fancy =
        FrozenSet.Create("rainbow", "starry", "blaze", "aurora", "sakura", "thunder", "crystalcrown", "wings", "lavaswirl", "paws");

    /// <summary>Paints a frame around a circle; one that isn't unlocked yet is dimmed.</summary>
    public static void Draw(UiPainter g, float cx, float cy, float r, string? id, Instant t, bool dim)
    {
        g.Save();
        if (dim) g.Alpha = 0.55f;
        var p = new Place(g, cx, cy, r, t);
        switch (id)
        {
            case "fire": Fire(p); break;
            case "ice": Ice(p); break;
            case "hell": Hell(p); break;
            case "moss": Moss(p); break;
            case "desert": Desert(p); break;
            case "hive": Hive(p); break;
            case "crystal": Crystal(p); break;
            case "gold": Gold(p); break;
            case "rainbow": Rainbow(p); break;
            case "starry": Starry(p); break;
            case "blaze": Blaze(p); break;
            case "aurora": Aurora(p); break;
            case "sakura": Sakura(p); break;
            case "thunder": Thunder(p); break;
            case "crystalcrown": CrystalCrown(p); break;
            case "lavaswirl": LavaSwirl(p); break;
            case "wings": Wings(p); break;
            case "paws": Paws(p); break;
            default: p.Ring(4, "#ab8263"); break;
        }
        g.Restore();
    }

    public static bool Animated(string? id) => id is "fire" or "ice" or "hell" || id != null && Fancy.Contains(id);

    /// <summary>The portrait; <paramref name="rig"/> tells a face from a picture of the atlases. Null while it is being made.</summary>
    public static Sprite? Icon(string? id, out bool rig)
    {
        rig = true;
        if (ProfileBalance.GetIcon(id) is not { } icon) return NpcFaces.Get("hero");
        if (string.IsNullOrEmpty(icon.Sprite)) return NpcFaces.Get(icon.Id == "smith" ? NpcFaces.SmithFace : "hero");
        rig = false;
        return AtlasManager.Instance.Find(icon.Sprite);
    }

    /// <summary>Puts the portrait into its frame; faces sit a little higher.</summary>
    public static void IconRect(UiRect rt, float r, bool rig)
    {
        var side = r * (rig ? 1.96f : 2.04f);
        rt.SetAnchors(Align.MiddleCentre);
        rt.Size = new Vector2(side);
        rt.Position = new Vector2(0, rig ? 0.03f * side : 0);
    }

    private static Color H(string s) => UiPainter.Hex(s);

    private static Color Rgba(float r, float g, float b, float a) => UiPainter.Rgba(r, g, b, a);

    private static Color[] Stops(params string[] colors) => Array.ConvertAll(colors, H);

    /// <summary>Swings between 0 and 1.</summary>
    private static float Swing(float at) => 0.5f * MathF.Sin(at) + 0.5f;

    /// <summary>Where a frame is painted, and when. Lengths are made for a portrait of radius 44.</summary>
    private readonly record struct Place(UiPainter G, float X, float Y, float R, Instant T)
    {
        public float U => R / 44;

        /// <summary>The point in a direction, so far outside the portrait.</summary>
        public Vector2 At(float angle, float outside)
        {
            var (sin, cos) = MathF.SinCos(angle);
            return new Vector2(X + cos * (R + outside * U), Y + sin * (R + outside * U));
        }

        public void Ring(float w, string color) => Ring(w, H(color));

        public void Ring(float w, Color color) => G.Ring(X, Y, R, w * U, color);

        /// <summary>Shaded from the portrait's top to its bottom.</summary>
        public void Ring(float w, Color[] stops) => G.Ring(X, Y, R, w * U, (Stops: stops, Top: Y - R, Bottom: Y + R),
            static (s, _, p) => UiPainter.Grad(s.Stops, UiPainter.Share(p.Y, s.Top, s.Bottom)));

        public void Dot(Vector2 at, float radius, Color color) => G.Circle(at.X, at.Y, radius * U, color);

        /// <summary>With four points, one of them up.</summary>
        public void Star(Vector2 at, float size, Color color)
        {
            Span<Vector2> points = stackalloc Vector2[8];
            Around(points, at, size, size * 0.32f, -MathF.PI / 2);
            G.Fill(points, color, at);
        }

        /// <summary>Points around a place, every other one at another distance.</summary>
        public void Around(Span<Vector2> into, Vector2 at, float even, float odd, float from)
        {
            for (var i = 0; i < into.Length; i++)
            {
                var (sin, cos) = MathF.SinCos(from + TAU * i / into.Length);
                into[i] = at + (i % 2 == 0 ? even : odd) * U * new Vector2(cos, sin);
            }
        }

        public void Ellipse(Vector2 at, float rx, float ry, float rot, string fill, string edge, float lw)
        {
            Span<Vector2> points = stackalloc Vector2[28];
            var (tiltSin, tiltCos) = MathF.SinCos(rot);
            for (var i = 0; i < points.Length; i++)
            {
                var (sin, cos) = MathF.SinCos(TAU * i / points.Length);
                var (x, y) = (cos * rx * U, sin * ry * U);
                points[i] = at + new Vector2(x * tiltCos - y * tiltSin, x * tiltSin + y * tiltCos);
            }
            G.Fill(points, H(fill), at);
            G.Stroke(points, lw * U, H(edge), closed: true, round: false);
        }
    }
}
