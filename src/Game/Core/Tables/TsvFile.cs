namespace Lampwarren.Game.Core.Tables;

/// <summary>
/// An authored tab-separated file: column names in the first line, then one row a line. Blank lines and lines that
/// begin with '#' are for the reader's eye.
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

    /// <summary>All files of one of the authored folders.</summary>
    public static List<TsvFile> In(string folder)
    {
        var files = new List<TsvFile>();
        foreach (var name in typeof(TsvFile).Assembly.GetManifestResourceNames())
            if (name.StartsWith(folder, StringComparison.Ordinal)) files.Add(Open(name));
        return files;
    }

    public static TsvFile Open(string name)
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
