using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Shrines.Blessing;
using Lampwarren.Game.World;
using Hazard = Lampwarren.Game.Hazards.FieldHazards.Hz;
using HazardKind = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Game.Shrines.Frost;

/// <summary>Hearts of ice with statues around them. The hero turns a statue by hitting it. A heart wakes when all its statues look at it.</summary>
internal sealed partial class FrostShrines : ShrinePuzzle
{
    /// <summary>Seconds between the breaths of a shrine's statues, so that they don't all breathe at the same time.</summary>
    private const float BreathOffsetBetweenStatuesSeconds = 0.9f;

    /// <summary>The directions in which a statue can look, and their angles. Each hit turns it to the next one.</summary>
    private const int Right = 0, Down = 1, Left = 2, Up = 3;

    private static readonly float[] DirectionAngles = [0, -MathF.PI / 2, MathF.PI, MathF.PI / 2];

    private static readonly Color TextColor = Color.Parse("#bfeeff");

    private readonly FrostShrine[] shrines;

    public FrostShrines(FieldShrines owner, GameField field) : base(owner, field)
    {
        shrines = Array.ConvertAll(FieldShrineMaps.Frosts, CreateShrine);
        Hazards.OnRotate = TurnStatue;
        Hazards.StatueAligned = static h => h.PuzzleDataOfStatue is Statue { IsAligned: true };
    }

    public int Count => shrines.Length;

    public int AwakeCount => CountSolved(FieldShrineMaps.Frosts, Data.FrostAwake);

    private bool IsAwake(FieldShrineMaps.Map map) => Data.FrostAwake.Contains(map.Id);

    private FrostShrine CreateShrine(FieldShrineMaps.Map map)
    {
        // Snowballs roll along lanes beside the shrine. There are two layouts of statues and lanes, A and B. P converts their spots to positions in the world.
        var layout = map.Kind == "A" ? 0 : 1;
        var shrine = new FrostShrine(map);
        var awake = IsAwake(map);
        foreach (var (x, y, facing) in FieldShrineMaps.FrostStatues[layout])
        {
            var at = map.P(x, y);
            var hazard = AddHazard(HazardKind.Statue, at);
            var statue = new Statue(shrine, at, hazard);
            // Around an awake heart, all statues look at it and can't be turned any more.
            statue.DirectionIndex = awake ? statue.DirectionIndexToShrine : facing;
            hazard.FacingAngle = DirectionAngles[statue.DirectionIndex];
            hazard.PuzzleDataOfStatue = statue;
            hazard.IsStatueTurningLocked = awake;
            hazard.SecondsInState = shrine.Statues.Count * BreathOffsetBetweenStatuesSeconds;
            shrine.Statues.Add(statue);
        }
        foreach (var (x0, x1, y) in FieldShrineMaps.FrostRolls[layout])
        {
            var lane = AddHazard(HazardKind.Roll, map.P((x0 + x1) / 2, y));
            (lane.HazardLeftX, lane.HazardRightX) = (map.P(x0, y).X * PxPerCell, map.P(x1, y).X * PxPerCell);
        }
        return shrine;
    }

    private void TurnStatue(Hazard hazard)
    {
        // The hero has hit the statue. It breathes cold air, so it is also a hazard.
        if (hazard.PuzzleDataOfStatue is not Statue statue) return;
        statue.DirectionIndex = (statue.DirectionIndex + 1) % DirectionAngles.Length;
        hazard.FacingAngle = DirectionAngles[statue.DirectionIndex];
        GameSfx.Play("clank", volume: 0.8f);
        var shrine = statue.Shrine;
        // An awake shrine doesn't need its statues any more.
        if (IsAwake(shrine.Map)) return;
        var aligned = shrine.AlignedCount;
        if (aligned == shrine.Statues.Count) Wake(shrine);
        else if (statue.IsAligned) ShowText(statue.Position + new Vector2(0, 1.6f), Loc.Get("shrine_statue_n", aligned, shrine.Statues.Count), TextColor);
    }

    private void Wake(FrostShrine shrine)
    {
        Data.FrostAwake.Add(shrine.Map.Id);
        shrine.WokenAt = Time;
        foreach (var statue in shrine.Statues) statue.Hazard.IsStatueTurningLocked = true;
        Save();
        SpawnBurst(shrine.Position + new Vector2(0, 1.2f), TextColor, count: 30);
        FieldFx.Shake(seconds: 0.2f);
        GameSfx.Play("shrine");
        GameSfx.Buzz(milliseconds: 60);
        // HeatProof becomes true with the last shrine: its blessing protects the hero from heat waves.
        if (Shrines.HeatProof) BlessPopup.OpenLater(Shrines, isFrost: true);
        else ShowText(shrine.Position + new Vector2(0, 3.4f), Loc.Get("shrine_frost_awake", AwakeCount, Count), TextColor);
    }

    private sealed class FrostShrine(FieldShrineMaps.Map map)
    {
        public FieldShrineMaps.Map Map { get; } = map;

        public Vector2 Position { get; } = new(map.Ax, map.Ay);

        public List<Statue> Statues { get; } = [];

        public Instant WokenAt { get; set; } = Instant.LongAgo;

        public int AlignedCount
        {
            get
            {
                var count = 0;
                foreach (var statue in Statues)
                    if (statue.IsAligned) count++;
                return count;
            }
        }
    }

    private sealed class Statue(FrostShrine shrine, Vector2 at, Hazard hazard)
    {
        public FrostShrine Shrine => shrine;
        public Vector2 Position => at;
        public Hazard Hazard => hazard;

        /// <summary>Index of the statue's direction in <see cref="DirectionAngles"/>.</summary>
        public int DirectionIndex { get; set; }

        /// <summary>The direction in which the statue would look at the heart of its shrine.</summary>
        public int DirectionIndexToShrine
        {
            get
            {
                var toHeart = shrine.Position - at;
                if (MathF.Abs(toHeart.X) > MathF.Abs(toHeart.Y)) return toHeart.X > 0 ? Right : Left;
                return toHeart.Y > 0 ? Up : Down;
            }
        }

        public bool IsAligned => DirectionIndex == DirectionIndexToShrine;
    }
}
