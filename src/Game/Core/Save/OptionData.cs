namespace Lampwarren.Game.Core.Save;

/// <summary>The player's settings.</summary>
public sealed class OptionData
{
    public bool BgmOn = true;
    public bool SfxOn = true;
    public bool VibrationOn = true;
    public bool StayAttack;
    /// <summary>"ko", "en" or "ja". Empty means the language of the system.</summary>
    public string Language = "";
}
