using System.Collections.Immutable;

namespace Lampwarren.Game.Camp;

// The decorations and residents of the camp. The numbers are: the camp level at which the decoration appears, its position in cells from
// the centre of the camp, and half the width of the area that the hero can't enter. Only decorations that would hide the whole hero
// need such an area, and he must be able to pass them on both sides.
internal sealed partial class CampDecorations
{
    private static readonly ImmutableArray<Decoration> Decorations =
    [
        new(1, "log-seat", 0.45f, -2.35f), new(1, "grass", 1.1f, -3.05f), new(1, "grass", -0.4f, 1.9f), new(1, "pebbles", 2.9f, -1.1f),
        new(1, "grass", 3.6f, 0.1f), new(1, "mushrooms", -3.4f, -3.05f),

        new(2, "forge", -4.8f, 1.75f, 0.35f), new(2, "lamp-post", -3.2f, 2.45f), new(2, "crates", -5.3f, 5.15f),
        new(2, "grass", -5.3f, 2.65f), new(2, "grass", 4.5f, -2.3f), new(2, "pebbles", -3.6f, -0.7f), new(2, "mushrooms", 5.45f, 0.3f),

        new(3, "barrel-water", -2.85f, 4.35f), new(3, "wood-pile", 2.7f, 0.7f), new(3, "sack", -5.35f, -0.45f),
        new(3, "flowers-a", -5.2f, 3.25f), new(3, "flowers-b", 1.35f, 1.9f),

        new(4, "dummy", 4.95f, -3.2f), new(4, "dummy", 4.6f, -4.75f), new(4, "lamp-post", 2.05f, -4.35f),
        new(4, "flowers-b", 3.3f, -2.75f), new(4, "grass", -2.3f, -3.7f),

        new(5, "potion-stand", -4.35f, -2.55f, 0.75f), new(5, "crate-apples", -5.3f, -4.1f), new(5, "lamp-post", -3.35f, -4.95f),
        new(5, "mushrooms", -5.4f, -2), new(5, "flowers-b", -2.75f, -1.5f),

        new(6, "tent-small", 4.7f, 1.5f, 0.45f), new(6, "stew-pot", -1.75f, 0.6f), new(6, "milk", 3.45f, 1.5f),

        new(7, "paving", 1.7f, 1.2f), new(7, "paving", -1.7f, -3.1f), new(7, "paving", -1.95f, -4.3f), new(7, "paving", -2.3f, -0.6f),
        new(7, "paving", 2.9f, -1.4f), new(7, "rug", -1.5f, 2.95f), new(7, "tea-table", -1.3f, 2.85f),

        new(8, "notice-board", -2.25f, 5.25f), new(8, "bookshelf", -1.05f, 5.2f), new(8, "fish-rack", 0.35f, -4.75f),

        new(9, "tent-big", 2.15f, 4.95f, 0.8f), new(9, "rug", 2.2f, 4.05f), new(9, "flower-pot", 3.2f, 4.7f),
        new(9, "flower-pot", 1.1f, 4.75f),

        new(10, "stone-ring", 0.5f, -0.75f), new(10, "lamp-post", 5.2f, 5.5f), new(10, "cat-bed", 4.95f, 3.3f),
        new(10, "wool", 4.35f, 3.05f), new(10, "scratch-post", 5.4f, 4.35f),

        new(11, "sign-paths", 3.35f, 5.45f), new(11, "flower-bed", 0.35f, 5.5f), new(11, "paving", 4, 5.6f),
        new(11, "paving", 3.8f, 4.4f), new(11, "paving", 3.5f, 3.2f),

        new(12, "fence-old", -5.3f, -5.15f), new(12, "fence", -4.25f, -5.15f), new(12, "fence", -0.35f, -5.15f),
        new(12, "fence", 0.7f, -5.15f), new(12, "fence", 1.75f, -5.15f), new(12, "fence", 2.8f, -5.15f),
        new(12, "fence-old", 3.85f, -5.15f), new(12, "fence", 4.9f, -5.15f),

        new(13, "flowers-a", -0.75f, -3.6f), new(13, "flowers-a", 5.3f, -1.9f),
    ];

    /// <summary>Distance from the centre of the camp to the wall behind it, in cells.</summary>
    private const float CenterToBackWallCells = 6;
    private static readonly ImmutableArray<(int MinLevel, string Name, float X)> WallHangings =
        [(6, "lamp-string", -4.6f), (8, "bunting", -2.4f), (10, "lamp-string", -0.2f)];

    private static readonly ImmutableArray<Resident> Residents =
    [
        new(6, "crowd2", -2.5f, -0.2f), new(7, "crowd5", -2.15f, 2.75f), new(8, "crowd3", 2.25f, -0.5f), new(9, "crowd1", -0.85f, -4.45f),
        new(10, "crowd4", 3.85f, 2.35f), new(11, "crowd0", -1.75f, -1.15f), new(12, "keeper", 1.95f, -2.3f), new(13, "princess", 3.1f, -1.75f),
    ];
}
