using Lampwarren.Engine.Audio;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Sound;

/// <summary>A small sound bank whose clips can be told apart in the mix, and an ear that listens block by block.</summary>
public abstract class SoundTest : GameTest
{
    private readonly TestFolder folder = new();
    private readonly float[] block = new float[AudioMixer.BlockLength];

    /// <summary>Fetches the next 12 ms of sound.</summary>
    protected float[] Hear(int blocks = 1)
    {
        for (var i = 0; i < blocks; i++) AudioMixer.Mix(block);
        return block;
    }

    /// <summary>A steady level, in steps of the 16-bit scale.</summary>
    protected static AudioClip Steady(string name, short level, float seconds) =>
        AudioClip.Of(name, 1, [.. Enumerable.Repeat(level, (int)(seconds * AudioClip.Rate))]);

    protected void UseBank(params (string Group, AudioClip Clip)[] clips)
    {
        ClipFile.Write(folder.File("bank"), [.. clips.Where(static c => c.Group != "music")]);
        SfxBank.FilePath = folder.File("bank");
        Jukebox.Perform = key => Array.Find(clips, c => c.Clip.Name == key).Clip is { } song ? Task.FromResult(song) : null;
        Hear();
    }

    public override void Dispose()
    {
        base.Dispose();
        folder.Dispose();
    }
}
