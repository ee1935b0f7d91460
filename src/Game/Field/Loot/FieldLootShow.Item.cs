using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Field.Loot;

public sealed partial class FieldLootShow
{
    /// <summary>An icon on show. Its object is scaled so that its own units are design pixels.</summary>
    private sealed class Item
    {
        public string? Key;
        public int N;
        public bool Given;
        public GearItem? Gear;
        /// <summary>The ground it rises from; the next two count from there.</summary>
        public Vector2 Anchor;
        public Vector2 From, Slot;
        /// <summary>Seconds since the show began, until it appears, and until it leaves.</summary>
        public float T, Delay, HomeAt;
        /// <summary>Its height while it rests, and when it arrives.</summary>
        public float Px0, Px1;
        public bool Home, Shown;
        public Vector2 Pos;
        /// <summary>How far it had to fly.</summary>
        public float D0;
        public Look Look = null!;

        /// <param name="u">World units of a design pixel.</param>
        /// <param name="height">Of the icon.</param>
        /// <param name="rotation">In degrees.</param>
        public void Draw(float u, float height, float rotation)
        {
            var (root, icon, badge) = (Look.Root, Look.Icon, Look.Badge.Object);
            root.WorldPosition = Pos;
            root.Scale = new Vector2(u);
            root.Rotation = rotation;
            var scale = height / MathF.Max(icon.Sprite?.Size.Y ?? 1, 0.0001f);
            icon.Object.Scale = new Vector2(scale);
            icon.Object.Position = -(icon.Sprite?.Bounds.Center ?? default) * scale;
            var size = height / Px0;
            badge.Scale = new Vector2(size);
            badge.Position = new Vector2(24.64f, -20.16f) * size;
        }
    }

    /// <summary>What is seen of an item; the next one takes it over.</summary>
    private sealed class Look
    {
        public readonly SceneObject Root;
        public readonly SpriteView Icon;
        public readonly TextView Badge;

        public Look(SceneObject parent)
        {
            Root = new SceneObject("Loot", parent) { IsActive = false };
            Icon = new SceneObject("Icon", Root).Add<SpriteView>(static v => v.Order = DrawOrders.CollectedLoot);
            Badge = FieldText.MakeLabel(Root, "", BadgePx, Color.White);
            Badge.Order = DrawOrders.CollectedLoot + 1;
            Badge.FontSize = 10 * BadgePx;
        }
    }
}
