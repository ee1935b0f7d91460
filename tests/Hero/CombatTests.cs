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
    private readonly List<(float Time, int Amount, bool IsHeavy)> hits = [];
    private Instant testStartTime;

    public CombatTests()
    {
        OpenField();
        PutHeroOnOpenGround(1040, 1040, radius: 6);
        combat = Hero.Object.Get<HeroCombat>()!;
        // A normal hit does 10 damage. The combo has four stages, and the hit of the last one is heavy.
        (combat.Attack, combat.Combo) = (10, 4);
        Monster.Damaged += (_, amount, isHeavy) => hits.Add((Clock.Time - testStartTime, amount, isHeavy));
        testStartTime = Clock.Time;
    }

    private string AnimationClipName => Hero.Object.GetInSelfOrChildren<HeroAnimator>()!.Rig!.GetClipName();

    [Theory]
    // The times of the hits in seconds, and their damage. After the last stage of the combo, the hero begins again with the first one.
    [InlineData(4, new[] { 0.267f, 0.7f, 1.15f, 1.837f, 2.427f }, new[] { 10, 11, 12, 24, 10 })]
    [InlineData(2, new[] { 0.267f, 0.7f, 1.127f }, new[] { 10, 11, 10 })]
    [InlineData(0, new[] { 0.267f, 0.667f }, new[] { 10, 10 })]
    public void TheComboContinuesWhileATargetIsLeft(int stageCount, float[] hitTimes, int[] damages)
    {
        combat.Combo = stageCount;
        SpawnIdleMonster(x: 1);
        Game.RunSeconds(hitTimes[^1] + 0.1f);
        Assert.Equal(damages, hits.Select(static h => h.Amount));
        // The heavy hit of the last stage does 24 damage.
        Assert.Equal(damages.Select(static damage => damage == 24), hits.Select(static h => h.IsHeavy));
        // Each of the (up to five) attacks can begin a frame late, and these delays add up.
        const float MaxDelay = 0.085f;
        foreach (var (expected, hit) in hitTimes.Zip(hits)) Assert.InRange(hit.Time - expected, -0.001f, MaxDelay);
    }

    [Fact]
    public void TwiceTheAttackRateHalvesTheTimeUntilAHit()
    {
        combat.AttackRate = 2;
        SpawnIdleMonster(x: 1);
        Game.RunSeconds(0.5f);
        Assert.Equal(2, hits.Count);
        // At the normal attack rate of 1, the first hit comes after 0.267 seconds.
        Assert.InRange(hits[0].Time, 0.133f, 0.17f);
    }

    [Fact]
    public void AnAttackFinishesWithoutATargetAndContinuesWithANewOne()
    {
        var monster = SpawnIdleMonster(x: 1);
        // The first attack (Atk0) lasts half a second. The target disappears before its end.
        Game.RunSeconds(0.3f);
        monster.Object.Destroy();
        Game.RunSeconds(0.15f);
        Assert.True(combat.IsActive);
        // Another monster appears on the left. The hero turns to it and continues with the second attack (Atk1).
        monster = SpawnIdleMonster(x: -1);
        RunFrames();
        Assert.Equal("Atk1", AnimationClipName);
        Assert.Equal(Facing.Left, Hero.Object.GetInSelfOrChildren<HeroAnimator>()!.CurrentFacing);
        // Without a target, he stops after this attack, which lasts 0.6 seconds. He still looks left: the clip for the right side is mirrored then.
        monster.Object.Destroy();
        Game.RunSeconds(0.65f);
        Assert.Equal((false, "Idle_Right"), (combat.IsActive, AnimationClipName));
    }

    [Theory]
    // The hero reaches 1.157 cells, up to the target's edge. Up and down it is 0.73 times as far, because the ground is seen at an angle.
    [InlineData(1.45f, 0, 0.3f, true)]
    [InlineData(1.46f, 0, 0.3f, false)]
    [InlineData(0, 1.06f, 0.3f, true)]
    [InlineData(0, -1.07f, 0.3f, false)]
    public void AnAttackReachesUpToTheEdgeOfATarget(float monsterOffsetX, float monsterOffsetY, float monsterRadius, bool isHit)
    {
        SpawnIdleMonster(monsterOffsetX, monsterOffsetY, monsterRadius);
        Game.RunSeconds(0.35f);
        Assert.Equal(isHit, hits.Count > 0);
    }

    [Fact]
    public void TheHeroFightsOnlyLivingAwakeMonstersInSight()
    {
        // The hero doesn't attack a sleeping or a dead monster (IsActive), and they don't keep him from mining (Fighting).
        SpawnIdleMonster(x: 1, asleep: true);
        SpawnIdleMonster(x: 1).Damage(1000, isHeavy: false, HeroPosition, knockbackFactor: 0, isCritical: false);
        RunFrames(3);
        Assert.False(combat.IsActive);
        Assert.False(combat.Fighting());
        // An awake monster within four cells keeps the hero from mining, unless a wall hides it.
        var awake = SpawnIdleMonster(x: 3.9f);
        Assert.True(combat.Fighting());
        PlaceWalls(((int)HeroPosition.X + 2, (int)HeroPosition.Y));
        Assert.False(combat.Fighting());
        awake.Object.Position = HeroPosition + new Vector2(0, 4.1f);
        Assert.False(combat.Fighting());
    }

    [Fact]
    public void MonstersThatCannotReachTheHeroDoNotKeepHimFromMining()
    {
        // Fighting counts only monsters that come to the hero. An archer keeps his distance.
        var archer = SpawnIdleMonster(x: 2);
        archer.Object.Require<IdleBrain>().IsRangedFighter = true;
        RunFrames(2);
        Assert.False(combat.Fighting());
        // This monster is walled in. It sees the hero only through the gap between two corners.
        var (x, y) = CellPos.FromPoint(SpawnIdleMonster(x: 2, y: 2).Position);
        PlaceWalls((x - 1, y), (x + 1, y), (x, y - 1), (x, y + 1));
        RunFrames(2);
        Assert.False(combat.Fighting());
        // The monster can't cross water either. When there is solid ground, it can reach the hero.
        World.Set(x - 1, y, new() { FloorKind = FloorKind.Water });
        RunFrames(2);
        Assert.False(combat.Fighting());
        World.Set(x - 1, y, CellData.Floor);
        RunFrames(2);
        Assert.True(combat.Fighting());
    }

    [Fact]
    public void NearAMonsterTheHeroMinesOnlyWhenThePlayerWalksAgainstAWall()
    {
        // The strip on the screen shows the wall that the hero mines.
        var (miner, strip) = (Hero.Object.Get<HeroMiner>()!, FieldHud.Instance!.wallStrip!.Object);
        PlaceWalls(((int)HeroPosition.X + 1, (int)HeroPosition.Y));
        // This monster keeps its distance, so Fighting is false. But a standing hero stays ready to fight it, and doesn't mine.
        SpawnIdleMonster(x: -2).Object.Require<IdleBrain>().IsRangedFighter = true;
        Game.RunSeconds(0.5f);
        Assert.False(miner.IsActive || strip.IsActive);
        HoldKeys(0.5f, Key.Right);
        Assert.True(miner.IsActive && strip.IsActive);
    }

    [Fact]
    public void OnlyMonstersAndBossesTakeCriticalHits()
    {
        // Every hit is critical and does 150 % of the usual 10 damage.
        (combat.Crit, combat.CritDamage) = (100, 150);
        SpawnIdleMonster(x: 1);
        var boss = IdleBoss.SpawnAt(HeroPosition + new Vector2(1, 0.2f));
        // The nest is behind the hero, but an attack hits everything in reach.
        var nest = Field.Things!.DebugNest(new Vector2(-1, 0))!;
        nest.Hp = 100;
        var swingTargets = new List<Vector2>();
        HeroCombat.Swung += (_, at) => swingTargets.Add(at);
        Game.RunSeconds(0.3f);
        Assert.Equal(15, hits[0].Amount);
        Assert.Equal(IdleBoss.StartHp - 15, boss.Hp);
        Assert.Equal(100 - 10, nest.Hp);
        // Swung is raised only once for an attack, with the position of the nearest target.
        Assert.Equal([HeroPosition + new Vector2(1, 0)], swingTargets);
    }

    [Theory]
    [InlineData(false, 0, "swing hit")]
    [InlineData(false, 100, "swing hitBig")]
    // A hit on a boss sounds like a hit on a monster, although BossCore plays the sound.
    [InlineData(true, 0, "swing hit")]
    public void AnAttackPlaysItsSounds(bool atBoss, int critChancePercent, string sounds)
    {
        combat.Crit = critChancePercent;
        if (atBoss) IdleBoss.SpawnAt(HeroPosition + Vector2.UnitX);
        else SpawnIdleMonster(x: 1);
        // The first attack hits within 18 frames.
        var soundNames = new List<string>();
        for (var frame = 0; frame < 18; frame++)
        {
            RunFrames();
            foreach (var source in GameAudio.Child("SFX").Components.OfType<AudioSource>())
                if (source.Clip is { } clip) soundNames.Add(clip.Name);
        }
        Assert.Equal(sounds, string.Join(' ', soundNames.Distinct()));
    }

    [Fact]
    public void TargetsMayDisappearDuringAHit()
    {
        var monsters = new[] { SpawnIdleMonster(x: 1, hp: 5), SpawnIdleMonster(x: 1, y: 0.1f, hp: 5), SpawnIdleMonster(x: 1, y: 0.2f, hp: 5) };
        // The attack kills the first monster. That removes the others before they are hit.
        Monster.Killed += _ =>
        {
            foreach (var monster in monsters) monster.Object.Destroy();
        };
        Game.RunSeconds(0.6f);
        Assert.Single(hits);
        Assert.False(combat.IsActive);
    }

    [Fact]
    public void AHeroWithAStaffHitsMonstersAndNestsOnlyWithSpells()
    {
        Hero.Object.Get<HeroStaff>()!.Kind = "star";
        Field.Mana.Cur = Field.Mana.Regen = 0; // so that he can't cast a spell
        SpawnIdleMonster(x: 1);
        var nest = Field.Things!.DebugNest(new Vector2(0.8f, 0))!;
        nest.Hp = 100;
        RunFrames(3);
        Assert.False(combat.IsActive);
        // Only monsters and nests need spells. The hero hits a chest with the staff itself.
        var chest = new Chest(HeroPosition + new Vector2(1, 0));
        FieldHittables.Add(chest);
        Game.RunSeconds(0.35f);
        Assert.Equal((10, 100), (chest.DamageTaken, nest.Hp));
        Assert.Empty(hits);
    }

    [Fact]
    public void TheHeroDoesNotAttackWhileAttacksAreSwitchedOff()
    {
        SpawnIdleMonster(x: 1);
        CheatFlags.NoAttack = true;
        RunFrames(5);
        Assert.False(combat.IsActive);
    }

    [Fact]
    public void AnAttackingHeroTakesDamageButNoKnockback()
    {
        SpawnIdleMonster(x: 1);
        Game.RunSeconds(0.2f);
        var start = HeroPosition;
        var hpBefore = Health.Hp;
        Health.Hurt(10, start + Vector2.UnitX);
        Assert.Equal(hpBefore - 10, Health.Hp);
        Game.RunSeconds(0.3f);
        Assert.Equal(start, HeroPosition);
        Assert.Single(hits);
    }

    private sealed class Chest(Vector2 position) : IFieldHittable
    {
        public int DamageTaken { get; private set; }

        public Vector2 HitPos => position;
        public float HitRadius => 0.2f;
        public bool CanHit => true;
        public bool Targetable => true;

        public void Hit(int damage, bool big, Vector2 from) => DamageTaken += damage;
    }
}
