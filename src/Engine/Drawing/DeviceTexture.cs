using System.Collections.Concurrent;

namespace Lampwarren.Engine.Drawing;

/// <summary>What the device holds of a texture: its name there and, for targets, the framebuffer.</summary>
internal sealed class DeviceTexture(Renderer owner, uint texture, uint framebuffer = 0)
{
    private static readonly ConcurrentQueue<DeviceTexture> Old = new();

    /// <summary>Void when another one draws.</summary>
    public Renderer Owner { get; } = owner;

    public uint Texture { get; } = texture;
    public uint Framebuffer { get; } = framebuffer;

    /// <summary>It has the texture's pixels, but for changes that wait, while this is <see cref="Pages.Stamp"/>.</summary>
    public int Stamp { get; set; }

    /// <summary>The main thread deletes it after the next picture. Safe from any thread.</summary>
    public void Forget() => Old.Enqueue(this);

    public static bool TakeForgotten(out DeviceTexture? one) => Old.TryDequeue(out one);
}
