using System.Runtime.InteropServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hero;

/// <summary>Draws the short effects of attacks: the blade's trail, the arc of a spin, the wave on the ground, and the flashes and sparks of hits.</summary>
public sealed partial class SlashFx : Component
{
    private const float PxPerCell = GameUnits.HtmlCellPx;
    private const float TrailSeconds = 0.2f;
    private const float WaveSeconds = 0.45f;
    private const float FlashSeconds = 0.16f;
    private const float SparkSeconds = 0.22f;
    private const float SpinFadeSeconds = 0.12f;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() =>
    {
        Instance = null;
        flashSprite = null;
    });

    private static Sprite? flashSprite;

    public int swingOrder = DrawOrders.Slashes;
    public int groundOrder = DrawOrders.EffectsOnFloor;
    public int hitOrder = DrawOrders.HitEffects;

    private readonly List<BladeSample> trail = [];
    private readonly List<Wave> waves = [];
    private readonly List<Hit> hits = [];
    private readonly Stack<SpriteView> flashPool = new();
    private SpinArc? spinArc;
    private Instant time;

    public static SlashFx? Instance { get; private set; }

    /// <summary>A round white light that fades to warm yellow. One world unit wide.</summary>
    public static Sprite FlashSprite => flashSprite ??= CreateFlashSprite();

    /// <summary>Material for meshes with coloured vertices. Other effects use it, too.</summary>
    public Material VertexMaterial { get; } = new("Lampwarren/SpriteDefault", "SlashFx");

    /// <summary>Adds the present position of the blade to its trail.</summary>
    /// <param name="attackTime">Time since the attack began, in seconds at normal speed.</param>
    /// <param name="trailTimes">The blade leaves a trail only between these times.</param>
    public void Record(float attackTime, (float Start, float End) trailTimes, Vector2 mid, Vector2 tip, Color col)
    {
        if (attackTime < trailTimes.Start || attackTime > trailTimes.End) return;
        // While the game is paused, the blade doesn't move. Don't add the same position again.
        if (trail.Count > 0 && trail[^1].Time >= time) return;
        // The trail covers the blade from mid to the tip, and a little more at both ends.
        trail.Add(new BladeSample(mid - (tip - mid) * 0.25f, tip + (tip - mid) * 0.15f, time, col));
    }

    /// <summary>Shows the arc of a blade that goes once around the hero.</summary>
    /// <param name="dir">−1 when the hero looks left, otherwise 1.</param>
    /// <param name="attackTime">Time since the attack began, in seconds at normal speed.</param>
    /// <param name="spinTimes">The blade goes around between these times.</param>
    public void Spin(Vector2 heroFeet, int dir, float attackTime, (float Start, float End) spinTimes, Color col)
    {
        // The arc grows with the turn of the blade, and fades after it.
        var (start, end) = spinTimes;
        var fade = attackTime < end ? 1 : 1 - (attackTime - end) / SpinFadeSeconds;
        var turn = Math.Clamp((attackTime - start) / (end - start), 0, 1);
        // A little in front of the hero's feet, and 45 design pixels above them.
        var bodyMiddle = heroFeet + new Vector2(8 * dir, 45) / PxPerCell;
        spinArc = fade > 0 && attackTime >= start ? new SpinArc(bodyMiddle, dir, turn * MathF.Tau, fade, col) : null;
    }

    public void StopSpin() => spinArc = null;

    /// <summary>Adds a ring that spreads over the ground.</summary>
    public void AddWave(Vector2 position, Color color) => waves.Add(new Wave(position, color));

    /// <param name="isFinal">True for the last stage of the combo.</param>
    /// <param name="scale">Size factor. 1 for a target that is as tall as the hero or taller.</param>
    public void AddHit(Vector2 position, bool isFinal, Color color, float scale)
    {
        if (!flashPool.TryPop(out var flash))
        {
            flash = new SceneObject("SlashFlash", Object).Add<SpriteView>();
            flash.Sprite = FlashSprite;
        }
        flash.DrawOrder = hitOrder + 1;
        flash.Object.WorldPosition = position;
        flash.Object.IsActive = true;
        // A hit consists of a flash and sparks. The last stage of the combo has a larger flash, and more and longer sparks.
        var (flashRadiusPx, sparkRadiusPx, sparkCount) = isFinal ? (114, 146, 9) : (78, 101, 6);
        hits.Add(new Hit(position, flashRadiusPx * scale, FlashSeconds, Color.White) { Sprite = flash });

        var sparks = new Hit(position, sparkRadiusPx * scale, SparkSeconds, color) { SparkCount = sparkCount };
        for (var i = 0; i < sparks.SparkCount; i++)
            sparks.SparkAngles[i] = (float)i / sparks.SparkCount * MathF.Tau + Rand.Visuals.NextFloat(-0.25f, 0.25f);
        hits.Add(sparks);
    }

    public void Clear()
    {
        trail.Clear();
        waves.Clear();
        foreach (var hit in hits) ReturnFlashToPool(hit);
        hits.Clear();
        spinArc = null;
    }

    // Runs after HeroCombat has recorded the blade. Otherwise the trail would be one frame late.
    protected override int LateUpdateOrder => UpdateOrders.SwordSlashLateUpdate;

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
        var dt = Clock.DeltaSeconds;
        time += dt;
        var expiredCount = 0;
        while (expiredCount < trail.Count && time - trail[expiredCount].Time >= TrailSeconds) expiredCount++;
        trail.RemoveRange(0, expiredCount);
        for (var i = waves.Count - 1; i >= 0; i--)
        {
            ref var wave = ref CollectionsMarshal.AsSpan(waves)[i];
            wave.Age += dt;
            if (wave.Age >= WaveSeconds) waves.RemoveAt(i);
        }
        for (var i = hits.Count - 1; i >= 0; i--)
        {
            ref var hit = ref CollectionsMarshal.AsSpan(hits)[i];
            hit.Age += dt;
            if (hit.Age < hit.DurationSeconds) continue;
            ReturnFlashToPool(hit);
            hits.RemoveAt(i);
        }
        DrawSwing();
        DrawGroundWaves();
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
        var warm = Color.FromBytes(255, 250, 220);
        var texture = new Texture(Size, Size, "slash-flash");
        for (var y = 0; y < Size; y++)
        {
            for (var x = 0; x < Size; x++)
            {
                // Distance from the middle: 1 at the edge of the sprite.
                var distance = Vector2.Distance(new Vector2(x + 0.5f, y + 0.5f), new Vector2(Size / 2f)) / (Size / 2f);
                var color = distance < Core
                    ? Color.Lerp(Color.White, warm, distance / Core).WithAlpha(0.95f - 0.45f * distance / Core)
                    : warm.WithAlpha(0.5f - 0.5f * Math.Clamp((distance - Core) / (1 - Core), 0, 1));
                texture[x, y] = color.ToPixel();
            }
        }
        return new Sprite("slash-flash", texture, new Vector2(0.5f), Size);
    }

    /// <summary>Position of the blade at one moment: its inner and its outer end.</summary>
    private readonly record struct BladeSample(Vector2 Inner, Vector2 Outer, Instant Time, Color Color);

    /// <param name="HeroFacingSign">−1 when the hero looks left, which mirrors the arc. Otherwise 1.</param>
    /// <param name="Angle">How far the blade has turned, in radians.</param>
    /// <param name="Opacity">1 until the turn is complete. Then the arc fades out.</param>
    private readonly record struct SpinArc(Vector2 Middle, int HeroFacingSign, float Angle, float Opacity, Color Color);

    private struct Wave(Vector2 position, Color color)
    {
        public readonly Vector2 Position = position;
        public readonly Color Color = color;
        public float Age;
    }

    /// <summary>Either a flash, which has a sprite, or a ring of sparks around the place of the hit.</summary>
    private struct Hit(Vector2 position, float radiusPx, float duration, Color color)
    {
        public readonly Vector2 Position = position;
        public readonly float RadiusPx = radiusPx, DurationSeconds = duration;
        public readonly Color Color = color;
        public float Age;
        public SpriteView? Sprite;
        public int SparkCount;
        public SparkAngles SparkAngles;
    }

    /// <summary>An array of nine angles that is stored inside a <see cref="Hit"/>.</summary>
    [System.Runtime.CompilerServices.InlineArray(9)]
    private struct SparkAngles
    {
        private float firstSparkAngle;
    }
}
