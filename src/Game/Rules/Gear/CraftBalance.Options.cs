using System.Collections.Immutable;
using System.Globalization;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Rules.Gear;

// Gear options (the bonuses of a piece): which there are, how new ones are rolled, and how they are written.
public static partial class CraftBalance
{
    private const int MaxOptionLevel = 5;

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

    /// <summary>Returns the option level of a tier. It rises by one with every second tier.</summary>
    public static int Band(int tier) => Math.Clamp((Math.Max(tier, 1) + 1) / 2, 1, MaxOptionLevel);

    public static List<GearOption> RollOptions(int tier, int count, bool isAccessory) => RollOptionsLv(Band(tier), count, isAccessory);

    /// <summary>Rolls different options (bonuses) for a piece of gear. A higher option level, from 1 to 5, makes them stronger.</summary>
    /// <param name="count">Number of options. If fewer exist, the piece gets all of them.</param>
    public static List<GearOption> RollOptionsLv(int optionLevel, int count, bool isAccessory)
    {
        var remaining = Options.Where(o => !o.Fixed && (isAccessory || !o.AccOnly)).ToList();
        var rolled = new List<GearOption>();
        while (rolled.Count < count && remaining.Count > 0)
        {
            var option = remaining[Rand.Gameplay.NextInt(0, remaining.Count)];
            remaining.Remove(option);
            rolled.Add(new GearOption { Id = option.Id, V = RollValue(option, Math.Clamp(optionLevel, 1, MaxOptionLevel)) });
        }
        return rolled;
    }

    /// <summary>Returns an option as the player reads it, for example "Attack +7%".</summary>
    public static string OptText(GearOption option) => OptText(option.Id, option.V);

    public static string OptText(string id, float value)
    {
        foreach (var row in Options)
            if (row.Id == id)
                return string.Format(CultureInfo.InvariantCulture, "{0} {1}{2:0.#}{3}", row.Name, value > 0 ? "+" : "", value, row.Unit);
        return id;
    }

    /// <summary>
    /// Rolls a value that is up to 30 % smaller or larger than usual for the level. Seconds are rounded to tenths, per cent to whole
    /// numbers, and neither becomes 0.
    /// </summary>
    private static float RollValue(Option option, int optionLevel)
    {
        var value = option.Step * optionLevel * Rand.Gameplay.NextFloat(0.7f, 1.3f);
        if (!option.IsSec) return Math.Max(1, MathF.Round(value));
        value = MathF.Round(value * 10) / 10;
        return value == 0 ? option.Step : value;
    }
}
