namespace Lampwarren.Engine.Assets;

/// <summary>A request to load one or several assets. The results can be used until <see cref="Release"/> is called.</summary>
public sealed class AssetRequest<T> where T : class
{
    internal AssetRequest(string addressOrLabel) => AddressOrLabel = addressOrLabel;

    /// <summary>The requested address or label.</summary>
    public string AddressOrLabel { get; }

    public AssetStatus Status { get; internal set; } = AssetStatus.Loading;

    public bool IsFinished => Status != AssetStatus.Loading;

    /// <summary>The first asset that was found, or null.</summary>
    public T? Result => Results.Count > 0 ? Results[0] : null;

    /// <summary>All assets with the requested label, in the order of their registration.</summary>
    public IReadOnlyList<T> Results { get; internal set; } = [];

    public Exception? Error { get; internal set; }

    public void Release() => Results = [];
}
