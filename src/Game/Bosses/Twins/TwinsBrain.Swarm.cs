/*
 * Runs the bat's swarm attack, from choosing where each row starts to moving, hitting and painting
 * it. BeginSwarm sets the number of rows, SendBatRows releases them one by one into
 * attacks.BatRows, and the round ends when that list is empty again. UpdateAlways calls
 * UpdateBatRows directly, so rows already sent go on flying whatever state the bat itself is in. A
 * row stores only the position of its first bat; hits, warnings and pictures derive the others
 * from it.
 */
using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Bodies;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Twins;

// Rows of three small bats. They wait at the edge of the arena and then fly straight through it.
public sealed partial class TwinsBrain
{
    private const int BatsPerRow = 3;
    private const float BatRowIntervalSeconds = 0.45f;
    private const float SmallBatPxPerSecond = 1054;
    private const float SmallBatRadiusPx = 42;
    private const float SmallBatDamageFactor = 0.6f;
    private const float MinBatRowDistanceToHeroPx = 373;
    private const float MaxBatRowDistanceFromArenaPx = 422;
    private const float WaitingBatGapPx = 49;
    private const float FlyingBatGapPx = 75;
    private const float SmallBatHeightPx = 94;

    private static readonly Color SmallBatShadowColor = C("#00000030");

    private RigPool smallBats = null!, cloneBats = null!;

    private void CreateBatPools(BossCore core)
    {
        var rig = Content.Bosses.Bosses.FindByRig(BatDef.Rig);
        smallBats = new RigPool(rig, core.Object, animation: "Move");
        cloneBats = new RigPool(rig, core.Object, animation: "Move");
    }

    /// <summary>
    /// Zero seconds let the first row start without a wait. The counter gets one extra row if the
    /// bat is enraged, so 3 rows become 4 on normal difficulty.
    /// </summary>
    private void BeginSwarm()
    {
        Bat.SetState("swarm", seconds: 0);
        Bat.Z = BatHoverHeightPx;
        divesOrBatRowsLeft = Tuning.BatRowCount + (Bat.Enraged ? 1 : 0);
        Bat.Play("Skill");
    }

    private void SendBatRows(float dt)
    {
        MoveToHeight(Bat, BatHoverHeightPx, dt);
        var areAllRowsSent = divesOrBatRowsLeft < 1;
        if (areAllRowsSent)
        {
            // After the last row is sent, the bat stays in this state until UpdateBatRows has
            // removed every row.
            if (attacks.BatRows.Count == 0) EndBatRound();
        }
        else if (Bat.StateSecondsLeft <= 0)
        {
            Bat.StateSecondsLeft = BatRowIntervalSeconds;
            divesOrBatRowsLeft--;
            AddBatRow();
        }
    }

    private void AddBatRow()
    {
        // The row begins outside of the arena, on a random side, but not too close to the hero. If no such spot is found, it comes from the left.
        const int Below = 0, Right = 1, Above = 2, Left = 3, SideCount = 4;
        var from = GetSpotOutside(Left);
        for (var i = 0; i < 30; i++)
        {
            var spot = GetSpotOutside(RandInt(0, SideCount));
            if (GroundGeometry.GetDistance(spot, HeroPosition) <= MinBatRowDistanceToHeroPx) continue;
            from = spot;
            break;
        }
        // The hero's position is read only here. The row keeps this direction, so the hero can
        // leave its path during the warning.
        attacks.BatRows.Add(new BatRow
        {
            StartPosition = from, Position = from,
            FlightStepOnScreen = GetFlightStepOnScreen(HeroPosition - from),
            WarningSeconds = Tuning.BatRowWarningSeconds,
        });
        GameSfx.Play("batFlap", volume: 0.7f);

        static Vector2 GetSpotOutside(int side)
        {
            const float Out = 65, OutTop = 81;
            float x = Rand(Area.Left - Out, Area.Right + Out), y = Rand(Area.Bottom - Out, Area.Top + OutTop);
            return side switch
            {
                Below => new Vector2(x, Area.Bottom - Out),
                Right => new Vector2(Area.Right + Out, y),
                Above => new Vector2(x, Area.Top + OutTop),
                _ => new Vector2(Area.Left - Out, y),
            };
        }
    }

    /// <summary>Returns the movement on the screen for each pixel that a bat flies over the ground. The screen shows the ground flattened.</summary>
    private static Vector2 GetFlightStepOnScreen(Vector2 offsetToHero)
    {
        // The length is normalized on the unflattened ground, and only then is Y flattened again.
        // A row thus covers the same ground distance per second in each direction: straight up,
        // the step is (0, GroundYScale). The lower limit avoids a division by zero if the row
        // starts exactly at the hero.
        var groundStep = GroundGeometry.Unsquash(offsetToHero);
        groundStep /= MathF.Max(groundStep.Length(), 0.0001f);
        return groundStep with { Y = groundStep.Y * GroundYScale };
    }

    private void UpdateBatRows(float dt)
    {
        // BatRow is a struct, so the loop needs a ref to change the rows in the list instead of
        // copies.
        foreach (ref var row in CollectionsMarshal.AsSpan(attacks.BatRows))
        {
            row.Age += dt;
            if (row.Age < row.WarningSeconds) continue;
            if (!row.IsFlying)
            {
                row.IsFlying = true;
                GameSfx.Play("batSwarm");
            }
            // The position is computed from the start and the age, not added up per frame, so it
            // doesn't depend on the frame rate. Half a second after the warning, the first bat has
            // flown 527 px over the ground.
            row.Position = row.StartPosition + row.FlightStepOnScreen * ((row.Age - row.WarningSeconds) * SmallBatPxPerSecond);
            // The bats are tested at 0, 75 and 150 px behind the first one. The flag belongs to
            // the row, so one row hits the hero at most once.
            for (var i = 0; i < BatsPerRow && !row.HasHitHero; i++)
            {
                var batArea = new Disc(row.Position - row.FlightStepOnScreen * (FlyingBatGapPx * i), SmallBatRadiusPx);
                row.HasHitHero = HitHero(attacker: Bat, batArea, SmallBatDamageFactor);
            }
        }
        // Waiting rows are kept. The limit of 422 px applies to the first bat, and it exceeds the
        // 150 px to the last one, so the whole row has left the arena before it disappears.
        attacks.BatRows.RemoveAll(static row => row.IsFlying && IsFarOutside(row.Position));

        static bool IsFarOutside(Vector2 at) =>
            at.X < Area.Left - MaxBatRowDistanceFromArenaPx || at.X > Area.Right + MaxBatRowDistanceFromArenaPx ||
            at.Y < Area.Bottom - MaxBatRowDistanceFromArenaPx || at.Y > Area.Top + MaxBatRowDistanceFromArenaPx;
    }

    private void PaintBatRowWarnings(BossPaint.Layer layer)
    {
        // A warning with this length always reaches the other side of the arena.
        const float Length = 2433;
        foreach (var row in attacks.BatRows)
        {
            // While the bats fly, the warning begins at the last one, so that the hero waits until all have passed.
            var from = row.IsFlying ? row.Position - row.FlightStepOnScreen * (FlyingBatGapPx * (BatsPerRow - 1)) : row.StartPosition;
            // The band is as wide as the bats' hit areas. Its progress stays at 1 once they fly.
            PaintWarning(layer, new Band(from, from + row.FlightStepOnScreen * Length, SmallBatRadiusPx), MathF.Min(row.Age / row.WarningSeconds, 1));
        }
    }

    private void PaintSmallBats(BossPaint painter)
    {
        const float ShadowHalfWidth = 23, ShadowHalfHeight = 8.1f;
        smallBats.Begin();
        foreach (var row in attacks.BatRows)
        {
            for (var i = 0; i < BatsPerRow; i++)
            {
                // At takeoff the gap widens from 49 to 75 px, the same gap that the hit test uses,
                // so the pictures match the hit areas.
                var gap = row.IsFlying ? FlyingBatGapPx : WaitingBatGapPx;
                var at = row.Position - row.FlightStepOnScreen * (gap * i);
                painter.Actor(at.X, at.Y - 0.1f).Oval(at.X, at.Y, ShadowHalfWidth, ShadowHalfHeight, SmallBatShadowColor);
                var flightHeight = 55 - 6.5f * Time.GetWave(radiansPerSecond: 9, i);
                // A waiting row fades in during its first 0.2 seconds; at 0.1 seconds its opacity
                // is 0.5.
                var opacity = row.IsFlying ? 1 : MathF.Min(row.Age / 0.2f, 1);
                smallBats.Draw(Boss.ArenaToWorld(at), ToWorldUnits(flightHeight), ToWorldUnits(SmallBatHeightPx), row.FlightStepOnScreen.X > 0, opacity);
            }
        }
        smallBats.End();
    }

    private static float ToWorldUnits(float px) => GameUnits.HtmlPxToUnits(px);

    private struct BatRow
    {
        public Vector2 StartPosition;

        /// <summary>Position of the first bat.</summary>
        public Vector2 Position;

        /// <summary>Step on the screen for one pixel of flight on the ground.</summary>
        public Vector2 FlightStepOnScreen;

        public float Age, WarningSeconds;
        public bool HasHitHero, IsFlying;
    }
}
