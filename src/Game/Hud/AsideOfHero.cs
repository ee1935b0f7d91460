using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Hud;

/// <summary>Moves a notice of the display up or down, whichever is nearer, so that the hero isn't behind it.</summary>
internal struct AsideOfHero
{
    private const float Rate = 14;

    private float aside;

    /// <summary>How far it stands aside in this frame, in design pixels. It doesn't change sides: it would cross him.</summary>
    /// <param name="camera">The field's.</param>
    /// <param name="box">Where it would be, in the world.</param>
    /// <param name="appears">It wasn't there in the last frame.</param>
    public float Step(FieldCamera camera, in Rect box, bool appears)
    {
        if (appears) aside = 0;
        var (up, down) = (HeroRoom.Clear(box), HeroRoom.Clear(box, below: true));
        var goal = (aside > 0 || aside == 0 && up < -down ? up : down) / camera.UnitsPerRefPx;
        return aside = appears ? goal : float.Lerp(aside, goal, 1 - MathF.Exp(-Rate * Clock.UnscaledDelta));
    }
}
