/*
 * Measures how steadily a running game offers something new, sampled from the live game state.
 * Look is called with a rising clock in seconds and, at most twice a second, turns what is open,
 * near or owned into text keys. Its local function Meet keeps each key once in a shared set, and a
 * key that is new ends the current gap. ToString then reports the count and the gaps.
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

/// <summary>What the player meets for the first time, and how long he went without anything new.</summary>
internal sealed class News
{
    /// <summary>How long a player who has just begun may go without.</summary>
    private const double Early = 3 * 3600, Long = 600, Every = 0.5;
    /// <summary>So near he looks at what stands or walks there, in cells.</summary>
    private const float Near = 5;

    private readonly HashSet<string> known = [];
    private readonly List<string> droughts = [];
    /// <summary>
    /// With looked at -1 a first call at 0 passes the interval check, and with last at 0 the first
    /// gap counts from the start of the clock.
    /// </summary>
    private double looked = -1, last, longest;
    private int pieces;

    public void Look(double now)
    {
        // The time of the look is stored only once a field with a hero exists, so a call without
        // one is tried again at once.
        if (now < looked + Every || GameField.Instance is not { Hero: { } hero } cave) return;
        looked = now;
        var (here, save) = (hero.Object.WorldPosition, UserDataManager.Instance.Data);
        Meet("the region " + cave.Region.Key);
        Meet("chapter " + MissionTracker.Current?.Ch);
        Meet("camp level " + save.Camp.Lv);
        // Diff is part of the key, so the same boss counts again at another one.
        if (BossFight.Fighting) Meet($"the boss {BossFight.Instance!.Core!.Def.Id} {BossFight.Instance.Core.Diff}");
        if (BossStory.Playing) Meet("the story of " + BossStory.PlayingId);
        foreach (var popup in PopupManager.Instance.OpenPopups) Meet(popup.GetType().Name);
        foreach (var one in Monster.Active)
            if (Vector2.Distance(one.Position, here) < Near) Meet(one.Object.Name);
        foreach (var hazard in FieldHazards.Instance!.All)
            if (Vector2.Distance(hazard.HitPos, here) < Near) Meet(hazard.Kind.ToString());
        foreach (var one in FieldHittables.All)
            if (one is Thing thing && Vector2.Distance(thing.Pos, here) < Near) Meet(thing.GetType().Name);
        var cell = CellPos.FromPoint(here);
        foreach (var shrine in FieldShrineMaps.Shrines.Concat(FieldShrineMaps.Frosts).Concat(FieldShrineMaps.Altars))
            if (shrine.Has(cell.X, cell.Y)) Meet("the shrine " + shrine.Id);
        foreach (var site in FieldShrineMaps.HellSites)
            if (cell.X >= site.X0 && cell.X < site.X0 + site.W && cell.Y >= site.Y0 && cell.Y < site.Y0 + site.H) Meet("the site " + site.Id);
        // This return skips the gear loop while Seq stands still, so checks that must run at each
        // look belong above it.
        if (save.Inventory.Seq == pieces) return;
        pieces = save.Inventory.Seq;
        var gear = save.Inventory;
        foreach (var piece in gear.Weapons.Concat(gear.Armors).Concat(gear.Picks).Concat(gear.Accs).Concat(gear.Lanterns)) Meet("gear " + piece.Idx);

        void Meet(string what)
        {
            if (!known.Add(what)) return;
            // A gap counts only if a new thing ends it within the first three hours.
            if (now < Early) longest = Math.Max(longest, now - last);
            if (now < Early && now - last > Long) droughts.Add($"{(now - last) / 60:0.0} min until {TimeSpan.FromSeconds(now):h\\:mm} ({what})");
            last = now;
        }
    }

    public override string ToString() => $"{known.Count} new things, in the first three hours after at most {longest / 60:0.0} min"
        + string.Concat(droughts.Select(d => "\n    " + d));
}
