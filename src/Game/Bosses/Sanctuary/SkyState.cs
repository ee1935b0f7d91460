namespace Lampwarren.Game.Bosses.Sanctuary;

/// <summary>
/// State of the judgement from the sky: three strikes, each of which hits the whole floor except one cell. Times are seconds. Moments are
/// measured by <see cref="T"/>.
/// </summary>
internal sealed class SkyState
{
    /// <summary>Time since the judgement began.</summary>
    public float T { get; set; }

    /// <summary>Moment of the last strike.</summary>
    public float Fired { get; set; } = -9;

    /// <summary>Moment in which the boss lands, or 0 before the last strike.</summary>
    public float LandAt { get; set; }

    /// <summary>Number of strikes that have come.</summary>
    public int Done { get; set; }

    /// <summary>Number of the countdown for which a tick was played last.</summary>
    public int LastN { get; set; } = -1;

    /// <summary>Index of the strike for which the rumble was played last.</summary>
    public int Charged { get; set; } = -1;

    /// <summary>Cells that are safe, one for each strike.</summary>
    public required (int X, int Y)[] SafeCells { get; init; }

    /// <summary>Cells that were hit and are still burnt.</summary>
    public List<Scorch> Fx { get; } = [];

    internal sealed class Scorch
    {
        public required (int X, int Y) Cell { get; init; }
        public required Vector2[][] Cracks { get; init; }
        public float T { get; set; }
    }
}
