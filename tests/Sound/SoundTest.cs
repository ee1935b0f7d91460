using Lampwarren.Engine.Audio;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Sound;

/// <summary>Base class for tests of the sound. It provides clips that can be told apart in the mix.</summary>
public abstract class SoundTest : GameTest
{
    private readonly TestFolder folder = new();
    private readonly float[] block = new float[AudioMixer.BlockLength];

    /// <summary>Mixes the next 12 ms of sound and returns them.</summary>
    protected float[] MixBlocks(int blocks = 1)
    {
        for (var i = 0; i < blocks; i++) AudioMixer.Mix(block);
        return block;
    }

    /// <summary>Creates a clip whose samples all have the same value.</summary>
    protected static AudioClip CreateConstantClip(string name, short level, float seconds) =>
        AudioClip.FromSamples(name, 1, [.. Enumerable.Repeat(level, (int)(seconds * AudioClip.SampleRate))]);

    protected void UseBank(params (string Group, AudioClip Clip)[] clips)
    {
        ClipFile.Write(folder.File("bank"), [.. clips.Where(static c => c.Group != "music")]);
        SfxBank.FilePath = folder.File("bank");
        Jukebox.StartRendering = key => Array.Find(clips, c => c.Clip.Name == key).Clip is { } song ? Task.FromResult(song) : null;
        MixBlocks();
    }

    public override void Dispose()
    {
        base.Dispose();
        folder.Dispose();
    }
}
