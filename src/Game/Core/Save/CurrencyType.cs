/*
 * Selects a balance in CurrencyData, which treats every value except Gem as gold.
 */
namespace Lampwarren.Game.Core.Save;

public enum CurrencyType
{
    Gold = 0,
    Gem = 1,
}
