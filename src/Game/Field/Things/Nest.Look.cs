/*
 * Builds the sprites of a nest or beehive and animates them while it lives. CreateSprites has to
 * run first, because UpdateSprites relies on the body made there. Step calls UpdateSprites for a
 * living nest whose cell isn't hidden; Hit and SpawnMonster start the timers that it turns into
 * shaking, flashing and wobbling. When the nest is dead, AnimateDeath takes over the same sprites
 * and UpdateSprites is no longer called.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.Field.Things;

// How a living nest looks: it breathes, glows and emits spores. Sizes and offsets are in design pixels.
public sealed partial class Nest
{
    private const float ShakeSeconds = 0.35f, SpawnWobbleSeconds = 0.6f;
    private const float BeehiveHeightPx = 80, BeehiveYPx = -4, NestYPx = -10;
    private const float HealthBarWidthPx = 64, HealthBarHeightPx = 6, HealthBarYPx = 79, NameYPx = -22, RaisedNameYPx = 99;

    private static readonly Color BeehiveGold = Color.FromBytes(255, 194, 58), BeeTextColor = Color.FromBytes(255, 220, 122);
    private static readonly Color NestPurple = Color.FromBytes(180, 107, 214), NestTextColor = Color.FromBytes(233, 184, 255);
    private static readonly Color NestHealthColor = Color.FromBytes(213, 140, 255), HealthBarBackColor = Color.Black.WithAlpha(0.65f);
    private static readonly Color NestGlowColor = Color.FromBytes(200, 90, 255), NestSporeColor = Color.FromBytes(225, 160, 255);

    private static readonly Vector2 NestOpeningOffsetPx = new(-3.3f, 16.9f), BeehiveOpeningOffsetPx = new(0, 18);

    /// <summary>
    /// At is measured from the body, and Order puts the eggs between the glow (2) and the white
    /// overlay (6). The index links an entry to its sprite "nest-egg-" + index and to its place in
    /// eggs and eggVelocities, so a new entry needs a sprite too.
    /// </summary>
    private static readonly (Vector2 At, float Phase, int Order)[] EggPlaces =
        [(new(9, 32.25f), 0, 4), (new(17, 37.25f), 2.1f, 3), (new(21, 29.5f), 4.2f, 5)];

    private SceneObject? body;
    private SpriteView art = null!, whiteOverlay = null!, shadow = null!, healthBarBack = null!, healthBar = null!;
    /// <summary>Null for a beehive, which has neither a glow nor eggs.</summary>
    private SpriteView? glow;
    /// <summary>
    /// Stays empty for a beehive, so that the loops over eggs do nothing there.
    /// </summary>
    private SpriteView[] eggs = [];
    private TextView? label;

    /// <summary>
    /// Hit sets flashStrength to 1, and Step lowers it by 6 per second, so a flash lasts about 0.17
    /// seconds.
    /// </summary>
    private float flashStrength, shakeTimeLeft, timeToNextSpore, animationPhase;
    /// <summary>Seconds since the last monster came out. It starts high, because none has come out yet.</summary>
    private float timeSinceLastMonster = 9;

    private float BodyYPx => IsBeehive ? BeehiveYPx : NestYPx;

    /// <summary>
    /// Bee must have its final value before this runs, because the choice of sprites isn't repeated
    /// later.
    /// </summary>
    protected override void CreateSprites(SceneObject root)
    {
        // Neighbouring nests have different phases, so that they don't breathe alike.
        animationPhase = 1.7f * Pos.X + 0.9f * Pos.Y;
        timeToNextSpore = Rand.Visuals.NextFloat(0.2f, 0.6f);
        shadow = AddShadow(root, radius: 34);
        // The shadow, health bar and label hang on the root instead of the body, so breathing and
        // shaking don't distort them.
        body = new SceneObject("Body", root) { Position = new Vector2(0, BodyYPx * CellsPerPx) };
        if (IsBeehive)
        {
            art = AddPart(body, "Art", order: 1, FindSprite("bee-nest"));
            // Scales the picture evenly to a height of 80 design pixels, whatever the sprite's own
            // size. The overlay below is a child of the art and inherits this scale.
            art.Object.Scale = new Vector2(BeehiveHeightPx * CellsPerPx / (art.Sprite?.Size.Y ?? 1));
            whiteOverlay = AddPart(art.Object, "White", order: 6, art.Sprite);
            // The overlay has the same picture as the art, so only adding its light makes a
            // visible flash.
            whiteOverlay.Material = Material.Additive;
        }
        else
        {
            art = AddPart(body, "Art", order: 1, FindSprite("nest-body"));
            glow = AddPart(body, "Glow", order: 2, FindSprite("nest-glow"));
            eggs = [.. EggPlaces.Select((egg, i) => AddPart(body, "Egg" + i, egg.Order, FindSprite("nest-egg-" + i)))];
            whiteOverlay = AddPart(body, "White", order: 6, FindSprite("nest-white"));
        }
        whiteOverlay.IsEnabled = false;
        healthBarBack = CreateHealthBar(root, "HpBg", order: 7, HealthBarBackColor);
        healthBarBack.Object.Position = new Vector2(0, HealthBarYPx * CellsPerPx);
        // CreateHealthBar has set the scale to one design pixel, so multiplying gives 68 by 10
        // pixels, a little more than the bar in front.
        healthBarBack.Object.Scale *= new Vector2(HealthBarWidthPx + 4, HealthBarHeightPx + 4);
        healthBar = CreateHealthBar(root, "HpFill", order: 8, IsBeehive ? BeehiveGold : NestHealthColor);
        // Without FieldText the label stays null, so sprites that don't need it must be made
        // before this line.
        if (FieldText.Instance == null) return;
        label = FieldText.MakeLabel(root, "", sizePx: 18, IsBeehive ? BeeTextColor : NestTextColor);
    }

    private static SpriteView CreateHealthBar(SceneObject root, string name, int order, Color color)
    {
        var made = AddPart(root, name, order, PixelSprites.White);
        made.Color = color;
        made.Object.Scale = new Vector2(CellsPerPx) / PixelSprites.White.Size;
        return made;
    }

    private static float GetRandomOffset(float max) => Rand.Visuals.NextFloat(-max, max);

    /// <param name="warningProgress">Goes from 0 to 1 while the nest warns that a monster will come out.</param>
    private void UpdateSprites(float dt, float warningProgress)
    {
        var time = Clock.Time;
        // The nest seems to breathe. Its glow pulses, and is stronger before a monster comes out.
        var breath = time.GetWave(radiansPerSecond: 2.2f, offset: animationPhase);
        var light = 0.32f + 0.14f * time.GetWave(radiansPerSecond: 1.7f, offset: animationPhase);
        // The warning raises the light from 0.35 to 0.9, for example 0.625 halfway. The maximum
        // keeps it from falling below the idle pulse.
        if (warningProgress > 0) light = MathF.Max(light, 0.35f + 0.55f * warningProgress);

        var scale = new Vector2(1 - 0.012f * breath, 1 + 0.025f * breath);
        // SpawnMonster sets the timer to 0. It advances only in here, so it stops just past 0.6
        // until the next monster.
        if (timeSinceLastMonster < SpawnWobbleSeconds)
        {
            // A monster has just come out: the nest wobbles and flashes.
            timeSinceLastMonster += dt;
            var progress = Math.Clamp(timeSinceLastMonster / SpawnWobbleSeconds, 0, 1);
            // The wobble starts at 1, which makes the nest 9% wider and 13% lower, and has faded
            // to under 0.003 at the end, so breathing resumes without a visible jump.
            var wobble = MathF.Exp(-6 * progress) * MathF.Cos(18 * progress);
            // Starts at 1.25, which the clamp below cuts to 1, so the glow stays at full strength
            // for a moment.
            light = MathF.Max(light, 0.35f + 0.9f * MathF.Exp(-5 * progress));
            scale = new Vector2(1 + 0.09f * wobble, 1 - 0.13f * wobble);
        }
        var sideways = 0f;
        if (shakeTimeLeft > 0)
        {
            // The hero has just hit the nest.
            shakeTimeLeft -= dt;
            // Turns the time left into time passed: 0.25 left means 0.1 since the hit. A new hit
            // restarts the shake, because it refills shakeTimeLeft.
            var timeSinceHit = ShakeSeconds - MathF.Max(shakeTimeLeft, 0);
            scale += new Vector2(0.03f, -0.05f) * MathF.Exp(-12 * timeSinceHit);
            // The sine starts at 0, so the body leaves its place smoothly; after 0.35 seconds the
            // swing is below 0.04 pixels.
            sideways = 1.25f * MathF.Exp(-10 * timeSinceHit) * MathF.Sin(60 * timeSinceHit);
        }
        // A beehive has no glow or eggs to show the warning, so its whole body trembles instead,
        // by up to 0.9 pixels.
        if (IsBeehive && warningProgress > 0) sideways += GetRandomOffset(0.9f * warningProgress);

        body!.Scale = scale;
        // Set anew from the resting place in each step, so that shaking never adds up to a drift.
        body.Position = new Vector2(sideways, BodyYPx) * CellsPerPx;
        if (glow != null) glow.Color = NestGlowColor.WithAlpha(Math.Clamp(light, 0, 1));
        UpdateEggs(time, warningProgress);
        whiteOverlay.IsEnabled = flashStrength > 0;
        KeepNumbersOffHealthBar();
        UpdateHealthBar();
        UpdateLabel();

        timeToNextSpore -= dt;
        // Everything after this return runs only when a spore is due, so work needed in each step
        // belongs above it.
        if (timeToNextSpore > 0) return;
        timeToNextSpore = Rand.Visuals.NextFloat(0.25f, 0.6f);
        if (!IsBeehive || Rand.Visuals.RollChance(0.4f)) EmitSpores(count: 1, sidewaysSpeedFactor: 1, upwardsSpeedFactor: 1);
    }

    private void UpdateLabel()
    {
        // The name is under the nest, or above its health bar when a wall would hide it there.
        if (label == null) return;
        label.Text = Loc.Get(IsBeehive ? "field_label_hive" : "field_label_nest");
        // Without a world the nest counts as uncovered, and the name stays below it.
        var covered = GameField.Instance?.World is { } world && FieldDepth.IsBehindWall(world, Pos);
        label.Object.Position = new Vector2(0, (covered ? RaisedNameYPx : NameYPx) * CellsPerPx);
    }

    private void UpdateEggs(Instant time, float warningProgress)
    {
        for (var i = 0; i < eggs.Length; i++)
        {
            var (position, eggPhase, _) = EggPlaces[i];
            var pulse = time.GetWave(radiansPerSecond: 3.1f, offset: eggPhase + animationPhase);
            eggs[i].Object.Scale = new Vector2(1 - 0.04f * pulse + 0.1f * warningProgress, 1 + 0.07f * pulse + 0.1f * warningProgress);
            // position is a copy, so the trembling starts from the resting place each time and
            // leaves the shared EggPlaces unchanged.
            if (warningProgress > 0) position += new Vector2(GetRandomOffset(0.6f * warningProgress), GetRandomOffset(0.3f * warningProgress));
            eggs[i].Object.Position = position * CellsPerPx;
        }
    }

    /// <summary>Keeps damage numbers away from the area between the nest's name and its health bar.</summary>
    private void KeepNumbersOffHealthBar() => FieldText.KeepNumbersAway(new Rect(
        Pos.X - HealthBarWidthPx / 2 * CellsPerPx, Pos.Y + NameYPx * CellsPerPx,
        HealthBarWidthPx * CellsPerPx, (HealthBarYPx + HealthBarHeightPx - NameYPx) * CellsPerPx));

    private void UpdateHealthBar()
    {
        // The health bar appears after the first hit.
        healthBarBack.IsEnabled = healthBar.IsEnabled = Hp < Max;
        if (!healthBar.IsEnabled) return;
        // The width constant is a float, so nothing is lost to integer division: 45 of 90 hit
        // points give 32 pixels.
        var width = Math.Max(Hp, 0) * HealthBarWidthPx / Max;
        // Moves the middle of the bar so that its left end stays fixed: a width of 32 is centred
        // at -16 and reaches from -32 to 0.
        healthBar.Object.Position = new Vector2((width - HealthBarWidthPx) / 2, HealthBarYPx) * CellsPerPx;
        healthBar.Object.Scale = new Vector2(width, HealthBarHeightPx) * CellsPerPx / PixelSprites.White.Size;
    }

    /// <summary>
    /// The default factors are for the bursts when a monster comes out or the nest breaks; the idle
    /// spores pass 1 and drift more slowly.
    /// </summary>
    private void EmitSpores(int count, float sidewaysSpeedFactor = 3, float upwardsSpeedFactor = 2.2f)
    {
        if (FieldFx.Instance is not { } fx) return;
        var opening = (IsBeehive ? BeehiveOpeningOffsetPx : NestOpeningOffsetPx) + new Vector2(0, BodyYPx);
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(Rand.Visuals.NextFloat(0, MathF.Tau));
            // Spreads the starting points over a flat ellipse around the opening, up to 7 pixels
            // sideways and 3 up or down.
            var from = opening + new Vector2(cos * Rand.Visuals.NextFloat(0, 7), sin * Rand.Visuals.NextFloat(0, 3));
            var velocity = new Vector2(GetRandomOffset(3) * sidewaysSpeedFactor, Rand.Visuals.NextFloat(7, 12) * upwardsSpeedFactor);
            var lifetime = Rand.Visuals.NextFloat(0.8f, 1.4f);
            fx.Dot(Pos + from * CellsPerPx, velocity * CellsPerPx, gravity: 0, lifetime, IsBeehive ? BeehiveGold : NestSporeColor,
                artPixels: Rand.Visuals.RollChance(0.3f) ? 2 : 1);
        }
    }
}
