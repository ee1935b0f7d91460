using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Particles;

/// <summary>
/// Moves and draws all particles of one source. A cloud isn't part of the scene. Its owner draws it, in the world or on a screen, so it is
/// clipped, faded and scaled like its owner.
/// </summary>
public sealed class ParticleCloud
{
    private const float PixelsPerUnit = 43.2f;

    private readonly List<(ParticleLook Look, Particle[] Particles)> kinds = [];
    private int[] livingCountByKind = [];

    public int Count => livingCountByKind.Sum();

    public void Emit(ParticleLook look, in Particle particle)
    {
        // Each look has an array of particles. The living ones are at its start. If the array is full, the new particle is left out.
        var i = 0;
        while (i < kinds.Count && kinds[i].Look != look) i++;
        if (i == kinds.Count)
        {
            kinds.Add((look, new Particle[ParticleLook.MaxParticlesPerCloud]));
            Array.Resize(ref livingCountByKind, kinds.Count);
        }
        if (livingCountByKind[i] < ParticleLook.MaxParticlesPerCloud) kinds[i].Particles[livingCountByKind[i]++] = particle;
    }

    public void Clear() => Array.Clear(livingCountByKind);

    public void Advance(float dt)
    {
        for (var i = 0; i < kinds.Count; i++)
        {
            var (look, particles) = kinds[i];
            // Move the living particles to the start of the array.
            var livingCount = 0;
            for (var k = 0; k < livingCountByKind[i]; k++)
            {
                var particle = particles[k];
                particle.AgeSeconds += dt;
                if (particle.AgeSeconds >= particle.LifetimeSeconds) continue;
                Move(look, ref particle, dt);
                particles[livingCount++] = particle;
            }
            livingCountByKind[i] = livingCount;
        }
    }

    /// <param name="list">Its material is reset to the default afterwards.</param>
    /// <param name="toView">Converts the cloud's coordinates to those of the list.</param>
    public void Draw(DrawList list, in Matrix3x2 toView, Color tint, bool isOnBrightBackground = false)
    {
        for (var i = 0; i < kinds.Count; i++)
        {
            var (look, particles) = kinds[i];
            if (livingCountByKind[i] == 0) continue;
            // Added light can't be seen on a bright background.
            list.Material = look.IsAdditive && !isOnBrightBackground ? Material.Additive : null;
            for (var k = 0; k < livingCountByKind[i]; k++) Draw(list, look, particles[k], toView, tint);
        }
        list.Material = null;
    }

    private static void Move(ParticleLook look, ref Particle particle, float dt)
    {
        var velocity = particle.Velocity;
        particle.RotationDegrees += particle.RotationDegreesPerSecond * dt;
        if (look.PeakSidewaysSpeed > 0)
        {
            var swayAngle = MathF.Tau * look.SwaysPerLife;
            var (sin, cos) = MathF.SinCos(swayAngle * particle.AgeSeconds / particle.LifetimeSeconds);
            velocity.X += particle.SwaySign * look.PeakSidewaysSpeed * sin;
            // A swaying particle is tilted by SwayTiltDegrees * sin. Rotation grows in each frame, so calculate how fast the tilt changes.
            var tiltPerSecond = particle.SwaySign * look.SwayTiltDegrees * swayAngle / particle.LifetimeSeconds * cos;
            particle.RotationDegrees += tiltPerSecond * dt;
        }
        if (look.TurbulentDriftSpeed > 0)
        {
            // The direction depends on the position, so that neighbours drift in similar directions, as in a breeze. The factors make it irregular.
            var (x, y) = (particle.Position.X * 9 + particle.AgeSeconds * 5, particle.Position.Y * 9 - particle.AgeSeconds * 4);
            velocity += look.TurbulentDriftSpeed * new Vector2(MathF.Sin(x + 1.7f * MathF.Sin(y)), MathF.Cos(y + 1.3f * MathF.Sin(x)));
        }
        particle.Position += velocity * dt;
    }

    private static void Draw(DrawList list, ParticleLook look, in Particle particle, in Matrix3x2 toView, Color tint)
    {
        var progress = particle.AgeSeconds / particle.LifetimeSeconds;
        var color = GetColor(look, particle.Color * tint, progress);
        var size = particle.Size * new Vector2(look.WidthOverLife.GetValue(progress), look.HeightOverLife.GetValue(progress));
        var pixelWidth = Math.Max((int)MathF.Round(size.X * PixelsPerUnit), 1);
        var sprite = look.GetSpriteForPixelWidth(pixelWidth);
        // Pixel art has a sprite for each width, so it isn't scaled. Particles of pixel art are only rotated if they lean while they sway.
        var isRotated = !look.IsPixelArt || look.SwayTiltDegrees > 0;
        var transform = look.IsPixelArt ? Matrix3x2.Identity : Matrix3x2.CreateScale(size / sprite.Size);
        if (isRotated) transform *= Matrix3x2.CreateRotation(particle.RotationDegrees * (MathF.PI / 180));
        transform.Translation = particle.Position;
        list.DrawSprite(sprite, transform * toView, color);
    }

    private static Color GetColor(ParticleLook look, Color color, float progress)
    {
        // The particle goes through these colours during its life. There are either none or at least two.
        if (look.ColorsOverLife.Length > 0)
        {
            var colorPosition = progress * (look.ColorsOverLife.Length - 1);
            var from = Math.Min((int)colorPosition, look.ColorsOverLife.Length - 2);
            color *= Color.Lerp(look.ColorsOverLife[from], look.ColorsOverLife[from + 1], colorPosition - from);
        }
        return color.Fade(look.AlphaOverLife.GetValue(progress));
    }
}
