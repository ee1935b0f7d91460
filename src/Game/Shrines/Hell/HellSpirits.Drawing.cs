using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Texts;
using static Lampwarren.Game.Shrines.ShrineShapes;
using static Lampwarren.Game.World.FieldShrineMaps;

namespace Lampwarren.Game.Shrines.Hell;

// Draws the spirits, which are cats of fire. A sleeping one lies on its altar and breathes. An awake one floats above the altar. Lengths are in design pixels,
// and times in seconds since the hero has woken the cat.
internal sealed partial class HellSpirits
{
    /// <summary>A pillar of light stands over a spirit for this time after it has woken up. It fades in the last part of this time.</summary>
    private const float PillarOfLightSeconds = 5, PillarFadeSeconds = 1.5f;
    private const float AltarHeightPx = 36;
    /// <summary>Distance between the altar and an awake spirit.</summary>
    private const float FloatAboveAltarPx = 30;
    private const float SpiritHeightPx = 140;
    private const float SleeperFadeSeconds = 0.6f;
    private const float SpiritRiseStartsAtSeconds = 0.3f, SpiritRiseEndsAtSeconds = 1.2f;

    private static readonly string[] AsleepSpriteNames = [.. HellFire.ColorNames.Select(static n => $"Field/hell-spirit-{n}-asleep")],
        AwakeSpriteNames = [.. HellFire.ColorNames.Select(static n => $"Field/hell-spirit-{n}-awake")];

    private static readonly Color SleepingSpiritMapColor = Color.Parse("#6a4436");

    public override void AddLights()
    {
        foreach (var site in HellSites)
            if (IsVisible(GetPosition(site))) AddLight(GetPosition(site) + new Vector2(0, 1.2f), radius: IsAwake(site) ? 420 : 240, strength: 0.9f);
    }

    public override void AddMapMarks(List<FieldShrines.Mark> list, bool isWorldMap)
    {
        for (var i = 0; i < HellSites.Length; i++)
        {
            var at = GetPosition(HellSites[i]);
            if (HasHeroSeen(at))
                list.Add(IsAwake(HellSites[i]) ? new(at, HellFire.TextColors[i]) : new(at, SleepingSpiritMapColor, Loc.Get("shrine_mark_hell")));
        }
    }

    public override void Draw(BossPaint painter)
    {
        for (var i = 0; i < HellSites.Length; i++)
        {
            var at = GetPosition(HellSites[i]);
            if (!IsVisible(at)) continue;
            var (x, y) = (at.X * PxPerCell, at.Y * PxPerCell);
            var layer = GetLayerFadingOverHero(painter, at, SpiritHeightPx);
            if (IsAwake(HellSites[i])) DrawAltarWithAwakeSpirit(layer, x, y, i, Time - wokenAt[i]);
            else DrawAltarWithSleepingSpirit(layer, x, y, i);
        }
    }

    private void DrawAltarWithSleepingSpirit(BossPaint.Layer layer, float x, float y, int siteIndex)
    {
        // Each spirit has a clock of its own, so that they don't move alike.
        var (ownTime, glow) = (Time + 1.7f * siteIndex, HellFire.GlowColors[siteIndex]);
        layer.DrawGlow(x, y + 60, radius: 160, glow, 0.07f + 0.03f * Time.GetWave(radiansPerSecond: 2));
        layer.DrawStandingSprite("Field/hell-spirit-altar-asleep", fallback: "hspirit-ped", x, y - 5);
        DrawSleepingCatSpirit(layer, x, y + AltarHeightPx, siteIndex, opacity: 1);
        // Two small sparks rise from the sleeping cat.
        for (var i = 0; i < 2; i++)
        {
            var progress = ownTime.GetCycleProgress(cyclesPerSecond: 0.32f, offset: 0.5f * i);
            var radius = 3.5f - 2.3f * progress;
            layer.Oval(x + 36 * i - 18 + 8 * ownTime.GetWave(radiansPerSecond: 2, offset: 3 * i), y + AltarHeightPx + 70 + 60 * progress, radius, 1.3f * radius,
                HellFire.SparkColors[siteIndex].WithAlpha(0.8f * MathF.Sin(MathF.PI * progress)));
        }
    }

    private void DrawSleepingCatSpirit(BossPaint.Layer layer, float x, float foot, int siteIndex, float opacity)
    {
        // The cat becomes a little larger and brighter with each breath.
        var breath = (Time + 1.7f * siteIndex).GetWave(radiansPerSecond: 2.1f);
        layer.DrawGlow(x, foot + 40, radius: 110, HellFire.GlowColors[siteIndex], (0.16f + 0.06f * breath) * opacity);
        layer.DrawStandingSprite(AsleepSpriteNames[siteIndex], fallback: null, x, foot, opacity, scale: 1 + 0.025f * breath);
        AddGleam(x, foot + 40, HellFire.GlowColors[siteIndex], 0.3f * opacity);
    }

    private void DrawAltarWithAwakeSpirit(BossPaint.Layer layer, float x, float y, int siteIndex, float awakeTime)
    {
        DrawPillarOfLight(layer, x, y, siteIndex, awakeTime);
        layer.DrawGlow(x, y + 60, radius: 280, HellFire.GlowColors[siteIndex], 0.16f);
        layer.DrawStandingSprite("Field/hell-spirit-altar-awake", fallback: "hspirit-ped", x, y - 5);
        // The sleeping cat fades out while the cat of fire rises. In the middle of this change, there is a white flash.
        var sleeperOpacity = 1 - awakeTime / SleeperFadeSeconds;
        if (sleeperOpacity > 0)
        {
            DrawSleepingCatSpirit(layer, x, y + AltarHeightPx, siteIndex, sleeperOpacity);
            layer.DrawGlow(x, y + AltarHeightPx + 45, radius: 90, Color.White, 1.8f * sleeperOpacity * (1 - sleeperOpacity));
        }
        DrawAwakeCatSpirit(layer, x, y + AltarHeightPx, siteIndex, awakeTime);
    }

    private void DrawAwakeCatSpirit(BossPaint.Layer layer, float x, float altarTop, int siteIndex, float awakeTime)
    {
        // The cat rises quickly at first. "risen" is 0 on the altar and 1 at the full height.
        var remaining = 1 - Math.Clamp((awakeTime - SpiritRiseStartsAtSeconds) / (SpiritRiseEndsAtSeconds - SpiritRiseStartsAtSeconds), 0, 1);
        var risen = 1 - remaining * remaining;
        if (risen <= 0) return;
        var (ownTime, glow) = (Time + 1.7f * siteIndex, HellFire.GlowColors[siteIndex]);
        // The shadow stays on the altar.
        layer.Oval(x, altarTop + 2, 27, 7, Color.Black.WithAlpha(0.24f * risen));
        // The cat's feet are at this height. Its middle is 55 pixels above them.
        var foot = altarTop + (FloatAboveAltarPx + 7 * ownTime.GetWave(radiansPerSecond: 2.4f)) * risen;
        layer.DrawGlow(x, foot + 55, radius: 130, glow, 0.42f * risen);
        DrawSparksAroundSpirit(layer, x, foot, siteIndex, ownTime, opacity: risen);
        layer.DrawStandingSprite(AwakeSpriteNames[siteIndex], fallback: null, x, foot, alpha: risen, scale: 0.55f + 0.45f * risen,
            rot: -0.05f * ownTime.GetWave(radiansPerSecond: 1.3f));
        // The cat flashes while it rises.
        if (awakeTime < SpiritRiseEndsAtSeconds)
            layer.DrawGlow(x, foot + 55, radius: 120, Color.White, 0.7f * MathF.Sin(MathF.PI * awakeTime / SpiritRiseEndsAtSeconds));
        AddGleam(x, foot + 55, glow, 0.9f * risen);
    }

    private static void DrawSparksAroundSpirit(BossPaint.Layer layer, float x, float foot, int siteIndex, Instant time, float opacity)
    {
        for (var i = 0; i < 5; i++)
        {
            var progress = time.GetCycleProgress(cyclesPerSecond: 0.7f, offset: i / 5f);
            var radius = 3.2f - 2.2f * progress;
            var sway = time.GetWave(radiansPerSecond: 1.8f, offset: 2.1f * i) * (26 * progress + 10);
            layer.Oval(x + sway, foot + 10 + 110 * progress, radius, 1.35f * radius,
                HellFire.SparkColors[siteIndex].WithAlpha(0.75f * opacity * MathF.Sin(MathF.PI * progress)));
        }
    }

    private void DrawPillarOfLight(BossPaint.Layer layer, float x, float y, int siteIndex, float awakeTime)
    {
        if (awakeTime >= PillarOfLightSeconds) return;
        var opacity = MathF.Min(1, (PillarOfLightSeconds - awakeTime) / PillarFadeSeconds);
        layer.DrawPillar(x, y + 40, width: 120 + 8 * Time.GetWave(radiansPerSecond: 3), height: 640, HellFire.GlowColors[siteIndex], 0.34f * opacity);
        // Specks of light rise in the pillar.
        for (var i = 0; i < 12; i++)
        {
            var progress = Time.GetCycleProgress(cyclesPerSecond: 0.4f, offset: i / 12f);
            var (moteX, moteY) = (SnapToArtPixel(x + 80 * Time.GetWave(radiansPerSecond: 1, offset: 2.3f * i)), SnapToArtPixel(y + 40 + 520 * progress));
            layer.DrawRect(moteX, moteY - 10, 5, 10, HellFire.MoteColors[siteIndex].WithAlpha(0.9f * opacity * (1 - progress)));
        }
    }
}
