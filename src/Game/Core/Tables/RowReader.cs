using System.Globalization;
using System.Reflection;

namespace Lampwarren.Game.Core.Tables;

/// <summary>
/// Makes the rows of a table from an authored file: each column goes to the property of its name, columns that the row
/// type doesn't have are left to others, and an empty cell keeps the default.
/// </summary>
internal sealed class RowReader<T> where T : new()
{
    private readonly TsvFile file;
    private readonly PropertyInfo?[] properties;

    public RowReader(TsvFile file)
    {
        this.file = file;
        properties = Array.ConvertAll(file.Columns, typeof(T).GetProperty);
    }

    public T Read(TsvRow row)
    {
        object made = new T();
        for (var i = 0; i < properties.Length; i++)
        {
            var (property, cell) = (properties[i], row.Cells[i]);
            if (property == null || cell.Length == 0) continue;
            try
            {
                property.SetValue(made, Value(cell, property.PropertyType));
            }
            catch (FormatException e)
            {
                throw new InvalidDataException($"{file.Name}, line {row.Line}, {property.Name}: \"{cell}\"", e);
            }
        }
        return (T)made;
    }

    private static object Value(string cell, Type type)
    {
        if (type == typeof(string)) return cell;
        if (type == typeof(int)) return int.Parse(cell, CultureInfo.InvariantCulture);
        if (type == typeof(float)) return Number(cell);
        if (type == typeof(List<string>)) return cell.Split(',').ToList();
        if (type == typeof(List<float>)) return cell.Split(',').Select(Number).ToList();
        throw new NotSupportedException(type.Name);
    }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
