namespace Lampwarren.Game.Hazards;

// What the hero's blows do to hazards.
public sealed partial class FieldHazards
{
    /// <summary>A shrine's bush became pure.</summary>
    public Action<Hz>? OnPure { get; set; }

    /// <summary>A shrine's statue was turned.</summary>
    public Action<Hz>? OnRotate { get; set; }

    /// <summary>Whether a shrine's statue looks where it must.</summary>
    public Func<Hz, bool>? StatueAligned { get; set; }

    /// <summary>A blow at one hazard; what it does depends on the kind.</summary>
    /// <param name="h">The hazard.</param>
    /// <param name="staff">The hero holds a staff.</param>
    public bool Strike(Hz h, bool staff) => false;

    /// <summary>Strikes every hazard around a point; whether any of them took it.</summary>
    public bool StrikeAt(float x, float y, float r, bool staff) => false;
}
