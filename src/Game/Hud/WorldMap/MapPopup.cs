using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud.WorldMap;

/// <summary>The map of the explored world, with the places that the player keeps and the way to them.</summary>
public sealed partial class MapPopup : PixelPopup
{
    private const float N = MapCells.Extent, W0 = MapCells.First, W1 = W0 + N;
    private const float Z0 = 6, Farthest = 1, Nearest = 8;
    /// <summary>Signs are smaller from afar, and don't grow beyond this from near.</summary>
    private const float Biggest = 1.6f;
    /// <summary>So many times as far as the lost bag lies the map shows across: the buttons in its corner don't cover it.</summary>
    private const float BagRoom = 2.9f;
    private const int LeastTexels = 64, MostTexels = 320;
    /// <summary>One texel more than shows: the map then slides instead of jumping from cell to cell.</summary>
    private const int Row = MostTexels + 1;

    private static readonly Pixel OreEdge = new(255, 255, 255, 204);

    /// <summary>Where the lost bag lies that the map was opened wider for.</summary>
    private static Vector2? shownBag;

    public TextureView mapImage = null!;
    public MapDrag drag = null!;
    /// <summary>What the map is drawn into.</summary>
    public UiRect markers = null!;
    public FlatButton zoomIn = null!, zoomOut = null!, here = null!;

    /// <summary>The middle of the view, in cells.</summary>
    private float cx, cy;
    private float z = Z0;
    private Texture? tex;
    private bool stale;

    /// <summary>Cells across the view.</summary>
    private float Vis => N / z;

    private float Big => MathF.Min(z * 0.2f + 0.8f, Biggest);

    /// <summary>How far the sign of a boss reaches, and a ring that waits at the edge.</summary>
    private float Badge => Big * 15;

    /// <summary>Design pixels for each cell.</summary>
    private float CellPx => markers.Width / Vis;

    private static Vector2 HeroPos => GameField.Instance?.Hero?.Object.WorldPosition ?? WorldGenerator.CampCenter;

    private static Vector2 CampPos => WorldGenerator.CampCell.Center;

    private static bool OreMapOn => CampLevels.All.Any(static level => level.OreMap && level.Lv <= Data.Camp.Lv);

    public override void OnOpen()
    {
        ForgetPins();
        z = Z0;
        if (GameField.Instance?.LostBag is { Has: true } bag && bag.Pos != shownBag) Reach(bag.Pos);
        Centre(HeroPos);
        moved = Instant.LongAgo;
        base.OnOpen();
    }

    public override void Refresh()
    {
        RefreshPins();
        DrawConfirm();
        stale = true;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        drag.OnDragged = Pan;
        drag.OnZoom = (by, at) => ZoomAt(by, Share(at - drag.Area.LocalRect.Min, drag.Area.Size));
        zoomIn.Set(null, () => drag.GlideTo(1.6f, drag.Area.LocalRect.Center));
        zoomOut.Set(null, () => drag.GlideTo(0.625f, drag.Area.LocalRect.Center));
        here.Set(null, () =>
        {
            drag.Stop();
            Centre(HeroPos);
        });
        WirePins();
    }

    protected override void OnUpdate()
    {
        if (OreMapOn && MapCells.Now?.FindOres() == true) stale = true;
        // However often it was moved in a frame, it's drawn once.
        if (stale) UpdateMap();
        else if (Rests && !settled) PlaceMarkers();
        MovePins();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        tex?.Dispose();
    }

    /// <summary>Who lost his bag looks for it here: the first time he sees it, however far away it lies.</summary>
    private void Reach(Vector2 bag)
    {
        var way = Vector2.Abs(bag - HeroPos);
        var wide = N / (BagRoom * MathF.Max(way.X, way.Y));
        if (wide < Z0) (z, shownBag) = (MathF.Max(wide, Farthest), bag);
    }

    private static Vector2 Share(Vector2 part, Vector2 of) => new(
        of.X > 0 ? Math.Clamp(part.X / of.X, 0, 1) : 0, of.Y > 0 ? Math.Clamp(part.Y / of.Y, 0, 1) : 0);

    private void Pan(Vector2 by)
    {
        var cells = by * (Vis / markers.Width);
        Centre(new Vector2(cx, cy) - cells);
    }

    /// <summary>What lies under this point of the view stays there.</summary>
    /// <param name="share">From 0 to 1 across and up the view.</param>
    private void ZoomAt(float by, Vector2 share)
    {
        var before = Vis;
        z = Math.Clamp(z * by, Farthest, Nearest);
        Centre(new Vector2(cx, cy) + (share - new Vector2(0.5f)) * (before - Vis));
    }

    /// <summary>The view never leaves the world.</summary>
    private void Centre(Vector2 to)
    {
        cx = Math.Clamp(to.X, W0 + Vis / 2, W1 - Vis / 2);
        cy = Math.Clamp(to.Y, W0 + Vis / 2, W1 - Vis / 2);
        moved = Clock.UnscaledTime;
        stale = true;
    }

    private void UpdateMap()
    {
        stale = false;
        if (MapCells.Now is not { } cells) return;
        cells.Prepare();
        var side = Math.Clamp((int)MathF.Ceiling(Vis), LeastTexels, MostTexels);
        // It shows for a while only, and so large a picture would part the room of a boss.
        tex ??= new Texture(Row, Row, "map") { IsSmooth = false, HasSpreadEdges = true, IsKeptOffPages = true };
        var step = Vis / side;
        float left = (cx - Vis / 2) / step, bottom = (cy - Vis / 2) / step;
        var (x0, y0) = (MathF.Floor(left), MathF.Floor(bottom));
        var pixels = tex.Pixels;
        for (var i = 0; i <= side; i++)
        {
            var y = (int)MathF.Floor(step * (y0 + i + 0.5f));
            for (var k = 0; k <= side; k++) pixels[i * Row + k] = cells.Of((int)MathF.Floor(step * (x0 + k + 0.5f)), y);
        }
        if (OreMapOn) PaintOres(cells, side + 1, x0 * step, y0 * step, step);
        tex.MarkChanged(0, 0, side + 1, side + 1);
        mapImage.Texture = tex;
        mapImage.VisiblePart = new Rect((left - x0) / Row, (bottom - y0) / Row, (float)side / Row, (float)side / Row);
        PlaceMarkers();
    }

    /// <summary>Ores are drawn large enough to be seen from afar, the larger ones with a rim.</summary>
    private void PaintOres(MapCells cells, int side, float x0, float y0, float step)
    {
        var texel = markers.Width / (side - 1);
        var o = Math.Max(1, (int)MathF.Round(MathF.Max(CellPx, MathF.Min(z * 0.5f + 2.4f, 7)) / texel));
        var pixels = tex!.Pixels;
        foreach (var ore in cells.Ores)
        {
            var column = (int)MathF.Floor((ore.X + 0.5f - x0) / step) - o / 2;
            var row = (int)MathF.Floor((ore.Y + 0.5f - y0) / step) - o / 2;
            if (column <= -o || row <= -o || column >= side || row >= side) continue;
            var color = cells.Of(ore.X, ore.Y);
            for (var i = Math.Max(row, 0); i < Math.Min(row + o, side); i++)
                for (var k = Math.Max(column, 0); k < Math.Min(column + o, side); k++)
                {
                    var rim = o > 2 && (i == row || i == row + o - 1 || k == column || k == column + o - 1);
                    pixels[i * Row + k] = rim ? OreEdge : color;
                }
        }
    }

    /// <summary>A place of the world on the map, from its lower left corner.</summary>
    private Vector2 P(float x, float y) => new Vector2(x - (cx - Vis / 2), y - (cy - Vis / 2)) * CellPx;

    private Vector2 P(Vector2 at) => P(at.X, at.Y);

    /// <summary>Within the map or not far from it.</summary>
    private bool Near(Vector2 p) =>
        p.X >= -0.1f * markers.Width && p.X <= 1.1f * markers.Width && p.Y >= -0.15f * markers.Height && p.Y <= 1.1f * markers.Height;

    private bool Inside(Vector2 p, float margin) =>
        p.X >= -margin && p.X <= markers.Width + margin && p.Y >= -margin && p.Y <= markers.Height + margin;
}
