using System.Runtime.InteropServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;

namespace Lampwarren.Game.World.Light;

/// <summary>Draws what shines in the dark: glowing ores and lava that the hero has seen, and a faint pulse of all ores near him.</summary>
public sealed class FieldEmissive : Component
{
    private const float PxPerCell = GameUnits.HtmlCellPx;

    private const float WallHeightCells = GameUnits.WallHeightCells;

    private const float GlowRadiusPx = 80;
    /// <summary>Each glow also lights its surroundings faintly. This light has the glow's radius times the factor, and this opacity.</summary>
    private const float OuterGlowRadiusFactor = 5.5f, OuterGlowAlpha = 0.2f;
    /// <summary>Ores pulse within this many cells of the hero.</summary>
    private const int OrePulseRangeCells = 7;
    private const float MinerLanternPulseSizeFactor = 1.4f, MinerLanternPulseBrightnessFactor = 1.8f;

    private const int LavaNoiseChannel = 1610;
    private const float GlowingLavaShare = 0.35f;

    private static readonly Color LavaGlowColor = Color.FromBytes(255, 90, 40);
    private static readonly List<Glow> extraGlows = [];
    private static readonly StaticFieldReset ResetBeforeNewGame = new(extraGlows.Clear);

    private readonly List<Glow> glows = [];
    private GameField? field;
    private GlowLayer orePulses = null!;

    private static Sprite GlowSprite => FxSprites.Get("fx-emit", static () => FxSprites.Radial(96, static d => d switch
    {
        >= 1 => 0,
        < 0.4f => 0.45f - 0.27f * d / 0.4f,
        _ => 0.18f * (1 - (d - 0.4f) / 0.6f),
    }, Color.White));

    private static Sprite PulseSprite => FxSprites.Get("fx-ore-glow", static () => FxSprites.Radial(48, static d => Math.Clamp(1 - d, 0, 1), Color.White));

    internal int GlowCount => glows.Count;

    /// <summary>Number of ores that pulse. Each consists of two glows.</summary>
    internal int PulsingOreCount => orePulses.Count / 2;

    /// <summary>Adds a glow for the next frame only.</summary>
    /// <param name="size">Radius of the glow as a multiple of <see cref="GlowRadiusPx"/>. Ores have about 0.36.</param>
    public static void Add(float x, float y, Color rgb, float size) => extraGlows.Add(new Glow(new Vector2(x, y), rgb, size));

    public void Init(GameField gameField)
    {
        field = gameField;
        orePulses = new SceneObject("OreBreath", Object).Add<GlowLayer>(static l => l.DrawOrder = DrawOrders.PulsingOreGlows);
    }

    /// <summary>Draws the glows into the texture of the darkness, below fog and night.</summary>
    internal void DrawGlows(DrawList into)
    {
        const float HalfViewWidthPx = 375, PhasePerPx = 0.01f;
        var unitsPerPx = into.View.Width / GameUnits.ReferenceWidth;
        foreach (var (position, color, glowSize) in CollectionsMarshal.AsSpan(glows))
        {
            // Each glow grows and shrinks by 8 %. Its position in the view decides when, so that they don't all pulse together.
            var distanceFromLeftPx = (position.X - into.View.Center.X) / unitsPerPx + HalfViewWidthPx;
            var wave = Clock.Time.GetWave(radiansPerSecond: 2.4f, distanceFromLeftPx * PhasePerPx);
            var size = 2 * glowSize * GlowRadiusPx * (wave * 0.08f + 1) / PxPerCell;
            into.DrawSprite(GlowSprite, Rect.Around(position, new Vector2(size)), Matrix3x2.Identity, color.WithAlpha(1));
            var spillArea = Rect.Around(position, new Vector2(size * OuterGlowRadiusFactor));
            into.DrawSprite(FxSprites.SoftGlow, spillArea, Matrix3x2.Identity, color.WithAlpha(OuterGlowAlpha));
        }
    }

    protected override void OnLateUpdate()
    {
        if (field == null) return;
        // Collect what shines in this frame. FieldDarkness draws the glows, and the ore pulses draw themselves. Only ores near the hero pulse.
        orePulses.Clear();
        glows.Clear();
        if (field.Hero is { } hero && field.World is { } world && (field.FieldCamera?.Camera ?? Camera.Main) is { } camera)
        {
            CollectGlows(world, camera.View);
            glows.AddRange(extraGlows);
            AddOrePulses(world, hero.Object.WorldPosition);
        }
        // The extra glows come from other classes, which add them again in each frame.
        extraGlows.Clear();
    }

    /// <summary>Returns a number in [0, 1) that depends only on the cell and the channel.</summary>
    private static float GetRandomShare(int x, int y, int channel)
    {
        var h = Math.Sin(x * 127.1 + y * 311.7 + channel * 74.7) * 43758.5453;
        return (float)(h - Math.Floor(h));
    }

    private void CollectGlows(WorldGrid world, Rect view)
    {
        var time = Clock.Time;
        // Also look at the cells around the view, because their glows reach into it.
        var (left, right) = ((int)MathF.Floor(view.Left) - 2, (int)MathF.Ceiling(view.Right) + 2);
        var (bottom, top) = ((int)MathF.Floor(view.Bottom) - 3, (int)MathF.Ceiling(view.Top) + 2);
        for (var y = bottom; y <= top; y++)
        {
            for (var x = left; x <= right; x++)
            {
                var cell = world.Get(x, y);
                if (cell.IsSolid)
                {
                    if (MaterialCatalog.Ore(cell.Ore) is not { Glow: true } ore || !field!.Sight!.IsSeen(x, y)) continue;
                    // The offset depends on the cell, so that neighbouring glows don't pulse in step.
                    var size = time.GetWave(radiansPerSecond: 2.2f, offset: x * 0.9f - y * 1.3f) * 0.08f + 0.36f;
                    // The glow is 0.45 cells below the upper edge of the wall's top, so a little above its middle.
                    glows.Add(new Glow(new Vector2(x + 0.5f, y + 1 - 0.45f + WallHeightCells), ore.Color, size));
                }
                // Only some cells of lava glow. JsHash returns a random number that is always the same for a cell.
                else if (cell.FloorKind == FloorKind.Lava && WorldNoise.JsHash(x, y, LavaNoiseChannel) < GlowingLavaShare
                    && field!.Sight!.IsSeen(x, y))
                {
                    var size = time.GetWave(radiansPerSecond: 2.2f, x + y) * 0.08f + 0.34f;
                    glows.Add(new Glow(new Vector2(x + 0.5f, y + 0.5f), LavaGlowColor, size));
                }
            }
        }
    }

    private void AddOrePulses(WorldGrid world, Vector2 hero)
    {
        var hasMinerLantern = LanternBalance.WornId == LanternBalance.MinerLanternId;
        var (range, brightness, size) = hasMinerLantern
            ? (LanternBalance.MinerOreSightCells, MinerLanternPulseBrightnessFactor, MinerLanternPulseSizeFactor)
            : (OrePulseRangeCells, 1f, 1f);
        // Only the miner's lantern shows ores through the night.
        orePulses.DimmedBy = hasMinerLantern ? null : field!.darkness;
        var time = Clock.Time;
        var middle = CellPos.FromPoint(hero);
        for (var y = middle.Y - range; y <= middle.Y + range; y++)
        {
            for (var x = middle.X - range; x <= middle.X + range; x++)
            {
                // No check for the edge of the world, because the rock beyond it holds no ore.
                var cell = world.Get(x, y);
                if (!cell.IsSolid || MaterialCatalog.Ore(cell.Ore) is not { } ore) continue;
                var distance = Vector2.Distance(new Vector2(x + 0.5f, y + 0.5f), hero);
                if (distance > range) continue;
                // Each ore pulses at another moment. In the last cell of the range, its light fades out.
                var wave = time.GetWave(radiansPerSecond: 2.2f, GetRandomShare(x, y, channel: 2) * 6.28f);
                var fade = distance < range - 1 ? 1 : range - distance;
                var pulse = (wave * 0.5f + 0.5f) * 0.65f + 0.35f; // from 0.35 to 1
                var strength = brightness * pulse * 0.4f * fade;
                // The light is at a random point of the wall's top, at least 0.22 cells from its edges. It is always the same for this cell.
                var (randomX, randomY) = (GetRandomShare(x, y, channel: 4), GetRandomShare(x, y, channel: 5));
                var center = new Vector2(x + 0.22f + randomX * 0.56f, y + 1 - (randomY * 0.56f + 0.22f) + WallHeightCells);
                // Draw a large glow in the colour of the ore, and a small white one in its middle.
                orePulses.Add(PulseSprite, center, 15 * size / PxPerCell, ore.Light.WithAlpha(MathF.Min(1, strength * 0.5f)));
                orePulses.Add(PulseSprite, center, 5 * size / PxPerCell, Color.White.WithAlpha(MathF.Min(1, strength * 0.6f)));
            }
        }
    }

    private readonly record struct Glow(Vector2 Position, Color Color, float Size);
}
