using System.Reflection;
using Lampwarren.Bench;
using Lampwarren.Game.Core.Texts;

// Each command is a class with a public static method `Run(string[] args)`. The first argument is the command's name.
var commands = Assembly.GetExecutingAssembly().GetTypes()
    .Where(t => t.GetMethod("Run", [typeof(string[])]) is { IsStatic: true })
    .OrderBy(CommandAttribute.GetCommandName).ToArray();
var chosen = commands.FirstOrDefault(t => args.Length > 0 && CommandAttribute.GetCommandName(t).Equals(args[0], StringComparison.OrdinalIgnoreCase));
if (chosen == null)
{
    Console.WriteLine("usage: dotnet run -c Release --project bench -- NAME [...]");
    Console.WriteLine("Commands by folder. What a command does and which arguments it takes is written above its class.");
    foreach (var folder in commands.GroupBy(t => t.Namespace![(t.Namespace!.LastIndexOf('.') + 1)..]))
        Console.WriteLine($"  {folder.Key}: {string.Join(", ", folder.Select(CommandAttribute.GetCommandName))}");
    return 1;
}
// The environment variable LANG sets the game's language: "LANG=ja dotnet run …" plays in Japanese.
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
