namespace Lampwarren.Game.Core.Save;

/// <summary>A random bonus of a piece of gear: the id of the raised property, such as "atk", and how much the bonus adds to it.</summary>
public sealed class GearOption
{
    public string Id = "";
    public float V;
}
