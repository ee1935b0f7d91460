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
    /// <summary>Room that the way to the next boss keeps from the torn edge, and from the buttons.</summary>
    private const float BossRim = 76, ButtonRim = 44;
    /// <summary>How far beyond a badge its arrow stands: clear of the horns.</summary>
    private const float WayOut = 30;

    private static readonly Color AltarHint = PixelUi.Hex(0xC88CFF), LabelColor = PixelUi.Hex(0xFFF3D6), DownLabel = PixelUi.Hex(0xC9C0D4),
        BossLabel = PixelUi.Hex(0xFFD9CF), TorchColor = PixelUi.Hex(0xFFD06A), HeroColor = PixelUi.Hex(0x3A8CFF),
        DenColor = PixelUi.Hex(0x9A5FD0), DenseColor = PixelUi.Hex(0xE0604A), HouseColor = PixelUi.Hex(0xD9A26A);

    public UiRect ghostLayer = null!, dotLayer = null!, bossLayer = null!, topLayer = null!, findLayer = null!, labelLayer = null!, campMark = null!;
    /// <summary>Point to the next boss and to the mission's ring when they are beyond the view.</summary>
    public Image bossWay = null!, ringWay = null!;
    /// <summary>Gives way to a ring that lies there.</summary>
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

    private void PlaceMarkers()
    {
        dots.Used = tops.Used = finds.Used = ghosts.Used = bosses.Used = labels.Used = 0;
        names.Clear();
        signs.Clear();
        rose.Object.Active = true;
        bossWay.Object.Active = ringWay.Object.Active = false;
        if (GameField.Instance is { } field)
        {
            foreach (var torch in field.Save?.Data.Torches ?? [])
                if (torch.Length >= 2) Mark(tops, topLayer, new(torch[0], torch[1]), TorchColor, 2.5f);
            MarkSites(field);
            if (field.Shrines is { } shrines) MarkShrines(shrines);
            MarkLairs(field.Save?.Data.BossDown);
            if (field.LostBag is { Has: true } bag)
                Find(Rank.LostBag, bag.Pos, FieldLostBag.MapColor, 6.5f, TextIcon.Bag + Loc.Get("map_lost_bag"));
        }
        var far = Vector2.Distance(HeroPos, CampPos) > 30;
        Find(Rank.Hero, HeroPos, HeroColor, 7, far ? Loc.Get("ui_map_label_map_label") : null);
        var camp = P(CampPos);
        campMark.Position = camp;
        // From afar the first boss is right behind it.
        campMark.Object.Scale = new(Big / Biggest);
        campMark.Object.Active = Near(camp);
        PlacePins();
        Keep(campMark);
        foreach (var pin in pins)
            if (pin is { Object.Active: true }) Keep(pin.Area);
        WriteNames();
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
        foreach (var at in unseen) Ghost(at, 13, null);
        if (MissionTracker.Current?.Goal is { } goal && !MissionTracker.Ready && shrines.MissionHint(goal.Type ?? "", out var middle, out var r))
            MissionRing(middle, r, MissionTracker.Current.Title, goal.Type == "altar" ? AltarHint : MapGhost.RingColor);
        shrines.Marks(shrineMarks, world: true);
        foreach (var mark in shrineMarks) Mark(dots, dotLayer, mark.WorldPos, mark.Col, mark.R > 0 ? mark.R : 6.5f, mark.Label, Rank.Shrine);
    }

    private void MarkLairs(List<string>? downed)
    {
        foreach (var lair in FieldLairs.All)
            if (downed?.Contains(lair.Id) == true && Inside(P(lair.Center), 60)) MarkLair(lair, P(lair.Center), lair.Name, DownLabel, down: true);
        if (FieldLairs.Next(downed) is { } next) MarkLair(next, PointTo(P(next.Center), bossWay), TextIcon.Crown + next.Name, BossLabel, down: false);
    }

    private void MarkLair(FieldLairs.Lair lair, Vector2 p, string name, Color c, bool down)
    {
        var r = Big * 15;
        var icon = BossBalance.Get(lair.Id)?.Icon;
        bosses.Next(bossTemplate, bossLayer).Place(p, r, icon == null ? null : Ui(icon), down);
        Keep(p, r);
        Name(down ? Rank.BeatenBoss : Rank.NextBoss, name, p, r, c);
    }

    /// <summary>At the edge, with an arrow, while little of it is in view.</summary>
    private void MissionRing(Vector2 at, float cells, string name, Color tint)
    {
        ringWay.Color = tint;
        var rim = PointTo(P(at), ringWay);
        ringWay.Object.Active &= Vector2.Distance(rim, P(at)) > cells * CellPx;
        var r = ringWay.Object.Active ? Big * 15 : cells * CellPx;
        if (ringWay.Object.Active) ghosts.Next(ghostTemplate, ghostLayer).Place(rim, r, tint);
        else Ghost(at, cells, tint);
        Name(Rank.Mission, name, ringWay.Object.Active ? rim : P(at), r, tint);
    }

    /// <summary>What the player looks for never leaves the view: when the place is beyond it, an arrow says which way.</summary>
    private Vector2 PointTo(Vector2 place, Image arrow)
    {
        var middle = markers.Size / 2;
        var way = place - middle;
        var room = middle - new Vector2(BossRim);
        var at = middle + way * MathF.Min(1, MathF.Min(room.X / MathF.Max(MathF.Abs(way.X), 1), room.Y / MathF.Max(MathF.Abs(way.Y), 1)));
        var corner = Buttons.Grow(ButtonRim);
        if (at.Y < corner.Top && at.X > corner.Left) at = at.Y > BossRim + 1 ? at with { Y = corner.Top } : at with { X = corner.Left };
        way = place - at;
        if (way.Length() < 30) return at;
        arrow.Object.Active = true;
        arrow.Area.Position = at + Vector2.Normalize(way) * (Big * 15 + WayOut);
        arrow.Object.Rotation = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
        return at;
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

    private void Ghost(Vector2 at, float cells, Color? tint)
    {
        var (p, r) = (P(at), cells * CellPx);
        if (!Inside(p, r + 4)) return;
        ghosts.Next(ghostTemplate, ghostLayer).Place(p, r, tint);
        if (Rect.Around(p, new Vector2(2 * r)).Overlaps(rose.Local.Move(rose.Position))) rose.Object.Active = false;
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
            next.Object.Active = true;
            return next;
        }

        public void HideRest()
        {
            for (var i = Used; i < all.Count; i++) all[i].Object.Active = false;
        }
    }
}
