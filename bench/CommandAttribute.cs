using System.Reflection;

namespace Lampwarren.Bench;

/// <summary>The name of a command on the command line, if it differs from the name of its class.</summary>
[AttributeUsage(AttributeTargets.Class)]
internal sealed class CommandAttribute(string name) : Attribute
{
    public string Name { get; } = name;

    public static string GetCommandName(Type type) => type.GetCustomAttribute<CommandAttribute>()?.Name ?? type.Name;
}
