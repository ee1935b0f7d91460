using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.DevTools.TestScene;

/// <summary>Walks on an ellipse for ever.</summary>
public sealed class Stroll : Component
{
    public Vector2 Center { get; init; }

    /// <summary>Half of the ellipse's width and height.</summary>
    public Vector2 Reach { get; init; }

    /// <summary>Where on the ellipse, in radians anticlockwise.</summary>
    public float Turn { get; set; }

    /// <summary>Radians a second.</summary>
    public float Speed { get; init; }

    protected override void OnStart() => Object.Require<RigView>().Player.Play("Run");

    protected override void OnUpdate()
    {
        Turn += Speed * Clock.Delta;
        var (sin, cos) = MathF.SinCos(Turn);
        Object.Position = Center + new Vector2(cos, sin) * Reach;
        Object.Scale = new Vector2(sin > 0 ? -1 : 1, 1);
    }
}
