using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>The first UI component of each kind on an object.</summary>
internal sealed class UiParts
{
    private int seen = -1;

    public LayoutGroup? Group { get; private set; }
    public Graphic? Graphic { get; private set; }
/// <summary>True when there is any of the components below. Most objects have none.</summary>
    /// <summary>There is any of those below, which most nodes lack.</summary>
    public bool HasMore { get; private set; }

    public FadeGroup? Fade { get; private set; }
    public ClipArea? Clip { get; private set; }
    public Mask? Mask { get; private set; }
    public Canvas? Canvas { get; private set; }
    public Shadow? Shadow { get; private set; }
    public Outline? Outline { get; private set; }

    public void Refresh(IReadOnlyList<Component> components)
    {
        if (seen == components.Count && IsWhole()) return;
        seen = components.Count;
        Group = First<LayoutGroup>(components);
        Graphic = First<Graphic>(components);
        Fade = First<FadeGroup>(components);
        Clip = First<ClipArea>(components);
        Mask = First<Mask>(components);
        Canvas = First<Canvas>(components);
        Shadow = First<Shadow>(components);
        Outline = First<Outline>(components);
        HasMore = Fade != null || Clip != null || Mask != null || Canvas != null || Shadow != null || Outline != null;
    }

    private static T? First<T>(IReadOnlyList<Component> components) where T : Component
    {
        for (var i = 0; i < components.Count; i++)
            if (components[i] is T found) return found;
        return null;
    }

    // The number of components doesn't change when one is removed and another added. So look for removed ones, too.
    private bool IsWhole() => Group is not { Alive: false } && Graphic is not { Alive: false } && (!HasMore
        || (Fade is not { Alive: false } && Clip is not { Alive: false } && Mask is not { Alive: false }
            && Canvas is not { Alive: false } && Shadow is not { Alive: false } && Outline is not { Alive: false }));
}
