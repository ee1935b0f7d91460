namespace Lampwarren.Game.Core.Save;

/// <summary>A place that the player marked on the map and can travel to.</summary>
public sealed class Waypoint
{
    public string Name = "";
    public float X;
    public float Y;
}
