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
        private readonly int lastOrder;
        private int lastItem = None, orderOffset;
        private bool isClipping;

        /// <summary>True when the last item is a group of shapes. Further shapes then get the same order.</summary>
        private bool isLastItemShapes;

        internal Layer(BossPaint owner, int baseOrder, int lastOrder)
        {
            this.owner = owner;
            this.lastOrder = lastOrder;
            BaseOrder = baseOrder;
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
                if (owner.openLayer == this) owner.EndShapes();
                isClipping = value;
            }
        }

        /// <summary>Index of the layer's first item, or <see cref="None"/>.</summary>
        internal int FirstItem { get; private set; } = None;

        /// <summary>The point on the ground by which the layer is sorted, in world units.</summary>
        internal Vector2 Ground { get; private set; }

        internal void Begin(float px, float py)
        {
            Ground = owner.U(px, py);
            FirstItem = lastItem = None;
            orderOffset = 0;
            isClipping = isLastItemShapes = false;
            Alpha = 1;
            InUse = true;
        }

        internal void Hide() => InUse = false;

        /// <summary>Completes the last item, a group of shapes. Later shapes start a new one.</summary>
        internal void EndShapes()
        {
            ref var item = ref owner.items[lastItem];
            item.VertexCount = owner.vertexCount - item.First;
            item.IndexCount = owner.indexCount - item.FirstIndex;
            item.Clip = isClipping ? ClipRect : null;
        }

        /// <summary>Reserves memory for a shape and returns the index of its first vertex.</summary>
        private int BeginShape(int vertexCount, int triangleCount)
        {
            if (owner.openLayer != this)
            {
                owner.EndShapes();
                if (!isLastItemShapes) orderOffset++;
                isLastItemShapes = true;
                AddItem(new Item { Kind = Kind.Shapes, First = owner.vertexCount, FirstIndex = owner.indexCount });
                owner.openLayer = this;
            }
            owner.EnsureCapacity(vertexCount, triangleCount * 3);
            return owner.vertexCount - owner.items[lastItem].First;
        }

        /// <summary>Adds a sprite or text.</summary>
        private void AddItem(Kind kind, int index)
        {
            if (owner.openLayer == this) owner.EndShapes();
            isLastItemShapes = false;
            orderOffset++;
            AddItem(new Item { Kind = kind, First = index });
        }

        private void AddItem(Item item)
        {
            item.Order = Math.Min(BaseOrder + orderOffset - 1, lastOrder);
            item.NextInLayer = None;
            var index = owner.AddItem(item);
            if (lastItem == None) FirstItem = index;
            else owner.items[lastItem].NextInLayer = index;
            lastItem = index;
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
