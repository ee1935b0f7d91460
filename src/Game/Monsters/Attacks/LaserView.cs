using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters.Attacks;

/// <summary>
/// Draws a monster's laser. Dashes show where it will go. Then the beam either flashes once (<see cref="Fire"/>) or stays on
/// (<see cref="Hold"/>). The owner calls these methods in every frame and disposes of the laser at the end. Directions have length 1.
/// </summary>
public sealed class LaserView
{
    private const float CellsPerPx = 1 / GameUnits.HtmlCellPx;
    private const float CellsPerArtPixel = 5 * CellsPerPx;
    private const float WallSearchStepPx = 8;
    private const float DashSpacingPx = 20;
    private const float HeroHitDistanceFromBeamPx = 36;
    private const float FlashDurationSeconds = 0.4f;
    private const int MaxWallSearchSteps = 100;

    private static readonly Color DefaultColor = Color.FromBytes(255, 74, 138);

    /// <summary>The dashes of all lasers have the same colours, which are visible on every ground.</summary>
    private static readonly Color DashColor = Color.FromBytes(255, 90, 150).WithAlpha(0.9f), DashFaintColor = DashColor.WithAlpha(0.45f);

    private readonly Color glowColor, beamColor, centreColor;
    private readonly Color[] splashColors;
    private readonly SceneObject root;
    private readonly List<SpriteView> dashes = [];
    private readonly SpriteView[] beamLayers;
    /// <summary>Seconds since the beam flashed, or −1 while there is no flash.</summary>
    private float secondsSinceFlash = -1;
    private Vector2 flashFrom, flashTo;

    public LaserView(SceneObject? parent) : this(parent, DefaultColor)
    {
        centreColor = Color.FromBytes(255, 240, 248);
        splashColors = [beamColor, centreColor];
    }

    /// <param name="color">Colour of the beam. Its glow and its bright centre are derived from it.</param>
    public LaserView(SceneObject? parent, Color color)
    {
        beamColor = color.WithAlpha(1);
        glowColor = color.WithAlpha(0.55f);
        centreColor = Color.Lerp(beamColor, Color.White, 0.85f);
        splashColors = [beamColor, centreColor];
        root = new SceneObject("Laser");
        root.SetParent(parent ?? SceneTree.SceneRoot);
        beamLayers = [CreateBar(DrawOrders.Lasers + 1), CreateBar(DrawOrders.Lasers + 2), CreateBar(DrawOrders.Lasers + 3)];
    }

    /// <summary>Whether the hero is within a certain distance of the beam.</summary>
    public static bool HitsHero(Vector2 from, Vector2 end, float radiusPx, out Vector2 nearestPoint)
    {
        nearestPoint = from;
        if (GameField.Instance?.Hero is not { } hero) return false;
        var (beam, heroAt) = (end - from, hero.Object.WorldPosition);
        // Find the point of the beam that is nearest to the hero. It can't lie beyond one of the ends. The tiny number avoids a division by zero if the
        // beam has no length.
        nearestPoint = from + beam * Math.Clamp(Vector2.Dot(beam, heroAt - from) / MathF.Max(beam.LengthSquared(), 1e-6f), 0, 1);
        return Monster.FlatDistance(heroAt, nearestPoint) < radiusPx * CellsPerPx;
    }

    /// <summary>Shows dashes where the beam will go.</summary>
    /// <param name="aimTime">Seconds since the monster began to aim. Makes the dashes blink.</param>
    public void Aim(Vector2 from, float startHeight, Vector2 direction, float aimTime)
    {
        var start = from + new Vector2(0, startHeight);
        var beam = FindPointBeforeWall(from, direction) - from;
        var count = Math.Max(1, (int)(beam.Length() / (DashSpacingPx * CellsPerPx)));
        while (dashes.Count < count) dashes.Add(CreateBar(DrawOrders.Lasers));
        var color = (int)MathF.Floor(aimTime * 12) % 2 == 0 ? DashColor : DashFaintColor;
        for (var i = 0; i < dashes.Count; i++)
        {
            dashes[i].IsEnabled = i < count;
            if (i >= count) continue;
            var (middle, dashSize) = (start + beam * ((i + 0.5f) / count), new Vector2(10, 4) * CellsPerPx);
            PlaceBar(dashes[i], middle, beam, dashSize, color);
        }
    }

    /// <summary>Lets the beam flash once. It only hurts the hero if he is in its way at this moment.</summary>
    public void Fire(Vector2 from, float startHeight, Vector2 direction, int damage)
    {
        HideDashes();
        var (end, up) = (FindPointBeforeWall(from, direction), new Vector2(0, startHeight));
        (secondsSinceFlash, flashFrom, flashTo) = (0, from + up, end + up);
        if (HitsHero(from, end, HeroHitDistanceFromBeamPx, out var hitPosition)) GameField.Instance!.HeroHealth?.Hurt(damage, hitPosition);
        FieldFx.Instance?.Splash(end, splashColors, count: 8);
    }

    /// <summary>Shows the beam for one frame. Its width is in art pixels. The caller checks <see cref="HitsHero"/> and hurts the hero.</summary>
    /// <returns>End of the beam, on the ground.</returns>
    public Vector2 Hold(Vector2 from, float startHeight, Vector2 direction, float widthDots)
    {
        HideDashes();
        secondsSinceFlash = -1;
        var (end, up) = (FindPointBeforeWall(from, direction), new Vector2(0, startHeight));
        DrawBeam(from + up, end + up, widthDots * CellsPerArtPixel * (1 + 0.12f * Clock.Time.GetWave(25)), 1);
        return end;
    }

    /// <summary>Fades a flash. Call this in every frame.</summary>
    public void Tick(float dt)
    {
        if (secondsSinceFlash < 0) return;
        secondsSinceFlash += dt;
        var progress = secondsSinceFlash / FlashDurationSeconds;
        if (progress < 1) DrawBeam(flashFrom, flashTo, (2 + 3 * (1 - progress)) * CellsPerArtPixel, 1 - 0.6f * progress);
        else HideBeam();
    }

    public void Hide()
    {
        HideDashes();
        HideBeam();
    }

    public void Dispose() => root.Destroy();

    private static Vector2 FindPointBeforeWall(Vector2 from, Vector2 direction)
    {
        if (GameField.Instance?.World is not { } world) return from;
        var step = direction * (WallSearchStepPx * CellsPerPx);
        for (var i = 0; i < MaxWallSearchSteps; i++)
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
        bar.Object.RotationDegrees = MathF.Atan2(direction.Y, direction.X) * 180 / MathF.PI;
        bar.Object.Scale = size;
        bar.Color = color;
    }

    private SpriteView CreateBar(int order) => new SceneObject("L", root).Add<SpriteView>(s =>
    {
        s.Sprite = PixelSprites.White;
        s.DrawOrder = order;
        s.IsEnabled = false;
    });

    private void DrawBeam(Vector2 from, Vector2 to, float width, float opacity)
    {
        // A wide glow, the coloured beam, and its bright centre.
        DrawLayer(beamLayers[0], width + 2 * CellsPerArtPixel, glowColor);
        DrawLayer(beamLayers[1], width, beamColor);
        DrawLayer(beamLayers[2], 0.4f * width, centreColor);

        void DrawLayer(SpriteView layer, float layerWidth, Color color)
        {
            layer.IsEnabled = true;
            PlaceBar(layer, (from + to) / 2, to - from, new Vector2(Vector2.Distance(from, to), layerWidth), color.Fade(opacity));
        }
    }

    private void HideDashes()
    {
        foreach (var dash in dashes) dash.IsEnabled = false;
    }

    private void HideBeam()
    {
        secondsSinceFlash = -1;
        foreach (var layer in beamLayers) layer.IsEnabled = false;
    }
}
