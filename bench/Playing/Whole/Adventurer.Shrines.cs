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
using Hazard = Lampwarren.Game.Hazards.FieldHazards.Hz;
using HazardKind = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Bench.Playing.Whole;

// Puzzles: statues that turn when they are hit, altars that fight, and the spirits of hell behind doors and braziers.
internal sealed partial class Adventurer
{
    /// <summary>Indices of the braziers that must be pressed once each to light all nine.</summary>
    private static readonly int[] BrazierIndicesToPress = [0, 2, 4, 7, 8];

    /// <summary>Does one step on the way to a place: walks or teleports there. Returns true when the player is there, false when he must try again.</summary>
    private bool TryGoTo(Vector2 at, float within)
    {
        const float Far = 60, MaxDistanceOfPin = 25;
        var distance = Vector2.Distance(walker.Position, at);
        if (distance < within) return true;
        diary.Report($"goes to {at} from {walker.Position}{DescribeFailedWalk()}");
        var (isFar, pinThere, hasArrived) = (distance > Far, FindIndexOfPinNear(at), false);
        if (isFar && pinThere is { } pin && Waypoints.Feathers > 1) TryTeleportToPin(pin);
        else if (isFar && TryTeleportNearerTo(at)) return false;
        else if (isFar && pinThere == null)
        {
            // He has to walk all the way. When he is near, he sets a pin for the next time.
            if (walker.GoTo(at, MaxDistanceOfPin, HasMoreUrgentTask)) TrySetPinHere();
        }
        else hasArrived = walker.GoTo(at, within, HasMoreUrgentTask);
        if (!hasArrived && walker.HasFoundNoPath) diary.StopGame($"no way leads to {at}");
        return hasArrived;
    }

    private void ContinueWakingFrostShrine()
    {
        if (Array.Find(FieldShrineMaps.Frosts, m => !Save.Cave.FrostAwake.Contains(m.Id)) is not { } shrine) return;
        // The player needn't reach the middle of the shrine. It is enough if he is among its statues.
        if (!TryGoTo(shrine.P(localX: 7, localY: 3), within: 2) && !shrine.Has((int)walker.Position.X, (int)walker.Position.Y)) return;
        if (!TryHitToWakeShrine(HazardKind.Statue, shrine)) driver.Wait(0.5f);
    }

    /// <summary>Does one step towards waking a forest shrine. Awake ones protect the hero in the desert. Returns false if all are awake.</summary>
    private bool TryWakeShrineAgainstSandstorms()
    {
        if (Array.Find(FieldShrineMaps.Shrines, m => !Save.Cave.ShrineAwake.Contains(m.Id)) is not { } shrine) return false;
        var stone = new Vector2(shrine.Ax, shrine.Ay - 0.6f);
        var isThere = shrine.Has((int)walker.Position.X, (int)walker.Position.Y) || TryGoTo(stone, within: 3);
        // Hit the bushes around the stone first, otherwise the shrine can't be woken.
        if (!isThere || TryHitToWakeShrine(HazardKind.Spore, shrine)) return true;
        if (walker.GoTo(stone, within: 0.8f, HasMoreUrgentTask)) TapActionBubble(CampSite.Act.Shrine);
        return true;
    }

    /// <summary>Goes to a shrine's nearest statue or bush that must still be hit, and hits it. Returns false if there is none.</summary>
    private bool TryHitToWakeShrine(HazardKind statueOrBush, FieldShrineMaps.Map shrine)
    {
        var thing = FieldHittables.All.OfType<Hazard>()
            .Where(h => h.Kind == statueOrBush && h.Targetable && shrine.Has((int)h.HitPos.X, (int)h.HitPos.Y))
            .MinBy(h => Vector2.Distance(h.HitPos, walker.Position));
        if (thing == null) return false;
        diary.Report($"hits the {statueOrBush} at {thing.HitPos}");
        walker.GoTo(thing.HitPos, within: 0.8f, HasMoreUrgentTask);
        // The hero hits it by himself while he stands beside it.
        var givesUpAt = driver.SecondsPlayed + 6;
        while (driver.SecondsPlayed < givesUpAt && thing.Targetable && !HasMoreUrgentTask() && !walker.HasFainted) walker.StandAndFight();
        return true;
    }

    /// <summary>Does one step towards breaking the nearest altar: walks to it, or fights it.</summary>
    private void BreakAltar()
    {
        var unbroken = FieldShrineMaps.Altars.Where(m => !Save.Cave.AltarDone.Contains(m.Id));
        if (unbroken.MinBy(m => Vector2.Distance(new(m.Ax, m.Ay), walker.Position)) is not { } map) return;
        var altar = FieldHittables.All.OfType<Altar>().First(a => a.Map == map);
        // The fight begins when the player comes close. So he first stops at some distance, where he can set a pin.
        var (placeAtDistance, placeBeforeAltar) = (new Vector2(map.Ax, map.Ay - 8), new Vector2(map.Ax, map.Ay - 2));
        if (altar.IsFighting) AttackAltar(altar, placeBeforeAltar);
        else if (TryGoTo(placeAtDistance, within: 2)) walker.GoTo(placeBeforeAltar, within: 1, shouldStop: () => altar.IsFighting || HasMoreUrgentTask());
    }

    private void AttackAltar(Altar altar, Vector2 placeBeforeAltar)
    {
        const int MaxFightSeconds = 240;
        var began = driver.SecondsPlayed;
        while (altar.IsFighting && !walker.HasFainted && !HasMoreUrgentTask() && driver.SecondsPlayed < began + MaxFightSeconds)
        {
            const float Near = 1.1f;
            // While the altar can't be hit, the player waits in front of it.
            var target = altar.CanHit ? altar.HitPos : placeBeforeAltar;
            // One of the altars jumps from place to place, so there may be walls between it and the player.
            var isInSight = field.World!.LineClear(walker.Position, target, step: 0.4f, onFoot: true);
            if (!isInSight) walker.GoTo(target, Near, shouldStop: () => !altar.IsFighting || HasMoreUrgentTask());
            walker.TryFightElseWalk(Vector2.Distance(target, walker.Position) < Near ? default : target - walker.Position);
        }
        diary.Report($"altar {altar.Map.Kind} has {altar.Hp} of {altar.MaxHp} health left after {driver.SecondsPlayed - began:0} s{diary.DescribeDamage()}");
    }

    /// <summary>Does the next thing at a site in hell: the puzzle, the next closed door, or the spirit.</summary>
    private void ContinueWakingHellShrine()
    {
        if (Array.Find(FieldShrineMaps.HellSites, s => !Save.Cave.HellAwake.Contains(s.Id)) is not { } site) return;
        var (shrines, corner) = (field.Shrines!, new Vector2(site.X0, site.Y0));
        // The first room is the entrance, or the hall with the braziers if this is the site with the puzzle.
        var firstRoom = site.Rooms[0];
        var middle = corner + new Vector2(firstRoom.X + firstRoom.SpanToLastCellX / 2f, firstRoom.Y + firstRoom.SpanToLastCellY / 2f);
        if (!site.Has((int)walker.Position.X, (int)walker.Position.Y) && !TryGoTo(middle, within: 3)) return;
        var closedDoor = Array.Find(site.Doors, d => !shrines.IsHellDoorOpen(site.Id, d.Group));
        if (site.Kind == "puzzle" && !Save.Cave.HellPuzzleDone) LightBraziers(corner);
        else if (closedDoor == null) WakeSpiritStone(site);
        // The boss is in front of his door, which opens when he is beaten.
        else if (closedDoor.Group == site.BossDoor) walker.GoTo(site.BossCell.Center, within: 2, shouldStop: () => BossFight.Fighting || HasMoreUrgentTask());
        else FightMonstersOfHall(site, closedDoor.Group);
        if (walker.HasFoundNoPath) diary.StopGame($"no way leads on inside {site.Id}");
    }

    /// <summary>Fights all monsters of a hall, because they keep its door closed.</summary>
    private void FightMonstersOfHall(FieldShrineMaps.HellSite site, int doorGroupToOpen)
    {
        // Only one site has such a hall. It is the room behind the entrance.
        var hall = site.Rooms[1];
        var middle = new Vector2(site.X0 + hall.X + hall.SpanToLastCellX / 2f, site.Y0 + hall.Y + hall.SpanToLastCellY / 2f);
        if (!walker.GoTo(middle, within: 3, HasMoreUrgentTask)) return;
        diary.Report($"fights the monsters in the hall of {site.Id}");
        while (!field.Shrines!.IsHellDoorOpen(site.Id, doorGroupToOpen) && !walker.HasFainted && !HasMoreUrgentTask())
        {
            var enemy = Monster.Active.Where(m => !m.IsDead && site.Has((int)m.Position.X, (int)m.Position.Y))
                .MinBy(m => Vector2.Distance(m.Position, walker.Position));
            var way = (enemy?.Position ?? middle) - walker.Position;
            walker.TryFightElseWalk(way.Length() < 1 ? default : way);
        }
    }

    /// <summary>Solves the puzzle of the nine braziers, which are in three rows of three. Each press changes several of them.</summary>
    private void LightBraziers(Vector2 siteCorner)
    {
        diary.Report("lights the braziers");
        // Reset the puzzle first, because the player may have tried it before.
        var resetStone = siteCorner + new Vector2(4.5f, 5.4f);
        if (walker.GoTo(resetStone, within: 0.8f, HasMoreUrgentTask)) TapActionBubble(CampSite.Act.BrazierReset);
        foreach (var i in BrazierIndicesToPress)
        {
            var (column, row) = (i % 3, i / 3);
            var brazier = siteCorner + new Vector2(8.5f + 3 * column, 11.7f - 3 * row);
            if (!walker.GoTo(brazier, within: 0.9f, HasMoreUrgentTask)) return;
            TapActionBubble(CampSite.Act.Brazier);
        }
    }

    private void WakeSpiritStone(FieldShrineMaps.HellSite site)
    {
        walker.GoTo(new(site.Ax, site.Ay - 0.6f), within: 1.5f, HasMoreUrgentTask);
        TapActionBubble(CampSite.Act.Shrine);
    }

    /// <summary>Taps the bubble over the hero if it offers this action.</summary>
    private void TapActionBubble(CampSite.Act act)
    {
        driver.Wait(0.3f);
        if (field.Camp!.CurrentAct() == act) driver.Tap(SceneTree.SceneRoot.GetInSelfOrChildren<HudAction>()!.button);
        driver.Wait(0.3f);
    }
}
