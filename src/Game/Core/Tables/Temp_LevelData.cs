namespace Lampwarren.Game.Core.Tables;

/// <summary>The experience that one level needs, and its rewards. This is a row of the example table <see cref="Temp_Level"/>.</summary>
public sealed class Temp_LevelData
{
    public int level { get; set; }
    public int exp { get; set; }
    public int reward_gem { get; set; }
    public int reward_energy { get; set; }
}
