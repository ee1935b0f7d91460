using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Bench.Speed;

/// <summary>"HazardSpeed [ROUNDS]" measures what hazards cost in each region: frames without any, with four of them, and in a storm.</summary>
[Command("HazardSpeed")]
public static class HazardBenchmark
{
    /// <summary>Seconds on the hazards' own clock: when there is no storm, and when each kind of storm is at its height.</summary>
    private const float NoStormClockSeconds = 5, SandstormPeakClockSeconds = 12, HeatWavePeakClockSeconds = 14;

    private static readonly (string Name, float CellX, float CellY, string[] HazardKinds)[] Places =
    [
        ("moss", 1000, 1110, ["vine", "spore", "gas"]), ("hive", 1000, 1200, ["honey"]), ("desert", 1000, 880, ["sand"]),
        ("ice", 700, 1000, ["thin", "roll", "statue"]), ("crystal", 1300, 1000, ["tower"]), ("hell", 1000, 700, ["vent"]),
    ];

    public static void Run(string[] args)
    {
        var rounds = args.Length > 0 ? int.Parse(args[0]) : 2;
        using var stage = new Offscreen();
        var field = CavePictures.OpenField(seed: 7, isDark: true);
        field.Spawner!.IsEnabled = false;
        LightPictures.EquipLantern(LanternBalance.Basic);
        stage.DrawFrame();
        var hazards = field.Hazards!;
        var hazardPictures = field.Object.Find("VentPaint")!;
        foreach (var (name, x, y, kinds) in Places)
        {
            LightPictures.CarveCave(field, x, y);
            field.Teleport(new Vector2(x, y));
            for (var i = 0; i < 30; i++) stage.DrawFrame();
            // Place four hazards around the hero, of all kinds of the region in turn.
            for (var i = 0; i < 4; i++) hazards.DebugPlace(kinds[i % kinds.Length], new Vector2(i % 2 * 4 - 2, i / 2 * 4 - 2));
            for (var i = 0; i < 30; i++) stage.DrawFrame();
            var stormTime = name == "hell" ? HeatWavePeakClockSeconds : SandstormPeakClockSeconds;
            var (withoutHazards, withHazards, inStorm) = (0.0, 0.0, 0.0);
            for (var i = 0; i < rounds; i++)
            {
                withoutHazards += CaveBenchmark.MeasureCpuMsPerFrame(() => Draw(hasHazards: false, NoStormClockSeconds)) / rounds;
                withHazards += CaveBenchmark.MeasureCpuMsPerFrame(() => Draw(hasHazards: true, NoStormClockSeconds)) / rounds;
                inStorm += CaveBenchmark.MeasureCpuMsPerFrame(() => Draw(hasHazards: true, stormTime)) / rounds;
            }
            Console.WriteLine($"{name,-8} {withoutHazards:0.0} ms of processor time without hazards, {withHazards:0.0} with them"
                + (name is "desert" or "hell" ? $", {inStorm:0.0} in a storm" : ""));
        }

        void Draw(bool hasHazards, float startTime)
        {
            hazards.IsEnabled = hazardPictures.IsActive = hasHazards;
            // Play the same half second again and again. So the hazards move, but no storm begins or ends.
            hazards.Time = new Instant(startTime + hazards.Time.GetSecondsInCycle(0.5f));
            field.HeroHealth!.SetMax(1_000_000, fill: true);
            stage.DrawFrame();
        }
    }
}
