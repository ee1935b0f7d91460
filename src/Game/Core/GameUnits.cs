namespace Lampwarren.Game.Core;

/// <summary>
/// Converts between the units of the game. A cell is 1 world unit, 100 sprite pixels or 86.4 design pixels wide. Screen layouts and many
/// sizes in the code are written in design pixels, which some names call "Html".
/// </summary>
public static class GameUnits
{
    public const float PixelsPerUnit = 100f;

    /// <summary>Width and height of a cell in world units.</summary>
    public const float CellSize = 1f;

    /// <summary>Design pixels per cell.</summary>
    public const float HtmlCellPx = 86.4f;

    /// <summary>Sprite pixels per design pixel.</summary>
    public const float HtmlToWorldPx = PixelsPerUnit / HtmlCellPx;

    /// <summary>Height of a wall's top above the ground, in cells. It is 66 design pixels.</summary>
    public const float WallHeightCells = 66 / HtmlCellPx;

    /// <summary>Size of a screen layout, in design pixels.</summary>
    public const float ReferenceWidth = 750f;
    public const float ReferenceHeight = 1334f;

    /// <summary>Number of cells that the view shows from left to right.</summary>
    public const float DefaultVisibleCellsX = 11.66f;

    /// <summary>Lengths on the ground are multiplied by this in the vertical direction, because the ground is seen at an angle.</summary>
    public const float GroundYScale = 0.73f;

    /// <summary>How far the hero is below the middle of the screen, as a share of the screen's height.</summary>
    public const float HeroScreenOffsetRatio = 13f / ReferenceHeight;

    /// <summary>Converts sprite pixels to world units.</summary>
    public static float PxToUnits(float px) => px / PixelsPerUnit;

    /// <summary>Converts design pixels to world units.</summary>
    public static float HtmlPxToUnits(float htmlPx) => htmlPx / HtmlCellPx;

    public static Vector2 CellToWorld(CellPos cell) => cell.Center;

    public static CellPos WorldToCell(Vector2 world) => CellPos.FromPoint(world);
}
