using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Assets;

/// <summary>
/// Finds assets by address or label. A load completes on the main thread at the start of a later frame, never within
/// the call, even when the asset is at hand. A label that nothing carries gives an empty result, an address that
/// nothing has fails.
/// </summary>
public static class AssetLoader
{
    private static readonly Dictionary<string, Entry> ByAddress = [];
    private static readonly List<Entry> InOrder = [];
    private static readonly List<(Task Work, Action Complete)> Pending = [];
    private static readonly StaticReset Resets = new(() => Pending.Clear());

    /// <summary>Registers every template class of an assembly; a second time changes nothing.</summary>
    [RequiresUnreferencedCode("Templates are found by their attribute, so their assembly must travel whole.")]
    public static void AddTemplates(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
        {
            if (type.GetCustomAttribute<TemplateAttribute>() is not { } mark) continue;
            var build = type.GetMethod(nameof(ITemplate.Build), BindingFlags.Public | BindingFlags.Static)
                ?.CreateDelegate<Func<Scenes.SceneObject>>() ?? throw new InvalidOperationException(type + " can't build");
            var template = new Template(mark.Address, build);
            Add(mark.Address, () => template, mark.Labels);
        }
    }

    /// <summary>Registers an asset; the maker runs at its first load, on a worker, and its result is kept.</summary>
    public static void Add(string address, Func<object> make, params string[] labels)
    {
        var entry = new Entry(make, labels);
        if (ByAddress.TryGetValue(address, out var old)) InOrder[InOrder.IndexOf(old)] = entry;
        else InOrder.Add(entry);
        ByAddress[address] = entry;
    }

    public static bool Has(string address) => ByAddress.ContainsKey(address);

    /// <summary>How many assets carry a label; nothing is loaded.</summary>
    public static int Count(string label) => InOrder.Count(e => e.Labels.Contains(label));

    /// <summary>At once, for the few things that must stand before the first frame. Null when there is none.</summary>
    public static T? Get<T>(string address) where T : class =>
        ByAddress.TryGetValue(address, out var entry) ? entry.Value.Value as T : null;

    public static AssetRequest<T> Load<T>(string address, Action<AssetRequest<T>>? done = null) where T : class =>
        Begin(address, ByAddress.TryGetValue(address, out var entry) ? [entry] : null, done);

    public static AssetRequest<T> LoadAll<T>(string label, Action<AssetRequest<T>>? done = null) where T : class =>
        Begin(label, InOrder.Where(e => e.Labels.Contains(label)).ToArray(), done);

    /// <summary>Completes what is ready; the loop calls this at the start of each frame.</summary>
    public static void Deliver()
    {
        // What a callback asks for waits for the next frame.
        var count = Pending.Count;
        for (int i = 0, left = count; left > 0; left--)
        {
            var (work, complete) = Pending[i];
            if (!work.IsCompleted)
            {
                i++;
                continue;
            }
            Pending.RemoveAt(i);
            complete();
        }
    }

    /// <summary>Waits for the workers, so that a repeated run gets every asset in the same frame.</summary>
    public static void FinishLoading()
    {
        foreach (var (work, _) in Pending) ((IAsyncResult)work).AsyncWaitHandle.WaitOne();
    }

    private static AssetRequest<T> Begin<T>(string key, Entry[]? entries, Action<AssetRequest<T>>? done) where T : class
    {
        var request = new AssetRequest<T>(key);
        var work = Task.Run(() => entries?.Select(e => e.Value.Value).OfType<T>().ToArray()
            ?? throw new KeyNotFoundException("no asset at " + key));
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
                Log.Exception(e, key);
            }
        }));
        return request;
    }

    private sealed class Entry(Func<object> make, string[] labels)
    {
        public readonly Lazy<object> Value = new(make);
        public readonly string[] Labels = labels;
    }
}
