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
        var block = new float[AudioMixer.BlockLength];
        string[] effects = ["hit", "hitBig", "kill", "slamBig", "explode", "roar", "fireBoomBig", "iceBoom", "judgeBeam", "avalanche", "beam"];
        string[] loops = ["wind", "fireFloor", "fireBreath", "eclipseHum"];
        const int Blocks = 20_000, WarmUpBlocks = 2000;
        var bytes = 0L;
        var clock = new Stopwatch();
        for (var i = 0; i < Blocks; i++)
        {
            if (i == WarmUpBlocks)
            {
                bytes = GC.GetAllocatedBytesForCurrentThread();
                clock.Start();
            }
            // The samples for the left and the right ear alternate. So a block lasts only half as long as its length suggests.
            Clock.Advance(AudioMixer.BlockLength / 2 / (float)AudioClip.SampleRate);
            GameMusic.Want("boss");
            foreach (var name in effects) GameSfx.Play(name);
            foreach (var name in loops) GameSfx.Loop(name, shouldPlay: true);
            SceneTree.RunFrame();
            AudioMixer.Mix(block);
        }
        var each = clock.Elapsed.TotalMicroseconds / (Blocks - WarmUpBlocks);
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        Console.WriteLine($"{each:0.0} µs for 11.6 ms of sound with {GameSfx.Busy} effects, {loops.Length} loops and music");
        Console.WriteLine($"{bytes} bytes allocated");
    }
}
