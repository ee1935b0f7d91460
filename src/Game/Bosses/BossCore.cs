using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;

namespace Lampwarren.Game.Bosses;

/// <summary>
/// The body of every boss: what all of them share, from sleep to death. What it does in a fight is up to its
/// <see cref="BossBrain"/>. Places and lengths are pixels of the arena, y up.
/// </summary>
public sealed partial class BossCore : Component
{
    public const float HeroFoot = BossBrain.HeroFoot;

    /// <summary>Where it sleeps.</summary>
    private static readonly Vector2 Home = new(608, 1464);

    private GameField? field;
    private HeroController? hero;

    /// <summary>The fight is decided for good: won or not.</summary>
    public event Action<bool>? Ended;

    public BossDef Def { get; private set; } = null!;
    public BossBrain Brain { get; private set; } = null!;

    /// <summary>1 normal, 2 hard.</summary>
    public int Diff { get; private set; } = 1;

    public BossArt? Art { get; private set; }

    /// <summary>Paints the fight; its pixels are those of the arena.</summary>
    public BossPaint Paint { get; private set; } = null!;

    public BossView View { get; private set; } = null!;

    /// <summary>The ground under it.</summary>
    public float X { get; set; }
    public float Y { get; set; }

    /// <summary>Above the ground.</summary>
    public float Z { get; set; }

    /// <summary>0 shows it, 1 is out of sight.</summary>
    public float Bury { get; set; }

    /// <summary>−1 looks left, +1 right.</summary>
    public int Facing { get; set; } = -1;

    public float Hp { get; set; }
    public float Max { get; private set; }

    /// <summary>Follows the hit points slowly, for the bar.</summary>
    public float Lag { get; set; }

    /// <summary>What a blow of strength 1 costs the hero.</summary>
    public float Atk { get; private set; }

    /// <summary>1, and 2 from the roar on.</summary>
    public int Phase { get; private set; } = 1;

    /// <summary>Seconds since the fight was made, which nothing slows.</summary>
    public Instant Time { get; private set; }

    /// <summary>The hero's feet.</summary>
    public float HeroX { get; private set; }
    public float HeroY { get; private set; }

    /// <summary>Seconds until it has woken up.</summary>
    public float WakeT { get; private set; }

    /// <summary>How full the bar is while it appears, 0 to 1.</summary>
    public float HudFill { get; private set; }

    /// <summary>Seconds for which the bar tells of its rage.</summary>
    public float Banner { get; private set; }

    /// <summary>The fight is decided.</summary>
    public bool Over { get; private set; }

    public bool Won => Over && won;

    public bool Asleep => State == "sleep";

    /// <summary>On its way home.</summary>
    public bool Returning => State == "return";

    /// <summary>It takes no notice of the hero.</summary>
    public bool HeroOff => Asleep || Returning;

    public bool HeroSlowed => hero is { IsSlowed: true };

    public bool LanternSlowed => lanternSlowT > 0;

    public bool HasP2 => Def.P2On[Diff];

    protected override int ScriptOrder => ScriptOrders.BossCore;

    /// <summary>Null when nobody has that id.</summary>
    /// <param name="id">Whom to make.</param>
    /// <param name="diff">From 2 on it is hard.</param>
    /// <param name="org">Where pixel (0, 0) of the arena lies, in pixels of the world.</param>
    /// <param name="art">Its pictures.</param>
    /// <param name="mat">Paints where the usual material is missing.</param>
    /// <param name="parent">What it stands under.</param>
    /// <param name="sleep">It sleeps until <see cref="Resume"/>.</param>
    public static BossCore? Create(string? id, int diff, Vector2 org, BossArt? art, Material? mat, SceneObject? parent, bool sleep) =>
        BossDef.MakeBrain(id) is { } brain ? Create(brain, diff, org, art, mat, parent, sleep) : null;

    internal static BossCore Create(BossBrain brain, int diff, Vector2 org, BossArt? art, Material? mat, SceneObject? parent,
        bool sleep)
    {
        var def = brain.Def();
        var core = new SceneObject("Boss_" + def.Id, parent).Add<BossCore>();
        core.SetUp(brain, def, diff, org, art, mat, sleep);
        return core;
    }

    /// <summary>Wakes it, or calls it back on its way home.</summary>
    public void Resume()
    {
        if (Asleep) (State, roared, WakeT, HudFill) = ("wake", false, WakeTime, 0);
        else if (Returning) (State, T, HudFill) = ("enter", 0.25f, 1);
    }

    /// <summary>The hero left the arena: it goes home and forgets the fight.</summary>
    public void Retreat()
    {
        if (Over || State == "dead" || HeroOff) return;
        State = "return";
        RageQ = roared = false;
        Phase = 1;
        rounds = 0;
        Hp = Lag = Max;
        rage = Banner = Bump = Bury = flinch = Z = WakeT = 0;
        Brain.OnRetreat();
        View.AngryFace(false);
        RefreshPose();
    }

    /// <summary>The hero fainted: the fight is lost.</summary>
    public void HeroDown()
    {
        if (Over) return;
        Decide(win: false, 2);
        State = "rest";
        Anim("Idle", 1);
    }

    protected override void OnEnabled() => Foes.Add(this);

    protected override void OnDisabled() => Foes.Remove(this);

    protected override void OnUpdate()
    {
        var dt = Clock.Delta;
        // Behind a comic or a menu the last picture stays.
        if (dt <= 0 || GameField.Frozen) return;
        ReadHero();
        Time += dt;
        if (HeroOff)
        {
            StepState(dt);
            StepFx(dt);
            Brain.UpdateAlways(dt);
        }
        else StepFight(dt);
        Settle(dt);
        // The end of the fight may have taken it away.
        if (IsAlive) PaintFrame();
    }

    protected override void OnDestroyed()
    {
        Brain.OnDispose();
        GameSfx.StopLoops();
        FieldHud.Instance?.ShowMinimap(true);
    }

    /// <summary>Nothing is on its way any more, so nothing of it may sound on.</summary>
    private void Decide(bool win, float endsIn)
    {
        (Over, won, overT) = (true, win, endsIn);
        GameSfx.StopLoops();
    }

    private void SetUp(BossBrain brain, BossDef def, int diff, Vector2 org, BossArt? art, Material? mat, bool sleep)
    {
        Art = art;
        Brain = brain;
        Def = def;
        Diff = diff < 2 ? 1 : 2;
        Paint = BossPaint.Create("Paint", Object, mat);
        Paint.Org = org;
        Max = Hp = Lag = MathF.Round(def.Hp * BossDef.DiffHp[Diff] * def.HpK(Diff));
        Atk = def.Attack * BossDef.DiffAtk[Diff];
        (X, Y) = (Home.X, Home.Y);
        State = sleep ? "sleep" : "enter";
        View = BossView.Create(this, art, Object);
        brain.Init(this);
        ReadHero();
    }

    private void StepFight(float dt)
    {
        WakeT = MathF.Max(WakeT - dt, 0);
        if (WakeTime - WakeT > 0.9f || WakeT <= 0) HudFill = MathF.Min(HudFill + dt / 1.1f, 1);
        Banner = MathF.Max(Banner - dt, 0);
        StepFx(dt);
        if (Over)
        {
            View.Tick(dt);
            dieT += dt;
            Brain.UpdateOver(dt);
        }
        else
        {
            BringHeroIn(dt);
            if (WakeT <= 0 && field?.HeroHealth is not { IsKnocked: true }) PushOut();
            var slow = lanternSlowT > 0 ? lanternSlowMul : 1;
            lanternSlowT = MathF.Max(lanternSlowT - dt, 0);
            stepping = true;
            try
            {
                StepState(dt * slow);
                Brain.UpdateAlways(dt * slow);
                TouchHero();
            }
            finally
            {
                stepping = false;
            }
            if (Hp <= 0) Die();
        }
        Lag = MathF.Max(Hp, Lag - 0.6f * Max * dt);
    }

    /// <summary>What fades by itself, and the end of the fight.</summary>
    private void Settle(float dt)
    {
        flash = MathF.Max(flash - dt, 0);
        rage = MathF.Max(rage - dt, 0);
        StepRings(dt);
        shake = MathF.Max(shake - dt, 0);
        if (shake > 0) Field.Effects.FieldFx.Shake(0.4f * shake);
        if (!Over || told) return;
        overT -= dt;
        if (overT > 0) return;
        told = true;
        Ended?.Invoke(won);
    }
}
