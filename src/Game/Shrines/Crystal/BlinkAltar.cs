/*
 * Runs a fight in which the altar moves between pedestals and can be hit only between moves. The
 * base class counts down Hp and calls OnHit, which on every third hit creates a Jump and leaves a
 * Spike at the old spot. UpdateFight ages both, and the drawing methods read the same ages, so
 * picture and damage share one clock. Position follows the pedestal index, so the hit point and
 * the bursts move with it.
 */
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
    private const int HitsPerJump = 3;
    /// <summary>
    /// Times are seconds since the third hit, and the radius is in cells. The spikes strike at 0.6,
    /// the altar changes pedestals at 0.8 and can be hit again at 1.1, and the last crystals vanish
    /// at 1.8.
    /// </summary>
    private const float VanishTime = 0.8f, JumpTime = 1.1f, SpikeWarnTime = 0.6f, SpikeEndTime = 1.8f, SpikeRadius = 1.6f, SpikeDamage = 12;

    private static readonly Color SpikeFill = new(0.863f, 0.627f, 1), SpikeRim = new(1, 0.784f, 1);

    /// <summary>Where the crystals of one burst stand, the far ones first.</summary>
    private static readonly (Vector2 Off, bool Flip)[] CrystalOffsets = [.. CreateCrystalRing(9, 65, 0).Concat(CreateCrystalRing(15, 125, 0.2f)).OrderByDescending(static c => c.Off.Y)];

    private readonly List<Spike> spikes = [];
    private int pedestal, hitsSinceJump;
    private Jump? jump;

    public override bool CanHit => base.CanHit && jump == null;

    protected override Vector2 Position => Map.P(FieldShrineMaps.AltarPeds[pedestal]);

    /// <summary>
    /// EndFight keeps the pedestal and the hit count, so they are set back here.
    /// </summary>
    public override void Reset()
    {
        base.Reset();
        (pedestal, hitsSinceJump) = (0, 0);
    }

    protected override (string Rig, Vector2[] At) Escort => ("Crayfish", [new(3.2f, 8.2f), new(11.8f, 8.2f)]);

    protected override void OnHit()
    {
        if (++hitsSinceJump < HitsPerJump) return;
        hitsSinceJump = 0;
        // The offset starts at 1, and the modulo wraps past the last pedestal to the first.
        var to = (pedestal + Rand.Rules.NextInt(1, FieldShrineMaps.AltarPeds.Length)) % FieldShrineMaps.AltarPeds.Length;
        // Jump and Spike must store the old position now, because Position changes as soon as the
        // pedestal does.
        jump = new Jump(Position, to);
        spikes.Add(new Spike(Position));
        GameSfx.Play("magic", 0.8f);
    }

    protected override void UpdateFight(float dt)
    {
        if (jump != null)
        {
            jump.Age += dt;
            // The check on the pedestal lets the flash start only once. This comes before the jump
            // is cleared, so even one long frame still moves the altar.
            if (jump.Age >= VanishTime && pedestal != jump.To) (pedestal, FlashTime) = (jump.To, 0.2f);
            if (jump.Age >= JumpTime) jump = null;
        }
        // Goes backwards because RemoveAt shifts the later items.
        for (var i = spikes.Count - 1; i >= 0; i--)
        {
            var spike = spikes[i];
            spike.Age += dt;
            // Hurts only at the moment of the burst. A hero who steps in later takes no damage.
            if (spike.Age >= SpikeWarnTime && !spike.HasHit)
            {
                spike.HasHit = true;
                FieldFx.Shake(0.12f);
                SpawnBurst(spike.Position + new Vector2(0, 0.3f), Spark, 12);
                HurtHeroWithin(spike.Position, SpikeRadius, SpikeDamage);
            }
            if (spike.Age >= SpikeEndTime) spikes.RemoveAt(i);
        }
    }

    protected override void EndFight()
    {
        // Spikes that have not burst yet are dropped, so they can't hurt the hero after the fight.
        spikes.Clear();
        jump = null;
    }

    /// <summary>Those that are left until it jumps.</summary>
    protected override bool IsBright(int pip) => pip / HitsPerJump == (Hp - 1) / HitsPerJump;

    protected override void DrawGround(BossPaint paint)
    {
        for (var i = 0; i < FieldShrineMaps.AltarPeds.Length; i++)
        {
            // DrawBody takes care of the altar's own pedestal.
            if (i == pedestal) continue;
            var at = Map.P(FieldShrineMaps.AltarPeds[i]) * CellPx;
            var on = paint.Actor(at.X, at.Y);
            DrawPedestal(on, at.X, at.Y);
            if (jump?.To == i) on.Glow(at.X, at.Y + 30, 90, BlinkLight, 0.5f);
        }
        foreach (var spike in spikes)
        {
            if (spike.HasHit) continue;
            var (x, y, r) = (spike.Position.X * CellPx, spike.Position.Y * CellPx, SpikeRadius * CellPx);
            paint.Floor.Zone(x, y, 0, r, SpikeFill.WithAlpha(0.15f + 0.25f * spike.Age / SpikeWarnTime));
            paint.Floor.StrokeZone(x, y, r, 5, SpikeRim.WithAlpha(0.5f + 0.4f * Time.GetWave(30)));
        }
    }

    protected override void DrawBody(BossPaint.Layer on, float x, float y)
    {
        if (jump == null || pedestal == jump.To)
        {
            base.DrawBody(on, x, y);
            return;
        }
        // Falls from 1 to 0 until the pedestal changes, for example 0.5 after 0.4 seconds.
        var left = 1 - jump.Age / VanishTime;
        DrawPedestal(on, x, y);
        on.StandingSprite(SpriteName, "altar", x, y, left);
        on.Glow(x, y + 0.52f * Height, 160, Pale, 0.6f * left);
    }

    protected override void DrawAbove(BossPaint.Layer over)
    {
        foreach (var spike in spikes)
        {
            // Negative during the warning, and full size about 0.14 seconds after the burst. The
            // opacity below drops under 1 from 1.3 seconds on.
            var grown = MathF.Min(1, 7 * (spike.Age - SpikeWarnTime));
            if (grown <= 0.05f) continue;
            foreach (var (off, flip) in CrystalOffsets)
                over.StandingSprite("Field/crystal-altar-spike", "cspike", spike.Position.X * CellPx + off.X, spike.Position.Y * CellPx + off.Y, 2 * (SpikeEndTime - spike.Age),
                    scale: grown, flip: flip);
        }
        if (jump is not { Age: >= 0.5f and < 1 }) return;
        // Its light flies ahead in a bow.
        var way = 2 * (jump.Age - 0.5f);
        var at = (Vector2.Lerp(jump.From, Map.P(FieldShrineMaps.AltarPeds[jump.To]), way) + new Vector2(0, 1.2f)) * CellPx;
        at.Y += 120 * MathF.Sin(MathF.PI * way);
        over.Glow(at.X, at.Y, 110, BlinkLight, 0.7f);
        over.Rect(SnapToArtPixel(at.X) - 10, SnapToArtPixel(at.Y) - 10, 20, 20, Color.White);
    }

    private static void DrawPedestal(BossPaint.Layer on, float x, float y) => on.StandingSprite("Field/crystal-altar-ped", "altar-ped", x, y);

    private static IEnumerable<(Vector2 Off, bool Flip)> CreateCrystalRing(int n, float r, float from) => Enumerable.Range(0, n).Select(i =>
    {
        // Spreads n crystals evenly from the start angle, so 9 of them stand 40 degrees apart.
        var (sin, cos) = MathF.SinCos(from + MathF.Tau * i / n);
        return (new Vector2(r * cos, r * GroundYScale * sin), i % 2 == 1);
    });

    /// <summary>It jumps.</summary>
    private sealed class Jump(Vector2 from, int to)
    {
        public float Age;
        public Vector2 From => from;
        public int To => to;
    }

    /// <summary>Crystals that burst from the ground.</summary>
    private sealed class Spike(Vector2 at)
    {
        public float Age;
        public bool HasHit;
        public Vector2 Position => at;
    }
}
