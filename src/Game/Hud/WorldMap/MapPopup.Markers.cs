using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Field.Missions;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Shrines;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud.WorldMap;

// A mark shows where something is on the map. There are these marks:
// - A dot for a small thing, such as a site, a shrine, the hero or the lost bag.
// - A ring around the area in which the player has to search for something.
// - A boss's face for his lair, and an icon for the camp.
// - A pin for a location that the player has saved.
// - If the next boss or the mission's ring is outside the view, its mark is at the edge of the map, with an arrow.
public sealed partial class MapPopup
{
    /// <summary>The world is divided into a grid, with at most one site in each square. Only these columns and rows are on the map.</summary>
    private const int FirstSiteGridColumnOrRow = 10, LastSiteGridColumnOrRow = 31;
    /// <summary>A dot whose centre is this far outside the view is still drawn, because its edge or its name may be in the view.</summary>
    private const float DotMarginOutsideViewPx = 40;
    private const float DefaultDotRadius = 6.5f;

    private static readonly Color AltarColor = PixelUi.Hex(0xC88CFF), LabelColor = PixelUi.Hex(0xFFF3D6), BeatenBossLabelColor = PixelUi.Hex(0xC9C0D4),
        BossLabelColor = PixelUi.Hex(0xFFD9CF), TorchColor = PixelUi.Hex(0xFFD06A), HeroColor = PixelUi.Hex(0x3A8CFF),
        DenColor = PixelUi.Hex(0x9A5FD0), DenseColor = PixelUi.Hex(0xE0604A), HouseColor = PixelUi.Hex(0xD9A26A);

    public UiRect ghostLayer = null!, dotLayer = null!, bossLayer = null!, topLayer = null!, layerAbovePins = null!, labelLayer = null!, campMark = null!;
    /// <summary>The compass rose. It is hidden when marks, rings or important names need its space.</summary>
    public UiRect compassRose = null!;
    public Func<MapDot> dotTemplate = null!;
    public Func<MapGhost> ghostTemplate = null!;
    public Func<MapBoss> bossTemplate = null!;
    public Func<Label> labelTemplate = null!;

    private readonly Pool<MapDot> dots = new(), siteDots = new(), dotsAbovePins = new();
    private readonly Pool<MapGhost> searchRings = new();
    private readonly Pool<MapBoss> bosses = new();
    private readonly List<FieldShrines.Mark> shrineMarks = [];
    private readonly List<Vector2> unseenShrines = [];
    private readonly List<Rect> searchRingAreas = [];

    private void PlaceMarks()
    {
        ReleaseMarks();
        if (GameField.Instance is { } field) MarkFieldObjects(field);
        // Within 30 cells of the camp, the hero's name would only take the space of other names.
        var isFarFromCamp = Vector2.Distance(HeroPos, CampPos) > 30;
        AddDotAbovePins(NamePriority.Hero, HeroPos, HeroColor, radius: 7, isFarFromCamp ? Loc.Get("ui_map_label_map_label") : null);
        PlaceCamp();
        PlacePins();
        ReserveMarkArea(campMark);
        foreach (var pin in pins)
            if (pin is { Object.IsActive: true }) ReserveMarkArea(pin.Area);
        // The marks in the view are in place. The rest follows in the order of importance, because each part avoids what was placed before it.
        nameAreas.Clear();
        nameAreas.Add(ButtonsArea);
        WriteNames(NamePriority.LostBag, NamePriority.Mission);
        PlaceEdgeMarks();
        var compass = compassRose.LocalRect.Move(compassRose.Position);
        compassRose.Object.IsActive = OverlapsNone(compass, markAreas) && OverlapsNone(compass, searchRingAreas) && OverlapsNone(compass, nameAreas);
        WriteNames(NamePriority.Hero, NamePriority.Last);
        dots.HideUnusedMarks();
        siteDots.HideUnusedMarks();
        dotsAbovePins.HideUnusedMarks();
        searchRings.HideUnusedMarks();
        bosses.HideUnusedMarks();
        labels.HideUnusedMarks();
    }

    private void ReleaseMarks()
    {
        // Count all marks of the last drawing as unused. PlaceMarks uses them again, and at its end hides those that it didn't need.
        dots.UsedMarkCount = siteDots.UsedMarkCount = dotsAbovePins.UsedMarkCount = searchRings.UsedMarkCount = bosses.UsedMarkCount = labels.UsedMarkCount = 0;
        waitingNames.Clear();
        markAreas.Clear();
        searchRingAreas.Clear();
        edgeMarks.Clear();
        bossArrow.Object.IsActive = missionArrow.Object.IsActive = false;
    }

    private void MarkFieldObjects(GameField field)
    {
        // A torch is saved as an array with its x and y coordinate.
        foreach (var torch in field.Save?.Data.Torches ?? [])
            if (torch.Length >= 2) AddDot(siteDots, topLayer, new(torch[0], torch[1]), TorchColor, radius: 2.5f);
        MarkSites(field);
        MarkLairs(field.Save?.Data.BossDown);
        if (field.Shrines is { } shrines) MarkShrines(shrines);
        // "Has" is true while a lost bag is waiting for the hero.
        if (field.LostBag is { Has: true } bag)
            AddDotAbovePins(NamePriority.LostBag, bag.Pos, FieldLostBag.MapColor, DefaultDotRadius, TextIcon.Bag + Loc.Get("map_lost_bag"));
    }

    private void PlaceCamp()
    {
        var camp = ToMapPosition(CampPos);
        campMark.Position = camp;
        // Keep the camp's mark small when the map is zoomed out: the first boss's mark is right beside it then.
        campMark.Object.Scale = new(MarkScale / MaxMarkScale);
        campMark.Object.IsActive = IsNearView(camp);
    }

    private void MarkShrines(FieldShrines shrines)
    {
        // Shrines that the player hasn't found yet: a ring shows roughly where to search. UnseenShrines fills the list.
        const float UnseenShrineRadiusCells = 13;
        shrines.UnseenShrines(unseenShrines);
        foreach (var at in unseenShrines) AddRing(ToMapPosition(at), UnseenShrineRadiusCells * CellSizePx, tint: null);
        // When only the reward of the mission is waiting, there is nothing to search for.
        var goal = MissionTracker.Ready ? null : MissionTracker.Current?.Goal;
        if (goal != null && shrines.MissionHint(goal.Type ?? "", out var center, out var radiusInCells))
            MarkMission(center, radiusInCells, MissionTracker.Current!.Title, goal.Type == "altar" ? AltarColor : MapGhost.RingColor);
        // Shrines and other puzzles that the player has found: a dot.
        shrines.Marks(shrineMarks, world: true);
        foreach (var mark in shrineMarks)
            AddDot(dots, dotLayer, mark.WorldPos, mark.Col, radius: mark.R > 0 ? mark.R : DefaultDotRadius, mark.Label, NamePriority.Shrine);
    }

    /// <summary>Marks the lairs of beaten bosses, and that of the next boss.</summary>
    private void MarkLairs(List<string>? beatenBossIds)
    {
        foreach (var lair in FieldLairs.All)
        {
            if (beatenBossIds?.Contains(lair.Id) != true || !IsInView(ToMapPosition(lair.Center), margin: 60)) continue;
            MarkLair(lair, ToMapPosition(lair.Center), isBeaten: true);
            AddName(NamePriority.BeatenBoss, lair.Name, ToMapPosition(lair.Center), MarkRadius, BeatenBossLabelColor);
        }
        if (FieldLairs.FindNextLair(beatenBossIds) is { } next) MarkNextLair(next);
    }

    private void MarkNextLair(FieldLairs.Lair lair)
    {
        // If the lair is only a little outside the view, the mark is moved inwards, and an arrow isn't needed.
        const float MinArrowDistancePx = 30;
        var (lairPosition, name) = (ToMapPosition(lair.Center), TextIcon.Crown + lair.Name);
        var markPosition = GetVisiblePointTowards(lairPosition);
        bossArrow.UpdateDistanceBeyondView(Vector2.Distance(markPosition, lairPosition) - MinArrowDistancePx);
        if (bossArrow.IsLocationOutsideView) edgeMarks.Add((lairPosition, name, BossLabelColor, bossArrow, lair));
        else
        {
            MarkLair(lair, markPosition, isBeaten: false);
            AddName(NamePriority.NextBoss, name, markPosition, MarkRadius, BossLabelColor);
        }
    }

    private void MarkLair(FieldLairs.Lair lair, Vector2 p, bool isBeaten)
    {
        var icon = BossBalance.Get(lair.Id)?.Icon;
        bosses.TakeOrCreate(bossTemplate, bossLayer).Place(p, MarkRadius, icon == null ? null : Ui(icon), isBeaten);
        ReserveMarkArea(p, MarkRadius);
    }

    /// <summary>Shows the ring of a mission, or its mark at the edge while only a small part of the ring is in view.</summary>
    private void MarkMission(Vector2 center, float radiusInCells, string name, Color tint)
    {
        var (ringCenter, ringRadius) = (ToMapPosition(center), radiusInCells * CellSizePx);
        var distanceOutsideView = Vector2.Distance(GetVisiblePointTowards(ringCenter), ringCenter) - ringRadius;
        missionArrow.UpdateDistanceBeyondView(distanceOutsideView);
        if (missionArrow.IsLocationOutsideView) edgeMarks.Add((ringCenter, name, tint, missionArrow, LairOfNextBoss: null));
        else
        {
            AddRing(ringCenter, ringRadius, tint);
            AddName(NamePriority.Mission, name, ringCenter, ringRadius, tint);
        }
    }

    private void MarkSites(GameField field)
    {
        // A site is a house, a den of elite monsters or a dense cave, which is crowded with monsters. Houses and dense caves get a label only when
        // the player has zoomed in.
        var isZoomedIn = zoom >= 2;
        string denLabel = TextIcon.Den + Loc.Get("map_den"), bigDenLabel = TextIcon.Den + Loc.Get("map_den_big");
        var searchDistance = VisibleCellsAcross / 2 + DotMarginOutsideViewPx / CellSizePx;
        for (var row = GetSiteGridColumnOrRow(centerY - searchDistance); row <= GetSiteGridColumnOrRow(centerY + searchDistance); row++)
            for (var column = GetSiteGridColumnOrRow(centerX - searchDistance); column <= GetSiteGridColumnOrRow(centerX + searchDistance); column++)
            {
                if (field.World!.Generator.Sites.SiteAt(column, row) is not { } site) continue;
                int x = site.X0 + site.W / 2, y = site.Y0 + site.H / 2;
                if (!field.Sight!.IsSeen(x, y)) continue;
                var (color, radius, label) = site.Type switch
                {
                    FieldSites.Kind.Den => site.Big ? (DenColor, 6, bigDenLabel) : (DenColor, 4.5f, denLabel),
                    FieldSites.Kind.Dense => (DenseColor, 4.5f, isZoomedIn ? TextIcon.Dense : null),
                    _ => (HouseColor, 4.5f, isZoomedIn ? TextIcon.House : null),
                };
                AddDot(siteDots, topLayer, new(x + 0.5f, y + 0.5f), color, radius, label, NamePriority.Site);
            }
    }

    private static int GetSiteGridColumnOrRow(float cell) =>
        Math.Clamp((int)cell / FieldSites.Grid, FirstSiteGridColumnOrRow, LastSiteGridColumnOrRow);

    private void AddRing(Vector2 p, float radius, Color? tint)
    {
        if (!IsInView(p, radius + 4)) return;
        searchRings.TakeOrCreate(ghostTemplate, ghostLayer).Place(p, radius, tint);
        searchRingAreas.Add(Rect.Around(p, new Vector2(2 * radius)));
    }

    private bool AddDot(Pool<MapDot> pool, UiRect layer, Vector2 at, Color color, float radius, string? label = null, NamePriority rank = NamePriority.Last)
    {
        var p = ToMapPosition(at);
        if (!IsInView(p, DotMarginOutsideViewPx)) return false;
        pool.TakeOrCreate(dotTemplate, layer).Place(p, radius * MarkScale, color);
        AddName(rank, label, p, radius * MarkScale, LabelColor);
        return true;
    }

    /// <summary>Adds a dot for something that the player looks for on the map, such as the hero. It is drawn above the pins.</summary>
    private void AddDotAbovePins(NamePriority rank, Vector2 at, Color color, float radius, string? label)
    {
        if (AddDot(dotsAbovePins, layerAbovePins, at, color, radius, label, rank)) ReserveMarkArea(ToMapPosition(at), radius * MarkScale);
    }

    /// <summary>Marks of one kind. They are kept and used again each time the map is drawn.</summary>
    private sealed class Pool<T> where T : UiElement
    {
        private readonly List<T> createdMarks = [];

        /// <summary>To hide all marks, set this to 0 and call <see cref="HideUnusedMarks"/>.</summary>
        public int UsedMarkCount { get; set; }

        public T TakeOrCreate(Func<T> make, UiRect layer)
        {
            // The first marks in the list are in use.
            if (UsedMarkCount == createdMarks.Count)
            {
                var made = make();
                made.Object.SetParent(layer.Object);
                createdMarks.Add(made);
            }
            var next = createdMarks[UsedMarkCount++];
            next.Object.IsActive = true;
            return next;
        }

        public void HideUnusedMarks()
        {
            for (var i = UsedMarkCount; i < createdMarks.Count; i++) createdMarks[i].Object.IsActive = false;
        }
    }
}
