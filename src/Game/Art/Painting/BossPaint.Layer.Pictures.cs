using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Painting;

public sealed partial class BossPaint
{
    // Sprites, texts and the points of curves.
    public sealed partial class Layer
    {
        /// <summary>Draws a sprite with its anchor at (x, y). Returns it, so that the caller can still change it; null when nothing is drawn.</summary>
        /// <param name="color">Multiplies the sprite's colours. Values above 1 make it brighter.</param>
        /// <param name="anchorX">Position of the anchor in the sprite: 0 is its left edge, 1 its right edge.</param>
        /// <param name="anchorY">0 is the sprite's lower edge, 1 its upper edge.</param>
        public PaintSprite? Sprite(Sprite? sprite, float x, float y, float width, Color color, float rotation = 0, float anchorX = 0.5f,
            float anchorY = 0, bool flipX = false, Material? material = null)
        {
            if (sprite == null || !(width > 0 && color.A > 0)) return null;
            AddItem(Kind.Sprite, owner.spriteCount);
            var scale = width / PxPerUnit / MathF.Max(sprite.Size.X, 0.0001f);
            var anchor = (sprite.Size * new Vector2(anchorX, anchorY) + sprite.Bounds.Min) * scale;
            if (flipX) anchor.X = -anchor.X;
            var painted = owner.TakeSprite();
            painted.Sprite = sprite;
            painted.Position = owner.U(x, y) - Vector2.Transform(anchor, Matrix3x2.CreateRotation(rotation));
            painted.Scale = new Vector2(scale);
            painted.RotationRadians = rotation;
            painted.IsFlippedHorizontally = flipX;
            painted.Color = ApplyAlpha(color);
            painted.OverlayColor = default;
            painted.Material = material;
            return painted;
        }

        /// <summary>Draws a text, which may contain tags, centred above a point. It is moved and shrunk until it fits into the bounds.</summary>
        public void Text(string text, float x, float y, float height, Color color, Rect? bounds = null)
        {
            if (!(color.A > 0)) return;
            AddItem(Kind.Text, owner.textCount);
            owner.TakeText().Set(text, new Vector2(x, y + 0.35f * height), height, ApplyAlpha(color), bounds);
        }

        /// <summary>Adds points of a curve from a to b with the control point c. The point a itself isn't added.</summary>
        public static void Quad(List<Vector2> points, Vector2 a, Vector2 c, Vector2 b, int steps = 6)
        {
            for (var i = 1; i <= steps; i++)
            {
                var t = (float)i / steps;
                points.Add(Vector2.Lerp(Vector2.Lerp(a, c, t), Vector2.Lerp(c, b, t), t));
            }
        }
    }
}
