using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Penguin;

// Warnings on the ground: red is danger, green is shelter.
public sealed partial class PenguinBrain
{
    private static readonly Color Red = BossPaint.Rgba(224, 72, 72, 1), HelperIce = C("#8fd0ffee"), AimedIce = C("#ff5a4aee"), LeapEdge = C("#ffb3a6ee"), LeapShade = BossPaint.Rgba(30, 40, 60, 0.35f),
        SnowEdge = C("#ffffffcc"), Snowing = BossPaint.Rgba(210, 240, 255, 0.3f), OnIce = C("#e0484888");

    /// <summary>Ice is light itself, and in a lighter red the shelters would be lost.</summary>
    protected override Color WarningFillColor => OnIce;

    public override void Floor(BossPaint.Layer layer)
    {
        foreach (var lane in lanes) PaintLane(layer, lane);
        // What they haven't reached yet stays marked: who stepped aside doesn't step back too early.
        foreach (var ball in balls) PaintWarning(layer, ball.Ahead, 1);
        foreach (var wall in walls)
        {
            PaintAvalanche(layer, wall);
            PaintShelters(layer, wall);
        }
        if (B.State is "galeIce" or "gale") PaintGale(layer);
        if (B.State is "prisonSafe" or "prisonSet" or "prisonEscape" or "prisonBlast") PaintRing(layer);
        foreach (var trap in traps) trap.Spikes.Fill(layer, DangerColor.Fade(TrapSeen(trap)));
        foreach (var bomb in bombs)
            if (bomb.Placed) PaintFallWarning(layer, bomb.Blow, bomb.T / BombWarn, bomb.Aimed ? AimedIce : null);
        if (B.State is "leapAim" or "leapLock" or "leapFall") PaintLanding(layer);
        if (B.State == "prisonSlide") PaintWarning(layer, new Band(BossPosition, SlideTo, B.GetTouchArea(BossPosition).R), 1);
        foreach (var drop in drops)
            if (drop.T >= 0) PaintFallWarning(layer, drop.Blow, drop.T / IcicleWarn[D], drop.Minion ? HelperIce : null);
        if (B.State is "blizzWarn" or "blizz") PaintCone(layer);
    }

    private float Pulse => 0.55f + 0.4f * Time.GetWave(12);

    /// <summary>It fills up for a second, then waits for its ball.</summary>
    private void PaintLane(BossPaint.Layer layer, Lane lane)
    {
        // It flickers only once the ball is there.
        PaintWarning(layer, lane.Track, MathF.Min(lane.T / LaneWarn, 0.99f));
        var (white, line) = (Color.White.WithAlpha(Pulse), lane.Track.At);
        if (lane.Vert) Arrow(layer, line.X, lane.Dir > 0 ? Area.Bottom + 20 : Area.Top - 30, lane.Dir * MathF.PI / 2, 30, white);
        else Arrow(layer, lane.Dir > 0 ? Area.Left + 39 : Area.Right - 39, line.Y, lane.Dir > 0 ? 0 : MathF.PI, 30, white);
    }

    private void PaintAvalanche(BossPaint.Layer layer, Wall wall)
    {
        ClipOn(layer);
        wall.Ahead.Fill(layer, Red.WithAlpha(0.6f + 0.08f * MathF.Min(wall.T / WallWarn[D], 1) + 0.06f * Time.GetWave(18)));
        ClipOff(layer);
        if (wall.Go) return;
        var white = Color.White.WithAlpha(Pulse);
        for (var i = 0; i < 3; i++)
        {
            if (wall.Vert) Arrow(layer, Lerp(Area.Left + 81, Area.Right - 81, i / 2f), Area.Top - 23, -MathF.PI / 2, 30, white);
            else Arrow(layer, wall.Dir > 0 ? Area.Left + 39 : Area.Right - 39, Lerp(Area.Bottom + 97, Area.Top - 97, i / 2f),
                wall.Dir > 0 ? 0 : MathF.PI, 30, white);
        }
    }

    /// <summary>They stay in sight until the snow is past them: on ice a hero slides out of them unawares.</summary>
    private void PaintShelters(BossPaint.Layer layer, Wall wall)
    {
        ClipOn(layer);
        foreach (var pillar in pillars)
        {
            if (pillar.Up < Shelters) continue;
            var shelter = Shelter(pillar, wall);
            var end = wall.Vert ? shelter.Area.Y : wall.Dir > 0 ? shelter.Area.Right : shelter.Area.X;
            if ((end - wall.Pos) * wall.Dir > 0) shelter.Fill(layer, SafeColor.WithAlpha(0.55f));
        }
        ClipOff(layer);
    }

    /// <summary>Its shadow follows the hero and grows; then it stays and turns red.</summary>
    private void PaintLanding(BossPaint.Layer layer)
    {
        if (B.State != "leapAim")
        {
            PaintWarning(layer, Landing, 1);
            return;
        }
        Landing.Fill(layer, LeapShade, 1 - 0.55f * MathF.Max(B.T, 0) / LeapAim);
        Landing.Outline(layer, 5.5f, LeapEdge);
    }

    /// <summary>Snow hides the red a little while it blows.</summary>
    private void PaintCone(BossPaint.Layer layer)
    {
        var blows = B.State == "blizz";
        PaintWarning(layer, Cone, blows ? 1 : 1 - MathF.Max(B.T, 0) / BlizzardWarn[D], blows ? SnowEdge : null);
        ClipOn(layer);
        if (blows) Cone.Fill(layer, Snowing);
        foreach (var pillar in pillars)
            if (pillar.Up >= Shelters && Cone.HitsHeroAt(pillar.At)) LeeOf(pillar).Fill(layer, SafeColor.WithAlpha(0.55f));
        ClipOff(layer);
    }
}
