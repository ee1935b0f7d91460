using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Training;

namespace Lampwarren.Game.Hud;

/// <summary>Shows the boss of a fight: its name when it wakes, its hit points, its rage and the victory.</summary>
public sealed class BossHud : UiElement
{
    /// <summary>Width and height of the boss's bar with its border. All sizes are in design pixels.</summary>
    public const float W = 472, BH = 30;
    /// <summary>Widths of the coloured bar and of the highlight on it, at full hit points.</summary>
    public const float FullHpFillWidthPx = 464, FullHpGlossWidthPx = 452;
    /// <summary>Height of the coloured bar. A bar that isn't empty is at least this wide, so that its round ends fit.</summary>
    public const float BarThickness = 22;

    private const float BarSlideInPx = 16, BarFadeSec = 0.25f;
    private const float VictoryTextSec = 1.2f;
    /// <summary>Opacity of the bar while it covers the boss's face, which the player must see.</summary>
    private const float BarAlphaOverBossFace = 0.6f;

    private static readonly Color VictoryColor = BossPaint.C("#ffe07a"), RageColor = BossPaint.C("#ff9a7a");

    public FadeGroup group = null!, card = null!, banner = null!;
    public UiRect barRoot = null!, lag = null!, fill = null!, gloss = null!, marker = null!, cardScale = null!;
    public Label nameText = null!, hpText = null!, cardArea = null!, cardName = null!, bannerText = null!;
    public Image cardLine1 = null!, cardLine2 = null!;

    private Vector2 barPosition, bannerPosition;
    private float victorySecondsLeft;
    private HeroAvoidingShift bannerShift;
    private FadeGroup barFade = null!;
    private BossCore? shownBoss;
    private (int Hp, float Max) shownHp;
    private BannerKind shownBanner;
    private enum BannerKind { None, Victory, Rage }

    protected override void OnCreated() =>
        (barPosition, bannerPosition, barFade) = (barRoot.Position, banner.Area.Position, barRoot.Object.GetOrAdd<FadeGroup>());

    protected override void OnUpdate()
    {
        var boss = BossFight.Fighting ? BossFight.Instance!.Core : null;
        // A boss ignores the hero while it sleeps or walks home. Then there is no fight to show.
        if (boss == null || boss.IsIgnoringHero)
        {
            group.Alpha = card.Alpha = 0;
            victorySecondsLeft -= Clock.DeltaSeconds;
            // The banner of FieldHud is shown in the same position, for example to say that the boss has run away. Only one may be visible.
            banner.Alpha = FieldHud.Instance is { HasBanner: true } ? 0 : Math.Clamp(victorySecondsLeft / 0.4f, 0, 1);
            return;
        }
        if (shownBoss != boss) ShowBossAndAreaName(boss);
        ShowBar(boss);
        ShowNameCard(secondsUntilAwake: boss.WakeT);
        ShowBanner(boss);
    }

    /// <summary>Writes the names of a boss and its area. Call it only once for each boss, because it allocates memory.</summary>
    private void ShowBossAndAreaName(BossCore boss)
    {
        shownBoss = boss;
        shownBanner = BannerKind.None; // The text on the banner contains the name of the last boss, so it must be written again.
        var def = boss.Def;
        // After a change of language, these functions are called again.
        nameText.WithText(() => boss.Diff == BossDef.Normal ? def.Name : $"{def.Name} · {BossDef.DiffName[boss.Diff]}");
        cardName.WithText(() => def.Name);
        cardArea.WithText(() => def.Area);
        nameText.Color = cardArea.Color = cardLine1.Color = cardLine2.Color = def.Light;
    }

    private void ShowBar(BossCore boss)
    {
        // When the fight begins, the bar slides into the view and fills up: quickly at first and then more slowly.
        var fillProgress = boss.HudFill;
        var remaining = 1 - fillProgress;
        var fillShare = 1 - remaining * remaining * remaining;
        group.Alpha = MathF.Min(3 * fillProgress, 1);
        barRoot.Position = barPosition + new Vector2(0, BarSlideInPx * (1 - group.Alpha));
        var coversFace = BossOverlap.IsPanelOverBoss(barRoot, boss, partMiddleInBossHeights: 0.75f, partSizeInBossHeights: 0.4f);
        barFade.Alpha = Math.Clamp(barFade.Alpha + (coversFace ? -1 : 1) * Clock.DeltaSeconds / BarFadeSec, BarAlphaOverBossFace, 1);
        ShowHp(boss, fillShare);
        // The marker shows at how many hit points the second phase of the fight begins.
        marker.Object.IsActive = boss is { HasP2: true, Phase: 1 };
        const float BorderWidth = (W - FullHpFillWidthPx) / 2;
        marker.Position = marker.Position with { X = FullHpFillWidthPx * boss.Def.P2AtOf(boss.Diff) + BorderWidth };
    }

    /// <param name="fillShare">How far the bar has filled up. Less than 1 only at the beginning of the fight.</param>
    private void ShowHp(BossCore boss, float fillShare)
    {
        // "fill" is the bar with the hit points, and "gloss" is the light on it. "lag" is a bar behind them. It shows the hit points before the last
        // hits and shrinks later, so that the player sees how much a hit took away.
        var hpShare = fillShare * boss.Hp / boss.Max;
        var shareBeforeHits = fillShare * MathF.Min(boss.Lag / boss.Max, 1);
        lag.Object.IsActive = shareBeforeHits > hpShare;
        fill.Object.IsActive = gloss.Object.IsActive = hpShare > 0;
        lag.Width = MathF.Max(FullHpFillWidthPx * shareBeforeHits, BarThickness);
        fill.Width = MathF.Max(FullHpFillWidthPx * hpShare, BarThickness);
        gloss.Width = FullHpGlossWidthPx * hpShare;
        var hp = (Present: (int)MathF.Ceiling(fillShare * boss.Hp), boss.Max);
        if (hp == shownHp) return;
        shownHp = hp;
        hpText.Text = $"{hp.Present} / {hp.Max:0}";
    }

    private void ShowNameCard(float secondsUntilAwake)
    {
        // The card is the title with the boss's name. 0.6 seconds after the boss begins to wake, it fades in and shrinks for a quarter of a second.
        var appearProgress = 4 * (BossCore.WakeSeconds - secondsUntilAwake - 0.6f);
        card.Alpha = secondsUntilAwake > 0 ? Math.Clamp(MathF.Min(appearProgress, secondsUntilAwake / 0.45f), 0, 1) : 0;
        cardScale.Object.Scale = new Vector2(1 + 0.25f * MathF.Max(1 - appearProgress, 0));
        if (card.Alpha > 0) OverlayLayout.Reserve(cardScale);
    }

    private void ShowBanner(BossCore boss)
    {
        // The text about the victory stays a little longer than the fight: OnUpdate counts these seconds down afterwards.
        victorySecondsLeft = boss.Won ? VictoryTextSec : 0;
        // boss.Over is true when the fight is decided. boss.Banner is the number of seconds for which the text about the boss's rage is still shown.
        var rageTextSecondsLeft = boss.Over ? 0 : boss.Banner;
        if (boss.Won) WriteBanner(BannerKind.Victory, VictoryColor, fontSize: 54);
        else if (rageTextSecondsLeft > 0) WriteBanner(BannerKind.Rage, RageColor, fontSize: 46);
        var wasHidden = banner.Alpha == 0;
        banner.Alpha = boss.Won ? 1 : Math.Clamp(rageTextSecondsLeft / 0.4f, 0, 1);
        if (banner.Alpha > 0 && GameField.Instance?.FieldCamera is { } camera) KeepBannerOffHero(camera, isNewBanner: wasHidden);
    }

    private void KeepBannerOffHero(FieldCamera camera, bool isNewBanner)
    {
        // usualArea is what the banner covers if it doesn't move away from the hero. It is in cells, because the hero's area is in cells, too.
        var (view, cellsPerPx) = (camera.Camera.View, camera.UnitsPerRefPx);
        var size = new Vector2(bannerText.PreferredWidth, banner.Area.Height) * cellsPerPx;
        var usualArea = new Rect(view.Center.X - size.X / 2, view.Top + bannerPosition.Y * cellsPerPx - size.Y, size.X, size.Y);
        var shiftPx = bannerShift.UpdateShift(camera, usualArea, isNewBanner);
        banner.Area.Position = bannerPosition + new Vector2(0, shiftPx);
        OverlayLayout.Reserve(banner, usualArea.Move(new Vector2(0, shiftPx * cellsPerPx)));
    }

    private void WriteBanner(BannerKind kind, Color color, float fontSize)
    {
        if (kind == shownBanner) return;
        shownBanner = kind;
        if (kind == BannerKind.Victory) bannerText.WithKey("hud_boss_victory");
        else bannerText.WithText(GetRageText);
        (bannerText.Color, bannerText.Size) = (color, fontSize);
    }

    // In Korean, the boss's name is followed by a particle that depends on its last letter.
    private string GetRageText() =>
        Loc.Get("hud_boss_angry", BossBalance.GetNameInSentence(shownBoss!.Def.Name), TrainBalance.Josa(shownBoss.Def.Name, "이", "가"));
}
