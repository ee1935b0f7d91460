namespace Lampwarren.Content.Music;

/// <summary>
/// Something that can play a note into the mix. <paramref name="Pan"/> runs from -1 (left) to 1,
/// <paramref name="Room"/> says how much of it the reverb hears.
/// </summary>
public abstract record Instrument(float Gain, float Pan, float Room)
{
    public abstract void Play(Note note, StereoMix mix);
}
