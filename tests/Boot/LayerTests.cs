/*
 * Checks the dependency order of the game's folders by searching their source text. The test takes
 * a file's layer from its namespace declaration and compares it with that of each Lampwarren.Game
 * name in the text, comments included. GetLayerIndex turns both into positions in Layers, so the
 * order of that array is the rule.
 */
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
        // A file without a file-scoped namespace below Lampwarren.Game gives an empty name, which
        // fails in GetLayerIndex.
        var wrong = from file in Directory.EnumerateFiles(Path.Combine(KeysInCode.GetSourceFolder(), "Game"), "*.cs", SearchOption.AllDirectories)
                    where !GeneratedFolder().IsMatch(file)
                    let code = File.ReadAllText(file)
                    let ownLayer = GetLayerIndex(NamespaceDeclaration().Match(code).Groups[1].Value)
                    from Match used in GameNamespace().Matches(code)
                    where GetLayerIndex(used.Groups[1].Value) > ownLayer
                    select $"{Path.GetFileName(file)} uses {used.Groups[1].Value}";
        Assert.Empty(wrong);
    }

    private static int GetLayerIndex(string folder)
    {
        var parts = folder.Split('.');
        // Some subfolders, such as "World.Walls", are in another layer than the rest of their folder.
        var layer = Array.FindIndex(Layers, l => l.Split(' ').Contains(string.Join('.', parts.Take(2))));
        // World.Walls has found 4 above, while a name such as World.Maps falls back to World and
        // gets 1.
        if (layer < 0) layer = Array.FindIndex(Layers, l => l.Split(' ').Contains(parts[0]));
        // Without this check, a used folder missing from Layers would get -1 and pass as the
        // lowest layer.
        Assert.True(layer >= 0, $"{folder}: add this folder to one of the layers");
        return layer;
    }

    [GeneratedRegex(@"[/\\](obj|bin)[/\\]")]
    private static partial Regex GeneratedFolder();

    [GeneratedRegex(@"^namespace Lampwarren\.Game\.([\w.]+);", RegexOptions.Multiline)]
    private static partial Regex NamespaceDeclaration();

    [GeneratedRegex(@"Lampwarren\.Game\.(\w+(\.\w+)*)")]
    private static partial Regex GameNamespace();
}
