using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hero.Staff;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hero;

public sealed class CombatTests : FieldTest
{
    private readonly HeroCombat combat;
    private readonly List<(float Time, int Amount, bool Big)> hits = [];
    private Instant began;

    public CombatTests()
    {
        Begin();
        Clear(1040, 1040, 6);
        combat = Hero.Object.Get<HeroCombat>()!;
        (combat.Attack, combat.Combo) = (10, 4);
        Monster.Damaged += (_, amount, big) => hits.Add((Clock.Time - began, amount, big));
        began = Clock.Time;
    }

    private string Playing => Hero.Object.GetInSelfOrChildren<HeroAnimator>()!.Rig!.GetClipName();

    [Theory]
    // Each blow begins when the one before it lets go, and lands at its own moment.
    [InlineData(4, new[] { 0.267f, 0.7f, 1.15f, 1.837f, 2.427f }, new[] { 10, 11, 12, 24, 10 })]
    [InlineData(2, new[] { 0.267f, 0.7f, 1.127f }, new[] { 10, 11, 10 })]
    [InlineData(0, new[] { 0.267f, 0.667f }, new[] { 10, 10 })]
    public void TheChainGoesOnWhileATargetIsLeft(int combo, float[] times, int[] amounts)
    {
        combat.Combo = combo;
        Foe(1);
        Game.RunSeconds(times[^1] + 0.1f);
        Assert.Equal(amounts, hits.Select(static h => h.Amount));
        Assert.Equal(amounts.Select(static a => a == 24), hits.Select(static h => h.Big));
        foreach (var (expected, hit) in times.Zip(hits)) Assert.InRange(hit.Time - expected, -0.001f, 0.085f);
    }

    [Fact]
    public void AFasterHeroStrikesInProportion()
    {
        combat.AttackRate = 2;
        Foe(1);
        Game.RunSeconds(0.5f);
        Assert.Equal(2, hits.Count);
        Assert.InRange(hits[0].Time, 0.133f, 0.17f);
    }

    [Fact]
    public void ABlowIsFinishedWithoutATargetAndGoesOnWithANewOne()
    {
        var foe = Foe(1);
        Game.RunSeconds(0.3f);
        foe.Object.Destroy();
        Game.RunSeconds(0.15f);
        Assert.True(combat.IsActive);
        foe = Foe(-1);
        Frames();
        Assert.Equal(("Atk1", Facing.Left), (Playing, Hero.Object.GetInSelfOrChildren<HeroAnimator>()!.CurrentFacing));
        foe.Object.Destroy();
        Game.RunSeconds(0.65f);
        Assert.Equal((false, "Idle_Right"), (combat.IsActive, Playing));
    }

    [Theory]
    // The reach is 1.157 up to the edge; up and down the ground is squashed.
    [InlineData(1.45f, 0, 0.3f, true)]
    [InlineData(1.46f, 0, 0.3f, false)]
    [InlineData(0, 1.06f, 0.3f, true)]
    [InlineData(0, -1.07f, 0.3f, false)]
    public void TheHeroReachesUpToTheEdge(float x, float y, float radius, bool hit)
    {
        Foe(x, y, radius);
        Game.RunSeconds(0.35f);
        Assert.Equal(hit, hits.Count > 0);
    }

    [Fact]
    public void WhoSleepsOrIsDeadIsLeftAlone()
    {
        Foe(1, asleep: true);
        Foe(1).Damage(1000, false, Here, 0, false);
        Frames(3);
        Assert.False(combat.IsActive);
        Assert.False(combat.Fighting());
        var near = Foe(3.9f);
        Assert.True(combat.Fighting());
        Wall(((int)Here.X + 2, (int)Here.Y));
        Assert.False(combat.Fighting());
        near.Object.Position = Here + new Vector2(0, 4.1f);
        Assert.False(combat.Fighting());
    }

    [Fact]
    public void WhoCantComeKeepsNobodyFromDigging()
    {
        var archer = Foe(2);
        archer.Object.Require<IdleBrain>().KeepsAway = true;
        Frames(2);
        Assert.False(combat.Fighting());
        // It looks out of its pocket through a gap between two corners.
        var (x, y) = CellPos.Of(Foe(2, 2).Position);
        Wall((x - 1, y), (x + 1, y), (x, y - 1), (x, y + 1));
        Frames(2);
        Assert.False(combat.Fighting());
        World.Set(x - 1, y, new() { FloorKind = FloorKind.Water });
        Frames(2);
        Assert.False(combat.Fighting());
        World.Set(x - 1, y, CellData.Floor);
        Frames(2);
        Assert.True(combat.Fighting());
    }

    [Fact]
    public void WhoStandsBesideAFoeDigsOnlyWhenTold()
    {
        var (miner, strip) = (Hero.Object.Get<HeroMiner>()!, FieldHud.Instance!.wallStrip!.Object);
        Wall(((int)Here.X + 1, (int)Here.Y));
        Foe(-2).Object.Require<IdleBrain>().KeepsAway = true;
        Game.RunSeconds(0.5f);
        Assert.False(miner.IsActive || strip.IsActive);
        Hold(0.5f, Key.Right);
        Assert.True(miner.IsActive && strip.IsActive);
    }

    [Fact]
    public void OnlyMonstersAndBossesAreHitCritically()
    {
        (combat.Crit, combat.CritDamage) = (100, 150);
        Foe(1);
        var boss = IdleBoss.At(Here + new Vector2(1, 0.2f));
        var nest = Field.Things!.DebugNest(new Vector2(-1, 0))!;
        nest.Hp = 100;
        var swung = new List<Vector2>();
        HeroCombat.Swung += (_, at) => swung.Add(at);
        Game.RunSeconds(0.3f);
        Assert.Equal((15, 1000 - 15, 100 - 10), (hits[0].Amount, boss.Hp, nest.Hp));
        // Told once, with the nearest of them.
        Assert.Equal([Here + new Vector2(1, 0)], swung);
    }

    [Theory]
    [InlineData(false, 0, "swing hit")]
    [InlineData(false, 100, "swing hitBig")]
    // Bosses have their own.
    [InlineData(true, 0, "swing hit")]
    public void ABlowIsHeard(bool atBoss, int crit, string sounds)
    {
        combat.Crit = crit;
        if (atBoss) IdleBoss.At(Here + Vector2.UnitX);
        else Foe(1);
        var heard = new List<string>();
        for (var frame = 0; frame < 18; frame++)
        {
            Frames();
            foreach (var source in GameAudio.Child("SFX").Components.OfType<AudioSource>())
                if (source.Clip is { } clip) heard.Add(clip.Name);
        }
        Assert.Equal(sounds, string.Join(' ', heard.Distinct()));
    }

    [Fact]
    public void AHitMayTakeSeveralTargetsAway()
    {
        var foes = new[] { Foe(1, hp: 5), Foe(1, 0.1f, hp: 5), Foe(1, 0.2f, hp: 5) };
        Monster.Killed += _ =>
        {
            foreach (var foe in foes) foe.Object.Destroy();
        };
        Game.RunSeconds(0.6f);
        Assert.Single(hits);
        Assert.False(combat.IsActive);
    }

    [Fact]
    public void AStaffLeavesNestsBossesAndMonstersToItsSpells()
    {
        Hero.Object.Get<HeroStaff>()!.Kind = "star";
        Field.Mana.Cur = Field.Mana.Regen = 0;
        Foe(1);
        var nest = Field.Things!.DebugNest(new Vector2(0.8f, 0))!;
        nest.Hp = 100;
        Frames(3);
        Assert.False(combat.IsActive);
        var chest = new Chest(Here + new Vector2(1, 0));
        FieldHittables.Add(chest);
        Game.RunSeconds(0.35f);
        Assert.Equal((10, 100, 0), (chest.Dealt, nest.Hp, hits.Count));
    }

    [Fact]
    public void WhileTheHeroMayNotBeginHeStandsStill()
    {
        Foe(1);
        CheatFlags.NoAttack = true;
        Frames(5);
        Assert.False(combat.IsActive);
    }

    [Fact]
    public void ASwingingHeroIsHurtButNotPushed()
    {
        Foe(1);
        Game.RunSeconds(0.2f);
        var start = Here;
        Health.Hurt(10, start + Vector2.UnitX);
        Game.RunSeconds(0.3f);
        Assert.Equal(start, Here);
        Assert.Single(hits);
    }

    private sealed class Chest(Vector2 at) : IFieldHittable
    {
        public int Dealt { get; private set; }

        public Vector2 HitPos => at;
        public float HitRadius => 0.2f;
        public bool CanHit => true;
        public bool Targetable => true;

        public void Hit(int dmg, bool big, Vector2 from) => Dealt += dmg;
    }
}
