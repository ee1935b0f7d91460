using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Texts;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Frost;

// Draws the shrines. Lines on the ground show where the statues look, and squares below the heart count those that look at it. Lengths are in design pixels.
internal sealed partial class FrostShrines
{
    /// <summary>Distance from a statue to its dotted line, which shows where it looks, and from the end of this line to the heart.</summary>
    private const float SightLineGapAtEndsPx = 50;
    private const float SightLineDotSpacingPx = 20;
    /// <summary>If a statue doesn't look at the heart, its line ends with an arrow at this distance from the statue.</summary>
    private const float ArrowDistanceFromStatuePx = 3.2f * PxPerCell;
    /// <summary>A pillar of light stands over a shrine for this time after it has woken up. It fades in the last part of this time.</summary>
    private const float PillarOfLightSeconds = 5, PillarFadeSeconds = 1.5f;
    private const float ShrineHeightPx = 170;

    private static readonly Color GlowColor = Color.FromBytes(180, 230, 255), AlignedLineColor = Color.FromBytes(124, 240, 255),
        OtherLineColor = Color.FromBytes(220, 240, 255), ArrowColor = Color.Parse("#e6f6ff"),
        StatueSquareRimColor = Color.Parse("#14243a"), LitStatueSquareColor = Color.Parse("#7cf0ff"), UnlitStatueSquareColor = Color.Parse("#2a4a60"),
        FlakeColor = Color.FromBytes(234, 255, 255), AsleepTint = Color.FromBytes(132, 150, 176), LineRimColor = Color.Parse("#2a64a0").WithAlpha(0.6f);

    /// <summary>Colour of light that falls on ice. It has to be a deep blue, because a paler light would make the ice white.</summary>
    private static readonly Color DeepBlue = Color.FromBytes(40, 110, 220);

    private static readonly Color AwakeShrineWorldMapColor = Color.Parse("#7cc8ff"), AwakeShrineSmallMapColor = Color.Parse("#bfeeff"),
        SleepingShrineMapColor = Color.Parse("#4a6478");

    public override void Draw(BossPaint painter)
    {
        foreach (var shrine in shrines)
            if (IsVisible(shrine.Position)) Draw(painter, shrine);
    }

    public override void AddLights()
    {
        foreach (var shrine in shrines)
            if (IsAwake(shrine.Map) && IsVisible(shrine.Position)) AddLight(shrine.Position + new Vector2(0, 2), radius: 420, strength: 0.9f);
    }

    public override void AddMapMarks(List<FieldShrines.Mark> list, bool isWorldMap)
    {
        foreach (var shrine in shrines)
        {
            if (!HasHeroSeen(shrine.Position)) continue;
            list.Add(IsAwake(shrine.Map)
                ? new(shrine.Position, isWorldMap ? AwakeShrineWorldMapColor : AwakeShrineSmallMapColor)
                : new(shrine.Position, SleepingShrineMapColor, Loc.Get("shrine_mark_frost")));
        }
    }

    private void Draw(BossPaint painter, FrostShrine shrine)
    {
        // A frost shrine is a heart of ice on a pedestal.
        var (x, y) = (shrine.Position.X * PxPerCell, shrine.Position.Y * PxPerCell);
        var awake = IsAwake(shrine.Map);
        var aligned = awake ? shrine.Statues.Count : shrine.AlignedCount;
        if (!awake)
            foreach (var statue in shrine.Statues) DrawSightLine(painter.Floor, statue);

        var layer = GetLayerFadingOverHero(painter, shrine.Position, ShrineHeightPx);
        if (awake) layer.DrawGlow(x, y + 80, radius: 300, GlowColor, 0.16f);
        layer.DrawStandingSprite("shrine-frost-pedestal", fallback: "pedestal", x, y - 5);
        for (var i = 0; i < shrine.Statues.Count; i++)
        {
            // One square for each statue. The first ones are lit, as many as there are statues that look at the heart.
            var (px, py) = (x + 35 * (i - (shrine.Statues.Count - 1) / 2f), y + 20);
            layer.DrawRect(px - 7.5f, py - 7.5f, 15, 15, StatueSquareRimColor);
            layer.DrawRect(px - 4.5f, py - 4.5f, 9, 9, i < aligned ? LitStatueSquareColor : UnlitStatueSquareColor);
            if (i < aligned) layer.DrawGlow(px, py, radius: 24, GlowColor, 0.5f);
        }
        if (!awake)
        {
            // A sleeping heart has the same sprite as an awake one, but darker.
            layer.DrawStandingSprite("shrine-frost-crystal-awake", fallback: "heart-0", x, y + 75, tint: AsleepTint);
            if (aligned > 0) AddGleam(x, y + 100, GlowColor, 0.2f + 0.1f * aligned);
            return;
        }
        // An awake heart floats up and down.
        var foot = y + 75 - 8 * Time.GetWave(radiansPerSecond: 2.2f);
        layer.DrawGlow(x, foot + 50, radius: 120, GlowColor, 0.5f);
        layer.DrawStandingSprite("shrine-frost-crystal-awake", fallback: "heart-1", x, foot);
        DrawPillarOfLight(layer, x, y, Time - shrine.WokenAt);
        DrawSpirit(layer, x, y, Time - shrine.WokenAt);
        AddGleam(x, y + 100, DeepBlue, 0.9f);
    }

    private void DrawSightLine(BossPaint.Layer floor, Statue statue)
    {
        // A dotted line helps the player to turn the statue. It ends at the heart, or with an arrow if the statue looks past it.
        var (x, y) = (statue.Position.X * PxPerCell, statue.Position.Y * PxPerCell + 6);
        var (sin, cos) = MathF.SinCos(DirectionAngles[statue.DirectionIndex]);
        var distanceToHeart = Vector2.Distance(statue.Position, statue.Shrine.Position) * PxPerCell;
        var end = statue.IsAligned ? distanceToHeart - SightLineGapAtEndsPx : ArrowDistanceFromStatuePx;
        for (var distance = SightLineGapAtEndsPx; distance < end; distance += SightLineDotSpacingPx)
        {
            // When a statue looks at the heart, pulses of light run along the line towards the heart.
            var color = statue.IsAligned
                ? AlignedLineColor.WithAlpha(0.6f + 0.35f * Time.GetWave(radiansPerSecond: 6, offset: -0.03f * distance))
                : OtherLineColor.WithAlpha(0.45f);
            var (dotX, dotY) = (SnapToArtPixel(x + cos * distance), SnapToArtPixel(y + sin * distance));
            // Draw a dark rim, because the ice is as bright as the line.
            floor.DrawRect(dotX - 7, dotY - 4.5f, 14, 9, LineRimColor);
            floor.DrawRect(dotX - 5, dotY - 2.5f, 10, 5, color);
        }
        if (statue.IsAligned) return;
        var (tip, forward, side) = (new Vector2(x + cos * end, y + sin * end), new Vector2(cos, sin), new Vector2(-sin, cos));
        var (a, b, c) = (tip + 14 * forward, tip - 6 * forward + 11 * side, tip - 6 * forward - 11 * side);
        floor.Tri(a.X, a.Y, b.X, b.Y, c.X, c.Y, ArrowColor);
    }

    private void DrawPillarOfLight(BossPaint.Layer layer, float x, float y, float awakeTime)
    {
        if (awakeTime >= PillarOfLightSeconds) return;
        var opacity = MathF.Min(1, (PillarOfLightSeconds - awakeTime) / PillarFadeSeconds);
        layer.DrawPillar(x, y + 40, width: 120 + 8 * Time.GetWave(radiansPerSecond: 3), height: 620, GlowColor, 0.34f * opacity);
        // Snowflakes of three rectangles rise in the pillar.
        for (var i = 0; i < 12; i++)
        {
            var progress = Time.GetCycleProgress(cyclesPerSecond: 0.35f, offset: i / 12f);
            var (flakeX, flakeY) = (SnapToArtPixel(x + 80 * Time.GetWave(radiansPerSecond: 1, offset: 2.3f * i)), SnapToArtPixel(y + 40 + 520 * progress));
            var color = FlakeColor.WithAlpha(0.9f * opacity * (1 - progress));
            layer.DrawRect(flakeX, flakeY - 5, 5, 5, color);
            layer.DrawRect(flakeX - 5, flakeY - 10, 15, 5, color);
            layer.DrawRect(flakeX, flakeY - 15, 5, 5, color);
        }
    }

    private void DrawSpirit(BossPaint.Layer layer, float x, float y, float awakeTime)
    {
        var (bob, opacity) = (6 * Time.GetWave(radiansPerSecond: 2.4f), Math.Clamp(1.2f * awakeTime, 0, 1));
        layer.DrawGlow(x, y + 330 - bob, radius: 100, GlowColor, 0.5f * opacity);
        layer.DrawStandingSprite("bless-spirit-frost", fallback: "frost-spirit", x, y + 280 - bob, opacity);
    }
}
