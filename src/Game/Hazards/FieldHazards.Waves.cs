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

// What comes over a whole region: storms, heat, poison, and the gas of elite monsters.
public sealed partial class FieldHazards
{
    private const float SandPeriod = 14, HeatPeriod = 16, WaveSec = 3, AnnounceSec = 1;
    private const float StormPush = 55, PoisonSec = 3, BannerSec = 2.6f;

    private static readonly Color GasGreen = C("#b8e070");
    private static readonly Color[] SporeBurst = Cols("#b8e070", "#d08aff", "#8ac850"), SporeDust = Cols("#b8e070", "#c890ff");

    private readonly List<EliteCloud> eliteClouds = [];

    /// <summary>How strong the wave is, 0 to 1.</summary>
    private float waveK;
    /// <summary>How hot the hero feels, 0 to 1.</summary>
    private float heat;
    /// <summary>For how long he is poisoned still.</summary>
    private float poison;
    /// <summary>What announced the last wave, which of them it was, and for how long that could be read.</summary>
    private string? warning;
    private (bool Hell, int Nth) announced = (false, -1);
    private float readFor;

    /// <summary>The wave that runs in this frame: "sand", "heat" or none.</summary>
    public string? Wave { get; private set; }

    /// <summary>A cloud of poison that follows a monster while it lives.</summary>
    public void AddEliteCloud(Monster owner, float rPx, float life)
    {
        var cloud = new EliteCloud { Owner = owner, X = owner.Position.X * CellPx, Y = owner.Position.Y * CellPx, R = rPx, Life = life };
        eliteClouds.Add(cloud);
        PuffPx(cloud.X, cloud.Y + 30, SporeBurst, 24, 1.27f * rPx, life: 0.7f, spread: 20, soft: true);
    }

    /// <summary>How far it is to the edge of the clouds of poison, in the world; less than 0 outside of them.</summary>
    internal float InCloud(Vector2 at)
    {
        var deepest = float.MinValue;
        foreach (var cloud in eliteClouds)
            deepest = MathF.Max(deepest, cloud.R / CellPx - Monster.FlatDistance(at, new Vector2(cloud.X, cloud.Y) / CellPx));
        return deepest;
    }

    private void StepWaves(Vector2 hero)
    {
        var region = field!.Region.Id;
        var hell = region == RegionId.Hell;
        if ((hell || region == RegionId.Desert) && !field.InCampArea(hero) && !BossFight.Fighting && field.Shrines is not { InCut: true })
            StepWave(hell);
        // He is where no wave comes.
        else if (warning != null) FieldHud.Instance?.EndBanner(warning);
        if (hell && inReach && HeroHealth.NearLava(world, hero)) heat = MathF.Min(1, heat + 3 * dt0);
    }

    private void StepWave(bool hell)
    {
        var period = hell ? HeatPeriod : SandPeriod;
        var ph = stT.GetCycleTime(period);
        var since = ph - (period - WaveSec);
        if (since <= -AnnounceSec) return;
        Warn((hell, stT.CountCycles(1.0 / period)), since <= 0);
        if (since <= 0) return;
        Wave = hell ? "heat" : "sand";
        waveK = MathF.Min(1, 3 * MathF.Min(since, period - ph));
        if (hell) heat = 1;
        if (heroDown) return;
        var proof = hell ? field!.Shrines is { HeatProof: true } : field!.Shrines is { SandProof: true };
        if (!hell) pushX += StormPush;
        if (!proof && Tick("wave", 0.5f)) DotDmg(4);
    }

    /// <summary>Takes the place of any other banner, and again when one cuts it short. Who comes in later feels the wave itself.</summary>
    private void Warn((bool Hell, int Nth) wave, bool ahead)
    {
        if (wave != announced)
        {
            if (!ahead) return;
            (announced, readFor) = (wave, 0);
            warning = wave.Hell ? TextIcon.Heat + Loc.Get("field_heatwave_soon") : TextIcon.Sand + Loc.Get("field_sandstorm_soon");
        }
        if (readFor >= FieldHud.ReadSec || FieldHud.Instance is not { } hud) return;
        if (hud.HasBanner && hud.bannerText?.Text == warning) readFor += dt0;
        else hud.Warning(warning!, BannerSec);
    }

    private void StepClouds()
    {
        for (var i = eliteClouds.Count - 1; i >= 0; i--)
        {
            var cloud = eliteClouds[i];
            cloud.T += dt0;
            // Its instance may soon be another monster: once it fell, the cloud stays where it is.
            if (cloud.Owner is { IsRunning: true, IsDead: false } owner) (cloud.X, cloud.Y) = (owner.Position.X * CellPx, owner.Position.Y * CellPx);
            else cloud.Owner = null;
            if (cloud.T >= cloud.Life)
            {
                eliteClouds.RemoveAt(i);
                continue;
            }
            if (inReach && Flat(cloud.X, cloud.Y) < cloud.R) poison = PoisonSec;
            if (Rand.Looks.RollChance(14 * dt0 * cloud.R / 110))
                Puff1(cloud.X + (Rand.Looks.NextShare - 0.5f) * 1.6f * cloud.R, cloud.Y + (Rand.Looks.NextShare - 0.5f) * 0.8f * cloud.R,
                    SporeDust, 10, up: 15, life: 1.2f, soft: true);
        }
    }

    private void StepPoison()
    {
        if (poison <= 0) return;
        poison -= dt0;
        if (!heroDown && Tick("poison", 0.5f)) DotDmg(2);
    }

    private void DrawClouds()
    {
        foreach (var cloud in eliteClouds)
        {
            if (!Shown(cloud.X, cloud.Y)) continue;
            var a = MathF.Min(1, cloud.T / 0.2f) * Math.Clamp(2 * (cloud.Life - cloud.T), 0, 1);
            Glow(cloud.X, cloud.Y, 2 * cloud.R, 2 * cloud.R * FY, Color.FromBytes(150, 170, 90).WithAlpha(0.4f * a), OrderBlob);
            Ring(cloud.X, cloud.Y, cloud.R, GasGreen.WithAlpha(a));
        }
    }

    private sealed class EliteCloud
    {
        public Monster? Owner;
        public float X, Y, R, Life, T;
    }
}
