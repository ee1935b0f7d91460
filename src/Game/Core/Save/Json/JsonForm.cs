using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Text.Json;

namespace Lampwarren.Game.Core.Save.Json;

/// <summary>How values of one type stand in the save's JSON text.</summary>
internal abstract class JsonForm
{
    private static readonly Dictionary<Type, JsonForm> Known = new()
    {
        [typeof(int)] = new IntForm(),
        [typeof(long)] = new LongForm(),
        [typeof(bool)] = new BoolForm(),
        [typeof(float)] = new FloatForm(),
        [typeof(double)] = new DoubleForm(),
        [typeof(string)] = new StringForm(),
        [typeof(DateTime)] = new DateForm(),
        [typeof(BigInteger)] = new BigIntegerForm(),
        [typeof(List<int>)] = new IntListForm(),
        [typeof(HashSet<string>)] = new StringSetForm(),
    };

    [UnconditionalSuppressMessage("Trimming", "IL2067", Justification = "What is saved are classes of this assembly, which travels whole.")]
    public static JsonForm Of(Type type)
    {
        if (Known.TryGetValue(type, out var form)) return form;
        if (type.IsArray) form = new ArrayForm(type);
        else if (typeof(IDictionary).IsAssignableFrom(type)) form = new MapForm(type);
        else if (typeof(IList).IsAssignableFrom(type)) form = new ListForm(type);
        else form = new RecordForm(type);
        return Known[type] = form;
    }

    /// <summary>False for a value that a record leaves out, so that reading gives the record's default.</summary>
    public virtual bool Keeps(object value) => true;

    public abstract void Write(JsonOutput to, object value);

    /// <summary>Reads the value at the reader's token, which isn't null, and stops at its last token.</summary>
    public abstract object Read(ref Utf8JsonReader from);

    protected static void Expect(ref Utf8JsonReader from, JsonTokenType token)
    {
        if (from.TokenType != token) throw new JsonException($"{token} expected, {from.TokenType} found.");
    }
}
