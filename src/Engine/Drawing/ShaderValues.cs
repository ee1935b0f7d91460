namespace Lampwarren.Engine.Drawing;

/// <summary>Named values for a shader: numbers, colours, vectors, arrays of vectors and textures.</summary>
public class ShaderValues
{
    private string[] names = [];
    private Vector4[][] vectorsByValueIndex = [];
    private Texture?[] textures = [];
    private int count;

    /// <summary>Increases with every change, so that the draw list notices that the next triangles need a new draw call.</summary>
    internal int Version { get; private set; }

    public bool IsEmpty => count == 0;

    public void Set(string name, float value) => Set(name, new Vector4(value, 0, 0, 0));

    public void Set(string name, Color value) => Set(name, value.ToVector());

    public void Set(string name, Vector2 value) => Set(name, new Vector4(value, 0, 0));

    public void Set(string name, Vector4 value) => Set(name, new ReadOnlySpan<Vector4>(in value));

    public void Set(string name, ReadOnlySpan<Vector4> values)
    {
        var index = FindOrAdd(name);
        if (vectorsByValueIndex[index].Length != values.Length) vectorsByValueIndex[index] = new Vector4[values.Length];
        values.CopyTo(vectorsByValueIndex[index]);
    }

    public void Set(string name, Texture? value)
    {
        // Call FindOrAdd before accessing "textures", because it may replace this array by a larger one.
        var index = FindOrAdd(name);
        textures[index] = value;
    }

    public Vector4 GetVector(string name) => FindVectors(name) is { Length: > 0 } found ? found[0] : default;

    public Texture? GetTexture(string name)
    {
        var index = IndexOf(name);
        return index < 0 ? null : textures[index];
    }

    public virtual bool Has(string name) => IndexOf(name) >= 0;

    public void Clear()
    {
        Array.Clear(names, 0, count);
        Array.Clear(textures, 0, count);
        count = 0;
        Version++;
    }

    public void CopyFrom(ShaderValues other)
    {
        for (var i = 0; i < other.count; i++)
        {
            if (other.textures[i] != null) Set(other.names[i], other.textures[i]);
            else Set(other.names[i], other.vectorsByValueIndex[i].AsSpan());
        }
    }

    internal Vector4[]? FindVectors(string name)
    {
        var index = IndexOf(name);
        return index < 0 ? null : vectorsByValueIndex[index];
    }

    private int IndexOf(string name)
    {
        // Callers mostly pass the same constant string, so comparing references usually finds it. There are few names.
        for (var i = 0; i < count; i++)
            if (ReferenceEquals(names[i], name)) return i;
        for (var i = 0; i < count; i++)
            if (names[i] == name) return i;
        return -1;
    }

    private int FindOrAdd(string name)
    {
        Version++; // The caller is about to change the value.
        var index = IndexOf(name);
        if (index >= 0) return index;
        if (count == names.Length)
        {
            var size = Math.Max(4, count * 2);
            Array.Resize(ref names, size);
            Array.Resize(ref vectorsByValueIndex, size);
            Array.Resize(ref textures, size);
        }
        names[count] = name;
        // After Clear, the slot still has the array of an earlier value. Use it again instead of allocating a new one.
        vectorsByValueIndex[count] ??= [];
        textures[count] = null;
        return count++;
    }
}
