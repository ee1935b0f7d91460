using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Field.Effects;

// How each kind moves and looks.
public sealed partial class FieldFx
{
    private const float DotPx = 5;
    private const float Drag = 0.96f;
    private const float Fall = 22;

    private readonly List<Particle> live = [];
    private readonly Stack<SpriteView> free = new();

    private enum Kind { Dot, Spark, Star, Chip, Puff, Ring, Rock, SoftRing, Bone }

    private static Sprite PxDot => FxSprites.Get("px-dot",
        static () => new Sprite("px-dot", Texture.White, new Vector2(0.5f), CellPx / DotPx));

    private static Sprite DiscHard => FxSprites.Get("fx-disc-hard",
        static () => FxSprites.Radial(32, static d => Math.Clamp((1 - d) / 0.08f, 0, 1), Color.White));

    private static Sprite PuffSprite => FxSprites.Get("fx-puff",
        static () => FxSprites.Radial(64, static d => d < 1 ? 0.9f * (1 - d) * (1 - d) : 0, Color.White));

    protected override void OnUpdate()
    {
        var dt = Clock.Delta;
        for (var i = live.Count - 1; i >= 0; i--)
        {
            ref var p = ref CollectionsMarshal.AsSpan(live)[i];
            p.T += dt;
            if (p.T < p.Life)
            {
                Move(ref p, dt);
                Draw(p);
                continue;
            }
            p.R.Object.IsActive = false;
            free.Push(p.R);
            live.RemoveAt(i);
        }
    }

    private void New(Particle p)
    {
        if (!free.TryPop(out var r)) r = new SceneObject("Fx", Object).Add<SpriteView>();
        RangeRings.Release(r);
        r.Order = sortingOrder;
        r.Sprite = p.Look;
        r.Object.Rotation = 0;
        p.R = r;
        Draw(p);
        r.Object.IsActive = true;
        live.Add(p);
    }

    private static void Move(ref Particle p, float dt)
    {
        p.Pos += p.Vel * dt;
        p.Vel.Y -= p.Gravity * dt;
        if (p.Kind is not (Kind.Chip or Kind.Rock)) return;
        p.Vel *= Drag;
        p.Vz -= Fall * dt;
        p.Z = MathF.Max(0, p.Z + p.Vz * dt);
    }

    private static void Draw(in Particle p)
    {
        var k = Math.Clamp(p.T / p.Life, 0, 1);
        p.R.Object.WorldPosition = p.Pos;
        switch (p.Kind)
        {
            case Kind.Dot:
                Put(p, p.Size, p.Size, p.Col.A);
                break;
            case Kind.Spark:
                Put(p, p.Size, p.Size, (1 - k) * p.Col.A);
                break;
            case Kind.Star:
                Put(p, (90 + 70 * k) * p.Size, (90 + 70 * k) * p.Size, 1 - k);
                break;
            case Kind.Chip:
                PutFlying(p, (1 - k * k) * p.Col.A);
                break;
            case Kind.Puff:
                Put(p, (1 + 1.4f * k) * 52 * p.Size, (1 + 1.4f * k) * 52 * p.Size, 1 - k);
                break;
            case Kind.Ring:
                p.R.Color = p.Col.Fade(1 - k);
                RangeRings.Apply(p.R, p.Size + k * (p.Size2 - p.Size));
                break;
            case Kind.Rock:
                PutFlying(p, k <= 0.7f ? 1 : (1 - k) / 0.3f);
                break;
            case Kind.SoftRing:
                var across = (30 + 60 * k) * 2;
                Put(p, across, GameUnits.GroundYScale * across, 0.6f * (1 - k));
                break;
            default:
                DrawBone(p);
                break;
        }
    }

    private static void Put(in Particle p, float widthPx, float heightPx, float alpha)
    {
        p.R.Object.Scale = new Vector2(widthPx, heightPx) / CellPx / p.R.Sprite!.Size;
        p.R.Color = p.Col.WithAlpha(alpha);
    }

    /// <summary>Splinters keep to the dots of the world; in place of turning, they show one side after another.</summary>
    private static void PutFlying(in Particle p, float alpha)
    {
        var looks = p.Kind == Kind.Rock ? DebrisSprites.Rocks : DebrisSprites.Chips;
        var side = (int)MathF.Abs(p.Rot + p.Vr * p.T);
        p.R.Sprite = looks[side % looks.Length];
        var at = (p.Pos + new Vector2(0, 10 * p.Z / CellPx)) * DebrisSprites.Dots;
        p.R.Object.WorldPosition = new Vector2(MathF.Round(at.X), MathF.Round(at.Y)) / DebrisSprites.Dots;
        p.R.Object.Scale = Vector2.One;
        p.R.Color = p.Col.WithAlpha(alpha);
    }

    private static void DrawBone(in Particle p)
    {
        var (frame, x, least, growth) = p.T switch
        {
            < 0.11f => (0, p.T / 0.11f, 22, 12),
            < 0.37f => (1, (p.T - 0.11f) / 0.26f, 46, 9),
            _ => (2, (p.T - 0.37f) / 0.23f, 55, 14),
        };
        if (p.Frames![Math.Min(frame, p.Frames.Count - 1)] is { } picture) p.R.Sprite = picture;
        var rest = 1 - Math.Clamp(x, 0, 1);
        var height = (least + growth * (1 - rest * rest)) * p.Size;
        var fade = 1 - Math.Clamp((p.T - 0.39f) / 0.21f, 0, 1);
        var size = p.R.Sprite!.Size;
        Put(p, height * size.X / size.Y, height, fade * fade);
    }

    private struct Particle(Kind kind, Sprite? look, Vector2 pos, float life, Color col)
    {
        public readonly Kind Kind = kind;
        public readonly Sprite? Look = look;
        public readonly float Life = life;
        public readonly Color Col = col;
        public SpriteView R = null!;
        public Vector2 Pos = pos;
        public Vector2 Vel;
        public float Gravity;
        /// <summary>Height above the ground, ten design pixels for each unit, and its speed.</summary>
        public float Z, Vz;
        public float T, Size, Size2;
        /// <summary>Radians, clockwise.</summary>
        public float Rot, Vr;
        public IReadOnlyList<Sprite?>? Frames;
    }
}
