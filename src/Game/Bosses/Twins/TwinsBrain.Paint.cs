using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.World.Light;

namespace Lampwarren.Game.Bosses.Twins;

// The order in which everything is painted, the bodies with their bars, and the lasting sounds.
public sealed partial class TwinsBrain
{
    private const float BarWidth = 178, BarHeight = 13, BarLine = 56, BarRim = 4.9f, FocusNear = 422;

    private static readonly Color FocusRing = C("#fff6d0"), BarBack = C("#1a0e0ecc"), BarLag = C("#fff2d6"), BarRage = C("#ff4a3a"),
        BarBat = C("#b06ad8"), BarDragon = C("#e0703a"), TitleCol = C("#ffe9d6"), FleeText = C("#ffe0c0"),
        BlobGlow = BossPaint.Rgba(255, 150, 50, 0.75f), MoonDark = BossPaint.Rgba(40, 0, 10, 0.62f);

    /// <summary>How dark it is round the hero while the bat rages.</summary>
    private float darkness;

    public override void Under(BossPaint.Layer layer)
    {
        PaintPools(layer);
        PaintScorch(layer);
        PaintShadow(layer);
        // In the shadow he has to see where he may step.
        PaintBloodPools(layer);
        PaintTwinShadows(layer);
    }

    public override void Floor(BossPaint.Layer layer)
    {
        PaintBloodMarks(layer);
        PaintLastDive(layer);
        PaintDropMarks(layer);
        // Green holds also where red lies on it.
        PaintSafe(layer);
        PaintDives(layer);
        PaintLanding(layer);
        PaintShotMarks(layer);
        PaintLanes(layer);
        PaintBreath(layer);
        PaintTail(layer);
        PaintShock(layer);
        PaintGroundRings(layer);
        PaintMarks(layer);
    }

    public override void Actors(BossPaint painter)
    {
        // Asleep they have shadows, but no floor of their own.
        if (B.HeroOff) PaintTwinShadows(painter.Floor);
        foreach (var tw in twins)
            tw.Body.Place(painter.U(tw.X + B.BaseJitter, tw.Y), InCells(tw.Z), InCells(tw.D.Height), tw.Face, tw.Fade,
                B.FlashWhite, B.FlashRed, see: HeroXray.BossSeeThrough && tw.Y <= Hy);
        PaintFlames(painter);
        PaintShots(painter);
        PaintSwarm(painter);
        PaintClones();
        PaintBloodDrops(painter);
        PaintRain(painter);
    }

    /// <summary>A ring shows whom the hero's blows reach.</summary>
    public override void OverBoss(BossPaint.Layer layer)
    {
        if (!B.HeroOff && !Focus.Dead && Focus.Grounded && Flat(Focus.At, HeroPosition) < FocusNear)
            layer.StrokeOval(Focus.X, Focus.Y, Focus.D.Foot.X, Focus.D.Foot.Y, 4.9f,
                FocusRing.Fade(0.35f + 0.2f * Time.GetWave(6)), 13, 9.7f);
        PaintHiddenFire();
    }

    public override void Over(BossPaint.Layer layer)
    {
        PaintBreathFire(layer);
        PaintEclipse(layer);
        PaintEmbers(layer);
        if (darkness > 0.02f)
        {
            var night = MoonDark.Fade(darkness);
            layer.RingG(Hx, Hy + 49, 146, 844, MoonDark.WithAlpha(0), night);
            layer.RingG(Hx, Hy + 49, 844, 3200, night, night);
        }
        PaintRings(layer);
        var bar = default(Rect);
        foreach (var tw in twins) PaintBar(layer, tw, bar = BarPlace(tw, bar));
    }

    private void PaintTwinShadows(BossPaint.Layer layer)
    {
        foreach (var tw in twins)
        {
            var s = 1 - MathF.Min(tw.Z / 649, 0.6f);
            layer.Oval(tw.X, tw.Y, 0.9f * s * tw.D.Foot.X, 0.7f * s * tw.D.Foot.Y, BossPaint.Rgba(20, 8, 8, 0.45f * s * tw.Fade));
        }
    }

    /// <summary>The bat comes down where it hangs, the dragon in the middle.</summary>
    private void PaintLanding(BossPaint.Layer layer)
    {
        if (!Bat.Dead && Bat is { Z: >= Low, St: "screech" or "swarm" or "rest" }) PaintWarning(layer, Bat.Ground, 0);
        if (Dragon is { Dead: false, St: "rainDown" or "eclDown" }) PaintWarning(layer, Dragon.Ground with { At = Center }, 1 - Dragon.T / GlideTime);
    }

    /// <summary>
    /// Over its head, or under its feet when there is no room or the other one looks out from there: a face tells what comes.
    /// Neither bar covers the other, nor the hero. Who flees or is out of the picture has none, nor who has no place left for it.
    /// </summary>
    internal Rect BarPlace(Twin tw, in Rect other)
    {
        var free = UncoveredArea;
        var feet = tw.Y + tw.Z;
        if (tw.Gone || Solo && tw.Dead || feet > free.Top) return default;
        var x = Clamp(tw.X, free.Left + BarWidth / 2, free.Right - BarWidth / 2);
        var place = new Rect(x - BarWidth / 2 - BarRim, feet + 1.02f * tw.D.Height - BarRim, BarWidth + 2 * BarRim, BarLine + BarRim);
        if (place.Top > free.Top || place.Overlaps(other) || MoveOffHero(place) != place || OnFace(Other(tw), tw.X, place.Y))
        {
            place = MoveOffHero(place with { Y = feet - BarLine });
            if (place.Overlaps(other)) place = MoveOffHero(place with { Y = other.Bottom - place.Height });
        }
        return OnFace(Other(tw), tw.X, place.Y) ? default : place;
    }

    private void PaintBar(BossPaint.Layer layer, Twin tw, in Rect place)
    {
        if (place.IsEmpty) return;
        var (low, size) = (B.Paint.U(place.X, place.Y), place.Size / GameUnits.HtmlCellPx);
        FieldText.KeepNumbersAway(new Rect(low.X, low.Y, size.X, size.Y));
        var (x, y) = (place.X + BarRim, place.Y + BarRim);
        layer.Alpha = tw.Fade;
        layer.RoundRect(0, 0, 0, place.X, place.Y, place.Width, 23, 11, BarBack);
        layer.RoundRect(0, 0, 0, x, y, BarWidth * tw.Lag / tw.Max, BarHeight, BarHeight / 2, BarLag);
        layer.RoundRect(0, 0, 0, x, y, BarWidth * tw.Hp / tw.Max, BarHeight, BarHeight / 2,
            tw.Enraged ? BarRage : tw == Bat ? BarBat : BarDragon);
        layer.Text(tw.Title, x + BarWidth / 2, y + 32, 24, TitleCol);
        layer.Alpha = 1;
    }

    /// <summary>A bar there would lie on its face, which is the upper half of it.</summary>
    private static bool OnFace(Twin of, float x, float y)
    {
        var top = of.Y + of.Z + of.D.Height;
        return !of.Gone && MathF.Abs(of.X - x) < (BarWidth + of.D.Foot.X) / 2 && y < top && y + BarLine > top - of.D.Height / 2;
    }

    private void SyncLoops()
    {
        var live = !B.HeroOff && B.State != "dead";
        GameSfx.Loop("fireFloor", live && ground.Pools.Exists(static p => p.Art.T < p.Art.Life));
        GameSfx.Loop("fireBreath", live && now.Breath is { Fires: true } && !Dragon.Dead);
        GameSfx.Loop("eclipseHum", live && now.Eclipse is { Burst: false });
    }
}
