using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Bosses.Bodies;

/// <summary>The slime king: a soft body with a face, and a crown. The crown keeps its shape when he is squashed.</summary>
public sealed class SlimeKingVisual
{
    /// <summary>Height of the crown above his feet, in world units.</summary>
    private const float CrownAboveFeetCells = 107 / 43.2f;

    private readonly SceneObject bodyAndFace;
    private readonly SpriteView body, ragingBody, face, crown;
    private readonly SpriteView[] layers;

    public SlimeKingVisual(BossArt art, SceneObject parent)
    {
        bodyAndFace = new SceneObject("King", parent);
        layers =
        [
            body = AddLayer(bodyAndFace, "KingBody", art.KingBody, order: 0),
            ragingBody = AddLayer(bodyAndFace, "KingRage", art.KingBodyRage, order: 0),
            face = AddLayer(bodyAndFace, "KingFace", art.KingFace, order: 1),
            crown = AddLayer(parent, "KingCrown", art.KingCrown, order: 4),
        ];
        Rage = 0;
        Stretch(Vector2.One);
    }

    /// <summary>How red he is: 0 is calm, 1 is all red.</summary>
    public float Rage
    {
        get;
        set
        {
            field = value;
            (ragingBody.IsEnabled, body.IsEnabled) = (value > 0, value < 1);
        }
    }

    /// <summary>Colour over his whole shape. Its alpha is the strength of the colour.</summary>
    public Color OverlayColor { set { foreach (var layer in layers) layer.OverlayColor = value; } }

    public Material? Material { set { foreach (var layer in layers) layer.Material = value; } }

    /// <summary>Area in the world that he covers while he isn't stretched.</summary>
    public Rect Bounds => body.Bounds.Union(crown.Bounds);

    /// <summary>Sets his face and colour.</summary>
    /// <param name="color">Colour by which he is multiplied. Its alpha doesn't count for the crown, which never fades.</param>
    public void Pose(Sprite? look, Color color)
    {
        face.Sprite = look;
        body.Color = face.Color = color;
        ragingBody.Color = color.Fade(Rage);
        crown.Color = color.WithAlpha(1);
    }

    /// <summary>Stretches his body and face, and moves the crown with them.</summary>
    /// <param name="scale">Factors for width and height. A negative width mirrors him.</param>
    /// <param name="crownLift">Distance between his head and the crown while it is in the air, in world units.</param>
    /// <param name="crownTilt">Rotation of the crown, in degrees.</param>
    public void Stretch(Vector2 scale, float crownLift = 0, float crownTilt = 0)
    {
        bodyAndFace.Scale = scale;
        crown.Object.Scale = new Vector2(MathF.Sign(scale.X), 1);
        crown.Object.Position = new Vector2(0, CrownAboveFeetCells * scale.Y + crownLift);
        crown.Object.RotationDegrees = crownTilt;
    }

    private static SpriteView AddLayer(SceneObject parent, string name, Sprite? sprite, int order) =>
        new SceneObject(name, parent).Add<SpriteView>(s => (s.Sprite, s.DrawOrder) = (sprite, order));
}
