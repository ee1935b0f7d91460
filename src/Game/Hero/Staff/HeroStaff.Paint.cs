using System.Runtime.InteropServices;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Hero.Staff;

// Draws the cast, the entities and the particles. All of them are drawn again in each frame.
public sealed partial class HeroStaff
{
    private BossPaint? paint;
    private bool hasPainted;

    protected override void OnLateUpdate()
    {
        var isCastVisible = cast is { IsDone: false, IsTipKnown: true };
        if (!isCastVisible && entities.Count == 0 && particles.Count == 0)
        {
            if (hasPainted) paint!.Clear();
            hasPainted = false;
            return;
        }
        paint ??= BossPaint.Create("StaffPaint", Object.Parent ?? SceneTree.Scene);
        hasPainted = true;
        paint.BeginFrame();
        foreach (var entity in entities) entity.DrawGround(paint.Floor);
        if (isCastVisible) cast!.Spell.Draw(cast, paint.Over);
        foreach (ref readonly var particle in CollectionsMarshal.AsSpan(particles)) SpellShapes.DrawParticle(paint.Over, particle);
        foreach (var entity in entities) entity.Draw(paint);
        paint.EndFrame();
    }
}
