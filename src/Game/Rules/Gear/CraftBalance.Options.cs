using System.Collections.Immutable;
using System.Globalization;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Rules.Gear;

// What the options of a piece are worth, and how new ones are rolled.
public static partial class CraftBalance
{
    private const int TopOptionLv = 5;

    public static ImmutableArray<Option> Options { get; } =
    [
        new("atk",     "%",   4),
        new("aspd",    "%",   3),
        new("crit",    "%",   3),
        new("critDmg", "%",   8),
        new("range",   "%",   4),
        new("hp",      "%",   5),
        new("guard",   "%",   3),
        new("inv",     "sec", 0.1f),
        new("dash",    "sec", -0.3f) { AccOnly = true },
        new("speed",   "%",   3),
        new("mine",    "%",   4) { Fixed = true },
    ];

    /// <summary>The option level of a tier: one more every second tier.</summary>
    public static int Band(int g) => Math.Clamp((Math.Max(g, 1) + 1) / 2, 1, TopOptionLv);

    public static List<GearOption> RollOptions(int g, int count, bool acc) => RollOptionsLv(Band(g), count, acc);

    /// <summary>Random options of a level, each at most once; fewer when there aren't so many.</summary>
    public static List<GearOption> RollOptionsLv(int lv, int count, bool acc)
    {
        var left = Options.Where(o => !o.Fixed && (acc || !o.AccOnly)).ToList();
        var rolled = new List<GearOption>();
        while (rolled.Count < count && left.Count > 0)
        {
            var option = left[Rand.Rules.NextInt(0, left.Count)];
            left.Remove(option);
            rolled.Add(new GearOption { Id = option.Id, V = RollValue(option, Math.Clamp(lv, 1, TopOptionLv)) });
        }
        return rolled;
    }

    /// <summary>An option as the player reads it: "Attack +7%".</summary>
    public static string OptText(GearOption option) => OptText(option.Id, option.V);

    public static string OptText(string id, float v)
    {
        foreach (var row in Options)
            if (row.Id == id)
                return string.Format(CultureInfo.InvariantCulture, "{0} {1}{2:0.#}{3}", row.Name, v > 0 ? "+" : "", v, row.Unit);
        return id;
    }

    private static float RollValue(Option option, int lv)
    {
        var value = option.Step * lv * Rand.Rules.NextFloat(0.7f, 1.3f);
        if (!option.IsSec) return Math.Max(1, MathF.Round(value));
        value = MathF.Round(value * 10) / 10;
        return value == 0 ? option.Step : value;
    }
}
