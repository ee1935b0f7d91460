namespace Lampwarren.Bench;

internal static class Arguments
{
    /// <summary>Returns the argument at this index. Throws if the command line doesn't contain it.</summary>
    public static string GetRequired(this string[] args, int index) =>
        index < args.Length ? args[index]
            : throw new ArgumentException($"Argument {index + 1} is missing. The arguments of a command are explained above its class.");
}
