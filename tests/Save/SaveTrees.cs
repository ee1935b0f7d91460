/*
 * Builds save data for tests and compares two such trees. Random and Value fill a tree by
 * reflection, recursing through fields, arrays, lists and maps, while Long builds a big one with
 * fixed contents. Difference walks two trees in parallel and names the place where they first
 * differ. Both walks take their fields from Saved, so they agree on what belongs to the save.
 */
using System.Collections;
using System.Numerics;
using System.Reflection;
using System.Text.Json.Serialization;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Save.Json;

namespace Lampwarren.Tests.Save;

/// <summary>Save trees to try the save with.</summary>
internal static class SaveTrees
{
    /// <summary>
    /// These strings try quotes, escapes, control characters, characters beyond ASCII and a text
    /// that looks like a JSON null. They must stay distinct, because sets take their first few as
    /// entries.
    /// </summary>
    private static readonly string[] Texts =
        ["", "냥이", "a\"b\\c\n\t\0/", "🐈 lantern", "null", "+/=", "\u2028é", new string('x', 300)];

    /// <summary>Every saved field filled at random, with nulls wherever a field or a list may hold them.</summary>
    public static UserData Random(Random random) => (UserData)Value(typeof(UserData), random)!;

    /// <summary>A very long game: about 1 MiB of text.</summary>
    public static UserData Long()
    {
        // The fixed seed makes repeated runs build the same tree.
        var random = new Random(1);
        var data = new UserData();
        var chunk = new byte[128];
        // Two coordinates are packed into one int. Both are below 4096, so they can't overlap: 501
        // and 501 give 501 + 501 * 4096 = 2,052,597.
        for (var i = 0; i < 42_000; i++) data.Cave.Broke.Add(random.Next(501, 1499) + random.Next(501, 1499) * 4096);
        for (var i = 0; i < 1000; i++)
        {
            random.NextBytes(chunk);
            // 128 bytes become 172 characters of Base64.
            data.Cave.Seen[i * 64] = Convert.ToBase64String(chunk);
        }
        for (var i = 0; i < 800; i++)
        {
            data.Cave.Dead.Add("site:" + i);
            data.Cave.Drops.Add(new CaveDrop { K = "stone", X = 1000.25f + i, Y = 999.13f, N = 3 });
            data.Camp.StoreGear.Add(new GearItem { Id = i, Idx = 10001, Opts = [new() { Id = "atk", V = 1.5f }] });
        }
        return data;
    }

    /// <summary>The path of the first saved value that differs, or null.</summary>
    public static string? Difference(object? a, object? b, string path = "")
    {
        // Two nulls are equal; a single null or a different type is a difference. At the root the
        // path is "", so callers must test the result for null, not for an empty text.
        if (a == null || b == null || a.GetType() != b.GetType()) return Equals(a, b) ? null : path;
        switch (a)
        {
            case string or ValueType:
                return a.Equals(b) ? null : $"{path}: {a} / {b}";
            // A HashSet is neither an IDictionary nor an IList, so without this case it would be
            // compared by its fields. The order of entries doesn't matter.
            case HashSet<string> set:
                return set.SetEquals((HashSet<string>)b) ? null : path;
            // Entries are matched by key, so a different order isn't a difference.
            case IDictionary map:
                var other = (IDictionary)b;
                return map.Count != other.Count ? path : map.Keys.Cast<object>()
                    .Select(key => Difference(map[key], other[key], $"{path}[{key}]")).FirstOrDefault(d => d != null);
            case IList list:
                var second = (IList)b;
                // Here the order counts. Arrays come here too, as they implement IList. The search
                // stops at the first difference, with a path such as ".Camp.StoreGear[3].Idx".
                return list.Count != second.Count ? path : Enumerable.Range(0, list.Count)
                    .Select(i => Difference(list[i], second[i], $"{path}[{i}]")).FirstOrDefault(d => d != null);
            default:
                return Saved(a.GetType()).Select(f => Difference(f.GetValue(a), f.GetValue(b), $"{path}.{f.Name}"))
                    .FirstOrDefault(d => d != null);
        }
    }

    /// <summary>
    /// Properties and private fields are left out, so neither Value nor Difference looks at them.
    /// </summary>
    private static IEnumerable<FieldInfo> Saved(Type type) =>
        type.GetFields(BindingFlags.Public | BindingFlags.Instance).Where(f => !f.IsDefined(typeof(JsonIgnoreAttribute)));

    private static object? Value(Type type, Random random)
    {
        // One int in four is the lowest possible one; the others lie between -5 and 99.
        if (type == typeof(int)) return random.Next(4) == 0 ? int.MinValue : random.Next(-5, 100);
        if (type == typeof(long)) return random.NextInt64(long.MinValue, long.MaxValue);
        if (type == typeof(bool)) return random.Next(2) == 0;
        // 0x7F7FFFFF is the bit pattern of the largest finite float. Staying below it rules out
        // infinity and NaN, for which JSON has no number.
        if (type == typeof(float)) return random.Next(3) == 0 ? -1f : BitConverter.Int32BitsToSingle(random.Next(0x7F7FFFFF));
        if (type == typeof(double)) return random.Next(3) == 0 ? -1d : random.NextDouble() * Math.Pow(10, random.Next(-300, 300));
        if (type == typeof(string)) return Texts[random.Next(Texts.Length)];
        if (type == typeof(DateTime)) return new DateTime(random.NextInt64(DateTime.MaxValue.Ticks), DateTimeKind.Utc);
        // Reaches far beyond the range of a long, and includes zero and negative numbers.
        if (type == typeof(BigInteger)) return (BigInteger.One << random.Next(500)) * random.Next(-3, 3);
        // Arrays must be handled before Empty is called, because they have a fixed length and no
        // parameterless constructor.
        if (type.IsArray)
        {
            var array = Array.CreateInstance(type.GetElementType()!, random.Next(4));
            for (var i = 0; i < array.Length; i++) array.SetValue(Element(type.GetElementType()!, random), i);
            return array;
        }
        var value = Empty(type);
        var count = random.Next(4);
        if (value is HashSet<string> set) set.UnionWith(Texts.Take(count));
        else if (value is IDictionary map)
        {
            var (key, held) = (type.GetGenericArguments()[0], type.GetGenericArguments()[1]);
            // Keys come from Value, not Element, because a key can't be null. A key drawn twice
            // overwrites its entry, so the map may end up with fewer than count.
            for (var i = 0; i < count; i++) map[Value(key, random)!] = Element(held, random);
        }
        else if (value is IList list)
        {
            var held = type.GetGenericArguments()[0];
            // Of the lists, only those of these two types get null entries, which stand for empty
            // places.
            var emptyPlaces = held == typeof(SmeltJob) || held == typeof(Waypoint);
            for (var i = 0; i < count; i++) list.Add(emptyPlaces ? Element(held, random) : Value(held, random));
        }
        else
        {
            // A field that isn't null by default always gets a new value; one that is null stays
            // so about half the time.
            foreach (var field in Saved(type))
            {
                // A null can't be told from a missing key, so a field only gets one where that is its default.
                if (field.GetValue(value) != null || random.Next(2) == 0)
                    field.SetValue(value, Value(field.FieldType, random));
            }
        }
        return value;
    }

    /// <summary>Without asking a collection for its constructor, which machine code may lack.</summary>
    private static object Empty(Type type) =>
        type == typeof(List<int>) ? new List<int>()
        : type == typeof(HashSet<string>) ? new HashSet<string>()
        : typeof(ICollection).IsAssignableFrom(type) ? Collections.MakerOf(type)()
        : Activator.CreateInstance(type)!;

    /// <summary>
    /// One reference in four becomes null. Value types can't be null, so they always get a value.
    /// </summary>
    private static object? Element(Type type, Random random) =>
        !type.IsValueType && random.Next(4) == 0 ? null : Value(type, random);
}
