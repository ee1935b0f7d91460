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

// Marks on the map: sites, lairs, shrines, the lost bag, the hero and the camp.
public sealed partial class MapPopup
{
    /// <summary>The world is divided into a grid of slots, each with at most one site. Only these columns and rows are on the map.</summary>
    private const int FirstSiteSlot = 10, LastSiteSlot = 31;

    private static readonly Color AltarHint = PixelUi.Hex(0xC88CFF), LabelColor = PixelUi.Hex(0xFFF3D6), BeatenBossLabel = PixelUi.Hex(0xC9C0D4),
        BossLabel = PixelUi.Hex(0xFFD9CF), TorchColor = PixelUi.Hex(0xFFD06A), HeroColor = PixelUi.Hex(0x3A8CFF),
        DenColor = PixelUi.Hex(0x9A5FD0), DenseColor = PixelUi.Hex(0xE0604A), HouseColor = PixelUi.Hex(0xD9A26A);

    public UiRect ghostLayer = null!, dotLayer = null!, bossLayer = null!, topLayer = null!, searchedLayer = null!, labelLayer = null!, campMark = null!;
    /// <summary>The compass rose. It is hidden when signs, rings or important names need its space.</summary>
    public UiRect compassRose = null!;
    public Func<MapDot> dotTemplate = null!;
    public Func<MapGhost> ghostTemplate = null!;
    public Func<MapBoss> bossTemplate = null!;
    public Func<Label> labelTemplate = null!;

    private readonly Pool<MapDot> dots = new(), siteDots = new(), searchedDots = new();
    private readonly Pool<MapGhost> rings = new();
    private readonly Pool<MapBoss> bosses = new();
    private readonly List<FieldShrines.Mark> shrineMarks = [];
    private readonly List<Vector2> unseenShrines = [];
    private readonly List<Rect> ringAreas = [];

    private void PlaceMarkers()
    {
        RemoveMarkers();
        if (GameField.Instance is { } field) MarkField(field);
        var isFarFromCamp = Vector2.Distance(HeroPos, CampPos) > 30;
        AddSearchedDot(NamePriority.Hero, HeroPos, HeroColor, 7, isFarFromCamp ? Loc.Get("ui_map_label_map_label") : null);
        PlaceCamp();
        PlacePins();
        ReserveSign(campMark);
        foreach (var pin in pins)
            if (pin is { Object.IsActive: true }) ReserveSign(pin.Area);

        // Write the important names first. Then place the signs at the edge. The other names are written where there is still room.
        nameAreas.Clear();
        nameAreas.Add(ButtonsArea);
        WriteNames(NamePriority.LostBag, NamePriority.Mission);
        PlaceEdgeSigns();
        var compass = compassRose.LocalRect.Move(compassRose.Position);
        compassRose.Object.IsActive = IsFree(compass, signAreas) && IsFree(compass, ringAreas) && IsFree(compass, nameAreas);
        WriteNames(NamePriority.Hero, NamePriority.Last);
        HideUnusedMarkers();
    }

    private void RemoveMarkers()
    {
        dots.Used = siteDots.Used = searchedDots.Used = rings.Used = bosses.Used = labels.Used = 0;
        waitingNames.Clear();
        signAreas.Clear();
        ringAreas.Clear();
        edgeSigns.Clear();
        bossArrow.Object.IsActive = missionArrow.Object.IsActive = false;
    }

    private void HideUnusedMarkers()
    {
        dots.HideRest();
        siteDots.HideRest();
        searchedDots.HideRest();
        rings.HideRest();
        bosses.HideRest();
        labels.HideRest();
    }

    private void MarkField(GameField field)
    {
        foreach (var torch in field.Save?.Data.Torches ?? [])
            // A torch is saved as an array with its x and y coordinate.
            if (torch.Length >= 2) AddDot(siteDots, topLayer, new(torch[0], torch[1]), TorchColor, 2.5f);
        MarkSites(field);
        MarkLairs(field.Save?.Data.BossDown);
        if (field.Shrines is { } shrines) MarkShrines(shrines);
        if (field.LostBag is { Has: true } bag)
            AddSearchedDot(NamePriority.LostBag, bag.Pos, FieldLostBag.MapColor, 6.5f, TextIcon.Bag + Loc.Get("map_lost_bag"));
    }

    private void PlaceCamp()
    {
        var camp = ToMap(CampPos);
        campMark.Position = camp;
        // When the player sees the whole world, the first boss is close to the camp. The camp's mark has to be small then.
        campMark.Object.Scale = new(SignScale / MaxSignScale);
        campMark.Object.IsActive = IsNearView(camp);
    }

    private void MarkShrines(FieldShrines shrines)
    {
        shrines.UnseenShrines(unseenShrines);
        foreach (var at in unseenShrines) AddRing(ToMap(at), 13 * CellSize, null);
        if (MissionTracker.Current?.Goal is { } goal && !MissionTracker.Ready && shrines.MissionHint(goal.Type ?? "", out var center, out var radiusInCells))
            MarkMission(center, radiusInCells, MissionTracker.Current.Title, goal.Type == "altar" ? AltarHint : MapGhost.RingColor);
        shrines.Marks(shrineMarks, world: true);
        foreach (var mark in shrineMarks) AddDot(dots, dotLayer, mark.WorldPos, mark.Col, mark.R > 0 ? mark.R : 6.5f, mark.Label, NamePriority.Shrine);
    }

    private void MarkLairs(List<string>? beatenBossIds)
    {
        foreach (var lair in FieldLairs.All)
        {
            if (beatenBossIds?.Contains(lair.Id) != true || !IsInView(ToMap(lair.Center), 60)) continue;
            MarkLair(lair, ToMap(lair.Center), isBeaten: true);
            AddName(NamePriority.BeatenBoss, lair.Name, ToMap(lair.Center), SignRadius, BeatenBossLabel);
        }
        if (FieldLairs.Next(beatenBossIds) is not { } next) return;
        var (lairPosition, name) = (ToMap(next.Center), TextIcon.Crown + next.Name);
        var signPosition = KeepInView(lairPosition);
        // If the location is less than 30 pixels outside the view, an arrow isn't needed.
        if (bossArrow.UpdateDistance(Vector2.Distance(signPosition, lairPosition) - 30))
        {
            edgeSigns.Add((lairPosition, name, BossLabel, bossArrow, next));
            return;
        }
        MarkLair(next, signPosition, isBeaten: false);
        AddName(NamePriority.NextBoss, name, signPosition, SignRadius, BossLabel);
    }

    private void MarkLair(FieldLairs.Lair lair, Vector2 p, bool isBeaten)
    {
        var icon = BossBalance.Get(lair.Id)?.Icon;
        bosses.GetNext(bossTemplate, bossLayer).Place(p, SignRadius, icon == null ? null : Ui(icon), isBeaten);
        ReserveSign(p, SignRadius);
    }

    /// <summary>Shows the ring of a mission, or its sign at the edge while only a small part of the ring is in view.</summary>
    private void MarkMission(Vector2 center, float radiusInCells, string name, Color tint)
    {
        var (mapPosition, radius) = (ToMap(center), radiusInCells * CellSize);
        if (missionArrow.UpdateDistance(Vector2.Distance(KeepInView(mapPosition), mapPosition) - radius))
        {
            edgeSigns.Add((mapPosition, name, tint, missionArrow, null));
            return;
        }
        AddRing(mapPosition, radius, tint);
        AddName(NamePriority.Mission, name, mapPosition, radius, tint);
    }

    private void MarkSites(GameField field)
    {
        // Houses and dense areas get a label only when the player has zoomed in.
        var isZoomedIn = zoom >= 2;
        string denLabel = TextIcon.Den + Loc.Get("map_den"), bigDenLabel = TextIcon.Den + Loc.Get("map_den_big");
        var searchDistance = VisibleCells / 2 + 40 / CellSize;
        for (var row = GetSiteSlot(centerY - searchDistance); row <= GetSiteSlot(centerY + searchDistance); row++)
        {
            for (var column = GetSiteSlot(centerX - searchDistance); column <= GetSiteSlot(centerX + searchDistance); column++)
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
    }

    private static int GetSiteSlot(float cell) => Math.Clamp((int)cell / FieldSites.Grid, FirstSiteSlot, LastSiteSlot);

    private void AddRing(Vector2 p, float radius, Color? tint)
    {
        if (!IsInView(p, radius + 4)) return;
        rings.GetNext(ghostTemplate, ghostLayer).Place(p, radius, tint);
        ringAreas.Add(Rect.Around(p, new Vector2(2 * radius)));
    }

    private bool AddDot(Pool<MapDot> pool, UiRect layer, Vector2 at, Color color, float radius, string? label = null, NamePriority rank = NamePriority.Last)
    {
        var p = ToMap(at);
        if (!IsInView(p, 40)) return false;
        pool.GetNext(dotTemplate, layer).Place(p, radius * SignScale, color);
        AddName(rank, label, p, radius * SignScale, LabelColor);
        return true;
    }

    /// <summary>Adds a dot for something that the player looks for on the map, such as the hero. Pins never cover it.</summary>
    private void AddSearchedDot(NamePriority rank, Vector2 at, Color color, float radius, string? label)
    {
        if (AddDot(searchedDots, searchedLayer, at, color, radius, label, rank)) ReserveSign(ToMap(at), radius * SignScale);
    }

    /// <summary>Marks of one kind. They are created when they are first needed, and used again each time the map is drawn.</summary>
    private sealed class Pool<T> where T : UiElement
    {
        private readonly List<T> all = [];

        public int Used { get; set; }

        public T GetNext(Func<T> make, UiRect layer)
        {
            if (Used == all.Count)
            {
                var made = make();
                made.Object.SetParent(layer.Object);
                all.Add(made);
            }
            var next = all[Used++];
            next.Object.IsActive = true;
            return next;
        }

        public void HideRest()
        {
            for (var i = Used; i < all.Count; i++) all[i].Object.IsActive = false;
        }
    }
}
