using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Assets;

/// <summary>Builds instances of one object tree. Nothing copies objects: each instance runs the builder.</summary>
public sealed class Template(string address, Func<SceneObject> build)
{
    private SceneObject? sample;

    public string Address { get; } = address;

    /// <summary>The last part of the address; instances carry it as their name.</summary>
    public string Name { get; } = address[(address.LastIndexOf('/') + 1)..];

    /// <summary>A tree that never wakes, for reading what a template is like.</summary>
    public SceneObject Sample => sample ??= Make();

    /// <summary>A new tree, still asleep.</summary>
    public SceneObject Make()
    {
        var made = build();
        made.Name = Name;
        return made;
    }

    /// <summary>A new tree that wakes under this parent.</summary>
    public SceneObject Spawn(SceneObject parent)
    {
        var made = Make();
        made.SetParent(parent);
        return made;
    }
}
