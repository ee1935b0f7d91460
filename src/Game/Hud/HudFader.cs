using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Missions;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud;

/// <summary>Makes some HUD buttons transparent while the hero walks or fights, or while the tutorial points at something in the field.</summary>
public sealed class HudFader : UiElement
{
    private const float AlphaWhileHeroIsBusy = 0.45f;
    private const float FadeSec = 0.25f;
    /// <summary>Opacity of a mission panel that covers a sleeping boss.</summary>
    private const float MissionAlphaOverBoss = 0.12f;

    /// <summary>The buttons fade in only after this delay, so that a short stop of the hero changes nothing.</summary>
    private const float FadeInDelaySec = 0.7f;

    public UiRect[] buttons = [];
    /// <summary>The mission panel. It stays opaque while the player can claim its reward.</summary>
    public UiRect? mission;

    private FadeGroup[] buttonFades = [];
    private FadeGroup? missionFade;
    private float secondsUntilFadeInStarts, buttonAlpha = 1, missionAlpha = 1;

    protected override void OnCreated()
    {
        buttonFades = [.. buttons.Select(static p => p.Object.GetOrAdd<FadeGroup>())];
        missionFade = mission?.Object.GetOrAdd<FadeGroup>();
    }

    protected override void OnUpdate()
    {
        var dt = Clock.UnscaledDeltaSeconds;
        var mustSeeField = TutorialView.Instance is { IsPointingAtField: true } || IsHeroBusy();
        secondsUntilFadeInStarts = mustSeeField ? FadeInDelaySec : secondsUntilFadeInStarts - dt;
        var step = (1 - AlphaWhileHeroIsBusy) * dt / FadeSec;
        buttonAlpha = MoveTowards(buttonAlpha, secondsUntilFadeInStarts > 0 ? AlphaWhileHeroIsBusy : 1, step);
        foreach (var group in buttonFades) group.Alpha = buttonAlpha;
        if (missionFade == null) return;
        // Over a sleeping boss, the mission panel fades farther than the buttons. It fades twice as fast, so that this doesn't take longer.
        missionAlpha = MoveTowards(missionAlpha, DoesMissionPanelCoverSleepingBoss() ? MissionAlphaOverBoss : 1, 2 * step);
        var canClaimReward = MissionTracker.Ready;
        missionFade.Alpha = canClaimReward ? 1 : MathF.Min(buttonAlpha, missionAlpha);
    }

    private static bool IsHeroBusy() => GameField.Instance is { Hero: { InputLocked: false } hero }
        && (IsWalkingOrSteered(hero) || hero.Object.Get<Hero.HeroCombat>() is { IsActive: true });

    /// <summary>
    /// Returns whether the hero walks or the player steers him. While he digs he stands still in front of a wall; without the second
    /// condition the buttons would fade in and out at each wall.
    /// </summary>
    private static bool IsWalkingOrSteered(Hero.HeroController hero) => hero.IsMoving || FieldInput.Move != Vector2.Zero;

    private static float MoveTowards(float from, float to, float step) => from + Math.Clamp(to - from, -step, step);

    /// <summary>Returns whether the mission panel covers a sleeping boss that the player can see, for example through its gate.</summary>
    private bool DoesMissionPanelCoverSleepingBoss()
    {
        if (BossFight.Instance?.Core is not { Asleep: true } boss || GameField.Instance is not { Sight: { } sight }) return false;
        var at = CellPos.FromPoint(boss.Chest);
        return sight.IsSeen(at.X, at.Y) && BossOverlap.IsPanelOverBoss(mission!, boss, partMiddleInBossHeights: 0.45f, partSizeInBossHeights: 1);
    }
}
