using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Assets;

/// <summary>Creates instances of an object tree. Each instance is built from the beginning, never copied from another.</summary>
public sealed class Template(string address, Func<SceneObject> build)
{
    private SceneObject? readOnlyInstance;

    public string AssetAddress { get; } = address;

    /// <summary>The last part of the address. Instances get it as their name.</summary>
    public string Name { get; } = address[(address.LastIndexOf('/') + 1)..];

    /// <summary>An instance that is never added to a scene. Use it to read the properties of a template.</summary>
    public SceneObject ReadOnlyInstance => readOnlyInstance ??= Create();

    /// <summary>Creates an instance that isn't in a scene yet, so its components don't run.</summary>
    public SceneObject Create()
    {
        var instance = build();
        instance.Name = Name;
        return instance;
    }

    /// <summary>Creates an instance and adds it to the parent, which starts its components.</summary>
    public SceneObject Spawn(SceneObject parent)
    {
        var instance = Create();
        instance.SetParent(parent);
        return instance;
    }
}
