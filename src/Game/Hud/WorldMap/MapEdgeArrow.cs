using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Hud.WorldMap;

/// <summary>The arrow of a mark that waits at the edge of the map: it knows how far beside its direction the mark stands.</summary>
public sealed class MapEdgeArrow : UiElement
{
    /// <summary>Farther beside its direction it would seem to mark another place.</summary>
    private const float MaxTurn = 0.87f;
    /// <summary>So many pixels beyond the view allow one radian: from near there would be no time to slide back.</summary>
    private const float PxPerRadian = 60;
    /// <summary>What is left of a glide after a second, its greatest speed, and where it ends.</summary>
    private const float GlideRemainder = 0.001f, MaxSpeed = 2.5f, MaxAimError = 0.002f;

    public Image arrow = null!;

    private float distanceBeyondView;

    /// <summary>How far beside its direction the mark stands, in radians as seen from the middle; null until it first stands somewhere.</summary>
    public float? Turn { get; private set; }

    /// <summary>Where there is room.</summary>
    public float Aim { get; set; }

    /// <summary>How far beside its direction it may look for room.</summary>
    public float TurnLimit => MathF.Min(MaxTurn, distanceBeyondView / PxPerRadian);

    /// <summary>The nearer its place comes, the nearer the mark is to its direction: so it slides into the place itself.</summary>
    /// <param name="now">How far the place lies beyond the view.</param>
    /// <returns>Whether the mark waits at the edge.</returns>
    public bool UpdateDistance(float now)
    {
        Turn = now > 0 ? Turn * MathF.Min(1, now / distanceBeyondView) : 0;
        distanceBeyondView = now;
        return now > 0;
    }

    /// <returns>Whether it's there.</returns>
    public bool GlideToAim(float time)
    {
        var (left, most) = (Aim - Turn ?? 0, MaxSpeed * time);
        Turn = MathF.Abs(left) < MaxAimError ? Aim : Turn + Math.Clamp(left * (1 - MathF.Pow(GlideRemainder, time)), -most, most);
        return Turn == Aim;
    }
}
