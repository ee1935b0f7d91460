using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Field.Loot;

// Rewards on their way into the bag. Gear flies here, materials fly in HudMatFly and FieldLootShow.
public sealed partial class FieldDrops
{
    private const float CellsPerPx = 1 / GameUnits.HtmlCellPx;
    private const float FlyingGearPx = 64;
    private const float FlyingGearGravityPx = 900;

    /// <summary>A reward flies to its button in the HUD faster and faster. Nearer than ArrivalDistancePx, it has arrived.</summary>
    internal const float FlightStartSpeedPx = 900, FlightAccelerationPx = 3000, ArrivalDistancePx = 28;

    /// <summary>Seconds that a piece of gear flies freely before it turns to the gear button.</summary>
    private const float SecondsBeforeFlyingToButton = 0.35f;

    private readonly List<FlyingGear> flyingGear = [];

    /// <summary>Rewards that have left their source but aren't in the bag yet. They are saved, too.</summary>
    public IReadOnlyList<Drop> RewardsOnTheWayToBag
    {
        get
        {
            var all = new List<Drop>();
            foreach (var (key, n) in reservedRoomByMaterial) all.Add(new Drop { Key = key, Count = n });
            foreach (var fly in flyingGear) AddGear(fly.Item);
            FieldLootShow.Instance?.ForEachGear(AddGear);
            return all;

            void AddGear(GearItem item) => all.Add(new Drop { Key = Drop.KeyOfEveryGearDrop, Count = 1, Gear = item });
        }
    }

    /// <summary>Returns the sprite of a piece of gear. A lantern looks as it does when the hero carries it.</summary>
    public static Sprite? GearArt(GearItem? item)
    {
        if (item?.LanternKey is not { } id) return GearDB.Icon(item);
        return LanternBalance.Of(id) is { } lantern ? HeroGearTable.GetLanternSprite(lantern.Art) : null;
    }

    /// <summary>Finds the point of the field under the bag button. Returns false when there is no button.</summary>
    public static bool BagWorld(out Vector2 bag) => TryGetButtonWorldPosition(FieldHud.Instance?.BagButton, out bag);

    /// <summary>Finds the point of the field under the gear button. Returns false when there is no button.</summary>
    public static bool GearWorld(out Vector2 gear) => TryGetButtonWorldPosition(FieldHud.Instance?.GearButton, out gear);

    /// <summary>Puts all flying gear into the bag now.</summary>
    public void LandFlies()
    {
        for (var i = flyingGear.Count - 1; i >= 0; i--) LandGear(i);
    }

    private static bool TryGetButtonWorldPosition(UiRect? button, out Vector2 position)
    {
        position = default;
        if (button == null || Camera.Main is not { } camera) return false;
        position = camera.ScreenToWorld(button.ToScreen(button.LocalRect.Center));
        return true;
    }

    private void LaunchGear(GearItem item, Vector2 start)
    {
        var art = GearArt(item);
        var view = new SceneObject("GearFly", root ?? Object).Add<SpriteView>(v =>
        {
            v.DrawOrder = DrawOrders.CollectedLoot;
            v.Sprite = art;
        });
        view.Object.Scale = new Vector2(FlyingGearPx * CellsPerPx / MathF.Max(art?.Size.Y ?? 1, 0.0001f));
        var piece = new FlyingGear(item, view)
        {
            Position = start + new Vector2(0, 0.4f),
            Velocity = new Vector2(Rand.Visuals.NextFloat(-120, 120), Rand.Visuals.NextFloat(380, 520)) * CellsPerPx,
        };
        flyingGear.Add(piece);
        view.Object.WorldPosition = piece.Position;
    }

    private void MoveFlyingGear(float dt)
    {
        if (flyingGear.Count == 0) return;
        var hasButton = TryGetButtonWorldPosition(FieldHud.Instance?.GearButton, out var buttonPosition);
        for (var i = flyingGear.Count - 1; i >= 0; i--)
        {
            var piece = flyingGear[i];
            piece.SecondsInFlight += dt;
            if (hasButton && piece.SecondsInFlight >= SecondsBeforeFlyingToButton)
            {
                var toButton = buttonPosition - piece.Position;
                var speedPx = FlightStartSpeedPx + FlightAccelerationPx * (piece.SecondsInFlight - SecondsBeforeFlyingToButton);
                var step = speedPx * CellsPerPx * dt;
                if (toButton.Length() <= MathF.Max(step, ArrivalDistancePx * CellsPerPx))
                {
                    LandGear(i);
                    continue;
                }
                piece.Position += Vector2.Normalize(toButton) * step;
            }
            else
            {
                piece.Velocity.Y -= FlyingGearGravityPx * CellsPerPx * dt;
                piece.Position += piece.Velocity * dt;
                // Without a gear button, the piece keeps falling. Limit SecondsInFlight, otherwise the piece would later fly to the button too fast.
                const float MaxSecondsWithoutButton = 1.2f;
                if (!hasButton && piece.SecondsInFlight > MaxSecondsWithoutButton) piece.SecondsInFlight = SecondsBeforeFlyingToButton;
            }
            piece.View.Object.WorldPosition = piece.Position;
        }
    }

    private void LandGear(int index)
    {
        var piece = flyingGear[index];
        flyingGear.RemoveAt(index);
        piece.View.Object.Destroy();
        ArriveGear(piece.Item, piece.Position);
    }

    private sealed class FlyingGear(GearItem item, SpriteView view)
    {
        public readonly GearItem Item = item;
        public readonly SpriteView View = view;
        public Vector2 Position, Velocity;
        public float SecondsInFlight;
    }
}
