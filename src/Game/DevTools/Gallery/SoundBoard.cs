/*
 * Builds a page of buttons that play effects and switch loops and music on and off. Build creates
 * the board first, because the buttons call its methods, and attaches that same instance to the
 * page at the end. Each button's face is kept in buttonFaces by name, and later taps recolour it
 * from there. For loops the colour is also the state, while the music track is remembered in
 * playingTrack, since one track at most is wanted at a time.
 */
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

/// <summary>Buttons for every effect, loop and music track. "Play all" plays the effects one after the other.</summary>
[Template("Gallery/Sounds")]
internal sealed class SoundBoard : UiElement, ITemplate
{
    private static readonly string[] TrackNames = ["camp", "moss", "hive", "desert", "ice", "crystal", "hell", "boss", "bossQueen", "bossTwinsHard"];

    /// <summary>Names of the sound effects. "stone", a rolling boulder, isn't in SfxSynth.Sounds.</summary>
    private static IEnumerable<string> EffectNames => SfxSynth.Sounds.Keys.Append("stone");

    private static readonly Color IdleColor = Hex(0xEEE5DC);
    private static readonly Color PlayingColor = Hex(0xFFCC80);

    /// <summary>
    /// Keys are the full button names, so tracks carry the prefix "music " here. An equal name in
    /// two sections would replace the earlier face.
    /// </summary>
    private readonly Dictionary<string, Image> buttonFaces = [];
    private string? playingTrack;

    public static SceneObject Build()
    {
        var board = new SoundBoard();
        return Layer("Sounds").FillParent().WithChildren(
            ColorArea(Hex(0x2B2130)).FillParent(),
            Column(gap: 12, pad: 18).Width(750).FitContent(width: false).Pin(Align.UpperCentre).WithChildren(
                Row(gap: 12).Height(56).WithChildren(
                    Text(30, BtnText, "Sounds"), FlexibleSpace(),
                    board.MakeSoundButton("Play all", PlayingColor, board.StartPlayingEachEffect).Size(150, 48)),
                MakeButtonGrid(6).WithChildren(EffectNames.Select(name => board.MakeSoundButton(name, FlatPopupStyle.Card, () => GameSfx.Play(name)))),
                Text(24, BtnText, "Loops"),
                MakeButtonGrid(6).WithChildren(SfxSynth.Loops.Keys.Select(name =>
                    board.MakeSoundButton(name, IdleColor, () => board.ToggleLoopingEffect(name)))),
                Text(24, BtnText, "Music"),
                MakeButtonGrid(6).WithChildren(TrackNames.Select(name => board.MakeSoundButton("music " + name, IdleColor, () => board.ToggleTrack(name))))))
            .AddComponent(board);
    }

    /// <summary>
    /// Six columns fill the page exactly: 6 * 114 + 5 * 6 = 714, which is the width of 750 less 18
    /// on both sides.
    /// </summary>
    private static GridLayout MakeButtonGrid(int columns) => Grid(columns, cell: new(114, 42), gap: new(6));

    private Button MakeSoundButton(string name, Color color, Action tapped)
    {
        // The prefix only keeps the keys apart, so it is left out of the visible text.
        var face = RoundedArea(color, 10).WithChildren(Text(15, Ink, name.Replace("music ", ""), Align.MiddleCentre).FillParent());
        buttonFaces[name] = face;
        return face.MakeButton(tapped);
    }

    private void ToggleLoopingEffect(string name)
    {
        // Reads the state from the face's colour. Anything else that recolours a loop's button
        // would upset this switch.
        var on = !IsLit(name);
        GameSfx.Loop(name, on);
        SetLit(name, on);
    }

    /// <summary>
    /// While "camp" plays, a tap on "moss" dims "camp", lights "moss" and asks for "moss". A second
    /// tap on "moss" leaves playingTrack null, and Want gets that null.
    /// </summary>
    private void ToggleTrack(string name)
    {
        if (playingTrack != null) SetLit("music " + playingTrack, false);
        playingTrack = playingTrack == name ? null : name;
        if (playingTrack != null) SetLit("music " + playingTrack, true);
        GameMusic.Want(playingTrack);
    }

    private void StartPlayingEachEffect()
    {
        // Ends a pass that is still running, so that two passes don't play over each other.
        StopRoutines();
        StartRoutine(PlayEachEffect());
    }

    private IEnumerator<Wait> PlayEachEffect()
    {
        foreach (var name in EffectNames)
        {
            var before = buttonFaces[name].Color;
            buttonFaces[name].Color = PlayingColor;
            GameSfx.Play(name);
            // Gives short effects at least 0.3 seconds each, whatever the game's time scale,
            // before the wait for silence.
            yield return Wait.UnscaledSeconds(0.3f);
            yield return Wait.Until(static () => GameSfx.Busy == 0);
            buttonFaces[name].Color = before;
        }
    }

    private bool IsLit(string name) => buttonFaces[name].Color == PlayingColor;

    /// <summary>
    /// Meant for loops and tracks, which rest in IdleColor. Effects start in FlatPopupStyle.Card,
    /// so PlayEachEffect puts back a remembered colour instead.
    /// </summary>
    private void SetLit(string name, bool on) => buttonFaces[name].Color = on ? PlayingColor : IdleColor;
}
