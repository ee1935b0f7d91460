using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hud.Tutorial;

namespace Lampwarren.Game.Hud;

// Toast, banner and level title. Each of them shows one message at a time, and a new message replaces the old one.
public sealed partial class FieldHud
{
    private const float ToastWithButtonSec = 3.5f;
    private const float NewsToastSec = 9;
    private const float ToastFadeSec = 0.2f;
    /// <summary>The toast moves up by this distance while it fades in.</summary>
    private const float ToastRisePx = 10;

    /// <summary>During a boss fight the toast moves down, because the boss's name is shown where the toast usually is.</summary>
    private const float ToastShiftInFightPx = -100;

    /// <summary>Position of the toast while a screen or a speech bubble is open. At the bottom of the view it covers neither buttons nor the bubble.</summary>
    private const float ToastYAtScreenBottomPx = 16;

    private const float MaxToastTextWidthPx = 548;
    private const float MaxToastTextAndButtonWidthPx = 608;
    private const float ToastSidePaddingPx = 26;
    private const float ToastButtonHeightPx = 40;
    private const float ToastButtonPaddingPx = 28;
    private const float ToastTotalVerticalPaddingPx = 28;
    private const float ToastButtonGapPx = 14;
    private const float LevelTitleSec = 2.4f;
    private const float BannerFadeSec = 0.4f;

    /// <summary>Seconds that a player needs to read a banner.</summary>
    public const float MinBannerReadingSec = 1;

    public FadeGroup? banner, toast, levelTitle;
    public Label? bannerText, toastText, toastButtonText, levelTitleText, levelSubText;
    public UiRect? toastBox, levelTitleScale;
    public Button? toastButton;

    private float toastAge, toastDuration, usualToastY;
    private HeroAvoidingShift toastShift;
    private Action? toastAction;
    private bool isToastAtBottom, isShowingNews;
    private float bannerAge, bannerDuration;

    /// <summary>A banner that a warning replaced before the player could read it. It is shown again after the warning.</summary>
    private (string WarningText, string Text, float Seconds)? postponedBanner;
    private float levelTitleAge = -1;

    /// <summary>True while the title of a new level is shown. Bubbles over the field are hidden then.</summary>
    public bool IsShowingLevelTitle => levelTitleAge >= 0;

    public void Toast(string text, float seconds = 1.7f) => ShowToast(text, label: null, onButton: null, seconds);

    /// <summary>Shows a toast with a button. The button calls the action once.</summary>
    public void Toast(string text, string buttonText, Action onButton) => ShowToast(text, buttonText, onButton, ToastWithButtonSec);

    /// <summary>Shows a message on a ribbon across the field.</summary>
    public void Banner(string text, float seconds)
    {
        if (bannerText != null) bannerText.Text = text;
        (bannerAge, bannerDuration) = (0, seconds);
    }

    /// <summary>Shows an urgent banner immediately. If the player had no time to read the previous banner, it is shown again afterwards.</summary>
    public void ShowWarning(string text, float seconds)
    {
        if (HasBanner && bannerAge < MinBannerReadingSec && bannerText != null) postponedBanner = (text, bannerText.Text, bannerDuration);
        Banner(text, seconds);
    }

    /// <summary>Fades out the banner with this text, because its message is no longer true.</summary>
    public void HideBannerWithText(string text)
    {
        if (bannerText?.Text == text) bannerAge = MathF.Max(bannerAge, bannerDuration - BannerFadeSec);
        if (postponedBanner?.Text == text) postponedBanner = null;
    }

    public bool HasToast => toastDuration > 0;

    public bool HasBanner => bannerDuration > 0;

    /// <summary>Area of the field that the banner covers. Empty without a banner.</summary>
    public Rect BannerArea => HasBanner && banner != null ? OverlayLayout.GetWorldArea(banner.Area) : default;

    public void LevelTitle(string text, string sub)
    {
        if (levelTitleText != null) levelTitleText.Text = text;
        if (levelSubText != null) levelSubText.Text = sub;
        levelTitleAge = 0;
    }

    private void ClearMessages()
    {
        foreach (var group in (ReadOnlySpan<FadeGroup?>)[toast, banner, levelTitle])
            if (group != null) (group.Alpha, group.CanCatchTaps) = (0, false);
        usualToastY = toastBox?.Position.Y ?? 0;
        if (toastButton != null) toastButton.Clicked += OnToastButton;
    }

    private void ShowToast(string text, string? label, Action? onButton, float seconds)
    {
        if (toast == null || toastBox == null || toastText == null) return;
        var hasButton = !string.IsNullOrEmpty(label) && toastButton != null;
        toastAction = onButton;
        // The new toast begins in its usual position. If it contains news about the save, ShowNewsAboutSaveFiles sets isShowingNews afterwards.
        isToastAtBottom = isShowingNews = false;
        if (toastButton != null) toastButton.Object.IsActive = hasButton;
        var buttonSpace = hasButton ? WriteToastButtonAndGetSpace(label!) : 0;
        toastText.Text = text;
        var maxTextWidth = (hasButton ? MaxToastTextAndButtonWidthPx : MaxToastTextWidthPx) - buttonSpace;
        var textWidth = MathF.Min(maxTextWidth, toastText.PreferredWidth);
        var height = MathF.Max(toastText.GetHeightAtWidth(textWidth), hasButton ? ToastButtonHeightPx : 0);
        toastBox.Size = new(buttonSpace + textWidth + 2 * ToastSidePaddingPx, height + ToastTotalVerticalPaddingPx);
        toastText.Area.UpperRightFromAnchor = toastText.Area.UpperRightFromAnchor with { X = -ToastSidePaddingPx - buttonSpace };
        (toastAge, toastDuration) = (0, seconds);
        toast.CanCatchTaps = toast.IsInteractable = hasButton;
    }

    /// <summary>Writes the toast's button. Returns the width that the button and the gap beside it take from the text.</summary>
    private float WriteToastButtonAndGetSpace(string label)
    {
        toastButtonText!.Text = label;
        var buttonWidth = toastButtonText.PreferredWidth + ToastButtonPaddingPx;
        toastButton!.Area.Size = new(buttonWidth, ToastButtonHeightPx);
        return buttonWidth + ToastButtonGapPx;
    }

    private void OnToastButton()
    {
        var action = toastAction;
        EndToast();
        action?.Invoke();
    }

    private void EndToast()
    {
        toastDuration = 0;
        toastAction = null;
        (toast!.Alpha, toast.CanCatchTaps) = (0, false);
    }

    private void UpdateToast(float dt)
    {
        if (toastDuration <= 0 || toast == null) return;
        toastAge += dt;
        // A toast that has just appeared may jump to where it doesn't cover the hero. Later it slides, because the player would see the jump.
        var hasJustAppeared = toast.Alpha == 0;
        toast.Alpha = Math.Clamp(MathF.Min(toastAge, toastDuration - toastAge) / ToastFadeSec, 0, 1);
        toastBox!.Position = toastBox.Position with { Y = GetToastY(hasJustAppeared) - ToastRisePx * (1 - toast.Alpha) };
        OverlayLayout.Reserve(toastBox);
        if (toastAge >= toastDuration) EndToast();
    }

    private float GetToastY(bool hasJustAppeared)
    {
        // An open popup or a speech bubble moves the toast to the bottom of the view. It then stays there until it disappears.
        isToastAtBottom |= PopupManager.Instance.IsAnyOpen || TutorialView.Instance is { IsSpeaking: true };
        if (isToastAtBottom) return ToastYAtScreenBottomPx;
        var usualY = usualToastY + (BossFight.Fighting ? ToastShiftInFightPx : 0);
        return usualY + GetShiftAwayFromHero(ref toastShift, toastBox!.Size, usualY, hasJustAppeared: hasJustAppeared);
    }

    /// <summary>Returns how far a message at the bottom of the view has to move up or down so that it doesn't cover the hero.</summary>
    /// <param name="messageY">The message's lower edge, in design pixels above the bottom of the view.</param>
    private static float GetShiftAwayFromHero(ref HeroAvoidingShift lastShift, Vector2 messageSize, float messageY, bool hasJustAppeared)
    {
        if (GameField.Instance?.FieldCamera is not { } camera) return 0;
        var (view, unitsPerPx) = (camera.Camera.View, camera.UnitsPerRefPx);
        var box = new Rect(view.Center.X - messageSize.X / 2 * unitsPerPx, view.Bottom + messageY * unitsPerPx, messageSize.X * unitsPerPx,
            messageSize.Y * unitsPerPx);
        return lastShift.UpdateShift(camera, box, hasJustAppeared);
    }

    /// <summary>
    /// Shows news about the save, such as "Saving works again", as a toast when no other toast is shown and no boss fight is running.
    /// News that was cut short by another toast or by a fight is shown again later.
    /// </summary>
    private void ShowNewsAboutSaveFiles()
    {
        if (isShowingNews && BossFight.Fighting) HideNewsUntilFightEnds();
        if (HasToast || GameField.Frozen) return;
        // The last toast has ended. If isShowingNews is still true, it was news that neither another toast nor a fight has cut short.
        if (isShowingNews) UserDataManager.Instance.MarkMessageAsRead();
        isShowingNews = false;
        if (!BossFight.Fighting) ShowNextNews();
    }

    private void HideNewsUntilFightEnds()
    {
        // The news isn't marked as read, so it is shown again after the fight.
        isShowingNews = false;
        // Continue with the end of the toast's time, in which it fades out.
        toastAge = MathF.Max(toastAge, toastDuration - ToastFadeSec);
    }

    private void ShowNextNews()
    {
        if (!UserDataManager.Instance.UnreadMessages.TryPeek(out var key) || !UserDataManager.IsPlayerThere) return;
        Toast(Loc.Get(key), NewsToastSec);
        // HasToast is false if the HUD has no controls for toasts. Then the news wasn't shown and must not be marked as read.
        isShowingNews = HasToast;
    }

    /// <summary>Ends a toast with news, so that the news is shown again in the new language. Other messages disappear soon anyway.</summary>
    private void ShowNewsInNewLanguage()
    {
        if (isShowingNews) (isShowingNews, toastDuration) = (false, 0);
    }

    private void UpdateBanner(float dt)
    {
        if (bannerDuration <= 0) return;
        bannerAge += dt;
        if (banner != null)
        {
            banner.Alpha = Math.Clamp(MathF.Min(bannerAge / 0.2f, (bannerDuration - bannerAge) / BannerFadeSec), 0, 1);
            OverlayLayout.Reserve(banner.Area);
        }
        if (bannerAge < bannerDuration) return;
        bannerDuration = 0;
        // If a warning has interrupted another banner, show that one again, unless a third banner has replaced the warning meanwhile.
        if (postponedBanner is { } interrupted)
        {
            var hasWarningJustEnded = bannerText?.Text == interrupted.WarningText;
            if (hasWarningJustEnded) Banner(interrupted.Text, interrupted.Seconds);
        }
        postponedBanner = null;
    }

    private void UpdateLevelTitle(float dt)
    {
        if (levelTitleAge < 0) return;
        const float FadeInSec = 0.18f, FadeOutSec = 0.5f, ShrinkSec = 0.28f, ExcessAtStart = 0.28f;
        levelTitleAge += dt;
        if (levelTitle != null)
            levelTitle.Alpha = Math.Clamp(MathF.Min(levelTitleAge / FadeInSec, (LevelTitleSec - levelTitleAge) / FadeOutSec), 0, 1);
        // The title appears larger and shrinks to its normal size.
        var excess = MathF.Max(0, 1 - levelTitleAge / ShrinkSec);
        if (levelTitleScale != null)
        {
            levelTitleScale.Object.Scale = new(1 + ExcessAtStart * excess * excess);
            OverlayLayout.Reserve(levelTitleScale);
        }
        if (levelTitleAge >= LevelTitleSec) levelTitleAge = -1;
    }
}
