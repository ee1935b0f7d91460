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
    private const float RowHeightCells = 1.9f;
    private const float PopSeconds = 0.38f, SecondsBetweenIcons = 0.07f, RestSeconds = 0.65f, SecondsBetweenDepartures = 0.11f;

    private const float DistanceBetweenGearPx = 100, GearHeightPx = 96, GearHeightOnArrivalPx = 64;
    private const float GearRowHeightCells = 4.2f;
    private const float GearAppearSeconds = 0.26f, GearPopSeconds = 0.46f, GearRestSeconds = 1.55f;

    private static readonly StaticReset Resets = new(() => Instance = null);
    private static readonly Color GearSparkColor = Color.FromBytes(201, 182, 255);

    private readonly List<Item> items = [];
    private readonly Stack<ItemView> freeViews = new();

    public static FieldLootShow? Instance { get; private set; }

    private static float UnitsPerPx => GameField.Instance?.FieldCamera?.UnitsPerRefPx ?? 1 / GameUnits.HtmlCellPx;

    /// <summary>Shows materials and at most one piece of gear.</summary>
    public void Show(Vector2 ground, List<Reward> mats, GearItem? gear) => Show(ground, mats, gear == null ? [] : [gear]);

    public void Show(Vector2 ground, List<Reward> mats, IReadOnlyList<GearItem?> gears)
    {
        var px = UnitsPerPx;
        for (var i = 0; i < mats.Count; i++)
        {
            var reward = mats[i];
            AddItem(reward.Art ?? GetMaterialIcon(reward.Key), reward.N, new Item
            {
                Key = reward.Key,
                Count = reward.N,
                IsAlreadyOwned = reward.Given || reward.Key == null,
                Ground = ground,
                StartOffset = new Vector2(0, 0.4f),
                RestOffset = new Vector2(px * DistanceBetweenIconsPx * (i - (mats.Count - 1) / 2f), RowHeightCells),
                RestHeightPx = IconHeightPx,
                ArrivalHeightPx = IconHeightOnArrivalPx,
                AppearTime = SecondsBetweenIcons * i,
                LeaveTime = PopSeconds + RestSeconds + SecondsBetweenDepartures * i,
            });
        }
        for (var j = 0; j < gears.Count; j++)
        {
            if (gears[j] is not { } gear) continue;
            var place = new Vector2(px * DistanceBetweenGearPx * (j - (gears.Count - 1) / 2f), GearRowHeightCells);
            AddItem(FieldDrops.GearArt(gear), 0, new Item
            {
                Gear = gear,
                Ground = ground,
                StartOffset = place,
                RestOffset = place,
                RestHeightPx = GearHeightPx,
                ArrivalHeightPx = GearHeightOnArrivalPx,
                AppearTime = GearAppearSeconds + 0.12f * j,
                LeaveTime = GearAppearSeconds + GearRestSeconds + SecondsBetweenDepartures * j,
            });
        }
        // Do this now, so that a text that appears in this frame already finds a place beside the rewards.
        foreach (var item in items) KeepTextsAway(item, px);
    }

    /// <summary>Puts everything that is shown into the bag now.</summary>
    public void LandAll()
    {
        for (var i = items.Count - 1; i >= 0; i--)
        {
            if (items[i].Position == default) items[i].Position = items[i].Ground;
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
        var dt = Clock.Delta;
        var px = UnitsPerPx;
        Vector2? bagButton = FieldDrops.BagWorld(out var bag) ? bag : null;
        Vector2? gearButton = FieldDrops.GearWorld(out var gear) ? gear : null;
        for (var i = items.Count - 1; i >= 0; i--)
        {
            var item = items[i];
            item.Time += dt;
            KeepTextsAway(item, px);
            if (item.Time < item.AppearTime) continue;
            if (!item.HasAppeared) ShowItem(item);
            if (MoveItem(item, item.Gear != null ? gearButton : bagButton, px, dt)) LandItem(i);
        }
    }

    /// <summary>
    /// Keeps texts away from where an item jumps and rests, so that the player can read its count. When it flies to the bag, the count is
    /// hidden.
    /// </summary>
    private static void KeepTextsAway(Item item, float px)
    {
        if (item.IsFlyingToBag) return;
        var (center, halfWidth) = (item.Ground + item.RestOffset, MathF.Max(item.RestHeightPx, DistanceBetweenIconsPx) / 2 * px);
        var top = center.Y + (item.RestHeightPx / 2 + JumpHeightPx) * px;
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
        FieldFx.Instance?.Burst(item.Ground + item.RestOffset, GearSparkColor, 22);
        FieldFx.Shake(0.18f);
    }

    /// <summary>Moves an item, and returns true when it's time to put it into the bag.</summary>
    /// <param name="item">An item that has appeared.</param>
    /// <param name="button">Position of the button to which the item flies. Without one, the item goes into the bag after a while.</param>
    /// <param name="px">World units for each design pixel.</param>
    /// <param name="dt">Seconds since the last frame.</param>
    private static bool MoveItem(Item item, Vector2? button, float px, float dt)
    {
        // Without a button, the item only jumps to its resting place. It goes into the bag one second after its time to leave.
        if (button is not { } target)
        {
            var isTimeUp = item.Time >= item.LeaveTime + 1;
            if (item.IsFlyingToBag) return isTimeUp;
            if (isTimeUp) item.Position = item.Ground + item.RestOffset;
            else AnimateJump(item, px);
            return isTimeUp;
        }
        // The item jumps and rests until its time to leave. Then the flight to the button begins.
        if (!item.IsFlyingToBag)
        {
            if (item.Time < item.LeaveTime)
            {
                AnimateJump(item, px);
                return false;
            }
            item.IsFlyingToBag = true;
            item.Position = item.Ground + item.RestOffset;
            item.FlightDistance = MathF.Max(Vector2.Distance(target, item.Position), 0.0001f);
            item.View.CountText.Object.IsActive = false;
        }
        // The flight becomes faster and faster. It ends 28 design pixels before the button, or when the next step would reach it.
        var way = target - item.Position;
        var distance = way.Length();
        var step = px * (900 + 3000 * (item.Time - item.LeaveTime)) * dt;
        if (distance <= MathF.Max(step, 28 * px)) return true;
        item.Position += way / distance * step;
        // The item changes its size on the way, depending on the distance that is left.
        item.Draw(px, item.ArrivalHeightPx + (item.RestHeightPx - item.ArrivalHeightPx) * Math.Clamp(distance / item.FlightDistance, 0, 1), 0);
        return false;
    }

    private static void AnimateJump(Item item, float px)
    {
        var time = item.Time - item.AppearTime;
        if (item.Gear != null) AnimateGear(item, px, Math.Clamp(time / GearPopSeconds, 0, 1));
        else AnimateMaterial(item, px, Math.Clamp(time / PopSeconds, 0, 1));
    }

    /// <summary>Gear appears in its resting place: it grows beyond its size while it turns, then settles.</summary>
    private static void AnimateGear(Item item, float px, float progress)
    {
    // During the first 70 % of the time, it grows to 125 % of its size. Then it shrinks to its size.
        var (growth, settling) = (progress / 0.7f, (progress - 0.7f) / 0.3f);
        item.Position = item.Ground + item.RestOffset;
        if (progress < 0.7f) item.Draw(px, item.RestHeightPx * 1.25f * growth, 35 - 43 * growth);
        else item.Draw(px, item.RestHeightPx * (1.25f - 0.25f * settling), -8 + 8 * settling);
    }

    /// <summary>A material jumps from the ground to its resting place in an arc, and grows.</summary>
    private static void AnimateMaterial(Item item, float px, float progress)
    {
        var remaining = 1 - progress;
        item.Position = item.Ground + item.StartOffset + (item.RestOffset - item.StartOffset) * (1 - remaining * remaining * remaining)
            + new Vector2(0, px * JumpHeightPx * MathF.Sin(MathF.PI * progress));
        item.Draw(px, item.RestHeightPx * (progress < 0.7f ? 0.4f + 0.75f * progress / 0.7f : 1.15f - 0.5f * (progress - 0.7f)), 0);
    }

    private void LandItem(int index)
    {
        var item = items[index];
        items.RemoveAt(index);
        item.View.Root.IsActive = false;
        freeViews.Push(item.View);
        if (item.Gear != null) FieldDrops.Instance?.ArriveGear(item.Gear, item.Position);
        else if (item.IsAlreadyOwned) FieldHud.Instance?.BumpBag();
        else FieldDrops.Instance?.Arrive(item.Key!, item.Count);
    }
}
