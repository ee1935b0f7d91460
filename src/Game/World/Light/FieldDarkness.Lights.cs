using Lampwarren.Game.Bosses;

namespace Lampwarren.Game.World.Light;

// Which lights there are: x and y on the screen, radius, strength.
public sealed partial class FieldDarkness
{
    private const float HeroLight = 480;

    /// <summary>The camp's hole in the night keeps its strength up to this share of its radius.</summary>
    private const float CampVg = 0.6f;

    private const float CampLight = 330, BossLight = 480, BossAwakeLight = 600, LairLight = 760;

    /// <summary>How soft the edges of a lit arena are, in cells.</summary>
    private const float VgRectSoft = 0.5555556f;

    private static readonly Vector2 HeroChest = new(0, 0.3f), Fire = new(0.5f, -0.3f), BossChest = new(0, 0.6f);

    /// <summary>What opens the dusk, and what opens the night.</summary>
    private readonly List<Vector4> darkLights = [], vgLights = [];

    private bool bossRect;

    /// <summary>The lit arena on the screen: left, lower, right and upper edge, in any order.</summary>
    private Vector4 bossRectPx;

    private float bossRectSoft;

    private Vector4 Light(Vector2 world, float r, float a, float refW, float refH)
    {
        var v = cam!.WorldToViewport(world);
        return new Vector4(v.X * refW, (1 - v.Y) * refH, r, a);
    }

    /// <param name="k">Design pixels for each world unit.</param>
    private void CollectLights(Vector2 hero, float t, float k, float refW, float refH)
    {
        darkLights.Clear();
        vgLights.Clear();
        darkLights.Add(Light(hero + HeroChest, HeroLight, 1, refW, refH));
        for (var i = 0; i < ExtraLights.Count; i++)
        {
            var extra = ExtraLights[i];
            AddBoth(Light(new Vector2(extra.X, extra.Y), extra.Z, extra.W, refW, refH));
        }

        var size = field.CampSize;
        var flicker = MathF.Sin(7 * t);
        var fire = (1 + 0.03f * flicker) * (k * MathF.Max(size - 8, 0) * 0.5f + CampLight);
        darkLights.Add(Light(WorldGenerator.CampCenter + Fire, fire, 0.95f, refW, refH));
        var corner = k * size * 0.5f * MathF.Sqrt(2);
        vgLights.Add(Light(WorldGenerator.CampCenter, (1 + 0.02f * flicker) * corner / CampVg, 1, refW, refH));

        bossRect = false;
        if (BossFight.Instance is not { Core: { } boss, Lair: { } lair } fight) return;
        var at = boss.Paint.U(boss.X, boss.Y) + BossChest;
        AddBoth(Light(at, fight.Awake ? BossAwakeLight : BossLight, fight.Awake ? 1 : 0.9f, refW, refH));
        if (!fight.Awake) return;
        darkLights.Add(Light(lair.Center, LairLight, 1, refW, refH));
        bossRect = true;
        var upper = Light(new Vector2(lair.X - 7, lair.Y + 10 + Cap), 0, 0, refW, refH);
        var lower = Light(new Vector2(lair.X + 8, lair.Y - 8), 0, 0, refW, refH);
        bossRectPx = new Vector4(upper.X, upper.Y, lower.X, lower.Y);
        bossRectSoft = VgRectSoft * k;
    }

    private void AddBoth(Vector4 light)
    {
        darkLights.Add(light);
        vgLights.Add(light);
    }
}
