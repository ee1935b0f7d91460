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

// Puzzles: statues that turn when they are hit, altars that fight, and the spirits of hell behind doors and braziers.
internal sealed partial class Adventurer
{
    /// <summary>Pressing each of these once lights all braziers.</summary>
    private static readonly int[] BrazierSolution = [0, 2, 4, 7, 8];

    /// <summary>Goes to a far place. The player uses a pin near it, or sets one when he arrives. Returns true when he is there.</summary>
    private bool TryReach(Vector2 at, float near)
    {
        const float Far = 60;
        var distance = Vector2.Distance(feet.Position, at);
        if (distance < near) return true;
        diary.Report($"goes to {at} from {feet.Position}{DescribeTrouble()}");
        if (distance > Far && FindPinNear(at) is { } pin && Waypoints.Feathers > 1) TryFlyTo(pin);
        else if (distance > Far && TryFlyNearer(at)) return false;
        else if (distance < Far || FindPinNear(at) != null)
        {
            if (feet.GoTo(at, near, HasMoreUrgentTask)) return true;
        }
        else if (feet.GoTo(at, 25, HasMoreUrgentTask)) TrySetPinHere();
        if (feet.HasNoWay) diary.Stop($"no way leads to {at}");
        return false;
    }

    /// <summary>Turns the statues of a frost shrine by hitting them.</summary>
    private void WorkOnFrostShrine()
    {
        if (Array.Find(FieldShrineMaps.Frosts, m => !Save.Cave.FrostAwake.Contains(m.Id)) is not { } shrine) return;
        if (!TryReach(shrine.P(7, 3), 2) && !shrine.Has((int)feet.Position.X, (int)feet.Position.Y)) return;
        if (!TryStrikeShrineThing(FieldHazards.K.Statue, shrine)) hands.Wait(0.5f);
    }

    /// <summary>
    /// Wakes a shrine in the forest, because these protect the player from sandstorms in the desert. Returns false if all are awake.
    /// </summary>
    private bool TryWakeForestShrine()
    {
        if (Array.Find(FieldShrineMaps.Shrines, m => !Save.Cave.ShrineAwake.Contains(m.Id)) is not { } shrine) return false;
        var stone = new Vector2(shrine.Ax, shrine.Ay - 0.6f);
        if (shrine.Has((int)feet.Position.X, (int)feet.Position.Y) || TryReach(stone, 3))
            if (!TryStrikeShrineThing(FieldHazards.K.Spore, shrine) && feet.GoTo(stone, 0.8f, HasMoreUrgentTask)) TapActionBubble(CampSite.Act.Shrine);
        return true;
    }

    /// <summary>Goes to the nearest statue or bush of a shrine and hits it until it is solved. Returns false if there is none.</summary>
    private bool TryStrikeShrineThing(FieldHazards.K kind, FieldShrineMaps.Map shrine)
    {
        var thing = FieldHittables.All.OfType<FieldHazards.Hz>().Where(h => h.Kind == kind && h.Targetable && shrine.Has((int)h.HitPos.X, (int)h.HitPos.Y))
            .MinBy(h => Vector2.Distance(h.HitPos, feet.Position));
        if (thing == null) return false;
        diary.Report($"hits the {kind} at {thing.HitPos}");
        feet.GoTo(thing.HitPos, 0.8f, HasMoreUrgentTask);
        for (var end = hands.Played + 6; hands.Played < end && thing.Targetable && !HasMoreUrgentTask() && !feet.HasFainted;) feet.Step(default);
        return true;
    }

    private void BreakAltar()
    {
        if (FieldShrineMaps.Altars.Where(m => !Save.Cave.AltarDone.Contains(m.Id)).MinBy(m => Vector2.Distance(new(m.Ax, m.Ay), feet.Position)) is not { } map) return;
        var altar = FieldHittables.All.OfType<Altar>().First(a => a.Map == map);
        if (!altar.IsFighting)
        {
            if (TryReach(new Vector2(map.Ax, map.Ay) - new Vector2(0, 8), 2)) feet.GoTo(new(map.Ax, map.Ay - 2), 1, () => altar.IsFighting || HasMoreUrgentTask());
            return;
        }
        var began = hands.Played;
        while (altar.IsFighting && !feet.HasFainted && !HasMoreUrgentTask() && hands.Played < began + 240)
        {
            const float Near = 1.1f;
            var at = altar.CanHit ? altar.HitPos : new Vector2(map.Ax, map.Ay - 2);
            // The altar may have moved out of the player's line of sight.
            if (!field.World!.LineClear(feet.Position, at, 0.4f, onFoot: true)) feet.GoTo(at, Near, () => !altar.IsFighting || HasMoreUrgentTask());
            feet.Step(Vector2.Distance(at, feet.Position) < Near ? default : at - feet.Position);
        }
        diary.Report($"altar {map.Kind} has {altar.Hp} of {altar.MaxHp} health left after {hands.Played - began:0} s{diary.DescribeDamage()}");
    }

    /// <summary>Does the next thing at a site in hell: the puzzle, the next closed door, or the spirit.</summary>
    private void WorkOnHellSite()
    {
        if (Array.Find(FieldShrineMaps.HellSites, s => !Save.Cave.HellAwake.Contains(s.Id)) is not { } site) return;
        var (shrines, corner) = (field.Shrines!, new Vector2(site.X0, site.Y0));
        var (x, y, w, h) = site.Rooms[0];
        if (!site.Has((int)feet.Position.X, (int)feet.Position.Y) && !TryReach(corner + new Vector2(x + w / 2f, y + h / 2f), 3)) return;
        if (site.Kind == "puzzle" && !Save.Cave.HellPuzzleDone) LightBraziers(corner);
        else if (Array.Find(site.Doors, d => !shrines.IsHellDoorOpen(site.Id, d.Group)) is not { } shut) WakeSpiritStone(site);
        else if (shut.Group == site.BossDoor) feet.GoTo(site.BossCell.Center, 2, () => BossFight.Fighting || HasMoreUrgentTask());
        else ClearHall(site, shut.Group);
        if (feet.HasNoWay) diary.Stop($"no way leads on inside {site.Id}");
    }

    /// <summary>Fights all monsters of a hall, because they keep its door closed.</summary>
    private void ClearHall(FieldShrineMaps.HellSite site, int group)
    {
        var hall = site.Rooms[1];
        var middle = new Vector2(site.X0 + hall.X + hall.SpanX / 2f, site.Y0 + hall.Y + hall.SpanY / 2f);
        if (!feet.GoTo(middle, 3, HasMoreUrgentTask)) return;
        diary.Report($"fights the monsters in the hall of {site.Id}");
        while (!field.Shrines!.IsHellDoorOpen(site.Id, group) && !feet.HasFainted && !HasMoreUrgentTask())
        {
            var enemy = Monster.Active.Where(m => !m.IsDead && site.Has((int)m.Position.X, (int)m.Position.Y)).MinBy(m => Vector2.Distance(m.Position, feet.Position));
            var to = (enemy?.Position ?? middle) - feet.Position;
            feet.Step(to.Length() < 1 ? default : to);
        }
    }

    private void LightBraziers(Vector2 corner)
    {
        diary.Report("lights the braziers");
        // Reset the puzzle first, because the player may have tried it before.
        if (feet.GoTo(corner + new Vector2(4.5f, 5.4f), 0.8f, HasMoreUrgentTask)) TapActionBubble(CampSite.Act.BrazierReset);
        foreach (var i in BrazierSolution)
        {
            if (!feet.GoTo(corner + new Vector2(8.5f + 3 * (i % 3), 11.7f - 3 * (i / 3)), 0.9f, HasMoreUrgentTask)) return;
            TapActionBubble(CampSite.Act.Brazier);
        }
    }

    private void WakeSpiritStone(FieldShrineMaps.HellSite site)
    {
        feet.GoTo(new(site.Ax, site.Ay - 0.6f), 1.5f, HasMoreUrgentTask);
        TapActionBubble(CampSite.Act.Shrine);
    }

    /// <summary>Taps the bubble over the hero if it offers this action.</summary>
    private void TapActionBubble(CampSite.Act act)
    {
        hands.Wait(0.3f);
        if (field.Camp!.CurrentAct() == act) hands.Tap(SceneTree.Scene.GetInSelfOrChildren<HudAction>()!.button);
        hands.Wait(0.3f);
    }
}
