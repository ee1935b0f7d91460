using System.Reflection;
using System.Runtime.CompilerServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core;

namespace Lampwarren.Tests.Scenes;

public sealed class StaticStateTests
{
    /// <summary>Else one run of the game in a process would begin with what the last one left.</summary>
    [Fact]
    public void EveryClassWithChangeableStaticsResetsThem()
    {
        const BindingFlags Statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var forgetful =
            from type in typeof(GameUnits).Assembly.GetTypes()
            where !type.IsDefined(typeof(CompilerGeneratedAttribute)) && !type.IsGenericTypeDefinition
            let fields = type.GetFields(Statics)
            where !fields.Any(f => f.FieldType == typeof(StaticReset))
            from field in fields
            where !field.IsInitOnly && !field.IsLiteral
            select type.FullName + " " + field.Name;
        Assert.Empty(forgetful);
    }
}
