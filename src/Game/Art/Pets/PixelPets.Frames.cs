using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Pets;

// Makes the frames of the animations. The painted pet is divided into wings, body, feet and prop. A pose says how far each part moves.
public static partial class PixelPets
{
    // Free space around the pet, for its movements and effects.
    private const int PadX = 18, PadTop = 10, PadBottom = 6;
    private const char Empty = '.', Eye = 'e', Outline = 'o';
    private static readonly Pixel OutlineColor = Color.Parse("#1b1424").ToPixel();
    /// <summary>A striking colour for letters without a colour, so that the mistake is noticed.</summary>
    private static readonly Color MissingColor = new(1, 0, 1);

    private enum Part { None, Wing, Body, Foot, Prop, Effect }

    private static FrameGrid Compose(Pet pet, Pose pose)
    {
        // A pose can lean the head to one side, and squash the body between the head and the feet: then some rows of the art are left out, and
        // everything above them moves down.
        var frame = new FrameGrid(pet.FrameWidth, pet.FrameHeight);
        var (left, top) = (pose.OffsetX + PadX, pose.OffsetY + PadTop);
        var rowsAboveFeet = GetArtRowsAfterSquash(pet, pose.RowsRemovedBySquash);
        var shiftDown = pet.TopRowOfFeet - rowsAboveFeet.Count;
        // Paint the parts from back to front.
        foreach (var part in (Part[])[Part.Wing, Part.Body, Part.Foot, Part.Prop])
        {
            for (var i = 0; i < rowsAboveFeet.Count; i++)
            {
                var artRow = rowsAboveFeet[i];
                var isHead = artRow < pet.TopSquashableRow;
                PaintRow(part, artRow, y: i + shiftDown, lean: isHead ? pose.Lean : 0);
            }
            for (var artRow = pet.TopRowOfFeet; artRow < pet.ArtHeight; artRow++) PaintRow(part, artRow, y: artRow, lean: 0);
            if (part == Part.Body && pose.RowsRemovedBySquash > 0) WidenBody(frame, top + pet.TopSquashableRow + shiftDown, top + pet.TopRowOfFeet);
        }
        // The anchors tell the effect where the pet's eyes, edges and tips are, in this frame and at rest.
        if (pose.Effect != null) PaintEffect(pose.Effect, new Anchors(frame), pet.AnchorsAtRest, pose.EffectFrameIndex, frame);
        return frame;

        void PaintRow(Part part, int artRow, int y, int lean)
        {
            for (var x = 0; x < pet.ArtWidth; x++)
            {
                var letter = pet.Rows[artRow][x];
                if (letter == Empty || pet.GetPart(x, artRow, letter) != part) continue;
                var (dx, dy) = GetPartOffset(pet, pose, part, x, artRow, lean);
                frame.SetPixel(left + x + dx, top + y + dy, letter, part);
            }
        }
    }

    /// <summary>Returns how far a pose moves a pixel of the art to the right and down.</summary>
    private static (int X, int Y) GetPartOffset(Pet pet, Pose pose, Part part, int x, int row, int lean) => part switch
    {
        // Only the outer parts of the wings move.
        Part.Wing => (lean, MathF.Abs(x + 0.5f - pet.ArtWidth / 2f) > 0.3f * pet.ArtWidth ? pose.WingOffsetY ?? 0 : 0),
        Part.Foot => (0, pet.FootGroupByColumn[x] == 0 ? pose.FootOffsets.A : pose.FootOffsets.B),
        Part.Prop => (lean + pose.PropX + (row < pet.TopSquashableRow ? pose.PropLean : 0), pose.PropY),
        _ => (lean, 0),
    };

    /// <summary>Returns the rows of the art above the feet after squashing. A negative count stretches the body: a row is repeated.</summary>
    private static List<int> GetArtRowsAfterSquash(Pet pet, int removedRowCount)
    {
        var rows = Enumerable.Range(0, pet.TopRowOfFeet).ToList();
        if (removedRowCount > 0) rows.RemoveRange(pet.TopSquashableRow, Math.Min(removedRowCount, rows.Count - pet.TopSquashableRow));
        else rows.InsertRange(pet.TopSquashableRow, Enumerable.Repeat(pet.TopSquashableRow, -removedRowCount));
        return rows;
    }

    private static void WidenBody(FrameGrid frame, int fromRow, int toRow)
    {
        // A squashed body is also wider. So copy the outermost pixels of each row one pixel farther out, if there is room.
        for (var y = Math.Max(fromRow, 0); y < Math.Min(toRow, frame.Height); y++)
        {
            int first = -1, last = -1;
            for (var x = 0; x < frame.Width; x++)
            {
                if (frame.Parts[y, x] != Part.Body) continue;
                if (first < 0) first = x;
                last = x;
            }
            if (first < 0) continue;
            if (frame.GetLetter(first - 1, y) == Empty) frame.SetPixel(first - 1, y, frame.PixelLetters[y, first], Part.Body);
            if (frame.GetLetter(last + 1, y) == Empty) frame.SetPixel(last + 1, y, frame.PixelLetters[y, last], Part.Body);
        }
    }

    /// <summary>Makes the sprite of a frame: adds colours, the outline, and shade at the lower edges.</summary>
    private static Sprite PaintFrame(Pet pet, FrameGrid frame)
    {
        var texture = new Texture(frame.Width, frame.Height, pet.Art.Id) { IsSmooth = false };
        for (var y = 0; y < frame.Height; y++)
        {
            for (var x = 0; x < frame.Width; x++)
            {
                ref var pixel = ref texture[x, frame.Height - 1 - y];
                var letter = frame.PixelLetters[y, x];
                if (letter is Eye or Outline) pixel = OutlineColor;
                else if (letter != Empty) pixel = GetColor(pet, frame, x, y).ToPixel();
                else if (frame.HasPaintedNeighbour(x, y)) pixel = OutlineColor; // An empty pixel beside the pet.
            }
        }
        return new Sprite(pet.Art.Id, texture, new Vector2(0.5f, (float)PadBottom / frame.Height), PixelsPerUnit);
    }

    private static Color GetColor(Pet pet, FrameGrid frame, int x, int y)
    {
        var letter = frame.PixelLetters[y, x];
        if (frame.Parts[y, x] == Part.Effect) return pet.Art.EffectPalette.GetValueOrDefault(letter, Color.White);
        var color = pet.Art.Palette.GetValueOrDefault(letter, MissingColor);
        return frame.GetLetter(x, y + 1) == Empty ? color.Shade(0.78f) : color;
    }

    /// <summary>A frame as text art: a letter for each pixel, and the part of the pet to which the pixel belongs. Row 0 is at the top.</summary>
    private sealed class FrameGrid
    {
        public FrameGrid(int w, int h)
        {
            Width = w;
            Height = h;
            PixelLetters = new char[h, w];
            Parts = new Part[h, w];
            for (var y = 0; y < h; y++)
                for (var x = 0; x < w; x++) PixelLetters[y, x] = Empty;
        }

        public int Width { get; }
        public int Height { get; }
        public char[,] PixelLetters { get; }
        public Part[,] Parts { get; }

        public char GetLetter(int x, int y) => x >= 0 && y >= 0 && x < Width && y < Height ? PixelLetters[y, x] : Empty;

        public bool HasPaintedNeighbour(int x, int y) =>
            GetLetter(x + 1, y) != Empty || GetLetter(x - 1, y) != Empty ||
            GetLetter(x, y + 1) != Empty || GetLetter(x, y - 1) != Empty;

        public void SetPixel(int x, int y, char letter, Part part)
        {
            if (x >= 0 && y >= 0 && x < Width && y < Height) (PixelLetters[y, x], Parts[y, x]) = (letter, part);
        }
    }

    /// <summary>A pet's art, prepared for animation.</summary>
    private sealed class Pet
    {
        public Pet(PetArt art)
        {
            Art = art;
            ArtWidth = art.Rows.Max(static r => r.Length);
            ArtHeight = art.Rows.Length;
            Rows = Array.ConvertAll(art.Rows, r => r.PadRight(ArtWidth, Empty));
            if (art.IsFacingLeft) Rows = Array.ConvertAll(Rows, static r => string.Concat(r.Reverse()));
            TopRowOfFeet = art.IsFlying ? ArtHeight : ArtHeight - art.FootRowCount;
            TopSquashableRow = FindTopSquashableRow();
            FootGroupByColumn = GetFootGroupByColumn();
            (Walk, Attack) = (Walks[art.WalkAnimationName], Attacks[art.AttackAnimationName]);
            AttackDurationMs = Attack.Sum(static pose => pose.DurationMs);
            // An empty pose shows the pet standing still. Some effects, such as shock waves, are painted beside the pet in this pose.
            AnchorsAtRest = new Anchors(Compose(this, new Pose()));
        }

        public PetArt Art { get; }

        /// <summary>Frames that were already shown, by their animation and their index in it.</summary>
        public Dictionary<(string Animation, int FrameIndex), Sprite> Frames { get; } = [];

        public string[] Rows { get; }
        public int ArtWidth { get; }
        public int ArtHeight { get; }

        /// <summary>Index of the highest row with feet, counted from the top. Pets that fly have no feet: then it is the number of rows.</summary>
        public int TopRowOfFeet { get; }

        /// <summary>The first of the rows that squashing leaves out and stretching repeats. The rows above it are the head.</summary>
        public int TopSquashableRow { get; }

        public int FrameWidth => ArtWidth + 2 * PadX;
        public int FrameHeight => ArtHeight + PadTop + PadBottom;

        /// <summary>For each column with a foot, the group of feet (0 or 1) that are lifted together.</summary>
        public int[] FootGroupByColumn { get; }

        public Pose[] Walk { get; }
        public Pose[] Attack { get; }

        public int AttackDurationMs { get; }

        public Anchors AnchorsAtRest { get; }

        private int FindTopSquashableRow()
        {
            // Squash only the lower half of the rows between the eyes and the feet, but at least three rows. So the face keeps its shape.
            var rowBelowEyes = 1 + Math.Max(Array.FindLastIndex(Rows, static r => r.Contains(Eye)), 0);
            var halfwayToFeet = (rowBelowEyes + TopRowOfFeet) / 2;
            return Math.Min(TopRowOfFeet - 3, Math.Max(rowBelowEyes, halfwayToFeet));
        }

        public Part GetPart(int x, int row, char letter)
        {
            if (row < TopRowOfFeet && Art.WingPixelLetters.Contains(letter)) return Part.Wing;
            if (Art.IsHeldPropPixel(x, row)) return Part.Prop;
            return row < TopRowOfFeet ? Part.Body : Part.Foot;
        }

        private int[] GetFootGroupByColumn()
        {
            // Neighbouring feet are lifted in turn, so they belong alternately to group 0 and 1. A foot can be several columns wide.
            var groupByColumn = new int[ArtWidth];
            var footIndex = -1;
            for (var x = 0; x < ArtWidth; x++)
            {
                if (!IsFootColumn(x)) continue;
                var isNextFoot = x == 0 || !IsFootColumn(x - 1);
                if (isNextFoot) footIndex++;
                groupByColumn[x] = footIndex % 2;
            }
            return groupByColumn;
        }

        private bool IsFootColumn(int x) => Rows.Skip(TopRowOfFeet).Any(r => r[x] != Empty);
    }
}
