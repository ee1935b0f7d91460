using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Shrines.Hell;

/// <summary>Colours of the fires in the three sites of hell. Index 0 is ember, 1 is gold, and 2 is violet.</summary>
internal static class HellFire
{
    /// <summary>Colours of texts and of marks on maps, one for each site.</summary>
    public static readonly Color[] TextColors = [Color.Parse("#ffb070"), Color.Parse("#ffe08a"), Color.Parse("#ff9ad8")];

    public static readonly Color[] GlowColors = [new(1, 0.55f, 0.2f), new(1, 0.82f, 0.3f), new(0.92f, 0.35f, 0.7f)];

    public static readonly Color[] SparkColors = [Color.Parse("#ff8a2a"), Color.Parse("#ffcc3a"), Color.Parse("#e050a0")];

    public static readonly Color[] MoteColors = [Color.Parse("#fff0b0"), Color.Parse("#fffbe0"), Color.Parse("#ffe0f0")];

    public static readonly string[] ColorNames = ["ember", "gold", "violet"];
}
