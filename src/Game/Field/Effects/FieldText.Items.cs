using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;

namespace Lampwarren.Game.Field.Effects;

// The texts that rise and fade.
public sealed partial class FieldText
{
    private const float RisePx = 50;

    /// <summary>Share of its lifetime after which a text fades.</summary>
    private const float FadeStartShare = 0.7f;

    /// <summary>A text that pops up is larger by this share, and shrinks in this many seconds. Critical numbers have CritPop and CritPopDur.</summary>
    private const float NonCriticalPopExtraScale = 0.55f, NonCriticalPopSeconds = 0.14f;

    /// <summary>Largest share of the view's width that a text fills. A longer text is written smaller.</summary>
    private const float MaxTextShareOfViewWidth = 0.88f;

    private readonly List<Item> items = [];
    private readonly Stack<Item> freeItems = new();

    private static float CellsPerDesignPx => GameField.Instance?.FieldCamera?.UnitsPerRefPx ?? 1 / GameUnits.HtmlCellPx;

    /// <summary>Runs after the camera has moved. Otherwise, a text at the edge would leave the view while the hero runs.</summary>
    protected override void OnLateUpdate()
    {
        // Use the areas that were reserved since the last frame, and collect new ones for the next frame.
        (reservedAreas, newReservedAreas) = (newReservedAreas, reservedAreas);
        newReservedAreas.Clear();
        var dt = Clock.DeltaSeconds;
        for (var i = items.Count - 1; i >= 0; i--)
        {
            var item = items[i];
            item.SecondsShown += dt;
            if (item.SecondsShown < item.Lifetime)
            {
                UpdateItem(item);
                continue;
            }
            items.RemoveAt(i);
            item.Body.IsActive = false;
            OverlayLayout.Release(item);
            freeItems.Push(item);
        }
    }

    private Item AddItem(Vector2 at, string text, Color color, float lifetime, float size,
        bool isAboveHitRing = false, bool isCritical = false, Sprite? icon = null)
    {
        if (!freeItems.TryPop(out var item)) item = new Item(Object);
        item.StartPosition = at;
        item.SecondsShown = 0;
        item.Lifetime = lifetime;
        item.Size = size;
        item.IsAboveHitRing = isAboveHitRing;
        item.IsCritical = isCritical;
        item.Tag = null;
        var outline = isCritical ? CritOutline : Outline;
        item.Number.IsEnabled = !isAboveHitRing && icon == null && PixelDigits.CanWrite(text);
        item.Text.IsEnabled = !item.Number.IsEnabled;
        if (item.Number.IsEnabled) (item.Number.Text, item.Number.Color, item.Number.OutlineColor) = (text, color, outline.Color);
        else (item.Text.Text, item.Text.Color, item.Text.Outline) = (text, color, outline);
        if (item.Number.IsEnabled) MoveToFreePosition(item);
        item.Icon.Sprite = icon;
        item.Body.IsActive = true;
        items.Add(item);
        UpdateItem(item);
        return item;
    }

    private static void UpdateItem(Item item)
    {
        if (item.IsAboveHitRing)
        {
            UpdateTextAboveHitRing(item);
            return;
        }
        var px = CellsPerDesignPx;
        var progress = item.SecondsShown / item.Lifetime;
        // A new text is larger for a moment. It fades near the end of its lifetime.
        var (startExtraScale, popSeconds) = item.IsCritical ? (CritPop, CritPopDur) : (NonCriticalPopExtraScale, NonCriticalPopSeconds);
        var extraScale = startExtraScale * MathF.Max(0, 1 - item.SecondsShown / popSeconds);
        var alpha = MathF.Min(1, (1 - progress) / (1 - FadeStartShare));
        item.Body.WorldPosition = item.StartPosition with { Y = item.StartPosition.Y + progress * RisePx * px };
        if (item.Number.IsEnabled)
        {
            UpdateNumber(item, extraScale, alpha);
            return;
        }
        SetTextSize(item, item.Size * px, 1 + extraScale);
        item.Text.Color = item.Text.Color.WithAlpha(alpha);
        if (item.Icon.Sprite is { } sprite) PlaceIcon(item, sprite, item.Size * px * (1 + extraScale), alpha);
        else MoveToReadablePosition(item, 1 + extraScale);
    }

    /// <summary>Lets a text rise above the ring that spreads where a monster hits. Unlike other texts, it grows when the view zooms in.</summary>
    private static void UpdateTextAboveHitRing(Item item)
    {
        SetTextSize(item, item.Size / GameUnits.HtmlCellPx, scale: 1);
        item.Body.WorldPosition = item.StartPosition with { Y = item.StartPosition.Y + (70 + 60 * item.SecondsShown) / GameUnits.HtmlCellPx };
    }

    /// <summary>Moves a text so that all of it can be read: inside the view, and away from the HUD, the hero and other texts.</summary>
    /// <param name="popScale">Present size as a multiple of the final one. It is more than 1 while the text pops up.</param>
    private static void MoveToReadablePosition(Item item, float popScale)
    {
        if (GameField.Instance?.FieldCamera?.Camera is not { } camera) return;
        var finalBounds = ShrinkToFitAndGetFinalBounds(item, popScale, camera.View.Width);
        // There must be room for the rest of the text's rise.
        var remainingRise = (1 - item.SecondsShown / item.Lifetime) * RisePx * CellsPerDesignPx;
        var box = finalBounds.Move(item.Body.WorldPosition);
        // Decide only once whether the text has to avoid the buttons at the bottom of the view. Otherwise, it could jump later.
        if (item.SecondsShown == 0) item.AvoidsBottomButtons = OverlayLayout.MustAvoidBottomButtons(box);
        var position = OverlayLayout.GetNearestCenterInView(box, remainingRise, item.AvoidsBottomButtons);
        // Move it up or down, so that it doesn't cover the HUD, the hero or another text.
        position.Y += OverlayLayout.ReserveAndGetUpwardShift(item, Rect.Around(position, finalBounds.Size), remainingRise, item.AvoidsBottomButtons);
        item.Body.WorldPosition = position;
    }

    /// <summary>Writes a text smaller if it's wider than the view. Returns the area that it will cover when it has popped up.</summary>
    private static Rect ShrinkToFitAndGetFinalBounds(Item item, float popScale, float viewWidth)
    {
        // Both scales are relative to the text's present size, which SetTextSize has made popScale times as large as its final size.
        var scaleThatFits = MaxTextShareOfViewWidth * viewWidth / item.Text.PreferredWidth;
        var presentScale = MathF.Min(1, scaleThatFits);
        var finalScale = MathF.Min(1 / popScale, scaleThatFits);
        item.Text.FontSize *= presentScale;
        var presentBounds = item.Text.LocalBounds;
        var finalSize = presentBounds.Size * (finalScale / presentScale);
        return Rect.Around(presentBounds.Center, finalSize);
    }

    /// <param name="height">Final height in world units.</param>
    /// <param name="scale">Present size as a multiple of the final one.</param>
    private static void SetTextSize(Item item, float height, float scale)
    {
        item.Text.FontSizeOfLetterImages = 10 * height;
        item.Text.FontSize = 10 * height * scale;
    }

    private static void PlaceIcon(Item item, Sprite sprite, float height, float alpha)
    {
        // The icon is to the left of the text and a quarter taller, with a gap between them.
        var iconScale = 1.25f * height / MathF.Max(sprite.Size.Y, 0.0001f);
        var iconWidth = sprite.Size.X * iconScale;
        var gap = 0.12f * height;
        var textWidth = item.Text.PreferredWidth;
        var rowStart = -(iconWidth + gap + textWidth) / 2;
        var textMiddle = rowStart + iconWidth + gap + textWidth / 2;
        // UpdateItem has centred the text alone. Move it to the right, so that the icon and the text are centred together.
        item.Body.WorldPosition += new Vector2(textMiddle, 0);
        // The icon is a child of the text, so its position is measured from the middle of the text.
        var icon = item.Icon.Object;
        icon.Position = new Vector2(-(gap + (textWidth + iconWidth) / 2), 0) - sprite.Bounds.Center * iconScale;
        icon.Scale = new Vector2(iconScale);
        item.Icon.Color = Color.White.WithAlpha(alpha);
    }

    /// <summary>A text or a number, possibly with an icon. It's used again for the next text.</summary>
    private sealed class Item
    {
        public readonly SceneObject Body;
        public readonly TextView Text;
        public readonly FieldNumber Number;
        public readonly SpriteView Icon;
        /// <summary>The position above which the text rises.</summary>
        public Vector2 StartPosition;
        /// <summary>Only for numbers: the area around the start position in which no other number appears.</summary>
        public Rect ReservedArea;
        public float SecondsShown, Lifetime, Size;
        /// <summary>True for a text above the ring that spreads where a monster hits.</summary>
        public bool IsAboveHitRing;
        public bool IsCritical, AvoidsBottomButtons;
        public string? Tag;

        public Item(SceneObject root)
        {
            Body = new SceneObject("Text", root);
            Text = Body.Add<TextView>(static t => t.DrawOrder = DrawOrders.FieldTexts);
            Number = Body.Add<FieldNumber>(static n => n.DrawOrder = DrawOrders.FieldTexts);
            Icon = new SceneObject("Icon", Body).Add<SpriteView>(static s => s.DrawOrder = DrawOrders.FieldTexts);
        }
    }
}
