using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Bosses;

namespace Lampwarren.Game.World.Light;

// Collects the lights of a frame.
public sealed partial class FieldDarkness
{
    private const float HeroLightRadiusPx = 480, CampLightRadiusPx = 400, LairLightRadiusPx = 760;
    private const float BossLightRadiusPx = 480, AwakeBossLightRadiusPx = 600;
    /// <summary>The campfire's light has its full strength up to this share of its radius.</summary>
    private const float FullLightShareOfRadius = 0.6f;
    private static readonly Vector2 HeroTorsoOffset = new(0, 0.3f), CampfireOffset = new(0.5f, -0.3f), BossTorsoOffset = new(0, 0.6f);

    /// <summary>Lights that brighten the dusk, and lights that cut holes into the night.</summary>
    private readonly List<Light> duskLights = [], nightLights = [];
    private Light lanternLight;
    private bool isNightShown;
    /// <summary>The arena of a fight, in which there is no night. Empty without a fight.</summary>
    private Rect litArena;

    /// <summary>Returns the opacity of the night at a point of the world: 0 is clear, 1 is black.</summary>
    internal float GetNightOpacity(Vector2 position)
    {
        if (!isNightShown || litArena.Contains(position)) return 0;
        var opacity = IsInside(lanternLight, position) ? NightOpacity * GetLightStrengthAt(GetNightSprite(), lanternLight, position) : NightOpacity;
        foreach (var light in CollectionsMarshal.AsSpan(nightLights))
            if (IsInside(light, position)) opacity *= 1 - light.Strength * GetLightStrengthAt(FxSprites.Hole, light, position);
        return opacity;
    }

    /// <summary>Whether a point lies in the square that the light's sprite covers.</summary>
    private static bool IsInside(Light light, Vector2 position) =>
        MathF.Max(MathF.Abs(position.X - light.Position.X), MathF.Abs(position.Y - light.Position.Y)) < light.Radius;

    private static float GetLightStrengthAt(Sprite sprite, Light light, Vector2 position)
    {
        var share = (position - light.Position) / (2 * light.Radius) + new Vector2(0.5f);
        var pixel = sprite.Area.Min + share * sprite.Area.Size;
        return sprite.Texture[(int)pixel.X, (int)pixel.Y].A / 255f;
    }

    private void CollectLights()
    {
        // Two dark layers cover the field: the dusk, which is a tint, and the night, in which nothing is seen. duskLights brighten the dusk, and nightLights
        // cut holes into the night.
        duskLights.Clear();
        nightLights.Clear();
        litArena = default; // AddBossLight sets it during a fight
        var unitsPerPx = UnitsPerDesignPx;
        var hero = field.Hero!.Object.WorldPosition + HeroTorsoOffset;
        // The lantern has two lights: the first cuts a hole into the night, and the second brightens the dusk.
        lanternLight = new Light(hero, FullNightStartRadiusPx * unitsPerPx, 1);
        duskLights.Add(new Light(hero, HeroLightRadiusPx * unitsPerPx, 1));
        // Other code adds these lights in each frame. In their vectors, Z is the radius in design pixels, and W the strength.
        foreach (var extra in CollectionsMarshal.AsSpan(ExtraLights))
            AddToDuskAndNightLights(new Light(new Vector2(extra.X, extra.Y), extra.Z * unitsPerPx, extra.W));
        ExtraLights.Clear();
        AddCampfireLight(unitsPerPx);
        AddBossLight(unitsPerPx);
    }

    private void AddCampfireLight(float unitsPerPx)
    {
        // The fire brightens the dusk around it, and there is no night in the whole camp.
        var campSize = field.CampSize;
        var flicker = Clock.Time.GetWave(radiansPerSecond: 7);
        // In a camp of more than 8 cells, the light reaches farther.
        var duskRadius = CampLightRadiusPx * unitsPerPx + MathF.Max(campSize - 8, 0) * 0.7f;
        duskLights.Add(new Light(WorldGenerator.CampCenter + CampfireOffset, (1 + 0.03f * flicker) * duskRadius, 0.95f));
        // The light must have its full strength up to the corners of the camp. It has this strength only in the inner part of its radius.
        var cornerDistance = campSize * 0.5f * MathF.Sqrt(2);
        nightLights.Add(new Light(WorldGenerator.CampCenter, (1 + 0.02f * flicker) * cornerDistance / FullLightShareOfRadius, 1));
    }

    private void AddBossLight(float unitsPerPx)
    {
        // The light of the boss brightens the dusk and cuts a hole into the night.
        if (BossFight.Instance is not { Core: { } boss, Lair: { } lair } fight) return;
        // The boss's own position is in design pixels. U converts it to a position in the world.
        var center = boss.Paint.U(boss.X, boss.Y) + BossTorsoOffset;
        var (radiusPx, strength) = fight.Awake ? (AwakeBossLightRadiusPx, 1f) : (BossLightRadiusPx, 0.9f);
        AddToDuskAndNightLights(new Light(center, radiusPx * unitsPerPx, strength));
        if (!fight.Awake) return;
        // During a fight, another light brightens the dusk of the arena. There is no night in the arena, nor in the cells right beside it.
        duskLights.Add(new Light(lair.Center, LairLightRadiusPx * unitsPerPx, 1));
        var arena = FieldLairs.Arena(lair);
        litArena = Rect.FromEdges(arena.X - 1, arena.Y - 1, arena.X + arena.Width + 1, arena.Y + arena.Height + 1 + WallHeightCells);
    }

    private void AddToDuskAndNightLights(Light light)
    {
        duskLights.Add(light);
        nightLights.Add(light);
    }

    /// <summary>Radius is in world units, Strength from 0 to 1.</summary>
    private readonly record struct Light(Vector2 Position, float Radius, float Strength)
    {
        public Rect Area => new(Position.X - Radius, Position.Y - Radius, 2 * Radius, 2 * Radius);
    }
}
