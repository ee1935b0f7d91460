using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.Field.Loot;

// What lies on the ground.
public sealed partial class FieldDrops
{
    public const float PickRadius = 0.9f;

    /// <summary>How far the hero must walk away from what he threw out before he may pick it up again.</summary>
    public const float UnlockDistance = 1.6f;

    public const float MergeDistance = 1;

    /// <summary>How far from the hero drops are shown.</summary>
    public const int ViewX = 24, ViewY = 30;

    private static readonly Color FullColor = Color.FromBytes(255, 207, 138);

    public Sprite? shadowSprite;

    private readonly List<Drop> drops = [];
    private readonly Stack<DropView> freeViews = new();
    private float fullT;

    /// <summary>Everything on the ground.</summary>
    public IReadOnlyList<Drop> All => drops;

    /// <param name="key">A material.</param>
    /// <param name="n">How much of it.</param>
    /// <param name="p">Where.</param>
    /// <param name="locked">The player threw it out.</param>
    public void AddDrop(string key, int n, Vector2 p, bool locked)
    {
        if (n <= 0) return;
        if (!locked) SayFull();
        p = SeenAt(p);
        foreach (var drop in drops)
        {
            if (drop.Key != key || drop.Lock != locked || Vector2.Distance(drop.Pos, p) >= MergeDistance) continue;
            drop.N += n;
            Changed?.Invoke();
            return;
        }
        drops.Add(New(key, n, Scatter(p), null, locked));
        JoinNeighbours();
        Changed?.Invoke();
    }

    public void AddGearDrop(GearItem item, Vector2 p, bool locked)
    {
        if (!locked) SayFull();
        drops.Add(New(Drop.GearKey, 1, Scatter(p), item, locked));
        Changed?.Invoke();
    }

    /// <summary>Puts back what was saved.</summary>
    public void Restore(string key, int n, Vector2 p, bool laid = false)
    {
        if (n > 0 && MaterialCatalog.Has(key)) drops.Add(New(key, n, p, null, laid));
    }

    public void RestoreGear(GearItem? item, Vector2 p, bool laid = false)
    {
        if (item != null) drops.Add(New(Drop.GearKey, 1, p, item, laid));
    }

    private static Drop New(string key, int n, Vector2 at, GearItem? gear, bool laid) =>
        new() { Key = key, N = n, Pos = SeenAt(at), Gear = gear, Laid = laid, Lock = laid, T = Rand.Looks.NextFloat(0, 6) };

    private static Vector2 SeenAt(Vector2 p) => GameField.Instance?.World is { } world ? FieldDepth.SeenAt(world, p) : p;

    private static Vector2 Scatter(Vector2 p) => p + new Vector2(Rand.Looks.NextFloat(-0.22f, 0.22f), Rand.Looks.NextFloat(-0.12f, 0.12f));

    private void Remove(int i)
    {
        HideView(drops[i]);
        drops.RemoveAt(i);
    }

    private void SayFull()
    {
        if (fullT > 0) return;
        fullT = 2.5f;
        if (GameField.Instance?.Hero is { } hero)
            FieldText.Show(hero.Object.WorldPosition + new Vector2(0, 1.7f), Loc.Get("field_bag_full"), FullColor, big: false);
    }

    private void PickUp(float dt)
    {
        fullT -= dt;
        if (drops.Count == 0 || GameField.Frozen || GameField.Instance is not { Hero: { } hero } field) return;
        if (field.HeroHealth is { IsDown: true }) return;
        var feet = hero.Object.WorldPosition;
        var changed = false;
        for (var i = 0; i < drops.Count; i++)
        {
            var drop = drops[i];
            drop.Full = MathF.Max(0, drop.Full - dt);
            var away = Vector2.Distance(drop.Pos, feet);
            if (drop.Lock) drop.Lock = away <= UnlockDistance;
            else if (away <= PickRadius)
            {
                if (!Take(drop, ref i))
                {
                    drop.Full = 0.5f;
                    SayFull();
                }
                else changed = true;
            }
        }
        if (changed) Changed?.Invoke();
    }

    /// <summary>Takes what fits off the ground before it sets off: whatever is saved meanwhile holds it once.</summary>
    private bool Take(Drop drop, ref int i)
    {
        if (drop.Gear is { } gear)
        {
            if (!HasGearRoom) return false;
            Remove(i--);
            GiveGear(gear, drop.Pos);
            return true;
        }
        var give = Math.Min(drop.N, Inventory.MatRoom(drop.Key, pending));
        if (give <= 0) return false;
        drop.N -= give;
        if (drop.N <= 0) Remove(i--);
        MatFly(drop.Key, give, drop.Pos);
        return true;
    }

    private void DrawDrops()
    {
        if (drops.Count == 0) return;
        var pulse = MathF.Abs(Clock.Time.GetWave(9)) * 0.55f + 0.45f;
        var hero = GameField.Instance?.Hero?.Object.WorldPosition;
        foreach (var drop in drops)
        {
            if (hero is not { } feet || MathF.Abs(drop.Pos.X - feet.X) > ViewX || MathF.Abs(drop.Pos.Y - feet.Y) > ViewY)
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
            drop.View.Draw(drop, drop.Full > 0 ? pulse : 1);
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
