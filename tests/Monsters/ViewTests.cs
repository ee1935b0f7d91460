using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.View;

namespace Lampwarren.Tests.Monsters;

public sealed class ViewTests : MonsterTest
{
    public static TheoryData<MobVisual, string> Looks => new()
    {
        { new() { Alpha = 1, Sleep = true }, "body sleep crown" },
        { new() { Alpha = 1, Alert = true, ShowHp = true, Hp01 = 0.5f }, "body alert crown bar" },
        { new() { Alpha = 1, Flash = 0.36f, Squash = 2 }, "body white crown" },
        { new() { Alpha = 1, Flash = 0.35f, Hide = 0.5f }, "body cut crown" },
        { new() { Alpha = 1, Hide = 0.99f }, "cut" },
        { new() { Alpha = 0.5f }, "body" },
    };

    [Theory]
    [MemberData(nameof(Looks))]
    public void EachStateShows(MobVisual visual, string expected)
    {
        var elite = Mob("Bug", 3, elite: true);
        elite.IsEnabled = false;
        var view = elite.View!;
        view.Render(visual, []);
        var body = view.body!;
        var seen = new[]
        {
            body.IsEnabled ? "body" : "", body.Fill.A > 0 ? "white" : "", body.CutOffY != null ? "cut" : "",
            view.mark!.IsEnabled ? "sleep" : "", view.Object.GetInSelfOrChildren<TextView>() is { IsEnabled: true } ? "alert" : "",
            view.Object.Find("Crown")?.GetInSelfOrChildren<SpriteView>() is { IsEnabled: true } ? "crown" : "",
            view.hpBar!.IsActive ? "bar" : "",
        };
        Assert.Equal(expected, string.Join(' ', seen.Where(static s => s.Length > 0)));
        if (visual.Squash > 0) AssertNear(1.6f * new Vector2(1.182f, 0.792f), view.Object.Scale);
    }

    /// <summary>The "!" says that it's about to strike, and comes after the number of the blow before.</summary>
    [Theory]
    [InlineData("Toad", 1.1f, 0, false)]
    [InlineData("Snake", 0, 1.2f, false)]
    [InlineData("Mush", -0.6f, -0.8f, false)]
    [InlineData("Bug", 1.5f, 0.3f, true)]
    public void NumbersKeepClearOfItsMarks(string kind, float x, float y, bool elite)
    {
        var mob = Mob(kind, x, y, elite: elite);
        mob.stats.hp = 1000;
        mob.Setup(false, 1, 1);
        mob.Stats.speed = mob.Stats.attack = mob.Stats.reach = mob.Stats.chaseRange = 0;
        RunFrames();
        var numbers = new List<FieldNumber>();
        for (var frame = 0; frame < 90; frame++)
        {
            if (frame % 20 == 0) mob.Damage(47, isHeavy: frame == 20, HeroPosition, 0, isCritical: frame == 40);
            RunFrames();
            // They pop up larger than they are.
            if (frame % 20 < 12) continue;
            numbers.Clear();
            FieldText.Instance!.Object.GetAllInSelfOrChildren(numbers);
            var (bar, head) = (mob.View!.hpBg!.Bounds, mob.Position + new Vector2(0, mob.Height));
            var alert = Rect.FromEdges(head.X - 0.05f, head.Y + 0.2f, head.X + 0.05f, head.Y + 0.5f);
            foreach (var number in numbers)
                Assert.False(number.IsRunning && (number.Bounds.Overlaps(bar) || number.Bounds.Overlaps(alert)), $"{number.Text} after {frame} frames");
        }
    }

    [Fact]
    public void AWarningChangesItsStyleAndComesBack()
    {
        var warn = GroundWarn.Create(Field.FxRoot);
        Assert.False(warn.Object.IsActive);
        var ring = warn.Object.Find("Ring")!.Get<SpriteView>()!;
        warn.ShowPixel(HeroPosition, 95, 0);
        Assert.NotNull(ring.Material);
        Assert.Equal(0, warn.Object.Find("Grow")!.Scale.X);
        warn.Hide();
        warn.ShowSmooth(HeroPosition + Vector2.One, 86.4f, 0.5f);
        Assert.Null(ring.Material);
        AssertNear(HeroPosition + Vector2.One, warn.Object.WorldPosition);
        AssertNear(new Vector2(2, 1.46f), ring.Object.Scale);
        AssertNear(new Vector2(1, 0.73f), warn.Object.Find("Grow")!.Scale);
    }
}
