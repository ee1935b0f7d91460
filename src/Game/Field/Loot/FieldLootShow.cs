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
/// Shows what a monster or chest gave: the icons pop out of the ground, rest in a row, then fly into the bag one after
/// another. Everything on show was reserved before and is credited as it lands.
/// </summary>
public sealed partial class FieldLootShow : Component
{
    private const float IconPx = 56, FlyPx = 34, GapPx = 80, PeakPx = 50, BadgePx = 26;
    private const float RowUp = 1.9f;
    private const float PopDur = 0.38f, PopStagger = 0.07f, Hold = 0.65f, HomeStagger = 0.11f;

    private const float GearGapPx = 100, StaffPx = 96, StaffFlyPx = 64;
    private const float StaffUp = 4.2f;
    private const float StaffDelay = 0.26f, StaffPop = 0.46f, StaffHold = 1.55f;

    private static readonly StaticReset Resets = new(() => Instance = null);
    private static readonly Color StaffSpark = Color.FromBytes(201, 182, 255);

    private readonly List<Item> items = [];
    private readonly Stack<Look> looks = new();

    public static FieldLootShow? Instance { get; private set; }

    private static float UnitsPerPx => GameField.Instance?.FieldCamera?.UnitsPerRefPx ?? 1 / GameUnits.HtmlCellPx;

    public void Show(Vector2 ground, List<Reward> mats, GearItem? gear) => Show(ground, mats, gear == null ? [] : [gear]);

    public void Show(Vector2 ground, List<Reward> mats, IReadOnlyList<GearItem?> gears)
    {
        var u = UnitsPerPx;
        for (var i = 0; i < mats.Count; i++)
        {
            var reward = mats[i];
            Add(reward.Art ?? IconOf(reward.Key), reward.N, new Item
            {
                Key = reward.Key,
                N = reward.N,
                Given = reward.Given || reward.Key == null,
                Anchor = ground,
                From = new Vector2(0, 0.4f),
                Slot = new Vector2(u * GapPx * (i - (mats.Count - 1) / 2f), RowUp),
                Px0 = IconPx,
                Px1 = FlyPx,
                Delay = PopStagger * i,
                HomeAt = PopDur + Hold + HomeStagger * i,
            });
        }
        for (var j = 0; j < gears.Count; j++)
        {
            if (gears[j] is not { } gear) continue;
            var slot = new Vector2(u * GearGapPx * (j - (gears.Count - 1) / 2f), StaffUp);
            Add(FieldDrops.GearArt(gear), 0, new Item
            {
                Gear = gear,
                Anchor = ground,
                From = slot,
                Slot = slot,
                Px0 = StaffPx,
                Px1 = StaffFlyPx,
                Delay = StaffDelay + 0.12f * j,
                HomeAt = StaffDelay + StaffHold + HomeStagger * j,
            });
        }
        // What is said of it in this very frame finds its place beside it.
        foreach (var item in items) TakeRoom(item, u);
    }

    /// <summary>Credits everything on show now.</summary>
    public void LandAll()
    {
        for (var i = items.Count - 1; i >= 0; i--)
        {
            if (items[i].Pos == default) items[i].Pos = items[i].Anchor;
            Land(i);
        }
    }

    internal void EachGear(Action<GearItem> tell)
    {
        foreach (var item in items)
            if (item.Gear != null) tell(item.Gear);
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
        var u = UnitsPerPx;
        var hasBag = FieldDrops.BagWorld(out var bag);
        var hasGear = FieldDrops.GearWorld(out var gear);
        for (var i = items.Count - 1; i >= 0; i--)
        {
            var item = items[i];
            var (has, target) = item.Gear != null ? (hasGear, gear) : (hasBag, bag);
            item.T += dt;
            TakeRoom(item, u);
            if (item.T < item.Delay) continue;
            if (!item.Shown) Appear(item);
            if (Step(item, has ? target : null, u, dt)) Land(i);
        }
    }

    /// <summary>Where it rests with its count, and leaps above before; on its way home it is past reading.</summary>
    private static void TakeRoom(Item item, float u)
    {
        if (item.Home) return;
        var (at, half) = (item.Anchor + item.Slot, MathF.Max(item.Px0, GapPx) / 2 * u);
        WordRoom.Take(item, Rect.FromEdges(at.X - half, at.Y - half, at.X + half, at.Y + (item.Px0 / 2 + PeakPx) * u));
    }

    private static Sprite? IconOf(string? key) =>
        key == null ? null : MatIcons.Icon(key) ?? MatIcons.Get(key, MatIcons.Square.Ui);

    private void Add(Sprite? icon, int badge, Item item)
    {
        if (!looks.TryPop(out var look)) look = new Look(Object);
        item.Look = look;
        look.Icon.Sprite = icon;
        look.Badge.Object.IsActive = item.Gear == null;
        look.Badge.Text = "×" + badge;
        items.Add(item);
    }

    private static void Appear(Item item)
    {
        item.Shown = true;
        item.Look.Root.IsActive = true;
        if (item.Gear == null) return;
        FieldFx.Instance?.Burst(item.Anchor + item.Slot, StaffSpark, 22);
        FieldFx.Shake(0.18f);
    }

    /// <summary>True when it has arrived, or has nowhere to go.</summary>
    private static bool Step(Item item, Vector2? target, float u, float dt)
    {
        if (target == null && item.T >= item.HomeAt + 1)
        {
            if (!item.Home) item.Pos = item.Anchor + item.Slot;
            return true;
        }
        if (!item.Home)
        {
            if (target is not { } button || item.T < item.HomeAt)
            {
                Pop(item, u);
                return false;
            }
            item.Home = true;
            item.Pos = item.Anchor + item.Slot;
            item.D0 = MathF.Max(Vector2.Distance(button, item.Pos), 0.0001f);
            item.Look.Badge.Object.IsActive = false;
        }
        if (target is not { } home) return false;
        var way = home - item.Pos;
        var left = way.Length();
        var step = u * (900 + 3000 * (item.T - item.HomeAt)) * dt;
        if (left <= MathF.Max(step, 28 * u)) return true;
        item.Pos += way / left * step;
        item.Draw(u, item.Px1 + (item.Px0 - item.Px1) * Math.Clamp(left / item.D0, 0, 1), 0);
        return false;
    }

    private static void Pop(Item item, float u)
    {
        var t = item.T - item.Delay;
        if (item.Gear != null)
        {
            var x = Math.Clamp(t / StaffPop, 0, 1);
            var (v, w) = (x / 0.7f, (x - 0.7f) / 0.3f);
            item.Pos = item.Anchor + item.Slot;
            if (x < 0.7f) item.Draw(u, item.Px0 * 1.25f * v, 35 - 43 * v);
            else item.Draw(u, item.Px0 * (1.25f - 0.25f * w), -8 + 8 * w);
            return;
        }
        var k = Math.Clamp(t / PopDur, 0, 1);
        var rest = 1 - k;
        item.Pos = item.Anchor + item.From + (item.Slot - item.From) * (1 - rest * rest * rest)
            + new Vector2(0, u * PeakPx * MathF.Sin(MathF.PI * k));
        item.Draw(u, item.Px0 * (k < 0.7f ? 0.4f + 0.75f * k / 0.7f : 1.15f - 0.5f * (k - 0.7f)), 0);
    }

    private void Land(int i)
    {
        var item = items[i];
        items.RemoveAt(i);
        item.Look.Root.IsActive = false;
        looks.Push(item.Look);
        if (item.Gear != null) FieldDrops.Instance?.ArriveGear(item.Gear, item.Pos);
        else if (item.Given) FieldHud.Instance?.BumpBag();
        else FieldDrops.Instance?.Arrive(item.Key!, item.N);
    }
}
