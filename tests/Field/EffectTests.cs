using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hero.Pets;
using Lampwarren.Game.Hud;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Field;

public sealed class EffectTests : FieldTest
{
    private const float CellPx = 86.4f;

    public EffectTests() => OpenField();

    private static FieldFx Fx => FieldFx.Instance!;

    private static List<T> FindVisible<T>(SceneObject root) where T : Component
    {
        var all = new List<T>();
        root.GetAllInSelfOrChildren(all);
        all.RemoveAll(static v => !v.IsRunning);
        return all;
    }

    [Fact]
    public void ASpriteThatWasARingCanBeReusedForOtherParticles()
    {
        Fx.Ring(HeroPosition, startRadiusPx: 10, endRadiusPx: 100, life: 0.1f, Color.White);
        var sprite = FindVisible<SpriteView>(Fx.Object).Single();
        Assert.Equal("RangeRing", sprite.Material?.Name);
        Game.RunSeconds(0.2f);
        Assert.Empty(FindVisible<SpriteView>(Fx.Object));
        // The sprite that showed the ring now shows a dot, which must not be drawn with the ring's material.
        Fx.Dot(HeroPosition, velocity: default, gravity: 0, life: 1, Color.White, artPixels: 1);
        Assert.Same(sprite, FindVisible<SpriteView>(Fx.Object).Single());
        Assert.Null(sprite.Material);
        // The dot is one pixel of the art wide, which covers five design pixels.
        Assert.Equal(5 / CellPx, sprite.Bounds.Width, 0.0001f);
    }

    [Fact]
    public void AllParticlesEndAndMakeNoGarbage()
    {
        Color[] colors = [Color.White, Color.Black];
        var frame = new Sprite("frame", Texture.White, Vector2.Zero, pixelsPerUnit: 1);
        Sprite[] frames = [frame, frame, frame];
        Fx.starSprite = frame;
        void ShowAll()
        {
            Fx.Burst(HeroPosition, Color.White, count: 24);
            Fx.Splash(HeroPosition, colors, count: 10);
            Fx.Chips(HeroPosition, colors, count: 10);
            Fx.Puff(HeroPosition, size: 1, count: 5, Color.White);
            Fx.Rocks(HeroPosition, colors, count: 5);
            Fx.Ring(HeroPosition, startRadiusPx: 5, endRadiusPx: 50, life: 0.5f, Color.White);
            Fx.SoftRing(HeroPosition, life: 0.5f);
            Fx.Star(HeroPosition, big: true);
            Fx.BoneBurst(HeroPosition, frames, heightPx: 69);
        }
        ShowAll();
        Game.RunSeconds(0.9f);
        Assert.Empty(FindVisible<SpriteView>(Fx.Object));
        // From the second time on, all objects exist already. Measure only the frames after ShowAll.
        ShowAll();
        Game.RunSeconds(0.9f);
        Assert.Equal(0, Garbage.MeasureAllocatedBytes(RunUntilTheyEnd, first: ShowAll));
        static void RunUntilTheyEnd()
        {
            // This takes 0.9 seconds, as above. It calls the engine directly, so that only the memory that the game allocates is measured.
            for (var i = 0; i < 54; i++)
            {
                Clock.Advance(1 / 60f);
                SceneTree.RunFrame();
            }
        }
    }

    [Fact]
    public void TheLastSpriteOfABoneBurstGrowsToTheRequestedHeight()
    {
        var frame = new Sprite("frame", new Texture(2, 4), Vector2.Zero, pixelsPerUnit: 2);
        Fx.BoneBurst(HeroPosition, [frame, frame, frame], heightPx: 69);
        // The effect lasts 0.6 seconds. This is just before its end.
        Game.RunSeconds(0.58f);
        var sprite = FindVisible<SpriteView>(Fx.Object).Single();
        Assert.Equal(69 / CellPx, sprite.Bounds.Height, 0.01f);
        // It keeps the proportions of its texture, which is twice as tall as wide.
        Assert.Equal(sprite.Bounds.Height / 2, sprite.Bounds.Width, 0.001f);
    }

    [Fact]
    public void ACriticalDamageNumberStartsTwiceAsLargeAndFadesAtItsEnd()
    {
        FieldText.ShowCrit(HeroPosition, "12!", FieldText.Crit);
        var number = FindVisible<FieldNumber>(FieldText.Instance!.Object).Single();
        Assert.Empty(FindVisible<TextView>(FieldText.Instance.Object));
        // A pixel of the digits is 4.3 design pixels large, rounded to 4. At first it is twice as large, rounded to 9.
        var cellsPerPx = Field.FieldCamera!.UnitsPerRefPx;
        Assert.Equal(9 * cellsPerPx, number.CellsPerDigitPx, 0.001f);
        Game.RunSeconds(0.9f);
        Assert.Equal((4 * cellsPerPx, 1f), (number.CellsPerDigitPx, number.Color.A));
        // It's fading after 1.1 seconds, and has disappeared after 1.35.
        Game.RunSeconds(0.2f);
        Assert.InRange(number.Color.A, 0.4f, 0.6f);
        Game.RunSeconds(0.25f);
        Assert.False(number.IsRunning);

        // The next text reuses the scene objects of the number. It must still look like an ordinary text, and end after 0.8 seconds.
        FieldText.Show(HeroPosition, "hard", FieldText.Hard, big: false, tag: "hard");
        var text = FindVisible<TextView>(FieldText.Instance.Object).Single();
        Assert.Equal((FieldText.Outline, true), (text.Outline, FieldText.Instance.HasTag("hard")));
        Game.RunSeconds(0.81f);
        Assert.False(FieldText.Instance.HasTag("hard"));
    }

    /// <summary>Numbers must not cover each other, or stand in a row, where 47 and 47 would look like 4747. They must stay near their enemies.</summary>
    [Fact]
    public void ManyDamageNumbersAtOnceStayReadable()
    {
        for (var frame = 0; frame < 90; frame++)
        {
            // In the frames 0, 20 and 40, the hero hits six enemies around him and is hit himself.
            var framesSinceHits = frame < 60 ? frame % 20 : frame - 40;
            if (framesSinceHits == 0)
            {
                for (var i = 0; i < 6; i++)
                {
                    var enemy = HeroPosition + 1.1f * new Vector2(MathF.Cos(i), MathF.Sin(i));
                    if (i % 3 == 1) FieldText.ShowCrit(enemy, "146!", FieldText.Crit);
                    else FieldText.ShowDamage(enemy, "47", FieldText.White, big: i % 3 == 2);
                }
                FieldText.Show(HeroPosition + new Vector2(0, 1.8f), "-12", FieldText.HeroHurt, big: false);
            }
            RunFrames();
            // While numbers pop up, they are larger than later and may touch.
            if (framesSinceHits < 12) continue;
            var numbers = FindVisible<FieldNumber>(FieldText.Instance!.Object);
            Assert.InRange(numbers.Max(static n => Vector2.Distance(n.Object.WorldPosition, HeroPosition)), 0, 4.2f);
            foreach (var one in numbers)
                foreach (var other in numbers)
                    Assert.True(one == other || !one.Bounds.Overlaps(other.Bounds.Grow(-0.02f)), $"{one.Text} and {other.Text} after {frame} frames");
        }
    }

    [Fact]
    public void IconAndTextAreCentredTogether()
    {
        var icon = new Sprite("icon", new Texture(10, 10), Vector2.Zero, pixelsPerUnit: 10);
        FieldText.ShowIcon(HeroPosition, icon, "+3", FieldText.Gold, big: false);
        Game.RunSeconds(0.3f);
        var text = FindVisible<TextView>(FieldText.Instance!.Object).Single();
        var iconArea = FindVisible<SpriteView>(text.Object).Single().Bounds;
        var textRight = text.Object.WorldPosition.X + text.PreferredWidth / 2;
        var textLeft = textRight - text.PreferredWidth;
        Assert.Equal(HeroPosition.X, (iconArea.Left + textRight) / 2, 0.001f);
        Assert.True(iconArea.Right < textLeft);
        Assert.Equal(text.Object.WorldPosition.Y, iconArea.Center.Y, 0.001f);
    }

    [Fact]
    public void ATextAtTheEdgeMovesIntoTheView()
    {
        const string Sentence = "Somebody over there has much to tell";
        var view = Field.FieldCamera!.Camera!.View;
        FieldText.Show(new(view.Right, HeroPosition.Y), Sentence, FieldText.Gold, big: true, "edge");
        FieldText.Show(new(view.Right + 9, HeroPosition.Y), Sentence, FieldText.Gold, big: true, "far");
        Game.RunSeconds(1.3f);
        Assert.True(FieldText.Instance!.HasTag("edge"));
        var texts = FindVisible<TextView>(FieldText.Instance.Object).OrderBy(static t => t.Object.WorldPosition.X).ToArray();
        Assert.InRange(texts[0].Object.WorldPosition.X + texts[0].PreferredWidth / 2, view.Center.X, view.Right);
        // A text that is far away stays outside the view.
        Assert.True(texts[1].Object.WorldPosition.X - texts[1].PreferredWidth / 2 > view.Right);
    }

    /// <summary>Long texts are shown for longer. An image is written as a tag of many letters, which must not all count.</summary>
    [Fact]
    public void AnInlineImageAddsTheDisplayTimeOfOneLetter()
    {
        FieldText.Show(HeroPosition, TextIcon.Sand + "Sand comes!", FieldText.Gold, big: true, "short");
        Game.RunSeconds(1.25f);
        Assert.False(FieldText.Instance!.HasTag("short"));
    }

    /// <summary>The text must stay off the hero when it appears, and also when he walks down to it.</summary>
    [Theory]
    [InlineData(2.4f)]
    [InlineData(0.3f)]
    [InlineData(-0.5f)]
    public void ATextNeverCoversTheHero(float cellsBelowHero)
    {
        FieldText.Show(HeroPosition - new Vector2(0, cellsBelowHero), "Wake all the forest's shrines,\nand sand won't sting!", FieldText.Gold, big: true);
        for (var i = 0; i < 60; i++)
        {
            HeroPosition -= new Vector2(0, 0.04f);
            RunFrames();
            AssertHeroIsVisible(FindVisible<TextView>(FieldText.Instance!.Object).Single().Bounds, frame: i);
        }
    }

    /// <summary>Numbers give way to the hero. Otherwise, those of his own hits would hide him among many enemies.</summary>
    [Theory]
    [InlineData(0, 1.1f)]
    [InlineData(0.9f, 0.9f)]
    [InlineData(0.2f, -0.3f)]
    public void ADamageNumberNeverCoversTheHero(float x, float y)
    {
        FieldText.ShowCrit(HeroPosition + new Vector2(x, y), "1100!", FieldText.Crit);
        for (var i = 0; i < 60; i++)
        {
            RunFrames();
            AssertHeroIsVisible(FindVisible<FieldNumber>(FieldText.Instance!.Object).Single().Bounds, frame: i);
        }
    }

    [Fact]
    public void AHiddenHeroDoesNotPushTextsAway()
    {
        HeroPets.Hidden = true;
        FieldText.Show(HeroPosition + new Vector2(0, 0.4f), "Spirit fire 3/3", FieldText.Gold, big: true);
        RunFrames();
        Assert.Equal(HeroPosition.Y + 0.4f, FindVisible<TextView>(FieldText.Instance!.Object).Single().Object.WorldPosition.Y, 0.1f);
    }

    [Fact]
    public void AWalkingHeroPushesDamageNumbersAhead()
    {
        // The damage number of an enemy is to the right of the hero, who walks towards it.
        FieldText.ShowDamage(HeroPosition + new Vector2(1.2f, 0.7f), "47", FieldText.White, big: true);
        RunFrames(20);
        var number = FindVisible<FieldNumber>(FieldText.Instance!.Object).Single();
        for (var i = 0; i < 30; i++)
        {
            var previousPosition = number.Object.WorldPosition;
            HeroPosition += new Vector2(0.05f, 0);
            RunFrames();
            // The number never jumps.
            Assert.InRange(Vector2.Distance(previousPosition, number.Object.WorldPosition), 0, 0.1f);
        }
        Assert.True(number.Bounds.Left > HeroPosition.X);
    }

    [Fact]
    public void ATextWiderThanTheViewIsWrittenSmaller()
    {
        FieldText.Show(HeroPosition, "Wake every shrine of the whole wide forest, and sand won't sting", FieldText.Gold, big: true);
        RunFrames(20);
        var text = FindVisible<TextView>(FieldText.Instance!.Object).Single();
        Assert.InRange(text.PreferredWidth / Field.FieldCamera!.Camera!.View.Width, 0.8f, 0.9f);
    }

    /// <summary>The corner is covered by the mission panel and, below it, the shop button. The player couldn't read a text behind them.</summary>
    [Fact]
    public void ATextInTheUpperLeftCornerMovesBesideTheShopButton()
    {
        var view = Field.FieldCamera!.Camera!.View;
        var cellsPerPx = view.Width / GameUnits.ReferenceWidth;
        FieldText.Show(new(view.Left, view.Top), "All lit!", FieldText.Gold, big: true);
        RunFrames(20);
        var text = FindVisible<TextView>(FieldText.Instance!.Object).Single();
        var textLeft = text.Object.WorldPosition.X - text.PreferredWidth / 2;
        // The text is just below the mission panel and just to the right of the button. Distances from the corner are in design pixels.
        Assert.InRange((view.Top - text.Object.WorldPosition.Y) / cellsPerPx, 310, 400);
        Assert.InRange((textLeft - view.Left) / cellsPerPx, 100, 130);
    }

    /// <summary>Near the top of the view, a text has less room than elsewhere, because the shop's button is to the left of it.</summary>
    [Theory]
    [InlineData(-1, -2.4f, "Wake all the forest's shrines,\nand sand won't sting!")]
    [InlineData(1, -2.4f, "Wake all the forest's shrines,\nand sand won't sting!")]
    [InlineData(0, 4.2f, "The frost shrine woke up again! 1/2")]
    [InlineData(0, 4.2f, "The frost shrine of the north woke up! 1/2")]
    public void ATextStaysInTheViewWhileTheHeroRuns(int direction, float cellsAboveHero, string sentence)
    {
        FieldText.Show(HeroPosition + new Vector2(0, cellsAboveHero), sentence, FieldText.Gold, big: true);
        for (var i = 0; i < 70; i++)
        {
            HeroPosition += new Vector2(0.08f * direction, 0);
            RunFrames();
            var (view, text) = (Field.FieldCamera!.Camera!.View, FindVisible<TextView>(FieldText.Instance!.Object).Single().Bounds);
            var cellsPerPx = view.Width / GameUnits.ReferenceWidth;
            // Both ends of the text are at least eight design pixels inside the view.
            var margin = 8 * cellsPerPx;
            Assert.InRange(text.Left, view.Left + margin, text.Right);
            Assert.InRange(text.Right, text.Left, view.Right - margin);
            // Distance of the button's lower right corner from the upper left corner of the view.
            var buttonCorner = FieldHud.Instance!.CoveredTopArea.Button * cellsPerPx;
            var isBehindButton = text.Left < view.Left + buttonCorner.X && text.Top > view.Top - buttonCorner.Y;
            Assert.False(isBehindButton, $"behind the button after {i} frames");
        }
    }

    private static void AssertHeroIsVisible(Rect text, int frame)
    {
        Vector2 feet = HeroPosition + new Vector2(0, 0.1f), head = HeroPosition + new Vector2(0, 1.3f);
        Assert.False(text.Contains(feet) || text.Contains(head), $"after {frame} frames");
    }
}
