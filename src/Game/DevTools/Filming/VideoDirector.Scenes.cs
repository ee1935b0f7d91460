using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.DevTools.Filming;

// What the film shows.
public sealed partial class VideoDirector
{
    private static readonly (string Name, Func<VideoDirector, IEnumerator<Wait>> Play)[] Scenes =
    [
        ("mine", static d => d.Mine()),
        ("field", static d => d.Fight()),
        ("vent", static d => d.Steam()),
        ("boss", static d => d.Boss()),
        ("gate", static d => d.Gate()),
    ];

    private static bool Is(float t, float when) => MathF.Abs(t - when) < 0.01f;

    private IEnumerator<Wait> Mine()
    {
        yield return Wait.For(Stage(1.3f, GearDB.Make(10502, 0), () => FindVein(new(1300, 1000), 5).Center, 16));
        Clear(16);
        Stick(new(1, 0), true);
        Mark();
        yield return Wait.For(Rec(6));
        Stick(default, false);
    }

    private IEnumerator<Wait> Fight()
    {
        yield return Wait.For(Stage(1.3f, StaffBalance.Make(10, "sun"), () => OpenArea(new(1000, 1140)).Center, 20));
        Clear(20);
        Spawn();
        yield return Pass(0.3f);
        Mark();
        yield return Wait.For(Rec(7, 15, t =>
        {
            if (Is(t, 1.5f)) Stick(new(1, 0.3f), true);
            if (Is(t, 2)) Stick(default, false);
            if (Is(t, 3)) Spawn();
            if (Is(t, 4.5f))
            {
                Stick(new(-1, -0.2f), true);
                HeroDash.Instance?.Try(Vector2.Normalize(new(-1, -0.2f)));
            }
            if (Is(t, 5)) Stick(default, false);
        }));
        Stick(default, false);
    }

    private IEnumerator<Wait> Steam()
    {
        yield return Wait.For(Stage(1.15f, GearDB.Make(10501, 0), static () => new(628, 692), 16));
        Clear(16);
        Log.Info("[Video] vents " + Vents().Count());
        Stick(VentDir, true);
        Mark();
        yield return Wait.For(Rec(5, 15, t =>
        {
            if (Is(t, 0.5f) || Is(t, 2) || Is(t, 3.5f)) Erupt();
        }));
        Stick(default, false);
    }

    private IEnumerator<Wait> Boss()
    {
        yield return Wait.For(Stage(1.15f, GearDB.Make(10503, 0), static () => new(988.5f, 1058), 20));
        HideChest();
        BossFight.Instance?.TestFight("slime", 5);
        HideChest();
        yield return Pass(BossSkip);
        Mark();
        var follows = false;
        yield return Wait.For(Rec(BossLen, 3, t =>
        {
            var b = BossSkip + t;
            if (!follows && b >= 2.699f)
            {
                follows = true;
                field.FieldCamera?.Look(() => Here);
                HideChest();
            }
            if (BossKillAt > 0 && b >= BossKillAt - 0.001f) BossFight.Instance?.DebugKill();
        }));
        field.FieldCamera?.Look(null);
    }

    private IEnumerator<Wait> Gate()
    {
        if (field.Shrines is not { } shrines) yield break;
        field.FieldCamera!.Zoom = 1.15f;
        shrines.DebugResetHell();
        GoThere();
        shrines.WakeHell("h1");
        yield return Pass(9);
        shrines.WakeHell("h2");
        yield return Pass(9);
        GoThere();
        yield return Pass(2);
        shrines.WakeHell("h3");
        yield return Pass(GateSkip);
        Mark();
        yield return Wait.For(Rec(GateLen));

        void GoThere()
        {
            Tp(shrines.DebugSpot("hgate"));
            Clear(20);
        }
    }
}
