using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Painting;

// What was painted in this frame. All layers share these arrays; each follows its own items through them.
public sealed partial class BossPaint
{
    private const int None = -1;

    private readonly List<PaintSprite> sprites = [];
    private readonly List<PaintText> texts = [];
    private Vertex[] corners = new Vertex[1024];
    private int[] indices = new int[2048];
    private Item[] items = new Item[64];
    private int cornerCount, indexCount, itemCount, spriteCount, textCount;

    /// <summary>Whose shapes grow at the end of the arrays.</summary>
    private Layer? growing;

    private enum Kind { Shapes, Sprite, Text }

    protected override void Collect(SortList list)
    {
        Collect(list, Floor);
        Collect(list, Over);
        for (var i = 0; i < actorUsed; i++)
            if (actors[i] is { First: not None } actor) list.Add(this, actor.BaseOrder, list.GetSortY(actor.Ground), ~i);
    }

    /// <param name="list">Takes the triangles.</param>
    /// <param name="part">An item, or all items of an actor layer.</param>
    protected override void Draw(DrawList list, int part)
    {
        var place = Matrix3x2.CreateScale(1 / CellPx) * Matrix3x2.CreateTranslation(Org / CellPx);
        if (part >= 0) Draw(list, items[part], place);
        else for (var i = actors[~part].First; i != None; i = items[i].Next) Draw(list, items[i], place);
    }

    private void Collect(SortList list, Layer layer)
    {
        for (var i = layer.First; i != None; i = items[i].Next) list.Add(this, items[i].Order, layer.Ground.Y, i);
    }

    private void Draw(DrawList list, in Item item, in Matrix3x2 place)
    {
        switch (item.Kind)
        {
            case Kind.Shapes:
                list.Clip = item.Clip?.Place(place);
                list.Triangles(corners.AsSpan(item.First, item.Corners), indices.AsSpan(item.FirstIndex, item.Indices),
                    place, Color, Texture.White);
                list.Clip = null;
                break;
            case Kind.Sprite:
                list.Material = sprites[item.First].Material ?? Material;
                sprites[item.First].Draw(list, Color);
                list.Material = Material;
                break;
            default:
                texts[item.First].Draw(list, place, Color.A);
                break;
        }
    }

    private void Forget()
    {
        growing = null;
        cornerCount = indexCount = itemCount = spriteCount = textCount = 0;
    }

    private void CloseShapes()
    {
        growing?.Close();
        growing = null;
    }

    private int Add(in Item item)
    {
        if (itemCount == items.Length) Array.Resize(ref items, itemCount * 2);
        items[itemCount] = item;
        return itemCount++;
    }

    private void Reserve(int moreCorners, int moreIndices)
    {
        if (cornerCount + moreCorners > corners.Length)
            Array.Resize(ref corners, Math.Max(corners.Length * 2, cornerCount + moreCorners));
        if (indexCount + moreIndices > indices.Length)
            Array.Resize(ref indices, Math.Max(indices.Length * 2, indexCount + moreIndices));
    }

    private PaintSprite NextSprite()
    {
        if (spriteCount == sprites.Count) sprites.Add(new PaintSprite());
        return sprites[spriteCount++];
    }

    private PaintText NextText()
    {
        if (textCount == texts.Count) texts.Add(new PaintText());
        return texts[textCount++];
    }

    /// <summary>Triangles that follow each other, a sprite or a text.</summary>
    private struct Item
    {
        public Kind Kind;
        public int Order;

        /// <summary>Of the same layer.</summary>
        public int Next;

        /// <summary>The first corner, or the number of the sprite or text.</summary>
        public int First;

        public int Corners, FirstIndex, Indices;

        /// <summary>Null shows all.</summary>
        public Rect? Clip;
    }
}
