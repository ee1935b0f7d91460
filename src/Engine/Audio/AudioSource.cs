using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Audio;

/// <summary>Plays one clip at a time, equally loud in both ears. Leaving the window silences it. Afterwards only loops continue.</summary>
public sealed class AudioSource : Component
{
    private readonly Voice voice = new();
    private bool isPlaying, isPaused, hasPlayerLeftWindow, isPausedWithGameTime;
    private float volume = 1;

    /// <summary>The clip to play. A change takes effect when <see cref="Play"/> starts from the beginning.</summary>
    public AudioClip? Clip { get; set; }

    public bool IsLooping { get; set; }

    /// <summary>1 is the clip's own volume.</summary>
    public float Volume
    {
        get => volume;
        set
        {
            if (volume == value) return;
            volume = value;
            UpdateVoice();
        }
    }

    /// <summary>While true, the source is silent but still counts as playing. Afterwards the clip continues from the same position.</summary>
    public bool IsPausedWithGameTime
    {
        get => isPausedWithGameTime;
        set
        {
            if (isPausedWithGameTime == value) return;
            isPausedWithGameTime = value;
            UpdateVoice();
        }
    }

    public bool IsPlaying => isPlaying && (IsLooping || (AudioMixer.HasOutputDevice && !voice.HasEnded));

    /// <summary>Continues a paused clip. Otherwise starts it from the beginning.</summary>
    public void Play()
    {
        if (Clip == null || !IsRunning) return;
        var restarts = !isPaused;
        (isPlaying, isPaused) = (true, false);
        UpdateVoice(restarts);
    }

    public void Pause()
    {
        if (!IsPlaying) return;
        (isPlaying, isPaused) = (false, true);
        UpdateVoice();
    }

    public void Stop()
    {
        isPlaying = isPaused = false;
        UpdateVoice();
    }

    protected override void OnEnabled() => AudioMixer.Add(voice);

    protected override void OnDisabled()
    {
        Stop();
        AudioMixer.Remove(voice);
    }

    /// <summary>Called when the player leaves the window or returns. Leaving ends clips that aren't looped: nobody needs their rest later.</summary>
    protected override void OnPause(bool paused)
    {
        hasPlayerLeftWindow = paused;
        if (hasPlayerLeftWindow && !IsLooping) isPlaying = isPaused = false;
        UpdateVoice();
    }

    /// <summary>Lets the mixer fade the source out. Otherwise the sound would end with a crack when the device closes.</summary>
    protected override void OnQuit() => OnPause(true);

    private void UpdateVoice(bool restarts = false)
    {
        using var _ = AudioMixer.LockVoices();
        if (restarts)
        {
            voice.Clip = Clip;
            voice.IsLooping = IsLooping;
            // After an interruption of the sound device, the mixer uses this time to drop sounds that would come too late.
            voice.PlaybackRequestTime = Clock.RealSecondsSinceStart;
            // The mixer starts the clip from the beginning when this number has changed.
            voice.RequestedPlaybackId++;
        }
        voice.IsPlaying = isPlaying && !hasPlayerLeftWindow && !isPausedWithGameTime;
        voice.Volume = volume;
    }
}
