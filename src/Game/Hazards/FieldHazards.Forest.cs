using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Hazards;

// Vines that hold whoever steps on them, bushes that burst into spores, cracks that breathe gas.
public sealed partial class FieldHazards
{
    /// <summary>A warning stands on what it warns of.</summary>
    private const float MarkPx = 45;

    private const float VineReach = 42, VineSec = 1.2f, VineRest = 4, ThornSec = 0.12f;
    private const float SwellReach = 130, SporeReach = 110, SwellSec = 0.8f, CloudSec = 2.4f, RegrowSec = 4;
    private const float GasReach = 95, GasCycle = 4.2f, GasWarns = 1.4f, GasFrom = 2, GasTo = 3.8f;

    private static readonly Color VineRing = Color.FromBytes(90, 160, 64, 128), Withered = C("#a58c6f");
    private static readonly Color GasPale = C("#b8e070"), GasDark = C("#5a8a30"), GasStain = Color.FromBytes(138, 200, 80, 87), SporeStain = Color.FromBytes(190, 140, 220, 100);
    private static readonly Color PipOn = C("#9dffb8"), PipOff = C("#2a3a2e");
    private static readonly Color[] GasPuffs = Cols("#8ac850", "#b8e070", "#5a8a30"), GasWisp = Cols("#8ac850");

    private void StepVine(Hz h)
    {
        switch (h.St)
        {
            case "ready" when inReach && Flat(h) < VineReach:
                Turn(h, "grab");
                field!.Hero!.Root(VineSec, RootKind.Vine);
                break;
            case "grab" when h.T > VineSec:
                Turn(h, "wither");
                break;
            case "wither" when h.T > VineRest:
                Turn(h, "ready");
                break;
        }
    }

    private void DrawVine(Hz h)
    {
        if (h.St == "ready") Ring(h.X, h.Y, VineReach, VineRing);
        var (grabs, tint) = (h.St == "grab", h.St == "wither" ? Withered : Color.White);
        if (ThornRiseArt.Frame(grabs ? h.T / ThornSec : 0) is { } thorns)
        {
            Quad(thorns, new Vector2(h.X, h.Y) / CellPx, Vector2.One, tint, grabs ? OrderThing : OrderGround);
            return;
        }
        var size = h.St == "wither" ? 0.82f : 1;
        Quad(mossVine, new Vector2(h.X, h.Y) / CellPx, new Vector2(size, 0.84f * size), tint, OrderGround);
    }

    private void StepSpore(Hz h)
    {
        if (h.Gone) return;
        h.Flash = MathF.Max(h.Flash - dt0, 0);
        switch (h.St)
        {
            case "idle" when inReach && Flat(h) < SwellReach:
                Turn(h, "swell");
                break;
            case "swell" when h.T > SwellSec:
                Turn(h, "cloud");
                PuffPx(h.X, h.Y + 30, SporeBurst, 24, 140, life: 0.7f, spread: 20, soft: true);
                break;
            case "cloud":
                if (inReach && Flat(h) < SporeReach) poison = PoisonSec;
                if (Rand.Looks.RollChance(14 * dt0))
                    Puff1(Around(h.X, 180), Around(h.Y, 90), SporeDust, 10, 15, 1.2f, soft: true);
                if (h.T > CloudSec) Turn(h, "regrow");
                break;
            case "regrow" when h.T > RegrowSec:
                Turn(h, "idle");
                break;
        }
    }

    private void DrawSpore(Hz h)
    {
        if (h.Gone)
        {
            Spr2(mossStump, h.X, h.Y);
            return;
        }
        if (h.Pure != null)
        {
            for (var i = 0; i < h.Max; i++)
                Rect(h.X - 8 * h.Max + 2 + 16 * i, h.Y + 76, 12, 6, i < h.Hp ? PipOn : PipOff, OrderTop);
            if (h.Flash > 0) MossBush(h.X, h.Y, 1.05f, 0.6f, OrderFlash);
        }
        if (h.St == "regrow")
        {
            MossBush(h.X, h.Y, 0.4f + 0.6f * MathF.Min(1, h.T / RegrowSec));
            return;
        }
        ShadowAt(h.X, h.Y, 12);
        if (h.St == "cloud")
        {
            var seen = MathF.Min(1, 4 * MathF.Min(h.T, CloudSec - h.T));
            Glow(h.X, h.Y, 2 * SporeReach, 2 * SporeReach * FY, SporeStain.Fade(seen), OrderBlob);
            MossBush(h.X, h.Y, 0.6f);
            return;
        }
        if (h.St != "swell")
        {
            MossBush(h.X, h.Y, 1);
            return;
        }
        var size = 1 + 0.35f * MathF.Min(1, h.T / SwellSec);
        MossBush(h.X + (Blink(30) ? 2 : -2), h.Y, size);
        WarnMark(h.X, h.Y + 84 * size + MarkPx);
    }

    private void StepGas(Hz h)
    {
        h.P = (stT + h.Off).GetCycleTime(GasCycle);
        if (h.P is > GasFrom and < GasTo)
        {
            if (inReach && Flat(h) < GasReach && Tick("gas", 0.5f)) DotDmg(5);
            if (Rand.Looks.RollChance(18 * dt0)) Puff1(Around(h.X, 120), Around(h.Y, 60), GasPuffs, 20, 25, 1.1f, soft: true);
        }
        else if (h.P < GasWarns && Rand.Looks.RollChance(3 * dt0))
            Puff1(Around(h.X, 30), h.Y + 4, GasWisp, 0, 30, spread: 0, soft: true);
    }

    private void DrawGas(Hz h)
    {
        if (h.P is > GasFrom and < GasTo) Glow(h.X, h.Y, 2 * GasReach, 2 * GasReach * FY, GasStain, OrderBlob);
        Quad(mossFissure, new Vector2(h.X, h.Y) / CellPx, new Vector2(1.4f, 1.15f), Color.White, OrderGround);
        if (h.P is > GasWarns and < GasTo) Ring(h.X, h.Y, GasReach, h.P > GasFrom || Blink(10) ? GasPale : GasDark);
    }

    /// <summary>A new state, from its beginning.</summary>
    private static void Turn(Hz h, string state) => (h.St, h.T) = (state, 0);

    private static float Around(float middle, float width) => middle + (Rand.Looks.NextShare - 0.5f) * width;
}
