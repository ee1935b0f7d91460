using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Rigs;

namespace Lampwarren.Game.Art.Faces;

// Turns a character's figure into a picture of the face: a copy of the figure poses on a stage of its own, and a camera takes a photo.
public static partial class NpcFaces
{
    private const int FramesUntilPosed = 6;
    private static readonly string[] HiddenPartPrefixes = ["Emoji", "Sweat", "Fx_"];

    /// <summary>Returns a smaller copy and disposes the source. If its size isn't a multiple of the new one, returns the source itself.</summary>
    public static Texture Shrink(Texture source, int outSize)
    {
        // Each pixel of the copy is the average of a square of pixels. So the size must be a multiple of the new one.
        var factor = source.Width / outSize;
        var canShrink = factor > 1 && source.Width == factor * outSize && source.Height == source.Width;
        if (!canShrink) return source;
        var small = new Texture(outSize, outSize, source.Name);
        for (var y = 0; y < outSize; y++)
        {
            for (var x = 0; x < outSize; x++)
            {
                // The average of the pixels, weighted by their opacity.
                var sum = Vector4.Zero;
                for (var i = 0; i < factor * factor; i++)
                {
                    var color = source[x * factor + i % factor, y * factor + i / factor].ToColor();
                    sum += new Vector4(color.R, color.G, color.B, 1) * color.A;
                }
                if (sum.W > 0) small[x, y] = Color.FromVector((sum / sum.W) with { W = sum.W / (factor * factor) }).ToPixel();
            }
        }
        source.Dispose();
        return small;
    }

    private static IEnumerator<Wait> TakePhoto(string id, RigPlayer source, Fit crop, Action<Texture> onDone)
    {
        var stage = new SceneObject("Face_" + id, SceneTree.SceneRoot);
        Texture photo;
        try
        {
            stage.Add<Stage>();
            var figure = CopyFigure(source);
            var rig = new SceneObject("Figure", stage);
            rig.Add<RigView>(view =>
            {
                view.Player = figure;
                view.ShouldIgnorePause = true;
            });
            rig.Add<RigSortOrder>();
            // The figure needs a few frames to take its pose.
            yield return Wait.Frames(FramesUntilPosed);
            photo = RenderFace(stage, crop);
        }
        finally
        {
            stage.Destroy();
        }
        onDone(Shrink(photo, OutSize));
    }

    private static RigPlayer CopyFigure(RigPlayer source)
    {
        var copy = new RigPlayer(source.Rig, source.Skin);
        copy.CopyPoseFrom(source); // This also copies the parts that code has hidden or changed.
        foreach (var node in copy.Nodes)
            if (node.Name == "Shadow" || HiddenPartPrefixes.Any(node.Name.StartsWith)) node.IsActive = false;
        copy.Play("Idle"); // The photo shows every figure standing still.
        return copy;
    }

    private static Texture RenderFace(SceneObject stage, Fit crop)
    {
        // The photo is twice as wide as the crop, because the smallest crops are half as wide as a finished face. TakePhoto shrinks the others.
        var (_, topAboveFeet, sideLength, pixelsPerUnit) = crop;
        var size = 2 * (int)MathF.Round(sideLength);
        var (middleAboveFeet, halfHeight) = ((topAboveFeet - sideLength / 2) / pixelsPerUnit, sideLength / 2 / pixelsPerUnit); // In world units.
        using var target = new RenderTarget(size, size, stage.Name);
        var camera = new SceneObject("FaceCamera", stage) { Position = new Vector2(0, middleAboveFeet) };
        camera.Add<Camera>(c => (c.RootToDraw, c.Target, c.ViewHalfHeight) = (stage, target, halfHeight)).RenderToTarget();
        target.DownloadPixels();
        return Texture.FromPixels(size, size, target.Pixels, stage.Name);
    }
}
