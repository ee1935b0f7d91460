using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Painting;

// The items of the present frame: groups of triangles, sprites and texts. All layers share these arrays. The items of one layer form a
// linked list, because a caller may switch between layers while it paints.
public sealed partial class BossPaint
{
    /// <summary>End of a linked list of items.</summary>
    private const int NoItem = -1;

    private readonly List<PaintSprite> sprites = [];
    private readonly List<PaintText> texts = [];
    private Vertex[] vertices = new Vertex[1024];
    private int[] indices = new int[2048];
    private PaintedItem[] items = new PaintedItem[64];
    private int vertexCount, indexCount, itemCount, spriteCount, textCount;

    /// <summary>The next shape on this layer joins the layer's last group of shapes. All other shapes begin a new group.</summary>
    private Layer? layerWithOpenShapeGroup;

    private enum Kind { Shapes, Sprite, Text }

    protected override void AddTo(SortList list)
    {
        AddLayerItems(list, Floor);
        AddLayerItems(list, Over);
        for (var i = 0; i < usedLayerCount; i++)
            if (pooledLayers[i] is { FirstItemIndex: not NoItem } layer) list.Add(this, layer.BaseOrder, list.GetSortY(layer.Ground), ~i);
    }

    /// <param name="part">The number from AddTo: the index of an item, or ~i for all items of the pooled layer with index i.</param>
    protected override void Draw(DrawList list, int part)
    {
        var toWorld = Matrix3x2.CreateScale(1 / PxPerUnit) * Matrix3x2.CreateTranslation(Org / PxPerUnit);
        if (part >= 0) Draw(list, items[part], toWorld);
        else for (var i = pooledLayers[~part].FirstItemIndex; i != NoItem; i = items[i].NextItemIndexOnLayer) Draw(list, items[i], toWorld);
    }

    private void AddLayerItems(SortList list, Layer layer)
    {
        for (var i = layer.FirstItemIndex; i != NoItem; i = items[i].NextItemIndexOnLayer) list.Add(this, items[i].DrawOrder, layer.Ground.Y, i);
    }

    private void Draw(DrawList list, in PaintedItem item, in Matrix3x2 toWorld)
    {
        switch (item.Kind)
        {
            case Kind.Shapes:
                var shapeVertices = vertices.AsSpan(item.VertexSpriteOrTextIndex, item.VertexCount);
                var shapeIndices = indices.AsSpan(item.IndexBufferStart, item.IndexCount);
                list.ClipRect = item.Clip?.Place(toWorld);
                list.DrawTriangles(shapeVertices, shapeIndices, toWorld, Color, Texture.White);
                list.ClipRect = null;
                break;
            case Kind.Sprite:
                list.Material = sprites[item.VertexSpriteOrTextIndex].Material ?? Material;
                sprites[item.VertexSpriteOrTextIndex].Draw(list, Color);
                list.Material = Material;
                break;
            default:
                texts[item.VertexSpriteOrTextIndex].Draw(list, toWorld, Color.A);
                break;
        }
    }

    private void DiscardPaintedItems()
    {
        layerWithOpenShapeGroup = null;
        vertexCount = indexCount = itemCount = spriteCount = textCount = 0;
    }

    private void CloseOpenShapeGroup()
    {
        layerWithOpenShapeGroup?.CloseShapeGroup();
        layerWithOpenShapeGroup = null;
    }

    private int AddItem(in PaintedItem item)
    {
        if (itemCount == items.Length) Array.Resize(ref items, itemCount * 2);
        items[itemCount] = item;
        return itemCount++;
    }

    private void EnsureCapacity(int moreVertices, int moreIndices)
    {
        if (vertexCount + moreVertices > vertices.Length)
            Array.Resize(ref vertices, Math.Max(vertices.Length * 2, vertexCount + moreVertices));
        if (indexCount + moreIndices > indices.Length)
            Array.Resize(ref indices, Math.Max(indices.Length * 2, indexCount + moreIndices));
    }

    private PaintSprite TakeSprite()
    {
        if (spriteCount == sprites.Count) sprites.Add(new PaintSprite());
        return sprites[spriteCount++];
    }

    private PaintText TakeText()
    {
        if (textCount == texts.Count) texts.Add(new PaintText());
        return texts[textCount++];
    }

    private struct PaintedItem
    {
        public Kind Kind;
        public int DrawOrder;

        public int NextItemIndexOnLayer;

        /// <summary>Index of the item's first vertex, of its sprite or of its text.</summary>
        public int VertexSpriteOrTextIndex;

        public int VertexCount, IndexBufferStart, IndexCount;

        /// <summary>Shapes are visible only inside this rectangle. Null shows them everywhere.</summary>
        public Rect? Clip;
    }
}
