using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>A row of strikes from above, each marked on the ground: the first where the hero is going, the others around him.</summary>
public abstract class EliteRain : EliteSkill
{
    /// <summary>Seconds between two strikes, and from a mark to its strike.</summary>
    public float gap, warn;
    public int count, rageCount;

    private int markedCount;

    protected int StrikeCount { get; private set; }

    /// <summary>All are marked and have struck.</summary>
    protected bool HaveAllStruck => markedCount >= StrikeCount && !WarnsBusy;

    protected void BeginRain() => (markedCount, StrikeCount, t) = (0, Rage ? rageCount : count, 0);

    /// <summary>Marks those that are due.</summary>
    /// <param name="s">What it knows.</param>
    /// <param name="leadSeconds">So many seconds ahead of the hero falls the first.</param>
    /// <param name="minDistancePx">The others fall farther from him than this.</param>
    /// <param name="maxDistancePx">But not as far as this.</param>
    /// <param name="radiusPx">How far one reaches.</param>
    /// <param name="strike">What happens at the marked place.</param>
    /// <param name="isSmooth">See <see cref="EliteSkill.Warn"/>.</param>
    protected void MarkDueStrikes(in MonsterSense sense, float leadSeconds, float minDistancePx, float maxDistancePx, float radiusPx, Action<Vector2> strike, bool isSmooth)
    {
        for (; markedCount < StrikeCount && t >= gap * markedCount; markedCount++)
        {
            var off = markedCount == 0 ? brain.HeroVel * leadSeconds : GetGroundDirection(Rand.Rules.NextFloat(0, MathF.Tau)) * (Rand.Rules.NextFloat(minDistancePx, maxDistancePx) * Px);
            Warn(sense.HeroPos + off, radiusPx, warn * W, strike, isSmooth);
        }
    }
}
