using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters.View;

// The marks above a monster: "!", sleep, crown and health bar. They keep their size when the body is squashed.
public sealed partial class PixelMobView
{
    public const float BarWidthPx = 64;
    public const float EliteBarWidthPx = 130;

    private const int CrownOrder = 20;
    private const int AlertOrder = 24;
    private const float AlertPx = 40;
    private const float AlertHeightPx = 48;

    private static readonly Color BarBackColor = Color.Black.WithAlpha(0.65f), BarLagColor = Color.FromBytes(255, 213, 194),
        BarFillColor = Color.FromBytes(255, 91, 91), AlertColor = Color.FromBytes(255, 77, 61);

    private static readonly string[] SleepRows = ["zzz.....", "..z.zzz.", ".z....z.", "zzz..z..", "....zzz."];
    private static readonly Dictionary<char, Color> SleepPalette = PixelSprites.ParsePalette("z#cfe0ff");
    private static readonly string[] CrownRows = ["y..y..y", "yy.y.yy", "yyyyyyy", "yrybyry", "yyyyyyy", "ooooooo"];
    private static readonly Dictionary<char, Color> CrownPalette = PixelSprites.ParsePalette("y#ffd84a r#e0414b b#58d6e8 o#c08830");

    private SpriteView? crown;
    private TextView? alert;

    private void ShowMarks(in MobVisual visual)
    {
        ShowAlert(visual);
        ShowSleep(visual);
        ShowCrown(visual);
        ShowBar(visual);
        if (!visual.Sleep && visual.Alpha >= 1 && visual.Hide < 1) KeepNumbersAway();
    }

    /// <summary>Keeps damage numbers away from the monster, its health bar, and the "!" that may appear at any moment.</summary>
    private void KeepNumbersAway()
    {
        var (position, width) = (Object.WorldPosition, (elite ? EliteBarWidthPx : BarWidthPx) * Px);
        FieldText.KeepNumbersAway(new Rect(position.X - width / 2, position.Y, width, Height + AlertHeightPx * Px));
    }

    private void ShowSleep(in MobVisual visual)
    {
        if (mark == null) return;
        mark.IsEnabled = visual.Sleep && !visual.Alert;
        if (!mark.IsEnabled) return;
        mark.Sprite = PixelSprites.Glyph("sleep", SleepRows, SleepPalette);
        var top = MathF.Max(art!.bodyDots * PixelMobArt.DotUnits, art.illustratedHeight) + (art.fly ? 50 * Px : 0);
        mark.Object.Scale = Vector2.One / Object.Scale;
        mark.Object.Position = new Vector2(26 * Px, top + 4 * Px * Clock.Time.GetWave(2));
    }

    private void ShowAlert(in MobVisual visual)
    {
        if (!visual.Alert)
        {
            if (alert != null) alert.IsEnabled = false;
            return;
        }
        if (alert == null)
        {
            if (FieldText.Instance == null) return;
            alert = FieldText.MakeLabel(Object, "!", AlertPx, AlertColor);
            alert.Object.Name = "Alert";
            alert.IsOnBaseline = true;
            alert.Outline = FieldText.WhiteOutline;
            alert.Order = AlertOrder;
        }
        alert.IsEnabled = true;
        alert.Color = AlertColor.WithAlpha(visual.Alpha);
        PlaceUpright(alert.Object, Height + 18 * Px + visual.Z);
    }

    private void ShowCrown(in MobVisual visual)
    {
        if (!elite || visual.Alpha < 1)
        {
            if (crown != null) crown.IsEnabled = false;
            return;
        }
        crown ??= new SceneObject("Crown", Object).Add<SpriteView>(static s => s.Order = CrownOrder);
        crown.IsEnabled = body!.IsEnabled;
        if (eliteCrownSprite == null)
        {
            crown.Sprite = PixelSprites.Glyph("crown", CrownRows, CrownPalette);
            PlaceUpright(crown.Object, Height + 22 * Px);
            crown.Object.Scale *= 1.4f;
            return;
        }
        crown.Sprite = eliteCrownSprite;
        crown.FlipX = body.FlipX;
        var crownX = body.FlipX ? -art!.crownX : art!.crownX;
        // While the body rolls, the crown stays above its middle.
        if (art.illustratedRoll && body.Sprite == art.illustratedAttack) crownX = 0;
        crown.Object.Scale = Vector2.One / Object.Scale;
        crown.CutOffY = body.CutOffY;
        crown.Object.Position = bodyOffset + new Vector2(crownX,
            art.CrownHeight(body.Sprite) * body.Object.Scale.Y - 4 * Px / Object.Scale.Y);
    }

    private void SetUpBar()
    {
        if (hpBg == null || hpLag == null || hpFill == null) return;
        hpBg.Sprite = hpLag.Sprite = hpFill.Sprite = PixelSprites.White;
        (hpBg.Color, hpLag.Color, hpFill.Color) = (BarBackColor, BarLagColor, BarFillColor);
    }

    private void ShowBar(in MobVisual visual)
    {
        if (hpBar == null) return;
        hpBar.IsActive = visual.ShowHp;
        if (!visual.ShowHp) return;
        PlaceUpright(hpBar, Height + 12 * Px);
        var width = elite ? EliteBarWidthPx : BarWidthPx;
        PlaceBar(hpBg, -width / 2 - 2, width + 4, 10);
        PlaceBar(hpLag, -width / 2, width * Math.Clamp(visual.Lag01, 0, 1), 6);
        PlaceBar(hpFill, -width / 2, width * Math.Clamp(visual.Hp01, 0, 1), 6);
    }

    private static void PlaceBar(SpriteView? bar, float left, float width, float height)
    {
        if (bar == null) return;
        bar.Object.Position = new Vector2((left + width / 2) * Px, 0);
        bar.Object.Scale = new Vector2(MathF.Max(width, 0), height) * Px;
    }

    /// <summary>Places a mark at a height above the ground, and gives it its normal size although the figure is scaled.</summary>
    private void PlaceUpright(SceneObject part, float height)
    {
        part.Scale = Vector2.One / Object.Scale;
        part.Position = new Vector2(0, height / Object.Scale.Y);
    }
}
