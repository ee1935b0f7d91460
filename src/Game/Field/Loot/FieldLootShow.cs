using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hud;

namespace Lampwarren.Game.Field.Loot;

/// <summary>
/// Shows the rewards of a monster or chest: the icons jump out of the ground, rest in a row, then fly to the bag one after another.
/// Space for them was reserved before, and the player gets them when they arrive.
/// </summary>
public sealed partial class FieldLootShow : Component
{
    // Sizes and gaps are in design pixels, heights above the ground in cells, times in seconds.
    private const float IconHeightPx = 56, IconHeightOnArrivalPx = 34, DistanceBetweenIconsPx = 80, JumpHeightPx = 50, CountTextPx = 26;
    private const float RowCellsAboveGround = 1.9f;
    private const float JumpSeconds = 0.38f, SecondsBetweenIcons = 0.07f, RestSeconds = 0.65f, SecondsBetweenDepartures = 0.11f;

    private const float DistanceBetweenGearPx = 100, GearHeightPx = 96, GearHeightOnArrivalPx = 64;
    private const float GearRowCellsAboveGround = 4.2f, SecondsBetweenGear = 0.12f;
    private const float SecondsBeforeFirstGear = 0.26f, GearGrowthSeconds = 0.46f, GearStaySeconds = 1.55f;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Instance = null);
    private static readonly Color GearSparkColor = Color.FromBytes(201, 182, 255);
    /// <summary>Position of the count beside an icon, from the icon's middle.</summary>
    private static readonly Vector2 CountOffsetPx = new(24.64f, -20.16f);

    private readonly List<Item> items = [];
    private readonly Stack<ItemView> freeViews = new();

    public static FieldLootShow? Instance { get; private set; }

    private static float CellsPerDesignPx => GameField.Instance?.FieldCamera?.UnitsPerRefPx ?? 1 / GameUnits.HtmlCellPx;

    public void Show(Vector2 ground, List<Reward> mats, GearItem? gear) => Show(ground, mats, gear == null ? [] : [gear]);

    public void Show(Vector2 ground, List<Reward> mats, IReadOnlyList<GearItem?> gears)
    {
        var unitsPerPx = CellsPerDesignPx;
        for (var i = 0; i < mats.Count; i++)
        {
            var reward = mats[i];
            AddItem(reward.Art ?? GetMaterialIcon(reward.Key), reward.N, new Item
            {
                Key = reward.Key,
                MaterialCount = reward.N,
                // Materials go into the bag when they arrive. The player has already got rewards without a key, which are feathers and gems.
                IsAlreadyGiven = reward.Given || reward.Key == null,
                Ground = ground,
                StartOffsetFromGround = new Vector2(0, 0.4f),
                RestOffsetFromGround = new Vector2(unitsPerPx * DistanceBetweenIconsPx * (i - (mats.Count - 1) / 2f), RowCellsAboveGround),
                RestIconHeightPx = IconHeightPx,
                ArrivalIconHeightPx = IconHeightOnArrivalPx,
                AppearsAtSeconds = SecondsBetweenIcons * i,
                LeavesAtSeconds = JumpSeconds + RestSeconds + SecondsBetweenDepartures * i,
            });
        }
        // Gear appears a little later, in a row above the materials.
        for (var j = 0; j < gears.Count; j++)
        {
            if (gears[j] is not { } gear) continue;
            var position = new Vector2(unitsPerPx * DistanceBetweenGearPx * (j - (gears.Count - 1) / 2f), GearRowCellsAboveGround);
            AddItem(FieldDrops.GearArt(gear), count: 0, new Item
            {
                Gear = gear,
                Ground = ground,
                StartOffsetFromGround = position,
                RestOffsetFromGround = position,
                RestIconHeightPx = GearHeightPx,
                ArrivalIconHeightPx = GearHeightOnArrivalPx,
                AppearsAtSeconds = SecondsBeforeFirstGear + SecondsBetweenGear * j,
                LeavesAtSeconds = SecondsBeforeFirstGear + GearStaySeconds + SecondsBetweenDepartures * j,
            });
        }
        // Do this now, so that a text that appears in this frame already finds a place beside the rewards.
        foreach (var item in items) KeepFieldTextsOffItem(item, unitsPerPx);
    }

    /// <summary>Puts everything that is shown into the bag now.</summary>
    public void LandAll()
    {
        for (var i = items.Count - 1; i >= 0; i--)
        {
            if (items[i].IconPosition == default) items[i].IconPosition = items[i].Ground;
            LandItem(i);
        }
    }

    internal void ForEachGear(Action<GearItem> action)
    {
        foreach (var item in items)
            if (item.Gear != null) action(item.Gear);
    }

    protected override void OnCreated() => Instance = this;

    protected override void OnDisabled() => LandAll();

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }

    protected override void OnUpdate()
    {
        if (items.Count == 0) return;
        var dt = Clock.DeltaSeconds;
        var unitsPerPx = CellsPerDesignPx;
        // Materials fly to the bag button of the HUD, gear to the gear button. Both may be hidden.
        Vector2? bagButton = FieldDrops.BagWorld(out var bag) ? bag : null;
        Vector2? gearButton = FieldDrops.GearWorld(out var gear) ? gear : null;
        for (var i = items.Count - 1; i >= 0; i--)
        {
            var item = items[i];
            item.SecondsSinceShowBegan += dt;
            // Reserve the item's area even before it appears. Otherwise, a text could be there.
            KeepFieldTextsOffItem(item, unitsPerPx);
            if (item.SecondsSinceShowBegan < item.AppearsAtSeconds) continue;
            if (!item.HasAppeared) ShowItem(item);
            var hasArrived = MoveItemAndCheckArrival(item, item.Gear != null ? gearButton : bagButton, unitsPerPx, dt);
            if (hasArrived) LandItem(i);
        }
    }

    /// <summary>Keeps texts away from an item and its count until the item flies to the bag.</summary>
    private static void KeepFieldTextsOffItem(Item item, float unitsPerPx)
    {
        if (item.IsFlyingToBag) return;
        var center = item.Ground + item.RestOffsetFromGround;
        var halfWidth = MathF.Max(item.RestIconHeightPx, DistanceBetweenIconsPx) / 2 * unitsPerPx;
        var top = center.Y + (item.RestIconHeightPx / 2 + JumpHeightPx) * unitsPerPx;
        OverlayLayout.Reserve(item, Rect.FromEdges(center.X - halfWidth, center.Y - halfWidth, center.X + halfWidth, top));
    }

    private static Sprite? GetMaterialIcon(string? key) =>
        key == null ? null : MatIcons.Icon(key) ?? MatIcons.Get(key, MatIcons.Square.Ui);

    private void AddItem(Sprite? icon, int count, Item item)
    {
        if (!freeViews.TryPop(out var view)) view = new ItemView(Object);
        item.View = view;
        view.Icon.Sprite = icon;
        view.CountText.Object.IsActive = item.Gear == null;
        view.CountText.Text = "×" + count;
        items.Add(item);
    }

    private static void ShowItem(Item item)
    {
        item.HasAppeared = true;
        item.View.Root.IsActive = true;
        if (item.Gear == null) return;
        FieldFx.Instance?.Burst(item.Ground + item.RestOffsetFromGround, GearSparkColor, count: 22);
        FieldFx.Shake(seconds: 0.18f);
    }

    /// <summary>Lets an item jump up, rest and fly. Returns true when it has arrived at its button, or has waited long enough for a hidden one.</summary>
    private static bool MoveItemAndCheckArrival(Item item, Vector2? buttonPosition, float unitsPerPx, float dt)
    {
        if (buttonPosition is not { } target) return WaitForHiddenButtonAndCheckTimeout(item, unitsPerPx);
        if (!item.IsFlyingToBag)
        {
            if (item.SecondsSinceShowBegan < item.LeavesAtSeconds)
            {
                AnimateJump(item, unitsPerPx);
                return false;
            }
            StartFlight(item, target);
        }
        return FlyAndCheckArrival(item, target, unitsPerPx, dt);
    }

    private static bool WaitForHiddenButtonAndCheckTimeout(Item item, float unitsPerPx)
    {
        // The item's button in the HUD is hidden, so the item waits, even in mid-flight. One second after it should have left, it goes into the bag anyway.
        var isTimeUp = item.SecondsSinceShowBegan >= item.LeavesAtSeconds + 1;
        if (item.IsFlyingToBag) return isTimeUp;
        if (!isTimeUp) AnimateJump(item, unitsPerPx);
        else item.IconPosition = item.Ground + item.RestOffsetFromGround; // Gear may fall from here if the bag is full.
        return isTimeUp;
    }

    private static void StartFlight(Item item, Vector2 target)
    {
        item.IsFlyingToBag = true;
        item.IconPosition = item.Ground + item.RestOffsetFromGround;
        item.TotalFlightDistance = MathF.Max(Vector2.Distance(target, item.IconPosition), 0.0001f);
        item.View.CountText.Object.IsActive = false;
    }

    private static bool FlyAndCheckArrival(Item item, Vector2 target, float unitsPerPx, float dt)
    {
        var toTarget = target - item.IconPosition;
        var distance = toTarget.Length();
        var step = unitsPerPx * (FieldDrops.FlightStartSpeedPx + FieldDrops.FlightAccelerationPx * (item.SecondsSinceShowBegan - item.LeavesAtSeconds)) * dt;
        if (distance <= MathF.Max(step, FieldDrops.ArrivalDistancePx * unitsPerPx)) return true;
        item.IconPosition += toTarget / distance * step;
        // The icon changes its size on the way.
        var remainingShare = Math.Clamp(distance / item.TotalFlightDistance, 0, 1);
        item.Draw(unitsPerPx, item.ArrivalIconHeightPx + (item.RestIconHeightPx - item.ArrivalIconHeightPx) * remainingShare, degrees: 0);
        return false;
    }

    private static void AnimateJump(Item item, float unitsPerPx)
    {
        var time = item.SecondsSinceShowBegan - item.AppearsAtSeconds;
        if (item.Gear != null) AnimateGear(item, unitsPerPx, Math.Clamp(time / GearGrowthSeconds, 0, 1));
        else AnimateMaterial(item, unitsPerPx, Math.Clamp(time / JumpSeconds, 0, 1));
    }

    private static void AnimateGear(Item item, float unitsPerPx, float progress)
    {
        // Gear appears in its resting place and turns. It grows to 125 % of its size in 70 % of the time, then it shrinks to its size.
        var (growth, settling) = (progress / 0.7f, (progress - 0.7f) / 0.3f);
        item.IconPosition = item.Ground + item.RestOffsetFromGround;
        if (progress < 0.7f) item.Draw(unitsPerPx, item.RestIconHeightPx * 1.25f * growth, 35 - 43 * growth);
        else item.Draw(unitsPerPx, item.RestIconHeightPx * (1.25f - 0.25f * settling), -8 + 8 * settling);
    }

    /// <summary>A material jumps from the ground to its resting place in an arc, and grows.</summary>
    private static void AnimateMaterial(Item item, float unitsPerPx, float progress)
    {
        var remaining = 1 - progress;
        var (start, rest) = (item.StartOffsetFromGround, item.RestOffsetFromGround);
        item.IconPosition = item.Ground + start + (rest - start) * (1 - remaining * remaining * remaining)
            + new Vector2(0, unitsPerPx * JumpHeightPx * MathF.Sin(MathF.PI * progress));
        item.Draw(unitsPerPx, item.RestIconHeightPx * (progress < 0.7f ? 0.4f + 0.75f * progress / 0.7f : 1.15f - 0.5f * (progress - 0.7f)), degrees: 0);
    }

    private void LandItem(int index)
    {
        var item = items[index];
        items.RemoveAt(index);
        item.View.Root.IsActive = false;
        freeViews.Push(item.View);
        if (item.Gear != null) FieldDrops.Instance?.ArriveGear(item.Gear, item.IconPosition);
        else if (item.IsAlreadyGiven) FieldHud.Instance?.BumpBag(); // The player has it already, so only the button hops.
        else FieldDrops.Instance?.Arrive(item.Key!, item.MaterialCount);
    }
}
