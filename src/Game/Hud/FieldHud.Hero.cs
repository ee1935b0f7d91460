using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Ui;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Rules.Profile;

namespace Lampwarren.Game.Hud;

// The hero's portrait, name, health and mana, and the player's gems and feathers.
public sealed partial class FieldHud
{
    /// <summary>Width of a full health or mana bar.</summary>
    public const float BarW = 184;

    private const float AvatarRadiusPx = 44;
    private const float LowHealthShare = 0.3f;
    /// <summary>The mana bar blinks while the hero lacks mana.</summary>
    private const float ManaBlinksPerSec = 4;

    internal static readonly Color HpOk = Color.Parse("#8ED06A");
    internal static readonly Color HpLow = Color.Parse("#E0705A");
    internal static readonly Color MpFill = Color.Parse("#4F9DFF");
    internal static readonly Color MpBack = Color.FromBytes(0x2A, 0x20, 0x28, 224);
    internal static readonly Color MpBlink = Color.FromBytes(0x5A, 0x20, 0x30, 224);

    public UiPaint? avatarPaint;
    public Image? avatarIcon;
    public TextureView? avatarPortrait;
    public Label? nameText, hpText, mpText, gemText, featherText;
    public UiRect? hpLag, hpFill, mpFill;
    public Image? hpFillImage, mpBack;

    private int shownHp = -1, shownMaxHp = -1, shownMp = -1, shownMaxMp = -1, shownFeathers = -1;
    private BigInteger? shownGems;
    private string? shownPortraitIconId, savedPortraitFrameId, shownPortraitFrameId;
    private Sprite? shownPortraitSprite;

    private static UserData? SaveData => UserDataManager.Instance.IsLoaded ? UserDataManager.Instance.Data : null;

    private void ShowHeroStatus()
    {
        // The save keeps the player's name, portrait and frame together with the camp.
        if (SaveData is { } saved)
        {
            ShowPortraitFrame(saved.Camp);
            ShowPortrait(saved.Camp.Icon);
        }
        SetText(nameText, SaveData?.Camp.DisplayName ?? Loc.Get("hud_hero_name"));
        var field = GameField.Instance;
        if (field?.HeroHealth is { } health) ShowHealth(health);
        if (field?.Mana is { } mana) ShowMana(mana);
    }

    private void ShowPortraitFrame(CampData camp)
    {
        if (avatarPaint == null || camp.Frame == savedPortraitFrameId) return;
        savedPortraitFrameId = camp.Frame;
        // If there is no frame with the saved id, GetFrame returns the default frame.
        shownPortraitFrameId = ProfileBalance.GetFrame(camp.Frame).Id;
        avatarPaint.Painter ??= PaintPortraitFrame;
        avatarPaint.Animate = ProfileFrames.Animated(shownPortraitFrameId);
        avatarPaint.RequestRepaint();
    }

    private void PaintPortraitFrame(UiPainter g) =>
        ProfileFrames.Draw(g, g.Width / 2, g.Height / 2, AvatarRadiusPx, shownPortraitFrameId, Clock.UnscaledTime, isDimmed: false);

    private void ShowPortrait(string icon)
    {
        if (avatarIcon == null) return;
        // avatarIcon shows the icon that the player has chosen. Without one, avatarPortrait shows the hero's own face.
        // The smith's icon has no sprite in the table, because his face comes from NpcFaces.
        var hasChosenIcon = icon == "smith" || !string.IsNullOrEmpty(ProfileBalance.GetIcon(icon)?.Sprite);
        var isFace = true;
        Sprite? sprite = null;
        if (hasChosenIcon) sprite = ProfileFrames.Icon(icon, out isFace);
        if (icon == shownPortraitIconId && sprite == shownPortraitSprite) return;
        (shownPortraitIconId, shownPortraitSprite) = (icon, sprite);
        if (avatarPortrait != null) avatarPortrait.Color = Color.White.WithAlpha(hasChosenIcon ? 0 : 1);
        avatarIcon.IsEnabled = sprite != null;
        avatarIcon.Sprite = sprite;
        // Faces are placed slightly higher than other icons.
        ProfileFrames.IconRect(avatarIcon.Area, AvatarRadiusPx, isFace);
    }

    private void ShowHealth(HeroHealth health)
    {
        var (hp, max) = (Math.Max(health.Hp, 0), Math.Max(health.MaxHp, 1));
        // The paler bar still shows the health that the hero has just lost.
        SetBarWidth(hpLag, MathF.Max(health.HpLag, 0) * BarW / max);
        SetBarWidth(hpFill, hp * BarW / max);
        if (hpFillImage != null) hpFillImage.Color = (float)hp / max < LowHealthShare ? HpLow : HpOk;
        if (hpText == null || (health.Hp == shownHp && health.MaxHp == shownMaxHp)) return;
        (shownHp, shownMaxHp) = (health.Hp, health.MaxHp);
        hpText.Text = hp + " / " + health.MaxHp;
    }

    private void ShowMana(HeroMana mana)
    {
        if (mpFill == null) return;
        // The background of the bar blinks for a while after the hero had too little mana for a spell.
        var secondsToBlink = mana.EmptyT;
        // This uses game time so that the bar doesn't blink while the game is paused.
        var isBlinkColor = secondsToBlink > 0 && Clock.Time.CountCycles(ManaBlinksPerSec) % 2 != 0;
        if (mpBack != null) mpBack.Color = isBlinkColor ? MpBlink : MpBack;
        SetBarWidth(mpFill, MathF.Max(mana.Cur * BarW / mana.Max, 0));
        var wholeMana = (int)MathF.Floor(mana.Cur);
        if (mpText == null || (wholeMana == shownMp && mana.Max == shownMaxMp)) return;
        (shownMp, shownMaxMp) = (wholeMana, mana.Max);
        mpText.Text = wholeMana + " / " + mana.Max;
    }

    private void ShowWallet()
    {
        if (SaveData?.Currency is not { } purse) return;
        // OnCurrencyChanged sets the shown gems to null, so that the text is written again.
        if (shownGems == null)
        {
            shownGems = purse.Get(CurrencyType.Gem);
            SetText(gemText, shownGems.Value.ToString("N0", CultureInfo.InvariantCulture));
        }
        // There is no event for feathers, so compare them in each frame.
        if (purse.Feathers == shownFeathers) return;
        shownFeathers = purse.Feathers;
        SetText(featherText, shownFeathers.ToString("N0", CultureInfo.InvariantCulture));
    }

    private void OnCurrencyChanged(CurrencyType type) => shownGems = null;

    private static void SetBarWidth(UiRect? bar, float width)
    {
        if (bar == null) return;
        bar.Object.IsActive = width > 0.5f;
        if (bar.Object.IsActive) bar.Width = width;
    }
}
