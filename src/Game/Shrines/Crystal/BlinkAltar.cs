using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.World;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Crystal;

/// <summary>Every third blow sends it to another pedestal, and crystals burst from the ground where it stood.</summary>
internal sealed class BlinkAltar(FieldShrines shrines, GameField field, FieldShrineMaps.Map map) : Altar(shrines, field, map, 9)
{
    private const int BlinkEvery = 3;
    private const float GoneSec = 0.8f, BackSec = 1.1f, SpikeWarn = 0.6f, SpikeEnd = 1.8f, SpikeR = 1.6f, SpikeDmg = 12;

    private static readonly Color SpikeFill = new(0.863f, 0.627f, 1), SpikeRim = new(1, 0.784f, 1);

    /// <summary>Where the crystals of one burst stand, the far ones first.</summary>
    private static readonly (Vector2 Off, bool Flip)[] Crystals = [.. Around(9, 65, 0).Concat(Around(15, 125, 0.2f)).OrderByDescending(static c => c.Off.Y)];

    private readonly List<Spike> spikes = [];
    private int ped, hits;
    private Blink? blink;

    public override bool CanHit => base.CanHit && blink == null;

    protected override Vector2 Pos => M.P(FieldShrineMaps.AltarPeds[ped]);

    public override void Reset()
    {
        base.Reset();
        (ped, hits) = (0, 0);
    }

    protected override (string Rig, Vector2[] At) Escort => ("Crayfish", [new(3.2f, 8.2f), new(11.8f, 8.2f)]);

    protected override void OnHit()
    {
        if (++hits < BlinkEvery) return;
        hits = 0;
        var to = (ped + Rand.Rules.NextInt(1, FieldShrineMaps.AltarPeds.Length)) % FieldShrineMaps.AltarPeds.Length;
        blink = new Blink(Pos, to);
        spikes.Add(new Spike(Pos));
        GameSfx.Play("magic", 0.8f);
    }

    protected override void Fight(float dt)
    {
        if (blink != null)
        {
            blink.T += dt;
            if (blink.T >= GoneSec && ped != blink.To) (ped, Flash) = (blink.To, 0.2f);
            if (blink.T >= BackSec) blink = null;
        }
        for (var i = spikes.Count - 1; i >= 0; i--)
        {
            var spike = spikes[i];
            spike.T += dt;
            if (spike.T >= SpikeWarn && !spike.Struck)
            {
                spike.Struck = true;
                FieldFx.Shake(0.12f);
                Burst(spike.At + new Vector2(0, 0.3f), Spark, 12);
                HurtWithin(spike.At, SpikeR, SpikeDmg);
            }
            if (spike.T >= SpikeEnd) spikes.RemoveAt(i);
        }
    }

    protected override void Rest()
    {
        spikes.Clear();
        blink = null;
    }

    /// <summary>Those that are left until it jumps.</summary>
    protected override bool IsBright(int pip) => pip / BlinkEvery == (Hp - 1) / BlinkEvery;

    protected override void DrawGround(BossPaint paint)
    {
        for (var i = 0; i < FieldShrineMaps.AltarPeds.Length; i++)
        {
            if (i == ped) continue;
            var at = M.P(FieldShrineMaps.AltarPeds[i]) * CellPx;
            var on = paint.Actor(at.X, at.Y);
            DrawPedestal(on, at.X, at.Y);
            if (blink?.To == i) on.Glow(at.X, at.Y + 30, 90, BlinkLight, 0.5f);
        }
        foreach (var spike in spikes)
        {
            if (spike.Struck) continue;
            var (x, y, r) = (spike.At.X * CellPx, spike.At.Y * CellPx, SpikeR * CellPx);
            paint.Floor.Zone(x, y, 0, r, SpikeFill.WithAlpha(0.15f + 0.25f * spike.T / SpikeWarn));
            paint.Floor.StrokeZone(x, y, r, 5, SpikeRim.WithAlpha(0.5f + 0.4f * Time.GetWave(30)));
        }
    }

    protected override void DrawBody(BossPaint.Layer on, float x, float y)
    {
        if (blink == null || ped == blink.To)
        {
            base.DrawBody(on, x, y);
            return;
        }
        var left = 1 - blink.T / GoneSec;
        DrawPedestal(on, x, y);
        on.Thing(Picture, "altar", x, y, left);
        on.Glow(x, y + 0.52f * Height, 160, Pale, 0.6f * left);
    }

    protected override void DrawAbove(BossPaint.Layer over)
    {
        foreach (var spike in spikes)
        {
            var grown = MathF.Min(1, 7 * (spike.T - SpikeWarn));
            if (grown <= 0.05f) continue;
            foreach (var (off, flip) in Crystals)
                over.Thing("Field/crystal-altar-spike", "cspike", spike.At.X * CellPx + off.X, spike.At.Y * CellPx + off.Y, 2 * (SpikeEnd - spike.T),
                    scale: grown, flip: flip);
        }
        if (blink is not { T: >= 0.5f and < 1 }) return;
        // Its light flies ahead in a bow.
        var way = 2 * (blink.T - 0.5f);
        var at = (Vector2.Lerp(blink.From, M.P(FieldShrineMaps.AltarPeds[blink.To]), way) + new Vector2(0, 1.2f)) * CellPx;
        at.Y += 120 * MathF.Sin(MathF.PI * way);
        over.Glow(at.X, at.Y, 110, BlinkLight, 0.7f);
        over.Rect(Snap(at.X) - 10, Snap(at.Y) - 10, 20, 20, Color.White);
    }

    private static void DrawPedestal(BossPaint.Layer on, float x, float y) => on.Thing("Field/crystal-altar-ped", "altar-ped", x, y);

    private static IEnumerable<(Vector2 Off, bool Flip)> Around(int n, float r, float from) => Enumerable.Range(0, n).Select(i =>
    {
        var (sin, cos) = MathF.SinCos(from + MathF.Tau * i / n);
        return (new Vector2(r * cos, r * FloorY * sin), i % 2 == 1);
    });

    /// <summary>It jumps.</summary>
    private sealed class Blink(Vector2 from, int to)
    {
        public float T;
        public Vector2 From => from;
        public int To => to;
    }

    /// <summary>Crystals that burst from the ground.</summary>
    private sealed class Spike(Vector2 at)
    {
        public float T;
        public bool Struck;
        public Vector2 At => at;
    }
}
