/*
 * Starts a saved hero at fixed coordinates under a StartupScreen, then searches the children of
 * FieldText for one localized hint, which must wait for the screen to go, show, vanish and stay
 * away.
 */
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Shrines;

public sealed class HintTests : FieldTest
{
    /// <summary>A hero who starts at a puzzle or in a storm gets its explanation once, after the loading screen has closed.</summary>
    [Theory]
    [InlineData(1087.5f, 836.5f, "shrine_sand_hint")]
    [InlineData(831.5f, 552.5f, "shrine_heat_hint")]
    [InlineData(831.5f, 552.5f, "shrine_brazier_hint")]
    public void AHintAppearsOnceAfterTheLoadingScreenHasClosed(float x, float y, string key)
    {
        LoadTablesAndAtlases();
        var loading = new SceneObject("Loading", SceneTree.PersistentRoot);
        loading.Add<StartupScreen>();
        OpenField(new UserData { Cave = new CaveData { V = CaveData.Version, Seed = 7, HasHero = true, HeroX = x, HeroY = y } });
        GiveHeroManyHp();
        Game.RunSeconds(1);
        // The hero has already been there for a second, so a hint that ignored the loading screen
        // would be caught here.
        Assert.False(IsHintVisible());
        loading.Destroy();
        RunFrames(2);
        Assert.True(IsHintVisible());
        Assert.True(Game.RunUntil(() => !IsHintVisible()));
        // RunUntil returns false when its time runs out, so this passes only if the hint stays
        // away for all 20 seconds.
        Assert.False(Game.RunUntil(IsHintVisible, maxSeconds: 20));

        bool IsHintVisible() => FieldText.Instance!.Object.Children.Any(c => c.IsActive && c.Get<TextView>() is { IsEnabled: true } text
            && text.Text.EndsWith(Loc.Get(key), StringComparison.Ordinal));
    }
}
