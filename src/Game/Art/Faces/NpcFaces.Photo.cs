using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Rigs;

namespace Lampwarren.Game.Art.Faces;

// Taking the photograph: a copy of the figure poses on a stage of its own.
public static partial class NpcFaces
{
    private const int FramesToPose = 6;
    private static readonly string[] NotInThePicture = ["Emoji", "Sweat", "Fx_"];

    /// <summary>Smaller by a whole factor; disposes the source. Where none fits, the source comes back as it is.</summary>
    public static Texture Shrink(Texture src, int outSize)
    {
        var k = src.Width / outSize;
        if (k <= 1 || src.Width != k * outSize || src.Height != src.Width) return src;
        var small = new Texture(outSize, outSize, src.Name);
        for (var y = 0; y < outSize; y++)
        {
            for (var x = 0; x < outSize; x++)
            {
                var sum = Vector4.Zero;
                for (var i = 0; i < k * k; i++)
                {
                    var color = src[x * k + i % k, y * k + i / k].ToColor();
                    sum += new Vector4(color.R, color.G, color.B, 1) * color.A;
                }
                if (sum.W > 0) small[x, y] = Color.FromVector((sum / sum.W) with { W = sum.W / (k * k) }).ToPixel();
            }
        }
        src.Dispose();
        return small;
    }

    private static IEnumerator<Wait> Snap(string id, RigPlayer source, Fit fit, Action<Texture> done)
    {
        var stage = new SceneObject("Face_" + id, SceneTree.Scene);
        Texture picture;
        try
        {
            stage.Add<Stage>();
            var figure = Copy(source);
            var rig = new SceneObject("Figure", stage);
            rig.Add<RigView>(v => (v.Player, v.ShouldIgnorePause) = (figure, true));
            rig.Add<RigSortOrder>();
            yield return Wait.Frames(FramesToPose);
            picture = Film(stage, fit);
        }
        finally
        {
            stage.Destroy();
        }
        done(Shrink(picture, OutSize));
    }

    private static RigPlayer Copy(RigPlayer source)
    {
        var copy = new RigPlayer(source.Rig, source.Skin);
        copy.CopyPose(source);
        foreach (var node in copy.Nodes)
            if (node.Name == "Shadow" || NotInThePicture.Any(node.Name.StartsWith)) node.IsActive = false;
        copy.Play("Idle");
        return copy;
    }

    private static Texture Film(SceneObject stage, Fit fit)
    {
        var side = 2 * (int)MathF.Round(fit.Canvas);
        using var target = new RenderTarget(side, side, stage.Name);
        var eye = new SceneObject("FaceCamera", stage) { Position = new Vector2(0, (fit.FootY - fit.Canvas / 2) / fit.Ppu) };
        eye.Add<Camera>(c => (c.Root, c.Target, c.HalfHeight) = (stage, target, fit.Canvas / 2 / fit.Ppu)).RenderToTarget();
        target.ReadPixels();
        return Texture.From(side, side, target.Pixels, stage.Name);
    }
}
