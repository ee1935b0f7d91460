using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Icicles fly out like a star, again and again, each time turned by half a gap. Dashes show where they will go.</summary>
public sealed class EliteShards : EliteSkill
{
    private const int Rays = 8;
    private const float Turn = MathF.Tau / Rays / 2;

    public PixelShotArt? icicle;
    public float wind = 0.3f;
    /// <summary>Seconds for which the lines show, and between two rounds at least.</summary>
    public float preview = 0.4f, gap = 0.65f;
    public int rounds = 3, rageRounds = 4;
    public float speedPx = 360, lineLengthPx = 430;
    public float damage = 0.4f;
    public Color lineColor = Color.FromBytes(160, 220, 255);

    private Ph ph;
    private int n, total;
    private float strikeT;
    private BossPaint? paint;

    public EliteShards() => range = 6.5f;

    private enum Ph { Wind, Burst }

    public override MonsterAttackPose Pose => strikeT > 0 ? MonsterAttackPose.Strike : MonsterAttackPose.Windup;

    public override bool Winding => true;

    private float Pre => preview * W;

    private float Gap => MathF.Max(gap, Pre + 0.15f);

    public override void Begin(in MonsterSense s)
    {
        (ph, t, strikeT) = (Ph.Wind, 0, 0);
        GameSfx.Play("iceCast");
    }

    public override bool Tick(float dt, in MonsterSense s)
    {
        t += dt;
        strikeT -= dt;
        m.Animation = Monster.Anim.Skill;
        if (ph == Ph.Wind)
        {
            if (t >= wind) (ph, t, n, total) = (Ph.Burst, 0, 0, Rage ? rageRounds : rounds);
            return false;
        }
        if (n < total && t >= Pre + Gap * n) Fire();
        var line = (t - Gap * n) / Pre;
        if (n < total && line >= 0) DrawLines(MathF.Min(line, 1));
        else paint?.Clear();
        return n >= total && t >= Pre + Gap * total + 0.4f;
    }

    public override void Stop()
    {
        base.Stop();
        paint?.Clear();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        paint?.Object.Destroy();
    }

    /// <summary>Where the first of the next icicles goes, while the lines show it.</summary>
    internal float? Shown => ph == Ph.Burst && n < total && t >= Gap * n ? Angle(0) : null;

    private float Angle(int ray) => n * Turn + ray * MathF.Tau / Rays;

    private void Fire()
    {
        for (var i = 0; i < Rays && Shot() is { } shot; i++)
        {
            var (sin, cos) = MathF.SinCos(Angle(i));
            shot.Line(icicle, m.Position, 0.6f * LaunchZ, new Vector2(cos, sin), speedPx, false, Dmg(damage), 0, 0);
        }
        n++;
        strikeT = 0.25f;
        FieldFx.Instance?.Splash(m.Position, [lineColor, Color.White], 10);
        FieldFx.Shake(0.15f);
        GameSfx.Play("icicle");
    }

    /// <param name="k">How near the icicles are, 0 to 1.</param>
    private void DrawLines(float k)
    {
        paint ??= BossPaint.Create("EliteShardLines", GameField.Instance?.FxRoot ?? Object);
        paint.BeginFrame();
        var from = paint.Px(m.Position);
        for (var i = 0; i < Rays; i++)
        {
            var to = from + Flat(Angle(i)) * lineLengthPx;
            paint.Floor.DashLine(from.X, from.Y, to.X, to.Y, 5, lineColor.WithAlpha(0.25f + 0.55f * k), 16, 11);
        }
        paint.EndFrame();
    }
}
