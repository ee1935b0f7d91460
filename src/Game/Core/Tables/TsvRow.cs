using System.Globalization;

namespace Lampwarren.Game.Core.Tables;

/// <summary>A row of a <see cref="TsvFile"/>. If a cell is empty or the file doesn't have the column, the result is empty or 0.</summary>
internal readonly struct TsvRow(TsvFile file, int line, string[] cells)
{
    public string GetText(string column)
    {
        var i = Array.IndexOf(file.Columns, column);
        return i < 0 ? "" : cells[i];
    }

    public int GetInt(string column)
    {
        var text = GetText(column);
        if (text.Length == 0) return 0;
        return int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : throw CreateError(column);
    }

    public float GetFloat(string column)
    {
        var text = GetText(column);
        return text.Length == 0 ? 0 : ParseFloat(text, column);
    }

    /// <summary>Returns the texts in a cell that are separated by commas.</summary>
    public List<string> GetTexts(string column)
    {
        var text = GetText(column);
        return text.Length == 0 ? [] : [.. text.Split(',')];
    }

    public List<float> GetFloats(string column)
    {
        var values = new List<float>();
        foreach (var text in GetTexts(column)) values.Add(ParseFloat(text, column));
        return values;
    }

    private float ParseFloat(string text, string column) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : throw CreateError(column);

    private InvalidDataException CreateError(string column) => new($"{file.Name}, line {line}, {column}: \"{GetText(column)}\"");
}
