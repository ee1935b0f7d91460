using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Hazard = Lampwarren.Game.Hazards.FieldHazards.Hz;
using HazardKind = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Game.Hazards;

// Draws the hazards with BossPaint, which isn't only for bosses. BossPaint keeps nothing from the last frame, so each hazard is drawn in each frame.
public sealed partial class FieldHazards
{
    /// <summary>Drawing order for areas on the ground.</summary>
    private const int GroundFillOrder = -4;
    /// <summary>Drawing order for lines on the ground. What has to cover these lines uses GroundLineOrder + 1.</summary>
    private const int GroundLineOrder = -3;
    private const int ShadowOrder = 0;
    private const int StandingHazardsOrder = DrawOrders.Figures;
    /// <summary>Drawing order for beams and for marks above hazards. What has to cover them uses AboveHazardsOrder + 1 or + 2.</summary>
    private const int AboveHazardsOrder = 60;
    private const int ParticleOrder = 63;

    private const float ArtPixelSizePx = 5;
    private const float GroundRingWidthPx = 3;
    private const float BeamRimWidthPx = 15;
    /// <summary>Greatest horizontal and vertical distance from the hero at which hazards are drawn.</summary>
    private const float DrawRangeX = 9 * PxPerCell, DrawRangeY = 14 * PxPerCell;
    /// <summary>Half of the angle that a statue's breath covers.</summary>
    private const float BreathHalfAngleRadians = 0.45f;

    /// <summary>The layers that have already been used in this frame.</summary>
    private readonly List<BossPaint.Layer> layers = [];
    private BossPaint painter = null!;
    private Sprite? mossVine, mossBush, mossFissure, mossStump, frostStatue, laserTower;

    protected override void OnLateUpdate()
    {
        if (field?.Hero == null) return;
        layers.Clear();
        painter.BeginFrame();
        DrawPoisonClouds();
        foreach (var hazard in hazards)
        {
            if (IsVisible(hazard)) DrawHazard(hazard);
        }
        DrawParticles();
        DrawScreenEffects();
        painter.EndFrame();
    }

    private void InitDrawing()
    {
        painter ??= BossPaint.Create("VentPaint", Object);
        var atlas = AtlasManager.Instance;
        mossVine = atlas.Find("Field/MossHazards/moss-vine");
        mossBush = atlas.Find("Field/MossHazards/moss-spore-bush");
        mossFissure = atlas.Find("Field/MossHazards/moss-gas-fissure");
        mossStump = atlas.Find("Field/MossHazards/moss-cleared-bush");
        frostStatue = atlas.Find("Field/frost-statue-illustrated");
        laserTower = atlas.Find("Field/laser-tower-illustrated");
    }

    private void DrawHazard(Hazard hazard)
    {
        switch (hazard.Kind)
        {
            case HazardKind.Vine: DrawVine(hazard); break;
            case HazardKind.Spore: DrawSporeBush(hazard); break;
            case HazardKind.Gas: DrawGas(hazard); break;
            case HazardKind.Comb: DrawHoneycomb(hazard); break;
            case HazardKind.Honey: DrawHoney(hazard); break;
            case HazardKind.Sand: DrawSandWhirl(hazard); break;
            case HazardKind.Thin: DrawThinIce(hazard); break;
            case HazardKind.Roll: DrawSnowballLane(hazard); break;
            case HazardKind.Statue: DrawStatue(hazard); break;
            case HazardKind.Tower: DrawTower(hazard); break;
            case HazardKind.Vent: DrawVent(hazard); break;
            case HazardKind.Tiles: DrawTrapTiles(hazard); break;
            case HazardKind.HBeam: DrawBeamHazard(hazard); break;
        }
    }

    internal bool IsVisible(Hazard hazard)
    {
        // Lanes, beams and floors are wide, so look at their nearest part.
        var x = GetXNearestToHero(hazard);
        // Beams and breath can reach into the view from outside.
        var reach = hazard.Kind switch { HazardKind.Tower => TowerBeamLengthPx, HazardKind.Statue => BreathLengthPx, _ => 0 };
        if (MathF.Abs(x - heroX) > DrawRangeX + reach || MathF.Abs(hazard.Y - heroY) > DrawRangeY) return false;
        // Fog can cover a part of a floor, so DrawTrapTiles checks every tile instead.
        return hazard.Kind == HazardKind.Tiles || HasHeroSeen(CellPos.FromPoint(new Vector2(x, hazard.Y) / PxPerCell));
    }

    private bool HasHeroSeen(CellPos cell) => field!.Sight?.IsSeen(cell.X, cell.Y) != false;

    private bool IsInDrawRange(float x, float y) => MathF.Abs(x - heroX) <= DrawRangeX && MathF.Abs(y - heroY) <= DrawRangeY;

    /// <summary>Returns the layer with a drawing order. Only the layer for <see cref="StandingHazardsOrder"/> uses the two coordinates.</summary>
    private BossPaint.Layer GetLayer(int order, float x = 0, float footY = 0)
    {
        // Figures and standing hazards cover each other, so their order depends on where they stand.
        if (order == StandingHazardsOrder) return painter.Actor(x, footY);
        foreach (var layer in layers)
            if (layer.BaseOrder == order) return layer;
        var added = painter.AddLayer(order);
        layers.Add(added);
        return added;
    }

    /// <summary>Draws a sprite, if it isn't null. The position is that of its pivot, in cells.</summary>
    private void DrawSprite(Sprite? sprite, Vector2 position, Vector2 scale, Color tint, int order, bool flip = false)
    {
        var (x, y) = (position.X * PxPerCell, position.Y * PxPerCell);
        // The layer expects a width, but only the scale is known. Begin with any width, and then set the real position and scale.
        if (GetLayer(order, x, y).Sprite(sprite, x, y, width: 1, tint, flipX: flip) is not { } painted) return;
        painted.Position = position;
        painted.Scale = scale;
    }

    /// <summary>Draws a rectangle. X and Y are its lower left corner.</summary>
    private void DrawRect(float x, float y, float width, float height, Color color, int order) =>
        GetLayer(order, x, y).Quad(new(x, y), new(x + width, y), new(x + width, y + height), new(x, y + height), color);

    private void DrawDisc(float x, float y, float width, float height, Color color, int order) =>
        DrawSprite(PixelSprites.Disc, new Vector2(x, y) / PxPerCell, new Vector2(width, height) / PxPerCell, color, order);

    private void DrawGroundDisc(float x, float y, float radius, Color color, float alpha, int order) =>
        DrawDisc(x, y, 2 * radius, 2 * radius * GroundYScale, color.WithAlpha(alpha), order);

    /// <summary>Draws a soft oval that fades towards its rim.</summary>
    private void DrawGlow(float x, float y, float width, float height, Color color, int order) =>
        DrawSprite(FxSprites.SoftGlow, new Vector2(x, y) / PxPerCell, new Vector2(width, height) / PxPerCell, color, order);

    private void DrawGroundRing(float x, float y, float radius, Color color) => GetLayer(GroundLineOrder).StrokeZone(x, y, radius, GroundRingWidthPx, color);

    /// <summary>Draws a sprite from <see cref="SpriteTexts"/> that stands on a point.</summary>
    private void DrawSpriteByKey(string key, float x, float footY, float scale = 1, bool flip = false, float alpha = 1, int order = StandingHazardsOrder) =>
        DrawSprite(GetSpriteByKey(key), new Vector2(x, footY) / PxPerCell, new Vector2(scale), Color.White.WithAlpha(alpha), order, flip: flip);

    private void DrawStandingSprite(Sprite? sprite, float x, float footY, float alpha = 1, int order = StandingHazardsOrder) =>
        DrawSprite(sprite, new Vector2(x, footY) / PxPerCell, Vector2.One, Color.White.WithAlpha(alpha), order);

    private void DrawBush(float x, float y, float scale, float alpha = 1, int order = StandingHazardsOrder) =>
        DrawSprite(mossBush, new Vector2(x, y) / PxPerCell, new Vector2(scale), Color.White.WithAlpha(alpha), order);

    private void DrawShadow(float x, float y, float widthInArtPixels) =>
        GetLayer(ShadowOrder).Oval(x, y, widthInArtPixels * ArtPixelSizePx / 2, 1.5f * ArtPixelSizePx, Color.Black.WithAlpha(0.32f));

    /// <summary>Draws an exclamation mark. Y is its upper edge.</summary>
    private void DrawWarningMark(float x, float y) => DrawSpriteByKey("warn", x, y - WarningMarkSpriteHeightPx, order: AboveHazardsOrder);

    /// <summary>Returns the offset of a hazard that trembles before it attacks.</summary>
    private float GetTrembleOffset(float distance) => IsBlinkOn(changesPerSecond: 30) ? distance : -distance;

    private void DrawLine(float x0, float y0, float x1, float y1, float width, Color color, int order) =>
        GetLayer(order, x0, y0).Line(x0, y0, x1, y1, width, color);

    private void DrawDashedLine(float x0, float y0, float x1, float y1, float width, Color color, int order, float dashLength, float gapLength) =>
        GetLayer(order, x0, y0).DashLine(x0, y0, x1, y1, width, color, dashLength, gapLength);

    /// <summary>Draws a beam of light, or a dashed line that warns of it.</summary>
    private void DrawBeam(float x0, float y0, float x1, float y1, float width, bool isWarning, bool isInHell)
    {
        if (isWarning)
        {
            var warn = (isInHell ? Color.FromBytes(255, 140, 60) : Color.FromBytes(255, 90, 150)).WithAlpha(IsBlinkOn(changesPerSecond: 12) ? 0.95f : 0.4f);
            DrawDashedLine(x0, y0, x1, y1, ArtPixelSizePx, warn, AboveHazardsOrder, 2 * ArtPixelSizePx, 2 * ArtPixelSizePx);
            return;
        }
        // A wide, faint line, a strong one on it, and a narrow, nearly white one on top.
        var (rimColor, beamColor, coreColor) = isInHell
            ? (Color.FromBytes(255, 110, 40), Color.FromBytes(255, 106, 42), Color.FromBytes(255, 244, 208))
            : (Color.FromBytes(255, 74, 138), Color.FromBytes(255, 74, 138), Color.FromBytes(255, 240, 248));
        DrawLine(x0, y0, x1, y1, width + BeamRimWidthPx, rimColor.WithAlpha(0.45f), AboveHazardsOrder);
        DrawLine(x0, y0, x1, y1, width, beamColor, AboveHazardsOrder + 1);
        DrawLine(x0, y0, x1, y1, MathF.Max(5, 0.4f * width), coreColor, AboveHazardsOrder + 2);
    }

    private void DrawBreathCone(float x, float y, float angle, float length, Color color)
    {
        const int Steps = 8;
        Span<Vector2> fan = stackalloc Vector2[Steps + 2];
        fan[0] = new Vector2(x, y);
        for (var i = 0; i <= Steps; i++)
        {
            var (sin, cos) = MathF.SinCos(angle + (2f * i / Steps - 1) * BreathHalfAngleRadians);
            fan[i + 1] = new Vector2(x + cos * length, y + sin * length * GroundYScale);
        }
        GetLayer(GroundLineOrder).Poly(fan, color);
    }
}
