/*
 * Looks up the frame hooks of a component type by name through reflection, and caches the answers
 * per type.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Lampwarren.Engine.Scenes;

/// <summary>Which passes a component type takes part in: those whose hook it overrides.</summary>
internal static class Hooks
{
    private static readonly ConcurrentDictionary<Type, bool[]> Known = new();
    /// <summary>
    /// This order sets the indexes in Of's result: OnAnimate is at 1.
    /// </summary>
    private static readonly string[] Names =
        ["OnUpdate", "OnAnimate", "OnLateUpdate"];

    /// <summary>
    /// Returns the cached array itself, so callers must not write to it.
    /// </summary>
    public static bool[] Of(Type type) => Known.GetOrAdd(type, static t => Array.ConvertAll(Names, name => Overrides(t, name)));

    /// <summary>
    /// The hooks are protected, so the search needs NonPublic.
    /// </summary>
    private static bool Overrides(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);
}
