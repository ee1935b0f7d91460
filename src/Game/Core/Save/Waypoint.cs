namespace Lampwarren.Game.Core.Save;

public sealed class Waypoint
{
    public string Name = "";
    public float X;
    public float Y;
}
