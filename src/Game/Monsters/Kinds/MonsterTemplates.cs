using Lampwarren.Content.Monsters;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Elites;
using Lampwarren.Game.Monsters.View;
using Lampwarren.Game.World;
using Looks = Lampwarren.Content.Monsters.Monsters;

namespace Lampwarren.Game.Monsters.Kinds;

/// <summary>Creates the templates of all monsters. They have names such as "Monster_Bat" and "Monster_Bug_Elite".</summary>
public static class MonsterTemplates
{
    /// <summary>Size of a pixel of the monsters' sprites, in world units.</summary>
    private const float CellsPerSpritePixel = 1 / 43.2f;
    private const float CrownSpriteHeightCells = 13 * CellsPerSpritePixel;

    public static MonsterSpawner AddMonstersToRegions(MonsterSpawner spawner)
    {
        spawner.regions = [.. WorldRegions.All.Select(CreateRegion)];
        return spawner;
    }

    private static MonsterSpawner.Region CreateRegion(RegionDef region)
    {
        var kinds = Looks.All.Where(k => k.Region == region.Key).ToArray();
        // CreateTemplate returns null for a kind without values in MonsterTable. OfType leaves it out.
        var mobs = kinds.Where(static k => !IsSlime(k)).Select(static k => CreateTemplate(k, elite: false)).OfType<Template>().ToArray();
        // The spawner picks a random entry, so a kind with the spawn weight 3 must be in the list three times: once from mobs, and twice from here.
        var extraCopies = mobs.SelectMany(static t => Enumerable.Repeat(t, GetSpawnWeight(t) - 1));
        return new MonsterSpawner.Region
        {
            id = region.Key,
            mobs = [.. mobs, .. extraCopies],
            slimes = [.. kinds.Where(IsSlime).Select(static k => CreateTemplate(k, elite: false)).OfType<Template>()],
            elite = Array.Find(kinds, static k => k.Elite != null) is { } kind ? CreateTemplate(kind, elite: true) : null,
            hpMul = region.Hp,
            atkMul = region.Atk,
        };
    }

    private static int GetSpawnWeight(Template template) => MonsterTable.FindRow(template.Name["Monster_".Length..], elite: false)!.SpawnWeight;

    private static bool IsSlime(MonsterKind kind) => kind.Name.StartsWith("Slime", StringComparison.Ordinal);

    private static Template? CreateTemplate(MonsterKind kind, bool elite)
    {
        if (MonsterTable.FindRow(kind.Name, elite) is not { } row)
        {
            Log.Warn($"A {kind.Name} is painted but has no row in {nameof(MonsterTable)}.");
            return null;
        }
        PixelMobArt? art = null;
        // Create the art only when the first monster is built, because the atlases aren't loaded yet.
        return new Template($"Monster_{kind.Name}{(elite ? "_Elite" : "")}", () => BuildMonster(row, elite, art ??= CreateArt(kind, row, elite)));
    }

    private static SceneObject BuildMonster(MonsterRow row, bool elite, PixelMobArt art)
    {
        var monster = new SceneObject("Monster");
        monster.Add<SortGroup>(static g => g.DrawOrder = DrawOrders.Figures);
        var brain = monster.Add(row.Brain());
        // The two skills of an elite are components, too.
        if (brain is EliteBrain { skillA: { } a, skillB: { } b })
        {
            monster.Add(a);
            monster.Add(b);
        }
        monster.Add(new Monster { grade = elite ? Grade.Elite : Grade.Mob, stats = row.CreateStats() });

        var view = new SceneObject("View", monster);
        var bar = new SceneObject("HpBar", view) { IsActive = false };
        // The numbers are draw orders: the shadow is behind the body, and the marks are in front of it.
        view.Add(new PixelMobView
        {
            art = art,
            shadow = AddSprite("Shadow", view, order: -5),
            body = AddSprite("Body", view, order: 0),
            mark = AddSprite("Mark", view, order: 10),
            hpBar = bar,
            hpBg = AddSprite("Back", bar, order: 21),
            hpLag = AddSprite("Lag", bar, order: 22),
            hpFill = AddSprite("Fill", bar, order: 23),
            eliteCrownSprite = AtlasManager.Instance.Find("monster-crown"),
        });
        return monster;
    }

    private static SpriteView AddSprite(string name, SceneObject parent, int order) => new SceneObject(name, parent).Add<SpriteView>(s => s.DrawOrder = order);

    private static PixelMobArt CreateArt(MonsterKind kind, MonsterRow row, bool elite)
    {
        var art = new PixelMobArt
        {
            key = kind.Name,
            illustratedBody = FindPose("idle"),
            illustratedMove = FindPose("step"),
            illustratedWindup = FindPose("windup"),
            illustratedAttack = FindPose("strike"),
            illustratedMound = FindPose("mound"),
            illustratedMoundFront = FindSprite($"monster-{kind.Name}-mound-front"),
            illustratedPeek = FindSprite($"monster-{kind.Name}-peek"),
            illustratedRoll = row.IsRollingWhileCharging,
            fly = kind.IsFlying,
            still = row.Speed == 0,
            attack = row.AttackKind,
            tell = row.NonMeleeWarningSeconds,
            shot = row.ShotName == null ? null : PixelShotArt.Load(row.ShotName),
            shotSlow = row.HeroHeldSeconds,
            shotBounce = row.ShotBounces,
            lobBig = row.HasBigLobbedShots,
            // The shadow is as wide as the area in which the monster can be hit.
            widthDots = (int)MathF.Round(2 * row.Radius / PixelMobArt.DotHtmlPx) + 4,
        };
        art.lobDust = art.shot?.trail ?? [];
        if (art.illustratedBody is { } body)
        {
            art.illustratedHeight = body.Bounds.Top;
            art.bodyDots = (int)MathF.Round(body.Bounds.Top / PixelMobArt.DotUnits);
        }
        if (elite && kind.Elite is { CrownY: [var idleY, var moveY, var windupY, var attackY], CrownX: var crownX })
        {
            art.crownX = crownX * CellsPerSpritePixel;
            art.crownHeightByPose = new Vector4(idleY, moveY, windupY, attackY) * CellsPerSpritePixel;
            // The monster's height includes the crown. Otherwise the health bar would cover it.
            art.illustratedHeight = MathF.Max(art.illustratedHeight, idleY * CellsPerSpritePixel + CrownSpriteHeightCells / PixelMobArt.EliteScale);
        }
        return art;

        Sprite? FindPose(string pose) => FindSprite($"monster-{kind.Name}{(elite ? "-elite" : "")}-{pose}");

        static Sprite? FindSprite(string name) => AtlasManager.Instance.Find(name);
    }
}
