using System.Reflection;

namespace Lampwarren.Game.Core;

/// <summary>What was fixed when this build was made: keys, ids and switches. Game.csproj lists them.</summary>
public static class BuildSettings
{
    private static readonly Dictionary<string, string> All = typeof(BuildSettings).Assembly
        .GetCustomAttributes<AssemblyMetadataAttribute>().ToDictionary(static s => s.Key, static s => s.Value ?? "");

    public static string Get(string name) => All[name];
}
