namespace Lampwarren.Game.Core.Ads;

/// <param name="Ecpm">What a thousand showings bring, in US dollars.</param>
public sealed record AdInfo(double Ecpm);
