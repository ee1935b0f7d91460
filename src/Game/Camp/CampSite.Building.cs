using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Furnace;
using Lampwarren.Game.Camp.Props;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Training;
using static Lampwarren.Game.Camp.Props.PropParts;

namespace Lampwarren.Game.Camp;

// What stands in the camp. Everything is built by Refresh, once the camp's level has it.
public sealed partial class CampSite
{
    private const int SafeLineOrder = -50;
    private const int TotemCampSize = 12;

    /// <summary>Where the things on the lantern maker's table stand, as shares of its width.</summary>
    private static readonly float[] TableItemAt = [-0.3f, 0.02f, 0.3f];
    private const float TableTop = 0.7f;

    private static readonly Color WelcomeSparks = Color.FromBytes(255, 210, 122), TotemSparks = Color.FromBytes(255, 106, 90);

    private CampfireView? fire;
    private SpriteView? chest, safe;
    private SceneObject? anvilGo, lanternTableGo;
    private CampFurnace? furnaceView;
    private CampNpc? smith, trainer, potion, lanternNpc;
    private CampNpcLantern? lanternLampView;
    private CampTotem? totem;
    private CampHome? home;
    private bool lanternAtHome;

    /// <summary>Builds what the level has and isn't there yet.</summary>
    private void Refresh()
    {
        var lv = Level;
        var now = loaded ? Clock.Time : Instant.LongAgo;
        if (lv >= 2) anvilGo ??= Prop("Anvil", AnvilAt, anvil, 34).Object.Parent;
        if (CampLevels.FurnaceLv(lv) > 0)
            furnaceView ??= new CampFurnace(propRoot, FurnaceAt, furnaces, furnaceBadges, circle, fireFrames, fireGlow, softGlow);
        furnaceView?.SetTier(PixelFurnace.Tier(lv));
        // The smith comes when his anvil stands.
        if (lv >= 2) smith ??= Npc(smithTemplate, SmithAt, "대장장이", loaded ? now + 0.7f : now);
        if (lv >= TrainBalance.TrainerLv) trainer ??= Npc(trainerTemplate, TrainerAt, "수련 사범", now);
        if (lv >= TrainBalance.PotionLv) potion ??= Npc(potionTemplate, PotionAt, "물약 상인", now);
        BuildLanternCorner(lv, now);
        if (totem == null && TotemReady(lv))
        {
            totem = new CampTotem(propRoot, TotemAt, circle, softGlow, battleIcon, now);
            if (loaded) FieldFx.Instance?.Burst(TotemAt + new Vector2(0, 0.5f), TotemSparks, 22);
        }
        home!.Refresh(lv, Cat, loaded ? now : null);
        Block();
        field?.Hero?.MoveToFreeGround();
        if (field?.HeroHealth is { } health) health.CampLevel = lv;
    }

    /// <summary>The lantern maker moves once, when the camp has room for him.</summary>
    private void BuildLanternCorner(int lv, Instant now)
    {
        var roomy = lv >= 2;
        if (lanternNpc != null && lanternAtHome != roomy)
        {
            lanternNpc.Root.Destroy();
            lanternTableGo!.Destroy();
            lanternLampView!.Destroy();
            (lanternNpc, lanternTableGo, lanternLampView) = (null, null, null);
        }
        if (lanternNpc != null || lv < LanternLv) return;
        lanternAtHome = roomy;
        var table = Prop("LanternTable", LanternTableSpot, lanternTable, 54);
        lanternTableGo = table.Object.Parent;
        LayTable(table);
        lanternNpc = Npc(lanternTemplate, LanternNpcSpot, "랜턴 장인", now);
        var light = LanternBalance.Of(LanternBalance.Miner)?.Color ?? Color.White;
        lanternLampView = new CampNpcLantern(propRoot, LanternNpcSpot, new Vector2(-0.38f, 1.35f), lanternLamp, light, now);
    }

    private void LayTable(SpriteView table)
    {
        if (table.Sprite == null) return;
        var (width, height) = (table.Sprite.Size.X, table.Sprite.Size.Y);
        for (var i = 0; i < Math.Min(lanternTableItems.Count, TableItemAt.Length); i++)
        {
            var item = lanternTableGo!.Part("Item", lanternTableItems[i], 2);
            item.Place(width * TableItemAt[i], height * TableTop - lanternTableItems[i].Bounds.Bottom);
        }
    }

    /// <summary>Nobody walks through these. The store chest is low enough to step over.</summary>
    private void Block()
    {
        CampBlockers.Clear();
        CampBlockers.Add(FireRangeAt, 0.48f, 0.26f);
        if (furnaceView != null) CampBlockers.Add(FurnaceAt + new Vector2(0, 0.125f), 0.62f, 0.26f);
        if (anvilGo != null) CampBlockers.Add(AnvilAt + new Vector2(0, 0.1f), 0.43f, 0.17f);
        if (anvilGo != null) CampBlockers.Add(SmithAt, 0.34f, 0.17f);
        if (trainer != null) CampBlockers.Add(TrainerAt, 0.32f, 0.17f);
        if (potion != null) CampBlockers.Add(PotionAt, 0.32f, 0.17f);
        if (lanternTableGo != null) CampBlockers.Add(LanternTableSpot + new Vector2(0, 0.1f), 0.72f, 0.2f);
        if (lanternTableGo != null) CampBlockers.Add(LanternNpcSpot, 0.32f, 0.17f);
        if (totem != null) CampBlockers.Add(TotemAt + new Vector2(0, 0.05f), 0.37f, 0.17f);
        home!.Block();
    }

    /// <summary>The camp is large enough, and some boss was beaten.</summary>
    private static bool TotemReady(int lv)
    {
        if (CampLevels.Size(lv) < TotemCampSize || Saved is not { } camp) return false;
        foreach (var (_, difficulty) in camp.Cleared)
            if (difficulty >= 1) return true;
        return false;
    }

    /// <summary>A picture that stands on the ground, with its shadow.</summary>
    private SpriteView Prop(string name, Vector2 ground, Sprite? sprite, float shadowPx, float sinkPx = 0)
    {
        var group = Group(propRoot, name, ground);
        group.Shadow(circle, 2 * shadowPx * Px, 0.8f * shadowPx * Px);
        var art = group.Part("Art", sprite, 1);
        art.Place(0, -sinkPx * Px);
        return art;
    }

    private CampNpc Npc(Template? template, Vector2 at, string name, Instant bornAt)
    {
        if (loaded) StartRoutine(Welcome(at + new Vector2(0, 0.5f), MathF.Max(0, bornAt - Clock.Time)));
        return new CampNpc(propRoot, template, at, name, showMark: false, circle, bornAt);
    }

    private static IEnumerator<Wait> Welcome(Vector2 p, float delay)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        FieldFx.Instance?.Burst(p, WelcomeSparks, 18);
    }
}
