namespace Lampwarren.Engine.Drawing;

/// <summary>A shader together with its values. Several drawables can share a material.</summary>
public sealed class Material : ShaderValues
{
    /// <summary>Draws sprites unchanged, tinted by the drawable's colour.</summary>
    public static readonly Material Sprite = new("Lampwarren/SpriteDefault");

    public static readonly Material Additive = new("Lampwarren/SpriteAdditive");

    public Material(Shader shader, string name = "")
    {
        Shader = shader;
        Name = name;
    }

    /// <summary>Creates a material for the shader with this name. Throws if there is none.</summary>
    public Material(string shader, string name = "")
        : this(Shader.Find(shader) ?? throw new ArgumentException("no shader " + shader), name)
    {
    }

    public string Name { get; set; }

    public Shader Shader { get; }

    public Material Copy()
    {
        var copy = new Material(Shader, Name);
        copy.CopyFrom(this);
        return copy;
    }

    /// <summary>Whether the value was set here or is declared by the shader.</summary>
    public override bool Has(string name) => base.Has(name) || Shader.Declares(name);

    public override string ToString() => Name.Length > 0 ? Name : Shader.Name;
}
