using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hud.Tutorial;

namespace Lampwarren.Game.Hud;

// Toast, banner and level title. Each shows one message; a new one takes its place.
public sealed partial class FieldHud
{
    private const float ButtonToastSec = 3.5f;
    private const float NewsSec = 9;
    private const float ToastFade = 0.2f, ToastRise = 10;

    /// <summary>In a fight the boss's name stands there while it wakes.</summary>
    private const float ToastInFight = -100;

    /// <summary>At the foot of the screen it covers no button of a window, and nothing that is being said.</summary>
    private const float ToastAside = 16;

    private const float ToastWidth = 548, ToastWidthWithButton = 608;
    private const float ToastPad = 26, ButtonHeight = 40, ButtonPad = 28, ButtonGap = 14;
    private const float LvDur = 2.4f, BannerFade = 0.4f;

    /// <summary>For so long a banner must stand to be read.</summary>
    public const float ReadSec = 1;

    public FadeGroup? banner, toast, levelTitle;
    public Label? bannerText, toastText, toastButtonText, levelTitleText, levelSubText;
    public UiRect? toastBox, levelTitleScale;
    public Button? toastButton;

    private float toastT, toastDur, toastY;
    private AsideOfHero toastOff;
    private Action? toastAction;
    private bool toastAside, tellsNews;
    private float bannerT, bannerDur;

    /// <summary>What a warning took the place of, to be said right after it.</summary>
    private (string Warning, string Text, float Dur)? afterwards;
    private float lvT = -1;

    /// <summary>The card of a new level is up: bubbles make room for it.</summary>
    public bool TellsLevel => lvT >= 0;

    public void Toast(string text, float seconds = 1.7f) => ShowToast(text, null, null, seconds);

    /// <summary>A toast with a button, which runs the action once.</summary>
    public void Toast(string text, string buttonText, Action onButton) => ShowToast(text, buttonText, onButton, ButtonToastSec);

    /// <summary>A ribbon across the field.</summary>
    public void Banner(string text, float dur)
    {
        if (bannerText != null) bannerText.Text = text;
        (bannerT, bannerDur) = (0, dur);
    }

    /// <summary>A banner that can't wait. One that nobody could read yet comes again after it.</summary>
    public void Warning(string text, float dur)
    {
        if (HasBanner && bannerT < ReadSec && bannerText != null) afterwards = (text, bannerText.Text, bannerDur);
        Banner(text, dur);
    }

    /// <summary>It isn't true any more: it fades at once, if it's still shown.</summary>
    public void EndBanner(string text)
    {
        if (bannerText?.Text == text) bannerT = MathF.Max(bannerT, bannerDur - BannerFade);
        if (afterwards?.Text == text) afterwards = null;
    }

    public bool HasToast => toastDur > 0;

    /// <summary>A banner is still to be read.</summary>
    public bool HasBanner => bannerDur > 0;

    /// <summary>Where it lies over the field; empty without one.</summary>
    public Rect Ribbon => HasBanner && banner != null ? WordRoom.InField(banner.Area) : default;

    /// <summary>The card of a new level.</summary>
    public void LevelTitle(string text, string sub)
    {
        if (levelTitleText != null) levelTitleText.Text = text;
        if (levelSubText != null) levelSubText.Text = sub;
        lvT = 0;
    }

    private void ClearMessages()
    {
        foreach (var group in (ReadOnlySpan<FadeGroup?>)[toast, banner, levelTitle])
            if (group != null) (group.Alpha, group.CanCatchTaps) = (0, false);
        toastY = toastBox?.Position.Y ?? 0;
        if (toastButton != null) toastButton.Clicked += OnToastButton;
    }

    private void ShowToast(string text, string? label, Action? onButton, float dur)
    {
        if (toast == null || toastBox == null || toastText == null) return;
        var hasButton = !string.IsNullOrEmpty(label) && toastButton != null;
        toastAction = onButton;
        toastAside = tellsNews = false;
        if (toastButton != null) toastButton.Object.IsActive = hasButton;
        var extra = 0f;
        if (hasButton)
        {
            toastButtonText!.Text = label!;
            var width = toastButtonText.PreferredWidth + ButtonPad;
            toastButton!.Area.Size = new(width, ButtonHeight);
            extra = width + ButtonGap;
        }
        toastText.Text = text;
        var textWidth = MathF.Min((hasButton ? ToastWidthWithButton : ToastWidth) - extra, toastText.PreferredWidth);
        var height = MathF.Max(toastText.GetHeightAt(textWidth), hasButton ? ButtonHeight : 0);
        toastBox.Size = new(extra + textWidth + 2 * ToastPad, height + ButtonPad);
        toastText.Area.OffsetMax = toastText.Area.OffsetMax with { X = -ToastPad - extra };
        (toastT, toastDur) = (0, dur);
        toast.CanCatchTaps = toast.IsInteractable = hasButton;
    }

    private void OnToastButton()
    {
        var action = toastAction;
        EndToast();
        action?.Invoke();
    }

    private void EndToast()
    {
        toastDur = 0;
        toastAction = null;
        (toast!.Alpha, toast.CanCatchTaps) = (0, false);
    }

    private void AgeToast(float dt)
    {
        if (toastDur <= 0 || toast == null) return;
        toastT += dt;
        var appears = toast.Alpha == 0;
        toast.Alpha = Math.Clamp(MathF.Min(toastT, toastDur - toastT) / ToastFade, 0, 1);
        // It stays there when the window closes.
        toastAside |= PopupManager.Instance.IsAnyOpen || TutorialView.Instance is { Speaks: true };
        var own = toastY + (BossFight.Fighting ? ToastInFight : 0);
        var rest = toastAside ? ToastAside : own + OffHero(ref toastOff, toastBox!.Size, own, appears);
        toastBox!.Position = toastBox.Position with { Y = rest - ToastRise * (1 - toast.Alpha) };
        WordRoom.Take(toastBox);
        if (toastT >= toastDur) EndToast();
    }

    private static float OffHero(ref AsideOfHero off, Vector2 size, float foot, bool appears)
    {
        if (GameField.Instance?.FieldCamera is not { } camera) return 0;
        var (view, unit) = (camera.Camera.View, camera.UnitsPerRefPx);
        return off.Step(camera, new Rect(view.Center.X - size.X / 2 * unit, view.Bottom + foot * unit, size.X * unit, size.Y * unit), appears);
    }

    /// <summary>
    /// News of the save waits until nothing else is shown and no boss fights. It comes again when another toast or the beginning of a fight
    /// cut it short.
    /// </summary>
    private void ShowNews()
    {
        if (tellsNews && BossFight.Fighting)
        {
            tellsNews = false;
            toastT = MathF.Max(toastT, toastDur - ToastFade);
        }
        if (toastDur > 0 || GameField.Frozen) return;
        var news = UserDataManager.Instance.News;
        if (tellsNews) UserDataManager.Instance.MarkNewsAsRead();
        tellsNews = false;
        if (BossFight.Fighting || !news.TryPeek(out var key) || !UserDataManager.IsPlayerThere) return;
        Toast(Loc.Get(key), NewsSec);
        tellsNews = toastDur > 0;
    }

    /// <summary>Other messages are soon gone.</summary>
    private void TellNewsAgain()
    {
        if (tellsNews) (tellsNews, toastDur) = (false, 0);
    }

    private void AgeBanner(float dt)
    {
        if (bannerDur <= 0) return;
        bannerT += dt;
        if (banner != null)
        {
            banner.Alpha = Math.Clamp(MathF.Min(bannerT / 0.2f, (bannerDur - bannerT) / BannerFade), 0, 1);
            WordRoom.Take(banner.Area);
        }
        if (bannerT < bannerDur) return;
        bannerDur = 0;
        // Whatever was said since has taken its place.
        if (afterwards is { } next && bannerText?.Text == next.Warning) Banner(next.Text, next.Dur);
        afterwards = null;
    }

    private void AgeLevelTitle(float dt)
    {
        if (lvT < 0) return;
        lvT += dt;
        if (levelTitle != null) levelTitle.Alpha = Math.Clamp(MathF.Min(lvT / 0.18f, (LvDur - lvT) * 2), 0, 1);
        var early = MathF.Max(0, 1 - lvT / 0.28f);
        if (levelTitleScale != null)
        {
            levelTitleScale.Object.Scale = new(1 + 0.28f * early * early);
            WordRoom.Take(levelTitleScale);
        }
        if (lvT >= LvDur) lvT = -1;
    }
}
