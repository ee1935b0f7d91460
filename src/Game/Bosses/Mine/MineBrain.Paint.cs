using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Mine;

// Paints warnings, dynamite, falling rocks, and the stars above the dizzy mole.
public sealed partial class MineBrain
{
    private const float DebrisFall = 0.3f, DebrisHigh = 535, DynArc = 260, BombWidth = 36, StarWidth = 38;

    private static readonly Color Blast = C("#fff1d6"), Dust = C("#e8d6b8"), Stone = C("#b8a48e"), Fire = C("#ffcf5a"), Spark = C("#fff3b0");

    private readonly Sprite? dynamite = AtlasManager.Instance.Find("boss-dynamite"), star = AtlasManager.Instance.Find("boss-dizzy");

    public override void Under(BossPaint.Layer layer)
    {
        foreach (var wave in waves) PaintShock(layer, wave);
    }

    public override void Floor(BossPaint.Layer layer)
    {
        if (B.State is "aim" or "charge") Warn(layer, new Band(Here, end, Charging.R), B.State == "aim" ? Warned : 1);
        if (B.State is "jumpWarn" or "jump") Warn(layer, Landing, B.State == "jump" ? 1 : Warned);
        if (B.State is "slamWarn" or "slam" && slams < SlamRings.Length) Warn(layer, Shaken, B.State == "slam" ? 1 : Warned);
        // The mole lands where it jumped, so its own ground is dangerous as well.
        if (B.State == "slam") Warn(layer, B.TouchFrom(Here), 1);
        foreach (var bomb in bombs)
            if (bomb.T >= 0 && (!bomb.Boomed || bomb.SinceBoom <= DynFlash)) PaintBlast(layer, bomb);
        foreach (var rock in debris)
            if (rock is { T: >= 0, Hit: false }) WarnFall(layer, rock.Impact, rock.T / DebrisWarn[D]);
    }

    public override void OverBoss(BossPaint.Layer layer)
    {
        if (B.State != "stun") return;
        for (var i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos(Time.GetAngle(4) + MathF.Tau * i / 3);
            layer.Sprite(star, B.X + 55 * cos, B.Y + 0.92f * B.Def.Height - 15 * sin + 12, StarWidth, Color.White, ay: 0.5f);
        }
    }

    public override void Actors(BossPaint painter)
    {
        foreach (var bomb in bombs)
            if (bomb is { T: >= 0, Boomed: false }) PaintBomb(painter, bomb);
        foreach (var rock in debris)
            if (rock.T >= DebrisWarn[D] - DebrisFall) PaintDebris(painter.Actor(rock.Impact.At.X, rock.Impact.At.Y), rock);
    }

    private static void PaintShock(BossPaint.Layer layer, in Wave wave)
    {
        ClipOn(layer);
        wave.Ring.Fill(layer, Blast.WithAlpha(0.45f * (1 - wave.T / WaveLife)));
        ClipOff(layer);
    }

    /// <summary>Paints the row and the column that a stick will hit. They get redder as its fuse burns down.</summary>
    private static void PaintBlast(BossPaint.Layer layer, Bomb bomb)
    {
        var col = bomb.Boomed ? Blast.Fade(1 - bomb.SinceBoom / DynFlash)
            : DangerFill.WithAlpha(0.18f + 0.42f * Math.Clamp(bomb.T / bomb.BoomAt, 0, 1));
        ClipOn(layer);
        Line(bomb.Row);
        Line(bomb.Column);
        ClipOff(layer);

        void Line(in Box line)
        {
            line.Fill(layer, col);
            if (!bomb.Boomed) line.Outline(layer, 3.6f, DangerEdge);
        }
    }

    private void PaintBomb(BossPaint painter, Bomb bomb)
    {
        var s = MathF.Min(bomb.T / DynFlight, 1);
        var ground = bomb.Landed ? bomb.At : Vector2.Lerp(bomb.From, bomb.At, s);
        var (x, y) = (ground.X, ground.Y + (bomb.Landed ? 0 : DynArc * MathF.Sin(MathF.PI * s)));
        var layer = painter.Actor(ground.X, ground.Y);
        if (!bomb.Landed)
        {
            // The stick turns around once during its flight.
            layer.Sprite(dynamite, x, y + 31, BombWidth, Color.White, MathF.Tau * (bomb.At.X < bomb.From.X ? s : -s), ay: 0.5f);
            return;
        }
        layer.Oval(x, y, 26, 10, Color.Black.WithAlpha(0.25f));
        layer.Sprite(dynamite, x, y + 2, BombWidth, Color.White);
        PaintFuse(layer, x, y, 1 - (bomb.T - DynFlight) / (bomb.BoomAt - DynFlight));
    }

    /// <summary>Paints how much of the fuse is left, as a ring that gets shorter clockwise from its top.</summary>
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
        if (Time.GetWave(50) > 0) layer.Star(x, y + 56, 11, Spark, 0.45f, 4);
    }

    private void PaintDebris(BossPaint.Layer layer, Debris rock)
    {
        var (x, y, wide, seen) = (rock.Impact.At.X, rock.Impact.At.Y, rock.Impact.R, 1f);
        if (rock.Hit)
        {
            var since = rock.T - DebrisWarn[D];
            seen = MathF.Max(1 - since / DebrisGone, 0);
            layer.StrokeZone(x, y, wide * (1 + 1.6f * since), 6.5f, Dust.Fade(0.5f * seen));
        }
        var p = MathF.Min((rock.T - (DebrisWarn[D] - DebrisFall)) / DebrisFall, 1);
        layer.Sprite(rock.Tall ? B.Art?.RockTall : B.Art?.RockFlat, x, y - 9.7f + DebrisHigh * (1 - p * p), 1.5f * wide, Stone.Fade(seen));
    }
}
