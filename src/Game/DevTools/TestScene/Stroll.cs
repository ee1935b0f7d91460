using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.DevTools.TestScene;

/// <summary>Lets a figure walk on an ellipse without end.</summary>
public sealed class Stroll : Component
{
    public Vector2 EllipseCenter { get; init; }

    /// <summary>Half of the ellipse's width and height.</summary>
    public Vector2 EllipseRadii { get; init; }

    /// <summary>Position on the ellipse, in radians anticlockwise from its right end.</summary>
    public float AngleRadians { get; set; }

    public float RadiansPerSecond { get; init; }

    protected override void OnStart() => Object.Require<RigView>().Player.Play("Run");

    protected override void OnUpdate()
    {
        AngleRadians += RadiansPerSecond * Clock.DeltaSeconds;
        var (sin, cos) = MathF.SinCos(AngleRadians);
        Object.Position = EllipseCenter + new Vector2(cos, sin) * EllipseRadii;
        var isWalkingLeft = sin > 0;
        Object.Scale = new Vector2(isWalkingLeft ? -1 : 1, 1);
    }
}
