using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Screens.Options;

/// <summary>Music, sounds, vibration and the language.</summary>
public sealed class OptionPopup : PixelPopup
{
    /// <summary>The height of one language in the list, and the rims above and below.</summary>
    public const float LanguageHeight = 64, ListRims = 12;

    public FlatToggle bgm = null!, sfx = null!, vibration = null!;
    public Dropdown? language;
    public Label versionText = null!;

    public override void Refresh()
    {
        var o = Data.Option;
        bgm.Set(o.BgmOn, () => Flip(() => o.BgmOn = !o.BgmOn));
        sfx.Set(o.SfxOn, () => Flip(() => o.SfxOn = !o.SfxOn));
        vibration.Set(o.VibrationOn, () => Flip(() => o.VibrationOn = !o.VibrationOn));
        language?.Select(Loc.LangIndex);
        var seed = Data.Cave.Seed;
        versionText.Text = "v" + BuildSettings.Get("Version") + (seed != 0 ? " · " + Loc.Get("option_seed", seed) : "");
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (language == null) return;
        language.Options = Loc.Names;
        language.Changed += PickLanguage;
        if (language.List is not { } list) return;
        list.Height = Loc.Names.Length * LanguageHeight + ListRims;
        list.Object.Add(new BackKeyTarget(language.Close));
    }

    private static void PickLanguage(int index)
    {
        if (index < 0 || index >= Loc.Codes.Length) return;
        Loc.Set(Loc.Codes[index]);
        UserDataManager.Instance.SaveImmediate();
    }

    private void Flip(Action change)
    {
        change();
        UserDataManager.Instance.SaveImmediate();
        Refresh();
    }
}
