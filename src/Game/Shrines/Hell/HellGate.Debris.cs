using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Hell;

// What flies when it bursts: glowing pieces that bounce once, dust and sparks.
internal sealed partial class HellGate
{
    private const float Heavy = 1150, SparkFall = 700, Drag = 2.2f;

    private static readonly Color DustColor = Color.Parse("#6e5a54");

    private readonly List<Chunk> chunks = [];
    private readonly List<Bit> sparks = [], dusts = [];

    protected override void Throw(List<GatePiece> all)
    {
        chunks.Clear();
        sparks.Clear();
        dusts.Clear();
        var (foot, r) = (At * CellPx, Rand.Looks);
        foreach (var (s, at, w, side, up) in all)
        {
            chunks.Add(new Chunk
            {
                S = s, At = foot + at, W = w, Turn = r.NextFloat(-4, 4) * (MathF.Abs(side) + 0.5f), Floor = foot.Y - r.NextFloat(10, 70),
                Speed = new(r.NextFloat(-70, 70) + 320 * side, 180 * r.NextShare + 380 * up + 160),
            });
        }
        for (var i = 0; i < 10; i++)
        {
            var side = (r.NextShare + i) / 5 - 1;
            dusts.Add(new Bit
            {
                At = foot + new Vector2(200 * side, r.NextFloat(10, 110)), Speed = new(side * r.NextFloat(90, 200), r.NextFloat(20, 70)),
                R = r.NextFloat(55, 90), Life = r.NextFloat(1.2f, 1.9f),
            });
        }
        for (var i = 0; i < 46; i++)
        {
            var (sin, cos) = MathF.SinCos(r.NextFloat(0, MathF.PI));
            sparks.Add(new Bit
            {
                At = foot + new Vector2(r.NextFloat(-180, 180), r.NextFloat(20, 260)), Speed = new(cos * r.NextFloat(120, 520), sin * r.NextFloat(200, 620)),
                Life = r.NextFloat(0.8f, 1.8f),
            });
        }
    }

    protected override void StepPieces(float dt)
    {
        foreach (var chunk in chunks)
        {
            if (chunk.Hits >= 2) continue;
            chunk.At += chunk.Speed * dt;
            chunk.R += chunk.Turn * dt;
            chunk.Speed.Y -= Heavy * dt;
            if (chunk.Speed.Y >= 0 || chunk.At.Y > chunk.Floor) continue;
            chunk.At.Y = chunk.Floor;
            chunk.Turn *= 0.4f;
            chunk.Speed = new(0.55f * chunk.Speed.X, ++chunk.Hits == 1 ? -0.32f * chunk.Speed.Y : 0);
        }
        foreach (var dust in dusts)
        {
            dust.Fly(dt);
            dust.Speed *= MathF.Exp(-Drag * dt);
        }
        foreach (var spark in sparks)
        {
            spark.Fly(dt);
            spark.Speed.Y -= SparkFall * dt;
        }
    }

    private void DrawDebris(BossPaint.Layer over, float t)
    {
        foreach (var dust in dusts)
        {
            var age = dust.T / dust.Life;
            if (age < 1) over.Glow(dust.At.X, dust.At.Y, dust.R * (1 + 1.4f * age), DustColor, 0.5f * (1 - age) * MathF.Min(1, 6 * age));
        }
        // At first they glow from the heat.
        var (heat, left) = (1 - Math.Clamp((t - BreakSec) / 0.45f, 0, 1), EndSec - t);
        var color = new Color(1, 1 - 0.38f * heat, 1 - 0.58f * heat, Math.Clamp(1.5f * left, 0, 1));
        foreach (var chunk in chunks)
            over.Sprite(chunk.S, chunk.At.X, chunk.At.Y, chunk.W * (0.55f + 0.45f * Math.Clamp(left / 0.6f, 0, 1)), color, chunk.R, anchorY: 0.5f);
        foreach (var spark in sparks)
        {
            var age = spark.T / spark.Life;
            if (age >= 1) continue;
            var hot = BossPaint.Rgba(255, 230 - 140 * age, 150 - 110 * age, 1 - age);
            over.Glow(spark.At.X + 3.75f, spark.At.Y + 3.75f, 14, hot, 0.35f * (1 - age));
            over.Rect(Snap(spark.At.X), Snap(spark.At.Y), 7.5f, 7.5f, hot);
        }
        var flash = 1 - (t - BreakSec) / 0.4f;
        if (flash <= 0) return;
        var (x, y) = (At.X * CellPx, At.Y * CellPx + 90);
        over.Glow(x, y, 340, Ember, 0.75f * flash * flash);
        over.Glow(x, y, 160, Color.White, 0.9f * flash * flash);
        Gleam(x, y, Ember, 1.4f * flash * flash);
    }

    private sealed class Chunk
    {
        public required Sprite S;
        public Vector2 At, Speed;
        /// <summary>Where it lands.</summary>
        public float Floor;
        public float W, R, Turn;
        public int Hits;
    }

    /// <summary>A spark or a cloud of dust.</summary>
    private sealed class Bit
    {
        public Vector2 At, Speed;
        public float R, T, Life;

        public void Fly(float dt)
        {
            T += dt;
            At += Speed * dt;
        }
    }
}
