using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.World;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Crystal;

/// <summary>An altar that lets jewels fall near the hero. A growing shadow warns of each jewel. The weaker the altar, the more jewels fall.</summary>
internal sealed class RainAltar(FieldShrines shrines, GameField field, FieldShrineMaps.Map map) : Altar(shrines, field, map, 20)
{
    /// <summary>When a jewel hits the ground, and when its remains are gone. In seconds since its shadow appeared.</summary>
    private const float FallSeconds = 0.9f, JewelLifetimeSeconds = 2.9f;
    private const float JewelRadiusCells = 0.75f;
    /// <summary>Radius of a new shadow, and of the ring that the shadow fills when the jewel lands.</summary>
    private const float ShadowStartRadiusPx = 10, RingRadiusPx = 56;
    private const float JewelDamage = 10;
    private const float MaxJewelDistanceToHeroCells = 2.4f;
    private const int PositionTriesPerJewel = 6;

    private static readonly Color ShadowColor = new(0.078f, 0.031f, 0.118f), LargeJewelTint = Color.Parse("#dcb8ff"), SmallJewelTint = Color.Parse("#a070f0");

    private readonly List<Jewel> fallingJewels = [];
    private float secondsToNextJewel = 1;

    protected override (string Monster, Vector2[] Positions) Escort => ("Butterfly", [new(4.5f, 11), new(10.5f, 11)]);

    protected override void UpdateFight(float dt)
    {
        secondsToNextJewel -= dt;
        if (secondsToNextJewel <= 0)
        {
            // The fewer hit points the altar has, the sooner the next jewel falls.
            secondsToNextJewel = 0.3f + 0.9f * Hp / MaxHp;
            TryAddJewel();
        }
        for (var i = fallingJewels.Count - 1; i >= 0; i--)
        {
            var jewel = fallingJewels[i];
            jewel.AgeSeconds += dt;
            if (jewel.AgeSeconds >= FallSeconds && !jewel.HasLanded)
            {
                jewel.HasLanded = true;
                FieldFx.Shake(seconds: 0.08f);
                FieldFx.Instance?.Chips(jewel.Position, ChipColors, count: 6);
                HurtHeroWithin(jewel.Position, JewelRadiusCells, JewelDamage);
            }
            if (jewel.AgeSeconds >= JewelLifetimeSeconds) fallingJewels.RemoveAt(i);
        }
    }

    protected override void EndFight() => fallingJewels.Clear();

    protected override void DrawGround(BossPaint painter)
    {
        foreach (var jewel in fallingJewels)
        {
            if (jewel.HasLanded) continue;
            // The shadow grows until it fills the ring that shows where the jewel does damage.
            var (x, y, fallen) = (jewel.Position.X * PxPerCell, jewel.Position.Y * PxPerCell, MathF.Min(1, jewel.AgeSeconds / FallSeconds));
            var shadowRadius = ShadowStartRadiusPx + (RingRadiusPx - ShadowStartRadiusPx) * fallen;
            painter.Floor.Zone(x, y, innerRadius: 0, shadowRadius, ShadowColor.WithAlpha(0.25f + 0.35f * fallen));
            painter.Floor.StrokeZone(x, y, RingRadiusPx, 5, WarningColor.WithAlpha(0.4f + 0.4f * Time.GetWave(radiansPerSecond: 20)));
        }
    }

    protected override void DrawFightOverlay(BossPaint.Layer over)
    {
        foreach (var jewel in fallingJewels)
        {
            var (x, y) = (jewel.Position.X * PxPerCell, jewel.Position.Y * PxPerCell);
            // A jewel that has landed is broken into two pieces, which fade.
            if (jewel.HasLanded)
            {
                var opacity = 2 * (JewelLifetimeSeconds - jewel.AgeSeconds);
                over.DrawStandingSprite("BG_A_Jewel1", fallback: null, x - 8, y - 6, opacity, LargeJewelTint);
                over.DrawStandingSprite("BG_A_Jewel3", fallback: null, x + 18, y - 8, opacity, SmallJewelTint, flip: true);
                continue;
            }
            // The jewel becomes visible after 45 % of its fall. Before that, only its shadow is visible.
            var fallen = (jewel.AgeSeconds / FallSeconds - 0.45f) / 0.55f;
            const float FallHeightPx = 700;
            if (fallen > 0) over.DrawStandingSprite("BG_A_Jewel1", fallback: null, x, y + FallHeightPx * (1 - fallen), tint: LargeJewelTint);
        }
    }

    private void TryAddJewel()
    {
        // The room is an oval, and so is the area around the hero in which the jewels fall.
        var halfRoomSize = new Vector2(6.4f, 5.1f);
        for (var i = 0; i < PositionTriesPerJewel; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * Rand.Gameplay.NextFraction);
            var at = HeroPosition + MaxJewelDistanceToHeroCells * Rand.Gameplay.NextFraction * new Vector2(cos, 0.8f * sin);
            var cell = CellPos.FromPoint(at);
            if (Field.World!.IsSolid(cell.X, cell.Y) || !IsInRoom(at, halfRoomSize) || Vector2.Distance(at, Position) <= 1) continue;
            fallingJewels.Add(new Jewel(at));
            return;
        }
    }

    private sealed class Jewel(Vector2 at)
    {
        public float AgeSeconds;
        public bool HasLanded;
        public Vector2 Position => at;
    }
}
