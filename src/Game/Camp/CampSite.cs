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

/// <summary>The camp in the middle of the cave: everything that stands there, what the hero can do at it, and how it grows.</summary>
public sealed partial class CampSite : Component
{
    /// <summary>The camp level from which the lantern maker is there.</summary>
    public const int LanternLv = 1;

    private const int FramesBetweenTotemChecks = 30;

    public static readonly Vector2 FireAt = At(0.5f, -0.5f);
    /// <summary>From here the way to the campfire counts; its stones lie around it.</summary>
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
    /// <summary>While the camp is too small for the lantern maker's home.</summary>
    public static readonly Vector2 LanternNpcLv1 = At(-1.9f, 2.4f);
    public static readonly Vector2 LanternTableLv1 = At(-1.9f, 1.65f);

    private GameField? field;
    private SceneObject? propRoot;
    private bool loaded;

    private static CampData? Saved => UserDataManager.Instance.IsLoaded ? UserDataManager.Instance.Data.Camp : null;

    public int Level => Saved?.Lv ?? 1;

    /// <summary>A level-up is running.</summary>
    public bool Busy { get; private set; }

    public bool HasLanternNpc => lanternNpc != null;

    public Vector2 SmithSpot => SmithAt;

    public Vector2 LanternNpcSpot => lanternAtHome ? LanternNpcHome : LanternNpcLv1;

    public Vector2 LanternTableSpot => lanternAtHome ? LanternTableHome : LanternTableLv1;

    /// <summary>The smith is there and was never spoken to.</summary>
    public bool SmithAlert => smith is { Shown: true } && Saved is { Talked: false };

    private static bool FurnaceBusy => Saved?.Furnace.Exists(static job => job != null) ?? false;

    /// <summary>A point so far from the middle of the camp.</summary>
    public static Vector2 At(float dx, float dy) => WorldGenerator.CampCenter + new Vector2(dx, dy);

    public void Init(GameField field, SceneObject? root)
    {
        (this.field, propRoot) = (field, root);
        safeShow = CampLevels.Size(Level);
        var fireFoot = FireAt - new Vector2(0, 8 * Px);
        fire = new CampfireView(Group(root, "Campfire", fireFoot), Group(root, "Firelight", fireFoot, DrawOrders.GroundLights), fireBase, fireFront, fireFrames, fireGlow, circle);
        safe = new SceneObject("SafeLine", root) { Position = WorldGenerator.CampCenter }.Part("Line", safeLine, SafeLineOrder);
        safe.IsHollow = true;
        chest = Prop("StoreChest", StoreAt, chestClosed, 30, sinkPx: 6);
        home = new CampHome(root, circle);
        Refresh();
        loaded = true;
    }

    protected override void OnUpdate()
    {
        if (field == null) return;
        var now = Clock.Time;
        fire!.Update(now);
        smith?.Update(now, Saved is { Talked: true });
        trainer?.Update(now, true);
        potion?.Update(now, true);
        lanternNpc?.Update(now, true);
        lanternLampView?.Update(now);
        furnaceView?.Update(now, FurnaceBusy);
        home!.Update(now);
        if (totem != null) totem.Update(now);
        else if (!Busy && Clock.FrameCount % FramesBetweenTotemChecks == 0 && TotemReady(Level)) Refresh();
        ShowSafeLine(now);
        if (field.Hero is { } hero)
            chest!.Sprite = Vector2.Distance(hero.Object.WorldPosition, StoreAt) < StoreReach ? chestOpen : chestClosed;
    }

    /// <summary>The line round the camp's ground breathes.</summary>
    private void ShowSafeLine(Instant now)
    {
        safe!.Color = Color.White.Fade(0.5f + 0.12f * now.GetWave(2.4f));
        safe.SlicedSize = new Vector2(safeShow - 0.2f + 16 * Px);
    }
}
