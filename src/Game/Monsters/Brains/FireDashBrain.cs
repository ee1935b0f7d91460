using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Hazards;

namespace Lampwarren.Game.Monsters.Brains;

/// <summary>Burns the ground it charges over, and ends in a ring of fire.</summary>
public sealed class FireDashBrain : DashBrain
{
    private const float TrailEvery = 0.45f;

    private static readonly Color Fire0 = Color.FromBytes(255, 106, 42), Fire1 = Color.FromBytes(255, 208, 74),
        Orange = Color.FromBytes(255, 150, 60);

    private float trail;

    protected override Color? HitColor => Orange;

    protected override void OnDashStep(float step)
    {
        trail += step;
        if (trail < TrailEvery) return;
        trail = 0;
        FieldPools.Instance?.AddPool(FieldPools.Kind.Fire, m.Position, 36.288f, 2.2f, Share(0.3f), Fire0, Fire1);
    }

    protected override void OnDashEnd(bool hit)
    {
        trail = 0;
        FieldPools.Instance?.AddRing(m.Position, 18, 138.24f, 0.55f, Share(0.6f), Fire0);
    }

    private int Share(float of) => Math.Max(1, (int)MathF.Round(m.Stats.attack * of));
}
