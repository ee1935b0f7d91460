using Lampwarren.Game.Hero.Pets;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero;

/// <summary>
/// Draws what holds the hero in place: vines around his body, a block of ice, or wax on his feet. He shakes while the player tries
/// to walk. <see cref="HeroController"/> decides how long a binding lasts.
/// </summary>
public sealed partial class HeroBindFx : Component
{
    private const float PxPerCell = GameUnits.HtmlCellPx;
    private const float ShakePx = 2.4f;
    private const float IceShakePx = 1;
    private const float ShakeRadiansPerSecond = 46;

    private HeroController? hero;
    private HeroHealth? health;
    private BossPaint? painter;
    private RootKind shownBindingKind;
    private Vector2 lastHeroPositionPx;
    private bool hasEffectOnScreen;

    protected override int UpdateOrder => UpdateOrders.BindingsHoldingHero;

    protected override void OnCreated()
    {
        hero = Object.Get<HeroController>();
        health = Object.Get<HeroHealth>();
        visual = Object.Find("Visual");
        rig = Object.GetInSelfOrChildren<RigView>()?.Player;
    }

    protected override void OnLateUpdate()
    {
        if (hero == null) return;
        var at = Object.WorldPosition * PxPerCell;
        var isDown = health is { IsDown: true };
        // HeroPets.Hidden is true while a cutscene hides everything around the hero.
        var isBindingVisible = hero.IsRooted && !isDown && !HeroPets.Hidden;
        var kind = isBindingVisible ? hero.BindKind : RootKind.None;
        if (kind != shownBindingKind)
        {
            if (!isDown) ThrowPieces(BurstsWhenReleased[(int)shownBindingKind], lastHeroPositionPx);
            ThrowPieces(BurstsWhenBound[(int)kind], at);
            shownBindingKind = kind;
        }
        lastHeroPositionPx = at;
        if (kind == RootKind.Ice) ShowHeroAsFrozen();
        else Thaw();
        var shake = ShakeHeroAndGetOffset(kind);
        DrawBinding(kind, at, shake);
    }

    protected override void OnDisabled()
    {
        Thaw();
        StopShake();
        shownBindingKind = RootKind.None;
        flyingPieces.Clear();
        painter?.Clear();
    }

    protected override void OnDestroyed() => painter?.Object.Destroy();

    /// <summary>Shakes the figure while the player tries to walk. Returns its offset in design pixels, with which the binding shakes too.</summary>
    private float ShakeHeroAndGetOffset(RootKind kind)
    {
        var isTryingToWalk = FieldInput.Move.LengthSquared() >= 1e-10f;
        if (kind == RootKind.None || GameField.Frozen || !isTryingToWalk)
        {
            StopShake();
            return 0;
        }
        var shake = (kind == RootKind.Ice ? IceShakePx : ShakePx) * Clock.Time.GetWave(ShakeRadiansPerSecond);
        ShakeFigure(shake / PxPerCell);
        return shake;
    }

    private void DrawBinding(RootKind kind, Vector2 at, float shake)
    {
        // When a binding ends, its pieces still fly for a moment.
        if (kind == RootKind.None && flyingPieces.Count == 0)
        {
            if (hasEffectOnScreen) painter!.Clear();
            hasEffectOnScreen = false;
            return;
        }
        painter ??= BossPaint.Create(nameof(HeroBindFx), GameField.Instance?.Object ?? SceneTree.SceneRoot);
        painter.BeginFrame();
        var (secondsLeft, age) = (hero!.RootLeft, hero.RootMax - hero.RootLeft);
        switch (kind)
        {
            case RootKind.Vine: DrawVines(at, age, shake); break;
            case RootKind.Ice: DrawIce(at, age, secondsLeft, shake); break;
            case RootKind.Wax: DrawWax(at, age); break;
        }
        MoveAndDrawPieces(painter.Over, Clock.DeltaSeconds);
        painter.EndFrame();
        hasEffectOnScreen = true;
    }
}
