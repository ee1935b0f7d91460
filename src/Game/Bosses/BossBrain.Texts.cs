using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;

namespace Lampwarren.Game.Bosses;

// Texts of a fight. They are moved to where the player can read them: on the screen, and not behind the HUD.
public abstract partial class BossBrain
{
    // Parts of the view that the health bar and the on-screen joystick cover, and the margin on both sides. All are shares of the view's size.
    private const float ViewShareUnderHealthBar = 0.17f;
    private const float ViewShareUnderJoystick = 0.29f;
    private const float SideMarginInViewWidths = 0.02f;

    /// <summary>Value of <see cref="AreaNotCoveredByHud"/> while there is no camera.</summary>
    private static readonly Rect UnlimitedArea = Rect.FromEdges(-1e6f, -1e6f, 1e6f, 1e6f);

    /// <summary>Part of the arena that the player sees between the health bar and the on-screen joystick.</summary>
    protected Rect AreaNotCoveredByHud
    {
        get
        {
            if (GameField.Instance?.FieldCamera?.Camera.View is not { } view) return UnlimitedArea;
            var (low, high) = (Boss.WorldToArena(view.Min), Boss.WorldToArena(view.Max));
            var size = high - low;
            var margin = SideMarginInViewWidths * size.X;
            return Rect.FromEdges(low.X + margin, low.Y + ViewShareUnderJoystick * size.Y, high.X - margin, high.Y - ViewShareUnderHealthBar * size.Y);
        }
    }

    /// <summary>Draws a text at a position, or at the nearest one where all of it can be read.</summary>
    /// <param name="text">Can contain tags.</param>
    /// <param name="y">Lower edge of the letters.</param>
    /// <param name="color">Colour of everything that no tag colours.</param>
    protected void DrawTextInView(BossPaint.Layer layer, string text, float x, float y, float size, Color color) =>
        layer.Text(text, x, y, size, color, AreaNotCoveredByHud);

    /// <summary>Moves the middle of a group of things as little as possible, so that the whole group is visible.</summary>
    protected Vector2 MoveIntoView(Vector2 middle, Vector2 halfSize)
    {
        var free = AreaNotCoveredByHud;
        return Clamp(middle, Rect.FromEdges(free.Left + halfSize.X, free.Bottom + halfSize.Y, free.Right - halfSize.X, free.Top - halfSize.Y));
    }

    /// <summary>Moves a box below the hero if it would cover him.</summary>
    protected Rect MoveOffHero(in Rect box)
    {
        var (low, high) = (Boss.ArenaToWorld(box.Min), Boss.ArenaToWorld(box.Max));
        var shift = HeroBounds.GetVerticalShiftOffHero(Rect.FromEdges(low.X, low.Y, high.X, high.Y), isBelowHero: true);
        return box.Move(new(0, shift * GameUnits.HtmlCellPx));
    }

    /// <summary>Moves a box up or down if it would cover the hero or a text. Call this in each frame: otherwise texts can cover the box.</summary>
    protected Rect MoveOffTexts(in Rect box)
    {
        var (low, high) = (Boss.ArenaToWorld(box.Min), Boss.ArenaToWorld(box.Max));
        return box.Move(new(0, OverlayLayout.ReserveAndGetUpwardShift(this, Rect.FromEdges(low.X, low.Y, high.X, high.Y)) * GameUnits.HtmlCellPx));
    }
}
