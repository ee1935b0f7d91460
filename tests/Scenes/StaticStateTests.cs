/*
 * Checks by reflection that static state in the assembly of GameUnits can be reset. The first test
 * looks only at declarations, and a class passes as soon as it has one StaticFieldReset field. The
 * second test takes the classes with such a field and really runs the resets, so it finds a field
 * that a reset forgets.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core;

namespace Lampwarren.Tests.Scenes;

public sealed class StaticStateTests
{
    private const BindingFlags Statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Without a StaticFieldReset, a new game in the same process would begin with values of the last one.</summary>
    [Fact]
    public void ClassesWithMutableStaticsHaveAStaticReset()
    {
        // Constants and readonly fields don't count, even if the object in a readonly field can
        // change.
        var forgetful =
            from type in typeof(GameUnits).Assembly.GetTypes()
            where !type.IsDefined(typeof(CompilerGeneratedAttribute)) && !type.IsGenericTypeDefinition
            let fields = type.GetFields(Statics)
            where !fields.Any(f => f.FieldType == typeof(StaticFieldReset))
            from field in fields
            where !field.IsInitOnly && !field.IsLiteral
            select type.FullName + " " + field.Name;
        Assert.Empty(forgetful);
    }

    [Fact]
    public void StaticResetsRestoreAllBoolsAndNumbers()
    {
        // Reset all static fields and remember their values. Then change each field, reset all again, and compare.
        var changeableFields =
            from type in typeof(GameUnits).Assembly.GetTypes()
            where !type.IsGenericTypeDefinition
            let fields = type.GetFields(Statics)
            where fields.Any(f => f.FieldType == typeof(StaticFieldReset))
            from field in fields
            where !field.IsInitOnly && !field.IsLiteral && GetDifferentValue(field.GetValue(null)) != null
            select field;
        // ToArray reads each field once, so the static initialisers of these classes have run
        // before the first reset.
        var all = changeableFields.ToArray();
        StaticFieldReset.RunAll();
        var valuesAfterReset = Array.ConvertAll(all, f => f.GetValue(null));
        foreach (var field in all) field.SetValue(null, GetDifferentValue(field.GetValue(null)));
        StaticFieldReset.RunAll();
        var fieldsNotReset = all.Where((f, i) => !Equals(f.GetValue(null), valuesAfterReset[i]));
        Assert.Empty(fieldsNotReset.Select(f => f.DeclaringType!.FullName + " " + f.Name));
    }

    /// <summary>
    /// Null means that the field is left out, as for a string or a null reference. Otherwise true
    /// becomes false, and 5 becomes 6.
    /// </summary>
    private static object? GetDifferentValue(object? value) => value switch
    {
        bool on => !on,
        int number => number + 1,
        float number => number + 1,
        _ => null,
    };
}
