namespace Lampwarren.Engine.Scenes;

/// <summary>
/// The hooks that every frame calls. They do nothing unless a component overrides them. They are in a base class of
/// <see cref="Component"/> so that a component can compare its own methods with these and find out which it overrides. Searching
/// for methods by name isn't possible, because ahead-of-time compiled programs may not contain the names.
/// </summary>
public abstract class FrameHooks
{
    private protected FrameHooks() { }

    protected virtual void OnUpdate() { }

    /// <summary>Called between updates and late updates. Rigs take their pose here.</summary>
    protected virtual void OnAnimate() { }

    protected virtual void OnLateUpdate() { }
}
