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

    private const float Cap = GameUnits.WallHeight;

    private const float EmitPx = 80;
    /// <summary>What stands beside a glow is lit too: so much farther than the glow itself, and so strongly.</summary>
    private const float Wide = 5.5f, WideAlpha = 0.2f;
    private const int OreRange = 7;
    private const float MinerSize = 1.4f, MinerBright = 1.8f;

    /// <summary>The channel that chooses where lava glows, and how often it does.</summary>
    private const int LavaChannel = 1610;
    private const float LavaShare = 0.35f;

    private static readonly Color LavaFloor = Color.FromBytes(255, 90, 40);
    private static readonly List<Emit> Extra = [];
    private static readonly StaticReset Resets = new(Extra.Clear);

    private readonly List<Emit> list = [];
    private GameField? field;
    private GlowLayer breaths = null!;

    private static Sprite EmitSprite => FxSprites.Get("fx-emit", static () => FxSprites.Radial(96, static d => d switch
    {
        >= 1 => 0,
        < 0.4f => 0.45f - 0.27f * d / 0.4f,
        _ => 0.18f * (1 - (d - 0.4f) / 0.6f),
    }, Color.White));

    private static Sprite OreGlow => FxSprites.Get("fx-ore-glow",
        static () => FxSprites.Radial(48, static d => Math.Clamp(1 - d, 0, 1), Color.White));

    /// <summary>How many glows there are in this frame.</summary>
    internal int Glows => list.Count;

    /// <summary>How many ores breathe in this frame.</summary>
    internal int Breaths => breaths.Count / 2;

    /// <summary>A glow for the next picture only.</summary>
    /// <param name="x">In the world, like y.</param>
    /// <param name="s">1 is a wide one; ores have a third of it.</param>
    public static void Add(float x, float y, Color rgb, float s) => Extra.Add(new Emit(new Vector2(x, y), rgb, s));

    public void Init(GameField f)
    {
        field = f;
        breaths = new SceneObject("OreBreath", Object).Add<GlowLayer>(static l => l.Order = DrawOrders.OreGlow);
    }

    /// <summary>Draws what glows behind fog and night.</summary>
    internal void Shine(DrawList into)
    {
        var px = into.View.Width / GameUnits.ReferenceWidth;
        foreach (var (p, rgb, s) in CollectionsMarshal.AsSpan(list))
        {
            var wave = Clock.Time.GetWave(2.4f, ((p.X - into.View.Center.X) / px + 375) * 0.01f);
            var size = 2 * s * EmitPx * (wave * 0.08f + 1) / CellPx;
            into.Sprite(EmitSprite, Rect.Around(p, new Vector2(size)), Matrix3x2.Identity, rgb.WithAlpha(1));
            into.Sprite(FxSprites.SoftGlow, Rect.Around(p, new Vector2(size * Wide)), Matrix3x2.Identity, rgb.WithAlpha(WideAlpha));
        }
    }

    protected override void OnLateUpdate()
    {
        if (field == null) return;
        breaths.Clear();
        list.Clear();
        if (field.Hero is { } hero && field.World is { } world && (field.FieldCamera?.Camera ?? Camera.Main) is { } camera)
        {
            Scan(world, camera.View);
            list.AddRange(Extra);
            Breathe(world, hero.Object.WorldPosition);
        }
        Extra.Clear();
    }

    /// <summary>Stable numbers for each cell, 0 to 1.</summary>
    private static float Hs(int x, int y, int s)
    {
        var h = Math.Sin(x * 127.1 + y * 311.7 + s * 74.7) * 43758.5453;
        return (float)(h - Math.Floor(h));
    }

    private void Scan(WorldGrid world, Rect view)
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
                    list.Add(new Emit(new Vector2(x + 0.5f, y + 1 - 0.45f + Cap), ore.Color, size));
                }
                else if (cell.FloorKind == FloorKind.Lava && WorldNoise.JsHash(x, y, LavaChannel) < LavaShare
                    && field!.Sight!.IsSeen(x, y))
                {
                    var size = t.GetWave(2.2f, x + y) * 0.08f + 0.34f;
                    list.Add(new Emit(new Vector2(x + 0.5f, y + 0.5f), LavaFloor, size));
                }
            }
        }
    }

    private void Breathe(WorldGrid world, Vector2 hero)
    {
        var miner = LanternBalance.WornId == LanternBalance.Miner;
        var (range, bright, size) = miner ? (LanternBalance.MinerSight, MinerBright, MinerSize) : (OreRange, 1f, 1f);
        // Only the miner's lantern shows them through the night as well.
        breaths.Under = miner ? null : field!.darkness;
        var t = Clock.Time;
        var middle = CellPos.FromPoint(hero);
        for (var y = middle.Y - range; y <= middle.Y + range; y++)
        {
            for (var x = middle.X - range; x <= middle.X + range; x++)
            {
                // Beyond the world's edge all is rock without ore.
                var cell = world.Get(x, y);
                if (!cell.IsSolid || MaterialCatalog.Ore(cell.Ore) is not { } ore) continue;
                var r = Vector2.Distance(new Vector2(x + 0.5f, y + 0.5f), hero);
                if (r > range) continue;
                var wave = t.GetWave(2.2f, Hs(x, y, 2) * 6.28f);
                var fade = r < range - 1 ? 1 : range - r;
                var e = bright * ((wave * 0.5f + 0.5f) * 0.65f + 0.35f) * 0.4f * fade;
                var at = new Vector2(x + 0.22f + Hs(x, y, 4) * 0.56f, y + 1 - (Hs(x, y, 5) * 0.56f + 0.22f) + Cap);
                breaths.Add(OreGlow, at, 15 * size / CellPx, ore.Light.WithAlpha(MathF.Min(1, e * 0.5f)));
                breaths.Add(OreGlow, at, 5 * size / CellPx, Color.White.WithAlpha(MathF.Min(1, e * 0.6f)));
            }
        }
    }

    private readonly record struct Emit(Vector2 P, Color Rgb, float S);
}
