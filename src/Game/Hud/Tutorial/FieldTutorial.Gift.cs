using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hero.Lantern;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Motion;
using Lampwarren.Game.World.Light;

namespace Lampwarren.Game.Hud.Tutorial;

// The animation in which the keeper's lantern flies to the hero and the light around him grows.
public sealed partial class FieldTutorial
{
    /// <summary>Size of the lantern while the keeper shows it, in cells.</summary>
    private const float GiftLampSizeAboveTableCells = 0.75f;

    /// <summary>Zoom of the camera before the lantern was given. 0 until then.</summary>
    private float zoomBeforeGift;

    private IEnumerator<Wait> GiveLantern()
    {
        LanternBalance.Give(LanternBalance.Basic);
        if (LanternBalance.Of(LanternBalance.Basic) is not { } lantern) yield break;
        if (HeroGearTable.GetLanternSprite(lantern.Art) is { } picture)
        {
            var lamp = new GiftLamp(game.UnitRoot, picture, lantern.Color);
            yield return Wait.For(FlyToHero(lamp, lantern));
            lamp.Destroy();
            game.FieldCamera?.Look(null);
        }
        LanternBalance.Equip(LanternBalance.Basic);
        FieldFx.Instance?.Burst(HeroPosition + new Vector2(0, 1.6f), lantern.Color, count: 22);
        // The light around the hero grows to the lantern's radius. VigR0 and VigR1 are its inner and outer radius.
        for (var t = 0f; t < 1; t += Clock.DeltaSeconds / 0.9f)
        {
            var progress = UiTween.EaseOut(t);
            FieldDarkness.VigR0 = float.Lerp(LanternBalance.NoneIn, lantern.In, progress);
            FieldDarkness.VigR1 = float.Lerp(LanternBalance.NoneOut, lantern.Out, progress);
            yield return Wait.NextFrame;
        }
        // From now on, the radius depends on the lantern that the hero wears.
        FieldDarkness.VigReset();
        yield return Wait.Seconds(0.3f);
    }

    private IEnumerator<Wait> FlyToHero(GiftLamp lamp, LanternBalance.Lantern lantern)
    {
        var from = game.Camp!.LanternTableSpot + new Vector2(0, 1.1f);
        lamp.Draw(from, 0, rotation: 0, glowOpacity: 0);
        if (game.FieldCamera is { } camera)
        {
            zoomBeforeGift = camera.Zoom;
            camera.ZoomTo(zoomBeforeGift * 1.3f);
            camera.Look(() => lamp.Position);
        }
        FieldFx.Instance?.Burst(from, lantern.Color, count: 18);

        // The lantern grows to a little more than its final size and then shrinks to it (ease-out with overshoot).
        for (var t = 0f; t < 1; t += Clock.DeltaSeconds / 0.35f)
        {
            var progressMinusOne = t - 1;
            var scale = 1 + 2.2f * progressMinusOne * progressMinusOne * progressMinusOne + 1.2f * progressMinusOne * progressMinusOne;
            lamp.Draw(from, GiftLampSizeAboveTableCells * scale, rotation: 0, 0.55f * t);
            yield return Wait.NextFrame;
        }
        // The lantern floats for a moment.
        for (var t = 0f; t < 0.5f; t += Clock.DeltaSeconds)
        {
            var height = new Vector2(0, 0.08f * MathF.Sin(9 * t));
            lamp.Draw(from + height, GiftLampSizeAboveTableCells, rotation: 6 * MathF.Sin(7 * t), glowOpacity: 0.5f + 0.1f * MathF.Sin(12 * t));
            yield return Wait.NextFrame;
        }
        // The lantern flies to the hero in an arc and leaves a trail of sparks.
        var slot = game.Hero!.Object.Get<HeroLantern>();
        var secondsToSpark = 0f;
        for (var t = 0f; t < 1; t += Clock.DeltaSeconds)
        {
            var progress = t * t * (3 - 2 * t);
            var pointOnLine = Vector2.Lerp(from, slot?.Slot ?? HeroPosition + new Vector2(0, 1.6f), progress);
            var arc = new Vector2(0, 1.2f * MathF.Sin(MathF.PI * t));
            var size = float.Lerp(GiftLampSizeAboveTableCells, HeroLantern.Size, progress);
            lamp.Draw(pointOnLine + arc, size, rotation: 15 * MathF.Sin(MathF.Tau * t), glowOpacity: 0.5f);
            secondsToSpark -= Clock.DeltaSeconds;
            if (secondsToSpark <= 0)
            {
                secondsToSpark = 0.06f;
                FieldFx.Instance?.Burst(lamp.Position, lantern.Color, count: 3);
            }
            yield return Wait.NextFrame;
        }
    }
}
