namespace Lampwarren.Game.Rules;

/// <summary>How the camp grows.</summary>
public static class CampLevels
{
    /// <summary>Side of the camp's square in cells.</summary>
    public static int Size(int lv) => lv <= 1 ? 8 : 12;
}
