using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Screens.Options;

/// <summary>The settings: music, sounds, vibration and language.</summary>
public sealed class OptionPopup : PixelPopup
{
    /// <summary>Height of one language in the list, and of the list's upper and lower padding together, in design pixels.</summary>
    public const float LanguageRowHeightPx = 64, TotalListPaddingPx = 12;

    public FlatToggle bgm = null!, sfx = null!, vibration = null!;
    public Dropdown? language;
    public Label versionText = null!;

    public override void Refresh()
    {
        var settings = Data.Option;
        bgm.Set(settings.BgmOn, () => ChangeSettingAndSave(() => settings.BgmOn = !settings.BgmOn));
        sfx.Set(settings.SfxOn, () => ChangeSettingAndSave(() => settings.SfxOn = !settings.SfxOn));
        vibration.Set(settings.VibrationOn, () => ChangeSettingAndSave(() => settings.VibrationOn = !settings.VibrationOn));
        language?.Select(Loc.LangIndex);
        var seed = Data.Cave.Seed;
        versionText.Text = "v" + BuildSettings.Get("Version") + (seed != 0 ? " · " + Loc.Get("option_seed", seed) : "");
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (language == null) return;
        // "language" is the field with the present language. A tap on it opens a list of all languages.
        language.Options = Loc.Names;
        language.Changed += PickLanguage;
        if (language.List is not { } list) return;
        list.Height = Loc.Names.Length * LanguageRowHeightPx + TotalListPaddingPx;
        list.Object.Add(new BackKeyTarget(language.Close));
    }

    private static void PickLanguage(int index)
    {
        if (index < 0 || index >= Loc.Codes.Length) return;
        Loc.Set(Loc.Codes[index]);
        UserDataManager.Instance.SaveImmediate();
    }

    private void ChangeSettingAndSave(Action change)
    {
        change();
        UserDataManager.Instance.SaveImmediate();
        Refresh();
    }
}
