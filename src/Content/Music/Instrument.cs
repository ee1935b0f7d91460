namespace Lampwarren.Content.Music;

/// <summary>
/// Plays notes into the mix. <paramref name="Pan"/> is its position from -1 (left) to 1 (right), <paramref name="Reverb"/> the
/// volume at which it is sent to the reverb.
/// </summary>
public abstract record Instrument(float Gain, float Pan, float Reverb)
{
    public abstract void Play(Note note, StereoMix mix);
}
