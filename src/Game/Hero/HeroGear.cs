using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Hero.Auras;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Hero;

/// <summary>What the hero wears and holds, and what it makes of his pick, his trail and his glow.</summary>
public sealed class HeroGear : Component
{
    private const string HeldItemPart = "Item_R_Img";

    /// <summary>How far along the blade its middle lies, from the grip.</summary>
    private const float MiddleShare = 0.35f;

    private static readonly Color[] DefaultTrailColors =
        [Color.FromBytes(150, 205, 255), Color.FromBytes(150, 205, 255), Color.FromBytes(150, 235, 255), Color.FromBytes(255, 190, 110)];

    private GearData? weapon, pick;
    private HeroMiner? miner;
    private RigView? rig;
    private RigNode? capeFront, capeBack;
    private bool isHoldingPick;

    /// <summary>No weapon is worn.</summary>
    public bool IsBare => weapon == null;

    /// <summary>The weapon is the stick that everybody starts with.</summary>
    public bool IsStick => weapon?.idx == GearDB.Stick;

    /// <summary>The part of the figure that shows what the hero holds.</summary>
    public RigNode? ItemRenderer { get; private set; }

    public WeaponAura Aura { get; private set; } = null!;

    /// <summary>What accessories make of every blow of the pick.</summary>
    public float MineRate { get; private set; } = 1;

    /// <param name="idx">Of the gear table; 0 for none.</param>
    public void SetWeapon(int idx)
    {
        weapon = GearDB.Get(idx);
        Apply();
    }

    public void SetPick(int idx)
    {
        pick = GearDB.Get(idx);
        Apply();
    }

    public void SetCape(int idx)
    {
        var cape = GearDB.Get(idx);
        Wear(capeFront, HeroGearTable.Wear(cape?.art_front));
        Wear(capeBack, HeroGearTable.Wear(cape?.art_back));
    }

    /// <summary>Without a picture the part shows again what its clips choose.</summary>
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

    /// <summary>Tells the miner about the pick and shows what is held.</summary>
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
        // Who has no pick mines with the stick; a real weapon is put away.
        if (art == null && isHoldingPick && IsStick) art = GearDB.Sprite(weapon!.art);
        ItemRenderer.SpriteOverride = art;
        ItemRenderer.IsActive = art != null;
    }

    /// <summary>The colour of the slash in a stage of the combo; the last one has its own.</summary>
    public Color TrailColor(int stage)
    {
        if (string.IsNullOrEmpty(weapon?.trail)) return DefaultTrailColors[Math.Clamp(stage, 0, DefaultTrailColors.Length - 1)];
        var final = stage >= DefaultTrailColors.Length - 1 && !string.IsNullOrEmpty(weapon.trail_final);
        return GearDB.Hex(final ? weapon.trail_final : weapon.trail);
    }

    /// <summary>Where the held blade is in the world: along the longer side of its picture, away from the grip.</summary>
    public bool Blade(out Vector2 mid, out Vector2 tip)
    {
        mid = tip = default;
        if (rig == null || ItemRenderer?.Sprite is not { } sprite) return false;
        var (box, end) = (sprite.Bounds, Vector2.Zero);
        if (box.Width >= box.Height) end.X = GetFartherFromGrip(box.Left, box.Right);
        else end.Y = GetFartherFromGrip(box.Bottom, box.Top);
        var place = rig.ToWorld(ItemRenderer);
        tip = Vector2.Transform(end, place);
        mid = Vector2.Transform(end * MiddleShare, place);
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

    private static float GetFartherFromGrip(float low, float high) => MathF.Abs(low) > MathF.Abs(high) ? low : high;

    private RigNode? FindCapePart(string name)
    {
        var found = rig?.Player.Find(name);
        if (found == null) Log.Warn($"[HeroGear] 망토 렌더러 {name} 를 찾지 못했습니다.");
        return found;
    }
}
