using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hero;

// The push of a blow, and the heat of lava.
public sealed partial class HeroHealth
{
    private const float LavaReach = 1.9f;
    private const float LavaGap = 0.5f;
    private const int LavaDamage = 2;

    private bool knocking;
    private float knockT, lavaT;
    private Vector2 knockDir;

    public bool IsKnocked => knocking;

    public void CancelKnock() => knocking = false;

    /// <summary>Moves the hero on while a push lasts; false when there is none.</summary>
    public bool StepKnock(float dt)
    {
        if (!knocking) return false;
        var before = Ease(MathF.Min(knockT / knockTime, 1));
        knockT += dt;
        var now = Ease(MathF.Min(knockT / knockTime, 1));
        controller?.MoveBody(knockDir * knockDistance * (now - before));
        if (knockT >= knockTime) knocking = false;
        return true;
    }

    private static float Ease(float t) => 2 * t - t * t;

    private void StartKnock(Vector2 from)
    {
        // In an arena the push is as long on the drawn ground in every direction.
        var tilt = BossFight.Fighting ? GameUnits.GroundYScale : 1;
        var away = Object.WorldPosition - from;
        away.Y /= tilt;
        away = away.LengthSquared() > 1e-6f ? Vector2.Normalize(away) : -Vector2.UnitY;
        knockDir = away with { Y = away.Y * tilt };
        knockT = 0;
        knocking = true;
    }

    /// <summary>So near to lava that it burns.</summary>
    internal static bool NearLava(WorldGrid world, Vector2 here)
    {
        var cell = CellPos.FromPoint(here);
        for (var y = cell.Y - 2; y <= cell.Y + 2; y++)
            for (var x = cell.X - 2; x <= cell.X + 2; x++)
                if (world.Get(x, y) is { FloorKind: FloorKind.Lava, IsSolid: false }
                    && Vector2.Distance(new CellPos(x, y).Center, here) < LavaReach) return true;
        return false;
    }

    private void CheckLava(float dt)
    {
        if (GameField.Instance is not { World: { } world, Region.Id: RegionId.Hell }) return;
        lavaT -= dt;
        if (lavaT > 0 || !NearLava(world, Object.WorldPosition)) return;
        lavaT = LavaGap;
        Dot(LavaDamage);
    }
}
