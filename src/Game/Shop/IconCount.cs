using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Shop;

/// <summary>"+20" beside an icon: pops up, rises and fades.</summary>
public sealed class IconCount : UiElement
{
    private const float RiseUp = 70, RiseDur = 1.1f;

    public Image icon = null!;
    public Label count = null!;
    public FadeGroup group = null!;

    private Vector2 home;
    private float t;

    /// <param name="template">Makes one.</param>
    /// <param name="layer">Where it is seen.</param>
    /// <param name="from">What it rises from; without it there is none.</param>
    /// <param name="dy">Higher than its middle.</param>
    public static void RiseAt(Func<IconCount> template, UiRect layer, UiRect? from, Sprite? sprite, string text, float dy)
    {
        if (from == null) return;
        var pop = template();
        pop.Object.SetParent(layer.Object);
        pop.home = from.GetRectIn(layer).Center - layer.LocalRect.Center + new Vector2(0, dy);
        pop.icon.Sprite = sprite;
        pop.icon.Object.IsActive = sprite != null;
        pop.count.Text = text;
        pop.Pose();
    }

    protected override void OnUpdate()
    {
        t += Clock.UnscaledDelta;
        if (t < RiseDur) Pose();
        else Object.Destroy();
    }

    private void Pose()
    {
        var a = t / RiseDur;
        Area.Position = home + new Vector2(0, RiseUp * (1 - (1 - a) * (1 - a)));
        Object.Scale = new Vector2(t < 0.12f ? 0.5f + 0.65f * t / 0.12f : t < 0.22f ? 1.15f - 0.15f * (t - 0.12f) / 0.1f : 1);
        group.Alpha = a < 0.68f ? 1 : 1 - (a - 0.68f) / 0.32f;
    }
}
