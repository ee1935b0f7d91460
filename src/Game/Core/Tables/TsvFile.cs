namespace Lampwarren.Game.Core.Tables;

/// <summary>
/// An authored tab-separated file: column names in the first line, then one row a line. Blank lines and lines that
/// begin with '#' are for the reader's eye.
/// </summary>
internal sealed class TsvFile
{
    private TsvFile(string name, string[] columns, List<TsvRow> rows)
    {
        Name = name;
        Columns = columns;
        Rows = rows;
    }

    public string Name { get; }
    public string[] Columns { get; }
    public List<TsvRow> Rows { get; }

    /// <summary>The names of all files in one of the authored folders, in a fixed order.</summary>
    public static IEnumerable<string> In(string folder) => typeof(TsvFile).Assembly.GetManifestResourceNames()
        .Where(name => name.StartsWith(folder + "/", StringComparison.Ordinal)).Order(StringComparer.Ordinal);

    public static TsvFile Open(string name)
    {
        var stream = typeof(TsvFile).Assembly.GetManifestResourceStream(name) ?? throw new FileNotFoundException(name);
        using var reader = new StreamReader(stream);
        return Parse(name, reader);
    }

    public static TsvFile Parse(string name, TextReader reader)
    {
        var columns = reader.ReadLine()?.Split('\t') ?? throw new InvalidDataException(name + " is empty");
        var rows = new List<TsvRow>();
        for (var line = 2; reader.ReadLine() is { } text; line++)
        {
            if (text.Length == 0 || text[0] == '#') continue;
            var cells = text.Split('\t');
            if (cells.Length != columns.Length)
                throw new InvalidDataException($"{name}, line {line}: {cells.Length} cells for {columns.Length} columns");
            rows.Add(new TsvRow(line, cells));
        }
        return new TsvFile(name, columns, rows);
    }
}
