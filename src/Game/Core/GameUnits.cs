namespace Lampwarren.Game.Core;

/// <summary>How cells, world units, sprite pixels and the design pixels in which sizes are written relate.</summary>
public static class GameUnits
{
    /// <summary>Sprite pixels per world unit.</summary>
    public const float PixelsPerUnit = 100f;

    public const float CellSize = 1f;

    /// <summary>Design pixels per cell.</summary>
    public const float HtmlCellPx = 86.4f;

    /// <summary>Sprite pixels per design pixel.</summary>
    public const float HtmlToWorldPx = PixelsPerUnit / HtmlCellPx;

    /// <summary>The tops of the walls lie so much above the ground.</summary>
    public const float WallHeight = 66 / HtmlCellPx;

    public const float ReferenceWidth = 750f;
    public const float ReferenceHeight = 1334f;
    public const float DefaultVisibleCellsX = 11.66f;

    /// <summary>The ground is drawn squashed: so much of a length is left up and down the screen.</summary>
    public const float FloorSquash = 0.73f;

    /// <summary>How far the hero stands from the middle of the screen, as a share of its height.</summary>
    public const float HeroScreenOffsetRatio = 13f / ReferenceHeight;

    public static float PxToUnits(float px) => px / PixelsPerUnit;

    public static float HtmlPxToUnits(float htmlPx) => htmlPx / HtmlCellPx;

    /// <summary>The middle of a cell.</summary>
    public static Vector2 CellToWorld(CellPos cell) => cell.Center;

    /// <summary>The cell under a point of the world.</summary>
    public static CellPos WorldToCell(Vector2 world) => CellPos.Of(world);
}
