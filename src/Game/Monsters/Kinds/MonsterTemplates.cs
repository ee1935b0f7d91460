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

/// <summary>Makes the templates of all kinds, sorted by where they live. Their names are "Monster_Bat" and "Monster_Bug_Elite".</summary>
public static class MonsterTemplates
{
    private const float ArtPixel = 1 / 43.2f, CrownSpriteHeight = 13 * ArtPixel;

    /// <summary>Gives the spawner everybody who lives in the cave.</summary>
    public static MonsterSpawner Populate(MonsterSpawner spawner)
    {
        spawner.regions = [.. WorldRegions.All.Select(CreateRegion)];
        return spawner;
    }

    private static MonsterSpawner.Region CreateRegion(RegionDef region)
    {
        var here = Looks.All.Where(k => k.Region == region.Key).ToArray();
        var mobs = here.Where(static k => !IsSlime(k)).Select(static k => CreateTemplate(k, false)).OfType<Template>().ToArray();
        return new MonsterSpawner.Region
        {
            id = region.Key,
            // One of them is chosen by chance: who stands there twice comes twice as often.
            mobs = [.. mobs, .. mobs.SelectMany(static t => Enumerable.Repeat(t, MonsterTable.FindRow(t.Name["Monster_".Length..], false)!.SpawnWeight - 1))],
            slimes = [.. here.Where(IsSlime).Select(static k => CreateTemplate(k, false)).OfType<Template>()],
            elite = Array.Find(here, static k => k.Elite != null) is { } kind ? CreateTemplate(kind, true) : null,
            hpMul = region.Hp,
            atkMul = region.Atk,
        };
    }

    private static bool IsSlime(MonsterKind kind) => kind.Name.StartsWith("Slime", StringComparison.Ordinal);

    private static Template? CreateTemplate(MonsterKind kind, bool elite)
    {
        if (MonsterTable.FindRow(kind.Name, elite) is not { } row)
        {
            Log.Warn($"A {kind.Name} is painted but has no row in {nameof(MonsterTable)}.");
            return null;
        }
        PixelMobArt? art = null;
        // The pictures are looked up at the first use: by then the atlases are there.
        return new Template($"Monster_{kind.Name}{(elite ? "_Elite" : "")}",
            () => BuildMonster(row, elite, art ??= CreateArt(kind, row, elite)));
    }

    private static SceneObject BuildMonster(MonsterRow row, bool elite, PixelMobArt art)
    {
        var monster = new SceneObject("Monster");
        monster.Add<SortGroup>(static g => g.Order = DrawOrders.Figures);
        var brain = monster.Add(row.Brain());
        if (brain is EliteBrain { skillA: { } a, skillB: { } b })
        {
            monster.Add(a);
            monster.Add(b);
        }
        monster.Add(new Monster { grade = elite ? Grade.Elite : Grade.Mob, stats = row.CreateStats() });

        var view = new SceneObject("View", monster);
        var bar = new SceneObject("HpBar", view) { IsActive = false };
        view.Add(new PixelMobView
        {
            art = art,
            shadow = AddSprite("Shadow", view, -5),
            body = AddSprite("Body", view, 0),
            mark = AddSprite("Mark", view, 10),
            hpBar = bar,
            hpBg = AddSprite("Back", bar, 21),
            hpLag = AddSprite("Lag", bar, 22),
            hpFill = AddSprite("Fill", bar, 23),
            eliteCrownSprite = AtlasManager.Instance.Find("monster-crown"),
        });
        return monster;
    }

    private static SpriteView AddSprite(string name, SceneObject parent, int order) =>
        new SceneObject(name, parent).Add<SpriteView>(s => s.Order = order);

    private static PixelMobArt CreateArt(MonsterKind kind, MonsterRow row, bool elite)
    {
        var art = new PixelMobArt
        {
            key = kind.Name,
            illustratedBody = Pose("idle"),
            illustratedMove = Pose("step"),
            illustratedWindup = Pose("windup"),
            illustratedAttack = Pose("strike"),
            illustratedMound = Pose("mound"),
            illustratedMoundFront = Sprite($"monster-{kind.Name}-mound-front"),
            illustratedPeek = Sprite($"monster-{kind.Name}-peek"),
            illustratedRoll = row.RollsInCharge,
            fly = kind.Fly,
            still = row.Speed == 0,
            attack = row.AttackWord,
            tell = row.Tell,
            shot = row.Shot == null ? null : PixelShotArt.Load(row.Shot),
            shotSlow = row.ShotSlow,
            shotBounce = row.ShotBounce,
            lobBig = row.LobBig,
            // The shadow is as wide as the body that is hit.
            widthDots = (int)MathF.Round(2 * row.Radius / PixelMobArt.DotHtmlPx) + 4,
        };
        art.lobDust = art.shot?.trail ?? [];
        if (art.illustratedBody is { } body)
        {
            art.illustratedHeight = body.Bounds.Top;
            art.bodyDots = (int)MathF.Round(body.Bounds.Top / PixelMobArt.DotUnits);
        }
        if (elite && kind.Elite is { CrownY: [var stand, var go, var wind, var strike], CrownX: var aside })
        {
            art.crownX = aside * ArtPixel;
            art.crownHeightByPose = new Vector4(stand, go, wind, strike) * ArtPixel;
            // Nothing else may stand where the crown is.
            art.illustratedHeight = MathF.Max(art.illustratedHeight, stand * ArtPixel + CrownSpriteHeight / PixelMobArt.EliteScale);
        }
        return art;

        Sprite? Pose(string word) => Sprite($"monster-{kind.Name}{(elite ? "-elite" : "")}-{word}");

        static Sprite? Sprite(string name) => AtlasManager.Instance.Find(name);
    }
}
