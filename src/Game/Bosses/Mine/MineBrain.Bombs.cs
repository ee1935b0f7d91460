using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Mine;

// Dynamite, in three waves. The explosion of each stick hits its whole row and column. One stick always lies in the row or column of the
// hero. The rows and columns of a wave don't overlap, so there is safe ground between them.
public sealed partial class MineBrain
{
    private const int DynN = 5;
    private const float DynGap = 150, DynWidth = 80, DynBoom = 0.2f, DynDamage = 0.9f, DynThrowGap = 0.1f, DynFlight = 0.5f, DynStun = 1.5f,
        DynFlash = 0.35f;

    /// <summary>Seconds until the first explosion, by wave.</summary>
    private static readonly float[] DynFuse = [1.5f, 1.3f, 1.1f];

    /// <summary>Area in which sticks can land.</summary>
    private static readonly Rect DynArea =
        Rect.FromEdges(FloorArea.Left + 20, FloorArea.Bottom + 15, FloorArea.Right - 20, FloorArea.Top - 20);

    private readonly List<Bomb> bombs = [];
    private readonly List<float> main = [], cross = [];
    private int dynWave;

    /// <summary>Puts the items of a list into a random order.</summary>
    public static void Shuffle<T>(List<T> list)
    {
        for (var n = list.Count; n > 1; n--)
        {
            var k = RandInt(0, n);
            (list[n - 1], list[k]) = (list[k], list[n - 1]);
        }
    }

    private void BeginBombs()
    {
        bombs.Clear();
        Throw(0);
        (B.State, B.T) = ("dyn", 99);
    }

    private void NextBombs()
    {
        foreach (var bomb in bombs)
            if (!bomb.Boomed || bomb.SinceBoom <= DynFlash) return;
        bombs.Clear();
        if (dynWave < DynFuse.Length) Throw(dynWave);
        else Dizzy(DynStun);
    }

    private void Throw(int wave)
    {
        var hero = Clamp(Hero, DynArea);
        var wide = Rand(0, 1) < 0.5f;
        if (wide) Lines(hero.X, hero.Y, (DynArea.Left, DynArea.Right, DynGap), (DynArea.Bottom, DynArea.Top, DynGap * FloorY));
        else Lines(hero.Y, hero.X, (DynArea.Bottom, DynArea.Top, DynGap * FloorY), (DynArea.Left, DynArea.Right, DynGap));
        spots.Clear();
        for (var i = 0; i < main.Count; i++) spots.Add(wide ? new Vector2(main[i], cross[i]) : new Vector2(cross[i], main[i]));
        Shuffle(spots);
        for (var i = 0; i < spots.Count; i++)
        {
            bombs.Add(new Bomb
            {
                From = new Vector2(B.X, B.Y + 0.45f * B.Def.Height), At = spots[i], T = -DynThrowGap * i,
                BoomAt = DynFuse[wave] + DynFlight + DynBoom * i,
            });
        }
        B.FaceBoss(Hx - B.X);
        B.Replay("Skill");
        GameSfx.Play("toss");
        dynWave = wave + 1;
    }

    /// <summary>
    /// Chooses the positions of the sticks: one coordinate in <c>main</c>, which includes the hero's, and the other one in <c>cross</c>.
    /// </summary>
    private void Lines(float hero, float heroCross, (float Low, float High, float Gap) along, (float Low, float High, float Gap) across)
    {
        var (low, high, gap) = along;
        const int Others = DynN - 1;
        int below = Fit(low, hero - gap, gap), above = Fit(hero + gap, high, gap);
        var under = RandInt(Math.Max(0, Others - above), Math.Min(below, Others) + 1);
        main.Clear();
        main.Add(hero);
        Spread(main, under, low, hero - gap, gap);
        Spread(main, Others - under, hero + gap, high, gap);

        cross.Clear();
        Spread(cross, main.Count, across.Low, across.High, across.Gap);
        Shuffle(cross);
        // The stick in the hero's own row or column lands as far away from him as possible.
        var far = 0;
        for (var i = 1; i < cross.Count; i++)
            if (MathF.Abs(cross[i] - heroCross) > MathF.Abs(cross[far] - heroCross)) far = i;
        (cross[0], cross[far]) = (cross[far], cross[0]);
    }

    /// <summary>Returns how many values fit between two ends if they are at least a gap apart.</summary>
    private static int Fit(float a, float b, float gap) => a > b ? 0 : (int)MathF.Floor((b - a) / gap) + 1;

    /// <summary>Adds random values in ascending order. Each is at least the gap away from the next one.</summary>
    private static void Spread(List<float> into, int n, float a, float b, float gap)
    {
        n = Math.Min(n, Fit(a, b, gap));
        var first = into.Count;
        for (var i = 0; i < n; i++) into.Add(Rand(0, b - a - (n - 1) * gap));
        if (n <= 0) return;
        into.Sort(first, n, null);
        for (var i = 0; i < n; i++) into[first + i] += a + i * gap;
    }

    private void StepBombs(float dt)
    {
        var burning = false;
        foreach (var bomb in bombs)
        {
            bomb.T += dt;
            if (bomb.Boomed) bomb.SinceBoom += dt;
            if (!bomb.Landed && bomb.T >= DynFlight)
            {
                bomb.Landed = true;
                B.Puff(bomb.At.X, bomb.At.Y, 80, 0.35f);
            }
            if (!bomb.Boomed && bomb.T >= bomb.BoomAt) Boom(bomb);
            burning |= bomb is { Landed: true, Boomed: false };
        }
        GameSfx.Loop("fuse", burning);
    }

    private void Boom(Bomb bomb)
    {
        bomb.Boomed = true;
        var (x, y) = (bomb.At.X, bomb.At.Y);
        B.Shake(0.22f);
        GameSfx.Play("explode");
        B.Burst(x, y, 65, 32, 8, 178);
        B.Chips(x, y, 6, 1.1f);
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2);
            B.Puff(x + 160 * cos, y + 120 * sin, 120, 0.5f, 60 * cos, 30 * sin);
        }
        if (Reaches(bomb.Row) || Reaches(bomb.Column)) B.Hurt(B.Atk * DynDamage, x, y);
    }

    private sealed class Bomb
    {
        public Vector2 From, At;

        /// <summary>Seconds since this stick was thrown. It is below 0 while the stick waits for its turn.</summary>
        public float T;

        public float BoomAt, SinceBoom;
        public bool Landed, Boomed;

        public Box Row => Box.Row(At.Y, DynWidth / 2 * FloorY).Touching();
        public Box Column => Box.Column(At.X, DynWidth / 2).Touching();
    }
}
