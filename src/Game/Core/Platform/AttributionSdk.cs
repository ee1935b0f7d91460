using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Game.Core.Events;

namespace Lampwarren.Game.Core.Platform;

/// <summary>Passes events and income on to the attribution service, which finds out where players come from.</summary>
public static class AttributionSdk
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () =>
    {
        Ready = false;
        eventSender = new AnalyticsSink();
    });
    private static AnalyticsSink eventSender = new();

    public static bool Ready { get; private set; }

    private static IAttributionService Service => PlatformServices.Attribution;

    /// <summary>From now on, analytics events are collected for the service. They are sent as soon as it is ready.</summary>
    public static void StartCollectingEvents()
    {
        if (SdkKeys.Has(SdkKeys.AttributionDevKey)) Analytics.Add(eventSender);
    }

    public static void Init()
    {
        if (!SdkKeys.Has(SdkKeys.AttributionDevKey)) return;
        StartCollectingEvents();
        Service.Start(SdkKeys.AttributionDevKey, SdkKeys.AttributionAppleAppId);
        Service.StartTracking();
        Ready = true;
        eventSender.SetReady();
    }

    /// <param name="price">The price as the store returns it, in this currency.</param>
    /// <param name="idx">The number that stands for the product in all analytics events.</param>
    public static void Purchase(string productId, string currency, string price, string? orderId, int idx)
    {
        if (!Ready) return;
        var productNumber = idx.ToString(CultureInfo.InvariantCulture);
        var parameters = new Dictionary<string, string>
        {
            ["attr_content_id"] = productId,
            ["attr_content_type"] = "InApp",
            ["attr_currency"] = currency,
            ["attr_quantity"] = "1",
            ["attr_order_id"] = orderId ?? "",
            ["attr_revenue"] = price,
            ["idx"] = productNumber,
        };
        AddBaseParams(parameters);
        SdkLog.TryCall("attribution", () =>
        {
            Service.SetCurrency(currency);
            Service.Send("attr_purchase", parameters);
        });
    }

    /// <param name="revenue">The income in US dollars.</param>
    public static void AdRevenue(double revenue, string adFormat, string? adUnit)
    {
        if (!Ready) return;
        // The service expects some values under several names.
        var network = PlatformServices.Ads.NetworkName;
        var region = Device.RegionCode;
        SdkLog.TryCall("attribution", () => Service.ReportAdRevenue(network, "USD", revenue, new Dictionary<string, string>
        {
            ["country"] = region,
            ["ad_country_code"] = region,
            ["ad_unit"] = adUnit ?? "",
            ["ad_type"] = adFormat,
            ["placement"] = "",
            ["ad_platform"] = network,
            ["ad_source"] = network,
            ["currency"] = "USD",
            ["attr_currency"] = "USD",
        }));
    }

    private static void AddBaseParams(Dictionary<string, string> parameters)
    {
        var filled = new Dictionary<string, object>();
        try
        {
            // Other code adds these parameters. If it fails, send the event without them.
            Analytics.BaseParams?.Invoke(filled);
        }
        catch (Exception e)
        {
            SdkLog.Error("attribution base params: " + e.Message);
            return;
        }
        foreach (var (key, value) in filled) parameters.TryAdd(key, Analytics.Str(value));
    }

    public sealed class AnalyticsSink : Analytics.Sink
    {
        protected override void Send(string name, Dictionary<string, object>? parameters) =>
            Service.Send(name, parameters?.ToDictionary(static p => p.Key, static p => Analytics.Str(p.Value)));
    }
}
