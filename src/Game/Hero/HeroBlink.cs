using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World.Light;

namespace Lampwarren.Game.Hero;

/// <summary>Makes the hero blink while he is invincible. <see cref="HeroXray"/> keeps his outline visible.</summary>
public sealed class HeroBlink : Component
{
    private const float ChangesPerSecond = 14;

    private readonly List<Drawable> drawables = [], hiddenByBlink = [];
    private HeroHealth? health;
    private SceneObject? visual;
    private bool isHidden;

    /// <summary>True while the hero is invincible after a hit.</summary>
    public bool IsBlinking => health is { InvLeft: > 0, IsDown: false } && !GameField.Frozen;

    /// <summary>The time of invincibility is divided into short phases. The hero is hidden in every second one, and visible in the last.</summary>
    public bool IsHiddenByBlink => IsBlinking && (int)MathF.Ceiling(health!.InvLeft * ChangesPerSecond) % 2 == 0;

    protected override int UpdateOrder => UpdateOrders.HeroBlink;

    protected override void OnCreated()
    {
        health = Object.Get<HeroHealth>();
        visual = Object.Find("Visual");
    }

    protected override void OnLateUpdate() => SetHidden(IsHiddenByBlink);

    protected override void OnDisabled() => SetHidden(false);

    private void SetHidden(bool shouldHide)
    {
        if (shouldHide == isHidden) return;
        isHidden = shouldHide;
        if (shouldHide)
        {
            drawables.Clear();
            visual?.GetAllInSelfOrChildren(drawables);
            // Skip what other code has hidden: otherwise it would become visible after the blink.
            foreach (var drawable in drawables)
            {
                if (drawable.IsHidden) continue;
                drawable.IsHidden = true;
                hiddenByBlink.Add(drawable);
            }
            return;
        }
        foreach (var drawable in hiddenByBlink) drawable.IsHidden = false;
        hiddenByBlink.Clear();
    }
}
