using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Ads;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>The television on a button that may play an ad; where none would come, it isn't there.</summary>
public sealed class AdTvIcon : UiElement
{
    public SceneObject? tv;

    private readonly List<UiRect> texts = [];
    private readonly List<Vector2> pos = [], size = [];
    private bool? shown;

    /// <summary>For every button that plays an ad, once.</summary>
    public static void On(Component? button) => button?.Object.GetOrAdd<AdTvIcon>();

    public void Apply()
    {
        if (tv == null) return;
        var visible = AdService.ShouldPlayAds;
        tv.IsActive = visible;
        if (shown == visible || texts.Count == 0) return;
        shown = visible;
        for (var i = 0; i < texts.Count; i++)
        {
            // Without the television the text stands in the middle, over the whole button.
            texts[i].Position = visible ? pos[i] : pos[i] with { X = 0 };
            texts[i].Size = visible ? size[i] : size[i] with { X = Area.Width };
        }
    }

    protected override void OnCreated()
    {
        tv ??= Object.Find("Tv") ?? Object.Find("Row/Icon");
        if (tv?.Parent != Object) return;
        Keep("Label");
        Keep("Sub");
    }

    protected override void OnEnabled() => Apply();

    protected override void OnLateUpdate() => Apply();

    private void Keep(string name)
    {
        if (Object.Find(name)?.Get<UiRect>() is not { } text || MathF.Abs(text.Position.X) <= 0.5f) return;
        texts.Add(text);
        pos.Add(text.Position);
        size.Add(text.Size);
    }
}
