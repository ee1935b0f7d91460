using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Shrines.Blessing;
using Lampwarren.Game.World;
using static Lampwarren.Game.Hazards.FieldHazards;

namespace Lampwarren.Game.Shrines.Frost;

/// <summary>A heart of ice among statues that blows turn. It wakes when all of them look at it.</summary>
internal sealed partial class FrostShrines : ShrineChain
{
    /// <summary>The statues of a shrine don't breathe at once.</summary>
    private const float BreathDelay = 0.9f;

    /// <summary>Where each facing looks: right, down, left, up.</summary>
    private static readonly float[] FacingAngles = [0, -MathF.PI / 2, MathF.PI, MathF.PI / 2];

    private static readonly Color Cold = Color.Parse("#bfeeff");

    private readonly FrostShrine[] shrines;

    public FrostShrines(FieldShrines owner, GameField field) : base(owner, field)
    {
        shrines = Array.ConvertAll(FieldShrineMaps.Frosts, CreateShrine);
        Hazards.OnRotate = OnStatueTurned;
        Hazards.StatueAligned = static h => h.RotOf is Statue { IsAligned: true };
    }

    public int Count => shrines.Length;

    public int AwakeCount => CountDone(FieldShrineMaps.Frosts, Data.FrostAwake);

    private bool IsAwake(FieldShrineMaps.Map map) => Data.FrostAwake.Contains(map.Id);

    private FrostShrine CreateShrine(FieldShrineMaps.Map map)
    {
        var layout = map.Kind == "A" ? 0 : 1;
        var q = new FrostShrine(map);
        var awake = IsAwake(map);
        foreach (var (x, y, facing) in FieldShrineMaps.FrostStatues[layout])
        {
            var at = map.P(x, y);
            var hz = AddHazard(K.Statue, at);
            var statue = new Statue(q, at, hz);
            statue.Facing = awake ? statue.TargetFacing : facing;
            hz.Ang = FacingAngles[statue.Facing];
            hz.RotOf = statue;
            hz.Lock = awake;
            hz.T = q.Statues.Count * BreathDelay;
            q.Statues.Add(statue);
        }
        foreach (var (x0, x1, y) in FieldShrineMaps.FrostRolls[layout])
        {
            var lane = AddHazard(K.Roll, map.P((x0 + x1) / 2, y));
            (lane.X0, lane.X1) = (map.P(x0, y).X * CellPx, map.P(x1, y).X * CellPx);
        }
        return q;
    }

    /// <summary>A blow has turned a statue.</summary>
    private void OnStatueTurned(Hz hz)
    {
        if (hz.RotOf is not Statue statue) return;
        statue.Facing = (statue.Facing + 1) % FacingAngles.Length;
        hz.Ang = FacingAngles[statue.Facing];
        GameSfx.Play("clank", 0.8f);
        var q = statue.Shrine;
        if (IsAwake(q.Map)) return;
        var aligned = q.AlignedCount;
        if (aligned == q.Statues.Count) Wake(q);
        else if (statue.IsAligned) ShowText(statue.Position + new Vector2(0, 1.6f), Loc.Get("shrine_statue_n", aligned, q.Statues.Count), Cold);
    }

    private void Wake(FrostShrine q)
    {
        Data.FrostAwake.Add(q.Map.Id);
        q.WokenAt = Time;
        foreach (var statue in q.Statues) statue.Hazard.Lock = true;
        Save();
        SpawnBurst(q.Position + new Vector2(0, 1.2f), Cold, 30);
        FieldFx.Shake(0.2f);
        GameSfx.Play("shrine");
        GameSfx.Buzz(60);
        if (Shrines.HeatProof) BlessPopup.OpenLater(Shrines, isFrost: true);
        else ShowText(q.Position + new Vector2(0, 3.4f), Loc.Get("shrine_frost_awake", AwakeCount, Count), Cold);
    }

    /// <summary>One shrine.</summary>
    private sealed class FrostShrine(FieldShrineMaps.Map map)
    {
        public FieldShrineMaps.Map Map { get; } = map;

        public Vector2 Position { get; } = new(map.Ax, map.Ay);

        public List<Statue> Statues { get; } = [];

        /// <summary>When it woke.</summary>
        public Instant WokenAt { get; set; } = Instant.LongAgo;

        /// <summary>How many statues look at its middle.</summary>
        public int AlignedCount
        {
            get
            {
                var n = 0;
                foreach (var statue in Statues)
                    if (statue.IsAligned) n++;
                return n;
            }
        }
    }

    private sealed class Statue(FrostShrine q, Vector2 at, Hz hz)
    {
        public FrostShrine Shrine => q;
        public Vector2 Position => at;
        public Hz Hazard => hz;

        /// <summary>Its facing.</summary>
        public int Facing { get; set; }

        /// <summary>The facing in which it looks at the middle.</summary>
        public int TargetFacing
        {
            get
            {
                var to = q.Position - at;
                return MathF.Abs(to.X) > MathF.Abs(to.Y) ? to.X > 0 ? 0 : 2 : to.Y > 0 ? 3 : 1;
            }
        }

        public bool IsAligned => Facing == TargetFacing;
    }
}
