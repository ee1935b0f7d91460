/*
 * Shows one lair mark in either its beaten or its unbeaten look, which MapPopup's MarkLair sets
 * through a single call each time the marks are placed.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Hud.WorldMap;

/// <summary>The mark of a boss's lair, with the boss's face.</summary>
public sealed class MapBoss : UiElement
{
    private static readonly Color RingColor = PixelUi.Hex(0xFF4A3A), BeatenRingColor = PixelUi.Hex(0xB8B0C4), BackColor = PixelUi.Hex(0x3A1E24),
        BeatenBackColor = PixelUi.Hex(0x4A4252), BeatenFaceTint = new(0.62f, 0.6f, 0.66f);

    public Image glow = null!, bg = null!, face = null!, ring = null!, check = null!;

    /// <summary>
    /// The pool may hand this object to another lair at the next drawing, so each property that
    /// depends on the arguments is set in both cases, never left as it was.
    /// </summary>
    public void Place(Vector2 position, float radius, Sprite? sprite, bool isBeaten)
    {
        Area.Position = position;
        Area.Size = new Vector2(2 * radius);
        glow.Object.IsActive = !isBeaten;
        bg.Color = isBeaten ? BeatenBackColor : BackColor;
        face.Sprite = sprite;
        // MarkLair passes null if the boss has no icon; the mark then keeps its background and
        // ring.
        face.Object.IsActive = sprite != null;
        face.Color = isBeaten ? BeatenFaceTint : Color.White;
        ring.Color = isBeaten ? BeatenRingColor : RingColor;
        check.Object.IsActive = isBeaten;
    }
}
