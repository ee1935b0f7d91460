using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Field.Effects;

// How each kind of particle moves and looks.
public sealed partial class FieldFx
{
    private const float PxPerArtPixel = 5;
    /// <summary>Share of its speed that flying debris keeps in each frame.</summary>
    private const float DebrisSpeedKeptPerFrame = 0.96f;
    private const float DebrisGravity = 22;
    /// <summary>Design pixels for each unit of a particle's height above the ground.</summary>
    private const float DebrisPxPerHeightUnit = 10;

    private readonly List<Particle> particles = [];
    private readonly Stack<SpriteView> freeViews = new();

    private enum Kind { Dot, Spark, Star, Chip, Puff, Ring, Rock, SoftRing, Bone }

    private static Sprite DotSprite => FxSprites.Get("px-dot", static () => new Sprite("px-dot", Texture.White, new Vector2(0.5f), PxPerCell / PxPerArtPixel));

    private static Sprite SparkSprite => FxSprites.Get("fx-disc-hard",
        static () => FxSprites.Radial(32, static d => Math.Clamp((1 - d) / 0.08f, 0, 1), Color.White));

    private static Sprite PuffSprite => FxSprites.Get("fx-puff",
        static () => FxSprites.Radial(64, static d => d < 1 ? 0.9f * (1 - d) * (1 - d) : 0, Color.White));

    protected override void OnUpdate()
    {
        var dt = Clock.DeltaSeconds;
        for (var i = particles.Count - 1; i >= 0; i--)
        {
            // A reference, because Particle is a struct and a copy would lose the changes.
            ref var p = ref CollectionsMarshal.AsSpan(particles)[i];
            p.AgeSeconds += dt;
            if (p.AgeSeconds < p.LifetimeSeconds)
            {
                Move(ref p, dt);
                Draw(p);
                continue;
            }
            p.View.Object.IsActive = false;
            freeViews.Push(p.View);
            particles.RemoveAt(i);
        }
    }

    private void AddParticle(Particle p)
    {
        if (!freeViews.TryPop(out var view)) view = new SceneObject("Fx", Object).Add<SpriteView>();
        // The view is reused. If its last particle was a ring, it still has the ring's material.
        RangeRings.Release(view);
        view.DrawOrder = sortingOrder;
        view.Sprite = p.Sprite;
        view.Object.RotationDegrees = 0;
        p.View = view;
        Draw(p);
        view.Object.IsActive = true;
        particles.Add(p);
    }

    private static void Move(ref Particle p, float dt)
    {
        p.Position += p.Velocity * dt;
        p.Velocity.Y -= p.Gravity * dt;
        // Chips and rocks also jump: their Position is the point on the ground below them, and Height is how far they are above it.
        if (p.Kind is not (Kind.Chip or Kind.Rock)) return;
        p.Velocity *= DebrisSpeedKeptPerFrame;
        p.HeightSpeed -= DebrisGravity * dt;
        p.Height = MathF.Max(0, p.Height + p.HeightSpeed * dt);
    }

    private static void Draw(in Particle p)
    {
        // Stars, clouds and rings grow while they are shown. Widths are in design pixels.
        var progress = Math.Clamp(p.AgeSeconds / p.LifetimeSeconds, 0, 1);
        p.View.Object.WorldPosition = p.Position;
        switch (p.Kind)
        {
            case Kind.Dot:
                SetSizeAndOpacity(p, p.Size, p.Size, p.Color.A);
                break;
            case Kind.Spark:
                SetSizeAndOpacity(p, p.Size, p.Size, (1 - progress) * p.Color.A);
                break;
            case Kind.Star:
                var starWidth = (90 + 70 * progress) * p.Size;
                SetSizeAndOpacity(p, starWidth, starWidth, 1 - progress);
                break;
            case Kind.Chip:
                DrawDebris(p, (1 - progress * progress) * p.Color.A);
                break;
            case Kind.Puff:
                var cloudWidth = (1 + 1.4f * progress) * 52 * p.Size;
                SetSizeAndOpacity(p, cloudWidth, cloudWidth, 1 - progress);
                break;
            case Kind.Ring:
                p.View.Color = p.Color.Fade(1 - progress);
                RangeRings.Apply(p.View, p.Size + progress * (p.RingEndRadiusPx - p.Size));
                break;
            case Kind.Rock:
                DrawDebris(p, progress <= 0.7f ? 1 : (1 - progress) / 0.3f); // Fades in the last 30 % of its time.
                break;
            case Kind.SoftRing:
                var width = (30 + 60 * progress) * 2;
                SetSizeAndOpacity(p, width, GameUnits.GroundYScale * width, 0.6f * (1 - progress));
                break;
            case Kind.Bone:
                DrawBoneSpike(p);
                break;
        }
    }

    private static void SetSizeAndOpacity(in Particle p, float widthPx, float heightPx, float alpha)
    {
        p.View.Object.Scale = new Vector2(widthPx, heightPx) / PxPerCell / p.View.Sprite!.Size;
        p.View.Color = p.Color.WithAlpha(alpha);
    }

    /// <summary>Draws a chip or rock. It stays on the pixel grid of the art, so instead of turning, it shows the frames of a tumbling piece.</summary>
    private static void DrawDebris(in Particle p, float alpha)
    {
        var frames = p.Kind == Kind.Rock ? DebrisSprites.Rocks : DebrisSprites.Chips;
        // A piece may tumble backwards, so this number can be negative.
        var frame = (int)MathF.Abs(p.FirstTumbleFrame + p.TumbleFramesPerSecond * p.AgeSeconds);
        p.View.Sprite = frames[frame % frames.Length];
        // Draw the piece above its point on the ground, at a whole pixel of the art.
        var artPixel = (p.Position + new Vector2(0, DebrisPxPerHeightUnit * p.Height / PxPerCell)) * DebrisSprites.PixelsPerUnit;
        p.View.Object.WorldPosition = new Vector2(MathF.Round(artPixel.X), MathF.Round(artPixel.Y)) / DebrisSprites.PixelsPerUnit;
        p.View.Object.Scale = Vector2.One;
        p.View.Color = p.Color.WithAlpha(alpha);
    }

    private static void DrawBoneSpike(in Particle p)
    {
        // A spike of bone shoots out of the ground. Three sprites show it, one after another: until 0.11 s, until 0.37 s and until the end.
        // Each begins at startHeight and grows taller by growth, quickly at first and then slowly. Both are in design pixels when Size is 1.
        var (frame, progress, startHeight, growth) = p.AgeSeconds switch
        {
            < 0.11f => (0, p.AgeSeconds / 0.11f, 22, 12),
            < 0.37f => (1, (p.AgeSeconds - 0.11f) / 0.26f, 46, 9),
            _ => (2, (p.AgeSeconds - 0.37f) / 0.23f, 55, 14),
        };
        if (p.Frames![Math.Min(frame, p.Frames.Count - 1)] is { } sprite) p.View.Sprite = sprite;
        var remaining = 1 - Math.Clamp(progress, 0, 1);
        var height = (startHeight + growth * (1 - remaining * remaining)) * p.Size;
        var fade = 1 - Math.Clamp((p.AgeSeconds - 0.39f) / 0.21f, 0, 1);
        var size = p.View.Sprite!.Size;
        SetSizeAndOpacity(p, height * size.X / size.Y, height, fade * fade);
    }

    private struct Particle(Kind kind, Sprite? sprite, Vector2 position, float lifetime, Color color)
    {
        public readonly Kind Kind = kind;
        public readonly Sprite? Sprite = sprite;
        public readonly float LifetimeSeconds = lifetime;
        public readonly Color Color = color;
        public SpriteView View = null!;
        public Vector2 Position = position;
        public Vector2 Velocity;
        public float Gravity;
        /// <summary>For chips and rocks: height above Position, and speed upwards. In units of <see cref="DebrisPxPerHeightUnit"/>.</summary>
        public float Height, HeightSpeed;
        /// <summary>Size is in design pixels. For stars, clouds and bones, it is a multiple of their usual size.</summary>
        public float AgeSeconds, Size, RingEndRadiusPx;
        /// <summary>Chips and rocks show their frames in turn, beginning with this one.</summary>
        public float FirstTumbleFrame, TumbleFramesPerSecond;
        public IReadOnlyList<Sprite?>? Frames;
    }
}
