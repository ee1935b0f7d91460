using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Scenes;

/// <summary>
/// A C# iterator that runs over several frames, until it ends or its component's object is switched off. See <see cref="Component.StartRoutine"/>.
/// </summary>
public sealed class Routine
{
    // Frame times are rounded, so their sum may miss the end of a wait by this many seconds.
    private const double RoundingError = 1e-6;

    // The top iterator runs. Each of the others waits until the one above it ends.
    private readonly Stack<IEnumerator<Wait>> steps = new();
    private Wait wait;
    private double remainingFramesOrSeconds, realTimeAtWaitEnd;
    private int waitBeganInFrame;
    private bool isExecuting;

    internal Routine(Component owner, IEnumerator<Wait> first)
    {
        Owner = owner;
        steps.Push(first);
    }

    public bool IsDone { get; private set; }

    internal Component Owner { get; }

    internal bool IsWaitingForDrawnFrame => !IsDone && wait.Kind == WaitKind.FrameDrawn;

    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        // The steps can't be disposed while they run. When a routine stops itself, RunToNextWait disposes them afterwards.
        if (!isExecuting) DisposeSteps();
    }

    internal void RunToNextWait()
    {
        while (!IsDone)
        {
            var step = steps.Peek();
            var hasNext = false;
            isExecuting = true;
            try
            {
                hasNext = step.MoveNext();
            }
            catch (Exception e)
            {
                Log.Exception(e, Owner.GetType().Name);
                IsDone = true;
            }
            isExecuting = false;
            if (IsDone)
            {
                DisposeSteps();
                return;
            }
            if (!hasNext)
            {
                // These steps are finished. Continue with the steps that started them.
                DisposeStep(steps.Pop());
                if (steps.Count == 0) IsDone = true;
                continue;
            }
            wait = step.Current;
            if (wait.Kind == WaitKind.Steps)
            {
                // Run the inner steps first.
                steps.Push(wait.Steps!);
                continue;
            }
            waitBeganInFrame = Clock.FrameCount;
            remainingFramesOrSeconds = wait.FramesOrSeconds;
            realTimeAtWaitEnd = wait.Kind == WaitKind.RealSeconds ? Clock.RealSecondsSinceStart + wait.FramesOrSeconds : 0;
            return;
        }
    }

    /// <summary>Called once per frame. Continues the steps when their wait is over.</summary>
    internal void Tick()
    {
        // Don't count the frame in which the wait began. Routines that wait for a drawn frame are continued by SceneTree instead, after drawing.
        if (IsDone || wait.Kind == WaitKind.FrameDrawn || waitBeganInFrame == Clock.FrameCount) return;
        bool isOver;
        try
        {
            isOver = TryFinishWait();
        }
        catch (Exception e)
        {
            Log.Exception(e, Owner.GetType().Name);
            Stop();
            return;
        }
        if (isOver) RunToNextWait();
    }

    private bool TryFinishWait()
    {
        // Each case counts this frame, and returns whether the wait is over.
        switch (wait.Kind)
        {
            case WaitKind.Frames:
                remainingFramesOrSeconds -= 1;
                return remainingFramesOrSeconds <= 0;
            case WaitKind.GameSeconds:
                remainingFramesOrSeconds -= Clock.DeltaSeconds;
                return remainingFramesOrSeconds <= RoundingError;
            case WaitKind.UnscaledSeconds:
                remainingFramesOrSeconds -= Clock.UnscaledDeltaSeconds;
                return remainingFramesOrSeconds <= RoundingError;
            case WaitKind.RealSeconds:
                return Clock.RealSecondsSinceStart >= realTimeAtWaitEnd;
            case WaitKind.Condition:
                return wait.Condition!();
            case WaitKind.Routine:
                return wait.Routine!.IsDone;
            default:
                return true;
        }
    }

    private void DisposeSteps()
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
