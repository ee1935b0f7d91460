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

// The objects in the camp. BuildMissingParts creates each one as soon as the camp's level includes it.
public sealed partial class CampSite
{
    private const int SafeAreaLineDrawOrder = -50;
    private const int MinCampSideCellsForTotem = 12, MinCampLevelForSmith = 2, MinCampLevelForPermanentLanternCorner = 2;

    // Names in the scene tree.
    private const string SmithName = "대장장이", TrainerName = "수련 사범", PotionSellerName = "물약 상인", LanternMakerName = "랜턴 장인";

    /// <summary>Where the tools, the glass and the lamp lie on the lantern maker's table, measured sideways from its middle.</summary>
    private static readonly float[] ItemOffsetsInTableWidths = [-0.3f, 0.02f, 0.3f];
    private const float TableTopHeightShare = 0.7f;

    private static readonly Color ArrivalSparkColor = Color.FromBytes(255, 210, 122), TotemSparkColor = Color.FromBytes(255, 106, 90);

    private CampfireView? fireView;
    private SpriteView? chest, safeAreaLineView;
    private SceneObject? anvilObject, lanternTableObject;
    private CampFurnace? furnaceView;
    private CampNpc? smith, trainer, potionSeller, lanternMaker;
    private CampNpcLantern? lanternMakerLamp;
    private CampTotem? totem;
    private CampDecorations? decorations;
    private bool isLanternCornerPermanent;

    private void BuildMissingParts()
    {
        var level = Level;
        // While the scene loads, pretend that everything appeared long ago, so that nothing plays its entrance.
        var isLoading = !isBuilt;
        var appearsAt = isLoading ? Instant.LongAgo : Clock.Time;
        if (level >= MinCampLevelForSmith) anvilObject ??= AddProp("Anvil", AnvilAt, anvil, shadowHalfWidthPx: 34).Object.Parent;
        if (CampLevels.FurnaceLv(level) > 0)
            furnaceView ??= new CampFurnace(propRoot, FurnaceAt, furnaces, furnaceBadges, circle, fireFrames, fireGlow, softGlow);
        furnaceView?.SetTier(PixelFurnace.Tier(level));
        // The smith appears shortly after his anvil.
        if (level >= MinCampLevelForSmith) smith ??= AddNpc(smithTemplate, SmithAt, SmithName, isLoading ? appearsAt : appearsAt + 0.7f);
        if (level >= TrainBalance.TrainerLv) trainer ??= AddNpc(trainerTemplate, TrainerAt, TrainerName, appearsAt);
        if (level >= TrainBalance.PotionLv) potionSeller ??= AddNpc(potionTemplate, PotionAt, PotionSellerName, appearsAt);
        BuildLanternCorner(level, appearsAt);
        if (totem == null && CanBuildTotem(level))
        {
            totem = new CampTotem(propRoot, TotemAt, circle, softGlow, battleIcon, appearsAt);
            if (!isLoading) FieldFx.Instance?.Burst(TotemAt + new Vector2(0, 0.5f), TotemSparkColor, count: 22);
        }
        decorations!.AddUpToLevel(level, MakeNpcTemplate, entranceAt: isLoading ? null : appearsAt);
        SetBlockers();
        field?.Hero?.MoveToFreeGround(); // A new object may be where he stands.
        if (field?.HeroHealth is { } health) health.CampLevel = level; // Each level lets the hero heal faster in the camp.
    }

    private void BuildLanternCorner(int level, Instant appearsAt)
    {
        // In a small camp, the lantern maker works at a temporary position. When the camp has grown, remove him there and build his permanent corner.
        var isCampLargeEnough = level >= MinCampLevelForPermanentLanternCorner;
        if (lanternMaker != null && isLanternCornerPermanent != isCampLargeEnough)
        {
            lanternMaker.Root.Destroy();
            lanternTableObject!.Destroy();
            lanternMakerLamp!.Destroy();
            (lanternMaker, lanternTableObject, lanternMakerLamp) = (null, null, null);
        }
        if (lanternMaker != null || level < LanternLv) return;
        isLanternCornerPermanent = isCampLargeEnough; // This changes LanternTableSpot and LanternNpcSpot, which are used below.
        var table = AddProp("LanternTable", LanternTableSpot, lanternTable, shadowHalfWidthPx: 54);
        lanternTableObject = table.Object.Parent;
        PutItemsOnTable(table);
        lanternMaker = AddNpc(lanternTemplate, LanternNpcSpot, LanternMakerName, appearsAt);
        var light = LanternBalance.Of(LanternBalance.MinerLanternId)?.Color ?? Color.White;
        lanternMakerLamp = new CampNpcLantern(propRoot, LanternNpcSpot, new Vector2(-0.38f, 1.35f), lanternLamp, light, appearsAt);
    }

    private void PutItemsOnTable(SpriteView table)
    {
        if (table.Sprite == null) return;
        var (parent, width, height) = (table.Object.Parent!, table.Sprite.Size.X, table.Sprite.Size.Y);
        for (var i = 0; i < Math.Min(lanternTableItems.Count, ItemOffsetsInTableWidths.Length); i++)
        {
            var item = parent.AddPart("Item", lanternTableItems[i], order: 2);
            item.MoveTo(width * ItemOffsetsInTableWidths[i], height * TableTopHeightShare - lanternTableItems[i].Bounds.Bottom);
        }
    }

    /// <summary>Blocks the ground under everything that the hero can't walk through. He can step over the store chest because it is low.</summary>
    private void SetBlockers()
    {
        CampBlockers.Clear();
        // The arguments are the centre of an ellipse, half its width and half its depth, in cells. FireRangeAt is the centre of the campfire's stones.
        CampBlockers.Add(FireRangeAt, radiusX: 0.48f, radiusY: 0.26f);
        if (furnaceView != null) CampBlockers.Add(FurnaceAt + new Vector2(0, 0.125f), radiusX: 0.62f, radiusY: 0.26f);
        if (anvilObject != null)
        {
            CampBlockers.Add(AnvilAt + new Vector2(0, 0.1f), radiusX: 0.43f, radiusY: 0.17f);
            CampBlockers.Add(SmithAt, radiusX: 0.34f, radiusY: 0.17f);
        }
        if (trainer != null) CampBlockers.Add(TrainerAt, radiusX: 0.32f, radiusY: 0.17f);
        if (potionSeller != null) CampBlockers.Add(PotionAt, radiusX: 0.32f, radiusY: 0.17f);
        if (lanternTableObject != null)
        {
            CampBlockers.Add(LanternTableSpot + new Vector2(0, 0.1f), radiusX: 0.72f, radiusY: 0.2f);
            CampBlockers.Add(LanternNpcSpot, radiusX: 0.32f, radiusY: 0.17f);
        }
        if (totem != null) CampBlockers.Add(TotemAt + new Vector2(0, 0.05f), radiusX: 0.37f, radiusY: 0.17f);
        decorations!.AddBlockers();
    }

    private static bool CanBuildTotem(int level)
    {
        if (CampLevels.Size(level) < MinCampSideCellsForTotem || SavedCamp is not { } camp) return false;
        foreach (var (_, difficulty) in camp.Cleared)
            if (difficulty >= 1) return true;
        return false;
    }

    /// <summary>Creates an object on the ground with its shadow, and returns its sprite view.</summary>
    private SpriteView AddProp(string name, Vector2 ground, Sprite? sprite, float shadowHalfWidthPx, float spriteBelowGroundPx = 0)
    {
        var group = AddGroup(propRoot, name, ground);
        group.AddShadow(circle, 2 * shadowHalfWidthPx * CellsPerPx, 0.8f * shadowHalfWidthPx * CellsPerPx);
        var art = group.AddPart("Art", sprite, order: 1);
        art.MoveTo(0, -spriteBelowGroundPx * CellsPerPx);
        return art;
    }

    private CampNpc AddNpc(Template? template, Vector2 foot, string name, Instant appearsAt)
    {
        if (isBuilt) StartRoutine(PlayArrivalSparks(foot + new Vector2(0, 0.5f), MathF.Max(0, appearsAt - Clock.Time)));
        return new CampNpc(propRoot, template, foot, name, showMark: false, circle, appearsAt);
    }

    private static IEnumerator<Wait> PlayArrivalSparks(Vector2 position, float delay)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        FieldFx.Instance?.Burst(position, ArrivalSparkColor, count: 18);
    }
}
