namespace Lampwarren.Game.Core.Save;

/// <summary>A random bonus of a piece of gear.</summary>
public sealed class GearOption
{
    /// <summary>Id of the raised property, such as "atk", and how much the bonus adds to it.</summary>
    public string Id = "";
    public float V;
}
