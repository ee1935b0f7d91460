using System.Diagnostics;
using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;

namespace Lampwarren.Bench.Speed;

/// <summary>Measures what the sound thread does in the busiest fight, and whether it allocates memory.</summary>
[Command("SoundMix")]
public static class SoundMixerBenchmark
{
    public static void Run(string[] args)
    {
        var block = new float[AudioMixer.BlockSamples];
        string[] effects = ["hit", "hitBig", "kill", "slamBig", "explode", "roar", "fireBoomBig", "iceBoom", "judgeBeam", "avalanche", "beam"];
        string[] loops = ["wind", "fireFloor", "fireBreath", "eclipseHum"];
        const int Blocks = 20_000, WarmUpBlocks = 2000;
        // The samples for the left and the right ear alternate. So a block lasts only half as long as its length suggests.
        const float BlockSeconds = AudioMixer.BlockSamples / 2 / (float)AudioClip.SampleRate;
        var bytes = 0L;
        var stopwatch = new Stopwatch();
        for (var i = 0; i < Blocks; i++)
        {
            if (i == WarmUpBlocks)
            {
                bytes = GC.GetAllocatedBytesForCurrentThread();
                stopwatch.Start();
            }
            Clock.Advance(BlockSeconds);
            GameMusic.Want("boss");
            foreach (var name in effects) GameSfx.Play(name);
            foreach (var name in loops) GameSfx.Loop(name, shouldPlay: true);
            SceneTree.RunFrame();
            AudioMixer.Mix(block);
        }
        var micros = stopwatch.Elapsed.TotalMicroseconds / (Blocks - WarmUpBlocks);
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        Console.WriteLine($"{micros:0.0} µs for {BlockSeconds * 1000:0.0} ms of sound with {GameSfx.Busy} effects, {loops.Length} loops and music");
        Console.WriteLine($"{bytes} bytes allocated");
    }
}
