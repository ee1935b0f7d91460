using Lampwarren.Content.Sounds;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>Every effect, loop and track on a key. "Play all" goes through the effects one by one.</summary>
[Template("Gallery/Sounds")]
internal sealed class SoundBoard : UiElement, ITemplate
{
    private static readonly string[] Tracks =
        ["camp", "moss", "hive", "desert", "ice", "crystal", "hell", "boss", "bossQueen", "bossTwinsHard"];

    private static readonly Color Idle = Hex(0xEEE5DC);
    private static readonly Color Playing = Hex(0xFFCC80);

    private readonly Dictionary<string, Image> keys = [];
    private string? track;

    public static SceneObject Build()
    {
        var b = new SoundBoard();
        string[] effects = [.. SfxSynth.Sounds.Keys, "stone"];
        return Layer("Sounds").FillParent().WithChildren(
            ColorArea(Hex(0x2B2130)).FillParent(),
            Column(gap: 12, pad: 18).Width(750).FitContent(width: false).Pin(Align.UpperCentre).WithChildren(
                Row(gap: 12).Height(56).WithChildren(
                    Text(30, BtnText, "Sounds"), FlexibleSpace(), b.Key("Play all", Playing, b.PlayAll).Size(150, 48)),
                Keys(6).WithChildren(effects.Select(name => b.Key(name, FlatPopupStyle.Card, () => GameSfx.Play(name)))),
                Text(24, BtnText, "Loops"),
                Keys(6).WithChildren(SfxSynth.Loops.Keys.Select(name => b.Key(name, Idle, () => b.Switch(name)))),
                Text(24, BtnText, "Music"),
                Keys(6).WithChildren(Tracks.Select(name => b.Key("music " + name, Idle, () => b.Choose(name)))))).AddComponent(b);
    }

    private static GridLayout Keys(int columns) => Grid(columns, cell: new(114, 42), gap: new(6));

    private Button Key(string name, Color color, Action tapped)
    {
        var face = keys[name] = Round(color, 10).WithChildren(Text(15, Ink, name.Replace("music ", ""), Align.MiddleCentre).FillParent());
        return face.MakeButton(tapped);
    }

    private void Switch(string name)
    {
        var on = !Lit(name);
        GameSfx.Loop(name, on);
        Light(name, on);
    }

    private void Choose(string name)
    {
        if (track != null) Light("music " + track, false);
        track = track == name ? null : name;
        if (track != null) Light("music " + track, true);
        GameMusic.Want(track);
    }

    private void PlayAll()
    {
        StopRoutines();
        StartRoutine(All());
    }

    private IEnumerator<Wait> All()
    {
        foreach (var name in SfxSynth.Sounds.Keys.Append("stone"))
        {
            var before = keys[name].Color;
            keys[name].Color = Playing;
            GameSfx.Play(name);
            yield return Wait.UnscaledSeconds(0.3f);
            yield return Wait.Until(static () => GameSfx.Busy == 0);
            keys[name].Color = before;
        }
    }

    private bool Lit(string key) => keys[key].Color == Playing;

    private void Light(string key, bool on) => keys[key].Color = on ? Playing : Idle;
}
