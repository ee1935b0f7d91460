namespace Lampwarren.Game.Bosses.Sanctuary;

/// <summary>State of the judgement from the sky: three strikes, each on the whole floor except one cell. Times are seconds since it began.</summary>
internal sealed class SkyState
{
    // Some values have two names: a short one, kept for compatibility, and a clear one below it.
    public float T { get; set; }
    public float ElapsedSeconds { get => T; set => T = value; }
    public float Fired { get; set; } = -9;
    public float LastStrikeTime { get => Fired; set => Fired = value; }
    public float SecondsSinceStrike => T - Fired;

    /// <summary>Time at which the boss will land. It is 0 until the last strike, which sets it.</summary>
    public float LandAt { get; set; }
    public float BossLandingTime { get => LandAt; set => LandAt = value; }
    public bool IsLandingPlanned => LandAt > 0;

    /// <summary>Number of strikes that have come. It is also the index of the next strike.</summary>
    public int Done { get; set; }
    public int StrikesDone { get => Done; set => Done = value; }

    /// <summary>Seconds until the next strike, rounded up, when the countdown last ticked.</summary>
    public int LastN { get; set; } = -1;
    public int LastCountdownNumber { get => LastN; set => LastN = value; }

    /// <summary>Index of the strike for which the rumble was played last.</summary>
    public int Charged { get; set; } = -1;
    public int LastAnnouncedStrikeIndex { get => Charged; set => Charged = value; }

    /// <summary>Cells that are safe, one for each strike.</summary>
    public required (int X, int Y)[] SafeCells { get; init; }

    public List<Scorch> Fx { get; } = [];
    public List<Scorch> BurntCells => Fx;

    internal sealed class Scorch
    {
        public required (int X, int Y) BurntCell { get; init; }
        public required Vector2[][] Cracks { get; init; }

        public float T { get; set; }
        public float Age { get => T; set => T = value; }
    }
}
