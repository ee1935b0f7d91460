using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Hud;

/// <summary>A bubble that floats over a spot of the field, with a picture and a word, or as a badge with a "!".</summary>
public sealed class HudBubble : UiElement
{
    private const float BobSec = 1.4f, BobHeight = 8;
    private const float RingSec = 1.1f;
    private const float PopRate = 4, PopFrom = 0.4f;
    /// <summary>How quickly it makes room for the hero.</summary>
    private const float MoveRate = 14;

    private static readonly Color Bg = Color.Parse("#FFCC80"), Edge = Color.Parse("#7D5148");
    private static readonly Color ReadyBg = Color.Parse("#8FE07A"), ReadyEdge = Color.Parse("#3F7D2C");
    private static readonly Color RingColor = new(1, 0.81f, 0.35f);

    public Image fill = null!, border = null!, tail = null!, tailFill = null!, icon = null!, ring = null!;
    public Label label = null!;
    /// <summary>Its size once it has popped up.</summary>
    public float full = 1;

    private float popT;
    private Vector2 moved;
    private FadeGroup fade = null!;

    public bool On => Object.Active;

    protected override void OnCreated() => fade = Object.GetOrAdd<FadeGroup>();

    /// <param name="ready">Green, with a pulsing ring: something good waits.</param>
    public void Dress(bool ready)
    {
        fill.Color = tailFill.Color = ready ? ReadyBg : Bg;
        border.Color = tail.Color = ready ? ReadyEdge : Edge;
        label.Outline = new TextOutline(ready ? ReadyEdge : Edge);
        ring.Object.Active = ready;
    }

    /// <summary>Shows or hides it; a new one pops up.</summary>
    public void Show(bool on)
    {
        popT = 0;
        Object.Active = on;
    }

    /// <summary>Floats over a point of the field, and over the hero who stands before it.</summary>
    public void Follow(Vector2 spot)
    {
        if (Camera.Main is not { } camera || Area.Parent is not { } around) return;
        var unit = GameField.Instance?.FieldCamera?.UnitsPerRefPx ?? 0;
        var size = Area.Size * full * unit;
        var way = WayOffHero(new Rect(spot.X - size.X / 2, spot.Y, size.X, size.Y));
        moved = popT == 0 ? way : Vector2.Lerp(moved, way, 1 - MathF.Exp(-MoveRate * Clock.UnscaledDelta));
        // It fades when what it stands over is itself behind the display.
        var box = Rect.Around(spot + moved + new Vector2(0, size.Y / 2), size);
        var free = WordRoom.Within(box) - box.Center;
        fade.Alpha = Math.Clamp(2 - free.Length() / size.Y, 0, 1);
        spot += moved + free;
        if (!around.FromScreen(camera.WorldToScreen(spot), out var at)) return;
        // Its anchors lie in the middle, and the space of what is around it begins at that one's pivot.
        Area.Position = at - around.Local.Center + new Vector2(0, BobHeight * (0.5f - 0.5f * MathF.Cos(Clock.UnscaledTime.Angle(Math.Tau / BobSec))));
        popT += Clock.UnscaledDelta;
        Object.Scale = new(PopFrom + (full - PopFrom) * Math.Clamp(popT * PopRate, 0, 1));
        if (fade.Alpha > 0) WordRoom.Take(Area);
        if (!ring.Object.Active) return;
        var d = Clock.UnscaledTime.Share(1.0 / RingSec);
        ring.Object.Scale = new(1 + 0.25f * d);
        ring.Color = RingColor.WithAlpha(1 - d);
    }

    /// <summary>Up, or aside where it would lie on another station: that one would seem to be meant.</summary>
    private static Vector2 WayOffHero(in Rect box)
    {
        var way = new Vector2(0, HeroRoom.Clear(box));
        if (way.Y == 0 || GameField.Instance?.Camp is not { } camp) return way;
        var least = camp.Covered(box.Move(way));
        var (near, far) = HeroRoom.Sides(box);
        Try(box, near);
        Try(box, far);
        return way;

        void Try(in Rect box, Vector2 aside)
        {
            var covered = camp.Covered(box.Move(aside));
            if (covered < least) (way, least) = (aside, covered);
        }
    }
}
