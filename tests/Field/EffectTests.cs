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
    private const float Px = 86.4f;

    public EffectTests() => OpenField();

    private static FieldFx Fx => FieldFx.Instance!;

    private static List<T> Shown<T>(SceneObject root) where T : Component
    {
        var all = new List<T>();
        root.GetAllInSelfOrChildren(all);
        all.RemoveAll(static v => !v.IsRunning);
        return all;
    }

    [Fact]
    public void ARingLeavesAnOrdinarySpriteForTheNextParticle()
    {
        Fx.Ring(HeroPosition, 10, 100, 0.1f, Color.White);
        var sprite = Shown<SpriteView>(Fx.Object).Single();
        Assert.Equal("RangeRing", sprite.Material?.Name);
        Game.RunSeconds(0.2f);
        Assert.Empty(Shown<SpriteView>(Fx.Object));
        Fx.Dot(HeroPosition, default, 0, 1, Color.White, 1);
        Assert.Same(sprite, Shown<SpriteView>(Fx.Object).Single());
        Assert.Null(sprite.Material);
        Assert.Equal(5 / Px, sprite.Bounds.Width, 0.0001f);
    }

    [Fact]
    public void EveryKindEndsAndMakesNoGarbageOnItsWay()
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
        Assert.Empty(Shown<SpriteView>(Fx.Object));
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
        var sprite = Shown<SpriteView>(Fx.Object).Single();
        Assert.Equal(69 / Px, sprite.Bounds.Height, 0.01f);
        Assert.Equal(sprite.Bounds.Height / 2, sprite.Bounds.Width, 0.001f);
    }

    [Fact]
    public void ACriticalNumberStartsTwiceAsLargeAndFadesAtItsEnd()
    {
        FieldText.ShowCrit(HeroPosition, "12!", FieldText.Crit);
        var number = Shown<FieldNumber>(FieldText.Instance!.Object).Single();
        Assert.Empty(Shown<TextView>(FieldText.Instance.Object));
        var px = Field.FieldCamera!.UnitsPerRefPx;
        Assert.Equal(9 * px, number.Dot, 0.001f);
        Game.RunSeconds(0.9f);
        Assert.Equal((4 * px, 1f), (number.Dot, number.Color.A));
        Game.RunSeconds(0.2f);
        Assert.InRange(number.Color.A, 0.4f, 0.6f);
        Game.RunSeconds(0.25f);
        Assert.False(number.IsRunning);
        // The next one is an ordinary text again.
        FieldText.Show(HeroPosition, "hard", FieldText.Hard, false, "hard");
        var text = Shown<TextView>(FieldText.Instance.Object).Single();
        Assert.Equal((FieldText.Outline, true), (text.Outline, FieldText.Instance.HasTag("hard")));
        Game.RunSeconds(0.81f);
        Assert.False(FieldText.Instance.HasTag("hard"));
    }

    /// <summary>Neither on each other nor in a row, where 47 and 47 would be 4747, nor so far away that nobody knows whose it is.</summary>
    [Fact]
    public void EachNumberOfACrowdCanBeRead()
    {
        for (var frame = 0; frame < 90; frame++)
        {
            if (frame is 0 or 20 or 40)
            {
                for (var i = 0; i < 6; i++)
                {
                    var foe = HeroPosition + 1.1f * new Vector2(MathF.Cos(i), MathF.Sin(i));
                    if (i % 3 == 1) FieldText.ShowCrit(foe, "146!", FieldText.Crit);
                    else FieldText.ShowDamage(foe, "47", FieldText.White, big: i % 3 == 2);
                }
                FieldText.Show(HeroPosition + new Vector2(0, 1.8f), "-12", FieldText.HeroHurt, big: false);
            }
            RunFrames();
            // They leap up larger than they are.
            if (frame % 20 < 12 && frame < 60) continue;
            var numbers = Shown<FieldNumber>(FieldText.Instance!.Object);
            Assert.InRange(numbers.Max(static n => Vector2.Distance(n.Object.WorldPosition, HeroPosition)), 0, 4.2f);
            foreach (var one in numbers)
                foreach (var other in numbers)
                    Assert.True(one == other || !one.Bounds.Overlaps(other.Bounds.Grow(-0.02f)), $"{one.Text} and {other.Text} after {frame} frames");
        }
    }

    [Fact]
    public void PictureAndTextStandAsOneRow()
    {
        var icon = new Sprite("icon", new Texture(10, 10), Vector2.Zero, 10);
        FieldText.ShowIcon(HeroPosition, icon, "+3", FieldText.Gold, false);
        Game.RunSeconds(0.3f);
        var text = Shown<TextView>(FieldText.Instance!.Object).Single();
        var picture = Shown<SpriteView>(text.Object).Single().Bounds;
        var right = text.Object.WorldPosition.X + text.PreferredWidth / 2;
        Assert.Equal(HeroPosition.X, (picture.Left + right) / 2, 0.001f);
        Assert.True(picture.Right < right - text.PreferredWidth);
        Assert.Equal(text.Object.WorldPosition.Y, picture.Center.Y, 0.001f);
    }

    [Fact]
    public void ASentenceAtTheEdgeOfTheViewCanBeReadWhole()
    {
        const string Sentence = "Somebody over there has much to tell";
        var view = Field.FieldCamera!.Camera!.View;
        FieldText.Show(new(view.Right, HeroPosition.Y), Sentence, FieldText.Gold, big: true, "edge");
        FieldText.Show(new(view.Right + 9, HeroPosition.Y), Sentence, FieldText.Gold, big: true, "far");
        Game.RunSeconds(1.3f);
        Assert.True(FieldText.Instance!.HasTag("edge"));
        var texts = Shown<TextView>(FieldText.Instance.Object).OrderBy(static t => t.Object.WorldPosition.X).ToArray();
        Assert.InRange(texts[0].Object.WorldPosition.X + texts[0].PreferredWidth / 2, view.Center.X, view.Right);
        // What is far away isn't heard.
        Assert.True(texts[1].Object.WorldPosition.X - texts[1].PreferredWidth / 2 > view.Right);
    }

    /// <summary>A picture in front is no letter more than one.</summary>
    [Fact]
    public void ASentenceStaysForAsLongAsItsLettersTakeToRead()
    {
        FieldText.Show(HeroPosition, TextIcon.Sand + "Sand comes!", FieldText.Gold, big: true, "short");
        Game.RunSeconds(1.25f);
        Assert.False(FieldText.Instance!.HasTag("short"));
    }

    /// <summary>Neither where it is said, nor when he walks into it.</summary>
    [Theory]
    [InlineData(2.4f)]
    [InlineData(0.3f)]
    [InlineData(-0.5f)]
    public void ASentenceNeverCoversTheHero(float below)
    {
        FieldText.Show(HeroPosition - new Vector2(0, below), "Wake all the forest's shrines,\nand sand won't sting!", FieldText.Gold, big: true);
        for (var i = 0; i < 60; i++)
        {
            HeroPosition -= new Vector2(0, 0.04f);
            RunFrames();
            var text = Shown<TextView>(FieldText.Instance!.Object).Single().Bounds;
            Assert.False(text.Contains(HeroPosition + new Vector2(0, 0.1f)) || text.Contains(HeroPosition + new Vector2(0, 1.3f)), $"after {i} frames");
        }
    }

    /// <summary>In a crowd he would be lost behind what his own blows cost.</summary>
    [Theory]
    [InlineData(0, 1.1f)]
    [InlineData(0.9f, 0.9f)]
    [InlineData(0.2f, -0.3f)]
    public void TheNumberOfABlowNeverCoversTheHero(float x, float y)
    {
        FieldText.ShowCrit(HeroPosition + new Vector2(x, y), "1100!", FieldText.Crit);
        for (var i = 0; i < 60; i++)
        {
            RunFrames();
            var number = Shown<FieldNumber>(FieldText.Instance!.Object).Single().Bounds;
            Assert.False(number.Contains(HeroPosition + new Vector2(0, 0.1f)) || number.Contains(HeroPosition + new Vector2(0, 1.3f)), $"after {i} frames");
        }
    }

    [Fact]
    public void WhomACutsceneTookAwayNeedsNoRoom()
    {
        HeroPets.Hidden = true;
        FieldText.Show(HeroPosition + new Vector2(0, 0.4f), "Spirit fire 3/3", FieldText.Gold, big: true);
        RunFrames();
        Assert.Equal(HeroPosition.Y + 0.4f, Shown<TextView>(FieldText.Instance!.Object).Single().Object.WorldPosition.Y, 0.1f);
    }

    [Fact]
    public void WhoWalksIntoANumberPushesItOn()
    {
        FieldText.ShowDamage(HeroPosition + new Vector2(1.2f, 0.7f), "47", FieldText.White, big: true);
        RunFrames(20);
        var number = Shown<FieldNumber>(FieldText.Instance!.Object).Single();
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
    public void ASentenceWiderThanTheViewIsWrittenSmaller()
    {
        FieldText.Show(HeroPosition, "Wake every shrine of the whole wide forest, and sand won't sting", FieldText.Gold, big: true);
        RunFrames(20);
        Assert.InRange(Shown<TextView>(FieldText.Instance!.Object).Single().PreferredWidth / Field.FieldCamera!.Camera!.View.Width, 0.8f, 0.9f);
    }

    /// <summary>Behind the mission, or the button below it, nobody would read it.</summary>
    [Fact]
    public void WhatIsSaidHighInTheViewStandsBesideTheDisplay()
    {
        var view = Field.FieldCamera!.Camera!.View;
        var px = view.Width / GameUnits.ReferenceWidth;
        FieldText.Show(new(view.Left, view.Top), "All lit!", FieldText.Gold, big: true);
        RunFrames(20);
        var text = Shown<TextView>(FieldText.Instance!.Object).Single();
        var (at, half) = (text.Object.WorldPosition, text.PreferredWidth / 2);
        Assert.InRange((view.Top - at.Y) / px, 310, 400);
        Assert.InRange((at.X - half - view.Left) / px, 100, 130);
    }

    /// <summary>He runs away from what he is told, and a long sentence finds less room beside the shop's button.</summary>
    [Theory]
    [InlineData(-1, -2.4f, "Wake all the forest's shrines,\nand sand won't sting!")]
    [InlineData(1, -2.4f, "Wake all the forest's shrines,\nand sand won't sting!")]
    [InlineData(0, 4.2f, "The frost shrine woke up again! 1/2")]
    [InlineData(0, 4.2f, "The frost shrine of the north woke up! 1/2")]
    public void TheWholeSentenceStaysInThePictureAndBesideTheDisplay(int way, float up, string sentence)
    {
        FieldText.Show(HeroPosition + new Vector2(0, up), sentence, FieldText.Gold, big: true);
        for (var i = 0; i < 70; i++)
        {
            HeroPosition += new Vector2(0.08f * way, 0);
            RunFrames();
            var (view, text) = (Field.FieldCamera!.Camera!.View, Shown<TextView>(FieldText.Instance!.Object).Single().Bounds);
            var px = view.Width / GameUnits.ReferenceWidth;
            Assert.InRange(text.Left, view.Left + 8 * px, text.Right);
            Assert.InRange(text.Right, text.Left, view.Right - 8 * px);
            var button = FieldHud.Instance!.CoveredTopArea.Button * px;
            Assert.False(text.Left < view.Left + button.X && text.Top > view.Top - button.Y, $"behind the button after {i} frames");
        }
    }
}
