using System.Reflection;
using System.Runtime.CompilerServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Boot;

namespace Lampwarren.Tests.Scenes;

public sealed class StaticsTests
{
    private const BindingFlags Statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Devices, files and a running number belong to the process, not to a game.</summary>
    private static readonly string[] OfTheProcess = ["DataFolder", "Gamepads", "Log", "AudioDevice", "Members"];

    /// <summary>A second game in one process must begin like the first: who remembers something must be able to forget it.</summary>
    [Fact]
    public void WhoeverRemembersSomethingCanForgetIt()
    {
        var forgetful = new[] { typeof(Clock).Assembly, typeof(GameStart).Assembly }
            .SelectMany(static a => a.GetTypes())
            .Where(static t => !t.IsDefined(typeof(CompilerGeneratedAttribute)) && !t.FullName!.Contains('<'))
            .Where(static t => !t.GetFields(Statics).Any(static f => f.FieldType == typeof(StaticReset)))
            .Where(static t => t.GetFields(Statics).Any(Changes))
            .Where(static t => !OfTheProcess.Contains(t.Name))
            .Select(static t => t.FullName)
            .ToArray();
        Assert.True(forgetful.Length == 0, string.Join("\n", forgetful));
    }

    private static bool Changes(FieldInfo field) => !field.IsInitOnly && !field.IsLiteral && !field.Name.Contains("__");
}
