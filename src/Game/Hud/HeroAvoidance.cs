using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Hud;

/// <summary>Moves a notice of the display up or down, whichever is nearer, so that the hero isn't behind it.</summary>
internal struct HeroAvoidance
{
    private const float MoveRate = 14;

    private float shift;

    /// <summary>How far it stands aside in this frame, in design pixels. It doesn't change sides: it would cross him.</summary>
    /// <param name="camera">The field's.</param>
    /// <param name="box">Where it would be, in the world.</param>
    /// <param name="isNew">It wasn't there in the last frame.</param>
    public float UpdateShift(FieldCamera camera, in Rect box, bool isNew)
    {
        if (isNew) shift = 0;
        var (up, down) = (HeroRoom.Clear(box), HeroRoom.Clear(box, below: true));
        var goal = (shift > 0 || shift == 0 && up < -down ? up : down) / camera.UnitsPerRefPx;
        return shift = isNew ? goal : float.Lerp(shift, goal, 1 - MathF.Exp(-MoveRate * Clock.UnscaledDelta));
    }
}
