using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Painting;

public sealed partial class BossPaint
{
    // Sprites, texts, and points of a curve.
    public sealed partial class Layer
    {
        /// <summary>A sprite so many pixels wide. What comes back may still be changed; null when nothing is drawn.</summary>
        /// <param name="s">What it shows.</param>
        /// <param name="x">Where its anchor stands.</param>
        /// <param name="y">Where its anchor stands.</param>
        /// <param name="w">Its width.</param>
        /// <param name="col">Multiplies the picture; may go above 1.</param>
        /// <param name="rot">Around the anchor.</param>
        /// <param name="ax">The anchor, in parts of the width from the left.</param>
        /// <param name="ay">In parts of the height from below.</param>
        /// <param name="flipX">Mirrored, the anchor staying where it is.</param>
        /// <param name="material">Null is the painter's own.</param>
        public PaintSprite? Sprite(Sprite? s, float x, float y, float w, Color col, float rot = 0, float ax = 0.5f, float ay = 0,
            bool flipX = false, Material? material = null)
        {
            if (s == null || !(w > 0 && col.A > 0)) return null;
            Add(Kind.Sprite, owner.spriteCount);
            var scale = w / CellPx / MathF.Max(s.Size.X, 0.0001f);
            var anchor = (s.Size * new Vector2(ax, ay) + s.Bounds.Min) * scale;
            if (flipX) anchor.X = -anchor.X;
            var sprite = owner.NextSprite();
            sprite.Sprite = s;
            sprite.Position = owner.U(x, y) - Vector2.Transform(anchor, Matrix3x2.CreateRotation(rot));
            sprite.Scale = new Vector2(scale);
            sprite.Rotation = rot;
            sprite.FlipX = flipX;
            sprite.Color = Shown(col);
            sprite.Fill = default;
            sprite.Material = material;
            return sprite;
        }

        /// <summary>A text that stands on a point, centred.</summary>
        /// <param name="str">May hold tags.</param>
        /// <param name="x">Its middle.</param>
        /// <param name="y">The foot of its letters.</param>
        /// <param name="sizePx">Their height.</param>
        /// <param name="col">Of what no tag colours.</param>
        /// <param name="room">It keeps within; null lets it stand anywhere.</param>
        public void Text(string str, float x, float y, float sizePx, Color col, Rect? room = null)
        {
            if (!(col.A > 0)) return;
            Add(Kind.Text, owner.textCount);
            owner.NextText().Set(str, new Vector2(x, y + 0.35f * sizePx), sizePx, Shown(col), room);
        }

        /// <summary>Adds points of a curve from a, which isn't added, past c to b.</summary>
        public static void Quad(List<Vector2> into, Vector2 a, Vector2 c, Vector2 b, int n = 6)
        {
            for (var i = 1; i <= n; i++)
            {
                var t = (float)i / n;
                into.Add(Vector2.Lerp(Vector2.Lerp(a, c, t), Vector2.Lerp(c, b, t), t));
            }
        }
    }
}
