/*
 * Draws the slime king's landing warnings and what he throws or leaves on the ground. Under paints
 * the goo puddles, Floor the warnings and thorns, and Actors the seeds and blobs in flight. They
 * read lists and jump state that Update and UpdateAlways advance, and change none of it. Fades,
 * sizes and heights follow from each item's age.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Hazards;

namespace Lampwarren.Game.Bosses.Slime;

// Paints everything except the slime king himself.
public sealed partial class SlimeBrain
{
    private const int ThornsPerCircle = 14;

    private static readonly Color ThornGroundColor = C("#e0484860");

    /// <summary>
    /// UpdateBlobs picks the index with % 3, so the number of names must match it.
    /// </summary>
    private static readonly string[] GooSpriteNames = ["boss-goo-0", "boss-goo-1", "boss-goo-2"];

    public override void Under(BossPaint.Layer layer)
    {
        foreach (var puddle in puddles) PaintPuddle(layer, puddle);
    }

    public override void Floor(BossPaint.Layer layer)
    {
        if (IsWarning || IsFlying)
        {
            // After a hop, thorns will grow around the king. Only mark their area: the area in which he lands already fills as a countdown.
            if (jumpKind == Hop) PaintWarning(layer, ThornArea, progress: 0);
            // During the flight StateSecondsLeft counts flight time, so WarningProgress would be
            // wrong. The area stays full instead.
            PaintWarning(layer, LandingArea, progress: IsFlying ? 1 : WarningProgress);
        }
        foreach (var seed in seeds)
        {
            // A negative time means that the seed hasn't been thrown yet.
            if (seed.SecondsSinceThrow < 0) continue;
            PaintImpactWarning(layer, seed.HitArea, seed.SecondsSinceThrow / SeedFlightSeconds, rim: seed.HasMinionInside ? MinionRimColor : null);
        }
        foreach (var thorn in thorns) PaintThorns(layer, thorn);
    }

    public override void Actors(BossPaint painter)
    {
        foreach (var seed in seeds) PaintShot(painter, seed, "boss-seed", SeedFlightSeconds, arcHeight: 276, width: 48);
        foreach (var blob in blobs) PaintShot(painter, blob, "boss-goo-blob", GooFlightSeconds, arcHeight: 195, width: 56);
    }

    private static void PaintPuddle(BossPaint.Layer layer, in Puddle puddle)
    {
        // Appears within 0.15 s and fades once the goo stops slowing the hero at 4.5 s. At 4.7 s
        // alpha is 1 - 0.2 / 0.4 = 0.5, and at 4.9 s it is 0, just before UpdatePuddles removes
        // the puddle.
        var alpha = MathF.Min(puddle.SecondsOnGround / 0.15f, 1) * Clamp(1 - (puddle.SecondsOnGround - GooLifetimeSeconds) / GooFadeSeconds, 0, 1);
        var width = 2 * PaintedGooRadiusPx * (0.6f + 0.4f * MathF.Min(puddle.SecondsOnGround / 0.2f, 1));
        layer.Sprite(FindSprite(GooSpriteNames[puddle.SpriteIndex]), puddle.Position.X, puddle.Position.Y, width, Color.White.WithAlpha(alpha), anchorY: 0.5f);
    }

    private static void PaintThorns(BossPaint.Layer layer, in ThornRing thorn)
    {
        var fade = Clamp(1 - (thorn.AgeSeconds - ThornLifetimeSeconds) / ThornFadeSeconds, 0, 1);
        var rise = MathF.Min(thorn.AgeSeconds / 0.12f, 1);
        var ring = thorn.Area;
        // The ring can reach beyond the floor when he lands near its edge. The clip covers the
        // coloured ground, not the thorns drawn after EndClip.
        ClipToFloor(layer);
        ring.Fill(layer, ThornGroundColor.Fade(rise * fade));
        EndClip(layer);
        // Paint two circles of thorns, one around the other, between the inner and the outer edge of the ring.
        var (innerRadius, outerRadius) = (ring.R0, ring.R1);
        for (var i = 0; i < 2; i++)
        {
            var shareOfWidth = i == 0 ? 0.38f : 0.67f;
            var distance = Lerp(innerRadius, outerRadius, shareOfWidth);
            for (var j = 0; j < ThornsPerCircle; j++)
            {
                // Thorns are 360 / 14, about 25.7 degrees, apart. The outer circle is turned by
                // half of that, so its thorns stand in the gaps of the inner one.
                var at = GetPointAt(ring.At.X, ring.At.Y, MathF.Tau * (j + 0.5f * i) / ThornsPerCircle, distance);
                ThornRiseArt.Draw(layer, at.X, at.Y, 46, rise, fade);
            }
        }
    }

    private static void PaintShot(BossPaint painter, in Shot shot, string sprite, float flightTime, float arcHeight, float width)
    {
        if (shot.SecondsSinceThrow < 0) return;
        var progress = shot.SecondsSinceThrow / flightTime;
        var at = Vector2.Lerp(shot.ThrowStart, shot.LandingSpot, progress);
        // The sine is 0 at both ends and 1 halfway, so a seed is 276 px above its straight path
        // after 0.375 s. The actor keeps the ground position, and only the sprite is raised.
        var y = at.Y + arcHeight * MathF.Sin(MathF.PI * progress);
        painter.Actor(at.X, at.Y).Sprite(FindSprite(sprite), at.X, y, width, Color.White, anchorY: 0.5f);
    }

    private static Sprite? FindSprite(string name) => AtlasManager.Instance.Find(name);
}
