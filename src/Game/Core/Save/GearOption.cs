namespace Lampwarren.Game.Core.Save;

public sealed class GearOption
{
    public string Id = "";
    public float V;
}
