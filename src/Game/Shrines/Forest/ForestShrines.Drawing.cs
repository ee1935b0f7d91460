using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Hazards;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Forest;

// Overgrown, free, and awake under its spirit. The creepers show which bushes hold a stone.
internal sealed partial class ForestShrines
{
    /// <summary>For how long light falls on a shrine that just woke, and how long it takes to fade.</summary>
    private const float LightTime = 5, LightFadeTime = 1.5f;

    private static readonly Color LiveDark = Color.Parse("#3a2048"), LiveBright = Color.Parse("#a04aa8"), Bud = Color.Parse("#e070f0"),
        DryDark = Color.Parse("#5a4c34"), DryBright = Color.Parse("#7a6a48"), Mote = Color.FromBytes(127, 240, 154);

    private static readonly Color MapAwake = Color.Parse("#3ccf8e"), MapAsleep = Color.Parse("#4f7a56");

    public override void Draw(BossPaint paint)
    {
        foreach (var q in shrines)
            if (IsVisible(q.Position)) Draw(paint, q);
    }

    /// <summary>The spirit hovers above the light of the hero's lantern.</summary>
    public override void AddLights()
    {
        foreach (var q in shrines)
            if (IsVisible(q.Position) && (IsAwake(q.M) || q.IsFree)) AddLight(q.Position + new Vector2(0, 1.6f), IsAwake(q.M) ? 420 : 300, 0.9f);
    }

    public override void AddMapMarks(List<FieldShrines.Mark> list, bool world)
    {
        foreach (var q in shrines)
        {
            if (!IsSeen(q.Position)) continue;
            list.Add(IsAwake(q.M) ? new(q.Position, world ? MapAwake : Green) : new(q.Position, MapAsleep, Loc.Get("shrine_mark_shrine")));
        }
    }

    private void Draw(BossPaint paint, ForestShrine q)
    {
        var (x, y) = (q.Position.X * CellPx, q.Position.Y * CellPx);
        var awake = IsAwake(q.M);
        if (!awake)
            foreach (var bush in q.Bush) DrawCreeper(paint.Floor, bush, x + (bush.X >= x ? 70 : -70), y + 40);

        var on = GetStandingLayer(paint, q.Position, GetSpriteHeight("shrine-moss-dormant", 180));
        if (awake)
        {
            DrawLight(on, x, y, Time - q.WokenAt);
            on.Glow(x, y + 60, 260, Green, 0.14f);
            on.StandingSprite("shrine-moss-awake", "shrine-awake", x, y - 5);
            DrawSpirit(on, x, y, Time - q.WokenAt);
            AddGleam(x, y + 90, Green, 0.9f);
            return;
        }
        var left = q.BushesLeft;
        on.StandingSprite("shrine-moss-dormant", left == 0 ? "shrine-touch" : left < q.Bush.Length ? "shrine-clean" : "shrine-sleep", x, y - 5);
        if (left > 0)
        {
            on.StandingSprite(left == q.Bush.Length ? "shrine-moss-vines-dense" : "shrine-moss-vines-sparse", null, x + 3, y - 5);
            return;
        }
        // Its eyes open and close: it wants to be touched.
        on.StandingSprite("shrine-moss-awake", "rune", x, y - 5, MathF.Abs(Time.GetWave(2.5f)) * 0.45f + 0.25f);
        AddGleam(x, y + 90, Green, 0.35f);
    }

    /// <summary>From a bush to the stone it holds; dry once the bush is gone.</summary>
    private void DrawCreeper(BossPaint.Layer floor, FieldHazards.Hz bush, float toX, float toY)
    {
        var (dx, dy) = (toX - bush.X, toY - bush.Y);
        var n = Math.Max(6, (int)MathF.Round(MathF.Sqrt(dx * dx + dy * dy) / 11));
        for (var i = 0; i <= n; i++)
        {
            var t = (float)i / n;
            var (x, y) = (SnapToArtPixel(bush.X + dx * t), SnapToArtPixel(bush.Y + 18 + (dy - 18) * t + 7 * MathF.Sin(9 * t + (bush.Gone ? 0 : Time.GetAngle(2)))));
            floor.Rect(x - 5, y - 5, 10, 10, bush.Gone ? i % 2 == 1 ? DryDark : DryBright : i % 3 == 0 ? LiveBright : LiveDark);
            if (!bush.Gone && i % 5 == 2) floor.Rect(x - 2.5f, y + 2.5f, 5, 5, Bud);
        }
    }

    private void DrawLight(BossPaint.Layer on, float x, float y, float since)
    {
        if (since >= LightTime) return;
        var clear = MathF.Min(1, (LightTime - since) / LightFadeTime);
        on.Pillar(x, y + 30, 120 + 8 * Time.GetWave(3), 620, Green, 0.32f * clear);
        for (var i = 0; i < 12; i++)
        {
            var up = Time.GetCycleProgress(0.35f, i / 12f);
            var (mx, my, color) = (SnapToArtPixel(x + 80 * Time.GetWave(1, 2.3f * i)), SnapToArtPixel(y + 30 + 520 * up), Mote.WithAlpha(0.9f * clear * (1 - up)));
            on.Rect(mx, my - 5, 10, 5, color);
            on.Rect(mx + 5, my, 5, 5, color);
        }
    }

    private void DrawSpirit(BossPaint.Layer on, float x, float y, float since)
    {
        var (bob, clear) = (6 * Time.GetWave(2.4f), Math.Clamp(1.5f * since, 0, 1));
        on.Glow(x, y + 270 - bob, 110, Green, 0.45f * clear);
        on.StandingSprite("bless-spirit-forest", "spirit", x, y + 230 - bob, clear);
    }
}
