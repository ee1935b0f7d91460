using Lampwarren.Content.Cat;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Bench.Speed;

/// <summary>"Figures [FRAMES]" measures 100 cats that run and dig. Moving all of them should take at most 2 ms. It also measures drawing them.</summary>
[Command("Figures")]
public static class CatAnimationBenchmark
{
    private const int CatCount = 100;

    public static void Run(string[] args)
    {
        using var screen = new Offscreen();
        var cats = new Atlas(AtlasFile.Read(BakedFiles.GetPath("Cats.atlas")));
        var skin = new RigSkin(CatRig.Rig, part => cats.Find("cat-hero/" + part));
        var players = new RigPlayer[CatCount];
        for (var i = 0; i < CatCount; i++)
        {
            var player = players[i] = CreateDiggingCatAnimation(skin, i);
            var cat = new SceneObject("Cat", SceneTree.SceneRoot) { Position = new Vector2(i % 10 - 4.5f, i / 10 - 4.5f) };
            cat.Add<SortGroup>();
            cat.Add<RigView>(v => v.Player = player);
        }
        new SceneObject("Camera", SceneTree.SceneRoot).Add<Camera>();
        var sum = default(Vector2);
        var times = Offscreen.MeasureFramesAlternately(args.Length > 0 ? int.Parse(args[0]) : 300, () =>
        {
            foreach (var player in players)
            {
                player.Advance(1f / 60);
                // Nobody needs the sum. But the positions are only calculated when they are read.
                sum += player.Nodes[^1].PositionInRig;
            }
        }, screen.DrawFrame);
        Console.WriteLine($"moving  {times[0]} (at most 2 ms)");
        Console.WriteLine($"frames  {times[1]}, {screen.Renderer.DrawCallCount} draw calls");
    }

    /// <summary>Creates a cat that runs and digs. Each cat is at another moment of its animations.</summary>
    private static RigPlayer CreateDiggingCatAnimation(RigSkin skin, int catIndex)
    {
        var player = new RigPlayer(CatRig.Rig, skin);
        player.Play("Run", catIndex / (float)CatCount);
        player.Play("Mine", catIndex / (float)CatCount, Rig.ArmLayer);
        player.SetWeight(Rig.ArmLayer, weight: 1);
        return player;
    }
}
