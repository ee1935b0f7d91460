/*
 * Builds the first scene: an InitScene component and, as a child, a StartupScreen with its
 * progress bar.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Game.Core.Boot;

[Template(GameSceneManager.InitSceneName)]
public sealed class InitSceneTemplate : ITemplate
{
    private static readonly Color Night = Color.Parse("#140e12");
    private static readonly Color Trough = Color.Parse("#3a2c33");
    private static readonly Color Flame = Color.Parse("#ffc45e");

    public static SceneObject Build()
    {
        var scene = new SceneObject(GameSceneManager.InitSceneName);
        scene.Add<InitScene>();
        // StartupScreen moves itself to the persistent root in OnCreated, so it outlasts this
        // scene.
        LoadingScreen().Object.SetParent(scene);
        return scene;
    }

    private static StartupScreen LoadingScreen()
    {
        var s = new StartupScreen();
        // The parts are assigned before As attaches s, because its OnCreated hides the gauge and
        // empties the bar. SetBar moves barFill's right anchor: 0.5 fills 210 of 420 units. Order
        // 750 is below ScreenFade's 800, so the closing fade covers this screen.
        return Layer("StartupScreen").Of(
            Plain(Night).Fill(),
            s.gauge = Layer("Gauge").Pin(Align.LowerCentre, 0, 150, 420, 70).Of(
                s.label = Text(24, Color.White, align: Align.MiddleCentre).Pin(Align.UpperCentre, 0, 0, 420, 36),
                Plain(Trough).Pin(Align.LowerCentre, 0, 0, 420, 16).Of(
                    s.barFill = Plain(Flame).Fill())).As(new FadeGroup()))
            .And(new Canvas { Order = 750 }).As(s);
    }
}
