using System.Runtime.InteropServices;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Hero.Staff;

// Draws the spells of the staff: the light of the spell that the hero casts now, the entities that spells have created, and the particles.
public sealed partial class HeroStaff
{
    private BossPaint? painter;
    private bool hasEffectOnScreen;

    protected override void OnLateUpdate()
    {
        var isCastVisible = cast is { IsDone: false, IsStaffTipKnown: true };
        if (!isCastVisible && entities.Count == 0 && particles.Count == 0)
        {
            if (hasEffectOnScreen) painter!.Clear();
            hasEffectOnScreen = false;
            return;
        }
        painter ??= BossPaint.Create("StaffPaint", Object.Parent ?? SceneTree.Scene);
        hasEffectOnScreen = true;
        painter.BeginFrame();
        // Floor is the layer below all figures, Over the one above them.
        foreach (var entity in entities) entity.DrawGround(painter.Floor);
        if (isCastVisible) cast!.Spell.Draw(cast, painter.Over);
        foreach (ref readonly var particle in CollectionsMarshal.AsSpan(particles)) SpellShapes.DrawParticle(painter.Over, particle);
        foreach (var entity in entities) entity.Draw(painter);
        painter.EndFrame();
    }
}
