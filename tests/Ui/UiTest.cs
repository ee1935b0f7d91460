/*
 * Simulates fingers by reporting pointer events to Input and running the frame loop after each
 * one, so a test can check the effects on its next line. A tap is a press and a release, each with
 * its own run of frames.
 */
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Ui;

/// <summary>Provides a canvas of 750 × 1334 without a window, and methods that tap on it.</summary>
public abstract class UiTest : GameTest
{
    protected UiTest()
    {
        Canvas = UiRect.Create("Canvas", SceneTree.SceneRoot).Object.Add<Canvas>();
    }

    protected Canvas Canvas { get; }

    protected T Show<T>(T piece) where T : Component
    {
        piece.Object.SetParent(Canvas.Object);
        // Positions are valid as soon as Show returns, so a tap can follow without running a frame
        // first.
        Canvas.Area.UpdateLayout();
        return piece;
    }

    protected void Press(float x, float y, int finger = 0) => SendPointer(finger, PointerAction.Press, x, y);

    protected void MoveFinger(float x, float y, int finger = 0) => SendPointer(finger, PointerAction.Move, x, y);

    protected void Release(float x, float y, int finger = 0) => SendPointer(finger, PointerAction.Release, x, y);

    protected void Tap(float x, float y)
    {
        Press(x, y);
        Release(x, y);
    }

    protected void Tap(UiRect at)
    {
        // Converted from local to screen coordinates, because pointer events are reported in the
        // latter.
        var middle = at.ToScreen(at.LocalRect.Center);
        Tap(middle.X, middle.Y);
    }

    private void SendPointer(int finger, PointerAction action, float x, float y)
    {
        Input.ReportPointer(finger, action, new Vector2(x, y));
        RunFrames();
    }
}
