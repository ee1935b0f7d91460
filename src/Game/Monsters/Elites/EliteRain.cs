using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Base class for skills that strike several marked spots from above. The first spot is ahead of the hero, the others are around him.</summary>
public abstract class EliteRain : EliteSkill
{
    public float secondsBetweenStrikes;
    /// <summary>Seconds from the warning on the ground to the strike.</summary>
    public float warningSeconds;
    public int normalStrikeCount, rageStrikeCount;

    private int markedSpotCount;

    protected int StrikeCount { get; private set; }

    /// <summary>True when all spots have been marked and struck.</summary>
    protected bool HasFinishedAllStrikes => markedSpotCount >= StrikeCount && !WarnsBusy;

    protected void BeginRain() => (markedSpotCount, StrikeCount, SecondsInPhase) = (0, Rage ? rageStrikeCount : normalStrikeCount, 0);

    /// <summary>Marks the spots whose time has come. Each is struck when its warning is over.</summary>
    /// <param name="aimAheadSeconds">The first spot is where the hero will be after this time.</param>
    protected void MarkDueStrikes(in MonsterSense sense, float aimAheadSeconds, float minHeroDistancePx, float maxHeroDistancePx,
        float radiusPx, Action<Vector2> strike, bool isWarningBlinking)
    {
        for (; markedSpotCount < StrikeCount && SecondsInPhase >= secondsBetweenStrikes * markedSpotCount; markedSpotCount++)
        {
            var offset = markedSpotCount == 0
                ? brain.HeroVel * aimAheadSeconds
                : GetScreenDirection(Rand.Gameplay.NextFloat(0, MathF.Tau))
                    * (Rand.Gameplay.NextFloat(minHeroDistancePx, maxHeroDistancePx) * CellsPerPx);
            Warn(sense.HeroPos + offset, radiusPx, warningSeconds * WarningTimeFactor, strike, isWarningBlinking);
        }
    }
}
