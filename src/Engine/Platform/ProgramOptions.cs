namespace Lampwarren.Engine.Platform;

/// <summary>Settings for the start of the game.</summary>
public sealed record ProgramOptions
{
    public string Title { get; init; } = "Lampwarren";

    /// <summary>Version of the game, for the log.</summary>
    public string Version { get; init; } = "";

    /// <summary>Image files of the window's icon in different sizes, the largest first.</summary>
    public string[] WindowIconPaths { get; init; } = [];

    /// <summary>Folder for save and log. Null means the usual folder of the system.</summary>
    public string? DataFolder { get; init; }

    /// <summary>
    /// Returns a message in the player's language for a save folder that can't be used. The argument is true if another running game uses
    /// the folder, and false if it isn't writable.
    /// </summary>
    public Func<bool, string>? GetSaveFolderErrorByIsLocked { get; init; }

    /// <summary>Measures the frames and prints a summary at the end. While measuring, frames aren't shown at regular times.</summary>
    public bool ShouldMeasureFrames { get; init; }

    /// <summary>Reads "--data DIR" and "--stats". For anything else, returns null and a message for the player.</summary>
    public static ProgramOptions? Parse(string[] args, out string problem)
    {
        var options = new ProgramOptions();
        problem = "";
        for (var i = 0; i < args.Length; i++)
        {
            switch (args[i])
            {
                case "--stats":
                    options = options with { ShouldMeasureFrames = true };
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
