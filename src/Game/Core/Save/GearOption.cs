namespace Lampwarren.Game.Core.Save;

/// <summary>A random bonus of a piece of gear.</summary>
public sealed class GearOption
{
    /// <summary>Id of the raised property, such as "atk".</summary>
    public string Id = "";
    /// <summary>How much the bonus adds.</summary>
    public float V;
}
