namespace Lampwarren.Game.Core.Ads;

/// <param name="IncomeFromThousandAds">The income from showing the ad a thousand times, in US dollars.</param>
public sealed record AdInfo(double IncomeFromThousandAds);
