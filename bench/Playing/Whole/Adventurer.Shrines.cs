using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Travel;
using Lampwarren.Game.Shrines.Crystal;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing.Whole;

// Puzzles: statues that blows turn, altars that fight back, and the spirits of hell behind doors and braziers.
internal sealed partial class Adventurer
{
    /// <summary>Pressed once each, these light all braziers.</summary>
    private static readonly int[] Braziers = [0, 2, 4, 7, 8];

    /// <summary>Goes to a far place, over a pin when he has one there; sets one when he comes. True when he is there.</summary>
    private bool Reach(Vector2 at, float near)
    {
        var way = Vector2.Distance(feet.Here, at);
        if (way < near) return true;
        diary.Tell($"to {at} from {feet.Here}{Stuck()}");
        if (way > 60 && PinNear(at) is { } pin && Waypoints.Feathers > 1) Fly(pin);
        else if (way > 60 && FlewNearer(at)) return false;
        else if (way < 60 || PinNear(at) != null)
        {
            if (feet.GoTo(at, near, Distracted)) return true;
        }
        else if (feet.GoTo(at, 25, Distracted)) KeepPlace();
        if (feet.NoWay) diary.Stop($"no way to {at}");
        return false;
    }

    private void TurnStatues()
    {
        if (Array.Find(FieldShrineMaps.Frosts, m => !Save.Cave.FrostAwake.Contains(m.Id)) is not { } shrine) return;
        if (!Reach(shrine.P(7, 3), 2) && !shrine.Has((int)feet.Here.X, (int)feet.Here.Y)) return;
        if (!Strike(FieldHazards.K.Statue, shrine)) hands.Wait(0.5f);
    }

    /// <summary>The forest's shrines keep the desert's sand off him. False when all are awake.</summary>
    private bool WakesForest()
    {
        if (Array.Find(FieldShrineMaps.Shrines, m => !Save.Cave.ShrineAwake.Contains(m.Id)) is not { } shrine) return false;
        var stone = new Vector2(shrine.Ax, shrine.Ay - 0.6f);
        if (shrine.Has((int)feet.Here.X, (int)feet.Here.Y) || Reach(stone, 3))
            if (!Strike(FieldHazards.K.Spore, shrine) && feet.GoTo(stone, 0.8f, Distracted)) Press(CampSite.Act.Shrine);
        return true;
    }

    /// <summary>Goes to the nearest of a shrine's things and stands there until his blows did what they can.</summary>
    private bool Strike(FieldHazards.K kind, FieldShrineMaps.Map shrine)
    {
        var thing = FieldHittables.All.OfType<FieldHazards.Hz>().Where(h => h.Kind == kind && h.Targetable && shrine.Has((int)h.HitPos.X, (int)h.HitPos.Y))
            .MinBy(h => Vector2.Distance(h.HitPos, feet.Here));
        if (thing == null) return false;
        diary.Tell($"strikes {kind} at {thing.HitPos}");
        feet.GoTo(thing.HitPos, 0.8f, Distracted);
        for (var end = hands.Played + 6; hands.Played < end && thing.Targetable && !Distracted() && !feet.Down;) feet.Step(default);
        return true;
    }

    private void BreakAltar()
    {
        if (FieldShrineMaps.Altars.Where(m => !Save.Cave.AltarDone.Contains(m.Id)).MinBy(m => Vector2.Distance(new(m.Ax, m.Ay), feet.Here)) is not { } map) return;
        var altar = FieldHittables.All.OfType<Altar>().First(a => a.Map == map);
        if (!altar.IsFighting)
        {
            if (Reach(new Vector2(map.Ax, map.Ay) - new Vector2(0, 8), 2)) feet.GoTo(new(map.Ax, map.Ay - 2), 1, () => altar.IsFighting || Distracted());
            return;
        }
        var began = hands.Played;
        while (altar.IsFighting && !feet.Down && !Distracted() && hands.Played < began + 240)
        {
            const float Near = 1.1f;
            var at = altar.CanHit ? altar.HitPos : new Vector2(map.Ax, map.Ay - 2);
            // It may have moved round a corner.
            if (!cave.World!.LineClear(feet.Here, at, 0.4f, onFoot: true)) feet.GoTo(at, Near, () => !altar.IsFighting || Distracted());
            feet.Step(Vector2.Distance(at, feet.Here) < Near ? default : at - feet.Here);
        }
        diary.Tell($"altar {map.Kind}: {altar.Hp} of {altar.MaxHp} left after {hands.Played - began:0} s{diary.Harm()}");
    }

    private void WakeSpirit()
    {
        if (Array.Find(FieldShrineMaps.HellSites, s => !Save.Cave.HellAwake.Contains(s.Id)) is not { } site) return;
        var (shrines, corner) = (cave.Shrines!, new Vector2(site.X0, site.Y0));
        var (x, y, w, h) = site.Rooms[0];
        if (!site.Has((int)feet.Here.X, (int)feet.Here.Y) && !Reach(corner + new Vector2(x + w / 2f, y + h / 2f), 3)) return;
        if (site.Kind == "puzzle" && !Save.Cave.HellPuzzleDone) LightBraziers(corner);
        else if (Array.Find(site.Doors, d => !shrines.IsHellDoorOpen(site.Id, d.Group)) is not { } shut) WakeUp(site);
        else if (shut.Group == site.BossDoor) feet.GoTo(site.BossCell.Center, 2, () => BossFight.Fighting || Distracted());
        else HoldHall(site, shut.Group);
        if (feet.NoWay) diary.Stop($"no way within {site.Id}");
    }

    /// <summary>Whatever comes is beaten before the door opens.</summary>
    private void HoldHall(FieldShrineMaps.HellSite site, int group)
    {
        var hall = site.Rooms[1];
        var middle = new Vector2(site.X0 + hall.X + hall.W / 2f, site.Y0 + hall.Y + hall.H / 2f);
        if (!feet.GoTo(middle, 3, Distracted)) return;
        diary.Tell($"holds the hall of {site.Id}");
        while (!cave.Shrines!.IsHellDoorOpen(site.Id, group) && !feet.Down && !Distracted())
        {
            var foe = Monster.Active.Where(m => !m.IsDead && site.Has((int)m.Position.X, (int)m.Position.Y)).MinBy(m => Vector2.Distance(m.Position, feet.Here));
            var to = (foe?.Position ?? middle) - feet.Here;
            feet.Step(to.Length() < 1 ? default : to);
        }
    }

    private void LightBraziers(Vector2 corner)
    {
        diary.Tell("lights the braziers");
        // From the start, whatever he tried before.
        if (feet.GoTo(corner + new Vector2(4.5f, 5.4f), 0.8f, Distracted)) Press(CampSite.Act.BrazierReset);
        foreach (var i in Braziers)
        {
            if (!feet.GoTo(corner + new Vector2(8.5f + 3 * (i % 3), 11.7f - 3 * (i / 3)), 0.9f, Distracted)) return;
            Press(CampSite.Act.Brazier);
        }
    }

    private void WakeUp(FieldShrineMaps.HellSite site)
    {
        feet.GoTo(new(site.Ax, site.Ay - 0.6f), 1.5f, Distracted);
        Press(CampSite.Act.Shrine);
    }

    /// <summary>Taps the bubble over what he can do here.</summary>
    private void Press(CampSite.Act act)
    {
        hands.Wait(0.3f);
        if (cave.Camp!.CurrentAct() == act) hands.Tap(SceneTree.Scene.GetInSelfOrChildren<HudAction>()!.button);
        hands.Wait(0.3f);
    }
}
