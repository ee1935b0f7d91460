using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Crystal;

// The altar itself, its hit points, and what is left of it.
internal abstract partial class Altar
{
    protected const float GroundYScale = BossPaint.FloorY;

    /// <summary>With more hit points there is a bar in place of single pips.</summary>
    private const int MaxPips = 9;

    protected static readonly Color Purple = new(0.784f, 0.549f, 1), BlinkLight = new(0.902f, 0.784f, 1), WarningColor = new(1, 0.471f, 0.784f);

    private static readonly Color PipRim = Color.Parse("#1e1430"), PipOff = Color.Parse("#3a2a58"), Rising = new(0.824f, 0.627f, 1);
    private static readonly Color MapBroken = Color.Parse("#6a5a80");

    private Instant brokeAt = Instant.LongAgo;
    private (int Hp, string Text) hpText = (0, "");

    protected string SpriteName => field ??= "Field/crystal-altar-" + Map.Kind;

    /// <summary>How high the altar is.</summary>
    protected float Height => GetSpriteHeight(IsBroken ? "Field/crystal-altar-broken" : SpriteName, 210);

    /// <summary>The hit points that shine brighter than the others.</summary>
    protected virtual bool IsBright(int pip) => false;

    /// <summary>Warnings, under all figures.</summary>
    protected virtual void DrawGround(BossPaint paint)
    {
    }

    /// <summary>Over all figures.</summary>
    protected virtual void DrawAbove(BossPaint.Layer over)
    {
    }

    public override void AddLights()
    {
        if (IsVisible(RoomCenter)) AddLight(Position + new Vector2(0, 0.48f * Height / CellPx), IsBroken ? 220 : LightRadius, 0.9f);
    }

    protected virtual float LightRadius => 400;

    public override void AddMapMarks(List<FieldShrines.Mark> list, bool world)
    {
        if (world && IsSeen(RoomCenter)) list.Add(IsBroken ? new(RoomCenter, MapBroken) : new(RoomCenter, Shard, Loc.Get("shrine_mark_altar")));
    }

    public override void Draw(BossPaint paint)
    {
        if (!IsVisible(RoomCenter)) return;
        var (x, y) = (Position.X * CellPx, Position.Y * CellPx);
        var on = GetStandingLayer(paint, Position, Height);
        if (IsBroken)
        {
            DrawBroken(on, x, y);
        }
        else
        {
            DrawGround(paint);
            DrawBody(on, x, y);
            if (IsFighting) DrawAbove(paint.Over);
        }
    }

    protected virtual void DrawBody(BossPaint.Layer on, float x, float y)
    {
        var height = Height;
        on.Glow(x, y + 0.57f * height, 200, Purple, 0.22f + 0.06f * Time.GetWave(2.5f));
        on.StandingSprite(SpriteName, "altar", x + (FlashTime <= 0 ? 0 : Time.CountCycles(40) % 2 == 1 ? 5 : -5), y);
        on.Glow(x, y + 0.48f * height, 120, Color.White, 0.6f * MathF.Min(1, 4 * FlashTime));
        if (IsFighting) FieldText.KeepClear(Rect.Around(Position + new Vector2(0, (height + 29) / CellPx), new Vector2(156, 30) / CellPx));
        if (MaxHp > MaxPips) DrawBar(on, x, y + height + 14);
        else DrawPips(on, x - (25 * MaxHp - 3) / 2f, y + height + 14);
        AddGleam(x, y + 0.52f * height, Purple, 0.6f);
    }

    private void DrawPips(BossPaint.Layer on, float x, float y)
    {
        for (var i = 0; i < MaxHp; i++, x += 25)
        {
            on.Rect(x, y, 22, 12, PipRim);
            on.Rect(x + 2, y + 2, 18, 8, i >= Hp ? PipOff : IsBright(i) ? Pale : Shard);
        }
    }

    private void DrawBar(BossPaint.Layer on, float x, float y)
    {
        const float Width = 150;
        on.Rect(x - 78, y, Width + 6, 16, PipRim);
        on.Rect(x - 75, y + 3, Width, 10, PipOff);
        on.Rect(x - 75, y + 3, Width * Hp / MaxHp, 10, Shard);
        for (var i = 5; i < MaxHp; i += 5) on.Rect(x - 76 + Width * i / MaxHp, y + 3, 2, 10, PipRim);
        if (hpText.Hp != Hp) hpText = (Hp, $"{Hp} / {MaxHp}");
        on.Text(hpText.Text, x, y + 24, 20, Pale);
    }

    /// <summary>Its light rises to the sky, to fall into a torch.</summary>
    private void DrawBroken(BossPaint.Layer on, float x, float y)
    {
        on.StandingSprite("Field/crystal-altar-broken", "altar-broken", x, y);
        var since = Time - brokeAt;
        if (since >= 4) return;
        var clear = MathF.Min(1, (4 - since) / 1.2f);
        on.Pillar(x, y + 40, 110 + 8 * Time.GetWave(3), 900, Rising, 0.36f * clear);
        var up = y + 0.76f * Height + 520 * since * since;
        if (up >= y + 1400) return;
        on.Glow(x, up, 90, Purple, 0.55f * clear);
        on.Rect(SnapToArtPixel(x) - 10, SnapToArtPixel(up) - 10, 20, 20, Color.White);
    }
}
