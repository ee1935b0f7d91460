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

/// <summary>What shines in the dark: glowing ores and lava that the hero has seen, and the breath of all ores near him.</summary>
public sealed class FieldEmissive : Component
{
    /// <summary>Design pixels for each world unit.</summary>
    private const float CellPx = GameUnits.HtmlCellPx;

    private const float WallHeight = GameUnits.WallHeight;

    private const float GlowRadiusPx = 80;
    /// <summary>What stands beside a glow is lit too: so much farther than the glow itself, and so strongly.</summary>
    private const float SpillFactor = 5.5f, SpillAlpha = 0.2f;
    private const int PulseRange = 7;
    private const float MinerPulseSize = 1.4f, MinerPulseBrightness = 1.8f;

    /// <summary>The channel that chooses where lava glows, and how often it does.</summary>
    private const int LavaChannel = 1610;
    private const float LavaShare = 0.35f;

    private static readonly Color LavaGlowColor = Color.FromBytes(255, 90, 40);
    private static readonly List<Glow> extraGlows = [];
    private static readonly StaticReset Resets = new(extraGlows.Clear);

    private readonly List<Glow> glows = [];
    private GameField? field;
    private GlowLayer orePulses = null!;

    private static Sprite GlowSprite => FxSprites.Get("fx-emit", static () => FxSprites.Radial(96, static d => d switch
    {
        >= 1 => 0,
        < 0.4f => 0.45f - 0.27f * d / 0.4f,
        _ => 0.18f * (1 - (d - 0.4f) / 0.6f),
    }, Color.White));

    private static Sprite PulseSprite => FxSprites.Get("fx-ore-glow",
        static () => FxSprites.Radial(48, static d => Math.Clamp(1 - d, 0, 1), Color.White));

    /// <summary>How many glows there are in this frame.</summary>
    internal int GlowCount => glows.Count;

    /// <summary>How many ores breathe in this frame.</summary>
    internal int OrePulseCount => orePulses.Count / 2;

    /// <summary>A glow for the next picture only.</summary>
    /// <param name="x">In the world, like y.</param>
    /// <param name="size">1 is a wide one; ores have a third of it.</param>
    public static void Add(float x, float y, Color rgb, float size) => extraGlows.Add(new Glow(new Vector2(x, y), rgb, size));

    public void Init(GameField gameField)
    {
        field = gameField;
        orePulses = new SceneObject("OreBreath", Object).Add<GlowLayer>(static l => l.Order = DrawOrders.OreBreath);
    }

    /// <summary>Draws what glows behind fog and night.</summary>
    internal void DrawGlows(DrawList into)
    {
        var px = into.View.Width / GameUnits.ReferenceWidth;
        foreach (var (p, rgb, s) in CollectionsMarshal.AsSpan(glows))
        {
            var wave = Clock.Time.GetWave(2.4f, ((p.X - into.View.Center.X) / px + 375) * 0.01f);
            var size = 2 * s * GlowRadiusPx * (wave * 0.08f + 1) / CellPx;
            into.Sprite(GlowSprite, Rect.Around(p, new Vector2(size)), Matrix3x2.Identity, rgb.WithAlpha(1));
            into.Sprite(FxSprites.SoftGlow, Rect.Around(p, new Vector2(size * SpillFactor)), Matrix3x2.Identity, rgb.WithAlpha(SpillAlpha));
        }
    }

    protected override void OnLateUpdate()
    {
        if (field == null) return;
        orePulses.Clear();
        glows.Clear();
        if (field.Hero is { } hero && field.World is { } world && (field.FieldCamera?.Camera ?? Camera.Main) is { } camera)
        {
            CollectGlows(world, camera.View);
            glows.AddRange(extraGlows);
            AddOrePulses(world, hero.Object.WorldPosition);
        }
        extraGlows.Clear();
    }

    /// <summary>Stable numbers for each cell, 0 to 1.</summary>
    private static float GetCellShare(int x, int y, int channel)
    {
        var h = Math.Sin(x * 127.1 + y * 311.7 + channel * 74.7) * 43758.5453;
        return (float)(h - Math.Floor(h));
    }

    private void CollectGlows(WorldGrid world, Rect view)
    {
        var t = Clock.Time;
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
                    var size = t.GetWave(2.2f, x * 0.9f - y * 1.3f) * 0.08f + 0.36f;
                    glows.Add(new Glow(new Vector2(x + 0.5f, y + 1 - 0.45f + WallHeight), ore.Color, size));
                }
                else if (cell.FloorKind == FloorKind.Lava && WorldNoise.JsHash(x, y, LavaChannel) < LavaShare
                    && field!.Sight!.IsSeen(x, y))
                {
                    var size = t.GetWave(2.2f, x + y) * 0.08f + 0.34f;
                    glows.Add(new Glow(new Vector2(x + 0.5f, y + 0.5f), LavaGlowColor, size));
                }
            }
        }
    }

    private void AddOrePulses(WorldGrid world, Vector2 hero)
    {
        var miner = LanternBalance.WornId == LanternBalance.Miner;
        var (range, bright, size) = miner ? (LanternBalance.MinerSight, MinerPulseBrightness, MinerPulseSize) : (PulseRange, 1f, 1f);
        // Only the miner's lantern shows them through the night as well.
        orePulses.DimmedBy = miner ? null : field!.darkness;
        var t = Clock.Time;
        var middle = CellPos.Of(hero);
        for (var y = middle.Y - range; y <= middle.Y + range; y++)
        {
            for (var x = middle.X - range; x <= middle.X + range; x++)
            {
                // Beyond the world's edge all is rock without ore.
                var cell = world.Get(x, y);
                if (!cell.IsSolid || MaterialCatalog.Ore(cell.Ore) is not { } ore) continue;
                var r = Vector2.Distance(new Vector2(x + 0.5f, y + 0.5f), hero);
                if (r > range) continue;
                var wave = t.GetWave(2.2f, GetCellShare(x, y, 2) * 6.28f);
                var fade = r < range - 1 ? 1 : range - r;
                var e = bright * ((wave * 0.5f + 0.5f) * 0.65f + 0.35f) * 0.4f * fade;
                var at = new Vector2(x + 0.22f + GetCellShare(x, y, 4) * 0.56f, y + 1 - (GetCellShare(x, y, 5) * 0.56f + 0.22f) + WallHeight);
                orePulses.Add(PulseSprite, at, 15 * size / CellPx, ore.Light.WithAlpha(MathF.Min(1, e * 0.5f)));
                orePulses.Add(PulseSprite, at, 5 * size / CellPx, Color.White.WithAlpha(MathF.Min(1, e * 0.6f)));
            }
        }
    }

    private readonly record struct Glow(Vector2 Position, Color Color, float Size);
}
