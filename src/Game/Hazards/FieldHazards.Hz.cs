using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;
using HazardKind = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Game.Hazards;

// The data of a single hazard.
public sealed partial class FieldHazards
{
    private const float DefaultHittableRadiusPx = 30;
    /// <summary>Radius in which attacks hit a bush. It is larger than usual, so that every attack from beside the bush hits it.</summary>
    private const float BushHittableRadiusPx = 42;

    /// <summary>One hazard. Each kind uses only some of the fields.</summary>
    public sealed class Hz : IFieldHittable
    {
        // Some values have two names: a short public one, which older code may still use, and below it a clear one for new code.
        public HazardKind Kind;
        public (int Cx, int Cy) Chunk;
        /// <summary>The point where the hazard touches the ground.</summary>
        public float X, Y;
        /// <summary>Seconds since the present state began. Stops while the hero is far away.</summary>
        public float T;
        internal ref float SecondsInState => ref T;
        public float P;
        internal ref float SecondsInCycle => ref P;
        /// <summary>Seconds by which the cycle is ahead of the common clock, so that hazards don't act at the same moment.</summary>
        public float Off;
        internal ref float CycleOffsetSeconds => ref Off;
        public float Cd;
        internal ref float CooldownSecondsLeft => ref Cd;
        /// <summary>Seconds until a honeycomb releases its bees. 0 when it isn't going to release any.</summary>
        public float Warn;
        internal ref float SecondsUntilBees => ref Warn;
        /// <summary>Rotation of a whirl of sand in radians, or of a snowball in quarter turns.</summary>
        public float Rot;
        internal ref float WhirlOrSnowballRotation => ref Rot;
        public float R;
        internal ref float Radius => ref R;
        /// <summary>X coordinate of the snowball, or −1 when none is rolling.</summary>
        public float Bx = -1;
        internal ref float SnowballX => ref Bx;
        /// <summary>X coordinates of the left and right end of a lane, beam or floor.</summary>
        public float X0, X1;
        internal ref float HazardLeftX => ref X0;
        internal ref float HazardRightX => ref X1;
        /// <summary>Direction in which a statue looks or in which a tower's beam points.</summary>
        public float Ang;
        internal ref float FacingAngle => ref Ang;
        public float Dead;
        internal ref float RepairSecondsLeft => ref Dead;
        public float Aim;
        internal ref float ShotAngle => ref Aim;
        public float Flash;
        internal ref float FlashSecondsLeft => ref Flash;
        public float Fire;
        internal ref float VentFireSecondsLeft => ref Fire;
        /// <summary>The point where a tower's beam ends.</summary>
        public float EndX, EndY;
        public int Hp;
        public int Wx, Wy;
        internal ref int HoneycombWallCellX => ref Wx;
        internal ref int HoneycombWallCellY => ref Wy;
        /// <summary>Name of the present state. The Update method of each kind shows its states.</summary>
        public string St = "";
        internal ref string State => ref St;
        public bool Struck;
        internal ref bool HasStruck => ref Struck;
        public List<Bee> Bees = [];
        /// <summary>The save remembers destroyed bushes by this id. Null for bushes that aren't at a shrine, which can't be hit.</summary>
        public string? Pure;
        internal ref string? ShrineBushSaveId => ref Pure;
        /// <summary>Id of the shrine to which a bush belongs.</summary>
        public string? Shrine;
        public int Max;
        internal ref int MaxHp => ref Max;
        public bool Gone;
        internal ref bool IsBushCleared => ref Gone;
        /// <summary>The object with which a shrine's puzzle describes this statue. Null for ordinary statues, which can't be turned.</summary>
        public object? RotOf;
        internal ref object? PuzzleDataOfStatue => ref RotOf;
        public bool Lock;
        internal ref bool IsStatueTurningLocked => ref Lock;
        public float RotCd;
        internal ref float StatueTurnCooldownSecondsLeft => ref RotCd;
        /// <summary>Cells of a hazard of the kind Tiles. Groups of them strike in turn.</summary>
        public CellPos[] Cells = [];
        /// <summary>Each pattern lists the indices of the <see cref="Cells"/> that strike together.</summary>
        public int[][] Pats = [];
        internal ref int[][] TilePatterns => ref Pats;
        public int Step;
        internal ref int TilePatternIndex => ref Step;
        /// <summary>True when the hazard belongs to a puzzle and stays when its chunk is unloaded.</summary>
        public bool Fixed;
        /// <summary>True for a floor or a beam in hell, which has other colours than in the crystal region.</summary>
        public bool Hot;
        internal ref bool IsInHell => ref Hot;

        public Vector2 HitPos => new Vector2(X, Y) / FieldHazards.PxPerCell;

        public float HitRadius => (Kind == HazardKind.Spore ? BushHittableRadiusPx : DefaultHittableRadiusPx) / FieldHazards.PxPerCell;

        public bool CanHit => Instance?.IsNearHero(this) == true && Kind switch
        {
            HazardKind.Spore => ShrineBushSaveId != null && !IsBushCleared,
            HazardKind.Statue => PuzzleDataOfStatue != null && !IsStatueTurningLocked && StatueTurnCooldownSecondsLeft <= 0,
            HazardKind.Tower => RepairSecondsLeft <= 0,
            _ => false,
        };

        public bool Targetable => Kind switch
        {
            HazardKind.Spore => ShrineBushSaveId != null && !IsBushCleared,
            HazardKind.Statue => PuzzleDataOfStatue != null && !IsStatueTurningLocked && Instance?.StatueAligned?.Invoke(this) == false,
            HazardKind.Tower => RepairSecondsLeft <= 0,
            _ => false,
        };

        public void Hit(int damage, bool big, Vector2 from) => Instance?.Strike(this, isStaff: false);
    }

    /// <summary>A bee that a honeycomb has released. It follows the hero.</summary>
    public sealed class Bee
    {
        public float X, Y;
        public float T;
        internal ref float AgeSeconds => ref T;
        /// <summary>1 when the bee looks to the right, −1 to the left.</summary>
        public float Dir = 1;
        internal ref float FacingSignX => ref Dir;
        /// <summary>Phase of the bee's zigzag flight. It is random, so that bees don't move alike.</summary>
        public float Ph;
        internal ref float ZigzagPhase => ref Ph;
    }
}
