using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>
/// While a player drags the window's edge, Windows and macOS don't return to the loop. They tell by an event that a picture is
/// due, and the game goes on from there.
/// </summary>
internal sealed unsafe class LiveResize : IDisposable
{
    private readonly int thread = Environment.CurrentManagedThreadId;
    private readonly Action frame;
    private GCHandle self;
    private Exception? broke;

    public LiveResize(Action frame)
    {
        this.frame = frame;
        self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&OnEvent, GCHandle.ToIntPtr(self));
    }

    /// <summary>What went wrong in such a frame goes wrong here: no exception gets through the system's own code.</summary>
    public void Rethrow()
    {
        if (broke != null) ExceptionDispatchInfo.Throw(broke);
    }

    public void Dispose()
    {
        SDL_RemoveEventWatch(&OnEvent, GCHandle.ToIntPtr(self));
        self.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool OnEvent(nint watch, SDL_Event* e)
    {
        // 1 stands for a picture that is due at once.
        if ((SDL_EventType)e->type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 == 1)
            ((LiveResize)GCHandle.FromIntPtr(watch).Target!).Play();
        return true;
    }

    private void Play()
    {
        if (broke != null || Environment.CurrentManagedThreadId != thread) return;
        try
        {
            frame();
        }
        catch (Exception e)
        {
            broke = e;
        }
    }
}
