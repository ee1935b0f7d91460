using System.Runtime.InteropServices;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Hero.Staff;

// Draws the spells of the staff: the light of the spell that the hero casts now, the entities that spells have created, and the particles.
public sealed partial class HeroStaff
{
    private BossPaint? spellPainter;
    private bool hasEffectOnScreen;

    protected override void OnLateUpdate()
    {
        var isCastVisible = cast is { IsDone: false, IsStaffTipKnown: true };
        if (!isCastVisible && entities.Count == 0 && particles.Count == 0)
        {
            if (hasEffectOnScreen) spellPainter!.Clear();
            hasEffectOnScreen = false;
            return;
        }
        spellPainter ??= BossPaint.Create("StaffPaint", Object.Parent ?? SceneTree.SceneRoot);
        hasEffectOnScreen = true;
        spellPainter.BeginFrame();
        // Floor is the layer below all figures, Over the one above them.
        foreach (var entity in entities) entity.DrawGround(spellPainter.Floor);
        if (isCastVisible) cast!.Spell.Draw(cast, spellPainter.Over);
        foreach (ref readonly var particle in CollectionsMarshal.AsSpan(particles)) SpellShapes.DrawParticle(spellPainter.Over, particle);
        foreach (var entity in entities) entity.Draw(spellPainter);
        spellPainter.EndFrame();
    }
}
