using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Pets;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Hero.Lantern;

/// <summary>The worn lantern: it floats behind the hero's shoulder and follows him a little late.</summary>
public sealed class HeroLantern : Component
{
    private const float Follow = 5.5f, Steady = 10, LeanPerSpeed = 6, MostLean = 20;
    private static readonly Vector2 Offset = new(0.3f, 1.6f);

    private HeroAnimator? animator;
    private HeroHealth? health;
    private FloatingLamp? lamp;
    private string? shown;
    private Vector2 pos;
    private bool placed;
    private float clock, vx;

    /// <summary>How large it is drawn, in cells.</summary>
    public static float Size => FloatingLamp.Size;

    /// <summary>Where it hangs when the hero stands still.</summary>
    public Vector2 Slot =>
        Object.WorldPosition + (animator?.CurrentFacing == Facing.Left ? Offset : Offset with { X = -Offset.X });

    protected override void OnCreated()
    {
        animator = Object.GetBelow<HeroAnimator>();
        health = Object.Get<HeroHealth>();
    }

    protected override void OnLateUpdate()
    {
        lamp ??= new FloatingLamp(GameField.Instance?.UnitRoot, "Lantern");
        ShowWorn(lamp);
        lamp.Seen = !HeroPets.Hidden && health is not { IsDown: true };
        if (!lamp.Seen) placed = false;
        else if (!placed || !GameField.Frozen) Move(lamp);
    }

    protected override void OnDestroyed() => lamp?.Destroy();

    private void ShowWorn(FloatingLamp lamp)
    {
        if (!UserDataManager.Instance.IsLoaded) return;
        var worn = LanternBalance.Worn;
        if (worn?.Id == shown) return;
        shown = worn?.Id;
        lamp.Show(worn == null ? null : HeroGearTable.Lantern(worn.Art), worn?.Color ?? default);
    }

    private void Move(FloatingLamp lamp)
    {
        var dt = Clock.Delta;
        clock += dt;
        if (!placed) (pos, placed) = (Slot, true);
        var old = pos.X;
        pos = Vector2.Lerp(pos, Slot, 1 - MathF.Exp(-dt * Follow));
        vx += (1 - MathF.Exp(-dt * Steady)) * ((pos.X - old) / MathF.Max(dt, 0.0001f) - vx);
        lamp.Hang(pos, clock, Math.Clamp(LeanPerSpeed * vx, -MostLean, MostLean));
    }
}
