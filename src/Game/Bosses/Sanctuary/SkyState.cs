namespace Lampwarren.Game.Bosses.Sanctuary;

/// <summary>A judgement from the sky: three blows, each of which spares one cell of the floor.</summary>
internal sealed class SkyState
{
    /// <summary>Since the seer vanished.</summary>
    public float T { get; set; }

    /// <summary>When the last blow fell.</summary>
    public float Fired { get; set; } = -9;

    /// <summary>When it comes back down; 0 while that isn't known.</summary>
    public float LandAt { get; set; }

    /// <summary>How many blows have fallen.</summary>
    public int Done { get; set; }

    /// <summary>The number that ticked last.</summary>
    public int LastN { get; set; } = -1;

    /// <summary>Of which blow the rumble was heard.</summary>
    public int Charged { get; set; } = -1;

    /// <summary>The cells that are spared, one after another.</summary>
    public required (int X, int Y)[] Plan { get; init; }

    /// <summary>Burnt cells.</summary>
    public List<Scorch> Fx { get; } = [];

    internal sealed class Scorch
    {
        public required (int X, int Y) Cell { get; init; }
        public required Vector2[][] Cracks { get; init; }
        public float T { get; set; }
    }
}
