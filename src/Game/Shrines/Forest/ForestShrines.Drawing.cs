using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Texts;
using static Lampwarren.Game.Shrines.ShrineShapes;
using Hazard = Lampwarren.Game.Hazards.FieldHazards.Hz;

namespace Lampwarren.Game.Shrines.Forest;

// Draws the shrines: overgrown, free of bushes, or awake with a spirit above. Creepers lead from the bushes to their shrine.
internal sealed partial class ForestShrines
{
    /// <summary>A pillar of light stands over a shrine for this time after it has woken up. It fades in the last part of this time.</summary>
    private const float PillarOfLightSeconds = 5, PillarFadeSeconds = 1.5f;

    private static readonly Color LivingCreeperDarkColor = Color.Parse("#3a2048"), LivingCreeperBrightColor = Color.Parse("#a04aa8"),
        CreeperBudColor = Color.Parse("#e070f0"), DryCreeperDarkColor = Color.Parse("#5a4c34"), DryCreeperBrightColor = Color.Parse("#7a6a48"),
        MoteColor = Color.FromBytes(127, 240, 154);

    private static readonly Color AwakeShrineMapColor = Color.Parse("#3ccf8e"), SleepingShrineMapColor = Color.Parse("#4f7a56");

    public override void Draw(BossPaint painter)
    {
        foreach (var shrine in shrines)
            if (IsVisible(shrine.Position)) Draw(painter, shrine);
    }

    /// <summary>Adds a light above each shrine that is awake or free of bushes, because the hero's lantern doesn't reach up to the spirit.</summary>
    public override void AddLights()
    {
        foreach (var shrine in shrines)
        {
            if (!IsVisible(shrine.Position)) continue;
            var isAwake = IsAwake(shrine.Map);
            if (isAwake || shrine.IsFreeOfBushes) AddLight(shrine.Position + new Vector2(0, 1.6f), radius: isAwake ? 420 : 300, strength: 0.9f);
        }
    }

    public override void AddMapMarks(List<FieldShrines.Mark> list, bool isWorldMap)
    {
        foreach (var shrine in shrines)
        {
            if (!HasHeroSeen(shrine.Position)) continue;
            list.Add(IsAwake(shrine.Map)
                ? new(shrine.Position, isWorldMap ? AwakeShrineMapColor : Green)
                : new(shrine.Position, SleepingShrineMapColor, Loc.Get("shrine_mark_shrine")));
        }
    }

    private void Draw(BossPaint painter, ForestShrine shrine)
    {
        // Bushes overgrow a sleeping shrine. When the hero has cleared them away, he can wake it by touching it.
        var (x, y) = (shrine.Position.X * PxPerCell, shrine.Position.Y * PxPerCell);
        var awake = IsAwake(shrine.Map);
        // Each creeper ends at the side of the shrine on which its bush is.
        if (!awake)
            foreach (var bush in shrine.Bushes) DrawCreeperPlant(painter.Floor, bush, shrineX: x + (bush.X >= x ? 70 : -70), shrineY: y + 40);

        var layer = GetLayerFadingOverHero(painter, shrine.Position, GetSpriteHeightPx("shrine-moss-dormant", defaultHeight: 180));
        if (awake)
        {
            DrawPillarOfLight(layer, x, y, Time - shrine.WokenAt);
            layer.DrawGlow(x, y + 60, radius: 260, Green, 0.14f);
            layer.DrawStandingSprite("shrine-moss-awake", fallback: "shrine-awake", x, y - 5);
            DrawSpirit(layer, x, y, Time - shrine.WokenAt);
            AddGleam(x, y + 90, Green, 0.9f);
            return;
        }
        var bushesLeft = shrine.BushesLeft;
        var isOvergrown = bushesLeft == shrine.Bushes.Length;
        if (bushesLeft > 0)
        {
            layer.DrawStandingSprite("shrine-moss-dormant", fallback: isOvergrown ? "shrine-sleep" : "shrine-clean", x, y - 5);
            layer.DrawStandingSprite(isOvergrown ? "shrine-moss-vines-dense" : "shrine-moss-vines-sparse", fallback: null, x + 3, y - 5);
            return;
        }
        layer.DrawStandingSprite("shrine-moss-dormant", fallback: "shrine-touch", x, y - 5);
        // The eyes open and close, to show that the hero can wake the shrine.
        layer.DrawStandingSprite("shrine-moss-awake", fallback: "rune", x, y - 5, MathF.Abs(Time.GetWave(radiansPerSecond: 2.5f)) * 0.45f + 0.25f);
        AddGleam(x, y + 90, Green, 0.35f);
    }

    private void DrawCreeperPlant(BossPaint.Layer floor, Hazard bush, float shrineX, float shrineY)
    {
        const float StartHeight = 18;
        var (dx, dy) = (shrineX - bush.X, shrineY - bush.Y);
        // The creeper is a wavy row of squares, with 11 pixels from each to the next. It only moves while its bush is alive, and is dry afterwards.
        var steps = Math.Max(6, (int)MathF.Round(MathF.Sqrt(dx * dx + dy * dy) / 11));
        var sway = bush.IsBushCleared ? 0 : Time.GetAngle(radiansPerSecond: 2);
        for (var i = 0; i <= steps; i++)
        {
            var progress = (float)i / steps;
            var wave = 7 * MathF.Sin(9 * progress + sway);
            var (x, y) = (SnapToArtPixel(bush.X + dx * progress), SnapToArtPixel(bush.Y + StartHeight + (dy - StartHeight) * progress + wave));
            if (bush.IsBushCleared)
            {
                floor.DrawRect(x - 5, y - 5, 10, 10, i % 2 == 1 ? DryCreeperDarkColor : DryCreeperBrightColor);
                continue;
            }
            floor.DrawRect(x - 5, y - 5, 10, 10, i % 3 == 0 ? LivingCreeperBrightColor : LivingCreeperDarkColor);
            if (i % 5 == 2) floor.DrawRect(x - 2.5f, y + 2.5f, 5, 5, CreeperBudColor);
        }
    }

    private void DrawPillarOfLight(BossPaint.Layer layer, float x, float y, float awakeTime)
    {
        if (awakeTime >= PillarOfLightSeconds) return;
        var opacity = MathF.Min(1, (PillarOfLightSeconds - awakeTime) / PillarFadeSeconds);
        layer.DrawPillar(x, y + 30, width: 120 + 8 * Time.GetWave(radiansPerSecond: 3), height: 620, Green, 0.32f * opacity);
        // Specks of light rise in the pillar.
        for (var i = 0; i < 12; i++)
        {
            var progress = Time.GetCycleProgress(cyclesPerSecond: 0.35f, offset: i / 12f);
            var (moteX, moteY) = (SnapToArtPixel(x + 80 * Time.GetWave(radiansPerSecond: 1, offset: 2.3f * i)), SnapToArtPixel(y + 30 + 520 * progress));
            var color = MoteColor.WithAlpha(0.9f * opacity * (1 - progress));
            layer.DrawRect(moteX, moteY - 5, 10, 5, color);
            layer.DrawRect(moteX + 5, moteY, 5, 5, color);
        }
    }

    private void DrawSpirit(BossPaint.Layer layer, float x, float y, float awakeTime)
    {
        var (bob, opacity) = (6 * Time.GetWave(radiansPerSecond: 2.4f), Math.Clamp(1.5f * awakeTime, 0, 1));
        layer.DrawGlow(x, y + 270 - bob, radius: 110, Green, 0.45f * opacity);
        layer.DrawStandingSprite("bless-spirit-forest", fallback: "spirit", x, y + 230 - bob, opacity);
    }
}
