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

// What stands on the map besides its cells. Markers are kept and used again.
public sealed partial class MapPopup
{
    private const int FirstSite = 10, LastSite = 31;

    private static readonly Color AltarHint = PixelUi.Hex(0xC88CFF), LabelColor = PixelUi.Hex(0xFFF3D6), DownLabel = PixelUi.Hex(0xC9C0D4),
        BossLabel = PixelUi.Hex(0xFFD9CF), TorchColor = PixelUi.Hex(0xFFD06A), HeroColor = PixelUi.Hex(0x3A8CFF),
        DenColor = PixelUi.Hex(0x9A5FD0), DenseColor = PixelUi.Hex(0xE0604A), HouseColor = PixelUi.Hex(0xD9A26A);

    public UiRect ghostLayer = null!, dotLayer = null!, bossLayer = null!, topLayer = null!, findLayer = null!, labelLayer = null!, campMark = null!;
    /// <summary>Gives way to signs, to rings, and to the names of what the player looks for.</summary>
    public UiRect rose = null!;
    public Func<MapDot> dotTemplate = null!;
    public Func<MapGhost> ghostTemplate = null!;
    public Func<MapBoss> bossTemplate = null!;
    public Func<Label> labelTemplate = null!;

    private readonly Pool<MapDot> dots = new(), tops = new(), finds = new();
    private readonly Pool<MapGhost> ghosts = new();
    private readonly Pool<MapBoss> bosses = new();
    private readonly List<FieldShrines.Mark> shrineMarks = [];
    private readonly List<Vector2> unseen = [];
    private readonly List<Rect> rings = [];

    private void PlaceMarkers()
    {
        dots.Used = tops.Used = finds.Used = ghosts.Used = bosses.Used = labels.Used = 0;
        names.Clear();
        signs.Clear();
        rings.Clear();
        beyond.Clear();
        bossWay.Object.IsActive = ringWay.Object.IsActive = false;
        if (GameField.Instance is { } field)
        {
            foreach (var torch in field.Save?.Data.Torches ?? [])
                if (torch.Length >= 2) Mark(tops, topLayer, new(torch[0], torch[1]), TorchColor, 2.5f);
            MarkSites(field);
            MarkLairs(field.Save?.Data.BossDown);
            if (field.Shrines is { } shrines) MarkShrines(shrines);
            if (field.LostBag is { Has: true } bag)
                Find(Rank.LostBag, bag.Pos, FieldLostBag.MapColor, 6.5f, TextIcon.Bag + Loc.Get("map_lost_bag"));
        }
        var far = Vector2.Distance(HeroPos, CampPos) > 30;
        Find(Rank.Hero, HeroPos, HeroColor, 7, far ? Loc.Get("ui_map_label_map_label") : null);
        var camp = P(CampPos);
        campMark.Position = camp;
        // From afar the first boss is right behind it.
        campMark.Object.Scale = new(Big / Biggest);
        campMark.Object.IsActive = Near(camp);
        PlacePins();
        Keep(campMark);
        foreach (var pin in pins)
            if (pin is { Object.IsActive: true }) Keep(pin.Area);
        written.Clear();
        written.Add(Buttons);
        WriteNames(Rank.LostBag, Rank.Mission);
        MarkBeyond();
        var compass = rose.LocalRect.Move(rose.Position);
        rose.Object.IsActive = IsFree(compass, signs) && IsFree(compass, rings) && IsFree(compass, written);
        WriteNames(Rank.Hero, Rank.Last);
        dots.HideRest();
        tops.HideRest();
        finds.HideRest();
        ghosts.HideRest();
        bosses.HideRest();
        labels.HideRest();
    }

    private void MarkShrines(FieldShrines shrines)
    {
        shrines.UnseenShrines(unseen);
        foreach (var at in unseen) Ghost(P(at), 13 * CellPx, null);
        if (MissionTracker.Current?.Goal is { } goal && !MissionTracker.Ready && shrines.MissionHint(goal.Type ?? "", out var middle, out var r))
            MissionRing(middle, r, MissionTracker.Current.Title, goal.Type == "altar" ? AltarHint : MapGhost.RingColor);
        shrines.Marks(shrineMarks, world: true);
        foreach (var mark in shrineMarks) Mark(dots, dotLayer, mark.WorldPos, mark.Col, mark.R > 0 ? mark.R : 6.5f, mark.Label, Rank.Shrine);
    }

    private void MarkLairs(List<string>? downed)
    {
        foreach (var lair in FieldLairs.All)
        {
            if (downed?.Contains(lair.Id) != true || !Inside(P(lair.Center), 60)) continue;
            MarkLair(lair, P(lair.Center), down: true);
            Name(Rank.BeatenBoss, lair.Name, P(lair.Center), Badge, DownLabel);
        }
        if (FieldLairs.Next(downed) is not { } next) return;
        var (place, name) = (P(next.Center), TextIcon.Crown + next.Name);
        var at = Edge(place);
        // Some pixels need no arrow.
        if (bossWay.Follow(Vector2.Distance(at, place) - 30))
        {
            beyond.Add((place, name, BossLabel, bossWay, next));
            return;
        }
        MarkLair(next, at, down: false);
        Name(Rank.NextBoss, name, at, Badge, BossLabel);
    }

    private void MarkLair(FieldLairs.Lair lair, Vector2 p, bool down)
    {
        var icon = BossBalance.Get(lair.Id)?.Icon;
        bosses.Next(bossTemplate, bossLayer).Place(p, Badge, icon == null ? null : Ui(icon), down);
        Keep(p, Badge);
    }

    /// <summary>It waits at the edge while little of it is in view.</summary>
    private void MissionRing(Vector2 at, float cells, string name, Color tint)
    {
        var (p, r) = (P(at), cells * CellPx);
        if (ringWay.Follow(Vector2.Distance(Edge(p), p) - r))
        {
            beyond.Add((p, name, tint, ringWay, null));
            return;
        }
        Ghost(p, r, tint);
        Name(Rank.Mission, name, p, r, tint);
    }

    private void MarkSites(GameField field)
    {
        var near = z >= 2;
        string den = TextIcon.Den + Loc.Get("map_den"), denBig = TextIcon.Den + Loc.Get("map_den_big");
        var reach = Vis / 2 + 40 / CellPx;
        for (var gy = Slot(cy - reach); gy <= Slot(cy + reach); gy++)
        {
            for (var gx = Slot(cx - reach); gx <= Slot(cx + reach); gx++)
            {
                if (field.World!.Generator.Sites.SiteAt(gx, gy) is not { } site) continue;
                int x = site.X0 + site.W / 2, y = site.Y0 + site.H / 2;
                if (!field.Sight!.IsSeen(x, y)) continue;
                var (color, r, label) = site.Type switch
                {
                    FieldSites.Kind.Den => site.Big ? (DenColor, 6, denBig) : (DenColor, 4.5f, den),
                    FieldSites.Kind.Dense => (DenseColor, 4.5f, near ? TextIcon.Dense : null),
                    _ => (HouseColor, 4.5f, near ? TextIcon.House : null),
                };
                Mark(tops, topLayer, new(x + 0.5f, y + 0.5f), color, r, label, Rank.Site);
            }
        }
    }

    private static int Slot(float cell) => Math.Clamp((int)cell / FieldSites.Grid, FirstSite, LastSite);

    private void Ghost(Vector2 p, float r, Color? tint)
    {
        if (!Inside(p, r + 4)) return;
        ghosts.Next(ghostTemplate, ghostLayer).Place(p, r, tint);
        rings.Add(Rect.Around(p, new Vector2(2 * r)));
    }

    private bool Mark(Pool<MapDot> from, UiRect layer, Vector2 at, Color c, float r, string? label = null, Rank rank = Rank.Last)
    {
        var p = P(at);
        if (!Inside(p, 40)) return false;
        from.Next(dotTemplate, layer).Place(p, r * Big, c);
        Name(rank, label, p, r * Big, LabelColor);
        return true;
    }

    /// <summary>What the player opened the map for: no pin stands before it.</summary>
    private void Find(Rank rank, Vector2 at, Color c, float r, string? label)
    {
        if (Mark(finds, findLayer, at, c, r, label, rank)) Keep(P(at), r * Big);
    }

    /// <summary>Pieces of one kind: made when first needed, then used again from the first.</summary>
    private sealed class Pool<T> where T : UiElement
    {
        private readonly List<T> all = [];

        public int Used { get; set; }

        public T Next(Func<T> make, UiRect layer)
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
