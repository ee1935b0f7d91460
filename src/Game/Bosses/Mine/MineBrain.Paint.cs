using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Mine;

// Warnings, dynamite, falling debris and the stars it sees.
public sealed partial class MineBrain
{
    private const float DebrisFall = 0.3f, DebrisHigh = 535, DynArc = 260, BombWidth = 36, StarWidth = 38, BandShows = 1250;

    private static readonly Color Lane = C("#e0484840"), LaneFill = C("#e04848a0"), LaneEdge = C("#ffb3a6cc"),
        Blast = C("#fff1d6"), Dust = C("#e8d6b8"), Stone = C("#b8a48e"), Fire = C("#ffcf5a"), Spark = C("#fff3b0");

    private readonly Sprite? dynamite = AtlasManager.Instance.Find("boss-dynamite"), star = AtlasManager.Instance.Find("boss-dizzy");

    public override void Floor(BossPaint.Layer layer)
    {
        if (B.State is "aim" or "charge") PaintLane(layer, B.State == "aim" ? Warned : 1);
        if (B.State is "jumpWarn" or "jump")
        {
            var air = B.State == "jump";
            LandZone(layer, to.X, to.Y, B.Def.Foot.X, B.Def.Foot.Y, air ? 1 : Warned, air);
        }
        if (B.State is "slamWarn" or "slam" && slams < SlamRings.Length) PaintRing(layer);
        // It comes down where it left the ground.
        if (B.State == "slam") Warn(layer, B.TouchFrom(new(B.X, B.Y)), 1);
        foreach (var wave in waves) PaintShock(layer, wave);
        foreach (var bomb in bombs)
            if (bomb.T >= 0 && (!bomb.Boomed || bomb.SinceBoom <= DynFlash)) PaintBlast(layer, bomb);
        foreach (var rock in debris)
            if (rock is { T: >= 0, Hit: false }) DropWarn(layer, new(rock.X, rock.Y), DebrisRadius[D], rock.T / DebrisWarn[D]);
    }

    public override void OverBoss(BossPaint.Layer layer)
    {
        foreach (var rock in debris)
            if (rock is { T: >= 0, Hit: false } && Hides(new(rock.X, rock.Y), DebrisRadius[D]))
                DropWarn(layer, new(rock.X, rock.Y), DebrisRadius[D], rock.T / DebrisWarn[D]);
        if (B.State != "stun") return;
        for (var i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / 3 + 4 * Time);
            layer.Sprite(star, B.X + 55 * cos, B.Y + 0.92f * B.Def.Height - 15 * sin + 12, StarWidth, Color.White, ay: 0.5f);
        }
    }

    public override void Actors(BossPaint painter)
    {
        foreach (var bomb in bombs)
            if (bomb is { T: >= 0, Boomed: false }) PaintBomb(painter, bomb);
        foreach (var rock in debris)
            if (rock.T >= DebrisWarn[D] - DebrisFall) PaintDebris(painter.Actor(rock.X, rock.Y), rock);
    }

    /// <summary>Where it charges: all ground that its body sweeps, from where it stands.</summary>
    private void PaintLane(BossPaint.Layer layer, float k)
    {
        var turn = Angle(B.X, B.Y, end.X, end.Y);
        var reach = ChargeReach + HeroFoot;
        var far = 2 * reach + Flat(B.X, B.Y, end.X, end.Y);
        ClipOn(layer);
        layer.RoundRectT(B.X, B.Y, turn, FloorY, -reach, -reach, far, 2 * reach, reach, Lane);
        layer.RoundRectT(B.X, B.Y, turn, FloorY, -reach, -reach, MathF.Max(far * k, 2 * reach), 2 * reach, reach, LaneFill);
        layer.StrokeRoundRectT(B.X, B.Y, turn, FloorY, -reach, -reach, far, 2 * reach, reach, 4.9f, LaneEdge);
        ClipOff(layer);
    }

    /// <summary>The ring that the next slam will shake.</summary>
    private void PaintRing(BossPaint.Layer layer)
    {
        var (r0, r1) = SlamRings[slams];
        var air = B.State == "slam";
        ClipOn(layer);
        layer.Zone(B.X, B.Y, r0, r1, air ? Danger.WithAlpha(0.45f + 0.15f * MathF.Sin(40 * Time)) : Danger);
        layer.Zone(B.X, B.Y, r0, r0 + (MathF.Min(r1, BandShows) - r0) * (air ? 1 : Warned), DangerFill);
        ClipOff(layer);
        Edge(r0);
        Edge(r1);

        void Edge(float r)
        {
            if (r is > 0 and < Endless) layer.StrokeOval(B.X, B.Y, r, FloorY * r, 4.9f, DangerEdge, 16, 11);
        }
    }

    private static void PaintShock(BossPaint.Layer layer, in Wave wave)
    {
        ClipOn(layer);
        layer.Zone(wave.X, wave.Y, wave.R0, wave.R1, Blast.WithAlpha(0.45f * (1 - wave.T / WaveLife)));
        ClipOff(layer);
    }

    /// <summary>The row and the column of a stick, redder as its fuse burns down.</summary>
    private static void PaintBlast(BossPaint.Layer layer, Bomb bomb)
    {
        var col = bomb.Boomed ? Blast.Fade(1 - bomb.SinceBoom / DynFlash)
            : Danger.WithAlpha(0.18f + 0.42f * Math.Clamp(bomb.T / bomb.BoomAt, 0, 1));
        var row = new Rect(FloorArea.Left - 60, bomb.At.Y - RowHalf, FloorArea.Width + 120, 2 * RowHalf);
        var column = new Rect(bomb.At.X - ColumnHalf, FloorArea.Bottom - 60, 2 * ColumnHalf, FloorArea.Height + 120);
        ClipOn(layer);
        FillRect(layer, row.X, row.Y, row.Width, row.Height, col);
        FillRect(layer, column.X, column.Y, column.Width, column.Height, col);
        if (!bomb.Boomed)
        {
            Outline(row);
            Outline(column);
        }
        ClipOff(layer);

        void Outline(in Rect r) =>
            layer.StrokeRoundRectT(0, 0, 0, 1, r.X, r.Y, r.Width, r.Height, 0, 3.6f, LaneEdge, 16, 11);
    }

    private void PaintBomb(BossPaint painter, Bomb bomb)
    {
        var s = MathF.Min(bomb.T / DynFlight, 1);
        var ground = bomb.Landed ? bomb.At : Vector2.Lerp(bomb.From, bomb.At, s);
        var (x, y) = (ground.X, ground.Y + (bomb.Landed ? 0 : DynArc * MathF.Sin(MathF.PI * s)));
        var layer = painter.Actor(ground.X, ground.Y);
        if (!bomb.Landed)
        {
            // One turn on its way.
            layer.Sprite(dynamite, x, y + 31, BombWidth, Color.White, MathF.Tau * (bomb.At.X < bomb.From.X ? s : -s), ay: 0.5f);
            return;
        }
        layer.Oval(x, y, 26, 10, Color.Black.WithAlpha(0.25f));
        layer.Sprite(dynamite, x, y + 2, BombWidth, Color.White);
        PaintFuse(layer, x, y, 1 - (bomb.T - DynFlight) / (bomb.BoomAt - DynFlight));
    }

    /// <summary>A ring that burns away clockwise from its top.</summary>
    private void PaintFuse(BossPaint.Layer layer, float x, float y, float left)
    {
        if (left > 0.01f)
        {
            Span<Vector2> arc = stackalloc Vector2[Math.Clamp((int)MathF.Ceiling(24 * left), 2, 24) + 1];
            for (var i = 0; i < arc.Length; i++)
            {
                var (sin, cos) = MathF.SinCos(MathF.PI / 2 - MathF.Tau * left * i / (arc.Length - 1));
                arc[i] = new Vector2(x + 22 * cos, y + 70 + 22 * sin);
            }
            layer.Polyline(arc, 6, Fire);
        }
        if (MathF.Sin(50 * Time) > 0) layer.Star(x, y + 56, 11, Spark, 0.45f, 4);
    }

    private void PaintDebris(BossPaint.Layer layer, Debris rock)
    {
        var seen = 1f;
        if (rock.Hit)
        {
            var since = rock.T - DebrisWarn[D];
            var r = DebrisRadius[D] * (1 + 1.6f * since);
            seen = MathF.Max(1 - since / DebrisGone, 0);
            layer.StrokeOval(rock.X, rock.Y, r, FloorY * r, 6.5f, Dust.Fade(0.5f * seen));
        }
        var p = MathF.Min((rock.T - (DebrisWarn[D] - DebrisFall)) / DebrisFall, 1);
        layer.Sprite(rock.Tall ? B.Art?.RockTall : B.Art?.RockFlat, rock.X, rock.Y - 9.7f + DebrisHigh * (1 - p * p),
            1.5f * DebrisRadius[D], Stone.Fade(seen));
    }
}
