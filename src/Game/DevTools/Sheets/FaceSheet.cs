using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Faces;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.DevTools.Sheets;

/// <summary>
/// Shows the painted faces of the characters. Below each is the face that the game photographs from the character's body.
/// </summary>
internal sealed class FaceSheet : ArtSheet
{
    private Dictionary<string, Sprite>? photos;

    protected override void Paint(BossPaint paint, float time)
    {
        // A page for developers. The portrait of a character is either painted, or the game draws the character's body and cuts out the face, as in
        // a photo. This page shows both, one above the other, so that one sees whether they look alike.
        var layer = paint.Floor;
        // Bake takes a photo. This takes a few frames. The photos don't change afterwards.
        if (photos == null)
        {
            photos = [];
            foreach (var id in NpcFaces.Ids)
            {
                StartRoutine(NpcFaces.Bake(id, photo =>
                {
                    if (photo != null) photos[id] = new Sprite(id, photo, new Vector2(0.5f, 0), 1);
                }));
            }
        }
        PaintRows(NpcFaces.Ids.Select(id => new ArtSample(id, new Vector2(NpcFaces.OutSize, 2 * NpcFaces.OutSize), (x, y) =>
        {
            // The painted face is above the photo.
            layer.Sprite(NpcFaces.Get(id), x, y + NpcFaces.OutSize, NpcFaces.OutSize, Color.White);
            layer.Sprite(photos.GetValueOrDefault(id), x, y, NpcFaces.OutSize, Color.White);
        })), layer);
    }
}
