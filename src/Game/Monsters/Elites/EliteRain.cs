using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>
/// Base class for skills that strike several marked spots from above. The first spot is ahead of the hero, the others are around him.
/// </summary>
public abstract class EliteRain : EliteSkill
{
    /// <summary>Seconds between two strikes.</summary>
    public float secondsBetweenStrikes;
    /// <summary>Seconds from the warning on the ground to the strike.</summary>
    public float warningSeconds;
    /// <summary>Number of strikes, normally and during the rage.</summary>
    public int normalStrikeCount, rageStrikeCount;

    /// <summary>Number of spots that have been marked so far.</summary>
    private int markedSpotCount;

    protected int StrikeCount { get; private set; }

    /// <summary>True when all spots have been marked and struck.</summary>
    protected bool HaveAllStruck => markedSpotCount >= StrikeCount && !WarnsBusy;

    protected void BeginRain() => (markedSpotCount, StrikeCount, SecondsInPhase) = (0, Rage ? rageStrikeCount : normalStrikeCount, 0);

    /// <summary>Marks the spots whose time has come. Each is struck when its warning is over.</summary>
    /// <param name="sense">Where the hero is.</param>
    /// <param name="aimAheadSeconds">The first spot is where the hero will be after this time.</param>
    /// <param name="minDistancePx">Smallest distance between the hero and the other spots.</param>
    /// <param name="maxDistancePx">Largest distance between the hero and the other spots.</param>
    /// <param name="radiusPx">Radius of a strike.</param>
    /// <param name="strike">Called with the position when the warning is over.</param>
    /// <param name="isWarningBlinking">See <see cref="EliteSkill.Warn"/>.</param>
    protected void MarkDueStrikes(in MonsterSense sense, float aimAheadSeconds, float minDistancePx, float maxDistancePx, float radiusPx,
        Action<Vector2> strike, bool isWarningBlinking)
    {
        for (; markedSpotCount < StrikeCount && SecondsInPhase >= secondsBetweenStrikes * markedSpotCount; markedSpotCount++)
        {
            var offset = markedSpotCount == 0
                ? brain.HeroVel * aimAheadSeconds
                : GetGroundDirection(Rand.Gameplay.NextFloat(0, MathF.Tau)) * (Rand.Gameplay.NextFloat(minDistancePx, maxDistancePx) * CellsPerPx);
            Warn(sense.HeroPos + offset, radiusPx, warningSeconds * WarningTimeFactor, strike, isWarningBlinking);
        }
    }
}
