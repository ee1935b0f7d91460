using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters.Attacks;

// Draws the shot, the warning on the ground and the trail in the air.
public sealed partial class MonsterShot
{
    private const float WarningRadiusPx = 60, TrailIntervalSeconds = 0.045f;

    private float LobProgress => Math.Clamp(secondsInFlight / lobSeconds, 0, 1);
    private Vector2 GroundPosition => isLobbed ? Vector2.Lerp(lobStart, lobTarget, LobProgress) : position;
    private float HeightAboveGroundCells =>
        isLobbed ? lobStartHeightCells * (1 - LobProgress) + lobArcHeightCells * MathF.Sin(MathF.PI * LobProgress) : straightShotHeightCells;

    private void ShowWithShadow(int shadowPixelWidth)
    {
        if (shadow != null) PixelSprites.SetShadow(shadow, shadowPixelWidth);
        Draw();
    }

    private void Draw()
    {
        Object.WorldPosition = GroundPosition;
        if (body != null)
        {
            body.Object.Position = new Vector2(0, HeightAboveGroundCells);
            // Shots that fly straight have two frames, which alternate. Lobbed shots have only one.
            var frame = isLobbed ? 0 : (int)(spinEighthTurns * 0.8f) % 2;
            body.Sprite = art?.Get(GetSpriteAngle(), frame);
        }
        if (isLobbed) warning?.ShowPixel(lobTarget, isBigLob ? BigLobbedShotHitRadiusPx : WarningRadiusPx, LobProgress);
    }

    /// <summary>Returns the direction in which the sprite points. In radians, clockwise.</summary>
    private float GetSpriteAngle()
    {
        // A shot that tumbles turns in steps of an eighth of a full turn.
        if (art!.spin) return MathF.Floor(isLobbed ? secondsInFlight * 12 : spinEighthTurns) * (MathF.PI / 4);
        // Other shots point in the direction in which they fly. Angles are clockwise, so Atan2 needs the speed downwards.
        if (!isLobbed) return MathF.Atan2(-velocity.Y, velocity.X);
        var cellsToRightPerFlight = lobTarget.X - lobStart.X;
        return MathF.Atan2(GetLobCellsDownPerFlight(), cellsToRightPerFlight);
    }

    /// <summary>Returns how fast a lobbed shot falls on the screen at this moment. In cells per flight.</summary>
    private float GetLobCellsDownPerFlight()
    {
        // The shot is drawn at GroundPosition.Y + HeightAboveGroundCells. The formula is the derivative of this sum, with the opposite sign.
        var groundSpeedUpwards = lobTarget.Y - lobStart.Y;
        return lobStartHeightCells - groundSpeedUpwards - MathF.Cos(MathF.PI * LobProgress) * lobArcHeightCells * MathF.PI;
    }

    private void LeaveTrail(float dt)
    {
        if (art is not { trail: { Length: > 0 } colors } || FieldFx.Instance is not { } fx) return;
        secondsSinceTrail += dt;
        if (secondsSinceTrail <= TrailIntervalSeconds) return;
        secondsSinceTrail = 0;
        var particlePosition = GroundPosition
            + new Vector2(Rand.Visuals.NextFloat(-5, 5) / PxPerCell, HeightAboveGroundCells + Rand.Visuals.NextFloat(-5, 5) / PxPerCell);
        // Dripping particles fall. The others rise.
        var particleVelocity = new Vector2(Rand.Visuals.NextFloat(-6, 6), art.drip ? -20 : 14) / PxPerCell;
        var (gravity, life) = (art.drip ? 120 / PxPerCell : 0, Rand.Visuals.NextFloat(0.22f, 0.37f));
        fx.Dot(particlePosition, particleVelocity, gravity, life, colors[Rand.Visuals.NextInt(0, colors.Length)], artPixels: 1);
    }

    private void Splash(int dropCount) =>
        FieldFx.Instance?.Splash(position + new Vector2(0, straightShotHeightCells), art is { trail: { Length: > 0 } colors } ? colors
            : DefaultSplashColors, dropCount);
}
