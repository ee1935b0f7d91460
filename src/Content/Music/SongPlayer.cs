using Lampwarren.Engine.Audio;

namespace Lampwarren.Content.Music;

/// <summary>Plays a song into a seamless stereo loop: left and right by turns.</summary>
public static class SongPlayer
{
    public const int Channels = 2;

    /// <summary>So loud that a blow still stands out while the music plays.</summary>
    private const float Loudness = 0.1f;

    public static AudioClip Render(Song song)
    {
        using var mix = new StereoMix((int)(song.Length * Sounds.SfxSynth.Rate), Score.Read(song), song.Echo * song.StepTime);
        var gain = Loudness / song.Level;
        return AudioClip.Compress(song.Name, Channels, mix.Length, (at, samples) => mix.Read(at, gain, samples));
    }
}
