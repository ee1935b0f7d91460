using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Queen;

// The first attack of a normal round: the queen shoots a fan of needles. The middle one flies straight at the hero.
public sealed partial class QueenBrain
{
    private const float MinShootingDistancePx = 373;
    private const float MaxShootingDistancePx = 438;
    private const float PauseAfterVolleySeconds = 0.45f;
    private const float NeedlePxPerSecond = 844;
    private const float NeedleRadiusPx = 23;
    private const float NeedleDamageFactor = 0.7f;
    private const float NeedleStartDistancePx = 65;

    private static readonly int[] NeedleVolleysByDifficulty = [1, 1, 2];
    private static readonly int[] NeedlesPerVolleyByDifficulty = [3, 5, 5];
    private static readonly float[] NeedleSpacingDegreesByDifficulty = [26, 22, 20];
    private static readonly float[] NeedleWarningSecondsByDifficulty = [1, 0.85f, 0.7f];

    private readonly List<Needle> needles = [];
    private float needleWarningSeconds = 1, aimAngle;
    private int needleVolleysLeft;

    private float WarningProgress => 1 - StateSecondsLeft / needleWarningSeconds;

    /// <summary>Returns where the queen lands before she shoots: a little away from the hero, even if he stands in a corner.</summary>
    private Vector2 PickShootingSpot()
    {
        for (var i = 0; i < 40; i++)
        {
            var spot = PickSpotAroundHero(MinShootingDistancePx, MaxShootingDistancePx);
            if (BossMoveArea.Contains(spot)) return spot;
        }
        // No free position was found. So land above the hero and beside him, on the side that is nearer to the middle of the arena.
        const float DistanceAboveHeroPx = 243;
        var hero = HeroPosition;
        var besideHero = hero.X < ArenaCenter.X ? hero.X + MinShootingDistancePx : hero.X - MinShootingDistancePx;
        return Clamp(new Vector2(besideHero, hero.Y + DistanceAboveHeroPx), BossMoveArea);
    }

    private void BeginNeedleVolleys()
    {
        needleVolleysLeft = NeedleVolleysByDifficulty[Difficulty];
        BeginVolleyWarning();
    }

    private void BeginVolleyWarning()
    {
        aimAngle = AngleToHero;
        FaceHero();
        SetState("fanWarn", NeedleWarningSecondsByDifficulty[Difficulty]);
        needleWarningSeconds = NeedleWarningSecondsByDifficulty[Difficulty];
        Boss.Anim("Idle");
        GameSfx.Play("buzzWarn");
    }

    private float GetNeedleAngle(int index) =>
        aimAngle + (index - (NeedlesPerVolleyByDifficulty[Difficulty] - 1) / 2f) * float.DegreesToRadians(NeedleSpacingDegreesByDifficulty[Difficulty]);

    private void ShootNeedles()
    {
        Boss.Replay("Skill");
        Boss.Shake(strength: 0.1f);
        GameSfx.Play("stingShot");
        for (var i = 0; i < NeedlesPerVolleyByDifficulty[Difficulty]; i++)
        {
            var angle = GetNeedleAngle(i);
            needles.Add(new Needle(GetPointAt(Boss.X, Boss.Y, angle, NeedleStartDistancePx), angle));
        }
        needleVolleysLeft--;
        SetState("fanGap", PauseAfterVolleySeconds);
    }

    private void UpdateNeedles(float dt)
    {
        for (var i = needles.Count - 1; i >= 0; i--)
        {
            var (at, flightAngle) = needles[i];
            // This is the strip of ground over which the needle flies in this frame. It hits the hero anywhere in it.
            var flown = Band.FromAngle(at, flightAngle, NeedlePxPerSecond * dt, NeedleRadiusPx);
            var hit = IsHeroIn(flown);
            if (hit) HurtHero(Boss.Atk * NeedleDamageFactor, flown.To.X, flown.To.Y);
            if (hit || !IsNearArena(flown.To, margin: 0)) needles.RemoveAt(i);
            else needles[i] = new(flown.To, flightAngle);
        }
    }

    private readonly record struct Needle(Vector2 Position, float FlightAngle);
}
