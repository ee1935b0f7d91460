using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Bosses;

namespace Lampwarren.Game.World.Light;

// Which lights there are. Each is its place and radius in the world, and its strength.
public sealed partial class FieldDarkness
{
    private const float HeroLightPx = 480, CampLightPx = 400;
    private const float BossLightPx = 480, AwakeBossLightPx = 600, LairLightPx = 760;

    /// <summary>A hole in the night keeps its strength up to this share of its radius.</summary>
    private const float FullLightShare = 0.6f;

    private static readonly Vector2 HeroChestOffset = new(0, 0.3f), CampfireOffset = new(0.5f, -0.3f), BossChestOffset = new(0, 0.6f);

    /// <summary>What opens the dusk, and what opens the night.</summary>
    private readonly List<Vector4> duskLights = [], nightLights = [];

    /// <summary>What the hero's lantern leaves open of the night.</summary>
    private Vector4 lanternLight;

    /// <summary>The night is shown.</summary>
    private bool isNightShown;

    /// <summary>The arena of a fight, which is open too; else empty.</summary>
    private Rect litArena;

    /// <summary>How much of the night lies over a point of the world: 0 is clear, 1 is black.</summary>
    internal float GetNightOpacity(Vector2 position)
    {
        if (!isNightShown || litArena.Contains(position)) return 0;
        var dark = IsInside(lanternLight, position) ? VigA * GetAlpha(GetNightSprite(), lanternLight, position) : VigA;
        foreach (var light in CollectionsMarshal.AsSpan(nightLights))
            if (IsInside(light, position)) dark *= 1 - light.W * GetAlpha(FxSprites.Hole, light, position);
        return dark;
    }

    private static bool IsInside(Vector4 light, Vector2 position) =>
        MathF.Max(MathF.Abs(position.X - light.X), MathF.Abs(position.Y - light.Y)) < light.Z;

    private static float GetAlpha(Sprite sprite, Vector4 light, Vector2 position)
    {
        var share = (position - new Vector2(light.X, light.Y)) / (2 * light.Z) + new Vector2(0.5f);
        var pixel = sprite.Area.Min + share * sprite.Area.Size;
        return sprite.Texture[(int)pixel.X, (int)pixel.Y].A / 255f;
    }

    private void CollectLights()
    {
        duskLights.Clear();
        nightLights.Clear();
        var px = UnitsPerDesignPx;
        var hero = field.Hero!.Object.WorldPosition + HeroChestOffset;
        lanternLight = CreateLight(hero, VigR1 * px, 1);
        duskLights.Add(CreateLight(hero, HeroLightPx * px, 1));
        foreach (var extra in CollectionsMarshal.AsSpan(extraLights)) AddDuskAndNightLight(extra with { Z = extra.Z * px });
        extraLights.Clear();

        // The fire lights the whole camp, however large it grows.
        var size = field.CampSize;
        var flicker = Clock.Time.GetWave(7);
        var fire = CampLightPx * px + MathF.Max(size - 8, 0) * 0.7f;
        duskLights.Add(CreateLight(WorldGenerator.CampCenter + CampfireOffset, (1 + 0.03f * flicker) * fire, 0.95f));
        var corner = size * 0.5f * MathF.Sqrt(2);
        nightLights.Add(CreateLight(WorldGenerator.CampCenter, (1 + 0.02f * flicker) * corner / FullLightShare, 1));

        litArena = default;
        if (BossFight.Instance is not { Core: { } boss, Lair: { } lair } fight) return;
        var at = boss.Paint.U(boss.X, boss.Y) + BossChestOffset;
        AddDuskAndNightLight(fight.Awake ? CreateLight(at, AwakeBossLightPx * px, 1) : CreateLight(at, BossLightPx * px, 0.9f));
        if (!fight.Awake) return;
        duskLights.Add(CreateLight(lair.Center, LairLightPx * px, 1));
        litArena = Rect.FromEdges(lair.X - 7, lair.Y - 8, lair.X + 8, lair.Y + 10 + WallHeight);
    }

    private static Vector4 CreateLight(Vector2 position, float radius, float strength) => new(position, radius, strength);

    private void AddDuskAndNightLight(Vector4 light)
    {
        duskLights.Add(light);
        nightLights.Add(light);
    }
}
