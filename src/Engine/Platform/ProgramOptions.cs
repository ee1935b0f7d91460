namespace Lampwarren.Engine.Platform;

/// <summary>What the program was started with.</summary>
public sealed record ProgramOptions
{
    public string Title { get; init; } = "Lampwarren";

    /// <summary>For whoever reads a log.</summary>
    public string Version { get; init; } = "";

    /// <summary>The window's icon as picture files, the largest first.</summary>
    public string[] Icons { get; init; } = [];

    /// <summary>Null: the usual folder of this system.</summary>
    public string? DataFolder { get; init; }

    /// <summary>
    /// The player's own words for a folder of saves that can't be used, because another running game has it or nothing can be written.
    /// </summary>
    public Func<bool, string>? NoFolder { get; init; }

    /// <summary>Sums up at the end what frames cost; also measures without waiting between frames' pictures.</summary>
    public bool Stats { get; init; }

    /// <summary>Reads "--data DIR" and "--stats"; null, with a line for the player, when it isn't understood.</summary>
    public static ProgramOptions? Parse(string[] args, out string problem)
    {
        var options = new ProgramOptions();
        problem = "";
        for (var i = 0; i < args.Length; i++)
        {
            switch (args[i])
            {
                case "--stats":
                    options = options with { Stats = true };
                    break;
                case "--data" when i + 1 < args.Length:
                    options = options with { DataFolder = args[++i] };
                    break;
                default:
                    problem = $"'{args[i]}' isn't understood. Usage: [--data DIR] [--stats]";
                    return null;
            }
        }
        return options;
    }
}
