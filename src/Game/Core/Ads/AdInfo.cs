namespace Lampwarren.Game.Core.Ads;

/// <param name="Ecpm">The income from showing the ad a thousand times, in US dollars.</param>
public sealed record AdInfo(double Ecpm);
