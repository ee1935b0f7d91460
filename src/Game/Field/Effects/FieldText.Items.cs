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

    /// <summary>The share of its life after which it fades.</summary>
    private const float FadeFrom = 0.7f;

    /// <summary>How much larger all but critical numbers start, and how long they take to settle.</summary>
    private const float Pop = 0.55f, PopDur = 0.14f;

    /// <summary>The most of the view's width that a text takes up; a longer one is smaller.</summary>
    private const float Widest = 0.88f;

    private readonly List<Item> live = [];
    private readonly Stack<Item> free = new();

    private static float UnitsPerPx => GameField.Instance?.FieldCamera?.UnitsPerRefPx ?? 1 / GameUnits.HtmlCellPx;

    /// <summary>After the camera has moved: who runs would drag what is said at the edge out of the picture.</summary>
    protected override void OnLateUpdate()
    {
        (marks, drawn) = (drawn, marks);
        drawn.Clear();
        var dt = Clock.Delta;
        for (var i = live.Count - 1; i >= 0; i--)
        {
            var item = live[i];
            item.T += dt;
            if (item.T < item.Life)
            {
                Draw(item);
                continue;
            }
            live.RemoveAt(i);
            item.Body.IsActive = false;
            WordRoom.Leave(item);
            free.Push(item);
        }
    }

    private Item Add(Vector2 at, string text, Color color, float life, float size,
        bool ring = false, bool crit = false, Sprite? icon = null)
    {
        if (!free.TryPop(out var item)) item = new Item(Object);
        item.Pos = at;
        item.T = 0;
        item.Life = life;
        item.Size = size;
        item.Ring = ring;
        item.Crit = crit;
        item.Tag = null;
        var outline = crit ? CritOutline : Outline;
        item.Number.IsEnabled = !ring && icon == null && PixelDigits.CanWrite(text);
        item.Text.IsEnabled = !item.Number.IsEnabled;
        if (item.Number.IsEnabled) (item.Number.Text, item.Number.Color, item.Number.Rim) = (text, color, outline.Color);
        else (item.Text.Text, item.Text.Color, item.Text.Outline) = (text, color, outline);
        if (item.Number.IsEnabled) FindPlace(item);
        item.Icon.Sprite = icon;
        item.Body.IsActive = true;
        live.Add(item);
        Draw(item);
        return item;
    }

    private static void Draw(Item item)
    {
        if (item.Ring)
        {
            // Stands in the world like the ring itself, whatever the zoom.
            Put(item, item.Size / GameUnits.HtmlCellPx, 1);
            item.Body.WorldPosition = item.Pos with { Y = item.Pos.Y + (70 + 60 * item.T) / GameUnits.HtmlCellPx };
            return;
        }
        var u = UnitsPerPx;
        var t = item.T / item.Life;
        var pop = item.Crit ? CritPop * MathF.Max(0, 1 - item.T / CritPopDur) : Pop * MathF.Max(0, 1 - item.T / PopDur);
        var alpha = MathF.Min(1, (1 - t) / (1 - FadeFrom));
        item.Body.WorldPosition = item.Pos with { Y = item.Pos.Y + t * RisePx * u };
        if (item.Number.IsEnabled)
        {
            DrawNumber(item, pop, alpha);
            return;
        }
        Put(item, item.Size * u, 1 + pop);
        item.Text.Color = item.Text.Color.WithAlpha(alpha);
        if (item.Icon.Sprite is { } sprite) PutIcon(item, sprite, item.Size * u * (1 + pop), alpha);
        else KeepInView(item, 1 + pop);
    }

    /// <summary>All of it can be read: neither the view's edge nor the display, the hero or another text is in its way.</summary>
    private static void KeepInView(Item item, float pop)
    {
        if (GameField.Instance?.FieldCamera?.Camera is not { } camera) return;
        var fits = Widest * camera.View.Width / item.Text.PreferredWidth;
        item.Text.FontSize *= MathF.Min(1, fits);
        // What it needs once it has popped up: it would jump aside as it shrinks.
        var (body, now, later) = (item.Body, item.Text.LocalBounds, MathF.Min(1 / pop, fits) / MathF.Min(1, fits));
        var (box, rises) = (Rect.Around(now.Center, now.Size * later), (1 - item.T / item.Life) * RisePx * UnitsPerPx);
        var said = box.Move(body.WorldPosition);
        if (item.T == 0) item.Low = WordRoom.IsLow(said);
        var at = WordRoom.Within(said, rises, item.Low);
        at.Y += WordRoom.Aside(item, Rect.Around(at, box.Size), rises, item.Low);
        body.WorldPosition = at;
    }

    private static void Put(Item item, float height, float pop)
    {
        item.Text.FinalFontSize = 10 * height;
        item.Text.FontSize = 10 * height * pop;
    }

    /// <summary>Picture, gap and text stand as one row around the point.</summary>
    private static void PutIcon(Item item, Sprite sprite, float height, float alpha)
    {
        var scale = 1.25f * height / MathF.Max(sprite.Size.Y, 0.0001f);
        var width = sprite.Size.X * scale;
        var gap = 0.12f * height;
        var text = item.Text.PreferredWidth;
        var left = -(width + gap + text) / 2;
        var row = item.Text.Object;
        row.WorldPosition += new Vector2(left + width + gap + text / 2, 0);
        var icon = item.Icon.Object;
        icon.Position = new Vector2(-(gap + (text + width) / 2), 0) - sprite.Bounds.Center * scale;
        icon.Scale = new Vector2(scale);
        item.Icon.Color = Color.White.WithAlpha(alpha);
    }

    private sealed class Item
    {
        public readonly SceneObject Body;
        public readonly TextView Text;
        public readonly FieldNumber Number;
        public readonly SpriteView Icon;
        public Vector2 Pos;
        public Rect Room;
        public float T, Life, Size;
        public bool Ring, Crit, Low;
        public string? Tag;

        public Item(SceneObject root)
        {
            Body = new SceneObject("Text", root);
            Text = Body.Add<TextView>(static t => t.Order = DrawOrders.FieldTexts);
            Number = Body.Add<FieldNumber>(static n => n.Order = DrawOrders.FieldTexts);
            Icon = new SceneObject("Icon", Body).Add<SpriteView>(static s => s.Order = DrawOrders.FieldTexts);
        }
    }
}
