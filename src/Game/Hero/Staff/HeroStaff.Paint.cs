using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Hero.Staff;

// All of it is painted anew in each frame.
public sealed partial class HeroStaff
{
    private BossPaint? paint;
    private bool painted;

    protected override void OnLateUpdate()
    {
        var marks = cast is { Done: false, HasTip: true };
        if (!marks && things.Count == 0 && bits.Count == 0)
        {
            if (painted) paint!.Clear();
            painted = false;
            return;
        }
        paint ??= BossPaint.Create("StaffPaint", Object.Parent ?? SceneTree.Scene);
        painted = true;
        paint.BeginFrame();
        foreach (var thing in things) thing.DrawGround(paint.Floor);
        if (marks) cast!.Spell.Draw(cast, paint.Over);
        foreach (ref readonly var bit in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(bits)) SpellShapes.Draw(paint.Over, bit);
        foreach (var thing in things) thing.Draw(paint);
        paint.EndFrame();
    }
}
