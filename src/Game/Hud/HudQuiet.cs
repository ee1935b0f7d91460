using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Missions;

namespace Lampwarren.Game.Hud;

/// <summary>While the hero is on his way or fights, the field shows through what the player doesn't need then.</summary>
public sealed class HudQuiet : UiElement
{
    private const float Faint = 0.45f, FadeSec = 0.25f;

    /// <summary>A short stop on the way changes nothing.</summary>
    private const float Patience = 0.7f;

    public UiRect[] parts = [];
    /// <summary>Stays clear while it has a reward to give.</summary>
    public UiRect? mission;

    private FadeGroup[] groups = [];
    private FadeGroup? missionGroup;
    private float busy, alpha = 1;

    protected override void OnCreated()
    {
        groups = [.. parts.Select(static p => p.Object.GetOrAdd<FadeGroup>())];
        missionGroup = mission?.Object.GetOrAdd<FadeGroup>();
    }

    protected override void OnUpdate()
    {
        var dt = Clock.UnscaledDelta;
        var active = GameField.Instance is { Hero: { InputLocked: false } hero } && (hero.IsMoving || hero.Object.Get<Hero.HeroCombat>() is { IsActive: true });
        busy = active ? Patience : busy - dt;
        var step = (1 - Faint) * dt / FadeSec;
        alpha = Math.Clamp(alpha + (busy > 0 ? -step : step), Faint, 1);
        foreach (var group in groups) group.Alpha = alpha;
        if (missionGroup != null) missionGroup.Alpha = MissionTracker.Ready ? 1 : alpha;
    }
}
