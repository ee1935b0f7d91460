namespace Lampwarren.Engine.Drawing;

/// <summary>A shader with the values it is drawn with; many drawables may share one.</summary>
public sealed class Material : ShaderValues
{
    /// <summary>Pictures as they are, tinted by the drawable's colour.</summary>
    public static readonly Material Sprite = new("Lampwarren/SpriteDefault");

    /// <summary>Adds its light to what lies below.</summary>
    public static readonly Material Additive = new("Lampwarren/SpriteAdditive");

    public Material(Shader shader, string name = "")
    {
        Shader = shader;
        Name = name;
    }

    /// <summary>By the shader's name, which must exist.</summary>
    public Material(string shader, string name = "")
        : this(Shader.Find(shader) ?? throw new ArgumentException("no shader " + shader), name)
    {
    }

    public string Name { get; set; }

    public Shader Shader { get; }

    /// <summary>The same shader and values, changed apart from now on.</summary>
    public Material Copy()
    {
        var copy = new Material(Shader, Name);
        copy.CopyFrom(this);
        return copy;
    }

    /// <summary>Set here, or declared by the shader.</summary>
    public override bool Has(string name) => base.Has(name) || Shader.Declares(name);

    public override string ToString() => Name.Length > 0 ? Name : Shader.Name;
}
