using Lampwarren.Engine.Audio;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Sound;

/// <summary>Base class for tests of the sound. It provides clips that can be told apart in the mix.</summary>
public abstract class SoundTest : GameTest
{
    private readonly TestFolder folder = new();
    private readonly float[] mixedSamples = new float[AudioMixer.BlockSamples];

    /// <summary>Mixes the next blocks of sound, each of which lasts 12 ms, and returns the last one.</summary>
    protected float[] MixBlocks(int blocks = 1)
    {
        for (var i = 0; i < blocks; i++) AudioMixer.Mix(mixedSamples);
        return mixedSamples;
    }

    /// <summary>Converts a mixed sample, from −1 to 1, to the 16-bit value that it has in a clip.</summary>
    protected static float ToSixteenBitSample(float mixedSample) => mixedSample * 32768;

    /// <summary>Creates a clip whose samples all have the same value.</summary>
    protected static AudioClip CreateConstantClip(string name, short level, float seconds) =>
        AudioClip.FromSamples(name, channels: 1, [.. Enumerable.Repeat(level, (int)(seconds * AudioClip.SampleRate))]);

    /// <summary>Replaces the sounds of the game. The group is "sfx" for effects, "loop" for looping sounds, or "music".</summary>
    protected void UseBank(params (string Group, AudioClip Clip)[] clips)
    {
        ClipFile.Write(folder.GetFilePath("bank"), [.. clips.Where(static c => c.Group != "music")]);
        SfxBank.FilePath = folder.GetFilePath("bank");
        Jukebox.StartRendering = key => Array.Find(clips, c => c.Clip.Name == key).Clip is { } song ? Task.FromResult(song) : null;
        MixBlocks();
    }

    public override void Dispose()
    {
        base.Dispose();
        folder.Dispose();
    }
}
