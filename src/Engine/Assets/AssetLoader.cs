using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Assets;

/// <summary>
/// Finds assets by their address, or several by a common label. Loading always finishes at the start of a later frame, on the main
/// thread, even if the asset is ready at once. An unknown address makes the request fail, an unknown label returns no assets.
/// </summary>
public static class AssetLoader
{
    private static readonly Dictionary<string, Entry> ByAddress = [];
    private static readonly List<Entry> InRegistrationOrder = [];
    private static readonly List<(Task Work, Action Complete)> Pending = [];
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Pending.Clear());

    /// <summary>Registers all template classes of an assembly. Calling it again changes nothing.</summary>
    [RequiresUnreferencedCode("Templates are found by their attribute, so trimming must not remove any class of their assembly.")]
    public static void AddTemplates(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
        {
            if (type.GetCustomAttribute<TemplateAttribute>() is not { } attribute) continue;
            var build = type.GetMethod(nameof(ITemplate.Build), BindingFlags.Public | BindingFlags.Static)
                ?.CreateDelegate<Func<Scenes.SceneObject>>() ?? throw new InvalidOperationException($"{type} has no static method {nameof(ITemplate.Build)}");
            var template = new Template(attribute.AssetAddress, build);
            Add(attribute.AssetAddress, () => template, attribute.AssetLabels);
        }
    }

    /// <summary>Registers an asset. <paramref name="create"/> creates it when it is first loaded, on a worker thread. The result is kept.</summary>
    public static void Add(string address, Func<object> create, params string[] labels)
    {
        var entry = new Entry(create, labels);
        if (ByAddress.TryGetValue(address, out var old)) InRegistrationOrder[InRegistrationOrder.IndexOf(old)] = entry;
        else InRegistrationOrder.Add(entry);
        ByAddress[address] = entry;
    }

    public static bool Has(string address) => ByAddress.ContainsKey(address);

    /// <summary>Returns the number of assets with this label without loading them.</summary>
    public static int CountWithLabel(string label) => InRegistrationOrder.Count(e => e.Labels.Contains(label));

    /// <summary>Loads an asset immediately. Only for the few that are needed before the first frame. Returns null if there is none.</summary>
    public static T? LoadNow<T>(string address) where T : class => ByAddress.TryGetValue(address, out var entry) ? entry.Asset.Value as T : null;

    public static AssetRequest<T> Load<T>(string address, Action<AssetRequest<T>>? done = null) where T : class =>
        StartLoad(address, ByAddress.TryGetValue(address, out var entry) ? [entry] : null, done);

    public static AssetRequest<T> LoadAll<T>(string label, Action<AssetRequest<T>>? done = null) where T : class =>
        StartLoad(label, InRegistrationOrder.Where(e => e.Labels.Contains(label)).ToArray(), done);

    /// <summary>Completes all requests whose assets are ready. The game loop calls this at the start of each frame.</summary>
    public static void CompleteReadyRequests()
    {
        // Look only at the requests that are there now. Callbacks may add others at the end of the list, which are completed in the next frame at the earliest.
        var index = 0;
        for (var remaining = Pending.Count; remaining > 0; remaining--)
        {
            var (work, complete) = Pending[index];
            if (!work.IsCompleted)
            {
                index++;
                continue;
            }
            Pending.RemoveAt(index);
            complete();
        }
    }

    /// <summary>Waits until all assets are loaded. This way a repeated test run gets every asset in the same frame.</summary>
    public static void WaitForAllLoads()
    {
        foreach (var (work, _) in Pending) ((IAsyncResult)work).AsyncWaitHandle.WaitOne();
    }

    private static AssetRequest<T> StartLoad<T>(string addressOrLabel, Entry[]? entries, Action<AssetRequest<T>>? done) where T : class
    {
        var request = new AssetRequest<T>(addressOrLabel);
        var work = Task.Run(() =>
            entries?.Select(e => e.Asset.Value).OfType<T>().ToArray() ?? throw new KeyNotFoundException("no asset at " + addressOrLabel));
        Pending.Add((work, () =>
        {
            if (work.IsCompletedSuccessfully)
            {
                request.Results = work.Result;
                request.Status = AssetStatus.Done;
            }
            else
            {
                request.Error = work.Exception?.GetBaseException();
                request.Status = AssetStatus.Failed;
            }
            try
            {
                done?.Invoke(request);
            }
            catch (Exception e)
            {
                Log.Exception(e, addressOrLabel);
            }
        }));
        return request;
    }

    private sealed class Entry(Func<object> create, string[] labels)
    {
        public readonly Lazy<object> Asset = new(create);
        public readonly string[] Labels = labels;
    }
}
