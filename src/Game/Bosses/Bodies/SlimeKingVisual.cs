using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Bosses.Bodies;

/// <summary>The slime king: layers of jelly with a face, and a crown that keeps its shape however he squashes.</summary>
public sealed class SlimeKingVisual
{
    /// <summary>How high the crown sits, in world units.</summary>
    private const float Seat = 107 / 43.2f;

    private readonly SceneObject jelly;
    private readonly SpriteView body, raging, face, crown;
    private readonly SpriteView[] layers;

    /// <param name="art">His pictures.</param>
    /// <param name="parent">Where he stands.</param>
    public SlimeKingVisual(BossArt art, SceneObject parent)
    {
        jelly = new SceneObject("King", parent);
        layers =
        [
            body = Layer(jelly, "KingBody", art.KingBody, 0),
            raging = Layer(jelly, "KingRage", art.KingBodyRage, 0),
            face = Layer(jelly, "KingFace", art.KingFace, 1),
            crown = Layer(parent, "KingCrown", art.KingCrown, 4),
        ];
        Rage = 0;
        Stretch(Vector2.One);
    }

    /// <summary>Calm at 0, all red at 1.</summary>
    public float Rage
    {
        get;
        set
        {
            field = value;
            (raging.IsEnabled, body.IsEnabled) = (value > 0, value < 1);
        }
    }

    /// <summary>Painted over his whole shape; its alpha is the strength.</summary>
    public Color Fill { set { foreach (var layer in layers) layer.Fill = value; } }

    public Material? Material { set { foreach (var layer in layers) layer.Material = value; } }

    /// <summary>In the world, at rest.</summary>
    public Rect Bounds => body.Bounds.Union(crown.Bounds);

    /// <param name="look">One of his faces.</param>
    /// <param name="color">Multiplies all of him; the crown never fades.</param>
    public void Pose(Sprite? look, Color color)
    {
        face.Sprite = look;
        body.Color = face.Color = color;
        raging.Color = color.Fade(Rage);
        crown.Color = color.WithAlpha(1);
    }

    /// <param name="size">1 is his own; a negative width mirrors him.</param>
    /// <param name="toss">How far the crown is above his head.</param>
    /// <param name="tilt">Of the crown, in degrees.</param>
    public void Stretch(Vector2 size, float toss = 0, float tilt = 0)
    {
        jelly.Scale = size;
        crown.Object.Scale = new Vector2(MathF.Sign(size.X), 1);
        crown.Object.Position = new Vector2(0, Seat * size.Y + toss);
        crown.Object.Rotation = tilt;
    }

    private static SpriteView Layer(SceneObject parent, string name, Sprite? sprite, int order) =>
        new SceneObject(name, parent).Add<SpriteView>(s => (s.Sprite, s.Order) = (sprite, order));
}
