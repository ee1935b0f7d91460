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

/// <summary>No blow reaches it. It calls guards, wave after wave, and each wave that falls takes a hit point.</summary>
internal sealed class GuardAltar(FieldShrines shrines, GameField field, FieldShrineMaps.Map map) : Altar(shrines, field, map, Waves.Length)
{
    private const float WavePause = 1.4f;
    private const char Golem = 'g';

    /// <summary>A bug or a golem for each letter.</summary>
    private static readonly string[] Waves = ["ccc", "cccc", "gcc", "ccccc", "ggcc"];

    private static readonly Vector2[] BugPositions = [new(4.2f, 11.4f), new(10.8f, 11.4f), new(3.2f, 8.4f), new(11.8f, 8.4f), new(5.4f, 6.4f), new(9.6f, 6.4f)],
        GolemPositions = [new(7.5f, 12.4f), new(7.5f, 6.1f)];

    private static readonly Color WaveText = Color.Parse("#ffb0d0"), ClearText = Color.Parse("#fff0ff"), Shield = new(0.69f, 0.502f, 1),
        ShieldDot = new(0.941f, 0.863f, 1);

    private readonly MonsterWave wave = new(field.Spawner);
    private float pauseLeft;

    public override bool CanHit => false;

    protected override object? GuardOwner => wave;

    protected override void OnFightStarted() => SpawnWave();

    protected override void UpdateFight(float dt)
    {
        if (pauseLeft > 0)
        {
            pauseLeft -= dt;
            if (pauseLeft <= 0) SpawnWave();
            return;
        }
        if (!wave.IsGone) return;
        if (!wave.IsBeaten)
        {
            SpawnWave();
            return;
        }
        wave.End();
        Hp--;
        FlashTime = 0.25f;
        FieldFx.Shake(0.3f);
        GameSfx.Play("hitBig");
        SpawnBurst(Position + new Vector2(0, 1.2f), Pale, 24);
        if (Hp < 1)
        {
            Break();
            return;
        }
        ShowText(Position + new Vector2(0, 3.2f), Loc.Get("shrine_wave_clear", MaxHp - Hp, MaxHp), ClearText);
        pauseLeft = WavePause;
    }

    /// <summary>Whoever comes back meets the same wave again.</summary>
    protected override void EndFight()
    {
        if (!IsBroken) wave.End();
        pauseLeft = 0;
    }

    protected override void DrawBody(BossPaint.Layer on, float x, float y)
    {
        base.DrawBody(on, x, y);
        var r = MathF.Max(0.58f * Height, 102);
        var middle = y + 0.45f * Height;
        on.Oval(x, middle, r, 1.05f * r, Shield.WithAlpha(0.22f * (0.55f + 0.15f * Time.GetWave(3)) + 0.1f));
        for (var i = 0; i < 40; i++)
        {
            var angle = Time.GetAngle(0.3f) + MathF.Tau * i / 40;
            var (sin, cos) = MathF.SinCos(angle);
            on.Rect(SnapToArtPixel(x + r * cos), SnapToArtPixel(middle + 1.05f * r * sin), 5, 5, ShieldDot.WithAlpha(Math.Clamp(0.5f + 0.4f * Time.GetWave(4, 3 * angle), 0, 1)));
        }
    }

    private void SpawnWave()
    {
        wave.End();
        var n = MaxHp - Hp;
        for (var i = 0; i < Waves[n].Length; i++)
        {
            var golem = Waves[n][i] == Golem;
            var at = Map.P(golem ? GolemPositions[i % GolemPositions.Length] : BugPositions[(2 * n + i) % BugPositions.Length]);
            SpawnBurst(at + new Vector2(0, 0.4f), Shard, 14);
            FieldFx.Instance?.Chips(at, Chips, 6);
            wave.Call(golem ? "Golem" : "Cbug", golem, RegionId.Crystal, at);
        }
        FieldFx.Shake(0.2f);
        GameSfx.Play("clank", 0.7f);
        ShowText(RoomCenter + new Vector2(0, 3.4f), Loc.Get("shrine_guard_wave", n + 1, MaxHp), WaveText);
    }
}
