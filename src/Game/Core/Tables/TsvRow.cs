using System.Globalization;

namespace Lampwarren.Game.Core.Tables;

/// <summary>One row of a <see cref="TsvFile"/>. A column that is empty or that the file doesn't have gives the default.</summary>
internal readonly struct TsvRow(TsvFile file, int line, string[] cells)
{
    public string Text(string column)
    {
        var i = Array.IndexOf(file.Columns, column);
        return i < 0 ? "" : cells[i];
    }

    public int Int(string column)
    {
        var text = Text(column);
        if (text.Length == 0) return 0;
        return int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : throw Wrong(column);
    }

    public float Float(string column)
    {
        var text = Text(column);
        return text.Length == 0 ? 0 : Number(text, column);
    }

    /// <summary>Texts parted by commas.</summary>
    public List<string> Texts(string column)
    {
        var text = Text(column);
        return text.Length == 0 ? [] : [.. text.Split(',')];
    }

    public List<float> Floats(string column)
    {
        var values = new List<float>();
        foreach (var text in Texts(column)) values.Add(Number(text, column));
        return values;
    }

    private float Number(string text, string column) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : throw Wrong(column);

    private InvalidDataException Wrong(string column) => new($"{file.Name}, line {line}, {column}: \"{Text(column)}\"");
}
