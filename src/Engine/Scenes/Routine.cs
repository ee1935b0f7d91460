using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Scenes;

/// <summary>
/// A C# iterator that runs over several frames, started by <see cref="Component.StartRoutine"/>. It also ends when the component's
/// object is switched off or destroyed.
/// </summary>
public sealed class Routine
{
    private readonly Stack<IEnumerator<Wait>> steps = new();
    private Wait wait;
    private double left, realEnd;
    private int since;
    private bool running;

    internal Routine(Component host, IEnumerator<Wait> first)
    {
        Host = host;
        steps.Push(first);
    }

    public bool Done { get; private set; }

    internal Component Host { get; }

    internal bool WaitsForPicture => !Done && wait.Kind == WaitKind.Picture;

    public void Stop()
    {
        if (Done) return;
        Done = true;
        // The steps can't be disposed while they run. When a routine stops itself, RunToNextWait disposes them afterwards.
        if (!running) Tidy();
    }

    /// <summary>Runs the steps up to their next wait.</summary>
    internal void Run()
    {
        while (!Done)
        {
            var step = steps.Peek();
            var goesOn = false;
            running = true;
            try
            {
                goesOn = step.MoveNext();
            }
            catch (Exception e)
            {
                Log.Exception(e, Host.GetType().Name);
                Done = true;
            }
            running = false;
            if (Done)
            {
                Tidy();
                return;
            }
            if (!goesOn)
            {
                DisposeStep(steps.Pop());
                if (steps.Count == 0) Done = true;
                continue;
            }
            wait = step.Current;
            if (wait.Kind == WaitKind.Steps)
            {
                steps.Push(wait.Steps!);
                continue;
            }
            since = Clock.FrameCount;
            left = wait.Amount;
            realEnd = wait.Kind == WaitKind.Real ? Clock.RealTime + wait.Amount : 0;
            return;
        }
    }

    /// <summary>Called once per frame. Continues the steps when their wait is over.</summary>
    internal void Tick()
    {
        // A wait starts to count in the frame after it began.
        if (Done || wait.Kind == WaitKind.Picture || since == Clock.FrameCount) return;
        bool over;
        try
        {
            over = wait.Kind switch
            {
                WaitKind.Frames => (left -= 1) <= 0,
                WaitKind.Scaled => (left -= Clock.Delta) <= 1e-6,
                WaitKind.Unscaled => (left -= Clock.UnscaledDelta) <= 1e-6,
                WaitKind.Real => Clock.RealTime >= realEnd,
                WaitKind.Condition => wait.Condition!(),
                WaitKind.Routine => wait.Routine!.Done,
                _ => true,
            };
        }
        catch (Exception e)
        {
            Log.Exception(e, Host.GetType().Name);
            Stop();
            return;
        }
        if (over) Run();
    }

    private void Tidy()
    {
        while (steps.TryPop(out var step)) DisposeStep(step);
    }

    private static void DisposeStep(IEnumerator<Wait> step)
    {
        try
        {
            step.Dispose();
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }
}
