using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Shrines.Blessing;

/// <summary>Celebrates the blessing of the forest or the frost. The blessing has been granted before the popup opens.</summary>
public sealed class BlessPopup : PixelPopup
{
    private const float OpenDelaySeconds = 0.9f;

    private static readonly Look Forest = new("forest", "shrine-leaf", "icon-hazard-sandstorm", "#9dffb8", "#3a7c34", "#a8cf88"),
        Frost = new("frost", "shrine-flake", "icon-hazard-heatwave", "#b4e6ff", "#2f66a0", "#a4cfe8");

    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () => isFrostBlessing = false);
    private static bool isFrostBlessing;

    public Image stage = null!, glow = null!, spirit = null!, hazard = null!;
    public Image[] sparkles = [];
    public Label titleText = null!, descText = null!, effectText = null!, effectSub = null!;
    public ShrineBox[] shrineBoxes = [];
    public FlatButton okButton = null!;

    /// <summary>Opens the popup after the player has seen the light over the shrine, unless the host has been destroyed by then.</summary>
    public static void OpenLater(Component host, bool isFrost) => host.StartRoutine(OpenAfterPillarOfLight(isFrost));

    public override void Refresh()
    {
        var look = isFrostBlessing ? Frost : Forest;
        stage.Sprite = Ui("bless-stage-" + look.Name);
        glow.Color = Color.Parse(look.GlowColor).WithAlpha(0.5f);
        spirit.Sprite = Ui($"bless-spirit-{look.Name}-large");
        foreach (var sparkle in sparkles) sparkle.Sprite = Ui(look.ShrineIcon);
        titleText.Text = Loc.Get("bless_title_" + look.Name);
        descText.Text = Loc.Get("bless_desc_" + look.Name);
        var (ink, edge) = (Color.Parse(look.TextColor), Color.Parse(look.BoxEdgeColor));
        for (var i = 0; i < shrineBoxes.Length; i++)
        {
            shrineBoxes[i].Icon.Sprite = Ui(look.ShrineIcon);
            shrineBoxes[i].Edge.Color = edge;
            shrineBoxes[i].Text.Text = Loc.Get("bless_pip", Loc.Get(isFrostBlessing ? "bless_core" : "bless_altar"), i + 1);
            shrineBoxes[i].Text.Color = ink;
        }
        // The icon of the weather from which this blessing protects the hero.
        hazard.Sprite = Ui(look.HazardIcon);
        effectText.Text = Loc.Get("bless_effect_" + look.Name);
        effectText.Color = ink;
        effectSub.Text = Loc.Get("bless_sub_" + look.Name);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        okButton.Set(null, CloseSelf);
    }

    private static IEnumerator<Wait> OpenAfterPillarOfLight(bool isFrostShrine)
    {
        yield return Wait.UnscaledSeconds(OpenDelaySeconds);
        isFrostBlessing = isFrostShrine;
        PopupManager.Instance.OpenPopup<BlessPopup>();
        GameSfx.Play("bless");
    }

    /// <summary>The box for one of the shrines that are awake.</summary>
    public sealed record ShrineBox(UiRect Place, Image Icon, Image Edge, Label Text);

    private sealed record Look(string Name, string ShrineIcon, string HazardIcon, string GlowColor, string TextColor, string BoxEdgeColor);
}
