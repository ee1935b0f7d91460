using System.Collections;
using System.Numerics;
using System.Reflection;
using System.Text.Json.Serialization;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Save.Json;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Save;

/// <summary>Creates and compares saves for tests.</summary>
internal static class TestSaves
{
    private static readonly string[] SampleTexts = ["", "냥이", "a\"b\\c\n\t\0/", "🐈 lantern", "null", "+/=", "\u2028é", new string('x', 300)];

    /// <summary>Returns a save with random values in all fields, and with nulls wherever they are allowed.</summary>
    public static UserData CreateRandom(Random random) => (UserData)CreateValue(typeof(UserData), random)!;

    /// <summary>Returns the save of a very long game: about 1 MiB of text.</summary>
    public static UserData CreateSaveOfLongGame()
    {
        var random = new Random(1);
        var data = new UserData();
        var chunk = new byte[128];
        for (var i = 0; i < 42_000; i++) data.Cave.Broke.Add(WorldGrid.CellKey(random.Next(501, 1499), random.Next(501, 1499)));
        for (var i = 0; i < 1000; i++)
        {
            // For each cell of a chunk, one bit says whether the hero has seen it. The keys of the chunks only have to differ.
            random.NextBytes(chunk);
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

    /// <summary>Returns the path of the first saved value that differs, such as ".Camp.Lv", or null.</summary>
    public static string? FindDifference(object? a, object? b, string path = "")
    {
        // Different types, or at least one null.
        if (a == null || b == null || a.GetType() != b.GetType()) return Equals(a, b) ? null : path;
        switch (a)
        {
            // Texts, numbers and dates are compared as a whole. All other values consist of values that are compared one by one.
            case string or ValueType:
                return a.Equals(b) ? null : $"{path}: {a} / {b}";
            case HashSet<string> set:
                return set.SetEquals((HashSet<string>)b) ? null : path;
            case IDictionary map:
                var other = (IDictionary)b;
                return map.Count != other.Count ? path : map.Keys.Cast<object>()
                    .Select(key => FindDifference(map[key], other[key], $"{path}[{key}]")).FirstOrDefault(d => d != null);
            case IList list:
                var second = (IList)b;
                return list.Count != second.Count ? path : Enumerable.Range(0, list.Count)
                    .Select(i => FindDifference(list[i], second[i], $"{path}[{i}]")).FirstOrDefault(d => d != null);
            default:
                return GetSavedFields(a.GetType()).Select(f => FindDifference(f.GetValue(a), f.GetValue(b), $"{path}.{f.Name}"))
                    .FirstOrDefault(d => d != null);
        }
    }

    private static IEnumerable<FieldInfo> GetSavedFields(Type type) =>
        type.GetFields(BindingFlags.Public | BindingFlags.Instance).Where(f => !f.IsDefined(typeof(JsonIgnoreAttribute)));

    private static object? CreateValue(Type type, Random random)
    {
        // Extreme values are frequent, and also -1, which often means "none" in a save.
        if (type == typeof(int)) return random.Next(4) == 0 ? int.MinValue : random.Next(-5, 100);
        if (type == typeof(long)) return random.NextInt64(long.MinValue, long.MaxValue);
        if (type == typeof(bool)) return random.Next(2) == 0;
        // The largest finite float has the bits 0x7F7FFFFF.
        if (type == typeof(float)) return random.Next(3) == 0 ? -1f : BitConverter.Int32BitsToSingle(random.Next(0x7F7FFFFF));
        if (type == typeof(double)) return random.Next(3) == 0 ? -1d : random.NextDouble() * Math.Pow(10, random.Next(-300, 300));
        if (type == typeof(string)) return SampleTexts[random.Next(SampleTexts.Length)];
        if (type == typeof(DateTime)) return new DateTime(random.NextInt64(DateTime.MaxValue.Ticks), DateTimeKind.Utc);
        if (type == typeof(BigInteger)) return (BigInteger.One << random.Next(500)) * random.Next(-3, 3);
        if (type.IsArray)
        {
            var array = Array.CreateInstance(type.GetElementType()!, random.Next(4));
            for (var i = 0; i < array.Length; i++) array.SetValue(CreateElementOrNull(type.GetElementType()!, random), i);
            return array;
        }
        var value = CreateEmptyValue(type);
        var count = random.Next(4);
        if (value is HashSet<string> set) set.UnionWith(SampleTexts.Take(count));
        else if (value is IDictionary map)
        {
            var (keyType, valueType) = (type.GetGenericArguments()[0], type.GetGenericArguments()[1]);
            for (var i = 0; i < count; i++) map[CreateValue(keyType, random)!] = CreateElementOrNull(valueType, random);
        }
        else if (value is IList list)
        {
            var elementType = type.GetGenericArguments()[0];
            var hasEmptySlots = elementType == typeof(SmeltJob) || elementType == typeof(Waypoint);
            for (var i = 0; i < count; i++) list.Add(hasEmptySlots ? CreateElementOrNull(elementType, random) : CreateValue(elementType, random));
        }
        else
        {
            foreach (var field in GetSavedFields(type))
            {
                // Null fields aren't saved, so they have their initial value after loading. Leave a field null only if that is its initial value.
                if (field.GetValue(value) != null || random.Next(2) == 0)
                    field.SetValue(value, CreateValue(field.FieldType, random));
            }
        }
        return value;
    }

    /// <summary>Creates an empty value. A program that is compiled to machine code can't create collections by reflection.</summary>
    private static object CreateEmptyValue(Type type) =>
        type == typeof(List<int>) ? new List<int>()
        : type == typeof(HashSet<string>) ? new HashSet<string>()
        : typeof(ICollection).IsAssignableFrom(type) ? Collections.GetFactory(type)()
        : Activator.CreateInstance(type)!;

    private static object? CreateElementOrNull(Type type, Random random) => !type.IsValueType && random.Next(4) == 0 ? null : CreateValue(type, random);
}
