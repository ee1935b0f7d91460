using Lampwarren.Game.Core.Ads;

namespace Lampwarren.Game.Rules;

/// <summary>What it costs in gems to have something at once. Reviving and boss rewards grow dearer with each payment of a day.</summary>
public static class GemPrice
{
    public const string Furnace = "furnace";
    public const string Boss = "boss";
    public const string Revive = "revive";

    /// <summary>For each minute begun.</summary>
    public const int FurnacePerMin = 3;

    /// <summary>The price of this action now.</summary>
    public static int Now(string key)
    {
        var used = AdService.GemUsed(key);
        return key == Boss ? BossAt(used) : ReviveAt(used);
    }

    public static int BossAt(int used) => Math.Min(100, 20 + 20 * used);

    public static int ReviveAt(int used) => 30 << Math.Min(used, 3);

    /// <summary>To end all smelting that has so many seconds left.</summary>
    public static int FurnaceAt(float leftSec)
    {
        var minutes = MathF.Ceiling(leftSec / 60);
        return FurnacePerMin * (float.IsFinite(minutes) ? Math.Max(1, (int)minutes) : 1);
    }

    /// <summary>To roll so many options of a piece of gear again.</summary>
    public static int OptionAt(int count) => count switch
    {
        < 2 => 20,
        2 => 40,
        3 => 80,
        _ => 150,
    };
}
