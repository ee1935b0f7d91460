using Lampwarren.Engine.Audio;

namespace Lampwarren.Content.Music;

/// <summary>Renders a song as a seamless stereo loop. Samples for left and right alternate.</summary>
public static class SongPlayer
{
    public const int ChannelCount = 2;

    /// <summary>Loudness of all songs on a linear scale, not in decibels. It is so low that the sound effects stand out from the music.</summary>
    private const float TargetLoudness = 0.1f;

    public static AudioClip Render(Song song)
    {
        using var mix = new StereoMix((int)(song.LengthSeconds * Sounds.SfxSynth.Rate), Score.CreateNotes(song), song.Echo * song.StepSeconds);
        var gain = TargetLoudness / song.Loudness;
        return AudioClip.Compress(song.Name, ChannelCount, mix.LengthSamples, (at, samples) => mix.Read(at, gain, samples));
    }
}
