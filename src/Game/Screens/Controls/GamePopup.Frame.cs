using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

// Styles the frame, and makes the body scroll when the panel would become too high.
public abstract partial class GamePopup
{
    private const float MinBodyHeightPx = 120;

    protected void StyleClose(Button close)
    {
        Round(close.Object.GetOrAdd<Image>(), radius: 12, FlatPopupStyle.Neutral).CanCatchTaps = true;
        // Two turned bars make the cross.
        for (var angle = -45; angle <= 45; angle += 90)
        {
            var mark = New("Mark", close.Area).Pin(Align.MiddleCentre, 0, 0, 22, 3);
            mark.Object.Add<Image>().Color = Soft;
            mark.Object.RotationDegrees = angle;
        }
    }

    private void StyleFrame()
    {
        // Some popups lack a title, a foot, or other parts of the frame.
        if (body?.Parent is not { } panel) return;
        panel.Width = PanelWidth;
        if (panel.Object.Get<LinearLayout>() is { IsVertical: true } layout)
            (layout.Padding, layout.Spacing) = (PanelPadding + PanelBorder, 0);
        // In the flat style of popups, the title has no small line of text above it.
        if (eyebrow != null) eyebrow.Object.IsActive = false;
        if (title != null) StyleTitle(title);
        if (foot?.Object.Get<LinearLayout>() is { } row) row.Padding = (0, 20, 0, 0);
        if (closeButton != null)
        {
            closeButton.Pin(Align.UpperRight, 24, 24, 50, 50);
            StyleClose(closeButton);
        }
        // The panel itself is the border. Its child "Fill" is the paper. Surface gives an image a colour and the shape of a sprite, here with round corners.
        if (panel.Object.Get<Image>() is { } border) FlatPopupStyle.Surface(border, round16, FlatPopupStyle.Border);
        if (panel.Object.Get<Shadow>() is { } shadow) shadow.IsEnabled = false;
        if (panel.Object.Find("Fill")?.Get<Image>() is { } fill)
        {
            fill.FillParent(PanelBorder);
            FlatPopupStyle.Surface(fill, round16, FlatPopupStyle.Paper);
        }
        WrapBodyInScrollView(body, panel);
    }

    private void StyleTitle(Label label)
    {
        const float CloseButtonSpace = 68;
        (label.Align, label.Color, label.Margins) = (Align.MiddleLeft, Ink, (0, 0, CloseButtonSpace, TitleGap));
        // Draw a thin line along the lower edge of the title, from 1 to 3 design pixels above it.
        var line = New("TitleDivider", label.Area).FillParent();
        line.SetAnchors(new Vector2(0, 0), new Vector2(1, 0), new Vector2(0.5f));
        (line.LowerLeftFromAnchor, line.UpperRightFromAnchor) = (new Vector2(0, 1), new Vector2(0, 3));
        line.Object.Add<Image>().Color = FlatPopupStyle.Line;
        if (HeaderIcon == null) return;
        // Add an icon before the title. OnOpen sets its sprite.
        New("TitleIcon", label.Area).Pin(Align.MiddleLeft, 0, TitleGap / 2, 38, 38).Object.Add<Image>().ShouldKeepAspect = true;
    }

    /// <summary>Puts the body into a scroll view. The scroll view takes the body's position among the panel's children.</summary>
    private void WrapBodyInScrollView(UiRect unwrappedBody, UiRect panel)
    {
        var siblingIndex = unwrappedBody.Object.SiblingIndex;
        if (unwrappedBody.Object.Get<LinearLayout>() is { } layout) layout.Spacing = BodySpacing;
        bodyScroll = Widgets.ScrollArea(unwrappedBody);
        bodyView = bodyScroll.WithName("BodyView").Area;
        bodyView.Object.SetParent(panel.Object);
        bodyView.Object.SiblingIndex = siblingIndex;
        bodyView.FreeWidthShare = 1;
        // Attach the body to the left, right and upper edges of the scroll view. The layout sets its lower edge (LowerLeftFromAnchor.Y).
        (unwrappedBody.LowerLeftFromAnchor, unwrappedBody.UpperRightFromAnchor) = (unwrappedBody.LowerLeftFromAnchor with { X = 0 }, Vector2.Zero);
    }

    private void FitBodyHeight()
    {
        if (body == null || bodyView == null || bodyScroll == null || PanelRect is not { } panel) return;
        // First let the body be as high as its content. If the panel becomes too high, make the body lower and scrollable.
        panel.UpdateLayout();
        var height = body.GetPreferredSize().Y;
        bodyView.PreferredHeight = height;
        panel.UpdateLayout();
        var excess = panel.GetPreferredSize().Y - MaxPanelHeight;
        bodyScroll.CanScroll = excess > 0.5f;
        if (bodyScroll.CanScroll)
        {
            bodyView.PreferredHeight = MathF.Max(MinBodyHeightPx, height - excess);
            panel.UpdateLayout();
        }
        // A scroll position of 1 is the top.
        bodyScroll.PositionShareFromBottom = bodyScroll.CanScroll ? savedBodyScrollShare : 1;
    }
}
