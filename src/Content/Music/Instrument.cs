namespace Lampwarren.Content.Music;

/// <summary>
/// Plays notes into the mix. <paramref name="Pan"/> is the instrument's position from -1 (left) to 1 (right), <paramref name="Reverb"/> the
/// share of its sound that is sent to the reverb.
/// </summary>
public abstract record Instrument(float Gain, float Pan, float Reverb)
{
    public abstract void Play(Note note, StereoMix mix);
}
