namespace Lampwarren.Engine.Scenes;

/// <summary>
/// The hooks that a frame calls, as they are when nobody overrides them. They stand below <see cref="Component"/> so that it
/// can hold its own against them: what a type's methods are called, machine code may have forgotten.
/// </summary>
public abstract class FrameHooks
{
    private protected FrameHooks() { }

    protected virtual void OnUpdate() { }

    /// <summary>Between updates and late updates: rigs take their pose here.</summary>
    protected virtual void OnAnimate() { }

    protected virtual void OnLateUpdate() { }
}
