using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Painting;

public sealed partial class BossPaint
{
    /// <summary>
    /// A surface to paint on. Later shapes cover earlier ones. Shapes without a size or opacity are skipped. Methods that take a list of
    /// points take a span, so that [a, b, c] can be written without allocating memory.
    /// </summary>
    public sealed partial class Layer
    {
        private readonly BossPaint owner;
        private readonly int highestAllowedDrawOrder;
        private int lastItemIndex = NoItem, lastDrawOrder;
        private bool isClipping;
        private bool isLastItemShapeGroup;

        internal Layer(BossPaint owner, int baseOrder, int maxDrawOrder)
        {
            this.owner = owner;
            highestAllowedDrawOrder = maxDrawOrder;
            BaseOrder = baseOrder;
            lastDrawOrder = baseOrder - 1;
        }

        /// <summary>
        /// Draw order of the first item. On <see cref="Floor"/> and <see cref="Over"/>, the order increases with each further item; other
        /// layers are drawn as a whole with this order.
        /// </summary>
        public int BaseOrder { get; internal set; }

        /// <summary>True when the layer belongs to the present or last frame. Other layers wait for reuse.</summary>
        public bool InUse { get; private set; }

        /// <summary>Multiplies the opacity of everything that is painted afterwards. Each frame starts with 1.</summary>
        public float Alpha { get; set; }

        /// <summary>While <see cref="Clip"/> is on, shapes are visible only inside this rectangle.</summary>
        public Rect ClipRect { get; set; }

        /// <summary>Clips shapes, but not sprites and texts, to <see cref="ClipRect"/>. Each frame starts with false.</summary>
        public bool Clip
        {
            get => isClipping;
            set
            {
                if (isClipping == value) return;
                if (owner.layerWithOpenShapeGroup == this) owner.CloseOpenShapeGroup();
                isClipping = value;
            }
        }

        /// <summary>Index of the layer's first item, or <see cref="NoItem"/>.</summary>
        internal int FirstItemIndex { get; private set; } = NoItem;

        /// <summary>The point on the ground by which the layer is sorted, in world units.</summary>
        internal Vector2 Ground { get; private set; }

        internal void Begin(float sortPointX, float sortPointY)
        {
            // U converts from design pixels to world units.
            Ground = owner.U(sortPointX, sortPointY);
            FirstItemIndex = lastItemIndex = NoItem;
            lastDrawOrder = BaseOrder - 1;
            isClipping = isLastItemShapeGroup = false;
            Alpha = 1;
            InUse = true;
        }

        internal void Hide() => InUse = false;

        /// <summary>Closes the last item, a group of shapes. Later shapes start a new one.</summary>
        internal void CloseShapeGroup()
        {
            ref var item = ref owner.items[lastItemIndex];
            item.VertexCount = owner.vertexCount - item.VertexSpriteOrTextIndex;
            item.IndexCount = owner.indexCount - item.IndexBufferStart;
            item.Clip = isClipping ? ClipRect : null;
        }

        /// <summary>Makes room for a shape. Returns the index of its first vertex within its item.</summary>
        private int ReserveAndGetFirstVertex(int vertexCount, int triangleCount)
        {
            // A shape consists of triangles. Shapes that directly follow each other on the same layer are drawn together, as one item.
            var canAddToLastItem = owner.layerWithOpenShapeGroup == this;
            if (!canAddToLastItem)
            {
                owner.CloseOpenShapeGroup();
                AddItem(new PaintedItem { Kind = Kind.Shapes, VertexSpriteOrTextIndex = owner.vertexCount, IndexBufferStart = owner.indexCount });
                owner.layerWithOpenShapeGroup = this;
            }
            owner.EnsureCapacity(vertexCount, triangleCount * 3);
            var firstVertexInItem = owner.vertexCount - owner.items[lastItemIndex].VertexSpriteOrTextIndex;
            return firstVertexInItem;
        }

        /// <summary>Adds a sprite or text.</summary>
        private void AddItem(Kind kind, int index)
        {
            if (owner.layerWithOpenShapeGroup == this) owner.CloseOpenShapeGroup();
            AddItem(new PaintedItem { Kind = kind, VertexSpriteOrTextIndex = index });
        }

        private void AddItem(PaintedItem item)
        {
            // Each item gets the next draw order and covers the earlier ones. Two groups of shapes in a row share an order: the later one is drawn
            // last anyway. They are separate only because clipping has changed, or another layer was painted in between.
            var isShapes = item.Kind == Kind.Shapes;
            var sharesLastDrawOrder = isShapes && isLastItemShapeGroup;
            if (!sharesLastDrawOrder) lastDrawOrder++;
            isLastItemShapeGroup = isShapes;
            // The limit keeps everything on the floor below the figures.
            item.DrawOrder = Math.Min(lastDrawOrder, highestAllowedDrawOrder);
            item.NextItemIndexOnLayer = NoItem;
            var index = owner.AddItem(item);
            if (lastItemIndex == NoItem) FirstItemIndex = index;
            else owner.items[lastItemIndex].NextItemIndexOnLayer = index;
            lastItemIndex = index;
        }

        private void AddVertex(float x, float y, Color color)
        {
            ref var vertex = ref owner.vertices[owner.vertexCount++];
            vertex.Position = new Vector2(x, y);
            vertex.Color = color;
        }

        private void AddTriangle(int a, int b, int c)
        {
            // The last index is written first, so that the compiler can leave out the other two bounds checks.
            var target = owner.indices.AsSpan(owner.indexCount, 3);
            target[2] = c;
            target[1] = b;
            target[0] = a;
            owner.indexCount += 3;
        }

        private Color ApplyAlpha(Color color) => color.Fade(Alpha);
    }
}
