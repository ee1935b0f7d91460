using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Faces;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>The base class of popups that build their content in code. They scroll it when they would exceed <see cref="MaxPanelHeight"/>.</summary>
public abstract partial class GamePopup : PopupBase
{
    public static readonly Color Ink = FlatPopupStyle.Ink;
    public static readonly Color Brown = Hex(0x7D5148);
    public static readonly Color Soft = FlatPopupStyle.Muted;
    public static readonly Color BoxBg = FlatPopupStyle.Card;
    public static readonly Color BoxEdge = FlatPopupStyle.Line;
    public static readonly Color Green = Hex(0xCDEFA2);
    public static readonly Color Orange = Hex(0xFFCC80);
    public static readonly Color Off = FlatPopupStyle.Disabled;
    public static readonly Color OffEdge = FlatPopupStyle.Line;
    public static readonly Color OffText = Hex(0x8E6F5B);
    public static readonly Color OkGreen = Hex(0x3F9A3A);
    public static readonly Color Short = Hex(0xE0604A);

    protected const float PanelBorder = 2;

    /// <summary>The title, and a small line of text above the title, which StyleFrame hides.</summary>
    public Label? eyebrow, title;

    /// <summary>The content, and the row of buttons below it.</summary>
    public UiRect? body, foot;

    public Button? closeButton, dimButton;
    public Sprite? round16, round26, circle;

    private UiRect? bodyView;
    private ScrollView? bodyScroll, innerListScroll;
    private float savedBodyScrollShare = 1, savedInnerListScrollShare = 1;

    protected UiRect? PanelRect => bodyView?.Parent ?? body?.Parent;

    protected virtual float PanelWidth => 670;

    protected virtual Insets PanelPadding => new(30, 30, 30, 28);

    protected virtual float TitleGap => 18;

    protected virtual float BodySpacing => 16;

    protected virtual float MaxPanelHeight => 1180;

    protected virtual string? HeaderIcon => null;

    protected static UserData Data => UserDataManager.Instance.Data;

    protected static int Gems => Data.Currency.Gems;

    /// <summary>Adds the content to the body and the foot. Both are empty when this is called.</summary>
    protected abstract void Draw();

    public override void OnOpen()
    {
        // HeaderIcon is the name of the icon before the title, and "TitleIcon" the image for it.
        if (title?.Object.Find("TitleIcon")?.Get<Image>() is { } icon)
        {
            icon.Sprite = HeaderIcon is { } name ? Ui(name) : null;
            icon.IsEnabled = icon.Sprite != null;
            title.Margins = title.Margins with { Left = icon.IsEnabled ? 50 : 0 };
        }
        // Refresh when a character's portrait is ready. The popup may be opened more than once, so don't subscribe twice.
        NpcFaces.Ready -= Refresh;
        NpcFaces.Ready += Refresh;
        Refresh();
    }

    public override void OnClose() => NpcFaces.Ready -= Refresh;

    /// <summary>Builds the content again and keeps the scroll positions.</summary>
    public void Refresh()
    {
        if (innerListScroll != null) savedInnerListScrollShare = innerListScroll.PositionShareFromBottom;
        // A body that can't scroll has no position to remember.
        if (bodyScroll is { CanScroll: true }) savedBodyScrollShare = bodyScroll.PositionShareFromBottom;
        // Remove the old content. Draw builds the new one, and sets innerListScroll if the content contains a scrollable list.
        innerListScroll = null;
        Clear(body);
        Clear(foot);
        Draw();
        var hasButtons = foot?.Object.Children.Any(static c => c.IsActive) == true;
        if (foot != null) foot.Object.IsActive = hasButtons;
        // FitBodyHeight also scrolls the body to the saved position.
        FitBodyHeight();
        PanelRect?.UpdateLayout();
        if (innerListScroll == null) return;
        innerListScroll.Content!.UpdateLayout();
        innerListScroll.PositionShareFromBottom = savedInnerListScrollShare;
    }

    /// <summary>Scrolls to the top, now and in the next refresh.</summary>
    public void ResetScroll()
    {
        savedInnerListScrollShare = savedBodyScrollShare = 1;
        if (innerListScroll != null) innerListScroll.PositionShareFromBottom = 1;
        if (bodyScroll != null) bodyScroll.PositionShareFromBottom = 1;
    }

    protected static void Clear(UiRect? area)
    {
        if (area == null) return;
        for (var i = area.Object.Children.Count - 1; i >= 0; i--)
        {
            // Disable the child before it is destroyed, so that its components can still use each other in OnDisabled.
            var child = area.Object.Children[i];
            child.IsActive = false;
            child.SetParent(null);
            child.Destroy();
        }
    }

    protected static Sprite? Ui(string name) => PixelPopup.Ui(name);

    protected static void Toast(string text, float seconds = 1.7f) => Toasts.Show(text, seconds);

    protected static void Toast(string text, string label, Action onButton) => Toasts.Show(text, label, onButton);

    protected static Sprite MatSprite(string key) => PixelUi.MatSprite(key);

    protected static Color Hex(int rgb, int a = 255) => PixelUi.Hex(rgb, a);

    protected override void OnCreated()
    {
        if (closeButton != null) closeButton.Clicked += CloseSelf;
        if (dimButton != null) dimButton.Clicked += CloseSelf;
        StyleFrame();
    }

    protected override void OnDestroyed() => NpcFaces.Ready -= Refresh;
}
