/*
 * Fills a grid with one unlocked portrait for each entry of ProfileBalance.Frames, plus a locked
 * one at the end, so new frames show up by themselves.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Rules.Profile;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>Shows every animated portrait frame. The last one is locked.</summary>
[Template("Gallery/Frames")]
internal sealed class FramesScreen : ITemplate
{
    /// <summary>
    /// The remainder starts the icons over when there are more frames than icons: with 5 icons,
    /// frame 7 gets icon 2. The icon list must not be empty.
    /// </summary>
    public static SceneObject Build() => Layer("Frames").FillParent().WithChildren(
        ColorArea(PixelUi.Hex(0x3A2C34)).FillParent(),
        Grid(columns: 4, cell: new(170, 190), gap: new(10, 30), pad: 20).FillParent().WithChildren(
            ProfileBalance.Frames.Select((f, i) => BuildPortrait(f.Id, ProfileBalance.Icons[i % ProfileBalance.Icons.Length].Id, isLocked: false))
                .Append(BuildPortrait("gold", "hero", isLocked: true))));

    /// <summary>
    /// The label is as wide as a grid cell, 170, and has to follow its width.
    /// </summary>
    private static UiRect BuildPortrait(string frame, string icon, bool isLocked) => Layer(frame).WithChildren(
        PlayerPortrait().Configure(f => f.Set(icon, frame, isLocked)).Pin(Align.MiddleCentre),
        Text(17, PixelUi.BtnText, frame, Align.MiddleCentre).Pin(Align.LowerCentre, 0, 0, 170, 24));
}
