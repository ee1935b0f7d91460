/*
 * Tells whether a Wait's amount means frames or seconds, or is unused.
 */
namespace Lampwarren.Engine.Scenes;

internal enum WaitKind { Frames, FrameDrawn, GameSeconds, UnscaledSeconds, RealSeconds, Condition, Routine, Steps }
