using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses.Sanctuary;

// The judgement from the sky: the boss disappears into the sky, and three strikes follow. The floor is divided into nine cells. For each strike,
// another cell is safe. A card above the hero's head shows these three cells in their order, and then fades, so the player has to memorize it.
// Each strike kills a hero who isn't in its safe cell.
//
// States: "skyOut" (the boss disappears), "sky" (the strikes come) and "skyIn" (it lands again).
public sealed partial class SanctuaryBrain
{
    private const int StrikeCount = 3;
    private const float VanishIntoSkySeconds = 0.8f;

    /// <summary>The grid and the card appear during this time. Then the countdown to the first strike begins.</summary>
    private const float SecondsBeforeCountdown = 0.5f;

    private const float MemorizeSeconds = 5;
    private const float SafeCellCardFadeStartSeconds = 2;
    private const float SafeCellCardFadeEndSeconds = 4;
    private const float StrikeIntervalSeconds = 3.5f;
    private const float StrikeChargeSeconds = 0.5f;
    private const float StrikeLightSeconds = 0.7f;
    private const float BurntCellSeconds = 1.4f;
    private const float SecondsFromStrikesToLandingWarning = 0.6f;
    private const float LandingWarningSeconds = 1.1f;
    private const float LandingRadiusFactor = 1.25f;
    private const float LandingDamageFactor = 1;

    private static readonly (int X, int Y) MiddleCell = (1, 1);

    private static readonly float CellWidth = Area.Width / 3, CellHeight = Area.Height / 3;

    // The present judgement from the sky, or null.
    private SkyState? sky;

    // While the boss is out of sight, the camera follows only the hero, so that the card above his head is completely visible.
    public override bool IsBossOutOfSight() => Boss.State is "skyOut" or "sky";

    private Disc LandingArea => new(ArenaCenter, LandingRadiusFactor * BossFootprintRadii.X);

    private bool IsInSky => Boss.State is "skyOut" or "sky" or "skyIn";

    internal static (int X, int Y) GetCell(float x, float y) =>
        (Math.Clamp((int)MathF.Floor((x - Area.Left) / CellWidth), 0, 2), Math.Clamp((int)MathF.Floor((y - Area.Bottom) / CellHeight), 0, 2));

    internal static Vector2 CellMid((int X, int Y) cell) => new(Area.Left + (cell.X + 0.5f) * CellWidth, Area.Bottom + (cell.Y + 0.5f) * CellHeight);

    internal IReadOnlyList<(int X, int Y)>? SafeCells => sky?.SafeCells;
    internal int StrikesDone => sky?.Done ?? 0;

    private static float GetSecondsBeforeStrike(int strike) => SecondsBeforeCountdown + MemorizeSeconds + strike * StrikeIntervalSeconds;

    /// <summary>Whether the hero has barely enough time to run between two cells. They are two cells apart, but not in opposite corners.</summary>
    private static bool CanHeroBarelyReachInTime((int X, int Y) from, (int X, int Y) to)
    {
        var (dx, dy) = (Math.Abs(from.X - to.X), Math.Abs(from.Y - to.Y));
        return Math.Max(dx, dy) == 2 && Math.Min(dx, dy) < 2;
    }

    private void BeginJudgementAttack()
    {
        SetState("skyOut", VanishIntoSkySeconds);
        Boss.Anim("Idle");
        BurstSparks(Boss.X, Boss.Y + 0.5f * Boss.Def.Height, count: 14);
        Boss.Shake(strength: 0.1f);
        GameSfx.Play("blinkOut");
        GameSfx.Play("darkDrone");
    }

    private void VanishIntoSky()
    {
        var progress = 1 - StateSecondsLeft / VanishIntoSkySeconds;
        Boss.HiddenBodyShare = Clamp(progress * progress, 0, 1);
        if (StateSecondsLeft <= 0) BeginStrikes();
    }

    private (float X, float Y) GetSkyScale()
    {
        if (Boss.State == "skyOut") return GetVanishingScale(1 - StateSecondsLeft / VanishIntoSkySeconds);
        var size = GetAppearingScale(Clamp(1 - StateSecondsLeft / ReappearSeconds, 0, 1));
        return (size, size);
    }

    private void BeginStrikes()
    {
        // For each strike, the hero has to run to another cell, which he can barely reach in time.
        (int X, int Y)[] cells = [.. Enumerable.Range(0, 9).Select(static i => (i / 3, i % 3))];
        var heroCell = GetCell(HeroPosition.X, HeroPosition.Y);
        var first = PickCell(c => c != heroCell && c != MiddleCell);
        var second = PickCell(c => CanHeroBarelyReachInTime(first, c));
        var third = PickCell(c => CanHeroBarelyReachInTime(second, c) && c != first);
        sky = new SkyState { SafeCells = [first, second, third] };
        SetState("sky", LongerThanAnyAttackSeconds);
        Boss.HiddenBodyShare = 1;

        (int X, int Y) PickCell(Func<(int X, int Y), bool> isAllowed)
        {
            (int X, int Y)[] allowed = [.. cells.Where(isAllowed)];
            return allowed[RandInt(0, allowed.Length)];
        }
    }

    private void UpdateSky(SkyState state, float dt)
    {
        UpdateStrikeLight(state, dt);
        if (state.StrikesDone < StrikeCount) UpdateCountdown(state);
        if (Boss.State == "skyIn") UpdateReappearing();
        else if (state.IsLandingPlanned && state.ElapsedSeconds >= state.BossLandingTime) Land();
    }

    private static void UpdateStrikeLight(SkyState state, float dt)
    {
        state.ElapsedSeconds += dt;
        foreach (var mark in state.BurntCells) mark.Age += dt;
    }

    private void UpdateCountdown(SkyState state)
    {
        var secondsLeft = GetSecondsBeforeStrike(state.StrikesDone) - state.ElapsedSeconds;
        var number = (int)MathF.Ceiling(secondsLeft);
        if (state.ElapsedSeconds >= SecondsBeforeCountdown && number != state.LastCountdownNumber)
        {
            state.LastCountdownNumber = number;
            GameSfx.Play("tick");
        }
        if (secondsLeft <= 0) StrikeUnsafeCells(state);
        else if (secondsLeft < StrikeChargeSeconds) UpdateStrikeWarning(state);
    }

    private void UpdateStrikeWarning(SkyState state)
    {
        Boss.Shake(strength: 0.12f);
        var hasPlayedRumble = state.LastAnnouncedStrikeIndex == state.StrikesDone;
        if (hasPlayedRumble) return;
        state.LastAnnouncedStrikeIndex = state.StrikesDone;
        GameSfx.Play("rumble", volume: 0.8f);
    }

    private void StrikeUnsafeCells(SkyState state)
    {
        var safeCell = state.SafeCells[state.StrikesDone];
        state.StrikesDone++;
        state.LastStrikeTime = state.ElapsedSeconds;
        Boss.Shake(strength: 1);
        GameSfx.Play("judgeBeam");
        for (var x = 0; x < 3; x++)
        {
            for (var y = 0; y < 3; y++)
                if ((x, y) != safeCell) BurnCell(state, (x, y));
        }
        var isLastStrike = state.StrikesDone == StrikeCount;
        if (isLastStrike) state.BossLandingTime = state.ElapsedSeconds + SecondsFromStrikesToLandingWarning + LandingWarningSeconds;
        var isHeroStruck = !Boss.IsIgnoringHero && GetCell(HeroPosition.X, HeroPosition.Y) != safeCell;
        // Smite takes all of the hero's hit points, even while he is invincible after another hit.
        if (isHeroStruck) GameField.Instance?.HeroHealth?.Smite(Boss.ArenaToWorld(HeroPosition));
    }

    private void BurnCell(SkyState state, (int X, int Y) cell)
    {
        var middle = CellMid(cell);
        Boss.Burst(middle.X, middle.Y, radiusX: 0.4f * CellWidth, radiusY: 0.3f * CellHeight, count: 8, size: 230);
        Boss.Chips(middle.X, middle.Y, count: 7, force: 1.5f);
        Boss.Puff(middle.X + RandForVisuals(-60, 60), middle.Y + RandForVisuals(-40, 40), size: 200, life: 0.8f,
            velocityX: RandForVisuals(-60, 60), velocityY: 80);
        state.BurntCells.Add(new SkyState.Scorch { BurntCell = cell, Cracks = [.. Enumerable.Range(0, 4).Select(_ => CreateCrack(middle))] });
    }

    private static Vector2[] CreateCrack(Vector2 from)
    {
        var angle = RandForVisuals(0, MathF.Tau);
        return [.. Enumerable.Range(0, 5).Select(i =>
            from + new Vector2(38 * i * MathF.Cos(angle + RandForVisuals(-0.4f, 0.4f)), 30 * i * MathF.Sin(angle + RandForVisuals(-0.4f, 0.4f))))];
    }

    private void Land()
    {
        SetState("skyIn", ReappearSeconds);
        (Boss.X, Boss.Y) = (ArenaCenter.X, ArenaCenter.Y);
        FaceHero();
        BurstSparks(Boss.X, Boss.Y + 0.5f * Boss.Def.Height, count: 18);
        Boss.Shake(strength: 0.5f);
        Boss.Ring(Boss.X, Boss.Y);
        var radius = LandingArea.R;
        Boss.Burst(Boss.X, Boss.Y, radiusX: 0.9f * radius, radiusY: 0.9f * radius * GroundYScale, count: 10, size: 200);
        Boss.Chips(Boss.X, Boss.Y, count: 8, force: 1.2f);
        GameSfx.Play("blinkIn");
        GameSfx.Play("slam");
        HitHeroIn(LandingArea, LandingDamageFactor);
    }

    private void UpdateReappearing()
    {
        Boss.HiddenBodyShare = Clamp(1 - GetSkyScale().X, 0, 1);
        if (StateSecondsLeft > 0) return;
        Boss.HiddenBodyShare = 0;
        sky = null;
        EndCast();
    }
}
