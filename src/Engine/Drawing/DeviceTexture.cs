using System.Collections.Concurrent;

namespace Lampwarren.Engine.Drawing;

/// <summary>The OpenGL handles of a texture: the texture itself and, for render targets, the framebuffer.</summary>
internal sealed class DeviceTexture(Renderer owner, uint handle, uint framebuffer = 0)
{
    private static readonly ConcurrentQueue<DeviceTexture> WaitingForDeletion = new();
    private int pagesResetCountAtUpload;

    /// <summary>The renderer that created the handles. They are invalid for any other renderer.</summary>
    public Renderer Owner { get; } = owner;
    public uint Handle { get; } = handle;
    public uint Framebuffer { get; } = framebuffer;

    /// <summary>True when the graphics card has lost the texture's pixels, has missed changes, or never had them.</summary>
    public bool NeedsFullUpload
    {
        get => pagesResetCountAtUpload != SharedPages.ResetCount;
        set => pagesResetCountAtUpload = value ? 0 : SharedPages.ResetCount;
    }

    /// <summary>Lets the main thread delete the handles after the next frame. Can be called from any thread.</summary>
    public void DeleteLater() => WaitingForDeletion.Enqueue(this);

    public static bool TryTakeUnused(out DeviceTexture? texture) => WaitingForDeletion.TryDequeue(out texture);
}
