using System.Reflection;
using Lampwarren.Game.Core.Texts;

// Each command is a public static method `Run(string[] args)` of a class; the first argument names it.
var commands = Assembly.GetExecutingAssembly().GetTypes()
    .Where(t => t.GetMethod("Run", [typeof(string[])]) is { IsStatic: true })
    .OrderBy(t => t.Name).ToArray();
var chosen = commands.FirstOrDefault(t => args.Length > 0 && t.Name.Equals(args[0], StringComparison.OrdinalIgnoreCase));
if (chosen == null)
{
    Console.WriteLine("usage: dotnet run -c Release --project bench -- NAME [...]");
    Console.WriteLine("What a command does and takes stands above its class.");
    foreach (var folder in commands.GroupBy(t => t.Namespace![(t.Namespace!.LastIndexOf('.') + 1)..]))
        Console.WriteLine($"  {folder.Key}: {string.Join(", ", folder.Select(t => t.Name))}");
    return 1;
}
// As the game does it: "LANG=ja dotnet run …" plays in Japanese.
Loc.DeviceLanguage = Environment.GetEnvironmentVariable("LANG") ?? "";
try
{
    chosen.GetMethod("Run", [typeof(string[])])!.Invoke(null, [args[1..]]);
    return Environment.ExitCode;
}
catch (TargetInvocationException e) when (e.InnerException is ArgumentException wrong)
{
    Console.Error.WriteLine(wrong.Message);
    return 1;
}
