using System.Text.RegularExpressions;
using Lampwarren.Tests.Texts;
using Xunit;

namespace Lampwarren.Tests.Boot;

public sealed partial class LayerTests
{
    /// <summary>The layers of the game, the lowest one first. A folder may use folders of its own layer and of lower ones.</summary>
    private static readonly string[] Layers =
    [
        "Core",
        "World",
        "Rules Art",
        "Screens.Controls Screens.Motion Screens.Options",
        "Field World.Walls World.Floors World.Light Hero Monsters Hazards Shrines Bosses Camp Hud Shop Story Screens",
        "Start DevTools",
    ];

    [Fact]
    public void FoldersUseOnlyTheirOwnAndLowerLayers()
    {
        var wrong = from file in Directory.EnumerateFiles(Path.Combine(KeysInCode.SourceFolder(), "Game"), "*.cs", SearchOption.AllDirectories)
                    where !GeneratedFolder().IsMatch(file)
                    let code = File.ReadAllText(file)
                    let own = GetLayer(NamespaceDeclaration().Match(code).Groups[1].Value)
                    from Match known in GameNamespace().Matches(code)
                    where GetLayer(known.Groups[1].Value) > own
                    select $"{Path.GetFileName(file)} knows {known.Groups[1].Value}";
        Assert.Empty(wrong);
    }

    private static int GetLayer(string name)
    {
        var parts = name.Split('.');
        var row = Array.FindIndex(Layers, r => r.Split(' ').Contains(string.Join('.', parts.Take(2))));
        if (row < 0) row = Array.FindIndex(Layers, r => r.Split(' ').Contains(parts[0]));
        Assert.True(row >= 0, $"{name}: say in which row the folder is");
        return row;
    }

    [GeneratedRegex(@"[/\\](obj|bin)[/\\]")]
    private static partial Regex GeneratedFolder();

    [GeneratedRegex(@"^namespace Lampwarren\.Game\.([\w.]+);", RegexOptions.Multiline)]
    private static partial Regex NamespaceDeclaration();

    [GeneratedRegex(@"Lampwarren\.Game\.(\w+(\.\w+)*)")]
    private static partial Regex GameNamespace();
}
