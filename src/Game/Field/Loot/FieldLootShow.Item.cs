using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Core.Save;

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
        public SceneObject Root = null!;
        public SpriteView Icon = null!;
        public TextView? Badge;

        /// <param name="u">World units of a design pixel.</param>
        /// <param name="height">Of the icon.</param>
        /// <param name="rotation">In degrees.</param>
        public void Draw(float u, float height, float rotation)
        {
            Root.WorldPosition = Pos;
            Root.Scale = new Vector2(u);
            Root.Rotation = rotation;
            var scale = height / MathF.Max(Icon.Sprite?.Size.Y ?? 1, 0.0001f);
            Icon.Object.Scale = new Vector2(scale);
            Icon.Object.Position = -(Icon.Sprite?.Bounds.Center ?? default) * scale;
            if (Badge == null) return;
            var size = height / Px0;
            Badge.Object.Scale = new Vector2(size);
            Badge.Object.Position = new Vector2(24.64f, -20.16f) * size;
        }
    }
}
