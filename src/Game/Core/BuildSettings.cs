using System.Reflection;

namespace Lampwarren.Game.Core;

/// <summary>Settings that were fixed when the game was built, such as keys and ids. Game.csproj lists them.</summary>
public static class BuildSettings
{
    private static readonly Dictionary<string, string> All = typeof(BuildSettings).Assembly
        .GetCustomAttributes<AssemblyMetadataAttribute>().ToDictionary(static s => s.Key, static s => s.Value ?? "");

    public static string Get(string name) => All[name];
}
