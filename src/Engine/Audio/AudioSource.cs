using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Audio;

/// <summary>Plays one clip at a time, alike in both ears. Falls silent while the program is away; only loops go on afterwards.</summary>
public sealed class AudioSource : Component
{
    private readonly Voice voice = new();
    private bool playing, paused, away, resting;
    private float volume = 1;

    /// <summary>What the next start from the beginning plays.</summary>
    public AudioClip? Clip { get; set; }

    public bool Loop { get; set; }

    /// <summary>1 plays the clip as it is.</summary>
    public float Volume
    {
        get => volume;
        set
        {
            if (volume == value) return;
            volume = value;
            Tell();
        }
    }

    /// <summary>Silent for now, though it still counts as playing; later it goes on where it was.</summary>
    public bool Resting
    {
        get => resting;
        set
        {
            if (resting == value) return;
            resting = value;
            Tell();
        }
    }

    public bool IsPlaying => playing && (Loop || (AudioMixer.Heard && !voice.Over));

    /// <summary>Goes on where it was paused, else starts from the beginning.</summary>
    public void Play()
    {
        if (Clip == null || !Running) return;
        var afresh = !paused;
        (playing, paused) = (true, false);
        Tell(afresh);
    }

    public void Pause()
    {
        if (!IsPlaying) return;
        (playing, paused) = (false, true);
        Tell();
    }

    public void Stop()
    {
        playing = paused = false;
        Tell();
    }

    protected override void OnEnabled() => AudioMixer.Add(voice);

    protected override void OnDisabled()
    {
        Stop();
        AudioMixer.Remove(voice);
    }

    /// <summary>Nobody wants to hear the rest of an effect when he comes back.</summary>
    protected override void OnPause(bool paused)
    {
        away = paused;
        if (away && !Loop) playing = this.paused = false;
        Tell();
    }

    /// <summary>The device closes soon: a sound that is cut off would crack.</summary>
    protected override void OnQuit() => OnPause(true);

    private void Tell(bool afresh = false)
    {
        using var _ = AudioMixer.Change();
        if (afresh)
        {
            voice.Clip = Clip;
            voice.Loop = Loop;
            voice.Asked = Clock.RealTime;
            voice.Starts++;
        }
        voice.Playing = playing && !away && !resting;
        voice.Volume = volume;
    }
}
