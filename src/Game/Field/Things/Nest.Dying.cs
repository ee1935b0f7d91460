using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Field.Things;

// It sinks together, and its eggs roll out.
public sealed partial class Nest
{
    private const float NestDie = 0.9f, NestGone = 1.2f, EggFall = 130;

    private readonly Vector2[] eggVel = new Vector2[EggPlaces.Length];
    private float dying;

    /// <summary>Nothing of it is to be seen any more.</summary>
    public bool Gone { get; private set; }

    private void StartDying()
    {
        if (Root is not { IsAlive: true }) return;
        Root.IsActive = true;
        barBack.IsEnabled = bar.IsEnabled = false;
        if (label != null) label.Object.IsActive = false;
        for (var i = 0; i < eggs.Length; i++)
        {
            eggs[i].Object.SetParent(Root, keepWorldPlace: true);
            eggVel[i] = new Vector2(Shiver(5) + (EggPlaces[i].At.X - 6) * 3, Rand.Looks.NextFloat(30, 45));
        }
        Puff(24);
    }

    private void Die(float dt)
    {
        if (Gone) return;
        dying += dt;
        var p = Math.Clamp(dying / NestDie, 0, 1);
        body!.Scale = new Vector2(1 + 0.25f * p, 1 - 0.7f * p * p);
        art.Color = Color.White.WithAlpha(1 - p);
        if (glow != null) glow.Color = NestGlow.WithAlpha(Math.Clamp(1.25f * (1 - p), 0, 1));
        shadow.Color = Color.Black.WithAlpha(0.35f * (1 - p));
        overlay.IsEnabled = dying < 0.08f;
        for (var i = 0; i < eggs.Length; i++)
        {
            eggVel[i].Y -= EggFall * dt;
            eggs[i].Object.Position += eggVel[i] * Px * dt;
            eggs[i].Color = Color.White.WithAlpha(1 - Math.Clamp(dying / NestGone, 0, 1));
        }
        if (dying < NestGone) return;
        Gone = true;
        Root!.IsActive = false;
    }
}
