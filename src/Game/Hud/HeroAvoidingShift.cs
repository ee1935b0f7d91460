using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Hud;

/// <summary>Moves a message of the HUD up or down, whichever is shorter, so that it doesn't cover the hero.</summary>
internal struct HeroAvoidingShift
{
    /// <summary>At this rate, a message covers half of the remaining distance to its new position in 0.05 seconds.</summary>
    private const float RemainingSlideDecayPerSecond = 14;

    private float upwardShiftPx;

    /// <summary>
    /// Returns how far the message is moved up in this frame, in design pixels. A message above the hero stays above him, and one below
    /// him stays below. Otherwise it would slide across him.
    /// </summary>
    /// <param name="box">The area that the message would have without moving, in the world.</param>
    /// <param name="isNew">True if the message wasn't shown in the last frame.</param>
    public float UpdateShift(FieldCamera camera, in Rect box, bool isNew)
    {
        if (isNew) upwardShiftPx = 0;
        var (up, down) = (HeroBounds.GetVerticalShiftOffHero(box), HeroBounds.GetVerticalShiftOffHero(box, isBelowHero: true));
        var wantedShift = (upwardShiftPx > 0 || upwardShiftPx == 0 && up < -down ? up : down) / camera.UnitsPerRefPx;
        return upwardShiftPx = isNew ? wantedShift
            : float.Lerp(upwardShiftPx, wantedShift, 1 - MathF.Exp(-RemainingSlideDecayPerSecond * Clock.UnscaledDeltaSeconds));
    }
}
