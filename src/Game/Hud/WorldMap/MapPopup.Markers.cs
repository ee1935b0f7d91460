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

    public UiRect ghostLayer = null!, dotLayer = null!, bossLayer = null!, topLayer = null!, labelLayer = null!, campMark = null!;
    public Func<MapDot> dotTemplate = null!;
    public Func<MapGhost> ghostTemplate = null!;
    public Func<MapBoss> bossTemplate = null!;
    public Func<Label> labelTemplate = null!;

    private readonly Pool<MapDot> dots = new(), tops = new();
    private readonly Pool<MapGhost> ghosts = new();
    private readonly Pool<MapBoss> bosses = new();
    private readonly Pool<Label> labels = new();
    private readonly List<FieldShrines.Mark> shrineMarks = [];
    private readonly List<Vector2> unseen = [];

    private void PlaceMarkers()
    {
        dots.Used = tops.Used = ghosts.Used = bosses.Used = labels.Used = 0;
        if (GameField.Instance is { } field)
        {
            if (field.Shrines is { } shrines) MarkShrines(shrines);
            MarkLairs(field);
            foreach (var torch in field.Save?.Data.Torches ?? [])
                if (torch.Length >= 2) Mark(tops, topLayer, new(torch[0], torch[1]), TorchColor, 2.5f, null);
            MarkSites(field);
            if (field.LostBag is { Has: true } bag)
                Mark(tops, topLayer, bag.Pos, FieldLostBag.MapColor, 6.5f, TextIcon.Bag + Loc.Get("map_lost_bag"));
        }
        var far = Vector2.Distance(HeroPos, CampPos) > 30;
        Mark(tops, topLayer, HeroPos, HeroColor, 7, far ? Loc.Get("ui_map_label_map_label") : null);
        dots.HideRest();
        tops.HideRest();
        ghosts.HideRest();
        bosses.HideRest();
        labels.HideRest();

        var camp = P(CampPos);
        campMark.Position = camp;
        campMark.Object.Active = Near(camp);
        PlacePins();
    }

    private void MarkShrines(FieldShrines shrines)
    {
        shrines.UnseenShrines(unseen);
        foreach (var at in unseen) Ghost(at, 13, null);
        if (MissionTracker.Current?.Goal is { } goal && !MissionTracker.Ready && shrines.MissionHint(goal.Type ?? "", out var middle, out var r))
            Ghost(middle, r, goal.Type == "altar" ? AltarHint : null);
        shrines.Marks(shrineMarks, world: true);
        foreach (var mark in shrineMarks) Mark(dots, dotLayer, mark.WorldPos, mark.Col, mark.R > 0 ? mark.R : 6.5f, mark.Label);
    }

    private void MarkLairs(GameField field)
    {
        var downed = field.Save?.Data.BossDown;
        foreach (var lair in FieldLairs.All)
        {
            if (!FieldLairs.Shown(lair, downed)) continue;
            var p = P(lair.Center);
            if (!Inside(p, 60)) continue;
            var down = downed?.Contains(lair.Id) == true;
            var icon = BossBalance.Get(lair.Id)?.Icon;
            bosses.Next(bossTemplate, bossLayer).Place(p, Big * 15, icon == null ? null : Ui(icon), down);
            AddLabel(down ? lair.Name : TextIcon.Crown + lair.Name, p + new Vector2(0, Big * 15 + 12), down ? DownLabel : BossLabel);
        }
    }

    private void MarkSites(GameField field)
    {
        for (var gy = FirstSite; gy <= LastSite; gy++)
        {
            for (var gx = FirstSite; gx <= LastSite; gx++)
            {
                if (field.World!.Generator.Sites.SiteAt(gx, gy) is not { } site) continue;
                int x = site.X0 + site.W / 2, y = site.Y0 + site.H / 2;
                if (!field.Sight!.IsSeen(x, y)) continue;
                var near = z >= 2;
                var (color, r, label) = site.Type switch
                {
                    FieldSites.Kind.Den => (DenColor, site.Big ? 6 : 4.5f, TextIcon.Den + Loc.Get(site.Big ? "map_den_big" : "map_den")),
                    FieldSites.Kind.Dense => (DenseColor, 4.5f, near ? TextIcon.Dense : null),
                    _ => (HouseColor, 4.5f, near ? TextIcon.House : null),
                };
                Mark(tops, topLayer, new(x + 0.5f, y + 0.5f), color, r, label);
            }
        }
    }

    private void Ghost(Vector2 at, float cells, Color? tint)
    {
        var (p, r) = (P(at), cells * CellPx);
        if (Inside(p, r + 4)) ghosts.Next(ghostTemplate, ghostLayer).Place(p, r, tint);
    }

    private void Mark(Pool<MapDot> from, UiRect layer, Vector2 at, Color c, float r, string? label)
    {
        var p = P(at);
        if (!Inside(p, 40)) return;
        from.Next(dotTemplate, layer).Place(p, r * Big, c);
        if (!string.IsNullOrEmpty(label)) AddLabel(label, p + new Vector2(0, r * Big + 12), LabelColor);
    }

    private void AddLabel(string text, Vector2 at, Color c)
    {
        var label = labels.Next(labelTemplate, labelLayer);
        (label.Text, label.Size, label.Color) = (text, MathF.Round(Big * 14), c);
        label.Area.Position = at;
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
