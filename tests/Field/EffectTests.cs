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
    public void ARingSpriteCanShowOtherParticlesLater()
    {
        Fx.Ring(HeroPosition, 10, 100, 0.1f, Color.White);
        var sprite = FindVisible<SpriteView>(Fx.Object).Single();
        Assert.Equal("RangeRing", sprite.Material?.Name);
        Game.RunSeconds(0.2f);
        Assert.Empty(FindVisible<SpriteView>(Fx.Object));
        Fx.Dot(HeroPosition, default, 0, 1, Color.White, 1);
        Assert.Same(sprite, FindVisible<SpriteView>(Fx.Object).Single());
        Assert.Null(sprite.Material);
        Assert.Equal(5 / CellPx, sprite.Bounds.Width, 0.0001f);
    }

    [Fact]
    public void AllParticlesEndAndMakeNoGarbage()
    {
        Color[] colors = [Color.White, Color.Black];
        var frame = new Sprite("frame", Texture.White, Vector2.Zero, 1);
        Sprite[] frames = [frame, frame, frame];
        Fx.starSprite = frame;
        void All()
        {
            Fx.Burst(HeroPosition, Color.White, 24);
            Fx.Splash(HeroPosition, colors, 10);
            Fx.Chips(HeroPosition, colors, 10);
            Fx.Puff(HeroPosition, 1, 5, Color.White);
            Fx.Rocks(HeroPosition, colors, 5);
            Fx.Ring(HeroPosition, 5, 50, 0.5f, Color.White);
            Fx.SoftRing(HeroPosition, 0.5f);
            Fx.Star(HeroPosition, true);
            Fx.BoneBurst(HeroPosition, frames, 69);
        }
        All();
        Game.RunSeconds(0.9f);
        Assert.Empty(FindVisible<SpriteView>(Fx.Object));
        All();
        Game.RunSeconds(0.9f);
        Assert.Equal(0, Garbage.MeasureAllocatedBytes(Live, first: All));

        static void Live()
        {
            for (var i = 0; i < 54; i++)
            {
                Clock.Advance(1 / 60f);
                SceneTree.RunFrame();
            }
        }
    }

    [Fact]
    public void ABoneBurstEndsAsTallAsAsked()
    {
        var frame = new Sprite("frame", new Texture(2, 4), Vector2.Zero, 2);
        Fx.BoneBurst(HeroPosition, [frame, frame, frame], 69);
        Game.RunSeconds(0.58f);
        var sprite = FindVisible<SpriteView>(Fx.Object).Single();
        Assert.Equal(69 / CellPx, sprite.Bounds.Height, 0.01f);
        Assert.Equal(sprite.Bounds.Height / 2, sprite.Bounds.Width, 0.001f);
    }

    [Fact]
    public void ACriticalNumberStartsTwiceAsLargeAndFadesAtItsEnd()
    {
        FieldText.ShowCrit(HeroPosition, "12!", FieldText.Crit);
        var number = FindVisible<FieldNumber>(FieldText.Instance!.Object).Single();
        Assert.Empty(FindVisible<TextView>(FieldText.Instance.Object));
        var px = Field.FieldCamera!.UnitsPerRefPx;
        Assert.Equal(9 * px, number.PixelSize, 0.001f);
        Game.RunSeconds(0.9f);
        Assert.Equal((4 * px, 1f), (number.PixelSize, number.Color.A));
        Game.RunSeconds(0.2f);
        Assert.InRange(number.Color.A, 0.4f, 0.6f);
        Game.RunSeconds(0.25f);
        Assert.False(number.IsRunning);
        // The objects of the number now show an ordinary text.
        FieldText.Show(HeroPosition, "hard", FieldText.Hard, false, "hard");
        var text = FindVisible<TextView>(FieldText.Instance.Object).Single();
        Assert.Equal((FieldText.Outline, true), (text.Outline, FieldText.Instance.HasTag("hard")));
        Game.RunSeconds(0.81f);
        Assert.False(FieldText.Instance.HasTag("hard"));
    }

    /// <summary>
    /// Numbers must not cover each other, or stand in a row, where 47 and 47 would look like 4747. They must also stay near their enemies.
    /// </summary>
    [Fact]
    public void ManyNumbersAtOnceStayReadable()
    {
        for (var frame = 0; frame < 90; frame++)
        {
            if (frame is 0 or 20 or 40)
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
            // While numbers pop up, they are larger than later.
            if (frame % 20 < 12 && frame < 60) continue;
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
        var icon = new Sprite("icon", new Texture(10, 10), Vector2.Zero, 10);
        FieldText.ShowIcon(HeroPosition, icon, "+3", FieldText.Gold, false);
        Game.RunSeconds(0.3f);
        var text = FindVisible<TextView>(FieldText.Instance!.Object).Single();
        var picture = FindVisible<SpriteView>(text.Object).Single().Bounds;
        var right = text.Object.WorldPosition.X + text.PreferredWidth / 2;
        Assert.Equal(HeroPosition.X, (picture.Left + right) / 2, 0.001f);
        Assert.True(picture.Right < right - text.PreferredWidth);
        Assert.Equal(text.Object.WorldPosition.Y, picture.Center.Y, 0.001f);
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

    /// <summary>Its tag has many letters, but the player sees only one picture.</summary>
    [Fact]
    public void AnInlineImageCountsAsOneLetter()
    {
        FieldText.Show(HeroPosition, TextIcon.Sand + "Sand comes!", FieldText.Gold, big: true, "short");
        Game.RunSeconds(1.25f);
        Assert.False(FieldText.Instance!.HasTag("short"));
    }

    /// <summary>Neither when it appears, nor when the hero walks into it.</summary>
    [Theory]
    [InlineData(2.4f)]
    [InlineData(0.3f)]
    [InlineData(-0.5f)]
    public void ATextNeverCoversTheHero(float below)
    {
        FieldText.Show(HeroPosition - new Vector2(0, below), "Wake all the forest's shrines,\nand sand won't sting!", FieldText.Gold, big: true);
        for (var i = 0; i < 60; i++)
        {
            HeroPosition -= new Vector2(0, 0.04f);
            RunFrames();
            var text = FindVisible<TextView>(FieldText.Instance!.Object).Single().Bounds;
            Assert.False(text.Contains(HeroPosition + new Vector2(0, 0.1f)) || text.Contains(HeroPosition + new Vector2(0, 1.3f)), $"after {i} frames");
        }
    }

    /// <summary>Among many enemies, the hero would be hidden behind the numbers of his own hits.</summary>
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
            var number = FindVisible<FieldNumber>(FieldText.Instance!.Object).Single().Bounds;
            Assert.False(number.Contains(HeroPosition + new Vector2(0, 0.1f)) || number.Contains(HeroPosition + new Vector2(0, 1.3f)), $"after {i} frames");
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
    public void TheHeroPushesANumberAlong()
    {
        FieldText.ShowDamage(HeroPosition + new Vector2(1.2f, 0.7f), "47", FieldText.White, big: true);
        RunFrames(20);
        var number = FindVisible<FieldNumber>(FieldText.Instance!.Object).Single();
        for (var i = 0; i < 30; i++)
        {
            var was = number.Object.WorldPosition;
            HeroPosition += new Vector2(0.05f, 0);
            RunFrames();
            Assert.InRange(Vector2.Distance(was, number.Object.WorldPosition), 0, 0.1f);
        }
        Assert.True(number.Bounds.Left > HeroPosition.X);
    }

    [Fact]
    public void ATextWiderThanTheViewIsWrittenSmaller()
    {
        FieldText.Show(HeroPosition, "Wake every shrine of the whole wide forest, and sand won't sting", FieldText.Gold, big: true);
        RunFrames(20);
        Assert.InRange(FindVisible<TextView>(FieldText.Instance!.Object).Single().PreferredWidth / Field.FieldCamera!.Camera!.View.Width, 0.8f, 0.9f);
    }

    /// <summary>Behind the mission, or behind the button below it, the player couldn't read it.</summary>
    [Fact]
    public void ATextAtTheTopStaysBesideTheDisplay()
    {
        var view = Field.FieldCamera!.Camera!.View;
        var px = view.Width / GameUnits.ReferenceWidth;
        FieldText.Show(new(view.Left, view.Top), "All lit!", FieldText.Gold, big: true);
        RunFrames(20);
        var text = FindVisible<TextView>(FieldText.Instance!.Object).Single();
        var (at, half) = (text.Object.WorldPosition, text.PreferredWidth / 2);
        Assert.InRange((view.Top - at.Y) / px, 310, 400);
        Assert.InRange((at.X - half - view.Left) / px, 100, 130);
    }

    /// <summary>A long text has less room, because the shop's button is in its way.</summary>
    [Theory]
    [InlineData(-1, -2.4f, "Wake all the forest's shrines,\nand sand won't sting!")]
    [InlineData(1, -2.4f, "Wake all the forest's shrines,\nand sand won't sting!")]
    [InlineData(0, 4.2f, "The frost shrine woke up again! 1/2")]
    [InlineData(0, 4.2f, "The frost shrine of the north woke up! 1/2")]
    public void ATextStaysInTheViewWhileTheHeroRuns(int direction, float height, string sentence)
    {
        FieldText.Show(HeroPosition + new Vector2(0, height), sentence, FieldText.Gold, big: true);
        for (var i = 0; i < 70; i++)
        {
            HeroPosition += new Vector2(0.08f * direction, 0);
            RunFrames();
            var (view, text) = (Field.FieldCamera!.Camera!.View, FindVisible<TextView>(FieldText.Instance!.Object).Single().Bounds);
            var px = view.Width / GameUnits.ReferenceWidth;
            Assert.InRange(text.Left, view.Left + 8 * px, text.Right);
            Assert.InRange(text.Right, text.Left, view.Right - 8 * px);
            var button = FieldHud.Instance!.CoveredTopArea.Button * px;
            Assert.False(text.Left < view.Left + button.X && text.Top > view.Top - button.Y, $"behind the button after {i} frames");
        }
    }
}
