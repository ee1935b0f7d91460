using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Faces;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.DevTools.Sheets;

/// <summary>Shows the painted face of each character, and below it the photo that the game would use if there were no painted face.</summary>
internal sealed class FaceSheet : ArtSheet
{
    private Dictionary<string, Sprite>? photosByNpcId;

    protected override void Paint(BossPaint paint, float time)
    {
        // Show each painted face above the photo of the character's figure, so that developers see whether they look alike.
        var layer = paint.Floor;
        // Bake takes a photo, which needs a few frames.
        if (photosByNpcId == null)
        {
            photosByNpcId = [];
            foreach (var id in NpcFaces.Ids)
            {
                StartRoutine(NpcFaces.Bake(id, photo =>
                {
                    if (photo != null) photosByNpcId[id] = new Sprite(id, photo, new Vector2(0.5f, 0), 1);
                }));
            }
        }
        PaintRows(NpcFaces.Ids.Select(id => new ArtSample(id, new Vector2(NpcFaces.OutSize, 2 * NpcFaces.OutSize), (x, y) =>
        {
            layer.Sprite(NpcFaces.Get(id), x, y + NpcFaces.OutSize, NpcFaces.OutSize, Color.White);
            layer.Sprite(photosByNpcId.GetValueOrDefault(id), x, y, NpcFaces.OutSize, Color.White);
        })), layer);
    }
}
