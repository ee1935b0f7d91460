using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters.Attacks;

/// <summary>
/// A monster's laser: dashes that show where it will go, then a beam that flashes once or is held. Its owner makes it,
/// drives it in every frame and disposes of it. Directions are of length 1, in the world.
/// </summary>
public sealed class LaserView
{
    private const float Px = 1 / GameUnits.HtmlCellPx, Dot = 5 * Px;
    private const float StepPx = 8, DashSpacingPx = 20, HitRadiusPx = 36, FlashDuration = 0.4f;
    private const int MaxSteps = 100;

    private static readonly Color Pink = Color.FromBytes(255, 74, 138);

    /// <summary>Whatever colour a beam has, its warning is seen on every ground.</summary>
    private static readonly Color DashColor = Color.FromBytes(255, 90, 150).WithAlpha(0.9f), DashFaintColor = Color.FromBytes(255, 90, 150).WithAlpha(0.45f);

    private readonly Color glowColor, coreColor, centreColor;
    private readonly Color[] splashColors;
    private readonly SceneObject root;
    private readonly List<SpriteView> dashes = [];
    private readonly SpriteView[] beamLayers;
    private float flashTime = -1;
    private Vector2 flashFrom, flashTo;

    public LaserView(SceneObject? parent) : this(parent, Pink)
    {
        centreColor = Color.FromBytes(255, 240, 248);
        splashColors = [coreColor, centreColor];
    }

    /// <param name="parent">What it stands under.</param>
    /// <param name="core">The colour from which all others follow.</param>
    public LaserView(SceneObject? parent, Color core)
    {
        this.coreColor = core.WithAlpha(1);
        glowColor = core.WithAlpha(0.55f);
        centreColor = Color.Lerp(this.coreColor, Color.White, 0.85f);
        splashColors = [this.coreColor, centreColor];
        root = new SceneObject("Laser");
        root.SetParent(parent ?? SceneTree.Scene);
        beamLayers = [CreateBar(DrawOrders.Lasers + 1), CreateBar(DrawOrders.Lasers + 2), CreateBar(DrawOrders.Lasers + 3)];
    }

    /// <summary>Whether the hero is so near to the beam.</summary>
    /// <param name="from">Where it begins, on the ground.</param>
    /// <param name="end">Where it ends.</param>
    /// <param name="radiusPx">In design pixels.</param>
    /// <param name="nearestPoint">The point of the beam next to him.</param>
    public static bool HitsHero(Vector2 from, Vector2 end, float radiusPx, out Vector2 nearestPoint)
    {
        nearestPoint = from;
        if (GameField.Instance?.Hero is not { } hero) return false;
        var (way, here) = (end - from, hero.Object.WorldPosition);
        nearestPoint = from + way * Math.Clamp(Vector2.Dot(way, here - from) / MathF.Max(way.LengthSquared(), 1e-6f), 0, 1);
        return Monster.FlatDistance(here, nearestPoint) < radiusPx * Px;
    }

    /// <summary>Shows where the beam will go.</summary>
    /// <param name="from">Who aims stands here.</param>
    /// <param name="startHeight">How high above the ground the beam begins.</param>
    /// <param name="direction">Where to.</param>
    /// <param name="aimTime">For how long already: the dashes blink.</param>
    public void Aim(Vector2 from, float startHeight, Vector2 direction, float aimTime)
    {
        var up = new Vector2(0, startHeight);
        var (a, way) = (from + up, FindEnd(from, direction) - from);
        var n = Math.Max(1, (int)(way.Length() / (DashSpacingPx * Px)));
        while (dashes.Count < n) dashes.Add(CreateBar(DrawOrders.Lasers));
        var color = (int)MathF.Floor(aimTime * 12) % 2 == 0 ? DashColor : DashFaintColor;
        for (var i = 0; i < dashes.Count; i++)
        {
            dashes[i].IsEnabled = i < n;
            if (i >= n) continue;
            PlaceBar(dashes[i], a + way * Math.Min((i + 0.5f) / n, 1), way, new Vector2(10, 4) * Px, color);
        }
    }

    /// <summary>One flash; it hits only who is in its way at this moment.</summary>
    public void Fire(Vector2 from, float startHeight, Vector2 direction, int damage)
    {
        HideDashes();
        var (end, up) = (FindEnd(from, direction), new Vector2(0, startHeight));
        (flashTime, flashFrom, flashTo) = (0, from + up, end + up);
        if (HitsHero(from, end, HitRadiusPx, out var at)) GameField.Instance!.HeroHealth?.Hurt(damage, at);
        FieldFx.Instance?.Splash(end, splashColors, 8);
    }

    /// <summary>Shows the beam for this frame. Whom it hits is up to the owner.</summary>
    /// <returns>Where it ends, on the ground.</returns>
    public Vector2 Hold(Vector2 from, float startHeight, Vector2 direction, float widthDots)
    {
        HideDashes();
        flashTime = -1;
        var (end, up) = (FindEnd(from, direction), new Vector2(0, startHeight));
        DrawBeam(from + up, end + up, widthDots * Dot * (1 + 0.12f * Clock.Time.GetWave(25)), 1);
        return end;
    }

    /// <summary>In every frame: a flash fades.</summary>
    public void Tick(float dt)
    {
        if (flashTime < 0) return;
        flashTime += dt;
        var k = flashTime / FlashDuration;
        if (k < 1) DrawBeam(flashFrom, flashTo, (2 + 3 * (1 - k)) * Dot, 1 - 0.6f * k);
        else HideBeam();
    }

    public void Hide()
    {
        HideDashes();
        HideBeam();
    }

    public void Dispose() => root.Destroy();

    /// <summary>As far as it goes before the first wall.</summary>
    private static Vector2 FindEnd(Vector2 from, Vector2 direction)
    {
        if (GameField.Instance?.World is not { } world) return from;
        var step = direction * (StepPx * Px);
        for (var i = 0; i < MaxSteps; i++)
        {
            var next = from + step;
            if (world.IsSolid((int)MathF.Floor(next.X), (int)MathF.Floor(next.Y))) break;
            from = next;
        }
        return from;
    }

    private static void PlaceBar(SpriteView bar, Vector2 center, Vector2 direction, Vector2 size, Color color)
    {
        bar.Object.WorldPosition = center;
        bar.Object.Rotation = MathF.Atan2(direction.Y, direction.X) * 180 / MathF.PI;
        bar.Object.Scale = size;
        bar.Color = color;
    }

    private SpriteView CreateBar(int order) => new SceneObject("L", root).Add<SpriteView>(s =>
    {
        s.Sprite = PixelSprites.White;
        s.Order = order;
        s.IsEnabled = false;
    });

    private void DrawBeam(Vector2 from, Vector2 to, float width, float opacity)
    {
        Layer(beamLayers[0], width + 2 * Dot, glowColor);
        Layer(beamLayers[1], width, coreColor);
        Layer(beamLayers[2], 0.4f * width, centreColor);

        void Layer(SpriteView layer, float w, Color color)
        {
            layer.IsEnabled = true;
            PlaceBar(layer, (from + to) / 2, to - from, new Vector2(Vector2.Distance(from, to), w), color.Fade(opacity));
        }
    }

    private void HideDashes()
    {
        foreach (var dash in dashes) dash.IsEnabled = false;
    }

    private void HideBeam()
    {
        flashTime = -1;
        foreach (var layer in beamLayers) layer.IsEnabled = false;
    }
}
