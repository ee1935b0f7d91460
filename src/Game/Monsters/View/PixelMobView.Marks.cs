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

    private const int CrownDrawOrder = 20;
    private const int AlertDrawOrder = 24;
    private const float AlertFontSizePx = 40;
    private const float AlertSpaceAboveMonsterPx = 48;
    private const float BarFrameHeightPx = 10;
    private const float BarHeightPx = 6;
    private const float MaxFlyHeightPx = 50;
    private const float CrownOverlapPx = 4;

    private static readonly Color BarBackColor = Color.Black.WithAlpha(0.65f), RecentlyLostHpColor = Color.FromBytes(255, 213, 194),
        BarFillColor = Color.FromBytes(255, 91, 91), AlertColor = Color.FromBytes(255, 77, 61);

    private static readonly string[] SleepRows = ["zzz.....", "..z.zzz.", ".z....z.", "zzz..z..", "....zzz."];
    private static readonly Dictionary<char, Color> SleepPalette = PixelSprites.ParsePalette("z#cfe0ff");
    private static readonly string[] CrownRows = ["y..y..y", "yy.y.yy", "yyyyyyy", "yrybyry", "yyyyyyy", "ooooooo"];
    private static readonly Dictionary<char, Color> CrownPalette = PixelSprites.ParsePalette("y#ffd84a r#e0414b b#58d6e8 o#c08830");

    private SpriteView? crown;
    private TextView? alert;

    private void ShowStatusMarks(in MobVisual visual)
    {
        ShowAlert(visual);
        ShowSleep(visual);
        ShowCrown(visual);
        ShowHpBar(visual);
        if (!visual.Sleep && visual.Alpha >= 1 && visual.BuriedShare < 1) KeepDamageNumbersOffMonster();
    }

    /// <summary>Keeps damage numbers away from the monster, its health bar, and the "!" that may appear at any moment.</summary>
    private void KeepDamageNumbersOffMonster()
    {
        var (position, width) = (Object.WorldPosition, (elite ? EliteBarWidthPx : BarWidthPx) * CellsPerPx);
        FieldText.KeepNumbersAway(new Rect(position.X - width / 2, position.Y, width, Height + AlertSpaceAboveMonsterPx * CellsPerPx));
    }

    private void ShowSleep(in MobVisual visual)
    {
        if (mark == null) return;
        mark.IsEnabled = visual.Sleep && !visual.HasExclamationMark;
        if (!mark.IsEnabled) return;
        mark.Sprite = PixelSprites.Glyph("sleep", SleepRows, SleepPalette);
        var top = art!.SpriteHeightCells + (art.fly ? MaxFlyHeightPx * CellsPerPx : 0);
        mark.Object.Scale = Vector2.One / Object.Scale;
        mark.Object.Position = new Vector2(26 * CellsPerPx, top + 4 * CellsPerPx * Clock.Time.GetWave(2));
    }

    private void ShowAlert(in MobVisual visual)
    {
        if (!visual.HasExclamationMark)
        {
            if (alert != null) alert.IsEnabled = false;
            return;
        }
        if (alert == null)
        {
            if (FieldText.Instance == null) return;
            alert = FieldText.MakeLabel(Object, "!", AlertFontSizePx, AlertColor);
            alert.Object.Name = "Alert";
            alert.IsPlacedByBaseline = true;
            alert.Outline = FieldText.WhiteOutline;
            alert.DrawOrder = AlertDrawOrder;
        }
        alert.IsEnabled = true;
        alert.Color = AlertColor.WithAlpha(visual.Alpha);
        PlaceIgnoringFigureScale(alert.Object, Height + 18 * CellsPerPx + visual.Z);
    }

    private void ShowCrown(in MobVisual visual)
    {
        // An elite that fades away has no crown.
        if (!elite || visual.Alpha < 1)
        {
            if (crown != null) crown.IsEnabled = false;
            return;
        }
        crown ??= new SceneObject("Crown", Object).Add<SpriteView>(static s => s.DrawOrder = CrownDrawOrder);
        crown.IsEnabled = body!.IsEnabled;
        if (eliteCrownSprite == null) ShowPixelCrown(crown);
        else ShowPaintedCrown(crown, eliteCrownSprite);
    }

    private void ShowPixelCrown(SpriteView view)
    {
        view.Sprite = PixelSprites.Glyph("crown", CrownRows, CrownPalette);
        PlaceIgnoringFigureScale(view.Object, Height + 22 * CellsPerPx);
        view.Object.Scale *= 1.4f;
    }

    private void ShowPaintedCrown(SpriteView view, Sprite sprite)
    {
        view.Sprite = sprite;
        view.IsFlippedX = body!.IsFlippedX;
        view.HiddenBelowWorldY = body.HiddenBelowWorldY;
        // The crown is a child of the monster, which is scaled (Object.Scale). Undo this scale, so that all crowns have the same size.
        view.Object.Scale = Vector2.One / Object.Scale;
        // The crown sits on the monster's head and covers a few pixels of it.
        var coveredHeight = CrownOverlapPx * CellsPerPx / Object.Scale.Y;
        var headTop = art!.CrownHeight(body.Sprite) * body.Object.Scale.Y;
        // While the body rolls, the crown stays above its middle.
        var isRolling = art.illustratedRoll && body.Sprite == art.illustratedAttack;
        var crownX = body.IsFlippedX ? -art.crownX : art.crownX;
        view.Object.Position = uprightBodyPosition + new Vector2(isRolling ? 0 : crownX, headTop - coveredHeight);
    }

    private void SetUpHpBar()
    {
        if (hpBg == null || hpLag == null || hpFill == null) return;
        hpBg.Sprite = hpLag.Sprite = hpFill.Sprite = PixelSprites.White;
        (hpBg.Color, hpLag.Color, hpFill.Color) = (BarBackColor, RecentlyLostHpColor, BarFillColor);
    }

    private void ShowHpBar(in MobVisual visual)
    {
        if (hpBar == null) return;
        hpBar.IsActive = visual.ShowHp;
        if (!visual.ShowHp) return;
        PlaceIgnoringFigureScale(hpBar, Height + 12 * CellsPerPx);
        // The pale part shows the hit points before the last hits. It shrinks slowly.
        var width = elite ? EliteBarWidthPx : BarWidthPx;
        PlaceBar(hpBg, -width / 2 - 2, width + 4, BarFrameHeightPx);
        PlaceBar(hpLag, -width / 2, width * Math.Clamp(visual.TrailingHpShare, 0, 1), BarHeightPx);
        PlaceBar(hpFill, -width / 2, width * Math.Clamp(visual.HpShare, 0, 1), BarHeightPx);
    }

    private static void PlaceBar(SpriteView? bar, float left, float width, float height)
    {
        if (bar == null) return;
        bar.Object.Position = new Vector2((left + width / 2) * CellsPerPx, 0);
        bar.Object.Scale = new Vector2(MathF.Max(width, 0), height) * CellsPerPx;
    }

    /// <summary>Places a mark above the monster. The mark keeps its height and size when Object.Scale enlarges or squashes the monster.</summary>
    private void PlaceIgnoringFigureScale(SceneObject part, float heightAboveGround)
    {
        part.Scale = Vector2.One / Object.Scale;
        part.Position = new Vector2(0, heightAboveGround / Object.Scale.Y);
    }
}
