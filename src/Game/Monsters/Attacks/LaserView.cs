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
    private const float StepPx = 8, DashPx = 20, FirePx = 36, FadeTime = 0.4f;
    private const int Steps = 100;

    private static readonly Color Pink = Color.FromBytes(255, 74, 138);

    /// <summary>Whatever colour a beam has, its warning is seen on every ground.</summary>
    private static readonly Color DashA = Color.FromBytes(255, 90, 150).WithAlpha(0.9f), DashB = Color.FromBytes(255, 90, 150).WithAlpha(0.45f);

    private readonly Color glow, core, centre;
    private readonly Color[] splash;
    private readonly SceneObject root;
    private readonly List<SpriteView> dashes = [];
    private readonly SpriteView[] beam;
    private float beamT = -1;
    private Vector2 beamA, beamB;

    public LaserView(SceneObject? parent) : this(parent, Pink)
    {
        centre = Color.FromBytes(255, 240, 248);
        splash = [core, centre];
    }

    /// <param name="parent">What it stands under.</param>
    /// <param name="core">The colour from which all others follow.</param>
    public LaserView(SceneObject? parent, Color core)
    {
        this.core = core.WithAlpha(1);
        glow = core.WithAlpha(0.55f);
        centre = Color.Lerp(this.core, Color.White, 0.85f);
        splash = [this.core, centre];
        root = new SceneObject("Laser");
        root.SetParent(parent ?? SceneTree.Scene);
        beam = [Bar(DrawOrders.Lasers + 1), Bar(DrawOrders.Lasers + 2), Bar(DrawOrders.Lasers + 3)];
    }

    /// <summary>Whether the hero is so near to the beam.</summary>
    /// <param name="from">Where it begins, on the ground.</param>
    /// <param name="end">Where it ends.</param>
    /// <param name="rPx">In design pixels.</param>
    /// <param name="at">The point of the beam next to him.</param>
    public static bool HitsHero(Vector2 from, Vector2 end, float rPx, out Vector2 at)
    {
        at = from;
        if (GameField.Instance?.Hero is not { } hero) return false;
        var (way, here) = (end - from, hero.Object.WorldPosition);
        at = from + way * Math.Clamp(Vector2.Dot(way, here - from) / MathF.Max(way.LengthSquared(), 1e-6f), 0, 1);
        return Monster.FlatDistance(here, at) < rPx * Px;
    }

    /// <summary>Shows where the beam will go.</summary>
    /// <param name="from">Who aims stands here.</param>
    /// <param name="z">How high above the ground the beam begins.</param>
    /// <param name="dir">Where to.</param>
    /// <param name="t">For how long already: the dashes blink.</param>
    public void Aim(Vector2 from, float z, Vector2 dir, float t)
    {
        var up = new Vector2(0, z);
        var (a, way) = (from + up, End(from, dir) - from);
        var n = Math.Max(1, (int)(way.Length() / (DashPx * Px)));
        while (dashes.Count < n) dashes.Add(Bar(DrawOrders.Lasers));
        var color = (int)MathF.Floor(t * 12) % 2 == 0 ? DashA : DashB;
        for (var i = 0; i < dashes.Count; i++)
        {
            dashes[i].IsEnabled = i < n;
            if (i >= n) continue;
            Put(dashes[i], a + way * Math.Min((i + 0.5f) / n, 1), way, new Vector2(10, 4) * Px, color);
        }
    }

    /// <summary>One flash; it hits only who is in its way at this moment.</summary>
    public void Fire(Vector2 from, float z, Vector2 dir, int dmg)
    {
        HideDashes();
        var (end, up) = (End(from, dir), new Vector2(0, z));
        (beamT, beamA, beamB) = (0, from + up, end + up);
        if (HitsHero(from, end, FirePx, out var at)) GameField.Instance!.HeroHealth?.Hurt(dmg, at);
        FieldFx.Instance?.Splash(end, splash, 8);
    }

    /// <summary>Shows the beam for this frame. Whom it hits is up to the owner.</summary>
    /// <returns>Where it ends, on the ground.</returns>
    public Vector2 Hold(Vector2 from, float z, Vector2 dir, float widthDots)
    {
        HideDashes();
        beamT = -1;
        var (end, up) = (End(from, dir), new Vector2(0, z));
        DrawBeam(from + up, end + up, widthDots * Dot * (1 + 0.12f * Clock.Time.GetWave(25)), 1);
        return end;
    }

    /// <summary>In every frame: a flash fades.</summary>
    public void Tick(float dt)
    {
        if (beamT < 0) return;
        beamT += dt;
        var k = beamT / FadeTime;
        if (k < 1) DrawBeam(beamA, beamB, (2 + 3 * (1 - k)) * Dot, 1 - 0.6f * k);
        else HideBeam();
    }

    public void Hide()
    {
        HideDashes();
        HideBeam();
    }

    public void Dispose() => root.Destroy();

    /// <summary>As far as it goes before the first wall.</summary>
    private static Vector2 End(Vector2 from, Vector2 dir)
    {
        if (GameField.Instance?.World is not { } world) return from;
        var step = dir * (StepPx * Px);
        for (var i = 0; i < Steps; i++)
        {
            var next = from + step;
            if (world.IsSolid((int)MathF.Floor(next.X), (int)MathF.Floor(next.Y))) break;
            from = next;
        }
        return from;
    }

    private static void Put(SpriteView bar, Vector2 middle, Vector2 way, Vector2 size, Color color)
    {
        bar.Object.WorldPosition = middle;
        bar.Object.Rotation = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
        bar.Object.Scale = size;
        bar.Color = color;
    }

    private SpriteView Bar(int order) => new SceneObject("L", root).Add<SpriteView>(s =>
    {
        s.Sprite = PixelSprites.White;
        s.Order = order;
        s.IsEnabled = false;
    });

    private void DrawBeam(Vector2 a, Vector2 b, float width, float alpha)
    {
        Layer(beam[0], width + 2 * Dot, glow);
        Layer(beam[1], width, core);
        Layer(beam[2], 0.4f * width, centre);

        void Layer(SpriteView layer, float w, Color color)
        {
            layer.IsEnabled = true;
            Put(layer, (a + b) / 2, b - a, new Vector2(Vector2.Distance(a, b), w), color.Fade(alpha));
        }
    }

    private void HideDashes()
    {
        foreach (var dash in dashes) dash.IsEnabled = false;
    }

    private void HideBeam()
    {
        beamT = -1;
        foreach (var layer in beam) layer.IsEnabled = false;
    }
}
