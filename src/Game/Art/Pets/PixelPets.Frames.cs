using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Pets;

// Putting frames together: the resting picture is taken apart into wings, body, feet and what it holds, and each part
// moves as the key says.
public static partial class PixelPets
{
    private const int PadX = 18, PadT = 10, PadB = 6;
    private const char Empty = '.', Eye = 'e';
    private static readonly Pixel Out = Color.Parse("#1b1424").ToPixel();
    private static readonly Color Missing = new(1, 0, 1);

    private enum Part { None, Wing, Body, Foot, Prop, Fx }

    private static Composed Compose(Prep p, Key k)
    {
        var f = new Composed(p.Wg, p.Hg);
        var rows = BodyRows(p, k.Sq);
        var shift = p.BodyEnd - rows.Count;
        foreach (var part in (Part[])[Part.Wing, Part.Body, Part.Foot, Part.Prop])
        {
            for (var j = 0; j < rows.Count; j++) Row(part, rows[j], j + shift, rows[j] < p.M ? k.Lean : 0);
            for (var r = p.BodyEnd; r < p.H0; r++) Row(part, r, r, 0);
            if (part == Part.Body && k.Sq > 0) Bulge(f, p.M + shift + k.Dy + PadT, p.BodyEnd + k.Dy + PadT);
        }
        if (k.Fx != null) Effect(k.Fx, new Anchors(f), p.A0, k.FxT, f);
        return f;

        void Row(Part part, int r, int y, int lean)
        {
            for (var x = 0; x < p.W0; x++)
            {
                var ch = p.Rows[r][x];
                if (ch == Empty || p.PartAt(x, r, ch) != part) continue;
                var (dx, dy) = part switch
                {
                    // Only the outer parts of wings flap.
                    Part.Wing => (lean, MathF.Abs(x + 0.5f - p.W0 / 2f) > 0.3f * p.W0 ? k.Wing ?? 0 : 0),
                    Part.Foot => (0, p.Fg[x] == 0 ? k.Foot.A : k.Foot.B),
                    Part.Prop => (lean + k.PropX + (r < p.M ? k.PropLean : 0), k.PropY),
                    _ => (lean, 0),
                };
                f.Put(x + dx + k.Dx + PadX, y + dy + k.Dy + PadT, ch, part);
            }
        }
    }

    /// <summary>Which rows of the picture the body shows, from the top.</summary>
    private static List<int> BodyRows(Prep p, int squash)
    {
        var rows = Enumerable.Range(0, p.BodyEnd).ToList();
        if (squash > 0) rows.RemoveRange(p.M, Math.Min(squash, rows.Count - p.M));
        else rows.InsertRange(p.M, Enumerable.Repeat(p.M, -squash));
        return rows;
    }

    /// <summary>What is pressed down goes sideways.</summary>
    private static void Bulge(Composed f, int from, int to)
    {
        for (var y = Math.Max(from, 0); y < Math.Min(to, f.H); y++)
        {
            int first = -1, last = -1;
            for (var x = 0; x < f.W; x++)
            {
                if (f.Z[y, x] != Part.Body) continue;
                if (first < 0) first = x;
                last = x;
            }
            if (first < 0) continue;
            if (f.At(first - 1, y) == Empty) f.Put(first - 1, y, f.G[y, first], Part.Body);
            if (f.At(last + 1, y) == Empty) f.Put(last + 1, y, f.G[y, last], Part.Body);
        }
    }

    /// <summary>Colours the dots, with an outline around and a shade below.</summary>
    private static Sprite Paint(Prep p, Composed f)
    {
        var texture = new Texture(f.W, f.H, p.Art.Id) { IsSmooth = false };
        for (var y = 0; y < f.H; y++)
        {
            for (var x = 0; x < f.W; x++)
            {
                ref var to = ref texture[x, f.H - 1 - y];
                var ch = f.G[y, x];
                if (ch is Eye or 'o') to = Out;
                else if (ch != Empty) to = ColorOf(p, f, x, y).ToPixel();
                else if (f.Touches(x, y)) to = Out;
            }
        }
        return new Sprite(p.Art.Id, texture, new Vector2(0.5f, (float)PadB / f.H), Ppu);
    }

    private static Color ColorOf(Prep p, Composed f, int x, int y)
    {
        var ch = f.G[y, x];
        if (f.Z[y, x] == Part.Fx) return p.Art.Fx.GetValueOrDefault(ch, Color.White);
        var color = p.Art.Pal.GetValueOrDefault(ch, Missing);
        return f.At(x, y + 1) == Empty ? color.Shade(0.78f) : color;
    }

    /// <summary>A frame in the making: characters, and what part each belongs to. Row 0 on top.</summary>
    private sealed class Composed
    {
        public Composed(int w, int h)
        {
            W = w;
            H = h;
            G = new char[h, w];
            Z = new Part[h, w];
            for (var y = 0; y < h; y++)
                for (var x = 0; x < w; x++) G[y, x] = Empty;
        }

        public int W { get; }
        public int H { get; }
        public char[,] G { get; }
        public Part[,] Z { get; }

        public char At(int x, int y) => x >= 0 && y >= 0 && x < W && y < H ? G[y, x] : Empty;

        /// <summary>Whether there is a dot beside, above or below.</summary>
        public bool Touches(int x, int y) =>
            At(x + 1, y) != Empty || At(x - 1, y) != Empty || At(x, y + 1) != Empty || At(x, y - 1) != Empty;

        public void Put(int x, int y, char ch, Part part)
        {
            if (x >= 0 && y >= 0 && x < W && y < H) (G[y, x], Z[y, x]) = (ch, part);
        }
    }

    /// <summary>A pet ready to move.</summary>
    private sealed class Prep
    {
        public Prep(Boss art)
        {
            Art = art;
            W0 = art.Rows.Max(static r => r.Length);
            H0 = art.Rows.Length;
            Rows = Array.ConvertAll(art.Rows, r => r.PadRight(W0, Empty));
            if (art.Flip) Rows = Array.ConvertAll(Rows, static r => string.Concat(r.Reverse()));
            BodyEnd = art.Float ? H0 : H0 - art.Feet;
            var belowEyes = 1 + Math.Max(Array.FindLastIndex(Rows, static r => r.Contains(Eye)), 0);
            M = Math.Min(BodyEnd - 3, Math.Max(belowEyes, (belowEyes + BodyEnd) / 2));
            Fg = FootGroups();
            (Walk, Atk) = (Walks[art.Walk], Atks[art.Atk]);
            AtkLen = Atk.Sum(static k => k.D);
            A0 = new Anchors(Compose(this, new Key()));
        }

        public Boss Art { get; }

        /// <summary>Those that were shown already, by their kind and number.</summary>
        public Dictionary<(string Kind, int I), Sprite> Frames { get; } = [];

        public string[] Rows { get; }
        public int W0 { get; }
        public int H0 { get; }

        /// <summary>The first row of the feet.</summary>
        public int BodyEnd { get; }

        /// <summary>Where the body gives way, and above which it leans.</summary>
        public int M { get; }

        public int Wg => W0 + 2 * PadX;
        public int Hg => H0 + PadT + PadB;

        /// <summary>0 or 1 for each column with a foot, neighbouring feet in turn.</summary>
        public int[] Fg { get; }

        public Key[] Walk { get; }
        public Key[] Atk { get; }

        /// <summary>In milliseconds.</summary>
        public int AtkLen { get; }

        /// <summary>Of the resting picture.</summary>
        public Anchors A0 { get; }

        public Part PartAt(int x, int r, char ch) =>
            r < BodyEnd && Art.Wing.Contains(ch) ? Part.Wing : Art.Prop(x, r) ? Part.Prop : r < BodyEnd ? Part.Body : Part.Foot;

        private int[] FootGroups()
        {
            var groups = new int[W0];
            var group = -1;
            for (var x = 0; x < W0; x++)
            {
                if (!Stands(x)) continue;
                if (x == 0 || !Stands(x - 1)) group++;
                groups[x] = group % 2;
            }
            return groups;
        }

        private bool Stands(int x) => Rows.Skip(BodyEnd).Any(r => r[x] != Empty);
    }
}
