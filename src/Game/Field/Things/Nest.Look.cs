using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.Field.Things;

// How a living nest breathes, glows and puffs. Offsets are design pixels.
public sealed partial class Nest
{
    private const float ShakeTime = 0.35f, NestPop = 0.6f;
    private const float BeeNestH = 80, BeeNestY = -4, NestBodyY = -10;
    private const float BarWidth = 64, BarHeight = 6, BarY = 79, LabelY = -22, HighLabelY = 99;

    private static readonly Color BeeGold = Color.FromBytes(255, 194, 58), BeeText = Color.FromBytes(255, 220, 122);
    private static readonly Color NestPurple = Color.FromBytes(180, 107, 214), NestText = Color.FromBytes(233, 184, 255);
    private static readonly Color NestBar = Color.FromBytes(213, 140, 255), BarBack = Color.Black.WithAlpha(0.65f);
    private static readonly Color NestGlow = Color.FromBytes(200, 90, 255), NestSporeCol = Color.FromBytes(225, 160, 255);

    private static readonly Vector2 NestHole = new(-3.3f, 16.9f), BeeHole = new(0, 18);

    private static readonly (Vector2 At, float Phase, int Order)[] EggPlaces =
        [(new(9, 32.25f), 0, 4), (new(17, 37.25f), 2.1f, 3), (new(21, 29.5f), 4.2f, 5)];

    private SceneObject? body;
    private SpriteView art = null!, overlay = null!, shadow = null!, barBack = null!, bar = null!;
    /// <summary>A beehive has neither glow nor eggs.</summary>
    private SpriteView? glow;
    private SpriteView[] eggs = [];
    private TextView? label;

    private float white, shake, spore, phase;
    /// <summary>Seconds since the last monster came out.</summary>
    private float pop = 9;

    private float BodyY => Bee ? BeeNestY : NestBodyY;

    protected override void BuildArt(SceneObject root)
    {
        phase = 1.7f * Pos.X + 0.9f * Pos.Y;
        spore = Rand.Looks.NextFloat(0.2f, 0.6f);
        shadow = Shadow(root, 34);
        body = new SceneObject("Body", root) { Position = new Vector2(0, BodyY * Px) };
        if (Bee)
        {
            art = Part(body, "Art", 1, Art("bee-nest"));
            art.Object.Scale = new Vector2(BeeNestH * Px / (art.Sprite?.Size.Y ?? 1));
            overlay = Part(art.Object, "White", 6, art.Sprite);
            overlay.Material = Material.Additive;
        }
        else
        {
            art = Part(body, "Art", 1, Art("nest-body"));
            glow = Part(body, "Glow", 2, Art("nest-glow"));
            eggs = [.. EggPlaces.Select((egg, i) => Part(body, "Egg" + i, egg.Order, Art("nest-egg-" + i)))];
            overlay = Part(body, "White", 6, Art("nest-white"));
        }
        overlay.IsEnabled = false;
        barBack = Bar(root, "HpBg", 7, BarBack);
        barBack.Object.Position = new Vector2(0, BarY * Px);
        barBack.Object.Scale *= new Vector2(BarWidth + 4, BarHeight + 4);
        bar = Bar(root, "HpFill", 8, Bee ? BeeGold : NestBar);
        if (FieldText.Instance == null) return;
        label = FieldText.MakeLabel(root, "", 18, Bee ? BeeText : NestText);
    }

    private static SpriteView Bar(SceneObject root, string name, int order, Color color)
    {
        var made = Part(root, name, order, PixelSprites.White);
        made.Color = color;
        made.Object.Scale = new Vector2(Px) / PixelSprites.White.Size;
        return made;
    }

    private static float Shiver(float by) => Rand.Looks.NextFloat(-by, by);

    /// <param name="dt">The length of this frame.</param>
    /// <param name="wind">How close it is to sending out a monster, 0 to 1.</param>
    private void Draw(float dt, float wind)
    {
        var t = Clock.Time;
        var breath = t.GetWave(2.2f, phase);
        var light = 0.32f + 0.14f * t.GetWave(1.7f, phase);
        if (wind > 0) light = MathF.Max(light, 0.35f + 0.55f * wind);

        var scale = new Vector2(1 - 0.012f * breath, 1 + 0.025f * breath);
        if (pop < NestPop)
        {
            pop += dt;
            var p = Math.Clamp(pop / NestPop, 0, 1);
            var e = MathF.Exp(-6 * p) * MathF.Cos(18 * p);
            light = MathF.Max(light, 0.35f + 0.9f * MathF.Exp(-5 * p));
            scale = new Vector2(1 + 0.09f * e, 1 - 0.13f * e);
        }
        var off = 0f;
        if (shake > 0)
        {
            shake -= dt;
            var s = ShakeTime - MathF.Max(shake, 0);
            scale += new Vector2(0.03f, -0.05f) * MathF.Exp(-12 * s);
            off = 1.25f * MathF.Exp(-10 * s) * MathF.Sin(60 * s);
        }
        if (Bee && wind > 0) off += Shiver(0.9f * wind);

        body!.Scale = scale;
        body.Position = new Vector2(off, BodyY) * Px;
        if (glow != null) glow.Color = NestGlow.WithAlpha(Math.Clamp(light, 0, 1));
        DrawEggs(t, wind);
        overlay.IsEnabled = white > 0;
        DrawBar();
        DrawLabel();

        spore -= dt;
        if (spore > 0) return;
        spore = Rand.Looks.NextFloat(0.25f, 0.6f);
        if (!Bee || Rand.Looks.RollChance(0.4f)) Puff(1, 1, 1);
    }

    /// <summary>Under its feet, or over its bar where a wall would hide it.</summary>
    private void DrawLabel()
    {
        if (label == null) return;
        label.Text = Loc.Get(Bee ? "field_label_hive" : "field_label_nest");
        var covered = GameField.Instance?.World is { } world && FieldDepth.IsBehind(world, Pos);
        label.Object.Position = new Vector2(0, (covered ? HighLabelY : LabelY) * Px);
    }

    private void DrawEggs(Instant t, float wind)
    {
        for (var i = 0; i < eggs.Length; i++)
        {
            var (at, start, _) = EggPlaces[i];
            var l = t.GetWave(3.1f, start + phase);
            eggs[i].Object.Scale = new Vector2(1 - 0.04f * l + 0.1f * wind, 1 + 0.07f * l + 0.1f * wind);
            if (wind > 0) at += new Vector2(Shiver(0.6f * wind), Shiver(0.3f * wind));
            eggs[i].Object.Position = at * Px;
        }
    }

    private void DrawBar()
    {
        // From its name to its bar, which the first blow brings.
        FieldText.KeepClear(new Rect(Pos.X - BarWidth / 2 * Px, Pos.Y + LabelY * Px, BarWidth * Px, (BarY + BarHeight - LabelY) * Px));
        barBack.IsEnabled = bar.IsEnabled = Hp < Max;
        if (!bar.IsEnabled) return;
        var width = Math.Max(Hp, 0) * BarWidth / Max;
        bar.Object.Position = new Vector2((width - BarWidth) / 2, BarY) * Px;
        bar.Object.Scale = new Vector2(width, BarHeight) * Px / PixelSprites.White.Size;
    }

    /// <summary>Spores out of its mouth.</summary>
    /// <param name="n">How many.</param>
    /// <param name="aside">How much faster than usual they spread.</param>
    /// <param name="up">And how much faster they rise.</param>
    private void Puff(int n, float aside = 3, float up = 2.2f)
    {
        if (FieldFx.Instance is not { } fx) return;
        var hole = (Bee ? BeeHole : NestHole) + new Vector2(0, BodyY);
        for (var i = 0; i < n; i++)
        {
            var (sin, cos) = MathF.SinCos(Rand.Looks.NextFloat(0, MathF.Tau));
            var from = hole + new Vector2(cos * Rand.Looks.NextFloat(0, 7), sin * Rand.Looks.NextFloat(0, 3));
            var speed = new Vector2(Shiver(3) * aside, Rand.Looks.NextFloat(7, 12) * up);
            fx.Dot(Pos + from * Px, speed * Px, 0, Rand.Looks.NextFloat(0.8f, 1.4f), Bee ? BeeGold : NestSporeCol, Rand.Looks.RollChance(0.3f) ? 2 : 1);
        }
    }
}
