namespace Lampwarren.Game.Core.Platform;

/// <summary>Tells where players come from and what they bring in.</summary>
public interface IAttributionService
{
    void Start(string devKey, string appId);

    void StartTracking();

    /// <summary>The currency of the purchases that are reported from now on.</summary>
    void SetCurrency(string code);

    void Send(string name, IReadOnlyDictionary<string, string>? ps);

    /// <summary>Reported as the income of a mediation service of one's own.</summary>
    void ReportAdRevenue(string network, string currency, double amount, IReadOnlyDictionary<string, string> ps);
}
