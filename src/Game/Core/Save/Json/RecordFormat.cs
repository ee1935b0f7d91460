using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Lampwarren.Game.Core.Save.Json;

/// <summary>
/// Writes and reads objects of one class: their public fields, in the order of declaration. Nulls are left out. When a field is missing or
/// null in the text, it keeps its initial value. Unknown fields in the text are ignored.
/// </summary>
internal sealed class RecordFormat([DynamicallyAccessedMembers(RecordFormat.NeededMembers)] Type type) : JsonFormat
{
    private const DynamicallyAccessedMemberTypes NeededMembers =
        DynamicallyAccessedMemberTypes.PublicFields | DynamicallyAccessedMemberTypes.PublicParameterlessConstructor;

    [DynamicallyAccessedMembers(NeededMembers)]
    private readonly Type type = type;
    private readonly List<Member> members = FindMembers(type);

    [MethodImpl(JsonOutput.AlwaysOptimized)]
    public override void Write(JsonOutput to, object value)
    {
        to.Open('{');
        foreach (var member in members)
        {
            var fieldValue = member.Field.GetValue(value);
            if (fieldValue == null || !member.Format.CanWrite(fieldValue)) continue;
            var start = to.Length;
            to.BeginMember(member.NameInFile);
            member.Format.Write(to, fieldValue);
            // Two saves with the same checksum have the same progress. Minor things, such as where the hero stands, are left out of it.
            if (member.IsLeftOutOfChecksum) to.LeaveOutOfChecksumFrom(start);
        }
        to.Close('}');
    }

    public override object Read(ref Utf8JsonReader from)
    {
        CheckToken(ref from, JsonTokenType.StartObject);
        var record = Activator.CreateInstance(type)!;
        while (from.Read() && from.TokenType == JsonTokenType.PropertyName)
        {
            var member = FindMember(ref from);
            from.Read();
            if (member == null)
            {
                from.Skip();
            }
            else if (from.TokenType != JsonTokenType.Null)
            {
                var value = member.Format.Read(ref from);
                // Remove nulls from a list that can't contain any, because the game would crash when it reads them.
                if (member.ForbidsNulls) DropNulls((IList)value);
                member.Field.SetValue(record, value);
            }
        }
        return record;
    }

    private Member? FindMember(ref Utf8JsonReader from)
    {
        foreach (var member in members)
        {
            if (from.ValueTextEquals(member.Field.Name)) return member;
        }
        return null;
    }

    private static List<Member> FindMembers([DynamicallyAccessedMembers(NeededMembers)] Type type)
    {
        var members = new List<Member>();
        var nulls = new NullabilityInfoContext();
        foreach (var field in type.GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            if (field.IsDefined(typeof(JsonIgnoreAttribute))) continue;
            var format = Get(field.FieldType);
            // True for a list whose items can't be null, such as List<string>, but not List<string?>
            var forbidsNulls = format is ListFormat && nulls.Create(field).GenericTypeArguments[0].ReadState == NullabilityState.NotNull;
            var nameInFile = Encoding.UTF8.GetBytes($"\"{field.Name}\": ");
            members.Add(new Member(field, format, forbidsNulls, nameInFile));
        }
        return members;
    }

    private static void DropNulls(IList list)
    {
        for (var i = list.Count - 1; i >= 0; i--)
            if (list[i] == null) list.RemoveAt(i);
    }

    private sealed class Member(FieldInfo field, JsonFormat format, bool forbidsNulls, byte[] nameInFile)
    {
        public readonly FieldInfo Field = field;
        public readonly JsonFormat Format = format;
        public readonly bool ForbidsNulls = forbidsNulls;
        /// <summary>The field's name with quotes and colon, in UTF-8.</summary>
        public readonly byte[] NameInFile = nameInFile;
        public readonly bool IsLeftOutOfChecksum = field.IsDefined(typeof(MinorAttribute));
    }
}
