using Lampwarren.Engine.Text;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.View;

namespace Lampwarren.Tests.Monsters;

public sealed class ViewTests : MonsterTest
{
    public static TheoryData<MobVisual, string> Looks => new()
    {
        { new() { Alpha = 1, Sleep = true }, "body sleep crown" },
        { new() { Alpha = 1, Alert = true, ShowHp = true, Hp01 = 0.5f }, "body alert crown bar" },
        { new() { Alpha = 1, White = 0.36f, Squash = 2 }, "body white crown" },
        { new() { Alpha = 1, White = 0.35f, Hide = 0.5f }, "body cut crown" },
        { new() { Alpha = 1, Hide = 0.99f }, "cut" },
        { new() { Alpha = 0.5f }, "body" },
    };

    [Theory]
    [MemberData(nameof(Looks))]
    public void EachStateShows(MobVisual visual, string expected)
    {
        var elite = Mob("Bug", 3, elite: true);
        elite.Enabled = false;
        var view = elite.View!;
        view.Render(visual, []);
        var body = view.body!;
        var seen = new[]
        {
            body.Enabled ? "body" : "", body.Fill.A > 0 ? "white" : "", body.GroundLine != null ? "cut" : "",
            view.mark!.Enabled ? "sleep" : "", view.Object.GetBelow<TextView>() is { Enabled: true } ? "alert" : "",
            view.Object.Find("Crown")?.GetBelow<Engine.Drawing.SpriteView>() is { Enabled: true } ? "crown" : "",
            view.hpBar!.Active ? "bar" : "",
        };
        Assert.Equal(expected, string.Join(' ', seen.Where(static s => s.Length > 0)));
        if (visual.Squash > 0) Near(1.6f * new Vector2(1.182f, 0.792f), view.Object.Scale);
    }

    [Fact]
    public void AWarningChangesItsStyleAndComesBack()
    {
        var warn = GroundWarn.Create(Field.FxRoot);
        Assert.False(warn.Object.Active);
        var ring = warn.Object.Find("Ring")!.Get<Engine.Drawing.SpriteView>()!;
        warn.ShowPixel(Here, 95, 0);
        Assert.NotNull(ring.Material);
        Assert.Equal(0, warn.Object.Find("Grow")!.Scale.X);
        warn.Hide();
        warn.ShowSmooth(Here + Vector2.One, 86.4f, 0.5f);
        Assert.Null(ring.Material);
        Near(Here + Vector2.One, warn.Object.WorldPosition);
        Near(new Vector2(2, 1.46f), ring.Object.Scale);
        Near(new Vector2(1, 0.73f), warn.Object.Find("Grow")!.Scale);
    }
}
