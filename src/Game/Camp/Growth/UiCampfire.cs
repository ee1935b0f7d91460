using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Camp.Growth;

/// <summary>An animated campfire for screens. It also burns while the game is paused.</summary>
public sealed class UiCampfire : UiElement
{
    private const float FramesPerSecond = 9;

    public Image? flame;
    public IReadOnlyList<Sprite?> frames = [];

    protected override void OnUpdate()
    {
        if (flame == null || frames is not [not null, ..]) return;
        if (frames[Clock.UnscaledTime.CountCycles(FramesPerSecond) % frames.Count] is { } now) flame.Sprite = now;
    }
}
