using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hazards;

public sealed partial class FieldHazards
{
    private const float HitPx = 30;
    /// <summary>Whoever touches a bush, from whichever side, strikes it.</summary>
    private const float BushPx = 42;

    /// <summary>One hazard. Which fields count depends on its kind.</summary>
    public sealed class Hz : IFieldHittable
    {
        public K Kind;
        public (int Cx, int Cy) Chunk;
        public float X, Y;
        /// <summary>Seconds in the present state; runs while the hero is near.</summary>
        public float T;
        /// <summary>How far its cycle is, in seconds.</summary>
        public float P;
        /// <summary>Its cycle runs so much ahead of the others.</summary>
        public float Off;
        public float Cd;
        /// <summary>How long a comb still warns.</summary>
        public float Warn;
        public float Rot;
        public float R;
        /// <summary>Where the snowball is; −1 when none rolls.</summary>
        public float Bx = -1;
        /// <summary>The ends of a lane, beam or floor.</summary>
        public float X0, X1;
        /// <summary>Where it faces, in radians.</summary>
        public float Ang;
        /// <summary>For how long a tower stays off.</summary>
        public float Dead;
        /// <summary>Where a tower aims.</summary>
        public float Aim;
        public float Flash;
        /// <summary>How long a vent still burns.</summary>
        public float Fire;
        /// <summary>Where a tower's beam ends.</summary>
        public float EndX, EndY;
        public int Hp;
        /// <summary>The wall a comb hangs on.</summary>
        public int Wx, Wy;
        /// <summary>The name of its state.</summary>
        public string St = "";
        /// <summary>This round has struck already.</summary>
        public bool Struck;
        public List<Bee> Bees = [];
        /// <summary>Names a shrine's bush, which blows make pure.</summary>
        public string? Pure;
        public string? Shrine;
        /// <summary>The blows a shrine's bush takes.</summary>
        public int Max;
        /// <summary>A shrine's bush is pure.</summary>
        public bool Gone;
        /// <summary>The shrine whose statue this is, which blows turn.</summary>
        public object? RotOf;
        /// <summary>The statue turns no more.</summary>
        public bool Lock;
        public float RotCd;
        public CellPos[] Cells = [];
        /// <summary>Which of the cells strike together.</summary>
        public int[][] Pats = [];
        public int Step;
        /// <summary>Stays when its chunk goes.</summary>
        public bool Fixed;
        /// <summary>Looks like hell.</summary>
        public bool Hot;

        public Vector2 HitPos => new Vector2(X, Y) / FieldHazards.CellPx;

        public float HitRadius => (Kind == K.Spore ? BushPx : HitPx) / FieldHazards.CellPx;

        public bool CanHit => Instance?.Near(this) == true && Kind switch
        {
            K.Spore => Pure != null && !Gone,
            K.Statue => RotOf != null && !Lock && RotCd <= 0,
            K.Tower => Dead <= 0,
            _ => false,
        };

        public bool Targetable => Kind switch
        {
            K.Spore => Pure != null && !Gone,
            K.Statue => RotOf != null && !Lock && Instance?.StatueAligned?.Invoke(this) == false,
            K.Tower => Dead <= 0,
            _ => false,
        };

        public void Hit(int damage, bool big, Vector2 from) => Instance?.Strike(this, staff: false);
    }

    /// <summary>Flies from a comb after the hero.</summary>
    public sealed class Bee
    {
        public float X, Y;
        /// <summary>Seconds alive.</summary>
        public float T;
        /// <summary>1 looks to the right, −1 to the left.</summary>
        public float Dir = 1;
        public float Ph;
    }
}
