/*
 * Converts objects of one class to JSON objects and back by reflection. The constructor gathers a
 * Member for each public instance field that isn't ignored, with its form and ready-made label, so
 * that Write and Read needn't inspect the class again. Write goes through the members in order,
 * while Read follows the order of the text and looks each name up with Find. Since the fields'
 * forms come from JsonForm.Of, nested classes and lists are handled by the same calls.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Lampwarren.Game.Core.Save.Json;

/// <summary>
/// A plain class: its public fields in the order in which they are declared. Nulls are left out; what the text lacks or
/// calls null keeps the value that the constructor gave it, and what the class doesn't know is passed over.
/// </summary>
internal sealed class RecordForm([DynamicallyAccessedMembers(RecordForm.Needed)] Type type) : JsonForm
{
    /// <summary>
    /// Tells the trimmer to keep what reflection needs here: the fields for MembersOf and the
    /// constructor for Read.
    /// </summary>
    private const DynamicallyAccessedMemberTypes Needed =
        DynamicallyAccessedMemberTypes.PublicFields | DynamicallyAccessedMemberTypes.PublicParameterlessConstructor;

    [DynamicallyAccessedMembers(Needed)]
    private readonly Type type = type;
    private readonly List<Member> members = MembersOf(type);

    [MethodImpl(JsonOutput.Hot)]
    public override void Write(JsonOutput to, object value)
    {
        to.Begin('{');
        foreach (var member in members)
        {
            var held = member.Field.GetValue(value);
            if (held == null || !member.Form.Keeps(held)) continue;
            // Taken before the label is written, so that Passes gets a start that includes the
            // label.
            var start = to.Length;
            to.Name(member.Label);
            member.Form.Write(to, held);
            if (member.Passing) to.Passes(start);
        }
        to.End('}');
    }

    public override object Read(ref Utf8JsonReader from)
    {
        Expect(ref from, JsonTokenType.StartObject);
        var record = Activator.CreateInstance(type)!;
        while (from.Read() && from.TokenType == JsonTokenType.PropertyName)
        {
            var member = Find(ref from);
            // Find compares the name at the current token, so it has to run before this step to
            // the value.
            from.Read();
            if (member == null)
            {
                // Passes over a whole nested value: for an unknown member holding [1, [2]] the
                // reader ends at the outer closing bracket.
                from.Skip();
            }
            else if (from.TokenType != JsonTokenType.Null)
            {
                var value = member.Form.Read(ref from);
                if (member.Dense) DropNulls((IList)value);
                member.Field.SetValue(record, value);
            }
        }
        return record;
    }

    private Member? Find(ref Utf8JsonReader from)
    {
        foreach (var member in members)
        {
            if (from.ValueTextEquals(member.Field.Name)) return member;
        }
        return null;
    }

    private static List<Member> MembersOf([DynamicallyAccessedMembers(Needed)] Type type)
    {
        var members = new List<Member>();
        var nulls = new NullabilityInfoContext();
        foreach (var field in type.GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            if (field.IsDefined(typeof(JsonIgnoreAttribute))) continue;
            var form = Of(field.FieldType);
            // True for List<string>, false for List<string?>. Only a ListForm is checked, so
            // arrays stay as they were read.
            var dense = form is ListForm && nulls.Create(field).GenericTypeArguments[0].ReadState == NullabilityState.NotNull;
            members.Add(new Member(field, form, dense, Encoding.UTF8.GetBytes($"\"{field.Name}\": ")));
        }
        return members;
    }

    private static void DropNulls(IList list)
    {
        // Runs backwards because RemoveAt moves later items down: with a, null, null, b it removes
        // index 2, then 1, and skips none.
        for (var i = list.Count - 1; i >= 0; i--)
            if (list[i] == null) list.RemoveAt(i);
    }

    private sealed class Member(FieldInfo field, JsonForm form, bool dense, byte[] label)
    {
        public readonly FieldInfo Field = field;
        public readonly JsonForm Form = form;
        /// <summary>A list without empty places: a null in the text is passed over.</summary>
        public readonly bool Dense = dense;
        public readonly byte[] Label = label;
        public readonly bool Passing = field.IsDefined(typeof(PassingAttribute));
    }
}
