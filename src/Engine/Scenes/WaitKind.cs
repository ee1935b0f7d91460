namespace Lampwarren.Engine.Scenes;

internal enum WaitKind { Frames, Picture, Scaled, Unscaled, Real, Condition, Routine, Steps }
