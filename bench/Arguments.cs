namespace Lampwarren.Bench;

internal static class Arguments
{
    /// <summary>One that the command can't do without.</summary>
    public static string Need(this string[] args, int at) =>
        at < args.Length ? args[at] : throw new ArgumentException("Something is missing: what the command takes stands above its class.");
}
