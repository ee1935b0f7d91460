using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hazards;

// Dangers that cover a region or follow a monster: sandstorms and heat waves (both are called waves), poison, and the gas of elite monsters.
public sealed partial class FieldHazards
{
    // Seconds from the end of one wave to the end of the next.
    private const float SandstormPeriodSeconds = 14, HeatWavePeriodSeconds = 16;
    private const float WaveDurationSeconds = 3;
    private const float WaveWarnSeconds = 1;
    private const float StormPushPxPerSecond = 55;
    private const float PoisonSeconds = 3;
    private const float WaveWarningBannerSeconds = 2.6f;

    private static readonly Color[] SporeBurstColors = ParseColors("#b8e070", "#d08aff", "#8ac850"), SporeDustColors = ParseColors("#b8e070", "#c890ff");

    private readonly List<PoisonCloud> poisonClouds = [];

    /// <summary>Strength of the present sandstorm or heat wave, 0 to 1.</summary>
    private float stormOrHeatWaveStrength;
    /// <summary>Opacity of the red edges of the view that show heat, 0 to 1.</summary>
    private float heatVignetteOpacity;
    private float poisonSecondsLeft;
    private string? warningText;
    /// <summary>The wave that was announced last: whether it was a heat wave, and its number since the clock started.</summary>
    private (bool Hell, int Number) announcedWave = (false, -1);
    private float secondsWarningWasVisible;

    /// <summary>The wave that is active in this frame: "sand", "heat", or null for none.</summary>
    public string? Wave { get; private set; }

    /// <summary>Adds a cloud of poison that follows a monster until the monster dies.</summary>
    public void AddEliteCloud(Monster owner, float radiusPx, float lifetime)
    {
        var (x, y) = (owner.Position.X * PxPerCell, owner.Position.Y * PxPerCell);
        var cloud = new PoisonCloud { Owner = owner, X = x, Y = y, Radius = radiusPx, Lifetime = lifetime };
        poisonClouds.Add(cloud);
        SpawnParticles(cloud.X, cloud.Y + 30, SporeBurstColors, count: 24, 1.27f * radiusPx, life: 0.7f, spread: 20, isRound: true);
    }

    /// <summary>Returns how far inside the clouds of poison a point is, in cells. Outside of them, the result is negative.</summary>
    internal float GetPoisonCloudDepthInCells(Vector2 at)
    {
        var deepest = float.MinValue;
        foreach (var cloud in poisonClouds)
            deepest = MathF.Max(deepest, cloud.Radius / PxPerCell - Monster.FlatDistance(at, new Vector2(cloud.X, cloud.Y) / PxPerCell));
        return deepest;
    }

    private void UpdateWeather(Vector2 hero)
    {
        var region = field!.Region.Id;
        var isHell = region == RegionId.Hell;
        var hasWaves = isHell || region == RegionId.Desert;
        var isCutscenePlaying = field.Shrines is { InCut: true };
        if (hasWaves && !field.InCampArea(hero) && !BossFight.Fighting && !isCutscenePlaying)
        {
            UpdateSandstormOrHeatWave(isHeatWave: isHell);
        }
        else if (warningText != null)
        {
            // No wave can reach the hero now, for example in the camp or during a boss fight. So remove the warning of the last announced wave.
            FieldHud.Instance?.HideBannerWithText(warningText);
        }
        // Lava nearby makes the edges of the view red, like a heat wave.
        if (isHell && isHeroVulnerable && HeroHealth.IsNearLava(world, hero)) heatVignetteOpacity = MathF.Min(1, heatVignetteOpacity + 3 * frameSeconds);
    }

    private void UpdateSandstormOrHeatWave(bool isHeatWave)
    {
        var period = isHeatWave ? HeatWavePeriodSeconds : SandstormPeriodSeconds;
        var cycleTime = time.GetSecondsInCycle(period);
        // A cycle is quiet at first. Then comes the warning, and at the end the wave. Before the wave begins, this number is negative.
        var sinceStart = cycleTime - (period - WaveDurationSeconds);
        if (sinceStart <= -WaveWarnSeconds) return;
        // The warning is shown once for each wave, so each wave has a number.
        var wave = (isHeatWave, time.CountCycles(1.0 / period));
        ShowWaveWarning(wave, hasWaveBegun: sinceStart > 0);
        if (sinceStart <= 0) return;
        Wave = isHeatWave ? "heat" : "sand";
        // The wave grows during its first third of a second, and fades during its last.
        stormOrHeatWaveStrength = MathF.Min(1, 3 * MathF.Min(sinceStart, period - cycleTime));
        if (isHeatWave) heatVignetteOpacity = 1;
        if (isHeroDown) return;
        // A storm pushes the hero even if a blessing protects him from its damage.
        var isProtected = isHeatWave ? field!.Shrines is { HeatProof: true } : field!.Shrines is { SandProof: true };
        if (!isHeatWave) heroPushSpeedX += StormPushPxPerSecond;
        if (!isProtected && TryStartCooldown("wave", seconds: 0.5f)) HurtHeroOverTime(baseDamage: 4);
    }

    private void ShowWaveWarning((bool Hell, int Number) wave, bool hasWaveBegun)
    {
        if (wave != announcedWave)
        {
            // A player who arrives during the wave gets no warning.
            if (hasWaveBegun) return;
            (announcedWave, secondsWarningWasVisible) = (wave, 0);
            warningText = wave.Hell ? TextIcon.Heat + Loc.Get("field_heatwave_soon") : TextIcon.Sand + Loc.Get("field_sandstorm_soon");
        }
        // Another banner may replace the warning. Show it again until the player has had enough time to read it, even after the wave has begun.
        if (secondsWarningWasVisible >= FieldHud.MinBannerReadingSec || FieldHud.Instance is not { } hud) return;
        var isWarningVisible = hud.HasBanner && hud.bannerText?.Text == warningText;
        if (isWarningVisible) secondsWarningWasVisible += frameSeconds;
        else hud.ShowWarning(warningText!, WaveWarningBannerSeconds);
    }

    private void UpdatePoisonClouds()
    {
        for (var i = poisonClouds.Count - 1; i >= 0; i--)
        {
            var cloud = poisonClouds[i];
            cloud.Age += frameSeconds;
            // Forget the monster when it dies, because its object may become another monster. The cloud then stays where it is.
            if (cloud.Owner is { IsRunning: true, IsDead: false } owner)
                (cloud.X, cloud.Y) = (owner.Position.X * PxPerCell, owner.Position.Y * PxPerCell);
            else cloud.Owner = null;
            if (cloud.Age >= cloud.Lifetime)
            {
                poisonClouds.RemoveAt(i);
                continue;
            }
            if (isHeroVulnerable && GetDistanceToHero(cloud.X, cloud.Y) < cloud.Radius) poisonSecondsLeft = PoisonSeconds;
            // Larger clouds emit more particles. With a radius of 110 pixels, there are 14 in each second.
            if (!Rand.Visuals.RollChance(14 * frameSeconds * cloud.Radius / 110)) continue;
            SpawnParticle(cloud.X + (Rand.Visuals.NextFraction - 0.5f) * 1.6f * cloud.Radius,
                cloud.Y + (Rand.Visuals.NextFraction - 0.5f) * 0.8f * cloud.Radius,
                SporeDustColors, speed: 10, riseSpeed: 15, life: 1.2f, isRound: true);
        }
    }

    private void UpdatePoison()
    {
        if (poisonSecondsLeft <= 0) return;
        poisonSecondsLeft -= frameSeconds;
        if (!isHeroDown && TryStartCooldown("poison", seconds: 0.5f)) HurtHeroOverTime(baseDamage: 2);
    }

    private void DrawPoisonClouds()
    {
        foreach (var cloud in poisonClouds)
        {
            if (!IsInDrawRange(cloud.X, cloud.Y)) continue;
            var opacity = MathF.Min(1, cloud.Age / 0.2f) * Math.Clamp(2 * (cloud.Lifetime - cloud.Age), 0, 1);
            var color = Color.FromBytes(150, 170, 90).WithAlpha(0.4f * opacity);
            DrawGlow(cloud.X, cloud.Y, 2 * cloud.Radius, 2 * cloud.Radius * GroundYScale, color, GroundFillOrder);
            DrawGroundRing(cloud.X, cloud.Y, cloud.Radius, GasRingPaleColor.WithAlpha(opacity));
        }
    }

    private sealed class PoisonCloud
    {
        /// <summary>The monster that the cloud follows, or null after its death.</summary>
        public Monster? Owner;
        public float X, Y, Radius, Lifetime, Age;
    }
}
