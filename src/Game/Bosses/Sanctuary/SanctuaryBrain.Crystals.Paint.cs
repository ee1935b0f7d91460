/*
 * Draws the crystals and bombs from the state that the update code keeps in the lists crystals and
 * bombs, and changes none of it. Growing spots, aiming warnings and laser rays go onto a layer
 * that is passed in, while each crystal and each bomb gets an actor layer of its own at its
 * position. The warnings use the same beam and blast shapes as the hit tests, so a change to those
 * shapes moves both.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Sanctuary;

// Paints crystals, their lasers and their bombs.
public sealed partial class SanctuaryBrain
{
    private const float CrystalHeightPx = 96;

    private static readonly Color PurpleCrystalSpotColor = new(0.69f, 0.48f, 1), GoldCrystalSpotColor = new(1, 0.83f, 0.35f), PurpleGlowColor = C("#b07aff"),
        GoldGlowColor = C("#ffd35a"), CrystalShadowColor = C("#00000035"), HpDotColor = C("#e04848"), LostHpDotColor = C("#00000044");

    /// <summary>Sprites of a crystal: three steps of its growth, and the cracked crystal.</summary>
    private readonly Sprite?[] purpleCrystalSprites = FindCrystalSprites("violet"), goldCrystalSprites = FindCrystalSprites("gold");

    /// <summary>
    /// The order of the four sprites must match GetSpriteIndex: 0 to 2 are the growth steps, and 3
    /// is the cracked crystal. An entry can be null.
    /// </summary>
    private static Sprite?[] FindCrystalSprites(string color) =>
        [.. Enumerable.Range(0, 4).Select(i => AtlasManager.Instance.Find($"boss-crystal-{color}/{i}"))];

    private void PaintRisingCrystalSpotsAndLasers(BossPaint.Layer layer)
    {
        // A crystal whose age is still below zero already shows its pale disc, because its growth
        // is clamped to 0. This tells the player where it will rise.
        foreach (var crystal in crystals)
        {
            if (!crystal.IsGrown)
            {
                // A disc fills until the crystal is grown.
                const float Radius = 50;
                var (color, growth) = (crystal.Purple ? PurpleCrystalSpotColor : GoldCrystalSpotColor, Clamp(crystal.AgeSeconds / Crystal.RiseSeconds, 0, 1));
                layer.Zone(crystal.X, crystal.Y, innerRadius: 0, Radius, color.Fade(0.25f));
                layer.Zone(crystal.X, crystal.Y, innerRadius: 0, Radius * growth, color.Fade(0.55f));
            }
            else if (crystal.IsAiming) PaintBeamWarning(layer, GetLaser(crystal), crystal.SecondsSinceAimBegan / LaserAimSeconds);
            else if (crystal.IsFiring)
            {
                // The ray has a fixed length that doesn't depend on the walls, so it is clipped to
                // the floor. Each ClipToFloor needs its EndClip, or later painting on this layer
                // would be clipped too.
                ClipToFloor(layer);
                PaintRay(crystal, LaserWidthPx, PurpleGlowColor.Fade(0.9f));
                PaintRay(crystal, 18, Color.White.Fade(0.9f));
                EndClip(layer);
            }
        }

        // The ray is a long rectangle that begins at the crystal and is turned into the direction of the laser.
        void PaintRay(Crystal crystal, float width, Color color) => layer.RoundRect(
            crystal.X, crystal.Y, crystal.LaserAngle, x: 0, y: -width / 2, w: Beam.MaxBeamLengthPx, h: width, radius: width / 2, color);
    }

    private void PaintBombWarnings(BossPaint.Layer layer)
    {
        // The warning is complete when the bomb lands: at an age of 0.45 seconds it is at 0.5,
        // since the flight lasts 0.9.
        foreach (var bomb in bombs) PaintImpactWarning(layer, bomb.BlastArea, bomb.AgeSeconds / BombFlightSeconds);
    }

    private void PaintCrystals(BossPaint painter)
    {
        foreach (var crystal in crystals)
            if (crystal.AgeSeconds >= 0) PaintCrystal(painter.Actor(crystal.X, crystal.Y), crystal);
    }

    private void PaintCrystal(BossPaint.Layer layer, Crystal crystal)
    {
        // PaintCrystals skips negative ages, so only the upper end needs a limit here.
        var growth = MathF.Min(crystal.AgeSeconds / Crystal.RiseSeconds, 1);
        layer.Oval(crystal.X, crystal.Y, 39, 13.5f, CrystalShadowColor);
        // Purple crystals glow while they aim or fire their laser, golden ones shortly before they throw a bomb.
        var isGlowing = crystal.ShootsLaser ? crystal.IsAiming || crystal.IsFiring : growth >= 1 && crystal.SecondsUntilAttack < 0.35f;
        if (isGlowing)
        {
            var (glow, opacity) = (crystal.ShootsLaser ? PurpleGlowColor : GoldGlowColor, 0.45f + 0.2f * Time.GetWave(radiansPerSecond: 30));
            layer.RadialOval(crystal.X, crystal.Y + 0.55f * CrystalHeightPx, 110, 110, glow.Fade(opacity), glow.Fade(0));
        }
        var sprite = (crystal.ShootsLaser ? purpleCrystalSprites : goldCrystalSprites)[GetSpriteIndex(crystal, growth)];
        // HitCrystal sets Flash to 1, which makes the sprite 80% white at first. Without a drawn
        // sprite there is nothing to tint.
        if (layer.Sprite(sprite, crystal.X, crystal.Y - 8, 92, Color.White) is { } drawn) drawn.OverlayColor = Color.White.Fade(0.8f * crystal.Flash);
        if (growth < 1) return;
        // Two dots show how many hits the crystal can still take.
        for (var i = 0; i < 2; i++)
            layer.Oval(crystal.X - 7 + 14 * i, crystal.Y + CrystalHeightPx + 26, 5, 5, i < crystal.Hp ? HpDotColor : LostHpDotColor);
    }

    /// <summary>
    /// Damage comes before growth: with one hit point left, the cracked sprite is shown at any
    /// growth. With both left, a growth of 0.5 gives index 1.
    /// </summary>
    private static int GetSpriteIndex(Crystal crystal, float growth) => crystal.Hp < 2 ? 3 : growth switch { < 0.35f => 0, < 0.7f => 1, _ => 2 };

    private void PaintBombs(BossPaint painter)
    {
        // The bombs look like small stars.
        foreach (var bomb in bombs)
        {
            var progress = MathF.Min(bomb.AgeSeconds / BombFlightSeconds, 1);
            var at = Vector2.Lerp(bomb.ThrowStart, bomb.LandingSpot, progress);
            // The sine is 0 at both ends of the flight and 1 in the middle, so the bomb starts and
            // lands exactly on the straight path and rises 260 above it halfway. Only the sprite
            // is raised, not the actor's position.
            var arcHeight = 260 * MathF.Sin(MathF.PI * progress);
            painter.Actor(at.X, at.Y).Sprite(starSprite, at.X, at.Y + arcHeight, 64, Color.White, Time.GetAngle(radiansPerSecond: 8), anchorY: 0.5f);
        }
    }
}
