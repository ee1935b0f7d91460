using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Field.Loot;

// The icon of a reward while it pops up, rests and flies to the bag, and the scene objects that draw it.
public sealed partial class FieldLootShow
{
    /// <summary>The icon of a reward. It appears and jumps to its place, rests there, then flies to its button in the HUD.</summary>
    private sealed class Item
    {
        public string? Key;
        public int MaterialCount;
        public bool IsAlreadyGiven;
        public GearItem? Gear;
        /// <summary>Point on the ground from which the icon rises.</summary>
        public Vector2 Ground;
        public Vector2 StartOffsetFromGround, RestOffsetFromGround;
        /// <summary>Times since the rewards began to appear.</summary>
        public float SecondsSinceShowBegan, AppearsAtSeconds, LeavesAtSeconds;
        /// <summary>Height of the icon while it rests, and when it arrives at its button.</summary>
        public float RestIconHeightPx, ArrivalIconHeightPx;
        public bool IsFlyingToBag, HasAppeared;
        public Vector2 IconPosition;
        /// <summary>Distance between the icon and its button when the icon started to fly there.</summary>
        public float TotalFlightDistance;
        public ItemView View = null!;

        /// <summary>Draws the icon, and beside it the count, which is scaled together with the icon.</summary>
        public void Draw(float unitsPerPx, float iconHeightPx, float degrees)
        {
            // The root is scaled so that everything inside it is measured in design pixels.
            var (root, icon, countText) = (View.Root, View.Icon, View.CountText.Object);
            root.WorldPosition = IconPosition;
            root.Scale = new Vector2(unitsPerPx);
            root.RotationDegrees = degrees;
            var iconScale = iconHeightPx / MathF.Max(icon.Sprite?.Size.Y ?? 1, 0.0001f);
            icon.Object.Scale = new Vector2(iconScale);
            icon.Object.Position = -(icon.Sprite?.Bounds.Center ?? default) * iconScale;
            var countScale = iconHeightPx / RestIconHeightPx;
            countText.Scale = new Vector2(countScale);
            countText.Position = CountOffsetPx * countScale;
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
            Icon = new SceneObject("Icon", Root).Add<SpriteView>(static v => v.DrawOrder = DrawOrders.CollectedLoot);
            CountText = FieldText.MakeLabel(Root, "", CountTextPx, Color.White);
            CountText.DrawOrder = DrawOrders.CollectedLoot + 1;
            CountText.FontSize = 10 * CountTextPx;
        }
    }
}
