using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Ads;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>Shows the television icon on a button only while a tap on the button would play an ad.</summary>
public sealed class AdTvIcon : UiElement
{
    public SceneObject? tv;

    private readonly List<UiRect> textsBesideIcon = [];
    /// <summary>Positions and sizes that the texts have while the television icon is shown.</summary>
    private readonly List<Vector2> textPositions = [], textSizes = [];
    private bool? wasVisible;

    /// <summary>Adds the component to a button that plays an ad. Further calls change nothing.</summary>
    public static void On(Component? button) => button?.Object.GetOrAdd<AdTvIcon>();

    public void Apply()
    {
        // "tv" is the small television on a button that plays an ad. Without ads, it is hidden.
        if (tv == null) return;
        var visible = AdService.ShouldPlayAds;
        tv.IsActive = visible;
        if (wasVisible == visible || textsBesideIcon.Count == 0) return;
        wasVisible = visible;
        for (var i = 0; i < textsBesideIcon.Count; i++)
        {
            // While the television icon is hidden, centre the text and let it use the whole width of the button.
            textsBesideIcon[i].Position = visible ? textPositions[i] : textPositions[i] with { X = 0 };
            textsBesideIcon[i].Size = visible ? textSizes[i] : textSizes[i] with { X = Area.Width };
        }
    }

    protected override void OnCreated()
    {
        tv ??= Object.Find("Tv") ?? Object.Find("Row/Icon");
        if (tv?.Parent != Object) return;
        SaveOriginalTextLayout("Label");
        SaveOriginalTextLayout("Sub");
    }

    protected override void OnEnabled() => Apply();

    protected override void OnLateUpdate() => Apply();

    private void SaveOriginalTextLayout(string childName)
    {
        if (Object.Find(childName)?.Get<UiRect>() is not { } text || MathF.Abs(text.Position.X) <= 0.5f) return;
        textsBesideIcon.Add(text);
        textPositions.Add(text.Position);
        textSizes.Add(text.Size);
    }
}
