using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Field.Loot;

// An icon that is shown, and the objects that show it.
public sealed partial class FieldLootShow
{
    /// <summary>An icon that is shown. The units of its object are design pixels.</summary>
    private sealed class Item
    {
        // An item waits until AppearTime, jumps to its place and rests there until LeaveTime, then flies to its button in the HUD.

        public string? Key;
        public int Count;
        /// <summary>True when the player already has the reward, so that it is only shown and not added to the bag.</summary>
        public bool IsAlreadyOwned;
        public GearItem? Gear;
        /// <summary>Point on the ground from which it rises. Both offsets are measured from there.</summary>
        public Vector2 Ground;
        public Vector2 StartOffset, RestOffset;
        /// <summary>Seconds since the show began. The item appears at AppearTime and leaves for its button at LeaveTime.</summary>
        public float Time, AppearTime, LeaveTime;
        /// <summary>Height of the icon while it rests, and when it arrives at its button.</summary>
        public float RestHeightPx, ArrivalHeightPx;
        public bool IsFlyingToBag, HasAppeared;
        public Vector2 Position;
        /// <summary>Distance to the button when it left.</summary>
        public float FlightDistance;
        public ItemView View = null!;

        /// <param name="px">World units for each design pixel.</param>
        /// <param name="height">Height of the icon in design pixels.</param>
        /// <param name="rotation">In degrees.</param>
        public void Draw(float px, float height, float rotation)
        {
            var (root, icon, badge) = (View.Root, View.Icon, View.CountText.Object);
            root.WorldPosition = Position;
            root.Scale = new Vector2(px);
            root.Rotation = rotation;
            var scale = height / MathF.Max(icon.Sprite?.Size.Y ?? 1, 0.0001f);
            icon.Object.Scale = new Vector2(scale);
            icon.Object.Position = -(icon.Sprite?.Bounds.Center ?? default) * scale;
            var size = height / RestHeightPx;
            badge.Scale = new Vector2(size);
            badge.Position = new Vector2(24.64f, -20.16f) * size;
        }
    }

    /// <summary>The objects that show an item. When it has arrived, the next item uses them again.</summary>
    private sealed class ItemView
    {
        public readonly SceneObject Root;
        public readonly SpriteView Icon;
        public readonly TextView CountText;

        public ItemView(SceneObject parent)
        {
            Root = new SceneObject("Loot", parent) { IsActive = false };
            Icon = new SceneObject("Icon", Root).Add<SpriteView>(static v => v.Order = DrawOrders.CollectedLoot);
            CountText = FieldText.MakeLabel(Root, "", CountTextPx, Color.White);
            CountText.Order = DrawOrders.CollectedLoot + 1;
            CountText.FontSize = 10 * CountTextPx;
        }
    }
}
