using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Hero.Auras;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Hero;

/// <summary>What the hero wears and holds, and how it affects his mining, the trail of his attacks and his weapon's glow.</summary>
public sealed class HeroGear : Component
{
    private const string HeldItemPart = "Item_R_Img";

    /// <summary>Only the outer part of a blade leaves a trail. It begins at this distance from the grip, as a share of the blade's length.</summary>
    private const float TrailStartShareOfBlade = 0.35f;

    /// <summary>Trail of a weapon without a colour of its own, for each stage of the combo.</summary>
    private static readonly Color[] DefaultTrailColors =
        [Color.FromBytes(150, 205, 255), Color.FromBytes(150, 205, 255), Color.FromBytes(150, 235, 255), Color.FromBytes(255, 190, 110)];

    private GearData? weapon, pick;
    private HeroMiner? miner;
    private RigView? rig;
    private RigNode? capeFront, capeBack;
    private bool isHoldingPick;

    public bool IsBare => weapon == null;

    /// <summary>True when the weapon is the stick that every player starts with.</summary>
    public bool IsStick => weapon?.idx == GearDB.Stick;

    /// <summary>The part of the figure that shows what the hero holds.</summary>
    public RigNode? ItemRenderer { get; private set; }

    public WeaponAura Aura { get; private set; } = null!;

    /// <summary>Factor from accessories for the damage of the pick.</summary>
    public float MineRate { get; private set; } = 1;

    /// <param name="gearIndex">Index in the gear table, or 0 for no weapon.</param>
    public void SetWeapon(int gearIndex)
    {
        weapon = GearDB.Get(gearIndex);
        Apply();
    }

    public void SetPick(int gearIndex)
    {
        pick = GearDB.Get(gearIndex);
        Apply();
    }

    public void SetCape(int gearIndex)
    {
        var cape = GearDB.Get(gearIndex);
        Wear(capeFront, HeroGearTable.Wear(cape?.art_front));
        Wear(capeBack, HeroGearTable.Wear(cape?.art_back));
    }

    /// <summary>Shows this sprite on a part of the figure. With null, the part shows the sprite of its clip again.</summary>
    public static void Wear(RigNode? part, Sprite? art)
    {
        if (part != null) part.SpriteOverride = art;
    }

    public void SetMineRate(float rate)
    {
        if (MathF.Abs(rate - MineRate) < 1e-6f * MathF.Max(MathF.Abs(rate), MathF.Abs(MineRate))) return;
        MineRate = rate;
        Apply();
    }

    /// <summary>Sets the miner's values from the pick, and updates the sprite of the held item.</summary>
    public void Apply()
    {
        if (miner != null)
        {
            miner.Tier = pick?.mine_tier ?? 0;
            miner.Power = (int)MathF.Round((pick?.mine ?? CraftBalance.BasePower) * MineRate);
            miner.MineSec = pick is { mine_sec: > 0 } ? pick.mine_sec : CraftBalance.BaseMineSec;
        }
        ShowItem();
    }

    public void HoldPick(bool isHeld)
    {
        isHoldingPick = isHeld;
        ShowItem();
    }

    public void ShowItem()
    {
        Aura.SetKind(isHoldingPick || string.IsNullOrEmpty(weapon?.aura) ? null : weapon.aura);
        if (ItemRenderer == null) return;
        var art = GearDB.Sprite(isHoldingPick ? pick?.art : weapon?.art);
        // A hero without a pick mines with the stick. He doesn't mine with any other weapon.
        if (art == null && isHoldingPick && IsStick) art = GearDB.Sprite(weapon!.art);
        ItemRenderer.SpriteOverride = art;
        ItemRenderer.IsActive = art != null;
    }

    /// <summary>Returns the colour of the trail for a stage of the combo. The last stage can have a colour of its own.</summary>
    public Color TrailColor(int stage)
    {
        if (string.IsNullOrEmpty(weapon?.trail)) return DefaultTrailColors[Math.Clamp(stage, 0, DefaultTrailColors.Length - 1)];
        var isFinal = stage >= DefaultTrailColors.Length - 1 && !string.IsNullOrEmpty(weapon.trail_final);
        return GearDB.Hex(isFinal ? weapon.trail_final : weapon.trail);
    }

    /// <summary>
    /// Finds the two ends of the part of the held blade that leaves a trail, in world coordinates. Returns false when nothing is held. The
    /// blade lies along the longer side of the sprite, and its tip is the end that is farther from the grip.
    /// </summary>
    public bool Blade(out Vector2 innerEnd, out Vector2 tip)
    {
        innerEnd = tip = default;
        if (rig == null || ItemRenderer?.Sprite is not { } sprite) return false;
        var bounds = sprite.Bounds;
        // The tip in the sprite's own coordinates. The grip is at (0, 0).
        var localTip = Vector2.Zero;
        if (bounds.Width >= bounds.Height) localTip.X = GetEndFartherFromGrip(bounds.Left, bounds.Right);
        else localTip.Y = GetEndFartherFromGrip(bounds.Bottom, bounds.Top);
        var toWorld = rig.ToWorld(ItemRenderer);
        tip = Vector2.Transform(localTip, toWorld);
        innerEnd = Vector2.Transform(localTip * TrailStartShareOfBlade, toWorld);
        return true;
    }

    protected override void OnCreated()
    {
        miner = Object.Get<HeroMiner>();
        Aura = Object.GetOrAdd<WeaponAura>();
        rig = Object.GetInSelfOrChildren<RigView>();
        ItemRenderer = rig?.Player.Find(HeldItemPart);
        if (rig != null && ItemRenderer != null) Aura.Init(rig, ItemRenderer);
        capeFront = FindCapePart("Wear_001_F");
        capeBack = FindCapePart("Wear_001_B");
    }

    protected override void OnStart() => Apply();

    private static float GetEndFartherFromGrip(float firstEnd, float secondEnd) => MathF.Abs(firstEnd) > MathF.Abs(secondEnd) ? firstEnd : secondEnd;

    private RigNode? FindCapePart(string name)
    {
        var found = rig?.Player.Find(name);
        if (found == null) Log.Warn($"[HeroGear] 망토 렌더러 {name} 를 찾지 못했습니다.");
        return found;
    }
}
