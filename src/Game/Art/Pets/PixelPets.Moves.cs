namespace Lampwarren.Game.Art.Pets;

// How pets move. Y grows downwards here.
public static partial class PixelPets
{
    private static readonly Dictionary<string, Key[]> Walks = new()
    {
        ["step"] =
        [
            new() { },
            new() { Sq = -1, Wing = -1, Foot = (-1, 0), PropY = -1 },
            new() { },
            new() { Sq = -1, Wing = -1, Foot = (0, -1), PropY = -1 },
        ],
        ["hop"] =
        [
            new() { Sq = 1 },
            new() { Dy = -2, Sq = -1 },
            new() { Dy = -3 },
            new() { Dy = -1, Sq = -1 },
        ],
        ["fly"] =
        [
            new() { Wing = -1 },
            new() { Dy = -1 },
            new() { Dy = -2, Wing = 1 },
            new() { Dy = -1 },
        ],
        ["waddle"] =
        [
            new() { Lean = -1 },
            new() { Sq = -1 },
            new() { Lean = 1 },
            new() { Sq = -1 },
        ],
    };

    private static readonly Dictionary<string, Key[]> Atks = new()
    {
        ["slam"] =
        [
            new() { D = 110, Sq = 1 },
            new() { D = 180, Sq = 2 },
            new() { D = 80, Dy = -4, Sq = -1 },
            new() { D = 130, Dy = -6, Sq = -1 },
            new() { D = 60, Dy = -3 },
            new() { D = 80, Sq = 2, Fx = "shock", FxT = 0 },
            new() { D = 90, Sq = 1, Fx = "shock", FxT = 1 },
            new() { D = 100, Fx = "shock", FxT = 2 },
            new() { D = 90, Fx = "shock", FxT = 3 },
        ],
        ["dash"] =
        [
            new() { D = 130, Dx = -1, Lean = -1, PropY = -1 },
            new() { D = 190, Dx = -2, Sq = 1, Lean = -1, PropY = -1 },
            new() { D = 60, Dx = 2, Sq = -1, Lean = 1 },
            new() { D = 80, Dx = 5, Lean = 1, Fx = "star", FxT = 2 },
            new() { D = 110, Dx = 5, Lean = 1, Fx = "star", FxT = 3 },
            new() { D = 90, Dx = 3, Fx = "star", FxT = 1 },
            new() { D = 100, Dx = 1 },
        ],
        ["sting"] =
        [
            new() { D = 110, Dx = -1, Dy = -1 },
            new() { D = 180, Dx = -2, Dy = -2, Lean = -1 },
            new() { D = 60, Dx = 2, Dy = 1, Lean = 1 },
            new() { D = 80, Dx = 4, Dy = 2, Lean = 1, Fx = "spark", FxT = 2 },
            new() { D = 110, Dx = 4, Dy = 2, Lean = 1, Fx = "spark", FxT = 3 },
            new() { D = 90, Dx = 2, Dy = 1 },
            new() { D = 100 },
        ],
        ["ice"] =
        [
            new() { D = 130, Sq = -1 },
            new() { D = 170, Dy = -2, Sq = -2 },
            new() { D = 70, Sq = 2, Fx = "ice", FxT = 0 },
            new() { D = 90, Sq = 1, Fx = "ice", FxT = 1 },
            new() { D = 100, Fx = "ice", FxT = 2 },
            new() { D = 110, Fx = "ice", FxT = 3 },
            new() { D = 110, Fx = "ice", FxT = 4 },
            new() { D = 90, Fx = "ice", FxT = 5 },
        ],
        ["spikes"] =
        [
            new() { D = 120, Sq = 1 },
            new() { D = 190, Sq = 2 },
            new() { D = 60, Sq = -1, Fx = "spines", FxT = 0 },
            new() { D = 70, Fx = "spines", FxT = 1 },
            new() { D = 70, Fx = "spines", FxT = 2 },
            new() { D = 80, Fx = "spines", FxT = 3 },
            new() { D = 100 },
        ],
        ["charge"] =
        [
            new() { D = 130, Dx = -1, Lean = -1 },
            new() { D = 190, Dx = -2, Sq = 1, Lean = -1 },
            new() { D = 60, Dx = 3, Lean = 1, Foot = (-1, 0) },
            new() { D = 80, Dx = 6, Lean = 1, Foot = (0, -1), Fx = "horn", FxT = 2 },
            new() { D = 110, Dx = 6, Lean = 1, Fx = "horn", FxT = 3 },
            new() { D = 90, Dx = 3, Foot = (-1, 0) },
            new() { D = 90, Dx = 1 },
        ],
    };

    /// <summary>What one frame does to the resting picture, in dots.</summary>
    private sealed record Key
    {
        /// <summary>In milliseconds; blows only.</summary>
        public int D { get; init; }

        public int Dx { get; init; }
        public int Dy { get; init; }

        /// <summary>Rows taken out of the middle of the body; below 0 they are added.</summary>
        public int Sq { get; init; }

        /// <summary>Columns by which the upper body shifts.</summary>
        public int Lean { get; init; }

        /// <summary>−1 is up, 1 down; null lets those who fly flap as always.</summary>
        public int? Wing { get; init; }

        /// <summary>Of every other foot; −1 lifts it.</summary>
        public (int A, int B) Foot { get; init; }

        public int PropX { get; init; }
        public int PropY { get; init; }

        /// <summary>How much farther the upper part of the held thing leans.</summary>
        public int PropLean { get; init; }

        /// <summary>What the blow shows, and how far that has come.</summary>
        public string? Fx { get; init; }

        public int FxT { get; init; }
    }
}
