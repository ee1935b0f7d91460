using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using static Lampwarren.Game.World.FieldShrineMaps;

namespace Lampwarren.Game.Shrines.Hell;

/// <summary>
/// Nine braziers. Whoever presses one turns its fire on or off, and those of its neighbours; all of them must burn. A slab puts
/// them back as they were at first.
/// </summary>
internal sealed partial class HellBraziers : ShrineChain
{
    /// <summary>What <see cref="Near"/> answers for the slab.</summary>
    public const int Slab = BrN;

    private const int BrN = 9, Side = 3;
    private const float BrNear = 1.25f, BrCd = 0.3f, FlashSec = 0.35f;

    /// <summary>Pressed once each, these light them all.</summary>
    private static readonly int[] H2Solve = [0, 2, 4, 7, 8];

    private static readonly Color Text = Color.Parse("#ffe08a"), ResetText = Color.Parse("#ffe0c0"), Ember = Color.Parse("#ffb070"),
        Flame = Color.Parse("#ffcc3a"), Smoke = Color.FromBytes(90, 80, 80);

    private readonly HellSite site = HellGet("h2")!;
    private readonly bool[] brOn = new bool[BrN];
    private readonly float[] brFlash = new float[BrN];
    private float brCd;
    private Instant doneAt = Instant.LongAgo;
    private int moves;
    private bool told;

    public HellBraziers(FieldShrines shrines, GameField field) : base(shrines, field) => Reset();

    /// <summary>All burn, for good.</summary>
    public bool Done => Data.HellPuzzleDone || Data.HellAwake.Contains(site.Id);

    private Vector2 Altar => new(site.Ax, site.Ay);

    private Vector2 SlabAt => new(site.X0 + 4.5f, site.Y0 + 6);

    /// <summary>The brazier or the slab that the hero can press where he stands; −1 for none.</summary>
    public int Near()
    {
        if (!HellPacks.Around(site, Hero, 0) || !Shrines.CanAct || Done) return -1;
        var (best, least) = (-1, BrNear);
        for (var i = 0; i < BrN; i++)
        {
            var away = Vector2.Distance(Hero, At(i) - new Vector2(0, 0.7f));
            if (away < least) (best, least) = (i, away);
        }
        return best < 0 && moves > 0 && Vector2.Distance(Hero, SlabAt - new Vector2(0, 0.6f)) < BrNear ? Slab : best;
    }

    /// <summary>Where the bubble of its action floats.</summary>
    public Vector2 Bubble(int i) => i == Slab ? SlabAt + new Vector2(0, 120 / CellPx) : At(i) + new Vector2(0, 190 / CellPx);

    public void Press()
    {
        var i = Near();
        if (i < 0 || brCd > 0) return;
        brCd = BrCd;
        if (i == Slab)
        {
            Reset();
            Burst(SlabAt + new Vector2(0, 0.6f), Ember, 16);
            GameSfx.Play("clank", 0.7f);
            Say(SlabAt + new Vector2(0, 2), Loc.Get("shrine_brazier_reset"), ResetText);
            return;
        }
        moves++;
        Turn(i, shown: true);
        GameSfx.Play("clank", 1.1f);
        GameSfx.Buzz(20);
        var lit = brOn.AsSpan().Count(true);
        if (lit == BrN) Solve();
        // Below him: over the brazier floats the bubble, and higher up the display begins.
        else Say(Hero - new Vector2(0, 1.2f), Loc.Get("shrine_brazier_n", lit, BrN), Text, big: false);
    }

    public override void Step(float dt)
    {
        brCd = MathF.Max(0, brCd - dt);
        for (var i = 0; i < BrN; i++) brFlash[i] = MathF.Max(0, brFlash[i] - dt);
        if (told || Done || !InRoom(site.Rooms[0], (int)MathF.Floor(Hero.X) - site.X0, (int)MathF.Floor(Hero.Y) - site.Y0)) return;
        told = true;
        Say(Hero + new Vector2(0, 2.4f), Loc.Get("shrine_brazier_hint"), Text);
    }

    private static bool Linked(int a, int b) => Math.Abs(a % Side - b % Side) + Math.Abs(a / Side - b / Side) <= 1;

    private Vector2 At(int i) => new(site.X0 + 8.5f + 3 * (i % Side), site.Y0 + 12.4f - 3 * (i / Side));

    /// <summary>Three fires burn, or all of them once it is done.</summary>
    public override void Reset()
    {
        Array.Fill(brOn, true);
        moves = 0;
        if (Done) return;
        foreach (var i in H2Solve) Turn(i, shown: false);
    }

    private void Turn(int i, bool shown)
    {
        for (var j = 0; j < BrN; j++)
        {
            if (!Linked(i, j)) continue;
            brOn[j] = !brOn[j];
            if (!shown) continue;
            brFlash[j] = FlashSec;
            var foot = At(j) - new Vector2(0, DropPx / CellPx);
            if (brOn[j]) Burst(foot + new Vector2(0, 1.4f), Flame, 12);
            else FieldFx.Instance?.Puff(foot + new Vector2(0, 1.2f), 0.6f, 2, Smoke);
        }
    }

    private void Solve()
    {
        Data.HellPuzzleDone = true;
        doneAt = Time;
        Save();
        FieldFx.Shake(0.25f);
        GameSfx.Play("shrineClean");
        // The altar may lie beyond the view.
        Say(Hero + new Vector2(0, 2.4f), Loc.Get("shrine_brazier_all"), Text);
        Burst(Altar + new Vector2(0, 1), Text, 30);
    }
}
