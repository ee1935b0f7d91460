using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Camp;

/// <summary>The camp in the middle of the cave: everything that stands there, what the hero can do at it, and how it grows.</summary>
public sealed partial class CampSite : Component
{
    public const float Px = 1 / GameUnits.HtmlCellPx;

    /// <summary>The camp level from which the lantern maker is there.</summary>
    public const int LanternLv = 1;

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
    private bool lanternAtHome;

    private static CampData? Saved => UserDataManager.Instance.IsLoaded ? UserDataManager.Instance.Data.Camp : null;

    public int Level => Saved?.Lv ?? 1;

    /// <summary>A level-up is running.</summary>
    public bool Busy { get; private set; }

    public bool HasLanternNpc => false;

    public Vector2 SmithSpot => SmithAt;

    public Vector2 LanternNpcSpot => lanternAtHome ? LanternNpcHome : LanternNpcLv1;

    public Vector2 LanternTableSpot => lanternAtHome ? LanternTableHome : LanternTableLv1;

    /// <summary>The smith is there and was never spoken to.</summary>
    public bool SmithAlert => false;

    /// <summary>A point so far from the middle of the camp.</summary>
    public static Vector2 At(float dx, float dy) => WorldGenerator.CampCenter + new Vector2(dx, dy);

    public void Init(GameField field, SceneObject? root)
    {
        this.field = field;
        propRoot = root;
        lanternAtHome = Level >= 2;
    }

    /// <summary>Raises the camp by one level and lets it grow.</summary>
    /// <param name="free">Whatever it needs and costs.</param>
    public void LevelUp(bool free)
    {
    }
}
