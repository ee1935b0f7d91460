namespace Lampwarren.Game.Core.Tables;

/// <summary>
/// An authored file with columns that are separated by tabs. The first line contains the names of the columns, each further line a row.
/// Blank lines and lines that begin with '#' are ignored.
/// </summary>
internal sealed class TsvFile
{
    private TsvFile(string name, string[] columns)
    {
        Name = name;
        Columns = columns;
    }

    public string Name { get; }
    public string[] Columns { get; }
    public List<TsvRow> Rows { get; } = [];

    /// <summary>Reads all files in one of the folders that are built into the game.</summary>
    public static List<TsvFile> ReadFolder(string folder)
    {
        var files = new List<TsvFile>();
        foreach (var name in typeof(TsvFile).Assembly.GetManifestResourceNames())
            if (name.StartsWith(folder, StringComparison.Ordinal)) files.Add(ReadFile(name));
        return files;
    }

    /// <param name="name">Folder and name of a file that is built into the game.</param>
    public static TsvFile ReadFile(string name)
    {
        var stream = typeof(TsvFile).Assembly.GetManifestResourceStream(name) ?? throw new FileNotFoundException(name);
        using var reader = new StreamReader(stream);
        return Parse(name, reader);
    }

    public static TsvFile Parse(string name, TextReader reader)
    {
        var file = new TsvFile(name, reader.ReadLine()?.Split('\t') ?? throw new InvalidDataException(name + " is empty"));
        for (var line = 2; reader.ReadLine() is { } text; line++)
        {
            if (text.Length == 0 || text[0] == '#') continue;
            var cells = text.Split('\t');
            if (cells.Length != file.Columns.Length)
                throw new InvalidDataException($"{name}, line {line}: {cells.Length} cells for {file.Columns.Length} columns");
            file.Rows.Add(new TsvRow(file, line, cells));
        }
        return file;
    }
}
