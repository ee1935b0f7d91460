using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hero;

// Knockback after a hit, and damage from the heat of lava.
public sealed partial class HeroHealth
{
    private const float LavaRangeCells = 1.9f;
    private const float SecondsBetweenLavaDamage = 0.5f;
    private const int LavaDamage = 2;

    private bool isKnockedBack;
    private float knockElapsed, nextLavaDamageIn;
    private Vector2 knockDirection;

    public bool IsKnocked => isKnockedBack;

    public void CancelKnock() => isKnockedBack = false;

    /// <summary>Moves the hero on while he is knocked back. Returns false when he isn't.</summary>
    public bool StepKnock(float dt)
    {
        if (!isKnockedBack) return false;
        // The knockback starts fast and slows down. Move the hero by the part of the distance that belongs to this frame.
        var shareBefore = EaseOut(MathF.Min(knockElapsed / knockTime, 1));
        knockElapsed += dt;
        var shareNow = EaseOut(MathF.Min(knockElapsed / knockTime, 1));
        controller?.MoveBody(knockDirection * knockDistance * (shareNow - shareBefore));
        if (knockElapsed >= knockTime) isKnockedBack = false;
        return true;
    }

    private static float EaseOut(float t) => 2 * t - t * t;

    private void StartKnock(Vector2 from)
    {
        // The ground of an arena is seen at an angle. Calculate the direction as if seen from above, and then flatten it again.
        var yScale = BossFight.Fighting ? GameUnits.GroundYScale : 1;
        var away = Object.WorldPosition - from;
        away.Y /= yScale;
        away = away.LengthSquared() > 1e-6f ? Vector2.Normalize(away) : -Vector2.UnitY;
        knockDirection = away with { Y = away.Y * yScale };
        knockElapsed = 0;
        isKnockedBack = true;
    }

    internal static bool IsNearLava(WorldGrid world, Vector2 here)
    {
        var cell = CellPos.FromPoint(here);
        for (var y = cell.Y - 2; y <= cell.Y + 2; y++)
            for (var x = cell.X - 2; x <= cell.X + 2; x++)
                if (world.Get(x, y) is { FloorKind: FloorKind.Lava, IsSolid: false }
                    && Vector2.Distance(new CellPos(x, y).Center, here) < LavaRangeCells) return true;
        return false;
    }

    private void BurnNearLava(float dt)
    {
        if (GameField.Instance is not { World: { } world, Region.Id: RegionId.Hell }) return;
        nextLavaDamageIn -= dt;
        if (nextLavaDamageIn > 0 || !IsNearLava(world, Object.WorldPosition)) return;
        nextLavaDamageIn = SecondsBetweenLavaDamage;
        Dot(LavaDamage);
    }
}
