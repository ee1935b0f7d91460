namespace Lampwarren.Game.Core.Save;

public sealed class OptionData
{
    public bool BgmOn = true;
    public bool SfxOn = true;
    public bool VibrationOn = true;
    public bool StayAttack;
    /// <summary>"ko", "en" or "ja"; empty means the system's language.</summary>
    public string Language = "";
}
