using Lampwarren.Game.Core.Ads;

namespace Lampwarren.Game.Rules;

/// <summary>Prices in gems for having something at once instead of waiting or watching an ad.</summary>
public static class GemPrice
{
    public const string Furnace = "furnace";
    public const string Boss = "boss";
    public const string Revive = "revive";

    /// <summary>Price of each minute of smelting that is left. A minute that has begun counts in full.</summary>
    public const int FurnacePerMin = 3;

    /// <summary>Returns today's price of reviving or of a boss reward.</summary>
    /// <param name="action"><see cref="Revive"/> or <see cref="Boss"/>.</param>
    public static int Now(string action)
    {
        var used = AdService.GemUsed(action);
        return action == Boss ? BossAt(used) : ReviveAt(used);
    }

    public static int BossAt(int timesPaid) => Math.Min(100, 20 + 20 * timesPaid);

    /// <summary>Returns the price of reviving: 30 gems, doubled by each of the first three payments of the day.</summary>
    public static int ReviveAt(int timesPaid) => 30 << Math.Min(timesPaid, 3);

    /// <summary>Returns the price of finishing a smelting job now, when this time is left.</summary>
    public static int FurnaceAt(float secondsLeft)
    {
        var minutes = MathF.Ceiling(secondsLeft / 60);
        return FurnacePerMin * (float.IsFinite(minutes) ? Math.Max(1, (int)minutes) : 1);
    }

    /// <summary>Returns the price of new options for a piece of gear with this many options.</summary>
    public static int OptionAt(int optionCount) => optionCount switch
    {
        < 2 => 20,
        2 => 40,
        3 => 80,
        _ => 150,
    };
}
