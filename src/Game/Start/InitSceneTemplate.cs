using Lampwarren.Content.Places;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Boot;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Game.Start;

/// <summary>The first scene. It shows the title picture while <see cref="InitScene"/> starts the game.</summary>
[Template(GameSceneManager.InitSceneName)]
public sealed class InitSceneTemplate : ITemplate
{
    /// <summary>Above all screens, but below <see cref="ScreenFade"/>.</summary>
    private const int SortingOrder = 750;

    private static readonly Color TextColor = Color.Parse("#ffe9c4"), OutlineColor = Color.Parse("#1c1030");

    public static SceneObject Build()
    {
        var scene = new SceneObject(GameSceneManager.InitSceneName);
        // Don't make the player wait: the title closes as soon as the game has loaded.
        scene.Add<InitScene>().introMin = 0;
        CreateLoadingScreen().Object.SetParent(scene);
        return scene;
    }

    private static StartupScreen CreateLoadingScreen()
    {
        const int Scale = 2; // Design pixels for each pixel of the title picture
        var screen = new StartupScreen { minShow = 0 };
        var animation = new TitleAnimation();
        // The title picture is tappable, so that taps don't reach the game behind it.
        var title = animation.CreateView("title", isKeptOffSharedPages: true)
            .Pin(Align.LowerLeft, 0, 0, TitleArt.TitlePictureWidthPx * Scale, TitleArt.LoadingScreenHeightPx * Scale).MakeTappable();
        // GlowY is measured from the top of the picture, but the screen needs the distance from the bottom.
        var glowBottom = TitleArt.TitlePictureHeightPx - TitleArt.GlowY - TitleArt.GlowHeight;
        animation.glow = animation.CreateView("title-glow", isKeptOffSharedPages: true)
            .Pin(Align.LowerLeft, TitleArt.GlowX * Scale, glowBottom * Scale, TitleArt.GlowWidth * Scale, TitleArt.GlowHeight * Scale);
        screen.gauge = CreateProgressBar(screen, animation);
        return Layer("StartupScreen").WithChildren(title, animation.glow, screen.gauge)
            .WithComponent(new Canvas { DrawOrder = SortingOrder }).WithComponent(animation).AddComponent(screen);
    }

    /// <summary>Creates a label, and below it the progress bar with the small lamp at its right end.</summary>
    private static FadeGroup CreateProgressBar(StartupScreen screen, TitleAnimation animation)
    {
        screen.label = Text(24, TextColor, align: Align.MiddleCentre).Pin(Align.UpperCentre, 0, 0, 392, 36)
            .WithComponent(new Outline { Color = OutlineColor, WidthPx = 3 });
        var bar = animation.CreateView("bar").Pin(Align.LowerCentre, 0, 12, 392, 24);
        var fillPicture = animation.CreateView("bar-fill").FillParent();
        animation.flame = animation.CreateView("flame").Pin(Align.LowerRight, -14, 0, 28, 36);
        var filledPart = Layer("Fill").FillParent(6).WithChildren(fillPicture, animation.flame);
        // StartupScreen widens the filled part while the game loads. TitleAnimation reads its width, and lights the lamp when the bar is full.
        screen.barFill = filledPart;
        animation.filledBar = filledPart;
        var unlitLamp = animation.CreateView("lamp-cold").Pin(Align.LowerRight, -48, 0, 68, 68);
        animation.litLamp = animation.CreateView("lamp-lit").Pin(Align.LowerRight, -48, 0, 68, 68).StartHidden();
        return Layer("Gauge").Pin(Align.LowerCentre, 0, 20, 392, 92)
            .WithChildren(screen.label, bar.WithChildren(filledPart), unlitLamp, animation.litLamp).AddComponent(new FadeGroup());
    }
}
