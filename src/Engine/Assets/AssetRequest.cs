namespace Lampwarren.Engine.Assets;

/// <summary>One load under way; its result stays valid until it is released.</summary>
public sealed class AssetRequest<T> where T : class
{
    internal AssetRequest(string key) => Key = key;

    /// <summary>The address or label asked for.</summary>
    public string Key { get; }

    public AssetStatus Status { get; internal set; } = AssetStatus.Loading;

    public bool Finished => Status != AssetStatus.Loading;

    /// <summary>The first asset found, null when there was none.</summary>
    public T? Result => Results.Count > 0 ? Results[0] : null;

    /// <summary>All assets of a label, in the order they were registered.</summary>
    public IReadOnlyList<T> Results { get; internal set; } = [];

    public Exception? Error { get; internal set; }

    public void Release() => Results = [];
}
