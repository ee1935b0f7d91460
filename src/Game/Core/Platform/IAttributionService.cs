namespace Lampwarren.Game.Core.Platform;

/// <summary>A service that reports where players come from and what they spend.</summary>
public interface IAttributionService
{
    void Start(string devKey, string appId);

    void StartTracking();

    /// <summary>Sets the currency for all purchases that are reported afterwards.</summary>
    void SetCurrency(string code);

    void Send(string name, IReadOnlyDictionary<string, string>? parameters);

    /// <param name="network">The ad service that showed the ad.</param>
    void ReportAdRevenue(string network, string currency, double amount, IReadOnlyDictionary<string, string> parameters);
}
