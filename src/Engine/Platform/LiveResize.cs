using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Platform;

/// <summary>Keeps the game running while the player drags the edge of the window.</summary>
internal sealed unsafe class LiveResize : IDisposable
{
    private readonly int mainThreadId = Environment.CurrentManagedThreadId;
    private readonly Action runFrame;
    private GCHandle self;
    private Exception? failure;

    public LiveResize(Action runFrame)
    {
        this.runFrame = runFrame;
        self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&OnEvent, GCHandle.ToIntPtr(self));
    }

    public void RethrowFrameException()
    {
        if (failure != null) ExceptionDispatchInfo.Throw(failure);
    }

    public void Dispose()
    {
        SDL_RemoveEventWatch(&OnEvent, GCHandle.ToIntPtr(self));
        self.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool OnEvent(nint watch, SDL_Event* e)
    {
        // The value 1 means that the window must be drawn immediately, during a resize.
        if ((SDL_EventType)e->type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 == 1)
            ((LiveResize)GCHandle.FromIntPtr(watch).Target!).RunFrameDuringResize();
        return true;
    }

    private void RunFrameDuringResize()
    {
        // While the player drags the edge of the window, Windows and macOS hold up the main loop. So the frames run here, called by SDL. Exceptions must not
        // pass through the code of SDL and the system. The main loop throws them later, with RethrowFrameException.
        if (failure != null || Environment.CurrentManagedThreadId != mainThreadId) return;
        try
        {
            runFrame();
        }
        catch (Exception e)
        {
            failure = e;
        }
    }
}
