using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;
using static Lampwarren.Game.World.FieldShrineMaps;

namespace Lampwarren.Game.Shrines.Hell;

/// <summary>The first hall of the last site of hell. It has four waves of monsters, and a door that opens when all of them are beaten.</summary>
internal sealed class HellWaves(FieldShrines shrines, GameField field, HellDoors doors) : ShrinePuzzle(shrines, field)
{
    /// <summary>The doors that open when all waves are beaten.</summary>
    private const int HallDoorsGroupIndex = 1;
    private const int HallRoomIndex = 1;
    private const float PauseBeforeFirstWaveSeconds = 0.8f;
    private const float WavePauseSeconds = 1.4f;

    private static readonly (string Monster, bool IsElite)[][] Waves =
    [
        [("Imp", false), ("Imp", false), ("Imp", false)],
        [("Ash", false), ("Ash", false), ("Salamander", false), ("Salamander", false)],
        [("Ghost", false), ("Ghost", false), ("Imp", false), ("Imp", false), ("Volcano", false)],
        [("Ash", true), ("Salamander", false), ("Salamander", false), ("Imp", false), ("Imp", false)],
    ];

    private static readonly Vector2[] SpawnPositions =
        [new(3.5f, 14.5f), new(16.5f, 14.5f), new(3.5f, 5.5f), new(16.5f, 5.5f), new(9.5f, 5.4f), new(3.5f, 10), new(16.5f, 10)];

    private static readonly Color WaveTextColor = Color.Parse("#ffb070"), WaveBeatenTextColor = Color.Parse("#ffe0c0"), FlameColor = Color.Parse("#ff8a3a");

    private readonly HellSite site = HellGet("h3")!;

    private readonly MonsterWave wave = new(field.Spawner);
    private int beatenWaveCount;
    private float pauseSecondsLeft;
    private bool isRunning;

    /// <summary>Starts the waves when the hero enters the hall. Stops them when he faints or goes far away.</summary>
    public override void Update(float dt)
    {
        if (!isRunning)
        {
            var here = CellPos.FromPoint(HeroPosition);
            // The doors of the hall open after the last wave. Then the waves never come again.
            if (IsHeroDown || !InRoom(site.Rooms[HallRoomIndex], here.X - site.X0, here.Y - site.Y0) || doors.IsOpen(site, HallDoorsGroupIndex)) return;
            (isRunning, beatenWaveCount, pauseSecondsLeft) = (true, 0, PauseBeforeFirstWaveSeconds);
            FieldHud.Instance?.Banner(Loc.Get("shrine_h3_waves"), seconds: 2.4f);
            GameSfx.Play("roar", volume: 1.2f);
        }
        else if (IsHeroDown || !HellPacks.IsInOrNear(site, HeroPosition))
        {
            wave.RemoveMonsters();
            isRunning = false;
        }
        else if (pauseSecondsLeft > 0)
        {
            pauseSecondsLeft -= dt;
            if (pauseSecondsLeft <= 0) SpawnWave();
        }
        else if (wave.IsBeaten)
        {
            OnWaveBeaten();
        }
        else if (wave.IsGone)
        {
            // The monsters have vanished without being beaten, so the same wave comes again.
            SpawnWave();
        }
    }

    private void SpawnWave()
    {
        wave.RemoveMonsters();
        // Begin at a random position, and take every third one from there. This spreads the monsters over the hall.
        var first = Rand.Gameplay.NextInt(0, SpawnPositions.Length);
        for (var i = 0; i < Waves[beatenWaveCount].Length; i++)
        {
            var (monster, isElite) = Waves[beatenWaveCount][i];
            var at = new Vector2(site.X0, site.Y0) + SpawnPositions[(first + 3 * i) % SpawnPositions.Length]
                + new Vector2(Rand.Gameplay.NextFloat(-0.6f, 0.6f), Rand.Gameplay.NextFloat(-0.6f, 0.6f));
            SpawnBurst(at + new Vector2(0, 0.4f), FlameColor, count: 10);
            wave.SpawnMonster(monster, isElite, RegionId.Hell, at);
        }
        ShowText(HeroPosition + new Vector2(0, 2.6f), Loc.Get("shrine_wave_n", beatenWaveCount + 1, Waves.Length), WaveTextColor);
    }

    private void OnWaveBeaten()
    {
        wave.RemoveMonsters();
        beatenWaveCount++;
        FieldFx.Shake(seconds: 0.2f);
        GameSfx.Play("hitBig");
        if (beatenWaveCount < Waves.Length)
        {
            ShowText(HeroPosition + new Vector2(0, 2.6f), Loc.Get("shrine_wave_clear", beatenWaveCount, Waves.Length), WaveBeatenTextColor);
            pauseSecondsLeft = WavePauseSeconds;
            return;
        }
        isRunning = false;
        doors.Open(site, HallDoorsGroupIndex);
        FieldHud.Instance?.Banner(Loc.Get("shrine_h3_clear"), seconds: 2.6f);
    }
}
