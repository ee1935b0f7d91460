using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Painting;

public sealed partial class BossPaint
{
    /// <summary>
    /// Shows what is drawn into it in the order of the calls. What has no size or can't be seen isn't drawn. Lists of
    /// points are spans: write [a, b, c], and nothing is allocated.
    /// </summary>
    public sealed partial class Layer
    {
        private readonly BossPaint owner;
        private readonly int lastOrder;
        private int last = None, order;
        private bool clip;

        /// <summary>Shapes go on without a sprite or text between them.</summary>
        private bool batch;

        internal Layer(BossPaint owner, int baseOrder, int lastOrder)
        {
            this.owner = owner;
            this.lastOrder = lastOrder;
            BaseOrder = baseOrder;
        }

        /// <summary>Of the first thing drawn. On the floor and above the field the order grows with each one.</summary>
        public int BaseOrder { get; internal set; }

        /// <summary>Handed out in the last frame.</summary>
        public bool InUse { get; private set; }

        /// <summary>Multiplies the alpha of all that is drawn from now on; 1 at the start of a frame.</summary>
        public float Alpha { get; set; }

        /// <summary>Where shapes show while <see cref="Clip"/> is on.</summary>
        public Rect ClipRect { get; set; }

        /// <summary>Cuts shapes, but neither sprites nor texts; off at the start of a frame.</summary>
        public bool Clip
        {
            get => clip;
            set
            {
                if (clip == value) return;
                if (owner.growing == this) owner.CloseShapes();
                clip = value;
            }
        }

        /// <summary>The first of its items, or none.</summary>
        internal int First { get; private set; } = None;

        /// <summary>Where it stands in the world.</summary>
        internal Vector2 Ground { get; private set; }

        internal void Begin(float px, float py)
        {
            Ground = owner.U(px, py);
            First = last = None;
            order = 0;
            clip = batch = false;
            Alpha = 1;
            InUse = true;
        }

        internal void Hide() => InUse = false;

        /// <summary>The growing shapes end here.</summary>
        internal void Close()
        {
            ref var item = ref owner.items[last];
            item.Corners = owner.cornerCount - item.First;
            item.Indices = owner.indexCount - item.FirstIndex;
            item.Clip = clip ? ClipRect : null;
        }

        /// <summary>Makes room for a shape; returns the number of its first corner.</summary>
        private int Open(int corners, int triangles)
        {
            if (owner.growing != this)
            {
                owner.CloseShapes();
                if (!batch) order++;
                batch = true;
                Add(new Item { Kind = Kind.Shapes, First = owner.cornerCount, FirstIndex = owner.indexCount });
                owner.growing = this;
            }
            owner.Reserve(corners, triangles * 3);
            return owner.cornerCount - owner.items[last].First;
        }

        /// <summary>A sprite or text comes between the shapes.</summary>
        private void Add(Kind kind, int number)
        {
            if (owner.growing == this) owner.CloseShapes();
            batch = false;
            order++;
            Add(new Item { Kind = kind, First = number });
        }

        private void Add(Item item)
        {
            item.Order = Math.Min(BaseOrder + order - 1, lastOrder);
            item.Next = None;
            var number = owner.Add(item);
            if (last == None) First = number;
            else owner.items[last].Next = number;
            last = number;
        }

        private void Corner(float x, float y, Color col)
        {
            ref var corner = ref owner.corners[owner.cornerCount++];
            corner.Position = new Vector2(x, y);
            corner.Color = col;
        }

        private void Triangle(int a, int b, int c)
        {
            var to = owner.indices.AsSpan(owner.indexCount, 3);
            to[2] = c;
            to[1] = b;
            to[0] = a;
            owner.indexCount += 3;
        }

        private Color Shown(Color col) => col.Fade(Alpha);
    }
}
