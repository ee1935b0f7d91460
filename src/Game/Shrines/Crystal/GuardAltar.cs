using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Crystal;

/// <summary>An altar that can't be hit. It calls guards in waves, and loses a hit point for each wave that the hero beats.</summary>
internal sealed class GuardAltar(FieldShrines shrines, GameField field, FieldShrineMaps.Map map) : Altar(shrines, field, map, WaveMonsterLetters.Length)
{
    private const float WavePauseSeconds = 1.4f;
    private const char Golem = 'g';

    /// <summary>The monsters of each wave: "c" is a bug, and "g" is a golem.</summary>
    private static readonly string[] WaveMonsterLetters = ["ccc", "cccc", "gcc", "ccccc", "ggcc"];

    private static readonly Vector2[] BugPositions = [new(4.2f, 11.4f), new(10.8f, 11.4f), new(3.2f, 8.4f), new(11.8f, 8.4f), new(5.4f, 6.4f), new(9.6f, 6.4f)],
        GolemPositions = [new(7.5f, 12.4f), new(7.5f, 6.1f)];

    private static readonly Color WaveTextColor = Color.Parse("#ffb0d0"), WaveBeatenTextColor = Color.Parse("#fff0ff"), ShieldColor = new(0.69f, 0.502f, 1),
        ShieldDotColor = new(0.941f, 0.863f, 1);

    private readonly MonsterWave wave = new(field.Spawner);
    private float pauseSecondsLeft;

    public override bool CanHit => false;

    protected override MonsterWave? GuardWave => wave;

    protected override void OnFightStarted() => SpawnWave();

    protected override void UpdateFight(float dt)
    {
        if (pauseSecondsLeft > 0)
        {
            pauseSecondsLeft -= dt;
            if (pauseSecondsLeft <= 0) SpawnWave();
            return;
        }
        if (!wave.IsGone) return;
        // If the monsters are gone without being beaten, the same wave comes again.
        if (!wave.IsBeaten)
        {
            SpawnWave();
            return;
        }
        // Each beaten wave costs the altar a hit point.
        wave.RemoveMonsters();
        Hp--;
        FlashSecondsLeft = 0.25f;
        FieldFx.Shake(seconds: 0.3f);
        GameSfx.Play("hitBig");
        SpawnBurst(Position + new Vector2(0, 1.2f), PaleColor, count: 24);
        if (Hp < 1)
        {
            Break();
            return;
        }
        ShowText(Position + new Vector2(0, 3.2f), Loc.Get("shrine_wave_clear", MaxHp - Hp, MaxHp), WaveBeatenTextColor);
        pauseSecondsLeft = WavePauseSeconds;
    }

    protected override void EndFight()
    {
        // If the hero comes back, the same wave starts again.
        if (!IsBroken) wave.RemoveMonsters();
        pauseSecondsLeft = 0;
    }

    protected override void DrawBody(BossPaint.Layer layer, float x, float y)
    {
        base.DrawBody(layer, x, y);
        // A pale shield with a ring of turning dots covers the altar, because it can't be hit. Its opacity pulses between 19 % and 25 %.
        var r = MathF.Max(0.58f * SpriteHeightPx, 102);
        var middle = y + 0.45f * SpriteHeightPx;
        layer.Oval(x, middle, r, 1.05f * r, ShieldColor.WithAlpha(0.22f * (0.55f + 0.15f * Time.GetWave(radiansPerSecond: 3)) + 0.1f));
        for (var i = 0; i < 40; i++)
        {
            var angle = Time.GetAngle(radiansPerSecond: 0.3f) + MathF.Tau * i / 40;
            var (sin, cos) = MathF.SinCos(angle);
            var color = ShieldDotColor.WithAlpha(Math.Clamp(0.5f + 0.4f * Time.GetWave(radiansPerSecond: 4, offset: 3 * angle), 0, 1));
            layer.DrawRect(SnapToArtPixel(x + r * cos), SnapToArtPixel(middle + 1.05f * r * sin), 5, 5, color);
        }
    }

    private void SpawnWave()
    {
        wave.RemoveMonsters();
        // The altar loses a hit point for each beaten wave, so the lost points are the index of the next wave.
        var number = MaxHp - Hp;
        for (var i = 0; i < WaveMonsterLetters[number].Length; i++)
        {
            var isGolem = WaveMonsterLetters[number][i] == Golem;
            // Each wave begins with other positions, so that the bugs don't always come from the same side. Map.P converts them to positions in the world.
            var at = Map.P(isGolem ? GolemPositions[i % GolemPositions.Length] : BugPositions[(2 * number + i) % BugPositions.Length]);
            SpawnBurst(at + new Vector2(0, 0.4f), ShardColor, count: 14);
            FieldFx.Instance?.Chips(at, ChipColors, count: 6);
            wave.SpawnMonster(isGolem ? "Golem" : "Cbug", elite: isGolem, RegionId.Crystal, at);
        }
        FieldFx.Shake(seconds: 0.2f);
        GameSfx.Play("clank", volume: 0.7f);
        ShowText(RoomCenter + new Vector2(0, 3.4f), Loc.Get("shrine_guard_wave", number + 1, MaxHp), WaveTextColor);
    }
}
