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
    private static readonly (string Name, Func<VideoDirector, IEnumerator<Wait>> Play)[] Scenes =
    [
        ("mine", static d => d.FilmMining()),
        ("field", static d => d.FilmFight()),
        ("vent", static d => d.FilmVents()),
        ("boss", static d => d.FilmBoss()),
        ("gate", static d => d.FilmGate()),
    ];

    private static bool IsAt(float t, float when) => MathF.Abs(t - when) < 0.01f;

    private IEnumerator<Wait> FilmMining()
    {
        yield return Wait.For(GoToPlace(1.3f, GearDB.Make(10502, 0), () => FindVein(new(1300, 1000), 5).Center, 16));
        ClearMonsters(16);
        SetStick(new(1, 0), true);
        WriteSceneStart();
        yield return Wait.For(Record(6));
        SetStick(default, false);
    }

    private IEnumerator<Wait> FilmFight()
    {
        yield return Wait.For(GoToPlace(1.3f, StaffBalance.Make(10, "sun"), () => OpenArea(new(1000, 1140)).Center, 20));
        ClearMonsters(20);
        SpawnMonsters();
        yield return WaitSeconds(0.3f);
        WriteSceneStart();
        yield return Wait.For(Record(7, 15, t =>
        {
            if (IsAt(t, 1.5f)) SetStick(new(1, 0.3f), true);
            if (IsAt(t, 2)) SetStick(default, false);
            if (IsAt(t, 3)) SpawnMonsters();
            if (IsAt(t, 4.5f))
            {
                SetStick(new(-1, -0.2f), true);
                HeroDash.Instance?.Try(Vector2.Normalize(new(-1, -0.2f)));
            }
            if (IsAt(t, 5)) SetStick(default, false);
        }));
        SetStick(default, false);
    }

    private IEnumerator<Wait> FilmVents()
    {
        yield return Wait.For(GoToPlace(1.15f, GearDB.Make(10501, 0), static () => new(628, 692), 16));
        ClearMonsters(16);
        Log.Info("[Video] vents " + FindVents().Count());
        SetStick(VentDir, true);
        WriteSceneStart();
        yield return Wait.For(Record(5, 15, t =>
        {
            if (IsAt(t, 0.5f) || IsAt(t, 2) || IsAt(t, 3.5f)) EruptVents();
        }));
        SetStick(default, false);
    }

    private IEnumerator<Wait> FilmBoss()
    {
        yield return Wait.For(GoToPlace(1.15f, GearDB.Make(10503, 0), static () => new(988.5f, 1058), 20));
        HideChest();
        BossFight.Instance?.TestFight("slime", 5);
        HideChest();
        yield return WaitSeconds(BossSkip);
        WriteSceneStart();
        var follows = false;
        yield return Wait.For(Record(BossLen, 3, t =>
        {
            var b = BossSkip + t;
            if (!follows && b >= 2.699f)
            {
                follows = true;
                field.FieldCamera?.Look(() => HeroPosition);
                HideChest();
            }
            if (BossKillAt > 0 && b >= BossKillAt - 0.001f) BossFight.Instance?.DebugKill();
        }));
        field.FieldCamera?.Look(null);
    }

    private IEnumerator<Wait> FilmGate()
    {
        if (field.Shrines is not { } shrines) yield break;
        field.FieldCamera!.Zoom = 1.15f;
        shrines.DebugResetHell();
        GoThere();
        shrines.WakeHell("h1");
        yield return WaitSeconds(9);
        shrines.WakeHell("h2");
        yield return WaitSeconds(9);
        GoThere();
        yield return WaitSeconds(2);
        shrines.WakeHell("h3");
        yield return WaitSeconds(GateSkip);
        WriteSceneStart();
        yield return Wait.For(Record(GateLen));

        void GoThere()
        {
            TeleportAndReveal(shrines.DebugSpot("hgate"));
            ClearMonsters(20);
        }
    }
}
