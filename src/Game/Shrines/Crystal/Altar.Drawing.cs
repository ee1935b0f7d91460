using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Crystal;

// Draws the altar and its hit points. For a broken altar, it draws the remains.
internal abstract partial class Altar
{
    /// <summary>Altars with more hit points have a bar instead of single squares.</summary>
    private const int MaxHealthSquares = 9;

    private const int HealthSquareWidthWithGapPx = 25, HealthSquareGapPx = 3;
    protected static readonly Color Purple = new(0.784f, 0.549f, 1), WarningColor = new(1, 0.471f, 0.784f);

    private static readonly Color HealthRimColor = Color.Parse("#1e1430"), LostHealthColor = Color.Parse("#3a2a58"), PillarColor = new(0.824f, 0.627f, 1);
    private static readonly Color BrokenAltarMapColor = Color.Parse("#6a5a80");

    private Instant brokeAt = Instant.LongAgo;
    /// <summary>The text above the bar, and the hit points that it shows. It is kept, so that memory is only allocated when they change.</summary>
    private (int Hp, string Text) hpText = (0, "");

    protected string SpriteName => field ??= "Field/crystal-altar-" + Map.Kind;

    /// <summary>Height of the altar, in design pixels.</summary>
    protected float SpriteHeightPx => GetSpriteHeightPx(IsBroken ? "Field/crystal-altar-broken" : SpriteName, defaultHeight: 210);

    /// <summary>Returns true for a hit point that the altar loses before it jumps away. The squares of these hit points are brighter.</summary>
    protected virtual bool IsHpSquareLostBeforeJump(int squareIndex) => false;

    /// <summary>Draws things in the room around the altar, for example warnings on the ground.</summary>
    protected virtual void DrawGround(BossPaint painter)
    {
    }

    /// <summary>Draws what lies above all figures.</summary>
    protected virtual void DrawFightOverlay(BossPaint.Layer over)
    {
    }

    public override void AddLights()
    {
        if (IsVisible(RoomCenter)) AddLight(Position + new Vector2(0, 0.48f * SpriteHeightPx / PxPerCell), IsBroken ? 220 : LightRadiusPx, strength: 0.9f);
    }

    protected virtual float LightRadiusPx => 400;

    public override void AddMapMarks(List<FieldShrines.Mark> list, bool isWorldMap)
    {
        if (!isWorldMap || !HasHeroSeen(RoomCenter)) return;
        list.Add(IsBroken ? new(RoomCenter, BrokenAltarMapColor) : new(RoomCenter, ShardColor, Loc.Get("shrine_mark_altar")));
    }

    public override void Draw(BossPaint painter)
    {
        if (!IsVisible(RoomCenter)) return;
        var (x, y) = (Position.X * PxPerCell, Position.Y * PxPerCell);
        var layer = GetLayerFadingOverHero(painter, Position, SpriteHeightPx);
        if (IsBroken)
        {
            DrawBroken(layer, x, y);
        }
        else
        {
            DrawGround(painter);
            DrawBody(layer, x, y);
            if (IsFighting) DrawFightOverlay(painter.Over);
        }
    }

    protected virtual void DrawBody(BossPaint.Layer layer, float x, float y)
    {
        var height = SpriteHeightPx;
        layer.DrawGlow(x, y + 0.57f * height, radius: 200, Purple, 0.22f + 0.06f * Time.GetWave(radiansPerSecond: 2.5f));
        // The altar trembles and flashes after a hit.
        var shake = 0;
        if (FlashSecondsLeft > 0) shake = Time.CountCycles(cyclesPerSecond: 40) % 2 == 1 ? 5 : -5;
        layer.DrawStandingSprite(SpriteName, fallback: "altar", x + shake, y);
        layer.DrawGlow(x, y + 0.48f * height, radius: 120, Color.White, 0.6f * MathF.Min(1, 4 * FlashSecondsLeft));
        // Keep the numbers of the damage away from the hit points.
        if (IsFighting) FieldText.KeepNumbersAway(Rect.Around(Position + new Vector2(0, (height + 29) / PxPerCell), new Vector2(156, 30) / PxPerCell));
        if (MaxHp > MaxHealthSquares) DrawHealthBar(layer, x, y + height + 14);
        else DrawHealthSquares(layer, x - (HealthSquareWidthWithGapPx * MaxHp - HealthSquareGapPx) / 2f, y + height + 14);
        // Light that also shines through the darkness.
        AddGleam(x, y + 0.52f * height, Purple, 0.6f);
    }

    private void DrawHealthSquares(BossPaint.Layer layer, float x, float y)
    {
        for (var i = 0; i < MaxHp; i++, x += HealthSquareWidthWithGapPx)
        {
            layer.DrawRect(x, y, 22, 12, HealthRimColor);
            var color = IsHpSquareLostBeforeJump(i) ? PaleColor : ShardColor;
            layer.DrawRect(x + 2, y + 2, 18, 8, i >= Hp ? LostHealthColor : color);
        }
    }

    private void DrawHealthBar(BossPaint.Layer layer, float x, float y)
    {
        const float Width = 150, RimWidth = 3;
        layer.DrawRect(x - (Width / 2 + RimWidth), y, Width + 2 * RimWidth, 16, HealthRimColor);
        layer.DrawRect(x - Width / 2, y + 3, Width, 10, LostHealthColor);
        layer.DrawRect(x - Width / 2, y + 3, Width * Hp / MaxHp, 10, ShardColor);
        // Thin lines divide the bar into parts of 5 hit points.
        for (var i = 5; i < MaxHp; i += 5) layer.DrawRect(x - (Width / 2 + 1) + Width * i / MaxHp, y + 3, 2, 10, HealthRimColor);
        if (hpText.Hp != Hp) hpText = (Hp, $"{Hp} / {MaxHp}");
        layer.Text(hpText.Text, x, y + 24, 20, PaleColor);
    }

    /// <summary>Draws the remains, and the light that rises to the sky. In the cutscene, this light falls into a torch.</summary>
    private void DrawBroken(BossPaint.Layer layer, float x, float y)
    {
        layer.DrawStandingSprite("Field/crystal-altar-broken", fallback: "altar-broken", x, y);
        const float LightSeconds = 4;
        var brokenTime = Time - brokeAt;
        if (brokenTime >= LightSeconds) return;
        var opacity = MathF.Min(1, (LightSeconds - brokenTime) / 1.2f);
        layer.DrawPillar(x, y + 40, width: 110 + 8 * Time.GetWave(radiansPerSecond: 3), height: 900, PillarColor, 0.36f * opacity);
        // The light starts in the remains of the altar. It rises faster and faster, until it has left the view.
        var lightY = y + 0.76f * SpriteHeightPx + 520 * brokenTime * brokenTime;
        if (lightY >= y + 1400) return;
        layer.DrawGlow(x, lightY, radius: 90, Purple, 0.55f * opacity);
        layer.DrawRect(SnapToArtPixel(x) - 10, SnapToArtPixel(lightY) - 10, 20, 20, Color.White);
    }
}
