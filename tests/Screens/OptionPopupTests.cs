/*
 * Taps the controls of the options popup and checks that each change reaches the data in memory,
 * the visible texts and the save file. The constructor prepares a folder of its own for each test,
 * loads the tables and user data, and starts in English. Tests open the popup through Open and
 * decode the file with ReadSaveFile, without asking for a save themselves.
 */
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Options;
using Lampwarren.Game.Start;
using Lampwarren.Tests.Support;
using Lampwarren.Tests.Ui;

namespace Lampwarren.Tests.Screens;

public sealed class OptionPopupTests : UiTest
{
    private readonly TestFolder folder = new();

    public OptionPopupTests()
    {
        // This must come before the user data is loaded, so that loading and saving use the test's
        // folder.
        DataFolder.UseWithoutLocking(folder.Path);
        GameStart.PrepareForFirstScene();
        GameTables.Load();
        UserDataManager.Instance.Load();
        Loc.Init("en");
        PopupManager.Instance.Init(Canvas.Object);
    }

    public override void Dispose()
    {
        // The folder is removed last, when the base class has finished its own cleanup.
        base.Dispose();
        folder.Dispose();
    }

    [Fact]
    public void EachSwitchChangesOnlyItsOwnOptionAndSavesItAtOnce()
    {
        var popup = Open();
        Tap(popup.sfx);
        Assert.Equal((true, false, true), ReadSwitches(UserDataManager.Instance.Data));
        Assert.Equal((true, false, true), ReadSwitches(ReadSaveFile()));
        Assert.Equal(popup.sfx.offX, popup.sfx.knob.Position.X);
        // The second tap turns the sounds on again, so only vibration is off in the file
        // afterwards.
        Tap(popup.sfx);
        Tap(popup.vibration);
        Assert.Equal((true, true, false), ReadSwitches(ReadSaveFile()));
    }

    [Fact]
    public void AChosenLanguageIsShownAndSaved()
    {
        // The seed is set before opening, because an open popup shows a changed seed only after a
        // Refresh, as below.
        UserDataManager.Instance.Data.Cave.Seed = 77;
        var popup = Open();
        Assert.EndsWith(" · Cave no. 77", popup.versionText.Text);
        Tap(popup.language!);
        // The list of the three languages has unfolded.
        Assert.Equal(204, popup.language!.List!.Height);
        // Choose the last of the three languages.
        Tap(popup.language.List.Object.Children[2].Require<UiRect>());
        Assert.Equal("ja", ReadSaveFile().Option.Language);
        Assert.Equal("日本語", popup.language.Caption!.Text);
        Assert.EndsWith(" · どうくつ番号 77", popup.versionText.Text);

        // Seed 0 means that there is no cave, so the text must not contain a cave number.
        UserDataManager.Instance.Data.Cave.Seed = 0;
        popup.Refresh();
        Assert.DoesNotContain("·", popup.versionText.Text);
    }

    private OptionPopup Open()
    {
        PopupManager.Instance.OpenPopup<OptionPopup>();
        Assert.True(Game.RunUntil(PopupManager.Instance.IsOpen<OptionPopup>));
        RunFrames();
        return PopupManager.Instance.FindOpen<OptionPopup>()!;
    }

    private static (bool Music, bool Sounds, bool Vibration) ReadSwitches(UserData data) => (data.Option.BgmOn, data.Option.SfxOn, data.Option.VibrationOn);

    private static UserData ReadSaveFile()
    {
        // Decoding the bytes on disk shows what was really written; the data in memory would hide
        // a missing save.
        Assert.True(SaveFile.TryDecode(File.ReadAllBytes(UserDataManager.SavePath), out var json, out _));
        return UserDataJson.Deserialize<UserData>(json)!;
    }
}
