using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.View;

namespace Lampwarren.Tests.Monsters;

public sealed class ViewTests : MonsterTest
{
    public static TheoryData<MobVisual, string> VisibleParts => new()
    {
        { new() { Alpha = 1, Sleep = true }, "body sleep crown" },
        { new() { Alpha = 1, Alert = true, ShowHp = true, Hp01 = 0.5f }, "body alert crown bar" },
        // A hit makes the body white for a moment, but only while the flash is stronger than 0.35.
        { new() { Alpha = 1, Flash = 0.36f, Squash = 2 }, "body white crown" },
        // A body that is partly in the ground is cut off there. From 98 % on, it's invisible.
        { new() { Alpha = 1, Flash = 0.35f, BuriedShare = 0.5f }, "body cut crown" },
        { new() { Alpha = 1, BuriedShare = 0.99f }, "cut" },
        // An elite that fades away has no crown.
        { new() { Alpha = 0.5f }, "body" },
    };

    [Theory]
    [MemberData(nameof(VisibleParts))]
    public void EachStateShowsItsParts(MobVisual visual, string expected)
    {
        var elite = SpawnMonster("Bug", 3, elite: true);
        elite.IsEnabled = false;
        var view = elite.View!;
        view.Render(visual, ghostPoints: []);
        var body = view.body!;
        var actualParts = new[]
        {
            body.IsEnabled ? "body" : "", body.OverlayColor.A > 0 ? "white" : "", body.HiddenBelowWorldY != null ? "cut" : "",
            view.mark!.IsEnabled ? "sleep" : "", view.Object.GetInSelfOrChildren<TextView>() is { IsEnabled: true } ? "alert" : "",
            view.Object.Find("Crown")?.GetInSelfOrChildren<SpriteView>() is { IsEnabled: true } ? "crown" : "",
            view.hpBar!.IsActive ? "bar" : "",
        };
        Assert.Equal(expected, string.Join(' ', actualParts.Where(static s => s.Length > 0)));
        // Elites are 1.6 times as large as others. A strong hit makes the figure 18 % wider and 21 % lower.
        if (visual.Squash > 0) AssertNear(1.6f * new Vector2(1.182f, 0.792f), view.Object.Scale);
    }

    /// <summary>The "!" announces an attack. It may appear while the number of the previous hit is still visible.</summary>
    [Theory]
    [InlineData("Toad", 1.1f, 0, false)]
    [InlineData("Snake", 0, 1.2f, false)]
    [InlineData("Mush", -0.6f, -0.8f, false)]
    [InlineData("Bug", 1.5f, 0.3f, true)]
    public void DamageNumbersDoNotCoverTheHealthBarOrTheAlert(string kind, float x, float y, bool elite)
    {
        // The monster survives all hits and does nothing. Setup copies the values of its kind, "stats", to its own values, "Stats".
        var monster = SpawnMonster(kind, x, y, elite: elite);
        monster.stats.hp = 1000;
        monster.Setup(startsAsleep: false, hpFactor: 1, attackFactor: 1);
        monster.Stats.speed = monster.Stats.attack = monster.Stats.reach = monster.Stats.chaseRange = 0;
        RunFrames();
        var numbers = new List<FieldNumber>();
        for (var frame = 0; frame < 90; frame++)
        {
            if (frame % 20 == 0) monster.Damage(47, isHeavy: frame == 20, HeroPosition, knockbackFactor: 0, isCritical: frame == 40);
            RunFrames();
            // Numbers are enlarged when they appear. Check them only at their final size.
            if (frame % 20 < 12) continue;
            numbers.Clear();
            FieldText.Instance!.Object.GetAllInSelfOrChildren(numbers);
            var healthBar = monster.View!.hpBg!.Bounds;
            var head = monster.Position + new Vector2(0, monster.Height);
            var spaceForAlert = Rect.FromEdges(head.X - 0.05f, head.Y + 0.2f, head.X + 0.05f, head.Y + 0.5f);
            foreach (var number in numbers)
            {
                var coversSomething = number.Bounds.Overlaps(healthBar) || number.Bounds.Overlaps(spaceForAlert);
                Assert.False(number.IsRunning && coversSomething, $"{number.Text} after {frame} frames");
            }
        }
    }

    [Fact]
    public void AHiddenWarningCanAppearAgainInAnotherStyle()
    {
        var warning = GroundWarn.Create(Field.FxRoot);
        Assert.False(warning.Object.IsActive);
        // The ring surrounds the area that an attack will hit. The disc called "Grow" fills this area until the attack strikes.
        var ring = warning.Object.Find("Ring")!.Get<SpriteView>()!;
        warning.ShowPixel(HeroPosition, radiusPx: 95, progress: 0);
        // ShowPixel draws the ring with a material, ShowSmooth with an ordinary sprite.
        Assert.NotNull(ring.Material);
        Assert.Equal(0, warning.Object.Find("Grow")!.Scale.X);
        warning.Hide();

        // A radius of one cell. The ground is seen at an angle, so circles on it are flatter.
        warning.ShowSmooth(HeroPosition + Vector2.One, radiusPx: GameUnits.HtmlCellPx, progress: 0.5f);
        Assert.Null(ring.Material);
        AssertNear(HeroPosition + Vector2.One, warning.Object.WorldPosition);
        // The sprites are one cell wide, so their scale is the diameter.
        AssertNear(new Vector2(2, 2 * GameUnits.GroundYScale), ring.Object.Scale);
        AssertNear(new Vector2(1, GameUnits.GroundYScale), warning.Object.Find("Grow")!.Scale);
    }
}
