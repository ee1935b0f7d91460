using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>The first UI component of each kind on an object.</summary>
internal sealed class UiParts
{
    private int lastComponentCount = -1;

    public LayoutGroup? LayoutGroup { get; private set; }
    public Graphic? Graphic { get; private set; }

    /// <summary>True when the object has any of the components below. Most objects have none.</summary>
    public bool HasSeldomUsedParts { get; private set; }

    public FadeGroup? Fade { get; private set; }
    public ClipArea? Clip { get; private set; }
    public Mask? Mask { get; private set; }
    public Canvas? Canvas { get; private set; }
    public Shadow? Shadow { get; private set; }
    public Outline? Outline { get; private set; }

    public void Refresh(IReadOnlyList<Component> components)
    {
        if (lastComponentCount == components.Count && AreAllAlive()) return;
        // Each frame needs these components of every object, so remember them instead of searching each time.
        lastComponentCount = components.Count;
        LayoutGroup = FindFirst<LayoutGroup>(components);
        Graphic = FindFirst<Graphic>(components);
        Fade = FindFirst<FadeGroup>(components);
        Clip = FindFirst<ClipArea>(components);
        Mask = FindFirst<Mask>(components);
        Canvas = FindFirst<Canvas>(components);
        Shadow = FindFirst<Shadow>(components);
        Outline = FindFirst<Outline>(components);
        HasSeldomUsedParts = Fade != null || Clip != null || Mask != null || Canvas != null || Shadow != null || Outline != null;
    }

    private static T? FindFirst<T>(IReadOnlyList<Component> components) where T : Component
    {
        for (var i = 0; i < components.Count; i++)
            if (components[i] is T found) return found;
        return null;
    }

    // The number of components doesn't change when one is removed and another added. So look for removed ones, too.
    private bool AreAllAlive() => LayoutGroup is not { IsAlive: false } && Graphic is not { IsAlive: false } && (!HasSeldomUsedParts
        || (Fade is not { IsAlive: false } && Clip is not { IsAlive: false } && Mask is not { IsAlive: false }
            && Canvas is not { IsAlive: false } && Shadow is not { IsAlive: false } && Outline is not { IsAlive: false }));
}
