using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Field.Loot;

// What is on its way into the bag.
public sealed partial class FieldDrops
{
    private const float Px = 1 / GameUnits.HtmlCellPx;
    private const float GearFlyPx = 64;

    /// <summary>Seconds of free flight before a piece turns to its button.</summary>
    private const float FreeFlight = 0.35f;

    private readonly List<GearFly> flies = [];

    /// <summary>
    /// Rewards on their way into the bag: taken from their source and not yet credited. They are saved as well.
    /// </summary>
    public IReadOnlyList<Drop> Flying
    {
        get
        {
            var all = new List<Drop>();
            foreach (var (key, n) in pending) all.Add(new Drop { Key = key, N = n });
            foreach (var fly in flies) AddGear(fly.Item);
            FieldLootShow.Instance?.EachGear(AddGear);
            return all;

            void AddGear(GearItem item) => all.Add(new Drop { Key = Drop.GearKey, N = 1, Gear = item });
        }
    }

    /// <summary>The picture of a piece, a lantern's as it hangs.</summary>
    public static Sprite? GearArt(GearItem? item) =>
        item?.Lantern is not { } id ? GearDB.Icon(item)
        : LanternBalance.Of(id) is { } lantern ? HeroGearTable.Lantern(lantern.Art)
        : null;

    /// <summary>The point of the field under the bag button; false without one.</summary>
    public static bool BagWorld(out Vector2 bag) => UnderButton(FieldHud.Instance?.BagButton, out bag);

    public static bool GearWorld(out Vector2 gear) => UnderButton(FieldHud.Instance?.GearButton, out gear);

    /// <summary>Gear that flies lands now.</summary>
    public void LandFlies()
    {
        for (var i = flies.Count - 1; i >= 0; i--) Land(i);
    }

    private static bool UnderButton(UiRect? button, out Vector2 world)
    {
        world = default;
        if (button == null || Camera.Main is not { } camera) return false;
        world = camera.ScreenToWorld(button.ToScreen(button.LocalRect.Center));
        return true;
    }

    private void Launch(GearItem item, Vector2 p)
    {
        var art = GearArt(item);
        var view = new SceneObject("GearFly", root ?? Object).Add<SpriteView>(v =>
        {
            v.Order = DrawOrders.CollectedLoot;
            v.Sprite = art;
        });
        view.Object.Scale = new Vector2(GearFlyPx * Px / MathF.Max(art?.Size.Y ?? 1, 0.0001f));
        flies.Add(new GearFly(item, view)
        {
            Pos = p + new Vector2(0, 0.4f),
            Vel = new Vector2(Rand.Looks.NextFloat(-120, 120), Rand.Looks.NextFloat(380, 520)) * Px,
        });
        view.Object.WorldPosition = flies[^1].Pos;
    }

    private void MoveFlies(float dt)
    {
        if (flies.Count == 0) return;
        var found = GearWorld(out var button);
        for (var i = flies.Count - 1; i >= 0; i--)
        {
            var fly = flies[i];
            fly.T += dt;
            if (found && fly.T >= FreeFlight)
            {
                var way = button - fly.Pos;
                var step = (900 + 3000 * (fly.T - FreeFlight)) * Px * dt;
                if (way.Length() <= MathF.Max(step, 28 * Px))
                {
                    Land(i);
                    continue;
                }
                fly.Pos += Vector2.Normalize(way) * step;
            }
            else
            {
                fly.Vel.Y -= 900 * Px * dt;
                fly.Pos += fly.Vel * dt;
                // Without a button it waits in the air, and starts home as slowly as ever.
                if (!found && fly.T > 1.2f) fly.T = FreeFlight;
            }
            fly.R.Object.WorldPosition = fly.Pos;
        }
    }

    private void Land(int i)
    {
        var fly = flies[i];
        flies.RemoveAt(i);
        fly.R.Object.Destroy();
        ArriveGear(fly.Item, fly.Pos);
    }

    private sealed class GearFly(GearItem item, SpriteView r)
    {
        public readonly GearItem Item = item;
        public readonly SpriteView R = r;
        public Vector2 Pos, Vel;
        public float T;
    }
}
