using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Field.Things;

// How a broken nest collapses while its eggs roll out.
public sealed partial class Nest
{
    private const float CollapseSeconds = 0.9f, FlashSeconds = 0.08f, EggFadeSeconds = 1.2f, EggGravityPx = 130;

    private readonly Vector2[] eggVelocities = new Vector2[EggPlaces.Length];
    private float timeSinceDeath;

    /// <summary>True when nothing of the broken nest is visible any more.</summary>
    public bool Gone { get; private set; }

    private void StartDying()
    {
        if (Root is not { IsAlive: true }) return;
        // The nest may have been hidden, because the hero hasn't seen its cell.
        Root.IsActive = true;
        healthBarBack.IsEnabled = healthBar.IsEnabled = false;
        if (label != null) label.Object.IsActive = false;
        for (var i = 0; i < eggs.Length; i++)
        {
            // The eggs leave the body of the nest, which collapses, and fly up and to the sides. Positions are in design pixels.
            eggs[i].Object.SetParent(Root, keepWorldPlace: true);
            const float MiddleX = 6;
            eggVelocities[i] = new Vector2(GetRandomOffset(5) + (EggPlaces[i].At.X - MiddleX) * 3, Rand.Visuals.NextFloat(30, 45));
        }
        EmitSpores(24);
    }

    private void AnimateDeath(float dt)
    {
        if (Gone) return;
        timeSinceDeath += dt;
        var progress = Math.Clamp(timeSinceDeath / CollapseSeconds, 0, 1);
        body!.Scale = new Vector2(1 + 0.25f * progress, 1 - 0.7f * progress * progress);
        art.Color = Color.White.WithAlpha(1 - progress);
        if (glow != null) glow.Color = NestGlowColor.WithAlpha(Math.Clamp(1.25f * (1 - progress), 0, 1));
        shadow.Color = Color.Black.WithAlpha(0.35f * (1 - progress));
        whiteOverlay.IsEnabled = timeSinceDeath < FlashSeconds;
        for (var i = 0; i < eggs.Length; i++)
        {
            eggVelocities[i].Y -= EggGravityPx * dt;
            eggs[i].Object.Position += eggVelocities[i] * CellsPerPx * dt;
            eggs[i].Color = Color.White.WithAlpha(1 - Math.Clamp(timeSinceDeath / EggFadeSeconds, 0, 1));
        }
        if (timeSinceDeath < EggFadeSeconds) return;
        Gone = true;
        Root!.IsActive = false;
    }
}
