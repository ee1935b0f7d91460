using Lampwarren.Content.Places;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Boot;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Game.Start;

/// <summary>The scene that boots the game, behind the title picture.</summary>
[Template(GameSceneManager.InitSceneName)]
public sealed class InitSceneTemplate : ITemplate
{
    /// <summary>Above all screens, below the fade.</summary>
    private const int SortingOrder = 750;

    /// <summary>Design pixels.</summary>
    private const int Dot = 2;

    private static readonly Color Cream = Color.Parse("#ffe9c4");
    private static readonly Color Night = Color.Parse("#1c1030");

    public static SceneObject Build()
    {
        var scene = new SceneObject(GameSceneManager.InitSceneName);
        // Nothing holds the player up: the title stays for as long as the game loads.
        scene.Add<InitScene>().introMin = 0;
        LoadingScreen().Object.SetParent(scene);
        return scene;
    }

    private static StartupScreen LoadingScreen()
    {
        var s = new StartupScreen { minShow = 0 };
        var t = new TitleLights();
        return Layer("StartupScreen").WithChildren(
            t.Picture("title", apart: true).Pin(Align.LowerLeft, 0, 0, TitleArt.W * Dot, TitleArt.TallH * Dot).MakeTappable(),
            t.glow = t.Picture("title-glow", apart: true).Pin(
                Align.LowerLeft, TitleArt.GlowX * Dot, (TitleArt.H - TitleArt.GlowY - TitleArt.GlowH) * Dot,
                TitleArt.GlowW * Dot, TitleArt.GlowH * Dot),
            s.gauge = Layer("Gauge").Pin(Align.LowerCentre, 0, 20, 392, 92).WithChildren(
                s.label = Text(24, Cream, align: Align.MiddleCentre).Pin(Align.UpperCentre, 0, 0, 392, 36)
                    .WithComponent(new Outline { Color = Night, Width = 3 }),
                t.Picture("bar").Pin(Align.LowerCentre, 0, 12, 392, 24).WithChildren(
                    s.barFill = t.wick = Layer("Fill").FillParent(6).WithChildren(
                        t.Picture("bar-fill").FillParent(),
                        t.flame = t.Picture("flame").Pin(Align.LowerRight, -14, 0, 28, 36))),
                t.Picture("lamp-cold").Pin(Align.LowerRight, -48, 0, 68, 68),
                t.litLamp = t.Picture("lamp-lit").Pin(Align.LowerRight, -48, 0, 68, 68).StartHidden()).AddComponent(new FadeGroup()))
            .WithComponent(new Canvas { Order = SortingOrder }).WithComponent(t).AddComponent(s);
    }
}
