using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters.Attacks;

/// <summary>
/// Shows on the ground where a blow will land: a disc that fills its ring as the blow comes near. Whoever warns makes one
/// and shows it anew in each frame.
/// </summary>
public sealed class GroundWarn : Component
{
    /// <summary>Of the lowest of its three parts.</summary>
    public const int Order = DrawOrders.GroundWarnings;

    private static readonly Color Growing = Color.FromBytes(255, 60, 60), Blink = Color.FromBytes(255, 90, 90),
        BlinkPale = Color.FromBytes(255, 176, 160);
    private static readonly Color Below = Color.FromBytes(255, 50, 40).WithAlpha(0.22f),
        Filling = Color.FromBytes(255, 60, 40).WithAlpha(0.4f), Edge = Color.FromBytes(255, 80, 64);

    private SpriteView fill = null!, grow = null!, ring = null!;

    /// <summary>Hidden at first.</summary>
    public static GroundWarn Create(SceneObject? parent)
    {
        var made = new SceneObject("GroundWarn") { IsActive = false };
        var warn = made.Add<GroundWarn>();
        warn.fill = warn.Make("Fill", Order);
        warn.grow = warn.Make("Grow", Order + 1);
        warn.ring = warn.Make("Ring", Order + 2);
        made.SetParent(parent ?? SceneTree.Scene);
        return warn;
    }

    public void Hide() => Object.IsActive = false;

    /// <summary>A blinking ring.</summary>
    /// <param name="pos">Its middle.</param>
    /// <param name="rPx">The radius, in design pixels.</param>
    /// <param name="k">How near the blow is, 0 to 1.</param>
    public void ShowPixel(Vector2 pos, float rPx, float k)
    {
        Place(pos);
        fill.IsEnabled = false;
        Disc(grow, rPx * k, Growing.WithAlpha(0.12f + 0.2f * k));
        ring.IsEnabled = true;
        RangeRings.Apply(ring, rPx);
        ring.Color = Clock.Time.CountCycles(10) % 2 == 1 ? Blink : InHeat ? Color.White : BlinkPale;
    }

    /// <summary>A steady ring around a faint disc.</summary>
    public void ShowSmooth(Vector2 pos, float rPx, float p)
    {
        Place(pos);
        Disc(fill, rPx, Below);
        Disc(grow, rPx * p, Filling);
        RangeRings.Release(ring);
        ring.IsEnabled = true;
        ring.Sprite = PixelSprites.RingLine;
        ring.Color = InHeat ? Color.White : Edge;
        ring.Object.Scale = Flat(rPx);
    }

    /// <summary>Red is lost in the glow of a heat wave: there it is thicker, with a white rim.</summary>
    private static bool InHeat => GameField.Instance is { Hazards.Wave: "heat" };

    private static Vector2 Flat(float rPx) => new Vector2(1, GameUnits.GroundYScale) * (2 * rPx / GameUnits.HtmlCellPx);

    private static void Disc(SpriteView part, float rPx, Color color)
    {
        part.IsEnabled = true;
        part.Sprite = PixelSprites.Disc;
        part.Color = InHeat ? color.WithAlpha(2 * color.A) : color;
        part.Object.Scale = Flat(rPx);
    }

    private SpriteView Make(string name, int order) => new SceneObject(name, Object).Add<SpriteView>(s => s.Order = order);

    private void Place(Vector2 pos)
    {
        Object.IsActive = true;
        Object.WorldPosition = pos;
    }
}
