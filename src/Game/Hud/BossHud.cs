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

/// <summary>What the screen tells of a boss: its bar, who it is when it wakes, its rage, and the victory.</summary>
public sealed class BossHud : UiElement
{
    public const float W = 472, BH = 30;

    /// <summary>A full bar, and the line of light on it; a bar that isn't empty is never narrower than it is high.</summary>
    public const float Full = 464, Gloss = 452, Thick = 22;

    /// <summary>How far the bar slides in, and how long the word of victory stays after the fight.</summary>
    private const float Slide = 16, VictorySec = 1.2f;

    private static readonly Color Victory = BossPaint.C("#ffe07a"), Rage = BossPaint.C("#ff9a7a");

    public FadeGroup group = null!, card = null!, banner = null!;
    public UiRect barRoot = null!, lag = null!, fill = null!, gloss = null!, marker = null!, cardScale = null!;
    public Label nameText = null!, hpText = null!, cardArea = null!, cardName = null!, bannerText = null!;
    public Image cardLine1 = null!, cardLine2 = null!;

    /// <summary>Of a bar that lies on the face of its boss.</summary>
    private const float SeeThrough = 0.6f, FadeSec = 0.25f;

    private Vector2 barBase, bannerBase;
    private float overBanner;
    private AsideOfHero bannerAside;
    private FadeGroup bar = null!;
    private BossCore? named;
    private (int Hp, float Max) shownHp;
    private BannerKind shownBanner;

    private enum BannerKind { None, Victory, Rage }

    protected override void OnCreated() =>
        (barBase, bannerBase, bar) = (barRoot.Position, banner.Area.Position, barRoot.Object.GetOrAdd<FadeGroup>());

    protected override void OnUpdate()
    {
        if (!BossFight.Fighting || BossFight.Instance!.Core is not { HeroOff: false } boss)
        {
            group.Alpha = card.Alpha = 0;
            overBanner -= Clock.Delta;
            // The ribbon that tells who ran away has the same place.
            banner.Alpha = FieldHud.Instance is { HasBanner: true } ? 0 : Math.Clamp(overBanner / 0.4f, 0, 1);
            return;
        }
        if (named != boss) Name(boss);
        ShowBar(boss);
        ShowCard(boss.WakeT);
        ShowBanner(boss);
    }

    /// <summary>Texts cost memory: they are written once for each boss.</summary>
    private void Name(BossCore boss)
    {
        named = boss;
        shownBanner = BannerKind.None;
        var def = boss.Def;
        nameText.WithText(() => boss.Diff == 1 ? def.Name : $"{def.Name} · {BossDef.DiffName[boss.Diff]}");
        cardName.WithText(() => def.Name);
        cardArea.WithText(() => def.Area);
        nameText.Color = cardArea.Color = cardLine1.Color = cardLine2.Color = def.Light;
    }

    private void ShowBar(BossCore boss)
    {
        var rest = 1 - boss.HudFill;
        var grown = 1 - rest * rest * rest;
        group.Alpha = MathF.Min(3 * boss.HudFill, 1);
        barRoot.Position = barBase + new Vector2(0, Slide * (1 - group.Alpha));
        bar.Alpha = Math.Clamp(bar.Alpha + (BossBehind.Covered(barRoot, boss, 0.75f, 0.4f) ? -1 : 1) * Clock.Delta / FadeSec, SeeThrough, 1);

        var (lagPart, hpPart) = (grown * MathF.Min(boss.Lag / boss.Max, 1), grown * boss.Hp / boss.Max);
        lag.Object.IsActive = lagPart > hpPart;
        fill.Object.IsActive = gloss.Object.IsActive = hpPart > 0;
        lag.Width = MathF.Max(Full * lagPart, Thick);
        fill.Width = MathF.Max(Full * hpPart, Thick);
        gloss.Width = Gloss * hpPart;
        marker.Object.IsActive = boss is { HasP2: true, Phase: 1 };
        marker.Position = marker.Position with { X = Full * boss.Def.P2AtOf(boss.Diff) + 4 };

        var hp = ((int)MathF.Ceiling(grown * boss.Hp), boss.Max);
        if (hp == shownHp) return;
        shownHp = hp;
        hpText.Text = $"{hp.Item1} / {hp.Max:0}";
    }

    /// <summary>Place and name, while it wakes.</summary>
    private void ShowCard(float wake)
    {
        var came = 4 * (BossCore.WakeDuration - wake - 0.6f);
        card.Alpha = wake > 0 ? Math.Clamp(MathF.Min(came, wake / 0.45f), 0, 1) : 0;
        cardScale.Object.Scale = new Vector2(1 + 0.25f * MathF.Max(1 - came, 0));
        if (card.Alpha > 0) WordRoom.Take(cardScale);
    }

    private void ShowBanner(BossCore boss)
    {
        overBanner = boss.Won ? VictorySec : 0;
        if (boss.Won) Write(BannerKind.Victory, Victory, 54);
        else if (!boss.Over && boss.Banner > 0) Write(BannerKind.Rage, Rage, 46);
        var hidden = banner.Alpha == 0;
        banner.Alpha = boss.Won ? 1 : boss.Over ? 0 : Math.Clamp(boss.Banner / 0.4f, 0, 1);
        if (banner.Alpha == 0 || GameField.Instance?.FieldCamera is not { } camera) return;
        var (view, unit) = (camera.Camera.View, camera.UnitsPerRefPx);
        var size = new Vector2(bannerText.PreferredWidth, banner.Area.Height) * unit;
        var box = new Rect(view.Center.X - size.X / 2, view.Top + bannerBase.Y * unit - size.Y, size.X, size.Y);
        var aside = bannerAside.Step(camera, box, appears: hidden);
        banner.Area.Position = bannerBase + new Vector2(0, aside);
        WordRoom.Take(banner, box.Move(new Vector2(0, aside * unit)));
    }

    private void Write(BannerKind kind, Color color, float size)
    {
        if (kind == shownBanner) return;
        shownBanner = kind;
        if (kind == BannerKind.Victory) bannerText.WithKey("hud_boss_victory");
        else bannerText.WithText(Angry);
        (bannerText.Color, bannerText.Size) = (color, size);
    }

    private string Angry() => Loc.Get("hud_boss_angry", BossBalance.GetNameInSentence(named!.Def.Name), TrainBalance.Josa(named.Def.Name, "이", "가"));
}
