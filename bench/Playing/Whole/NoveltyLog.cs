/*
 * Keeps a log of first encounters during play and of the long pauses between them. OnFrame takes
 * the seconds played, which must count up, and looks at the game at most every half second. It
 * builds a text key for each thing that is present, near the hero or in the inventory, and passes
 * it to NoteIfNew. That local function drops keys already in the set and otherwise measures the
 * pause since the previous new one. ToString can be read at any time and sums up what was gathered
 * so far.
 */
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Missions;
using Lampwarren.Game.Field.Things;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Story;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing.Whole;

/// <summary>Records when the player sees something for the first time, and how long he went without anything new.</summary>
internal sealed class NoveltyLog
{
    /// <summary>
    /// Pauses are judged only up to here, but things are still counted afterwards. The summary in
    /// ToString names the three hours in fixed words, so change both together.
    /// </summary>
    private const double PlaySecondsToExamine = 3 * 3600;

    private const double MinReportedSecondsWithoutNovelty = 600;
    private const double SecondsBetweenChecks = 0.5;
    /// <summary>The player notices things that are nearer than this. In cells.</summary>
    private const float MaxCellsToNoticedThing = 5;

    /// <summary>
    /// All kinds of things share this set, so two that yield the same text count as one. Prefixes
    /// such as "gear " keep plain numbers and names apart.
    /// </summary>
    private readonly HashSet<string> seenThings = [];
    private readonly List<string> longTimesWithoutNovelty = [];
    private double lastCheckAt = -1, lastNoveltyAt, longestSecondsWithoutNovelty;
    private int newestKnownGearId;

    public void OnFrame(double secondsPlayed)
    {
        // A call without a field or hero leaves lastCheckAt as it is, so the next call tries again
        // without waiting.
        if (secondsPlayed < lastCheckAt + SecondsBetweenChecks || GameField.Instance is not { Hero: { } hero } field) return;
        lastCheckAt = secondsPlayed;
        var (here, save) = (hero.Object.WorldPosition, UserDataManager.Instance.Data);
        NoteIfNew("the region " + field.Region.Key);
        // Without a current mission the key is just "chapter ", which also counts once as new.
        NoteIfNew("chapter " + MissionTracker.Current?.Ch);
        NoteIfNew("camp level " + save.Camp.Lv);
        if (BossFight.Fighting) NoteIfNew($"the boss {BossFight.Instance!.Core!.Def.Id} {BossFight.Instance.Core.Diff}");
        if (BossStory.Playing) NoteIfNew("the story of " + BossStory.PlayingId);
        foreach (var popup in PopupManager.Instance.OpenPopups) NoteIfNew(popup.GetType().Name);
        foreach (var one in Monster.Active)
            if (Vector2.Distance(one.Position, here) < MaxCellsToNoticedThing) NoteIfNew(one.Object.Name);
        foreach (var hazard in FieldHazards.Instance!.All)
            if (Vector2.Distance(hazard.HitPos, here) < MaxCellsToNoticedThing) NoteIfNew(hazard.Kind.ToString());
        foreach (var one in FieldHittables.All)
            if (one is BreakableObject thing && Vector2.Distance(thing.Pos, here) < MaxCellsToNoticedThing) NoteIfNew(thing.GetType().Name);
        var cell = CellPos.FromPoint(here);
        foreach (var shrine in FieldShrineMaps.Shrines.Concat(FieldShrineMaps.Frosts).Concat(FieldShrineMaps.Altars))
            if (shrine.Has(cell.X, cell.Y)) NoteIfNew("the shrine " + shrine.Id);
        // The far edges are exclusive: with X0 = 10 and W = 4, the columns 10 to 13 belong to the
        // site.
        foreach (var site in FieldShrineMaps.HellSites)
            if (cell.X >= site.X0 && cell.X < site.X0 + site.W && cell.Y >= site.Y0 && cell.Y < site.Y0 + site.H) NoteIfNew("the site " + site.Id);
        // Seq is the Id of the newest piece of gear. If it hasn't changed, there is no new gear.
        if (save.Inventory.Seq == newestKnownGearId) return;
        newestKnownGearId = save.Inventory.Seq;
        var gear = save.Inventory;
        foreach (var piece in gear.Weapons.Concat(gear.Armors).Concat(gear.Picks).Concat(gear.Accs).Concat(gear.Lanterns)) NoteIfNew("gear " + piece.Idx);

        // If the player sees this thing for the first time, records how many seconds have passed since the previous new thing.
        void NoteIfNew(string what)
        {
            if (!seenThings.Add(what)) return;
            // Must be read before lastNoveltyAt is overwritten. Of several new things in one
            // check, only the first gets the real pause; the others get 0.
            var pause = secondsPlayed - lastNoveltyAt;
            lastNoveltyAt = secondsPlayed;
            if (secondsPlayed >= PlaySecondsToExamine) return;
            longestSecondsWithoutNovelty = Math.Max(longestSecondsWithoutNovelty, pause);
            // For example, a new thing at 2100 s after one at 1200 s gives a pause of 900 s,
            // listed as "15.0 min until 0:35". Exactly 600 s is not listed.
            if (pause > MinReportedSecondsWithoutNovelty)
                longTimesWithoutNovelty.Add($"{pause / 60:0.0} min until {TimeSpan.FromSeconds(secondsPlayed):h\\:mm} ({what})");
        }
    }

    public override string ToString() =>
        $"{seenThings.Count} new things; in the first three hours the longest time without one was {longestSecondsWithoutNovelty / 60:0.0} min"
        + string.Concat(longTimesWithoutNovelty.Select(d => "\n    " + d));
}
