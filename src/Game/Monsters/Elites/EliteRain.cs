using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>A row of strikes from above, each marked on the ground: the first where the hero is going, the others around him.</summary>
public abstract class EliteRain : EliteSkill
{
    /// <summary>Seconds between two strikes, and from a mark to its strike.</summary>
    public float gap, warn;
    public int count, rageCount;

    private int n;

    protected int Total { get; private set; }

    /// <summary>All are marked and have struck.</summary>
    protected bool AllDown => n >= Total && !WarnsBusy;

    protected void BeginRain() => (n, Total, t) = (0, Rage ? rageCount : count, 0);

    /// <summary>Marks those that are due.</summary>
    /// <param name="s">What it knows.</param>
    /// <param name="lead">So many seconds ahead of the hero falls the first.</param>
    /// <param name="nearPx">The others fall farther from him than this.</param>
    /// <param name="farPx">But not as far as this.</param>
    /// <param name="rPx">How far one reaches.</param>
    /// <param name="strike">What happens at the marked place.</param>
    /// <param name="smooth">See <see cref="EliteSkill.Warn"/>.</param>
    protected void Rain(in MonsterSense s, float lead, float nearPx, float farPx, float rPx, Action<Vector2> strike, bool smooth)
    {
        for (; n < Total && t >= gap * n; n++)
        {
            var off = n == 0 ? brain.HeroVel * lead : Flat(Rand.Rules.NextFloat(0, MathF.Tau)) * (Rand.Rules.NextFloat(nearPx, farPx) * Px);
            Warn(s.HeroPos + off, rPx, warn * W, strike, smooth);
        }
    }
}
