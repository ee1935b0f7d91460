using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Bosses;

namespace Lampwarren.Game.World.Light;

// Collects the lights of a frame. In the world, X and Y are a light's position and Z is its radius; W is its strength.
public sealed partial class FieldDarkness
{
    // Radii in design pixels.
    private const float HeroLightPx = 480, CampLightPx = 400;
    private const float BossLightPx = 480, AwakeBossLightPx = 600, LairLightPx = 760;

    /// <summary>The campfire's light has its full strength up to this share of its radius.</summary>
    private const float FullLightShare = 0.6f;

    private static readonly Vector2 HeroChestOffset = new(0, 0.3f), CampfireOffset = new(0.5f, -0.3f), BossChestOffset = new(0, 0.6f);

    /// <summary>Lights that brighten the dusk, and lights that cut holes into the night.</summary>
    private readonly List<Vector4> duskLights = [], nightLights = [];

    /// <summary>The light of the hero's lantern in the night.</summary>
    private Vector4 lanternLight;

    private bool isNightShown;

    /// <summary>The arena of a fight, in which there is no night. Empty without a fight.</summary>
    private Rect litArena;

    /// <summary>Returns the opacity of the night at a point of the world: 0 is clear, 1 is black.</summary>
    internal float GetNightOpacity(Vector2 position)
    {
        if (!isNightShown || litArena.Contains(position)) return 0;
        var opacity = IsInside(lanternLight, position) ? VigA * GetLightStrengthAt(GetNightSprite(), lanternLight, position) : VigA;
        foreach (var light in CollectionsMarshal.AsSpan(nightLights))
            if (IsInside(light, position)) opacity *= 1 - light.W * GetLightStrengthAt(FxSprites.Hole, light, position);
        return opacity;
    }

    /// <summary>Whether a point lies in the square that the light's sprite covers.</summary>
    private static bool IsInside(Vector4 light, Vector2 position) =>
        MathF.Max(MathF.Abs(position.X - light.X), MathF.Abs(position.Y - light.Y)) < light.Z;

    /// <summary>Returns the alpha of a light's sprite at a point.</summary>
    private static float GetLightStrengthAt(Sprite sprite, Vector4 light, Vector2 position)
    {
        var share = (position - new Vector2(light.X, light.Y)) / (2 * light.Z) + new Vector2(0.5f);
        var pixel = sprite.Area.Min + share * sprite.Area.Size;
        return sprite.Texture[(int)pixel.X, (int)pixel.Y].A / 255f;
    }

    private void CollectLights()
    {
        // The lantern decides where the night begins. Other lights cut holes into it, or brighten only the dusk.
        duskLights.Clear();
        nightLights.Clear();
        litArena = default;
        var unitsPerPx = UnitsPerDesignPx;
        var hero = field.Hero!.Object.WorldPosition + HeroChestOffset;
        var lanternRadiusPx = VigR1;
        lanternLight = CreateLight(hero, lanternRadiusPx * unitsPerPx, 1);
        duskLights.Add(CreateLight(hero, HeroLightPx * unitsPerPx, 1));
        // Z is the radius. Convert it from design pixels.
        foreach (var extra in CollectionsMarshal.AsSpan(extraLights)) AddDuskAndNightLight(extra with { Z = extra.Z * unitsPerPx });
        extraLights.Clear();
        AddCampfireLight(unitsPerPx);
        AddBossLight(unitsPerPx);
    }

    /// <summary>The fire lights the whole camp, however large it grows.</summary>
    private void AddCampfireLight(float unitsPerPx)
    {
        // The fire brightens the dusk around it, and keeps the night out of the whole camp.
        var campSize = field.CampSize;
        var flicker = Clock.Time.GetWave(7);
        // In a camp of more than 8 cells, the light reaches farther.
        var duskRadius = CampLightPx * unitsPerPx + MathF.Max(campSize - 8, 0) * 0.7f;
        duskLights.Add(CreateLight(WorldGenerator.CampCenter + CampfireOffset, (1 + 0.03f * flicker) * duskRadius, 0.95f));
        var cornerDistance = campSize * 0.5f * MathF.Sqrt(2);
        nightLights.Add(CreateLight(WorldGenerator.CampCenter, (1 + 0.02f * flicker) * cornerDistance / FullLightShare, 1));
    }

    /// <summary>Lights the boss. During a fight, his whole arena is lit as well.</summary>
    private void AddBossLight(float unitsPerPx)
    {
        if (BossFight.Instance is not { Core: { } boss, Lair: { } lair } fight) return;
        var center = boss.Paint.U(boss.X, boss.Y) + BossChestOffset;
        AddDuskAndNightLight(fight.Awake ? CreateLight(center, AwakeBossLightPx * unitsPerPx, 1) : CreateLight(center, BossLightPx * unitsPerPx, 0.9f));
        if (!fight.Awake) return;
        duskLights.Add(CreateLight(lair.Center, LairLightPx * unitsPerPx, 1));
        // The night also stays away from the cells right beside the arena.
        litArena = Rect.FromEdges(lair.X - 7, lair.Y - 8, lair.X + 8, lair.Y + 10 + WallHeight);
    }

    private static Vector4 CreateLight(Vector2 position, float radius, float strength) => new(position, radius, strength);

    private void AddDuskAndNightLight(Vector4 light)
    {
        duskLights.Add(light);
        nightLights.Add(light);
    }
}
