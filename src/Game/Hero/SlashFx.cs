using System.Runtime.InteropServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hero;

/// <summary>
/// What the hero's blows leave in the air for a moment: the trail of the blade, the arc of a spin, the wave that runs
/// over the ground, and flash and sparks where something was hit.
/// </summary>
public sealed partial class SlashFx : Component
{
    private const float CellPx = GameUnits.HtmlCellPx;
    private const float TrailSeconds = 0.2f, WaveSeconds = 0.45f, FlashSeconds = 0.16f, SparkSeconds = 0.22f;

    private static readonly StaticReset Resets = new(() =>
    {
        Instance = null;
        flashSprite = null;
    });

    private static Sprite? flashSprite;

    public int swingOrder = DrawOrders.Slashes;
    public int groundOrder = DrawOrders.PainterFloor;
    public int hitOrder = DrawOrders.HitEffects;

    private readonly List<BladeSample> trail = [];
    private readonly List<Wave> waves = [];
    private readonly List<Hit> hits = [];
    private readonly Stack<SpriteView> flashPool = new();
    private SpinArc? spin;
    private Instant time;

    public static SlashFx? Instance { get; private set; }

    /// <summary>A white light that fades into warm yellow, one unit across.</summary>
    public static Sprite FlashSprite => flashSprite ??= CreateFlashSprite();

    /// <summary>For whoever paints with coloured corners too.</summary>
    public Material VertexMaterial { get; } = new("Lampwarren/SpriteDefault", "SlashFx");

    /// <summary>The blade is here now.</summary>
    /// <param name="t">How far the blow has come.</param>
    /// <param name="window">From when to when it leaves a trail.</param>
    /// <param name="mid">The middle of the blade.</param>
    /// <param name="tip">Its tip.</param>
    /// <param name="col">Of the trail.</param>
    public void Record(float t, Vector2 window, Vector2 mid, Vector2 tip, Color col)
    {
        if (t < window.X || t > window.Y) return;
        // While the game stands still, so does the blade.
        if (trail.Count > 0 && trail[^1].Time >= time) return;
        trail.Add(new BladeSample(mid - (tip - mid) * 0.25f, tip + (tip - mid) * 0.15f, time, col));
    }

    /// <param name="heroFeet">The arc runs around the hero.</param>
    /// <param name="dir">−1 when he looks left, else 1.</param>
    /// <param name="t">How far the blow has come.</param>
    /// <param name="window">From when to when the blade goes once around.</param>
    /// <param name="col">Of the arc.</param>
    public void Spin(Vector2 heroFeet, int dir, float t, Vector2 window, Color col)
    {
        var fade = t < window.Y ? 1 : 1 - (t - window.Y) / 0.12f;
        var turn = Math.Clamp((t - window.X) / (window.Y - window.X), 0, 1);
        spin = fade > 0 && t >= window.X
            ? new SpinArc(heroFeet + new Vector2(8 * dir, 45) / CellPx, dir, turn * MathF.Tau, fade, col)
            : null;
    }

    public void StopSpin() => spin = null;

    /// <summary>A ring that spreads over the ground.</summary>
    public void AddWave(Vector2 p, Color col) => waves.Add(new Wave(p, col));

    /// <param name="p">Where it hit.</param>
    /// <param name="isFinal">The heaviest blow flashes larger.</param>
    /// <param name="col">Of the sparks.</param>
    /// <param name="scale">1 for something as tall as the hero.</param>
    public void AddHit(Vector2 p, bool isFinal, Color col, float scale)
    {
        if (!flashPool.TryPop(out var flash))
        {
            flash = new SceneObject("SlashFlash", Object).Add<SpriteView>();
            flash.Sprite = FlashSprite;
        }
        flash.Order = hitOrder + 1;
        flash.Object.WorldPosition = p;
        flash.Object.IsActive = true;
        hits.Add(new Hit(p, (isFinal ? 114 : 78) * scale, FlashSeconds, Color.White) { Sprite = flash });

        var sparks = new Hit(p, (isFinal ? 146 : 101) * scale, SparkSeconds, col) { RayCount = isFinal ? 9 : 6 };
        for (var i = 0; i < sparks.RayCount; i++)
            sparks.RayAngles[i] = (float)i / sparks.RayCount * MathF.Tau + Rand.Looks.NextFloat(-0.25f, 0.25f);
        hits.Add(sparks);
    }

    public void Clear()
    {
        trail.Clear();
        waves.Clear();
        foreach (var hit in hits) ReturnFlashToPool(hit);
        hits.Clear();
        spin = null;
    }

    // Only after the blade was recorded; otherwise its trail would lag a frame behind it.
    protected override int LateUpdateOrder => ScriptOrders.SlashLateUpdate;

    protected override void OnCreated()
    {
        Instance = this;
        swingMesh = new MeshBatch("SlashSwing", Object, VertexMaterial, swingOrder);
        groundMesh = new MeshBatch("SlashGround", Object, VertexMaterial, groundOrder);
        hitMesh = new MeshBatch("SlashHits", Object, VertexMaterial, hitOrder);
    }

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }

    protected override void OnLateUpdate()
    {
        var dt = Clock.Delta;
        time += dt;
        var old = 0;
        while (old < trail.Count && time - trail[old].Time >= TrailSeconds) old++;
        trail.RemoveRange(0, old);
        for (var i = waves.Count - 1; i >= 0; i--)
            if ((CollectionsMarshal.AsSpan(waves)[i].Age += dt) >= WaveSeconds) waves.RemoveAt(i);
        for (var i = hits.Count - 1; i >= 0; i--)
        {
            ref var hit = ref CollectionsMarshal.AsSpan(hits)[i];
            if ((hit.Age += dt) < hit.Duration) continue;
            ReturnFlashToPool(hit);
            hits.RemoveAt(i);
        }
        DrawSwing();
        DrawGround();
        DrawHitFlashes();
    }

    private void ReturnFlashToPool(in Hit hit)
    {
        if (hit.Sprite is not { } flash) return;
        flash.Object.IsActive = false;
        flashPool.Push(flash);
    }

    private static Sprite CreateFlashSprite()
    {
        const int Size = 64;
        const float Core = 0.45f;
        var texture = new Texture(Size, Size, "slash-flash");
        for (var y = 0; y < Size; y++)
        {
            for (var x = 0; x < Size; x++)
            {
                var r = Vector2.Distance(new Vector2(x + 0.5f, y + 0.5f), new Vector2(Size / 2f)) / (Size / 2f);
                var warm = Color.FromBytes(255, 250, 220);
                var color = r < Core
                    ? Color.Lerp(Color.White, warm, r / Core).WithAlpha(0.95f - 0.45f * r / Core)
                    : warm.WithAlpha(0.5f - 0.5f * Math.Clamp((r - Core) / (1 - Core), 0, 1));
                texture[x, y] = color.ToPixel();
            }
        }
        return new Sprite("slash-flash", texture, new Vector2(0.5f), Size);
    }

    /// <summary>The blade at one moment: its inner and its outer end.</summary>
    private readonly record struct BladeSample(Vector2 Inner, Vector2 Outer, Instant Time, Color Color);

    /// <param name="Center">Of the ellipse.</param>
    /// <param name="Side">−1 mirrors it.</param>
    /// <param name="Angle">How far the blade has come, in radians.</param>
    /// <param name="Opacity">1 until the turn is complete.</param>
    /// <param name="Color">Its colour.</param>
    private readonly record struct SpinArc(Vector2 Center, int Side, float Angle, float Opacity, Color Color);

    private struct Wave(Vector2 p, Color col)
    {
        public readonly Vector2 Position = p;
        public readonly Color Color = col;
        public float Age;
    }

    /// <summary>A flash, which has a sprite, or a burst of sparks, which has rays.</summary>
    private struct Hit(Vector2 p, float r, float life, Color col)
    {
        public readonly Vector2 Position = p;
        public readonly float RadiusPx = r, Duration = life;
        public readonly Color Color = col;
        public float Age;
        public SpriteView? Sprite;
        public int RayCount;
        public RayAngles RayAngles;
    }

    [System.Runtime.CompilerServices.InlineArray(9)]
    private struct RayAngles
    {
        private float first;
    }
}
