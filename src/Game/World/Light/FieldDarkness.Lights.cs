using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Bosses;

namespace Lampwarren.Game.World.Light;

// Which lights there are. Each is its place and radius in the world, and its strength.
public sealed partial class FieldDarkness
{
    private const float HeroLight = 480, CampLight = 400;
    private const float BossLight = 480, BossAwakeLight = 600, LairLight = 760;

    /// <summary>A hole in the night keeps its strength up to this share of its radius.</summary>
    private const float CampVg = 0.6f;

    private static readonly Vector2 HeroChest = new(0, 0.3f), Fire = new(0.5f, -0.3f), BossChest = new(0, 0.6f);

    /// <summary>What opens the dusk, and what opens the night.</summary>
    private readonly List<Vector4> darkLights = [], vgLights = [];

    /// <summary>What the hero's lantern leaves open of the night.</summary>
    private Vector4 vignette;

    /// <summary>The night is shown.</summary>
    private bool night;

    /// <summary>The arena of a fight, which is open too; else empty.</summary>
    private Rect bossRect;

    /// <summary>How much of the night lies over a point of the world: 0 is clear, 1 is black.</summary>
    internal float NightAt(Vector2 at)
    {
        if (!night || bossRect.Contains(at)) return 0;
        var dark = Inside(vignette, at) ? VigA * AlphaAt(VignetteSprite(), vignette, at) : VigA;
        foreach (var light in CollectionsMarshal.AsSpan(vgLights))
            if (Inside(light, at)) dark *= 1 - light.W * AlphaAt(FxSprites.Hole, light, at);
        return dark;
    }

    private static bool Inside(Vector4 light, Vector2 at) =>
        MathF.Max(MathF.Abs(at.X - light.X), MathF.Abs(at.Y - light.Y)) < light.Z;

    private static float AlphaAt(Sprite sprite, Vector4 light, Vector2 at)
    {
        var share = (at - new Vector2(light.X, light.Y)) / (2 * light.Z) + new Vector2(0.5f);
        var pixel = sprite.Area.Min + share * sprite.Area.Size;
        return sprite.Texture[(int)pixel.X, (int)pixel.Y].A / 255f;
    }

    private void CollectLights()
    {
        darkLights.Clear();
        vgLights.Clear();
        var px = UnitsPerPx;
        var hero = field.Hero!.Object.WorldPosition + HeroChest;
        vignette = Light(hero, VigR1 * px, 1);
        darkLights.Add(Light(hero, HeroLight * px, 1));
        foreach (var extra in CollectionsMarshal.AsSpan(Extra)) AddBoth(extra with { Z = extra.Z * px });
        Extra.Clear();

        // The fire lights the whole camp, however large it grows.
        var size = field.CampSize;
        var flicker = Clock.Time.GetWave(7);
        var fire = CampLight * px + MathF.Max(size - 8, 0) * 0.7f;
        darkLights.Add(Light(WorldGenerator.CampCenter + Fire, (1 + 0.03f * flicker) * fire, 0.95f));
        var corner = size * 0.5f * MathF.Sqrt(2);
        vgLights.Add(Light(WorldGenerator.CampCenter, (1 + 0.02f * flicker) * corner / CampVg, 1));

        bossRect = default;
        if (BossFight.Instance is not { Core: { } boss, Lair: { } lair } fight) return;
        var at = boss.Paint.U(boss.X, boss.Y) + BossChest;
        AddBoth(fight.Awake ? Light(at, BossAwakeLight * px, 1) : Light(at, BossLight * px, 0.9f));
        if (!fight.Awake) return;
        darkLights.Add(Light(lair.Center, LairLight * px, 1));
        bossRect = Rect.FromEdges(lair.X - 7, lair.Y - 8, lair.X + 8, lair.Y + 10 + Cap);
    }

    private static Vector4 Light(Vector2 at, float radius, float strength) => new(at, radius, strength);

    private void AddBoth(Vector4 light)
    {
        darkLights.Add(light);
        vgLights.Add(light);
    }
}
