namespace Lampwarren.Engine.Ui;

// What else sits on the object, looked up once: the walks of a frame ask for it at every node.
public sealed partial class UiRect
{
    private int looked = -1;
    private LayoutGroup? group;
    private Graphic? graphic;
    private FadeGroup? fade;
    private UiElement? clip;
    private Mask? mask;
    private Canvas? canvas;
    private Shadow? shadow;
    private Outline? outline;

    internal LayoutGroup? Group => Look().group;

    internal Graphic? Graphic => Look().graphic;

    internal FadeGroup? Fade => Look().fade;

    internal bool Clips => Look().clip is { Running: true };

    internal Mask? Mask => Look().mask;

    internal Canvas? Canvas => Look().canvas;

    internal Shadow? Shadow => Look().shadow;

    internal Outline? Outline => Look().outline;

    private UiRect Look()
    {
        var components = Object.Components;
        if (looked == components.Count && IsWhole()) return this;
        looked = components.Count;
        group = null;
        graphic = null;
        fade = null;
        clip = null;
        mask = null;
        canvas = null;
        shadow = null;
        outline = null;
        for (var i = 0; i < components.Count; i++)
        {
            switch (components[i])
            {
                case LayoutGroup it: group ??= it; break;
                case Graphic it: graphic ??= it; break;
                case FadeGroup it: fade ??= it; break;
                case ClipArea it: clip ??= it; break;
                case Mask it: mask ??= it; break;
                case Canvas it: canvas ??= it; break;
                case Shadow it: shadow ??= it; break;
                case Outline it: outline ??= it; break;
            }
        }
        return this;
    }

    // One that went while another came leaves the count as it was.
    private bool IsWhole() => group is not { Alive: false } && graphic is not { Alive: false } && fade is not { Alive: false }
        && clip is not { Alive: false } && mask is not { Alive: false } && canvas is not { Alive: false }
        && shadow is not { Alive: false } && outline is not { Alive: false };
}
