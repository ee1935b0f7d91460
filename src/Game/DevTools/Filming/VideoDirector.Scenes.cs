using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.DevTools.Filming;

// The scenes of the film.
public sealed partial class VideoDirector
{
    // Numbers of weapons in the gear table.
    private const int SunSwordId = 10501, StarlightSwordId = 10502, DawnSwordId = 10503;

    private static readonly Vector2 PlaceWithManyVents = new(628, 692), PlaceNearSlimeLair = new(988.5f, 1058);

    private static readonly (string Name, Func<VideoDirector, IEnumerator<Wait>> Play)[] Scenes =
    [
        ("mine", static d => d.FilmMining()),
        ("field", static d => d.FilmFight()),
        ("vent", static d => d.FilmVents()),
        ("boss", static d => d.FilmBoss()),
        ("gate", static d => d.FilmGate()),
    ];

    private static bool IsAt(float t, float when) => MathF.Abs(t - when) < 0.01f;

    // Rounding can make t a little too small, so accept a time that is one millisecond earlier.
    private static bool HasReached(float t, float when) => t >= when - 0.001f;

    private IEnumerator<Wait> FilmMining()
    {
        // The hero stands to the left of at least five walls in a row, if possible with ore. He mines them by walking against them.
        Vector2 FindPlace() => FindMiningPlace(from: new(1300, 1000), minWallsInRow: 5).Center;
        yield return Wait.For(GoToPlace(zoom: 1.3f, GearDB.Make(StarlightSwordId, staffGrade: 0), FindPlace, clearedRadius: 16));
        // GoToPlace has cleared the monsters and then waited. Meanwhile new ones may have come.
        ClearMonsters(radius: 16);
        SetStick(new(1, 0), isHeld: true);
        WriteSceneStart();
        yield return Wait.For(Record(seconds: 6));
        SetStick(direction: default, isHeld: false);
    }

    private IEnumerator<Wait> FilmFight()
    {
        // The hero fights two groups of monsters with a staff. In between he walks, and then he dashes away.
        var staff = StaffBalance.Make(grade: 10, "sun");
        yield return Wait.For(GoToPlace(zoom: 1.3f, weapon: staff, () => FindOpenArea(new(1000, 1140)).Center, clearedRadius: 20));
        ClearMonsters(radius: 20);
        SpawnMonsters();
        yield return WaitSeconds(0.3f);
        WriteSceneStart();
        yield return Wait.For(RecordInSteps(seconds: 7, framesPerStep: 15, t =>
        {
            if (IsAt(t, when: 1.5f)) SetStick(new(1, 0.3f), isHeld: true);
            if (IsAt(t, when: 2)) SetStick(direction: default, isHeld: false);
            if (IsAt(t, when: 3)) SpawnMonsters();
            if (IsAt(t, when: 4.5f))
            {
                SetStick(new(-1, -0.2f), isHeld: true);
                HeroDash.Instance?.Try(Vector2.Normalize(new(-1, -0.2f)));
            }
            if (IsAt(t, when: 5)) SetStick(direction: default, isHeld: false);
        }));
        SetStick(direction: default, isHeld: false);
    }

    private IEnumerator<Wait> FilmVents()
    {
        // The hero walks between vents, which erupt three times. VentDir is the direction in which he walks.
        yield return Wait.For(GoToPlace(zoom: 1.15f, GearDB.Make(SunSwordId, staffGrade: 0), static () => PlaceWithManyVents, clearedRadius: 16));
        // GoToPlace has cleared the monsters and then waited. Meanwhile new ones may have come.
        ClearMonsters(radius: 16);
        Log.Info("[Video] vents " + FindVents().Count());
        SetStick(VentDir, isHeld: true);
        WriteSceneStart();
        yield return Wait.For(RecordInSteps(seconds: 5, framesPerStep: 15, t =>
        {
            if (IsAt(t, when: 0.5f) || IsAt(t, when: 2) || IsAt(t, when: 3.5f)) EruptVents();
        }));
        SetStick(direction: default, isHeld: false);
    }

    private IEnumerator<Wait> FilmBoss()
    {
        // The hero fights the first boss, a slime, and kills it. The film must not show a boss's chest, because that would give away how the fight
        // ends. HideExistingChests hides only the chests that exist at the moment, so it is called again whenever a new one may have appeared.
        yield return Wait.For(GoToPlace(zoom: 1.15f, GearDB.Make(DawnSwordId, staffGrade: 0), static () => PlaceNearSlimeLair, clearedRadius: 20));
        HideExistingChests();
        BossFight.Instance?.TestFight("slime", difficulty: 5);
        HideExistingChests();
        // The first BossSkip seconds of the fight aren't filmed.
        yield return WaitSeconds(BossSkip);
        WriteSceneStart();
        // BossFight turns the camera to the boss while it wakes up. 2.7 seconds after the fight began, turn the camera to the hero.
        const float FollowHeroAt = 2.7f;
        var isFollowingHero = false;
        yield return Wait.For(RecordInSteps(BossLen, framesPerStep: 3, t =>
        {
            var secondsInFight = BossSkip + t;
            if (!isFollowingHero && HasReached(secondsInFight, FollowHeroAt))
            {
                isFollowingHero = true;
                field.FieldCamera?.Look(() => HeroPosition);
                HideExistingChests();
            }
            var shouldKillBoss = BossKillAt > 0;
            if (shouldKillBoss && HasReached(secondsInFight, BossKillAt)) BossFight.Instance?.DebugKill();
        }));
        field.FieldCamera?.Look(null);
    }

    private IEnumerator<Wait> FilmGate()
    {
        // The gate to hell opens when three spirits are awake: "h1", "h2" and "h3". Each spirit that wakes up starts a cutscene at the gate.
        // Only the third cutscene is filmed, because the gate opens in it. So the other two must be over first.
        const float CutsceneSeconds = 9;
        if (field.Shrines is not { } shrines) yield break;
        field.FieldCamera!.Zoom = 1.15f;
        shrines.DebugResetHell();
        GoToGate();
        shrines.WakeHell("h1");
        yield return WaitSeconds(CutsceneSeconds);
        shrines.WakeHell("h2");
        yield return WaitSeconds(CutsceneSeconds);
        // New monsters may have come during the two cutscenes. GoToGate removes them.
        GoToGate();
        yield return WaitSeconds(2);
        shrines.WakeHell("h3");
        // Skip the beginning of the cutscene.
        yield return WaitSeconds(GateSkip);
        WriteSceneStart();
        yield return Wait.For(Record(GateLen));

        void GoToGate()
        {
            TeleportAndReveal(shrines.DebugSpot("hgate"));
            ClearMonsters(radius: 20);
        }
    }
}
