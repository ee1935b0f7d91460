using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hero;

// The push of a blow, and the heat of lava.
public sealed partial class HeroHealth
{
    private const float LavaRange = 1.9f;
    private const float LavaDamageInterval = 0.5f;
    private const int LavaDamage = 2;

    private bool isKnocked;
    private float knockElapsed, nextLavaDamageIn;
    private Vector2 knockDirection;

    public bool IsKnocked => isKnocked;

    public void CancelKnock() => isKnocked = false;

    /// <summary>Moves the hero on while a push lasts; false when there is none.</summary>
    public bool StepKnock(float dt)
    {
        if (!isKnocked) return false;
        var before = EaseOut(MathF.Min(knockElapsed / knockTime, 1));
        knockElapsed += dt;
        var now = EaseOut(MathF.Min(knockElapsed / knockTime, 1));
        controller?.MoveBody(knockDirection * knockDistance * (now - before));
        if (knockElapsed >= knockTime) isKnocked = false;
        return true;
    }

    private static float EaseOut(float t) => 2 * t - t * t;

    private void StartKnock(Vector2 from)
    {
        // In an arena the push is as long on the drawn ground in every direction.
        var tilt = BossFight.Fighting ? GameUnits.GroundYScale : 1;
        var away = Object.WorldPosition - from;
        away.Y /= tilt;
        away = away.LengthSquared() > 1e-6f ? Vector2.Normalize(away) : -Vector2.UnitY;
        knockDirection = away with { Y = away.Y * tilt };
        knockElapsed = 0;
        isKnocked = true;
    }

    /// <summary>So near to lava that it burns.</summary>
    internal static bool NearLava(WorldGrid world, Vector2 here)
    {
        var cell = CellPos.FromPoint(here);
        for (var y = cell.Y - 2; y <= cell.Y + 2; y++)
            for (var x = cell.X - 2; x <= cell.X + 2; x++)
                if (world.Get(x, y) is { FloorKind: FloorKind.Lava, IsSolid: false }
                    && Vector2.Distance(new CellPos(x, y).Center, here) < LavaRange) return true;
        return false;
    }

    private void BurnNearLava(float dt)
    {
        if (GameField.Instance is not { World: { } world, Region.Id: RegionId.Hell }) return;
        nextLavaDamageIn -= dt;
        if (nextLavaDamageIn > 0 || !NearLava(world, Object.WorldPosition)) return;
        nextLavaDamageIn = LavaDamageInterval;
        Dot(LavaDamage);
    }
}
