using System.Reflection;

// Each benchmark is a public static method `Run(string[] args)` of a class in this folder; the first argument names it.
var benches = Assembly.GetExecutingAssembly().GetTypes()
    .Where(t => t.GetMethod("Run", [typeof(string[])]) is { IsStatic: true })
    .OrderBy(t => t.Name).ToArray();
var chosen = benches.FirstOrDefault(t => args.Length > 0 && t.Name.Equals(args[0], StringComparison.OrdinalIgnoreCase));
if (chosen == null)
{
    Console.WriteLine("usage: dotnet run -c Release --project bench -- NAME [...]");
    foreach (var t in benches) Console.WriteLine("  " + t.Name);
    return 1;
}
chosen.GetMethod("Run", [typeof(string[])])!.Invoke(null, [args[1..]]);
return 0;
