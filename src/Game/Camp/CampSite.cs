using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Camp.Props;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.World;
using static Lampwarren.Game.Camp.Props.PropParts;

namespace Lampwarren.Game.Camp;

// The camp is one component in several files:
// - CampSite.Building creates its objects when the camp has the level for them.
// - CampSite.Stations lists the stations, CampSite.Actions offers their actions to the hero.
// - CampSite.Growing raises the level. Only that file sets Busy.

/// <summary>The camp in the middle of the cave: its objects, the actions that they offer to the hero, and its growth.</summary>
public sealed partial class CampSite : Component
{
    /// <summary>The lantern maker is in the camp from this camp level on.</summary>
    public const int LanternLv = 1;

    private const int FramesBetweenTotemBuildChecks = 30;

    public static readonly Vector2 FireAt = At(0.5f, -0.5f);
    /// <summary>Centre of the stones around the campfire. The hero's distance to the fire is measured from here.</summary>
    public static readonly Vector2 FireRangeAt = At(0.5f, -0.55f);
    public static readonly Vector2 StoreAt = At(2.6f, 2.4f);
    public static readonly Vector2 AnvilAt = At(-4.3f, 0.8f);
    public static readonly Vector2 SmithAt = At(-3.2f, 0.9f);
    public static readonly Vector2 FurnaceAt = At(-4.1f, 4.1f);
    public static readonly Vector2 TrainerAt = At(3.7f, -3.7f);
    public static readonly Vector2 PotionAt = At(-3.8f, -3.3f);
    public static readonly Vector2 TotemAt = At(4.1f, -0.9f);
    public static readonly Vector2 LanternNpcHome = At(0.5f, 4.3f);
    public static readonly Vector2 LanternTableHome = At(0.5f, 3.55f);
    /// <summary>Position of the lantern maker while the camp is too small for <see cref="LanternNpcHome"/>.</summary>
    public static readonly Vector2 LanternNpcLv1 = At(-1.9f, 2.4f);
    public static readonly Vector2 LanternTableLv1 = At(-1.9f, 1.65f);

    private GameField? field;
    private SceneObject? propRoot;
    /// <summary>False while the scene loads. Objects that are added later appear with an effect.</summary>
    private bool isBuilt;

    private static CampData? SavedCamp => UserDataManager.Instance.IsLoaded ? UserDataManager.Instance.Data.Camp : null;

    public int Level => SavedCamp?.Lv ?? 1;

    /// <summary>True while the camp grows to its next level.</summary>
    public bool Busy { get; private set; }

    public bool HasLanternNpc => lanternMaker != null;

    public Vector2 SmithSpot => SmithAt;

    public Vector2 LanternNpcSpot => isLanternCornerPermanent ? LanternNpcHome : LanternNpcLv1;

    public Vector2 LanternTableSpot => isLanternCornerPermanent ? LanternTableHome : LanternTableLv1;

    /// <summary>True when the smith is there and the player hasn't visited him yet.</summary>
    public bool SmithAlert => smith is { Shown: true } && SavedCamp is { Talked: false };

    private static bool IsFurnaceBusy => SavedCamp?.Furnace.Exists(static job => job != null) ?? false;

    /// <summary>Returns the world position of a point, given in cells from the centre of the camp.</summary>
    public static Vector2 At(float dx, float dy) => WorldGenerator.CampCenter + new Vector2(dx, dy);

    public void Init(GameField field, SceneObject? root)
    {
        (this.field, propRoot) = (field, root);
        safeAreaSideCells = CampLevels.Size(Level);
        // The fire's sprites are anchored at the front edge of its stones, which is a little below FireAt.
        var fireFoot = FireAt - new Vector2(0, 8 * CellsPerPx);
        var fireGroup = AddGroup(root, "Campfire", fireFoot);
        var lightGroup = AddGroup(root, "Firelight", fireFoot, DrawOrders.GroundLights);
        fireView = new CampfireView(fireGroup, lightGroup, fireBase, fireFront, fireFrames, fireGlow, disc: circle);
        safeAreaLineView = new SceneObject("SafeLine", root) { Position = WorldGenerator.CampCenter }.AddPart("Line", safeLine, SafeAreaLineDrawOrder);
        safeAreaLineView.HasTransparentMiddle = true; // Skips the empty middle, which saves time.
        chest = AddProp("StoreChest", StoreAt, chestClosed, shadowHalfWidthPx: 30, spriteBelowGroundPx: 6);
        decorations = new CampDecorations(root, shadowSprite: circle);
        BuildMissingParts();
        isBuilt = true;
    }

    protected override void OnUpdate()
    {
        if (field == null) return;
        var now = Clock.Time;
        fireView!.Update(now);
        // The smith has news until the player has visited him. The others never have any.
        smith?.Update(now, hasNews: SavedCamp is not { Talked: true });
        trainer?.Update(now, hasNews: false);
        potionSeller?.Update(now, hasNews: false);
        lanternMaker?.Update(now, hasNews: false);
        lanternMakerLamp?.Update(now);
        furnaceView?.Update(now, IsFurnaceBusy);
        decorations!.Update(now);
        // The totem is built as soon as the camp is large enough and a boss was beaten.
        if (totem != null) totem.Update(now);
        else if (!Busy && Clock.FrameCount % FramesBetweenTotemBuildChecks == 0 && CanBuildTotem(Level)) BuildMissingParts();
        AnimateSafeAreaLine(now);
        if (field.Hero is { } hero)
            chest!.Sprite = Vector2.Distance(hero.Object.WorldPosition, StoreAt) < ChestOpenDistanceCells ? chestOpen : chestClosed;
    }

    private void AnimateSafeAreaLine(Instant now)
    {
        safeAreaLineView!.Color = Color.White.Fade(0.5f + 0.12f * now.GetWave(2.4f));
        safeAreaLineView.NineSliceSize = new Vector2(safeAreaSideCells - 0.2f + 16 * CellsPerPx);
    }
}
