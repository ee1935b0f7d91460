using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing.Whole;

/// <summary>Walks to where the player wants to be, digs what is in the way, and fights whoever comes near.</summary>
internal sealed class Feet
{
    /// <summary>How near a monster must be to be fought, and how long one is fought in vain; after so long without any the fight is over.</summary>
    private const float Near = 4.5f, Patience = 12, Calm = 1.5f;
    /// <summary>Where others keep coming he walks on after so long, for as long as his patience; farther away a new fight begins.</summary>
    private const float Enough = 45, Away = 8;
    private const float LookSec = 1.2f, ReplanSec = 6, LongestWay = 400;
    /// <summary>On a long way he runs past whoever is strong, as long as so many cells ahead are open.</summary>
    private const int Far = 15, Ahead = 7;
    /// <summary>While he has this share of his health he stands and strikes, without stepping away from anything.</summary>
    private const float Bold = 0.75f;
    /// <summary>Whose blow takes no more of his health, he lets strike, and walks on.</summary>
    private const float Felt = 0.01f;
    /// <summary>How many cells he goes back when somebody whom he can't reach keeps him from digging: then it follows him.</summary>
    private const int Back = 10;

    private readonly GameField cave;
    private readonly Hands hands;
    private readonly List<Monster> foes = [];
    private readonly Player fighter;
    private readonly Rand whims = new(1);
    private readonly List<CellPos> trail = [];
    private double fightEnds, peaceEnds, lastSeen, cameHere;
    private Vector2 ground;

    public Feet(GameField cave, Hands hands)
    {
        (this.cave, this.hands, Ways) = (cave, hands, new Ways(cave));
        fighter = new Player(cave, foes, careful: true);
        // Pets may strike somebody else.
        Monster.Damaged += (whom, _, _) => fightEnds = foes.Contains(whom) ? hands.Played + Patience : fightEnds;
    }

    public Ways Ways { get; }

    /// <summary>Looked after on the way.</summary>
    public Action? Care { get; init; }

    /// <summary>Why he got no further the last time.</summary>
    public string Trouble { get; private set; } = "";

    /// <summary>There was none at all.</summary>
    public bool NoWay { get; private set; }

    public Vector2 Here => cave.Hero!.Object.WorldPosition;

    public bool Down => cave.HeroHealth!.IsDown;

    /// <summary>Goes on until he stands there, or the wanted wall is broken. False when he can't, fainted, or was stopped.</summary>
    /// <param name="stop">Ends the way early.</param>
    public bool Go(Func<CellPos, CellData, bool> wanted, FieldLairs.Lair? lair = null, Func<bool>? stop = null)
    {
        (NoWay, Trouble) = (false, "");
        var end = hands.Played + LongestWay;
        for (var stuck = 0; stuck < 8;)
        {
            if (hands.Played > end)
            {
                Trouble = $"he gets nowhere at {Here}, {string.Join(", ", foes.Select(f => $"{f.Object.Name} {f.Hp} at {f.Position}"))}";
                return false;
            }
            if (cave.Hero!.InputLocked)
            {
                Trouble = $"he is held at {Here}, frozen {GameField.Frozen}";
                return false;
            }
            if (Ways.Find(wanted, lair) is not { } way)
            {
                (Trouble, NoWay) = ($"no way from {Here}", true);
                return false;
            }
            var (goal, i, replan, look, was) = (way[^1], 0, hands.Played + ReplanSec, hands.Played + LookSec, Here);
            var wall = Ways.At(goal).IsSolid;
            while (hands.Played < replan)
            {
                if (Down || cave.Hero!.InputLocked || PopupManager.Instance.IsAnyOpen || stop?.Invoke() == true) return false;
                if (wall && !Ways.At(goal).IsSolid) return true;
                while (i < way.Count - 1 && Vector2.Distance(Here, way[i].Center) < 0.35f) i++;
                var to = way[i].Center - Here;
                if (!wall && i == way.Count - 1 && to.Length() < 0.35f) return true;
                Care?.Invoke();
                var runs = way.Count - i > Far && !way.Skip(i).Take(Ahead).Any(cell => Ways.At(cell).IsSolid);
                if (Step(to, runs)) (look, was) = (hands.Played + LookSec, default);
                if (hands.Played < look) continue;
                if (Vector2.Distance(was, Here) < 0.2f && !cave.Hero!.Object.Require<HeroMiner>().IsActive)
                {
                    stuck++;
                    Trouble = $"stuck at {Here} on the way to {way[i].Center}, {Ways.At(way[i])}, target {cave.Hero!.Object.Require<HeroCombat>().HasTarget}, awake near: "
                        + string.Join(", ", Monster.Active.Where(m => !m.IsDead && !m.IsAsleep && Vector2.Distance(m.Position, Here) < 4).Select(m => $"{m.Object.Name} {m.Hp} {m.Position} under {m.Under}"));
                    if (stuck % 3 == 0 && cave.Hero!.Object.Require<HeroCombat>().Fighting()) Retreat();
                    else Sidestep();
                    break;
                }
                (look, was) = (hands.Played + LookSec, Here);
            }
        }
        return false;
    }

    /// <summary>Walks so near to a point that something can be done there.</summary>
    public bool GoTo(Vector2 at, float near = 0.8f, Func<bool>? stop = null) =>
        Vector2.Distance(Here, at) < near || Go((cell, data) => !data.IsSolid && Vector2.Distance(cell.Center, at) < near, null, stop);

    /// <summary>The last steps, right onto something.</summary>
    public void Touch(Vector2 at)
    {
        for (var left = 45; left > 0 && !Down && Vector2.Distance(Here, at) > 0.1f; left--) Step(at - Here);
    }

    /// <summary>One picture: fights if somebody is near, walks on otherwise. True when he fights.</summary>
    /// <param name="runs">He lets himself be stopped only by those who fall at once.</param>
    public bool Step(Vector2 wish, bool runs = false)
    {
        var fights = SeeFoes(runs ? 2.5f * HeroStats.Instance!.Attack : float.MaxValue);
        fighter.Careful = cave.HeroHealth!.Hp < cave.HeroHealth.MaxHp * Bold;
        var way = fights ? fighter.Step() : wish;
        Input.ReportStick(way == default ? default : Vector2.Normalize(way));
        hands.Frame(often: fights);
        var cell = CellPos.FromPoint(Here);
        if (trail.Count == 0 || trail[^1] != cell) trail.Add(cell);
        if (trail.Count > 100) trail.RemoveRange(0, 50);
        return fights;
    }

    /// <param name="most">Whoever has more hit points is left alone.</param>
    private bool SeeFoes(float most)
    {
        foes.Clear();
        if (Vector2.Distance(Here, ground) > Away) (ground, cameHere) = (Here, hands.Played);
        if (hands.Played < peaceEnds) return false;
        var health = cave.HeroHealth!.MaxHp;
        foreach (var one in Monster.Active)
            if (!one.IsDead && one.Hp <= most && one.Stats.attack > Felt * health && Vector2.Distance(one.Position, Here) < Near
                && cave.World!.LineClear(Here, one.Position, 0.4f, onFoot: true)) foes.Add(one);
        // Whom he sees only from here and there he isn't rid of.
        if (foes.Count > 0) lastSeen = hands.Played;
        if (hands.Played > lastSeen + Calm) fightEnds = hands.Played + Patience;
        else if (hands.Played > Math.Min(fightEnds, cameHere + Enough)) (peaceEnds, cameHere) = (hands.Played + Patience, hands.Played + Patience);
        return foes.Count > 0;
    }

    private void Retreat()
    {
        var back = trail.Distinct().Reverse().Take(Back).ToList();
        foreach (var cell in back)
            for (var left = 30; left > 0 && !Down && Vector2.Distance(Here, cell.Center) > 0.35f; left--) Step(cell.Center - Here, runs: true);
        for (var left = 200; left > 0 && !Down; left--) Step(default);
    }

    private void Sidestep()
    {
        var (sin, cos) = MathF.SinCos(whims.NextFloat(0, MathF.Tau));
        for (var i = 0; i < 20 && !Down; i++)
        {
            Input.ReportStick(new Vector2(cos, sin));
            hands.Frame();
        }
    }
}
