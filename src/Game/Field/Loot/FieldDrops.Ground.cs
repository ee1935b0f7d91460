using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.Field.Loot;

// Drops on the ground: how they get there, how the hero picks them up, and how they are shown. Distances are in cells.
public sealed partial class FieldDrops
{
    public const float PickRadius = 0.9f;

    /// <summary>The hero must go this far away from a drop that the player threw out, before he picks it up again.</summary>
    public const float UnlockDistance = 1.6f;

    /// <summary>A material that falls nearer than this to a stack of its kind is added to it.</summary>
    public const float MergeDistance = 1;

    /// <summary>Drops farther away from the hero than this aren't shown.</summary>
    public const int ViewX = 24, ViewY = 30;

    private static readonly Color BagFullColor = Color.FromBytes(255, 207, 138);

    public Sprite? shadowSprite;

    private readonly List<Drop> drops = [];
    private readonly Stack<DropView> freeViews = new();
    private float bagFullTextCooldownSeconds;

    public IReadOnlyList<Drop> All => drops;

    /// <summary>Puts a material on the ground, or adds it to a stack of its kind nearby.</summary>
    /// <param name="isPlacedByPlayer">False when the material lies there because the bag is full.</param>
    public void AddDrop(string key, int count, Vector2 position, bool isPlacedByPlayer)
    {
        if (count <= 0) return;
        if (!isPlacedByPlayer) ShowBagFull(); // The material didn't fit into the bag.
        position = GetNearestPositionNotBehindWall(position);
        // Don't mix locked with unlocked material. What the player has thrown out is locked until the hero leaves, so that he doesn't pick it up again.
        var isLocked = isPlacedByPlayer;
        foreach (var drop in drops)
        {
            if (drop.Key != key || drop.IsLockedUntilHeroLeaves != isLocked || Vector2.Distance(drop.Pos, position) >= MergeDistance) continue;
            drop.Count += count;
            Changed?.Invoke();
            return;
        }
        drops.Add(CreateDrop(key, count, AddRandomOffset(position), gear: null, isPlacedByPlayer));
        MergeExcessStacks();
        Changed?.Invoke();
    }

    public void AddGearDrop(GearItem item, Vector2 position, bool isPlacedByPlayer)
    {
        if (!isPlacedByPlayer) ShowBagFull(); // The piece didn't fit into the bag.
        drops.Add(CreateDrop(Drop.KeyOfEveryGearDrop, count: 1, AddRandomOffset(position), item, isPlacedByPlayer));
        Changed?.Invoke();
    }

    /// <summary>Puts saved material back on the ground.</summary>
    public void Restore(string key, int count, Vector2 position, bool isPlacedByPlayer = false)
    {
        if (count > 0 && MaterialCatalog.Has(key)) drops.Add(CreateDrop(key, count, position, gear: null, isPlacedByPlayer));
    }

    public void RestoreGear(GearItem? item, Vector2 position, bool isPlacedByPlayer = false)
    {
        if (item != null) drops.Add(CreateDrop(Drop.KeyOfEveryGearDrop, count: 1, position, item, isPlacedByPlayer));
    }

    private static Drop CreateDrop(string key, int count, Vector2 position, GearItem? gear, bool isPlacedByPlayer) => new()
    {
        Key = key,
        Count = count,
        Pos = GetNearestPositionNotBehindWall(position),
        Gear = gear,
        IsPlacedByPlayer = isPlacedByPlayer,
        IsLockedUntilHeroLeaves = isPlacedByPlayer,
        BobPhase = Rand.Visuals.NextFloat(0, 6),
    };

    /// <summary>Returns the nearest position at which no wall hides a drop.</summary>
    private static Vector2 GetNearestPositionNotBehindWall(Vector2 position) =>
        GameField.Instance?.World is { } world ? FieldDepth.FindVisibleSpotNear(world, position) : position;

    private static Vector2 AddRandomOffset(Vector2 position) =>
        position + new Vector2(Rand.Visuals.NextFloat(-0.22f, 0.22f), Rand.Visuals.NextFloat(-0.12f, 0.12f));

    private void RemoveDropAt(int index)
    {
        HideView(drops[index]);
        drops.RemoveAt(index);
    }

    /// <summary>Shows above the hero that the bag is full, but not again within 2.5 seconds.</summary>
    private void ShowBagFull()
    {
        if (bagFullTextCooldownSeconds > 0) return;
        bagFullTextCooldownSeconds = 2.5f;
        if (GameField.Instance?.Hero is { } hero)
            FieldText.Show(hero.Object.WorldPosition + new Vector2(0, 1.7f), Loc.Get("field_bag_full"), BagFullColor, big: false);
    }

    private void PickUpDrops(float dt)
    {
        // A drop near the hero is in one of three situations:
        // - The player threw it out: it stays locked until the hero has gone away from it.
        // - The bag has no room for it: it pulses for a moment.
        // - The bag has room: it flies into the bag.
        bagFullTextCooldownSeconds -= dt;
        if (drops.Count == 0 || GameField.Frozen || GameField.Instance is not { Hero: { } hero } field) return;
        if (field.HeroHealth is { IsDown: true }) return;
        var feet = hero.Object.WorldPosition;
        var changed = false;
        for (var i = 0; i < drops.Count; i++)
        {
            var drop = drops[i];
            drop.BagFullPulseSecondsLeft = MathF.Max(0, drop.BagFullPulseSecondsLeft - dt);
            var distance = Vector2.Distance(drop.Pos, feet);
            if (drop.IsLockedUntilHeroLeaves)
            {
                drop.IsLockedUntilHeroLeaves = distance <= UnlockDistance;
                continue;
            }
            var isNear = distance <= PickRadius;
            if (!isNear) continue;
            var count = CountUnitsFittingInBag(drop);
            if (count <= 0)
            {
                drop.BagFullPulseSecondsLeft = 0.5f;
                ShowBagFull();
                continue;
            }
            // Take the units off the ground before they fly to the bag. Otherwise, a save during the flight would contain them twice.
            drop.Count -= count;
            if (drop.Count <= 0)
            {
                RemoveDropAt(i);
                i--;
            }
            if (drop.Gear is { } gear) GiveGear(gear, drop.Pos);
            else MatFly(drop.Key, count, drop.Pos);
            changed = true;
        }
        if (changed) Changed?.Invoke();
    }

    private int CountUnitsFittingInBag(Drop drop)
    {
        if (drop.Gear != null) return HasGearRoom ? 1 : 0;
        return Math.Min(drop.Count, Inventory.MatRoom(drop.Key, reservedRoomByMaterial));
    }

    private void DrawDrops()
    {
        if (drops.Count == 0) return;
        var pulsingAlpha = MathF.Abs(Clock.Time.GetWave(radiansPerSecond: 9)) * 0.55f + 0.45f;
        var heroPosition = GameField.Instance?.Hero?.Object.WorldPosition;
        foreach (var drop in drops)
        {
            if (heroPosition is not { } hero || MathF.Abs(drop.Pos.X - hero.X) > ViewX || MathF.Abs(drop.Pos.Y - hero.Y) > ViewY)
            {
                HideView(drop);
                continue;
            }
            if (drop.View == null)
            {
                if (!freeViews.TryPop(out var view)) view = new DropView(root ?? Object, shadowSprite);
                drop.View = view;
                view.Show(drop);
            }
            drop.View.Draw(drop, drop.BagFullPulseSecondsLeft > 0 ? pulsingAlpha : 1);
        }
    }

    private void HideView(Drop drop)
    {
        if (drop.View == null) return;
        drop.View.Hide();
        freeViews.Push(drop.View);
        drop.View = null;
    }
}
